/*
 * Works out again what follows from the player's basic data: production, storage, queue lengths,
 * fleets, arena fights and the state of the tasks. Calculated_on_basic_data runs the steps in
 * order and writes the results into the player's record, where they stay until the next call. The
 * two task checks at the end also store their answers in the held lines, and the task views read
 * them from there. A change to buildings, technologies or tasks therefore shows up only after
 * another run.
 */
#include <array>

#include "game/Gameplayerinfo/GamePlayerArena.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/Gameplayerinfo/TaskProgress.h"
#include "game/tables/Catalogue.h"
#include "game/tables/Levels.h"

namespace {

// What the player's buildings make in a minute and hold, of metal, oil, silicon, uranium and money.
struct Economy {
    static constexpr int kResources = 5;
    std::array<int, kResources> output{};
    std::array<int, kResources> capacity{};
    int safe = 0;  // of each resource from plunder
};

Economy economyOf(const GamePlayerBuildingInfo& buildings) {
    Economy economy;
    for (int number = 1; number <= buildings.kBuildings; ++number) {
        int type = buildings.getBuilding_Int_Type_By_BuildingNO(number);
        int output = buildingOutput(type, buildings.levelOf(number));
        int capacity = buildingCapacity(type, buildings.levelOf(number));
        // This stands outside the loop over resources so that a warehouse adds its capacity to the
        // protected amount once.
        if (type == buildings.Warehouse) economy.safe += capacity;
        // A building of type 1 adds to resource 0 alone, one of type 7 to all five. Type 0 matches
        // no resource and adds nothing.
        for (int resource = 0; resource < Economy::kResources; ++resource) {
            // Types 1 to 5 serve one resource each, the others all of them.
            if (type <= Economy::kResources && type != resource + 1) continue;
            economy.output[resource] += output;
            economy.capacity[resource] += capacity;
        }
    }
    return economy;
}

// Needs the finished sums of economyOf, since the bonuses are percentages of the totals and not of
// single buildings. Storage and the protected amount grow by the storage technology alone.
void addBonuses(Economy& economy, const GamePlayerInfo& player) {
    const GamePlayerTechnologyInfo& technologies = player.playerTechnologyInfo;
    // Single precision decides the last digits.
    if (int percent = technologies.percentOf(technologies.kStorage)) {
        float factor = static_cast<float>(1 + percent / 100.0);
        // The cast drops the fraction: 1010 raised by 25 percent is 1262.5 and becomes 1262.
        for (int& capacity : economy.capacity) capacity = static_cast<int>(capacity * factor);
        economy.safe = static_cast<int>(economy.safe * factor);
    }
    for (int resource = 0; resource < Economy::kResources; ++resource) {
        // Percentages are added together before they are applied. With 10 from technology and 5
        // defence points the sum is 115, and an output of 250 becomes 287.
        int percent = 100 + technologies.percentOf(technologies.kProduction + resource) +
                      player.playerCommanderInfo.defencePoints;
        // The first buffs are those of the resources.
        if (player.secondsLeft(static_cast<GamePlayerBufferInfo::Buff>(resource)) > 0)
            percent += kProductionBoost;
        // Multiplying before dividing keeps the hundredths until the end; the other order would
        // lose them.
        economy.output[resource] = economy.output[resource] * percent / 100;
    }
}

void checkTasks(GamePlayerInfo& player) {
    GamePlayerTaskInfo& tasks = player.playerTaskInfo;
    int openBuildingLines = 0;
    // 0 stands for no rank found yet. Among the visible lines the lowest rank other than 0 wins:
    // 3, 0 and 2 leave 2.
    tasks.countRank = 0;
    for (int line : GamePlayerTaskInfo::kLines) {
        int number = 0;
        std::string kind;
        // Comes before the test for visibility, so that hidden lines have their complete mark
        // renewed too.
        player.CheckTaskComplete(line);
        if (player.CheckTaskVisiable(line, number, kind) == 0) continue;
        if (line >= 6 && line <= 14) ++openBuildingLines;
        int rank = countRankOf(kind);
        if (rank != 0 && (tasks.countRank == 0 || rank < tasks.countRank)) tasks.countRank = rank;
    }
    tasks.fewLinesOpen = openBuildingLines < 2;
}

}  // namespace

