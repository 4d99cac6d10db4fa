#include "game/rules/Repairs.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "game/Gameplayerinfo/GamePlayerShipInfoPK.h"
#include "game/tables/Catalogue.h"

namespace {

int sumOf(const GamePlayerShipInfoPK& ships, int wanted, ShipTable::Column price) {
    long long tenths = 0;
    for (int index = 1; index <= kShipIndexes; ++index)
        if (wanted == 0 || wanted == index)
            tenths += std::llround(10 * ShipLib.decimal(ShipLib.row(index), price)) *
                      std::max(ships.getPKShipQuantity(index), 0);
    return static_cast<int>(std::min((tenths + 9) / 10, 0LL + std::numeric_limits<int>::max()));
}

}  // namespace

RepairPrice repairPrice(const GamePlayerShipInfoPK& ships, int index) {
    return {sumOf(ships, index, ShipTable::repairMoney), sumOf(ships, index, ShipTable::repairCrystals)};
}
