#pragma once

#include <string>

#include "engine/base/Shared.h"
#include "game/GameplayerOne/Thing.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/rules/Needs.h"

// One technology, 1 to 26, as a screen shows it. The shared one is what the player chose last.
class GamePlayerTechnologyOne : public Thing {
public:
    static GamePlayerTechnologyOne* sharedGamePlayerTechnologyOne() {
        return shared<GamePlayerTechnologyOne>();
    }
    int init() { return 1; }

    // With the level of the research centre and one that technologies stay below: the commander's popularity
    // level. -1 for another number.
    int getOneTechnologyInfobyNumber(int number, int buildingLevel, int cap,
                                     const GamePlayerInfo& player = ::player());

    bool isAvailable = false;  // the game knows some numbers that nobody can research: they show nothing
    int number = 0;
    int level = 0;
    int maximumLevel = 0;
    int levelNeeded = 0;  // of the research centre

    bool isResearching = false;  // it runs or waits in the queue
    int secondsLeft = 0;         // when it runs

    // Of the next level, 0 at the highest one.
    Needs needs;  // the levels of the research centre and of popularity, then resources
    Costs costs{};
    int seventh = 0;  // as in TechnologyCostTable
    int seconds = 0;
    bool isUpgradable = false;

private:
    void showNextLevel(const GamePlayerInfo& player, int buildingLevel, int cap);
    void findJob(const GamePlayerInfo& player);
};
