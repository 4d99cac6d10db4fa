#pragma once

#include "game/GamePlatFun/GameProgressBar/TickingBar.h"

// An amount that grows or shrinks by a step every second, such as the cargo of a fleet that is mining. The
// format of a growing one has two places, the amount and the total; a shrinking one shows the amount alone.
class GameResProgressBar : public TickingBar {
public:
    static Ref<GameResProgressBar> create(std::string_view barFrame, std::string_view backgroundFrame,
                                          int current, int step, int total, bool showText, bool postWhenDone,
                                          std::string_view textFormat, std::string_view fontName,
                                          float fontSize);
    void refreshProgress(int current, int step, int total, bool showText, bool postWhenDone,
                         std::string_view textFormat);
    void startProgress() override;  // moves on by one step at once

protected:
    void moveOn() override;  // not beyond the total, nor below nothing
    void showState() override;
    bool isDone() const override { return _step > 0 ? _current >= _total : _current <= 0; }

private:
    int _current = 0, _step = 0, _total = 0;
};
