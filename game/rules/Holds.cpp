/*
 * Computes what a fleet can carry, what it carries now and what the place it stays at yields.
 * holdOf brings these together for a moment of the server's clock.
 */
#include "game/rules/Holds.h"

#include <algorithm>
#include <limits>
#include <numeric>

#include "game/Gameplayerinfo/GameWorldListOne.h"
#include "game/core/GameQenHelper.h"
#include "game/tables/Catalogue.h"

Cargo cargoOf(const GamePlayerFleet& fleet) {
    return {fleet.m_iMetalQuantity, fleet.m_iOilQuantity, fleet.m_iSiliconQuantity, fleet.m_iUraniumQuantity,
            fleet.m_iMoneyQuantity};
}

int capacityOfShips(const GamePlayerFleet& fleet) {
    // Summed in 64 bits and cut to the largest int at the end, so a huge fleet cannot overflow.
    long long capacity = 0;
    for (int slot = 1; slot <= GamePlayerFleet::kSlots; ++slot)
        if (const int count = fleet.getDiverErurQuantity(slot); count > 0)
            capacity += 1LL * count * ShipLib.number(ShipLib.row(fleet.getDiverErurIndex(slot)), ShipLib.cargo);
    return static_cast<int>(std::min(capacity, 1LL * std::numeric_limits<int>::max()));
}

int wildLandAt(int cellX, int cellY) {
    // Cells count from 1, but the lookup counts from 0.
    return isWorldCell(cellX, cellY) ? GameQenHelper::getWildlandHave(cellX - 1, cellY - 1) : 0;
}

int yieldAt(int cellX, int cellY) {
    const int island = wildLandAt(cellX, cellY);
    if (island <= 100) return 1;
    // Island 305 is looked up as kind 3, level 5.
    return std::max(1, WorldIslandLib.number(WorldIslandLib.row(island / 100, island % 100), WorldIslandLib.amount));
}

Hold holdOf(const GamePlayerFleet& fleet, long long serverNow) {
    const Cargo cargo = cargoOf(fleet);
    Hold hold{.capacity = capacityOfShips(fleet), .aMinute = yieldAt(fleet.iEndPOS_X, fleet.iEndPOS_Y)};
    long long filled = std::accumulate(cargo.begin(), cargo.end(), 0LL);
    // A collecting fleet gains by the second: 90 seconds at 40 a minute add 60. A start that lies
    // ahead of the clock counts as one second.
    if (fleet.m_iPKType == Collects)
        filled += std::max(serverNow - fleet.lStartTime, 1LL) * hold.aMinute / 60;
    // The last hundredth counts as full.
    hold.filled = filled * 101 > hold.capacity * 100LL ? hold.capacity : static_cast<int>(filled);
    // With a capacity of 1,000, a load of 990 stays as it is, but 991 is already shown as 1,000.
    return hold;
}
