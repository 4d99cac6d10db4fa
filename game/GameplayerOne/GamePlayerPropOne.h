#pragma once

#include <string>

#include "engine/base/Shared.h"
#include "game/GameplayerOne/Thing.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"

// One item as the bag and the shop show it. Those know their items by position.
class GamePlayerPropOne : public Thing {
public:
    static GamePlayerPropOne* sharedGamePlayerPropOne() { return shared<GamePlayerPropOne>(); }
    int init() { return 1; }
    void cleanSharedPlayerServiceOne() { *this = {}; }

    static int getPropLibIndex(int id);  // its row in PropLib
    static std::string getPropIDbyIndex(int position);

    int getOnepropInfobyPropID(int id, const GamePlayerInfo& player = ::player());
    // -1 for a position that the server's version does not know: it shows the first item, which nobody owns.
    int getOnepropInfobyIndex(int position);

    int id = 0;
    int owned = 0;
    int price = 0;  // in crystals; 0 when it is not sold
    int kind = 0;   // the tab of the bag, 1 to 3
    bool isUsable = false;
    bool isHighlighted = false;  // the shop sells it; only known by position
};
