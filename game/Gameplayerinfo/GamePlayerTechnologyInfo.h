#pragma once

#include <array>
#include <string>
#include <string_view>

#include "engine/base/Shared.h"

// The levels of technologies 1 to 26.
class GamePlayerTechnologyInfo {
public:
    static constexpr int kTechnologies = 26;
    // Those that rules ask for. The others are attack and life of each class: see ShipClassLevels.
    static constexpr int kProduction = 15;  // of metal; those of oil, silicon, uranium and money follow
    static constexpr int kBattleExperience = 20, kSailing = 22, kBuildSpeed = 23, kStorage = 25,
                         kShipSpeed = 26;

    // An instance apart: the player's own technologies are GamePlayerInfo::playerTechnologyInfo.
    static GamePlayerTechnologyInfo* sharedGamePlayerTechnologyInfo() {
        return shared<GamePlayerTechnologyInfo>();
    }
    int init() { return 1; }
    void cleanSharedTechnologyInfo() { *this = {}; }

    int getTechnologyInfoFromNetString(std::string_view record);
    int getTechnologyInfoFromNetStringNew(std::string_view record, int variant);

    int getTechnologyLevelByTechNO(int number) const;  // 0 for a number that no technology has
    int percentOf(int number) const;                   // what a technology adds to its value
    int set_technology(int number, int level);         // 1, or 0 when refused
    int upGradeTechnologyByTechnologyNO(int number);

    static std::string int2str(int number) { return std::to_string(number); }

    bool operator==(const GamePlayerTechnologyInfo&) const = default;

private:
    std::array<int, kTechnologies> _levels{};
};
