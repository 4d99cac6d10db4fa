#pragma once

#include <string>

#include "engine/base/Shared.h"

// One skill of an alliance, 1 to 10, or the alliance's own level, 0, as a screen shows it.
class GameUnionTechnologyOne {
public:
    static GameUnionTechnologyOne* sharedGameUnionTechnologyOne() { return shared<GameUnionTechnologyOne>(); }
    int init() { return 1; }

    // With the levels and the points as the server told them last. -1 for another number.
    int getUnionTechnologyInfobyNumber(int number, int allianceLevel, int level, int points);

    int number = 0;
    std::string nameKey;      // of the text tables; empty for the alliance
    std::string description;  // a key too, but for the alliance the text itself
    std::string icon;
    int level = 0;
    int maximumLevel = 0;
    int points = 0;
    int pointsNeeded = 0;          // for the next level
    bool isUpgradable = false;     // takes donations
    int allianceLevelNeeded = 0;   // to begin with it
    bool isAllianceReady = false;  // the alliance has that level
};
