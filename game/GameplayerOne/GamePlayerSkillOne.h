#pragma once

#include <string>

#include "game/GameplayerOne/Thing.h"

// One skill of the commander, 1 to 12, as a screen shows it.
class GamePlayerSkillOne : public Thing {
public:
    static GamePlayerSkillOne* sharedGamePlayerSkillOne();  // counts the medals anew
    int init() { return 1; }

    int getOneskillInfobyNumber(int index);  // -1 for another index

    int id = 0;
    std::string effectLine;  // what the skill does at its level
    std::string effect;      // "12%"
    int level = 0;
    int maximumLevel = 0;
    int levelNeeded = 0;  // of the commander, for the next level
    int commanderLevel = 0;
    int medalsNeeded = 0;  // for the next level
    int medals = 0;        // owned
    bool isUpgradable = false;
};
