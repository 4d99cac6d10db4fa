/*
 * Answers the task requests and counts what a player does towards his daily task. The record holds
 * the tasks on offer, the slot of the running one (0 for none), its count and its goal. daily()
 * starts a task, countDeed() moves its count, and collect() pays the reward and has
 * offerDailyTasks() draw the next set. refresh() and daily() refuse as long as a finished task
 * waits to be collected, since both would wipe it out.
 */
#include "localserver/Tasks.h"

#include <sodium.h>

#include <algorithm>

#include "game/rules/Needs.h"
#include "game/rules/Prices.h"
#include "game/rules/Rewards.h"
#include "game/tables/Catalogue.h"
#include "localserver/Request.h"

namespace {

constexpr int kTasksOfADeed = 5;
// Gathering has to stay the last deed, or those behind it are never offered.
constexpr int kDeeds = static_cast<int>(Deed::Gathering) + 1;

bool isPossible(const GamePlayerInfo& player, Deed deed) {
    const GamePlayerBuildingInfo& buildings = player.playerBuildingInfo;
    switch (deed) {
        case Deed::ShipOrder:
            return buildings.levelOf(buildings.kShipyard) > 0;
        case Deed::Research:
            return buildings.levelOf(buildings.kResearchCentre) > 0;
        case Deed::ItemOrder:
            return buildings.levelOf(buildings.kWorkshop) > 0;
        case Deed::ArenaFight:
            return isAdmitted(player, kArenaLevel);
        default:
            return true;
    }
}

Answer tasksOnly(Request& request) { return {'0' + request.write().tasks()}; }

Answer allTasks(Request& request) { return {request.write().tasks()}; }

// The commander grows with a task's experience, and a line goes on to its next step. Who asks for what is
// not there sees the record as it is.
Answer collect(Request& request) {
    constexpr const char* kIncomplete = "26";
    GamePlayerInfo& player = request.player;
    auto refuse = [&](const char* code) { return Answer{request.write().record(), code}; };
    GamePlayerTaskInfo& tasks = player.playerTaskInfo;
    const int type = request.number(1);
    const bool isPaid = request.number(2) == 1;
    if (type == tasks.kFirstDailyType) {
        if (tasks.dailySlot == 0) return refuse(refusal::kTaskChanged);
        if (!tasks.selectCompleteFlag2()) {
            if (!isPaid) return refuse(kIncomplete);
            // Payment comes before the reward, so who is too poor keeps his task as it was. The
            // price follows from the goal of the task.
            if (!request.pay(price::finishTask(tasks.dailyMaximum))) return request.tooPoor();
        }
        // The reward has to be read before the new offer, which overwrites the tasks and sets the
        // slot to 0. Slots count from 1, the array from 0.
        give(player, taskReward(TaskLib.dailyRow(tasks.dailyTasks[tasks.dailySlot - 1])));
        tasks.AddtaskCompletCount();
        offerDailyTasks(player);
    } else {
        GamePlayerTaskInfo::Line* line = tasks.line(type);
        if (!line) return refuse(refusal::kTaskChanged);
        if (!line->complete) return refuse(kIncomplete);
        // The reward belongs to the step just done, so it is given before the step moves on.
        // Clearing the flag keeps the next step from being collected at once.
        give(player, taskReward(TaskLib.row(type, line->step)));
        ++line->step;
        line->complete = false;
        // The client asks for more tasks when few are left.
        tasks.limit = std::max(tasks.limit, request.number(3));
    }
    // The reward may change level and derived values, so both are brought up to date before the
    // reply is written.
    player.playerCommanderInfo.UpgradeCommandLevel();
    player.Calculated_on_basic_data();
    const PlayerRecordWriter write = request.write();
    return {'0' + write.tasks() + write.commander() + write.items() + write.resources() + '*' +
            write.ships()};
}

// What is done is collected before anything else begins.
Answer collectFirst(const Request& request) { return {request.write().record(), refusal::kUncollected}; }

// For crystals: other daily tasks, or a new round of them.
Answer refresh(Request& request) {
    GamePlayerInfo& player = request.player;
    if (player.playerTaskInfo.selectCompleteFlag2()) return collectFirst(request);
    const bool isNewRound = request.number(1) == 2;
    // Asked before paying: a round that is not to be had costs nothing.
    if (isNewRound && !player.playerTaskInfo.isRoundLeft()) return {"2"};
    if (!request.pay(isNewRound ? price::kFurtherTasks : price::kOtherTasks)) return request.tooPoor();
    if (isNewRound) {
        ++player.playerTaskInfo.refreshRounds;
        // The offer below takes its step from this count, so a new round begins with the lowest
        // one again.
        player.playerTaskInfo.completedToday = 0;
    }
    offerDailyTasks(player);
    return tasksOnly(request);
}

// Kind 1 takes up the daily task of a slot, 2 gives up the running one.
Answer daily(Request& request) {
    GamePlayerTaskInfo& tasks = request.player.playerTaskInfo;
    if (tasks.selectCompleteFlag2()) return collectFirst(request);
    const int slot = request.number(2);
    if (request.number(1) == 1) {
        // A task can be taken up only when none is running, and the slot has to be 1 to 5 because
        // it picks from the array.
        if (tasks.dailySlot != 0 || tasks.isRoundDone() || slot < 1 || slot > 5)
            return {request.write().record(), refusal::kTaskChanged};
        tasks.dailySlot = slot;
        // The goal is copied into the record, and countDeed() needs no table.
        tasks.dailyMaximum = TaskLib.number(TaskLib.dailyRow(tasks.dailyTasks[slot - 1]), TaskLib.goal);
    } else {
        // The tasks on offer stay the same, so the one given up can be taken again, from zero.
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
    // Task 17 is of deed 17 / 5 = 3, an ItemOrder. The count stops at the goal.
    bool isCounted = tasks.dailyTasks[tasks.dailySlot - 1] / kTasksOfADeed == static_cast<int>(deed);
    if (isCounted && tasks.dailyCount < tasks.dailyMaximum) ++tasks.dailyCount;
}

void countFight(GamePlayerInfo& player, Deed deed, Realm& realm) {
    const int before = player.playerTaskInfo.dailyCount;
    countDeed(player, deed);
    // Comparing the counts keeps fights that did not help the task from causing a push.
    if (player.playerTaskInfo.dailyCount != before)
        realm.pushes.push_back({player.m_strPlayerID, "95", ""});
}

// Different deeds as far as the island has places for them, which ask for more with every task done today.
void offerDailyTasks(GamePlayerInfo& player) {
    GamePlayerTaskInfo& tasks = player.playerTaskInfo;
    std::vector<int> possible;
    for (int deed = 0; deed < kDeeds; ++deed)
        if (isPossible(player, static_cast<Deed>(deed))) possible.push_back(deed);
    const int step = std::min(tasks.completedToday, kTasksOfADeed - 1);
    // Some deeds need no building, so the list is never empty and the divisions below have no
    // zero.
    const std::size_t first = randombytes_uniform(static_cast<std::uint32_t>(possible.size()));
    for (std::size_t slot = 0; slot < tasks.dailyTasks.size(); ++slot) {
        const int round = static_cast<int>(slot / possible.size());
        // With deeds 1, 4 and 6 possible, first 2 and step 1, the slots get 31, 6, 21, 32 and 7.
        // When a deed comes round again its step is one higher, so the same task is not offered
        // twice.
        tasks.dailyTasks[slot] =
            possible[(first + slot) % possible.size()] * kTasksOfADeed + (step + round) % kTasksOfADeed;
    }
    tasks.dailySlot = tasks.dailyCount = tasks.dailyMaximum = 0;
}

void addItem(GamePlayerInfo& player, int item, int amount) {
    player.playerPropInfo.addPropQuantity_By_PropID(item, amount);
}
