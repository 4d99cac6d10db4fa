#pragma once

#include <array>
#include <string>
#include <string_view>

#include "game/Gameplayerinfo/GamePlayerFleet.h"

// Ships of the players are counted by index, 1 to 28: tiers 1 to 5 of battleships, submarines, cruisers and
// carriers, then tiers 6 and 7 of each.
constexpr int kShipIndexes = 28;
constexpr int kOldShipIndexes = 20;  // in records of the old layout: tiers 1 to 5
constexpr bool isShipIndex(int index) { return index >= 1 && index <= kShipIndexes; }
// From an id of the ship catalogue; 0 for an id that no ship of a player has.
int shipIndexById(int id);

// The ships that the player owns and the defence formation of the home island.
class GamePlayerShipInfo {
public:
    int init() { return 1; }
    void cleanSharedShipInfo();

    int getShipInfoFromNetString(std::string_view record);
    int getShipInfoFromNetStringNew(std::string_view record, int variant);
    std::string getShipInfo() const;  // the record in the new layout

    int getShipQuantity(int index) const { return isShipIndex(index) ? _counts[index - 1] : 0; }
    // -1 for an index or an id that no ship has.
    int setShipQuantity(int index, int count);
    int addShipQuantity(int index, int count);
    int addShipQuantity_By_SID(int id, int count) { return addShipQuantity(shipIndexById(id), count); }

    static std::string getShipIcon(int id);
    static std::string int2str(int number) { return std::to_string(number); }

    GamePlayerFleet m_C_DefendFleet;

    bool operator==(const GamePlayerShipInfo&) const = default;

private:
    std::array<int, kShipIndexes> _counts{0, 0, 0, 0, 0, 1};  // a new player begins with one submarine
};
