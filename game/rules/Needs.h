#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "game/Gameplayerinfo/GamePlayerResourcesInfo.h"

class GamePlayerInfo;
struct PlayerRecord;

// One thing that an order asks for, and what the player has of it.
struct Need {
    bool isMet() const { return owned >= needed; }

    std::string_view key;  // of its name: "metal", "technologyBuilding", "sample_ship_name_a1"
    int needed = 0;
    int owned = 0;
};

// All that something asks for. The button that begins it, its reason for being grey and the list of what it
// costs show the same needs:
//
//     Needs needs = needsOf(player(), ship.buildCosts, count);
//     button->setEnabled(isMet(needs));
//     note->setText(missing(needs));
using Needs = std::vector<Need>;

inline Needs operator+(Needs first, const Needs& second) {
    first.insert(first.end(), second.begin(), second.end());
    return first;
}

// Who comes into the alliance hall and the arena: commanders from these levels on, and everybody with a VIP level.
constexpr int kHallLevel = 5, kArenaLevel = 10;
bool isAdmitted(const GamePlayerInfo& player, int level);

// Resources; those that cost nothing are left out.
Needs needsOf(const PlayerRecord& player, const Costs& costs, int count = 1);

bool isMet(const Needs& needs);
// Name and numbers of the first one that is short: "Gold 1.03M / 5.40M". Empty when all are met.
std::string missing(const Needs& needs);
