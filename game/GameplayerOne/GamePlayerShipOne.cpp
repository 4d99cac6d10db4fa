/*
 * Assembles all that the shipyard screens show of one ship: its table values, the bonuses from the
 * player's levels, the costs and times of building, and the refit from another ship. Lookup by
 * index does the work, and lookup by order calls it and then replaces the times. Costs and unlock
 * level are settled before showRefit, which reads them. The lists of needs are made on demand from
 * the stored figures.
 */
#include "game/GameplayerOne/GamePlayerShipOne.h"

#include <algorithm>

#include "game/GameplayerOne/GamePlayerPropOne.h"
#include "game/GameplayerOne/ShipClassLevels.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/rules/Work.h"
#include "game/tables/Catalogue.h"
#include "game/tables/Levels.h"

namespace {

// A percentage of a value as text with two decimals: 10 percent of 125 is "12.50".
std::string shareOf(int value, int percent) { return formatText("%.2f", value * percent / 100.0f); }

}  // namespace

int GamePlayerShipOne::getShipIndexByShipType(std::string_view id) {
    return GamePlayerFleet::getShipIndexByShipType(id);
}

int GamePlayerShipOne::getOneShipInfobyIndex(int shipIndex, int level, const GamePlayerInfo& player) {
    cleanSharedShipInfo();
    // An invalid index leaves the record wiped, with no trace of the ship shown before.
    if (!isShipIndex(shipIndex)) return -1;
    index = shipIndex;
    int row = ShipLib.row(index);
    id = ShipLib.number(row, ShipLib.id);
    name = gameText(ShipLib.text(row, ShipLib.nameKey));
    description = gameText(ShipLib.text(row, ShipLib.descriptionKey));
    icon = ShipLib.text(row, ShipLib.icon);
    picture = ShipLib.text(row, ShipLib.picture);
    owned = player.playerShipInfo.getShipQuantity(index);
    showStrength(player, row);

    unlockLevel = ShipUnlockLevelTable[index];
    isUnlocked = level >= unlockLevel;
    buildCosts = shipWork(player, index, level).costs;
    buildable = timesPayable(player, buildCosts, kMostShipsAtOnce);
    refitCosts = refitWork(player, index, level).costs;
    // A single ship's time, with the second that is begun at the end even when it comes out even.
    const int speed = shipSpeed(player, level);
    // A base time of 600 seconds at speed 150 gives 400, and 401 with the extra second.
    buildSeconds = 100 * ShipLib.number(row, ShipLib.buildSeconds) / speed + 1;
    refitSeconds = 100 * ShipLib.number(row, ShipLib.refitSeconds) / speed + 1;
    showRefit(player);
    return 0;
}

int GamePlayerShipOne::getOneShipInfobyNumber(int order, int level) {
    // An order whose entry is 0 falls back to ship 1.
    getOneShipInfobyIndex(std::max(1, ShipOrderTable[order]), level);
    // What an order takes for each ship.
    buildSeconds = shipWork(player(), index, level).seconds;
    refitSeconds = refitWork(player(), index, level).seconds;
    return 0;
}

Needs GamePlayerShipOne::refitNeeds(int count) const {
    Needs needs = needsOf(player(), refitCosts, count);
    // An id of 0 means that the refit takes no ship, or below no item. Counts are per refit, so 2
    // old ships each and a count of 5 ask for 10, while the number owned is not multiplied.
    if (refitShip.id)
        needs.push_back({ShipLib.text(ShipLib.row(refitShip.id), ShipLib.nameKey), refitShip.count * count,
                         refitShip.owned});
    if (refitItem.id)
        needs.push_back({PropLib.text(PropLib.row(refitItem.id), PropLib.nameKey), refitItem.count * count,
                         refitItem.owned});
    return needs;
}

void GamePlayerShipOne::showStrength(const GamePlayerInfo& player, int row) {
    shipClass = ShipLib.number(row, ShipLib.shipClass);
    attack = ShipLib.number(row, ShipLib.attack);
    secondValue = ShipLib.number(row, ShipLib.secondValue);
    life = ShipLib.number(row, ShipLib.life);
    hit = ShipLib.number(row, ShipLib.hit);
    evasion = ShipLib.number(row, ShipLib.evasion);
    critical = ShipLib.number(row, ShipLib.critical);
    tenacity = ShipLib.number(row, ShipLib.tenacity);

    const ShipClassLevels levels(player, shipClass);
    // The alliance skill counts towards attack here but not towards life.
    attackBonus = shareOf(
        attack, kTechnologyEffect * levels.attackTechnology + levels.attackSkill + levels.allianceSkill);
    lifeBonus = shareOf(life, kTechnologyEffect * levels.lifeTechnology + levels.lifeSkill);
    // The order has to match that of the rate arrays: hit, evasion, critical, tenacity. Each bonus
    // is the sum of the player's own skill and the alliance's.
    int* const bonuses[] = {&hitBonus, &evasionBonus, &criticalBonus, &tenacityBonus};
    for (int rate = 0; rate < 4; ++rate)
        *bonuses[rate] = levels.rateSkills[rate] + levels.allianceRateSkills[rate];
}

void GamePlayerShipOne::showRefit(const GamePlayerInfo& player) {
    const Refit refit = refitOf(index);
    // A ship that is not made by refitting keeps the wiped values, so refitNeeds adds neither ship
    // nor item.
    if (refit.ship == 0) return;

    const GamePlayerBuildingInfo& buildings = player.playerBuildingInfo;
    const int row = ShipLib.row(refit.ship);
    refitShip.id = ShipLib.number(row, ShipLib.id);
    refitShip.count = refit.ships;
    refitShip.name = gameText(ShipLib.text(row, ShipLib.nameKey));
    refitShip.icon = ShipLib.text(row, ShipLib.icon);
    refitShip.owned = player.playerShipInfo.getShipQuantity(refit.ship);
    // A refit that takes an item depends on the strengthening workshop. Otherwise the better of
    // the two shipyards counts, so one of sufficient level is enough.
    const int yardLevel = refit.item ? buildings.levelOf(buildings.kStrengtheningWorkshop)
                                     : std::max(buildings.levelOf(buildings.kShipyard),
                                                buildings.levelOf(buildings.kSecondShipyard));
    isRefitYardReady = yardLevel >= unlockLevel;
    // The old ships limit the number as much as the resources do: 7 of them at 2 each allow 3
    // refits. The lower bound of 1 avoids a division by zero. The level of the yard does not enter
    // into this number.
    refittable = std::min(timesPayable(player, refitCosts, kMostShipsAtOnce),
                          refitShip.owned / std::max(1, refitShip.count));
    if (refit.item == 0) return;

    GamePlayerPropOne item;
    item.getOnepropInfobyPropID(refit.item, player);
    refitItem.id = item.id;
    refitItem.count = refit.items;
    refitItem.name = item.name;
    refitItem.icon = item.icon;
    refitItem.owned = item.owned;
    // The item can only lower the result so far: 5 items at 2 each bring 3 refits down to 2.
    refittable = std::min(refittable, refitItem.owned / std::max(1, refitItem.count));
}
