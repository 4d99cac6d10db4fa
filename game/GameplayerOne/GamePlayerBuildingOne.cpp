#include "game/GameplayerOne/GamePlayerBuildingOne.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/core/GameQenHelper.h"
#include "game/core/HelperX.h"
#include "game/rules/Work.h"
#include "game/tables/Catalogue.h"
#include "game/tables/Levels.h"

namespace {

constexpr int kWarehouse = 10;

// Metal, oil and silicon: the player chooses where on the island they stand.
bool isPlotFactory(int type) { return type >= 1 && type <= 3; }
// Bombers, missile vehicles and coastal guns: their bases are not for sale.
bool isDefence(int type) { return type >= 11 && type <= 13; }

void logFirstJob() {
    const GamePlayerInfo& player = *GamePlayerInfo::sharedGamePlayerInfo();
    const ProductionQueueSlot& job = player.playerWorkingInfo.buildings[0];
    int left = player.secondsLeft(job.seconds);
    if (left <= 0) return;
    HelperX::gameCCLog("building1[%02d%07d]", job.number, job.seconds);
    HelperX::gameCCLog("building1TimeLeft[%07d]", job.seconds);
    HelperX::gameCCLog("refreshTime[%d]", player.m_lParseTime);
    HelperX::gameCCLog("nowtime[%ld]", clock::now());
    HelperX::gameCCLog("building1TimeShow[%d]", left);
}

}  // namespace

int GamePlayerBuildingOne::getOneBuildingInfobyNumber(int number) {
    if (showBuilding(number) != 0) return -1;
    logFirstJob();
    return 0;
}

int GamePlayerBuildingOne::getOneBuildingInfobyType(int number, int type) {
    if (showPlot(number, type) != 0) return -1;
    HelperX::gameCCLog("%d[%s]", type, description);
    showPictures();
    findJob();
    return 0;
}

int GamePlayerBuildingOne::showBuilding(int building) {
    const GamePlayerBuildingInfo& buildings = GamePlayerInfo::sharedGamePlayerInfo()->playerBuildingInfo;
    cleanSharedBuildingInfo();
    number = building;
    type = std::max(0, buildings.getBuilding_Int_Type_By_BuildingNO(building));
    if (type == 0) return -1;
    level = buildings.levelOf(building);
    unlockLevel = PortUnlockLevelTable[building];
    describe();
    showPictures();
    findJob();
    return 0;
}

int GamePlayerBuildingOne::showPlot(int plot, int factory) {
    cleanSharedBuildingInfo();
    if (!isPlotFactory(factory)) return -1;
    number = plot;
    type = factory;
    describe();
    return 0;
}

void GamePlayerBuildingOne::describe() {
    maximumLevel = BuildingLib.number(type - 1, BuildingLib.maximumLevel);
    isDemolishable = isPlotFactory(type);
    if (isDefence(type)) return;
    showNextLevel();
    name = gameText(BuildingLib.text(type - 1, BuildingLib.nameKey));
    // A building that does not stand yet promises its first level.
    int shownLevel = std::max(level, 1);
    std::string output = GameQenHelper::getUINumber(60 * buildingOutput(type, shownLevel));
    std::string capacity = GameQenHelper::getUINumber(buildingCapacity(type, shownLevel));
    std::string_view key = BuildingLib.text(type - 1, BuildingLib.descriptionKey);
    description = type == kWarehouse ? gameText(key, capacity) : gameText(key, output, capacity);
}

void GamePlayerBuildingOne::showPictures() {
    icon = BuildingLib.text(type - 1, BuildingLib.icon);
    picture = BuildingLib.text(type - 1, BuildingLib.picture);
}

void GamePlayerBuildingOne::showNextLevel() {
    if (level >= maximumLevel) return;
    const Work work = buildingWork(type, level);
    costs = work.costs;
    upgradeSeconds = work.seconds;
    needs = levelsForBuilding(number, level) + needsOf(costs);
    const int row = BuildingCostTable.row(type, std::max(level, 0));
    furtherCosts = {BuildingCostTable.number(row, BuildingCostTable.sixth),
                    BuildingCostTable.number(row, BuildingCostTable.seventh)};
    ninth = BuildingCostTable.number(row, BuildingCostTable.ninth);
}

void GamePlayerBuildingOne::findJob() {
    if (level >= maximumLevel) return;
    const GamePlayerInfo& player = *GamePlayerInfo::sharedGamePlayerInfo();
    for (const ProductionQueueSlot& job : player.playerWorkingInfo.buildings) {
        if (job.number != number) continue;
        secondsLeft = player.secondsLeft(job.seconds);
        isBusy = secondsLeft >= 1;
        return;
    }
}
