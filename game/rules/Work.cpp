#include "game/rules/Work.h"

#include <algorithm>

#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/RecordCutter.h"
#include "game/tables/Catalogue.h"
#include "game/tables/Levels.h"

namespace {

using Technologies = GamePlayerTechnologyInfo;

Costs costsFrom(const Table& table, int row, int firstColumn) {
    Costs costs;
    for (std::size_t i = 0; i < costs.size(); ++i) costs[i] = table.number(row, firstColumn + i);
    return costs;
}

// A level of the building makes its work as much faster as one of the technology.
int speedOf(int levels) { return 100 + kTechnologyEffect * levels; }
// The second that is begun at the end counts.
int shortenedSeconds(int seconds, int levels) {
    return static_cast<int>(100LL * seconds / speedOf(levels)) + 1;
}

// An order multiplies it by up to a hundred ships, so only a second that is begun counts.
int secondsForShip(const PlayerRecord& player, int seconds, int yardLevel) {
    const int speed = shipSpeed(player, yardLevel);
    return (100 * seconds + speed - 1) / speed;
}

}  // namespace

Work buildingWork(const PlayerRecord& player, int type, int level) {
    if (level >= BuildingLib.number(type - 1, BuildingLib.maximumLevel)) return {};
    const int row = BuildingCostTable.row(type, std::max(level, 0));
    const int speed = player.playerTechnologyInfo.getTechnologyLevelByTechNO(Technologies::kBuildSpeed);
    int seconds = BuildingCostTable.number(row, BuildingCostTable.seconds);
    if (speed >= 1 && speed <= 60) seconds = shortenedSeconds(seconds, speed);
    return {costsFrom(BuildingCostTable, row, BuildingCostTable.metal), seconds};
}

Work researchWork(int technology, int level, int centreLevel) {
    if (level >= TechnologyLib.number(technology - 1, TechnologyLib.maximumLevel)) return {};
    const int row = TechnologyCostTable.row(technology, level);
    return {costsFrom(TechnologyCostTable, row, TechnologyCostTable.metal),
            shortenedSeconds(TechnologyCostTable.number(row, TechnologyCostTable.seconds), centreLevel)};
}

Work shipWork(const PlayerRecord& player, int shipIndex, int yardLevel) {
    const int row = ShipLib.row(shipIndex);
    return {costsFrom(ShipLib, row, ShipLib.buildMetal),
            secondsForShip(player, ShipLib.number(row, ShipLib.buildSeconds), yardLevel)};
}

Work refitWork(const PlayerRecord& player, int shipIndex, int yardLevel) {
    const int row = ShipLib.row(shipIndex);
    return {costsFrom(ShipLib, row, ShipLib.refitMetal),
            secondsForShip(player, ShipLib.number(row, ShipLib.refitSeconds), yardLevel)};
}

bool isNearlyDone(const GamePlayerInfo& player, const GamePlayerWorkingInfo::Queue& orders) {
    constexpr int kLastSeconds = 10;
    return orders[0].isBusy() && player.secondsLeft(orders[0].seconds) <= kLastSeconds;
}

int shipSpeed(const PlayerRecord& player, int yardLevel) {
    return speedOf(yardLevel +
                   player.playerTechnologyInfo.getTechnologyLevelByTechNO(Technologies::kShipSpeed));
}

Work itemWork(int service) {
    const int row = PropLib.row(ServiceLib.number(service - 1, ServiceLib.prop));
    return {costsFrom(PropLib, row, PropLib.metal), PropLib.number(row, PropLib.seconds)};
}

Needs levelsForBuilding(const PlayerRecord& player, int number, int level) {
    const GamePlayerBuildingInfo& buildings = player.playerBuildingInfo;
    if (number == buildings.kCommandCentre) return {};
    const int centre = buildings.levelOf(buildings.kCommandCentre), unlock = PortUnlockLevelTable[number];
    return {{"commandCenter", centre < unlock ? unlock : level + 1, centre}};
}

Needs levelsForResearch(int levelNeeded, int level, int centreLevel, int popularityLevel) {
    return {{"technologyBuilding", centreLevel < levelNeeded ? levelNeeded : level + 1, centreLevel},
            {"award_10", level + 1, popularityLevel}};
}

int shipOpenedAt(int yardLevel) {
    for (int ship = 1; ship <= kOldShipIndexes; ++ship)  // those after them are made elsewhere
        if (ShipUnlockLevelTable[ship] == yardLevel) return ship;
    return 0;
}

// From "0", the id of a ship, or "item;count|ship;count".
Refit refitOf(int shipIndex) {
    const std::string_view source = ShipLib.text(ShipLib.row(shipIndex), ShipLib.refitSource);
    Refit refit{.ships = 1};
    if (source.find(';') != std::string_view::npos) {
        RecordCutter cut(source);
        refit.item = cut.number(";");
        refit.items = cut.number("|");
        refit.ship = shipIndexById(cut.number(";"));
        refit.ships = readNumber(cut.rest());
    } else {
        refit.ship = shipIndexById(readNumber(source));
    }
    return refit.ship ? refit : Refit{};
}

int timesPayable(const PlayerRecord& player, const Costs& costs, int most) {
    const auto& owned = player.playerResourcesInfo.amounts;
    for (std::size_t i = 0; i < costs.size(); ++i)
        if (costs[i] > 0) most = std::min(most, std::max(0, owned[i]) / costs[i]);
    return most;
}
