#pragma once

#include "engine/draw/Label.h"
#include "engine/widget/ScrollView.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"

// The arena's rules, and what its places bring each day and each week.
class ArenaNoticeNode : public GameBaseUILayer {
public:
    static constexpr int kTag = 652;

    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void RefreshNode();
    void onBackButton1(Node* sender, int event);
    void CloseButton(Node* sender, int event);

private:
    Ref<ScrollView> _view;
};

// Its content, as long as the tables.
class ArenaNoticeInfo2 : public GameBaseUINode {
public:
    static constexpr int kDaily = 9, kWeekly = 6;

    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void RefreshArenaNoticeInfo2();

private:
    Member<Label> _daily[kDaily], _weekly[kWeekly];
};
