#pragma once

#include "engine/draw/Label.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/Shared/ReplyListener.h"
#include "game/UI/Shared/RowList.h"

// The attacks that sail towards the player's places.
class AttackedWarning : public GameBaseUILayer, public ReplyListener {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void playerChanged(const ServerReply& reply) override;

    void RefreshNode();
    void CloseButton(Node* sender, int event);
    void onBackButton1(Node*, int) {}

private:
    Ref<RowList> _attacks;
};

// One of them: who comes, where to, and how much time is left.
class AttackedWarningPiece : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void RefreshNode(int position);  // in the player's list, from 0

private:
    Member<Label> _attacker, _time, _place;
};
