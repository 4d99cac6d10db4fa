#pragma once

#include <array>

#include "game/Gameplayerinfo/GamePlayerFleet.h"
#include "game/core/RecordCutter.h"

// What a fleet carries, and how fast it collects where it stays.
struct Hold {
    int percent() const { return capacity > 0 ? static_cast<int>(100LL * filled / capacity) : 0; }
    int secondsToFull() const { return boundedSum(0, 60LL * (capacity - filled) / aMinute); }

    int capacity = 0;
    int aMinute = 1;
    int filled = 0;
};

using Cargo = std::array<int, 5>;  // metal, oil, silicon, uranium, money
Cargo cargoOf(const GamePlayerFleet& fleet);
int capacityOfShips(const GamePlayerFleet& fleet);
// The wild island on a cell, as 100 x kind + level; 0 for open sea. Cells count from 1.
int wildLandAt(int cellX, int cellY);
// A wild island's yield in a minute; 1 for open sea.
int yieldAt(int cellX, int cellY);
// Now, by the server's clock.
Hold holdOf(const GamePlayerFleet& fleet, long long serverNow);
