#include "game/Gameplayerinfo/TaskProgress.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/tables/Catalogue.h"
#include "game/tables/Levels.h"

namespace {

// A line about the buildings of one type. Its tasks name a level as fifty times the level and an offset.
struct BuildingLine {
    int line;
    int type;
    int offset;      // of the level that the task asks for
    int openOffset;  // of the level of the command centre that opens the task
    int openStep;    // of the command centre's own line, below which the line is closed
};
constexpr BuildingLine kBuildingLines[] = {
    {6, 7, 5, 0, 0},      // command centre
    {7, 5, 35, 35, 2},    // mint
    {8, 1, 30, 30, 0},    // metal factories
    {9, 2, 25, 25, 0},    // oil factories
    {10, 3, 22, 22, 0},   // silicon factories
    {11, 4, 20, 30, 9},   // uranium factories
    {12, 8, 40, 40, 4},   // research centre
    {13, 10, 95, 45, 5},  // warehouses
    {14, 6, 10, 10, 0},   // shipyards
    {22, 15, 0, 0, 0},    // strengthening workshop
};

const BuildingLine* buildingLine(int line) {
    auto found = std::find_if(std::begin(kBuildingLines), std::end(kBuildingLines),
                              [&](const BuildingLine& each) { return each.line == line; });
    return found == std::end(kBuildingLines) ? nullptr : found;
}

// The row of a line's present task.
struct Task {
    Task(const GamePlayerInfo& player, int line)
        : step(player.playerTaskInfo.line(line)->step), row(TaskLib.row(line, step)) {}
    int number() const { return TaskLib.number(row, TaskLib.goal); }
    std::string_view kind() const { return TaskLib.text(row, TaskLib.progressKind); }
    int count() const { return countRankOf(kind()); }

    int step;
    int row;
};

int highestLevel(const GamePlayerBuildingInfo& buildings, int type) {
    int highest = -2;  // cannot be built yet
    for (int number = 1; number <= buildings.kBuildings; ++number)
        if (buildings.getBuilding_Int_Type_By_BuildingNO(number) == type)
            highest = std::max(highest, buildings.levelOf(number));
    return highest;
}

// A factory on a plot counts while it is still being built; a uranium factory has its place from the start.
int buildingCount(const GamePlayerBuildingInfo& buildings, int type) {
    int count = 0;
    for (int number = 1; number <= buildings.kBuildings; ++number)
        if (buildings.getBuilding_Int_Type_By_BuildingNO(number) == type)
            count += type != 4 || buildings.levelOf(number) > 0;
    return count;
}

// Won one after the other from the first.
int checkPointsWon(const GamePlayerCheckPoints& checkPoints) {
    int won = 0;
    while (checkPoints.getCheckPointStatus(won + 1) >= '1' && checkPoints.getCheckPointStatus(won + 1) <= '3')
        ++won;
    return won;
}

}  // namespace

int countRankOf(std::string_view progressKind) {
    constexpr std::string_view kCount = "schedule_count_";
    return progressKind.starts_with(kCount) ? readNumber(progressKind.substr(kCount.size())) : 0;
}

int taskProgress(const GamePlayerInfo& player, int line) {
    const Task task(player, line);
    if (const BuildingLine* about = buildingLine(line))
        return task.count() ? buildingCount(player.playerBuildingInfo, about->type)
                            : highestLevel(player.playerBuildingInfo, about->type);
    const int produced[] = {player.m_iMetalProduce, player.m_iOilProduce, player.m_iSiliconProduce};
    switch (line) {
        case 2:
            return checkPointsWon(player.playerCheckPoints);
        case 4:
            return player.playerCommanderInfo.popularityLevel;
        case 5:
            return player.playerCommanderInfo.rank;
        case 15:
            return player.playerShipInfo.getShipQuantity(ShipOrderTable[task.step / 4 + 1]);
        case 16:
            return 60 * produced[task.step % 3];
        default:
            return 0;
    }
}

int taskGoal(const GamePlayerInfo& player, int line) {
    const Task task(player, line);
    switch (line) {
        case 2:
            return TaskCheckPointTable[task.step];
        case 4:
            return (task.number() - 30) / 50 - 1;
        case 5:
            return ((task.number() - 35) / 50 - 1) / 5 + 1;
        case 15:
            return TaskShipCountTable[task.step];
        case 16:
            return TaskProduceTable[task.step];
        case 22:
            return 7 * task.step + 1;
        default:
            break;
    }
    if (task.count()) return task.count();
    const BuildingLine* about = buildingLine(line);
    return about ? (task.number() - about->offset) / 50 : 0;
}

bool isTaskOpen(const GamePlayerInfo& player, int line) {
    const GamePlayerTaskInfo& tasks = player.playerTaskInfo;
    const Task task(player, line);
    const int commander = player.playerCommanderInfo.level;
    const bool isWithinLimit = task.number() < tasks.limit;
    switch (line) {
        case 1:
        case 6:
            return isWithinLimit;
        case 2:
            return task.step + 1 < commander || commander > 58;
        case 3:
            return commander >= 2 * (task.step + 1);
        case 4:
            return commander > 1;
        case 5:
            return commander >= 5 * (task.step + 1);
        case 15:
            return isWithinLimit && task.step / 4 * 3 < highestLevel(player.playerBuildingInfo, 6);
        case 16:
            return task.step > 2 || buildingCount(player.playerBuildingInfo, task.step + 1) > 0;
        case 22:
            return player.playerBuildingInfo.levelOf(1) >= kHighestLevel;
        default:
            break;
    }
    const BuildingLine* about = buildingLine(line);
    const int centreStep = tasks.line(6)->step;
    return about && isWithinLimit && centreStep >= about->openStep &&
           centreStep + 1 >= (task.number() - about->openOffset) / 50;
}

bool isTaskKnownToServer(int line, int step) {
    if (hasNewLayouts()) return true;
    return !((line == 2 && step > 66) || (line == 4 && step > 58) || (line == 5 && step > 9));
}
