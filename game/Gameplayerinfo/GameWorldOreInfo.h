#pragma once

#include <cstddef>
#include <string>
#include <string_view>

// A place of wild land where fleets collect ore, as the server sent it.
class GameWorldOreInfo {
public:
    static constexpr std::size_t kWidth = 130;

    int init() { return 1; }
    int getWorldOreInfoFromString(std::string_view record);
    void cleanWorldOre() { *this = {}; }
    // Read the island code anew.
    int getOreType();
    int getOreLevel();

    std::string cellX = "001";
    std::string cellY = "001";
    std::string islandCode = "102";  // ore type, then two digits of ore level
    std::string occupation = "0";    // "0": no player holds the place
    std::string landingTime = "0000000000";
    std::string occupant = std::string(30, '0');  // a name slot
    std::string further = std::string(20, '0');
    std::string fleet = std::string(30, '0');  // six slots: two digits of ship index, three of count
    std::string playerId = "0000000000";
    std::string fleetId = "0000000000";
    std::string loaded = "0000000000";  // what the fleet had collected before

    int oreType = 0;
    int oreLevel = 0;
};
