#pragma once

#include <array>

#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/GamePlatFun/GameProgressBar/GameResProgressBar.h"
#include "game/Gameplayerinfo/GamePlayerFleet.h"
#include "game/UI/Shared/ReplyListener.h"
#include "game/UI/Shared/RowList.h"
#include "game/UI/Shared/Rows.h"
#include "game/UI/Shared/ShipCell.h"

// The hub's second page: the fleets at sea.
class DispatchCardLayer : public GameBaseUILayer, public ReplyListener {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void playerChanged(const ServerReply& reply) override {
        if (reply.changed(Part::Ships, Part::Fleets)) AddNode();
    }
    void AddNode();

private:
    Ref<RowList> _fleets;
    Member<Label> _count;
};

// One of them: on its way with the time left, which crystals shorten, or at a mine with its cargo, from where
// it may be recalled.
class DispatchCardPiece : public GameBaseUILayer {
public:
    void bind(LayoutBinder& layout) override;
    void RefreshNode(int position);  // in the player's list, from 1
    void BoxUpdateButton(Node* sender, int event);
    void BoxInfoButton(Node* sender, int event);

private:
    Node* hub();
    const GamePlayerFleet* fleet() const;  // nothing once it has other orders than the row shows
    void showVoyage(const GamePlayerFleet& fleet);
    void showHold(float elapsed);
    void recall(const GamePlayerFleet& fleet);

    std::string _fleetId;
    int _mission = 0;
    RowFace _face;
    RowJob _voyage;
    Ref<GameResProgressBar> _hold;
};

// All about one of them, for as long as it is at sea.
class DispatchCardInfo : public GameBaseUINode, public ReplyListener {
public:
    void bind(LayoutBinder& layout) override;
    void playerChanged(const ServerReply& reply) override;
    void RefreshNode(int position);
    void CloseButton(Node* sender, int event);

private:
    struct Stack {
        ShipCell ships;
        Member<Label> name;
    };
    void showTime(float elapsed);

    std::string _fleetId;
    Member<Label> _state, _time, _load;
    std::array<Stack, GamePlayerFleet::kSlots> _stacks;
};
