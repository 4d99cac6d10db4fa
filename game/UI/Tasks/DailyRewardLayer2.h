#pragma once

#include "engine/draw/Label.h"
#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"

// The seven-day reward: what each day brings, what has been taken, and today's button.
class DailyRewardLayer2 : public GameBaseUINode {
public:
    static constexpr int kDays = 7;

    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;

    void Refresh();  // the cells
    void setdayth(int day);
    int getdayth() const { return _day; }
    void RefreshButton();
    void Icon01Button(Node* sender, int event);

private:
    Node* row(int day) const { return getChildByTag(19900 + day); }

    int _day = 0;
    Member<ControlButton> _take;
    Member<Label> _next;
};
