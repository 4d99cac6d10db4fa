#pragma once

#include <array>
#include <string>
#include <string_view>

#include "engine/base/Shared.h"
#include "game/Gameplayerinfo/GameWorldOreInfo.h"

// What a scout found: a player's island, or wild land with its ore. The NetString operations serve a scout
// that has just returned and store its report in the player's list; the Ary operations read a stored one.
class GameWorldDetailedOne {
public:
    static GameWorldDetailedOne* sharedGameWorldDetailedOne() { return shared<GameWorldDetailedOne>(); }
    int init() { return 1; }

    void cleanGameWorldDetailedOne() { *this = {}; }
    int getGameWorldDetailedOneByNetStringPlayer(std::string_view record);
    int getGameWorldDetailedOneByAryPlayer(std::string_view record);
    int getGameWorldDetailedOneByNetStringOre(std::string_view record);
    int getGameWorldDetailedOneByAryOre(std::string_view record);

    int kind = 0;              // the ore type, 1 to 5; GameWorldListOne::kToldPlayerIsland
    long long reportTime = 0;  // epoch seconds
    std::string name;          // a player's stands in a name slot
    std::string allianceName;  // two digits of length, then the name
    int level = 0;
    std::array<int, 5> resources{};  // metal, oil, silicon, uranium, money
    int defenceLevel = 0;
    GameWorldOreInfo ore;  // of a player's island only the cell and the fleet
};
