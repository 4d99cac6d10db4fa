#pragma once

#include <string>
#include <string_view>

#include "engine/base/Shared.h"
#include "game/Gameplayerinfo/GameWorldListOne.h"

// The cell that the player looks at in the world, or the card of another player.
class GameWorldSimpleOne : public GameWorldListOne {
public:
    static GameWorldSimpleOne* sharedGameWorldSimpleOne() { return shared<GameWorldSimpleOne>(); }
    int init() { return 1; }

    void cleanGameWorldSimpleOne() { *this = {}; }
    int getGameWorldSimpleOneBySTDLib(int x, int y);
    int getGameWorldSimpleOneByNetString(std::string_view record);

    bool isOwn = false;   // the player's home, or wild land where one of the player's fleets stays
    bool isAlly = false;  // the owner is in the player's alliance
    int rank = 0;
    int power = 0;
    std::string allianceName;  // "FFFF": in none
    int relation = 0;          // 1 friend, 2 blacklisted
    std::string gender;        // "1" male, "2" female
};