int GamePlayerInfo::Calculated_on_basic_data() {
    // Done first, so that the later steps meet an emptied alliance record when the player belongs
    // to none.
    if (!m_C_PlayerUnionInfo.isInUnion()) m_C_Union.cleanSharedUnionInfo();  // its technologies help members

    Economy economy = economyOf(playerBuildingInfo);
    addBonuses(economy, *this);
    // The order of these pointers, and of the capacities below, must be that of the resource
    // indices: metal, oil, silicon, uranium, money.
    int* const outputs[] = {&m_iMetalProduce, &m_iOilProduce, &m_iSiliconProduce, &m_iUraniumProduce,
                            &m_iMoneyProduce};
    int* const capacities[] = {&m_iMetalMax, &m_iOilMax, &m_iSiliconMax, &m_iUraniumMax, &m_iMoneyMax};
    for (int resource = 0; resource < Economy::kResources; ++resource) {
        *outputs[resource] = economy.output[resource];
        *capacities[resource] = economy.capacity[resource];
    }
    m_iProtectedResources = economy.safe;

    // Buildings get the full length from the table, the other three queues one less: 3 gives 3 and
    // 2.
    int queue = QueueSizeTable[getPlayerVipLevel()];
    playerWorkingInfo.m_iMaxBuildingSlots = queue;
    playerWorkingInfo.m_iTechQueueLen = playerWorkingInfo.m_iShipQueueLen =
        playerWorkingInfo.m_iPropQueueLen = queue - 1;

    m_C_PlayerShipInfoPK.m_iMaxFleets = getMaxActionFleets();
    GamePlayerArena& arena = *GamePlayerArena::sharedGamePlayerArena();
    // A maximum of 0 is left alone; one already above 0 is replaced by the number for the current
    // VIP level.
    if (arena.fightCountMax > 0) arena.fightCountMax = arena.fightsADay(getPlayerVipLevel());
    playerTaskInfo.setTaskMaxRound(getPlayerVipLevel());
    // Renews the marks of the lines before the flags below are asked of the same task record.
    checkTasks(*this);
    m_bTaskFlag1 = playerTaskInfo.selectCompleteFlag1();
    m_bTaskFlag2 = playerTaskInfo.selectCompleteFlag2();
    m_bTaskNotice = m_bTaskFlag1 || m_bTaskFlag2;
    return 0;
}

int GamePlayerInfo::CheckTaskVisiable(int line, int& number, std::string& kind) {
    GamePlayerTaskInfo::Line* held = playerTaskInfo.line(line);
    if (!held) return 0;
    int row = TaskLib.row(line, held->step);
    if (line != 22) number = TaskLib.number(row, TaskLib.goal);
    kind = TaskLib.text(row, TaskLib.progressKind);
    // The row that ends a line has the id 0, so a finished line is never visible.
    held->visible = TaskLib.number(row, TaskLib.id) != 0 && isTaskOpen(*this, line) &&
                    isTaskKnownToServer(line, held->step);
    return held->visible;
}

// The server alone knows whether a task of line 1 or 3 is complete.
int GamePlayerInfo::CheckTaskComplete(int line) {
    // The daily slots share one count, so any of their types gets the same answer, and nothing is
    // stored.
    if (line >= playerTaskInfo.kFirstDailyType && line <= playerTaskInfo.kLastDailyType)
        return playerTaskInfo.dailyCount >= playerTaskInfo.dailyMaximum;
    GamePlayerTaskInfo::Line* held = playerTaskInfo.line(line);
    if (!held) return 0;
    // Tested before the progress, because a finished line has no goal left to reach and must not
    // count as complete.
    bool isFinished = TaskLib.number(TaskLib.row(line, held->step), TaskLib.id) == 0;
    if (isFinished)
        held->complete = false;
    else if (line != 1 && line != 3)
        held->complete = taskProgress(*this, line) >= taskGoal(*this, line);
    return held->complete;
}
