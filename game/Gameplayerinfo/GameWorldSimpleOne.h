#pragma once

#include <string>
#include <string_view>

#include "engine/base/Shared.h"

// The cell that the player looks at in the world, or the card of another player.
class GameWorldSimpleOne {
public:
    static GameWorldSimpleOne* sharedGameWorldSimpleOne() { return shared<GameWorldSimpleOne>(); }
    int init() { return 1; }

    void cleanGameWorldSimpleOne() { *this = {}; }
    int getGameWorldSimpleOneBySTDLib(int x, int y);
    int getGameWorldSimpleOneByNetString(std::string_view record);

    int kind = 0;  // 0 empty sea, 2 wild land, else a player's island: the server writes 6
    int pixelX = 0;
    int pixelY = 0;
    bool isProtected = false;
    bool isOwn = false;   // the player's home, or wild land where one of the player's fleets stays
    bool isAlly = false;  // the owner is in the player's alliance
    std::string name;
    int level = 0;
    int placeCode = 0;  // x * 1000 + y
    std::string picture;
    int rank = 0;
    int power = 0;
    std::string allianceName;  // "FFFF": in none
    int relation = 0;          // 1 friend, 2 blacklisted
    std::string gender;        // "1" male, "2" female
};
