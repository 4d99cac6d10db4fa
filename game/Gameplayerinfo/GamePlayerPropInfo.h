#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "game/tables/ItemIds.h"

// How many of each item the player owns, by item id, and what the bag and the shop show. Those know their
// items by position, 1 to 109.
class GamePlayerPropInfo {
public:
    static constexpr int kCountedItems = 69;

    // Positions in ascending order: all of them, and those of the items of kind 1 to 3.
    struct Positions {
        std::vector<int> all;
        std::array<std::vector<int>, 3> kinds;
        bool operator==(const Positions&) const = default;
    };

    GamePlayerPropInfo() { cleanSharedPropInfo(); }
    void cleanSharedPropInfo();

    int getPropInfoFromNetString(std::string_view record);
    int getPropInfoFromNetStringNew(std::string_view record, int variant);

    int getPropQuantity_By_PropID(int id) const;  // 0 for an item that is never owned
    int setPropQuantity_By_PropID(int id, int quantity);
    int addPropQuantity_By_PropID(int id, int number);  // may be negative; no item falls below 0

    // Medals and loot crates come in larger numbers than the others.
    static constexpr int digitsOf(int id) {
        return (id >= itemId::kCapturedOre && id <= itemId::kCapturedRods) || id == itemId::kMedal ? 6 : 3;
    }
    static constexpr int mostOf(int id) { return digitsOf(id) == 6 ? 999'999 : 999; }
    // The item at a position; 1 for a position outside 1 to 109.
    static int propIdAt(int position);
    static std::string getPropIDbyIndex(int position) { return std::to_string(propIdAt(position)); }
    static int lastPosition();  // that the server's version knows
    static bool isForSale(int position);
    static int getPropLibIndex(int id);  // its row in PropLib

    void getPropAry();  // works out the positions; every change of a quantity does it

    Positions bag;   // of what the player owns
    Positions shop;  // of what is for sale

    // Of the item that was used up last, so that the bag takes it away; 0 none.
    int emptiedPosition = 0;

    bool operator==(const GamePlayerPropInfo&) const = default;

private:
    std::array<int, kCountedItems> _quantities;
};
