#pragma once

#include <string>
#include <string_view>

#include "engine/base/Shared.h"
#include "game/GameplayerOne/Thing.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/rules/Needs.h"

// One ship of the players as a screen shows it. The shared one is the ship that the player chose last.
class GamePlayerShipOne : public Thing {
public:
    // What a refit takes beside resources.
    struct Material {
        int id = 0;
        std::string name;
        std::string icon;
        int count = 0;  // for one refit
        int owned = 0;
    };

    static GamePlayerShipOne* sharedGamePlayerShipOne() { return shared<GamePlayerShipOne>(); }
    int init() { return 1; }
    void cleanSharedShipInfo() { *this = {}; }

    // 1 to 28; 0 for an id that no ship of a player has.
    static int getShipIndexByShipType(std::string_view id);

    // The level is that of the building which makes the ship. -1 for an index that no ship has.
    int getOneShipInfobyIndex(int index, int level, const GamePlayerInfo& player = ::player());
    // By the place in the production lists, 1 to 28; any other one shows the first ship.
    int getOneShipInfobyNumber(int order, int level);

    int index = 0;
    int id = 0;
    std::string picture;
    int shipClass = 0;  // 1 battleship, 2 submarine, 3 cruiser, 4 carrier
    int owned = 0;

    int attack = 0;
    int secondValue = 0;
    int life = 0;
    int hit = 0;  // this and the next three in percent
    int evasion = 0;
    int critical = 0;
    int tenacity = 0;
    // That technologies, the commander and the alliance add.
    std::string attackBonus;  // with two decimals
    int secondValueBonus = 0;
    std::string lifeBonus;  // with two decimals
    int hitBonus = 0;
    int evasionBonus = 0;
    int criticalBonus = 0;
    int tenacityBonus = 0;

    int unlockLevel = 0;  // of the building that makes the ship
    bool isUnlocked = false;
    Costs buildCosts{};  // for one ship, as is the time
    int buildSeconds = 0;
    int buildable = 0;  // ships that the player can pay, at most 100

    Needs refitNeeds(int count = 1) const;  // resources, the old ships and the item

    // Ships of tiers 2 to 5 are refitted, those of tiers 6 and 7 strengthened, from a ship of the tier
    // before.
    Costs refitCosts{};
    int refitSeconds = 0;
    Material refitShip;
    Material refitItem;             // from tier 6 on
    bool isRefitYardReady = false;  // the building that does it is high enough
    int refittable = 0;             // refits that the player can pay, at most 100

private:
    void showStrength(const GamePlayerInfo& player, int row);
    void showRefit(const GamePlayerInfo& player);
};
