/*
 * Feeds a ticking bar with the times of a job. create() builds the bar and fills it through
 * refreshProgress, and startProgress sets it going. moveOn advances the time and showState draws
 * it.
 */
#include "game/GamePlatFun/GameProgressBar/GameProgressBar.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "game/core/HelperX.h"

Ref<GameProgressBar> GameProgressBar::create(std::string_view barFrame, std::string_view backgroundFrame,
                                             long long now, long long start, long long end, bool showText,
                                             bool postWhenDone, std::string_view textFormat,
                                             std::string_view fontName, float fontSize) {
    Ref<GameProgressBar> bar = make<GameProgressBar>();
    bar->build(barFrame, backgroundFrame, fontName, fontSize);
    bar->refreshProgress(now, start, end, showText, postWhenDone, textFormat);
    return bar;
}

GameProgressBar* GameProgressBar::countDown(Node* place, std::string_view barFrame, long long seconds,
                                            long long secondsLeft, std::string_view textFormat,
                                            float fontSize) {
    Node* row = place ? place->parent() : nullptr;
    if (!row) return nullptr;
    // One tag serves the whole row, so a second countdown under the same parent replaces the
    // first, even for another place.
    row->removeChildByTag(kTagCountdown);
    // The scale starts at 0: a job of 100 seconds with 30 left has now 70 and end 100.
    auto bar =
        create(barFrame, "", seconds - secondsLeft, 0, seconds, true, false, textFormat, "Courier", fontSize);
    bar->setPosition(place->position());
    place->setVisible(true);
    row->addChild(bar, 100, kTagCountdown);
    bar->startProgress();
    return bar;
}

void GameProgressBar::refreshProgress(long long now, long long start, long long end, bool showText,
                                      bool postWhenDone, std::string_view textFormat) {
    _now = now;
    _start = start;
    _end = end;
    // With the clock at 1000 and now at 40 this is 960, so at 1100 moveOn arrives at 140 even if
    // no tick ran between.
    _beginning = clock::now() - now;
    // Set before showState, so that the first text already has the new format.
    setWays(showText, postWhenDone, textFormat);
    showState();
}

// In the background no timer runs, but the job goes on.
void GameProgressBar::moveOn() { _now = std::max(_now + 1, clock::now() - _beginning); }

void GameProgressBar::showState() {
    setProgressBarPercentage(100 * HelperX::percentOfTimesBylong(_start, _end, _now));
    // The time is capped at the end, so an overdue job shows nothing left instead of a difference
    // past it.
    label()->setText(formatText(_textFormat, HelperX::diffOfTimesBylong(_start, _end, std::min(_now, _end))));
}
