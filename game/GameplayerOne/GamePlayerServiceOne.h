#pragma once

#include <string>

#include "engine/base/Shared.h"
#include "game/GameplayerOne/Thing.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/rules/Needs.h"

// One of the items that work for a time, 1 to 13, as the workshop makes them.
class GamePlayerServiceOne : public Thing {
public:
    static GamePlayerServiceOne* sharedGamePlayerServiceOne() { return shared<GamePlayerServiceOne>(); }
    int init() { return 1; }

    // -1 for another number.
    int getOnepropInfobyNumber(int number, const GamePlayerInfo& player = ::player());

    int number = 0;
    int id = 0;  // of the item
    int owned = 0;
    int price = 0;  // in crystals

    // For one piece, which also takes a medal.
    int seconds = 0;
    Costs costs{};
    int medalId = 0;
    std::string medalName;
    std::string medalIcon;
    int medals = 0;                    // owned
    Needs needs(int count = 1) const;  // resources and medals

    bool isProducible = false;
    int producible = 0;  // pieces that the player can pay, at most 10
};
