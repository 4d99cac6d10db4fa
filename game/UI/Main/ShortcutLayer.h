#pragma once

#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/Shared/ReplyListener.h"

class ShortcutNode;

// Below the commander's bar: VIP and friends, a button that folds out seven quick ways, and at the right the
// icons that show by themselves what goes on.
class ShortcutLayer : public GameBaseUINode, public ReplyListener {
public:
    bool init() override;
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void playerChanged(const ServerReply& reply) override;

    void RefreshNodeValue();
    void RefreshNode12Value();  // the day's rewards
    void RefreshFleetNode();
    void RefreshAttackedNode();
    void ShortcutButton(Node* sender, int event);
    void VipButton(Node* sender, int event);
    void SocialButton(Node* sender, int event);

private:
    ShortcutNode* icon(int tag) const;
    void RefreshBuffTime();
    void placeStatusIcons();
    Point placeBelow(int place) const;  // of a quick way, from 1
    void foldOut();
    void addNewWays();
    void foldIn();

    Member<Label> _vipLevel;
    Member<ControlButton> _fold;
    bool _isOut = false;
};

// One of its icons. The kind tells what it shows and what a tap opens.
class ShortcutNode : public GameBaseUINode {
public:
    enum Kind {
        Production = 1,
        Combat,
        Workshop,
        Research,
        Shipyards,
        Builders,
        MoreBuilders,
        Tasks = 11,
        Daily,
        Fleets,
        Attacks,
        RewardBoard,
        LimitedShop,
    };

    void bind(LayoutBinder& layout) override;

    void setKind(int kind);
    void RefreshNode(const std::string& count);
    void RefreshTask();  // a status icon, by itself
    void NodeButton(Node* sender, int event);

    int kind = 0;

private:
    void pulse(bool pulses);
    void showFleets();
    void showAttacks();
    void showTimeLeft(int secondsLeft);
    void tick(float elapsed);
    void offerBuilder();

    Member<ControlButton> _button;
    Member<Label> _number;
    Member<Sprite> _picture;
    Member<NineSlice> _plate;
    long long _endsAt = 0;
};
