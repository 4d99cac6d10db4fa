#include "localserver/Tasks.h"

#include <sodium.h>

#include <algorithm>

#include "game/rules/Prices.h"
#include "game/rules/Rewards.h"
#include "game/tables/Catalogue.h"
#include "localserver/Request.h"

namespace {

constexpr int kTasksOfADeed = 5;
constexpr int kDeeds = 7;

Answer tasksOnly(Request& request) { return {'0' + request.write().tasks()}; }

Answer allTasks(Request& request) { return {request.write().tasks()}; }

// The commander grows with a task's experience, and a line goes on to its next step.
Answer collect(Request& request) {
    GamePlayerInfo& player = request.player;
    GamePlayerTaskInfo& tasks = player.playerTaskInfo;
    const int type = request.number(1);
    const bool isPaid = request.number(2) == 1;
    if (type == tasks.kFirstDailyType) {
        if (tasks.dailySlot == 0) return {"2"};
        if (isPaid &&
            player.playerResourcesInfo.subtractingDiamond(price::finishTask(tasks.dailyMaximum)) != 0)
            return {"5"};
        if (!isPaid && tasks.dailyCount < tasks.dailyMaximum) return {"3"};
        give(player, taskReward(TaskLib.dailyRow(tasks.dailyTasks[tasks.dailySlot - 1])));
        tasks.AddtaskCompletCount();
        offerDailyTasks(player);
    } else {
        GamePlayerTaskInfo::Line* line = tasks.line(type);
        if (!line) return {"2"};
        if (!line->complete) return {"3"};
        give(player, taskReward(TaskLib.row(type, line->step)));
        ++line->step;
        line->complete = false;
        // The client asks for more tasks when few are left.
        tasks.limit = std::max(tasks.limit, request.number(3));
    }
    player.playerCommanderInfo.UpgradeCommandLevel();
    player.Calculated_on_basic_data();
    const PlayerRecordWriter write = request.write();
    return {'0' + write.tasks() + write.commander() + write.items() + write.resources() + '*' +
            write.ships()};
}

// For crystals: other daily tasks, or a new round of them.
Answer refresh(Request& request) {
    GamePlayerInfo& player = request.player;
    const bool isNewRound = request.number(1) == 2;
    if (isNewRound && player.playerTaskInfo.refreshRounds >= player.playerTaskInfo.maximumRounds)
        return {"2"};
    if (player.playerResourcesInfo.subtractingDiamond(isNewRound ? price::kFurtherTasks
                                                                 : price::kOtherTasks) != 0)
        return {"3"};
    if (isNewRound) {
        ++player.playerTaskInfo.refreshRounds;
        player.playerTaskInfo.completedToday = 0;
    }
    offerDailyTasks(player);
    return tasksOnly(request);
}

// Kind 1 takes up the daily task of a slot, 2 gives up the running one.
Answer daily(Request& request) {
    GamePlayerTaskInfo& tasks = request.player.playerTaskInfo;
    const int slot = request.number(2);
    if (request.number(1) == 1) {
        if (tasks.dailySlot != 0 || tasks.completedToday > 4 || slot < 1 || slot > 5) return {"1"};
        tasks.dailySlot = slot;
        tasks.dailyMaximum = TaskLib.number(TaskLib.dailyRow(tasks.dailyTasks[slot - 1]), TaskLib.goal);
    } else {
        tasks.dailySlot = tasks.dailyMaximum = 0;
    }
    tasks.dailyCount = 0;
    return tasksOnly(request);
}

constexpr RequestRow kRequests[] = {{"A0", allTasks}, {"A1", collect}, {"A2", refresh}, {"A3", daily}};

}  // namespace

std::span<const RequestRow> taskRequests() { return kRequests; }

void countDeed(GamePlayerInfo& player, Deed deed) {
    GamePlayerTaskInfo& tasks = player.playerTaskInfo;
    if (tasks.dailySlot < 1 || tasks.dailySlot > 5) return;
    bool isCounted = tasks.dailyTasks[tasks.dailySlot - 1] / kTasksOfADeed == static_cast<int>(deed);
    if (isCounted && tasks.dailyCount < tasks.dailyMaximum) ++tasks.dailyCount;
}

// Five different deeds, which ask for more with every task done today.
void offerDailyTasks(GamePlayerInfo& player) {
    GamePlayerTaskInfo& tasks = player.playerTaskInfo;
    const int step = std::min(tasks.completedToday, kTasksOfADeed - 1);
    const int first = static_cast<int>(randombytes_uniform(kDeeds));
    for (std::size_t slot = 0; slot < tasks.dailyTasks.size(); ++slot)
        tasks.dailyTasks[slot] = (first + static_cast<int>(slot)) % kDeeds * kTasksOfADeed + step;
    tasks.dailySlot = tasks.dailyCount = tasks.dailyMaximum = 0;
}

void addItem(GamePlayerInfo& player, int item, int amount) {
    player.playerPropInfo.addPropQuantity_By_PropID(item, amount);
}
