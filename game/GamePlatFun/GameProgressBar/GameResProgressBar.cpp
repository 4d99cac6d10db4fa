/*
 * Counts an amount by a signed step and turns it into a bar length and a text. The ticking itself
 * is inherited: each tick calls moveOn, then showState, then asks isDone. A step above 0 means
 * growth towards the total, while any other step counts down to 0.
 */
#include "game/GamePlatFun/GameProgressBar/GameResProgressBar.h"

#include <algorithm>

#include "game/core/GameQenHelper.h"
#include "game/core/HelperX.h"

Ref<GameResProgressBar> GameResProgressBar::create(std::string_view barFrame,
                                                   std::string_view backgroundFrame, int current, int step,
                                                   int total, bool showText, bool postWhenDone,
                                                   std::string_view textFormat, std::string_view fontName,
                                                   float fontSize) {
    Ref<GameResProgressBar> bar = make<GameResProgressBar>();
    bar->build(barFrame, backgroundFrame, fontName, fontSize);
    bar->refreshProgress(current, step, total, showText, postWhenDone, textFormat);
    return bar;
}

void GameResProgressBar::refreshProgress(int current, int step, int total, bool showText, bool postWhenDone,
                                         std::string_view textFormat) {
    _current = current;
    _step = step;
    _total = total;
    // The text format has to be stored before showState, which reads it. Drawing here bypasses
    // show, so a refresh to a finished amount posts nothing.
    setWays(showText, postWhenDone, textFormat);
    showState();
}

void GameResProgressBar::startProgress() {
    moveOn();
    TickingBar::startProgress();
}

void GameResProgressBar::moveOn() {
    const int next = _current + _step;
    // With total 100, 95 and step 10 give 100, but an amount already at 120 stays there instead of
    // dropping.
    _current = _step > 0 ? std::min(next, std::max(_current, _total)) : std::max(next, 0);
}

void GameResProgressBar::showState() {
    const std::string current = GameQenHelper::getUINumber(_current);
    setProgressBarPercentage(
        100 * HelperX::percentOfTimesBylong(0, _total, _step > 0 ? _current : _total - _current));
    label()->setText(_step > 0 ? formatText(_textFormat, current, GameQenHelper::getUINumber(_total))
                               : current);
}
