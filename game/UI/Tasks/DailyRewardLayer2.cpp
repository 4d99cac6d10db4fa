/*
 * Shows seven rows of rewards and marks the current day. Refresh() fills the cells from the rules,
 * while RefreshButton() places the button or the label for tomorrow and is run again by setdayth()
 * as soon as the day is known; until then both stay hidden.
 */
#include "game/UI/Tasks/DailyRewardLayer2.h"

#include "game/UI/Shared/RewardViews.h"
#include "game/UI/Shared/Screen.h"

namespace {

constexpr float kRowPitch = 120;
constexpr int kSlots = 4;

}  // namespace

void DailyRewardLayer2::bind(LayoutBinder& layout) {
    layout.member("icon01_button", _take);
    layout.member("Reward_title_1", _next);
    layout.handler("Icon01Button", &DailyRewardLayer2::Icon01Button);
}

void DailyRewardLayer2::onNodeLoaded() {
    Refresh();
    RefreshButton();
}

void DailyRewardLayer2::Refresh() {
    for (int day = 1; day <= kDays; ++day) {
        Node* cells = row(day);
        const Rewards rewards = loginReward(player(), day);
        // Slot 0 of day 3 has the tag 731. Slots beyond the day's rewards get an empty one, which
        // replaces what they showed before.
        for (std::size_t slot = 0; cells && slot < kSlots; ++slot)
            if (auto* cell = cells->childByTag<RewardButton>(700 + 10 * day + static_cast<int>(slot) + 1))
                cell->show(slot < rewards.size() ? rewards[slot] : Reward{});
    }
}

void DailyRewardLayer2::setdayth(int day) {
    _day = day;
    RefreshButton();
}

// Today's row carries the button; once that is taken, tomorrow's says so.
void DailyRewardLayer2::RefreshButton() {
    constexpr float kFirstRow = 800;
    const bool isTaken = GamePlayerInfo::sharedGamePlayerInfo()->playerGiftInfo.get_getPopularityCount();
    showWhen(_day > 0 && !isTaken, {_take});
    showWhen(_day > 0 && isTaken, {_next});
    _take->setPosition(_take->position().x, kFirstRow - kRowPitch * static_cast<float>(_day - 1));
    // On day 3 the button stands at 560 and the label one row lower, at 440. On day 7 the
    // remainder is 0 and the label returns to the first row.
    _next->setPosition(_next->position().x, kFirstRow - kRowPitch * static_cast<float>(_day % kDays));
    for (int day = 1; day <= kDays; ++day) {
        // After day 7 is taken, day 1 is next, and its mark of a taken day is hidden although 1 is
        // less than 7.
        const bool isNext = isTaken && day == _day % kDays + 1;  // the first one again after the last
        if (Node* cells = row(day))
            showWhen(!isNext && (day < _day || (day == _day && isTaken)), {cells->getChildByTag(1)});
    }
}

void DailyRewardLayer2::Icon01Button(Node*, int) {
    playClick();
    showResult(screenAround(this), GameSysLoginInfo::sharedGameSysLoginInfo()->CommerderGetPopularity_Daily(),
               {{5, "today honor limite"}, {kOtherResult, "netretcode_Other"}});
}
