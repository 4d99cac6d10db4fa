#include "game/Gameplayerinfo/TaskProgress.h"

#include <algorithm>
#include <utility>

#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/tables/Catalogue.h"
#include "game/tables/Levels.h"

namespace {

// The building type that a line is about; 0 for lines that are about something else.
int buildingTypeOf(int line) {
    constexpr std::pair<int, int> kTypes[] = {
        {6, 7},    // command centre
        {7, 5},    // mint
        {8, 1},    // metal factories
        {9, 2},    // oil factories
        {10, 3},   // silicon factories
        {11, 4},   // uranium factories
        {12, 8},   // research centre
        {13, 10},  // warehouses
        {14, 6},   // shipyards
        {22, 15},  // strengthening workshop
    };
    for (auto [taskLine, type] : kTypes)
        if (taskLine == line) return type;
    return 0;
}

int buildingProgress(const GamePlayerBuildingInfo& buildings, int line, std::string_view kind) {
    int highest = -2;  // below every goal
    int count = 0;
    for (int number = 1; number <= buildings.kBuildings; ++number) {
        if (buildings.getBuilding_Int_Type_By_BuildingNO(number) != buildingTypeOf(line)) continue;
        int level = buildings.levelOf(number);
        highest = std::max(highest, level);
        // A factory on a plot counts while it is still being built.
        if (level > 0 || line != 11) ++count;
    }
    if (kind == "schedule_level" || line == 6 || line == 7 || line == 12) return highest;
    return line <= 11 ? count : 0;
}

}  // namespace

int taskProgress(const GamePlayerInfo& player, int line) {
    const GamePlayerTaskInfo::Line* held = player.playerTaskInfo.line(line);
    if (!held) return 0;
    if (line == 15) return player.playerShipInfo.getShipQuantity(ShipOrderTable[held->step / 4 + 1]);
    if (line == 16) {
        const int produced[] = {player.m_iMetalProduce, player.m_iOilProduce, player.m_iSiliconProduce};
        return 60 * produced[held->step % 3];
    }
    if (buildingTypeOf(line) == 0) return 0;
    std::string_view kind = TaskLib.text(TaskLib.row(line, held->step), TaskLib.progressKind);
    return buildingProgress(player.playerBuildingInfo, line, kind);
}

bool isTaskKnownToServer(int line, int step) {
    if (hasNewLayouts()) return true;
    return !((line == 2 && step > 66) || (line == 4 && step > 58) || (line == 5 && step > 9));
}
