#pragma once

#include <array>

// The levels of technologies, of the commander's skills and of the alliance's skills that serve the player's
// ships of one class.
struct ShipClassLevels {
    explicit ShipClassLevels(int shipClass);

    int attackTechnology;
    int lifeTechnology;
    int attackSkill;
    int lifeSkill;
    int allianceSkill;
    // Those for every class: hit, evasion, critical, tenacity.
    std::array<int, 4> rateSkills;
    std::array<int, 4> allianceRateSkills;
};
