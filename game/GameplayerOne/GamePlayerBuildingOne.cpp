/*
 * Gathers what a screen needs about one building, or about a factory that could stand on an empty
 * plot. The public methods wrap showBuilding and showPlot, which subclasses can call directly to
 * go without the log. Both wipe the record first and then derive the rest from number, type and
 * level. The highest level has to be known before the next level or the running job is looked up,
 * since both are skipped at that level.
 */
#include "game/GameplayerOne/GamePlayerBuildingOne.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/core/GameQenHelper.h"
#include "game/core/HelperX.h"
#include "game/rules/Work.h"
#include "game/tables/Catalogue.h"
#include "game/tables/Levels.h"

namespace {

// Metal, oil and silicon: the player chooses where on the island they stand.
bool isPlotFactory(int type) { return type >= 1 && type <= 3; }
// Bombers, missile vehicles and coastal guns: their bases are not for sale.
bool isDefence(int type) { return type >= 11 && type <= 13; }

void logFirstJob(const GamePlayerInfo& player) {
    const ProductionQueueSlot& job = player.playerWorkingInfo.buildings[0];
    int left = player.secondsLeft(job.seconds);
    // Nothing is logged for a job whose time is over, nor for jobs in the other places of the
    // queue.
    if (left <= 0) return;
    HelperX::gameCCLog("building1[%02d%07d]", job.number, job.seconds);
    HelperX::gameCCLog("building1TimeLeft[%07d]", job.seconds);
    HelperX::gameCCLog("refreshTime[%d]", player.m_lParseTime);
    HelperX::gameCCLog("nowtime[%ld]", clock::now());
    HelperX::gameCCLog("building1TimeShow[%d]", left);
}

}  // namespace

int GamePlayerBuildingOne::getOneBuildingInfobyNumber(int number, const GamePlayerInfo& player) {
    if (showBuilding(player, number) != 0) return -1;
    logFirstJob(player);
    return 0;
}

int GamePlayerBuildingOne::getOneBuildingInfobyType(int number, int type, const GamePlayerInfo& player) {
    if (showPlot(player, number, type) != 0) return -1;
    HelperX::gameCCLog("%d[%s]", type, description);
    // Pictures and job are added here rather than in showPlot, which leaves them out for its other
    // callers.
    showPictures();
    findJob(player);
    return 0;
}

int GamePlayerBuildingOne::showBuilding(const GamePlayerInfo& player, int building) {
    const GamePlayerBuildingInfo& buildings = player.playerBuildingInfo;
    cleanSharedBuildingInfo();
    number = building;
    // A negative answer is treated like 0, no building. The return below then leaves just number
    // and type set.
    type = std::max(0, buildings.getBuilding_Int_Type_By_BuildingNO(building));
    if (type == 0) return -1;
    level = buildings.levelOf(building);
    unlockLevel = PortUnlockLevelTable[building];
    describe(player);
    showPictures();
    findJob(player);
    return 0;
}

int GamePlayerBuildingOne::showPlot(const GamePlayerInfo& player, int plot, int factory) {
    cleanSharedBuildingInfo();
    // A refused type returns before anything is stored, so even the number stays 0. For an
    // accepted one the level remains 0, and the next level described is the first.
    if (!isPlotFactory(factory)) return -1;
    number = plot;
    type = factory;
    describe(player);
    return 0;
}

void GamePlayerBuildingOne::describe(const GamePlayerInfo& player) {
    // Types count from 1 and table rows from 0, so callers must have ruled out type 0.
    maximumLevel = BuildingLib.number(type - 1, BuildingLib.maximumLevel);
    isDemolishable = isPlotFactory(type);
    // Defences get no name, description or costs from here, only their highest level and the
    // demolition flag.
    if (isDefence(type)) return;
    showNextLevel(player);
    name = gameText(BuildingLib.text(type - 1, BuildingLib.nameKey));
    // A building that does not stand yet promises its first level.
    int shownLevel = std::max(level, 1);
    std::string output = GameQenHelper::getUINumber(60 * buildingOutput(type, shownLevel));
    std::string capacity = GameQenHelper::getUINumber(buildingCapacity(type, shownLevel));
    std::string_view key = BuildingLib.text(type - 1, BuildingLib.descriptionKey);
    // The warehouse text takes the capacity as its first value; the other texts take the output
    // first and then the capacity.
    description =
        type == GamePlayerBuildingInfo::Warehouse ? gameText(key, capacity) : gameText(key, output, capacity);
}

void GamePlayerBuildingOne::showPictures() {
    icon = BuildingLib.text(type - 1, BuildingLib.icon);
    picture = BuildingLib.text(type - 1, BuildingLib.picture);
}

void GamePlayerBuildingOne::showNextLevel(const GamePlayerInfo& player) {
    // At the highest level, costs, needs and times keep the zeros from the wipe.
    if (level >= maximumLevel) return;
    const Work work = buildingWork(player, type, level);
    costs = work.costs;
    upgradeSeconds = work.seconds;
    // Needs the costs set above. The required building levels come first in the list, the
    // resources after them.
    needs = levelsForBuilding(player, number, level) + needsOf(player, costs);
    const int row = BuildingCostTable.row(type, std::max(level, 0));
    furtherCosts = {BuildingCostTable.number(row, BuildingCostTable.sixth),
                    BuildingCostTable.number(row, BuildingCostTable.seventh)};
    ninth = BuildingCostTable.number(row, BuildingCostTable.ninth);
}

void GamePlayerBuildingOne::findJob(const GamePlayerInfo& player) {
    if (level >= maximumLevel) return;
    for (const ProductionQueueSlot& job : player.playerWorkingInfo.buildings) {
        if (job.number != number) continue;
        secondsLeft = player.secondsLeft(job.seconds);
        // A job with 30 seconds left is busy and not idle. One with 0 left is neither: its time is
        // over, but it is still in the queue, so isIdle must be cleared in both cases.
        isBusy = secondsLeft >= 1;
        isIdle = false;
        return;
    }
}
