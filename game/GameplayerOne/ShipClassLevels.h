#pragma once

#include <array>

class GamePlayerInfo;

// The levels of technologies, of the commander's skills and of the alliance's skills that serve a player's
// ships of one class.
struct ShipClassLevels {
    ShipClassLevels(const GamePlayerInfo& player, int shipClass);

    int attackTechnology;
    int lifeTechnology;
    int attackSkill;
    int lifeSkill;
    int allianceSkill;
    // Those for every class: hit, evasion, critical, tenacity.
    std::array<int, 4> rateSkills;
    std::array<int, 4> allianceRateSkills;
};
