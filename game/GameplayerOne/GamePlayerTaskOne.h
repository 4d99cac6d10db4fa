#pragma once

#include <array>
#include <string>
#include <string_view>

#include "engine/base/Shared.h"
#include "game/GameplayerOne/Thing.h"

// One task as a screen shows it: the current one of a task line or of a daily slot.
class GamePlayerTaskOne : public Thing {
public:
    struct Reward {
        std::string icon;
        std::string name;
        int amount = 0;
        int kind = 0;  // 1 to 20 ships, 21 to 29 experience, reputation, resources and items, 0 others
    };

    static GamePlayerTaskOne* sharedGamePlayerTaskOne() { return shared<GamePlayerTaskOne>(); }
    // For requests and prompts, so that they do not disturb what a screen shows.
    static GamePlayerTaskOne* sharedGamePlayerTaskOne2();
    bool init() { return true; }

    // Types 1 to 16 and 22 are task lines, 17 to 21 the daily slots.
    int getOneTaskInfobyTaskType(int type);
    int getRewardInfo(std::string_view rewards, int unused);
    void cleanGamePlayerTaskOne();

    int id = 0;  // 0: the line is finished
    std::string progress;
    std::array<Reward, 4> rewards;
    int dailyStep = 0;
    bool shown = false;
    bool done = false;  // a daily task: it is the one that runs
    int countRank = 0;  // tasks of a lower rank come first

private:
    void showLineTask(int line);
    void showDailyTask(int slot);
    bool describe(int row);
};
