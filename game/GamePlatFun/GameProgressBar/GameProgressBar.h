#pragma once

#include "game/GamePlatFun/GameProgressBar/TickingBar.h"

// Counts a job down: an upgrade, a production, a journey. The bar shows the elapsed share, the text the
// remaining time, for which the format has one place. The three times are on any one scale of seconds.
class GameProgressBar : public TickingBar {
public:
    static Ref<GameProgressBar> create(std::string_view barFrame, std::string_view backgroundFrame,
                                       long long now, long long start, long long end, bool showText,
                                       bool postWhenDone, std::string_view textFormat = "%s",
                                       std::string_view fontName = "Courier", float fontSize = 20);
    // Counts a job down in the place of a node of the layout, such as a bar's groove, which shows then. Takes
    // the place of the countdown before; nothing without the node.
    static GameProgressBar* countDown(Node* place, std::string_view barFrame, long long seconds,
                                      long long secondsLeft, std::string_view textFormat = "%s",
                                      float fontSize = 20);
    static constexpr int kTagCountdown = 1000;

    // Neither starts nor stops the ticking.
    void refreshProgress(long long now, long long start, long long end, bool showText, bool postWhenDone,
                         std::string_view textFormat = "%s");

    long long secondsLeft() const { return _end - _now; }

protected:
    void moveOn() override;
    void showState() override;
    bool isDone() const override { return _now >= _end; }

private:
    long long _start = 0, _end = 0, _now = 0;
    long long _beginning = 0;  // by the clock, when _now was 0
};
