/*
 * Moves a player's island from m_lUpdateTime up to realm.now, in steps that end at the next
 * change, such as a counter running out or a fleet arriving. In each step letTimePass takes the
 * running counters from timers, has produce fill the stores, lowers the counters, then lets
 * finishJobs end what has no time left and landFleets deal with arrivals. Since finished work
 * changes levels and ships, what comes later in the same absence already builds on it.
 */
#include "localserver/Progress.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/base/Text.h"
#include "game/GameplayerOne/GameBattleship.h"
#include "game/rules/Work.h"
#include "game/tables/Catalogue.h"
#include "game/tables/Levels.h"
#include "localserver/Realm.h"
#include "localserver/Tasks.h"
#include "localserver/Voyage.h"

namespace {

using Queue = GamePlayerWorkingInfo::Queue;

// Whatever counts down at present.
std::vector<int*> timers(GamePlayerInfo& player) {
    // Pointers into the player's own slots, good for one step only: removeJob moves jobs between
    // slots, so after finishJobs the same pointer may belong to another job.
    std::vector<int*> running;
    GamePlayerWorkingInfo& jobs = player.playerWorkingInfo;
    auto add = [&](int& seconds, bool isRunning) {
        if (isRunning) running.push_back(&seconds);
    };
    for (ProductionQueueSlot& job : jobs.buildings) add(job.seconds, job.isBusy());
    // Only the first job of a queue counts down; those behind it get their seconds when removeJob
    // brings them to the front. Buildings have no such order and run side by side.
    add(jobs.research[0].seconds, jobs.research[0].isBusy());
    add(jobs.items[0].seconds, jobs.items[0].isBusy());
    for (Queue& line : jobs.shipLines) add(line[0].seconds, line[0].isBusy());
    for (int& seconds : player.playerBufferInfo.seconds) add(seconds, seconds > 0);
    GamePlayerCommanderInfo& commander = player.playerCommanderInfo;
    add(commander.energyTimer, commander.energy < commander.kEnergyMaximum);
    add(commander.defenceTimer, commander.defencePoints < commander.defenceLevel);
    return running;
}

// A store that is fuller than it can be keeps what it has. What is made arrives with every minute of the
// clock.
void produce(GamePlayerInfo& player, long long from, long long to) {
    // Counts the minutes of the clock that were passed, so cutting a stretch into steps loses
    // nothing: from 50 to 130 gives 2, and so do 50 to 70 and 70 to 130 with 1 each.
    auto minutes = to / 60 - from / 60;
    if (minutes == 0) return;
    player.Calculated_on_basic_data();
    const int outputs[] = {player.m_iMetalProduce, player.m_iOilProduce, player.m_iSiliconProduce,
                           player.m_iUraniumProduce, player.m_iMoneyProduce};
    const std::array<int, 5> capacities = capacitiesOf(player);
    for (int resource = 0; resource < 5; ++resource) {
        int& amount = player.playerResourcesInfo.amounts[resource];
        if (amount < capacities[resource])
            amount =
                static_cast<int>(std::min(amount + minutes * outputs[resource], 0LL + capacities[resource]));
    }
}

// Each point adds the next wait to what is left of the timer, so time overrun counts. A timer of 0
// below the maximum earns a point at once, so whoever takes the first point from a full stock must
// start it. At the maximum it rests at 0.
void givePoint(int& points, int highest, int& timer) {
    while (points < highest && timer <= 0) {
        ++points;
        timer = points < highest ? timer + GamePlayerCommanderInfo::kPointSeconds : 0;
    }
}

// The days of the login reward go on with each one that was taken.
void beginDay(GamePlayerInfo& player) {
    // Runs from 1 to 7 and starts again: 3 becomes 4, 7 becomes 1. It reads the gift data before
    // cleanSharedGiftInfo works on them.
    if (player.playerGiftInfo.get_getPopularityCount())
        player.m_iAnnounceState = player.m_iAnnounceState % 7 + 1;
    player.playerCommanderInfo.resetCommanderData();
    player.playerGiftInfo.cleanSharedGiftInfo();
    player.m_C_PlayerUnionInfo.resetUnionData();
    player.playerTaskInfo.DailyWork();
    if (player.playerTaskInfo.dailySlot == 0) offerDailyTasks(player);
}

// For the next login, which tells what has ended meanwhile: by the kind of work and its number.
void remember(GamePlayerInfo& player, char kind, int number) {
    constexpr std::size_t kMost = 3 * 20;
    std::string& ended = player.m_strMsgBuffer;
    // Three characters an entry, '5' and 7 giving "507", so the cut below drops exactly the oldest
    // one. That holds for numbers of at most two digits.
    ended += kind + formatText("%02d", number);
    if (ended.size() > kMost) ended.erase(0, 3);
}

void finishBuilding(GamePlayerInfo& player, ProductionQueueSlot& job) {
    int level = std::max(player.playerBuildingInfo.levelOf(job.number), 0) + 1;
    player.playerBuildingInfo.setLevel(job.number, level);
    if (job.number == GamePlayerBuildingInfo::kCommandCentre) openPlaces(player, level);
    remember(player, '5', job.number);
    countDeed(player, Deed::Building);
    job = {};
}

}  // namespace

// The offset moves the change of day to local midnight: at two hours east, 79,200 becomes 86,400
// and is day 1 already.
int dayOf(long long time) { return static_cast<int>((time + clock::localTime(time).tm_gmtoff) / 86'400); }

std::array<int, 5> capacitiesOf(const GamePlayerInfo& player) {
    return {player.m_iMetalMax, player.m_iOilMax, player.m_iSiliconMax, player.m_iUraniumMax,
            player.m_iMoneyMax};
}

void openPlaces(GamePlayerInfo& player, int centre) {
    GamePlayerBuildingInfo& buildings = player.playerBuildingInfo;
    constexpr int kOpenPlots = 20, kHighestPlot = 44, kLastPort = 13, kFirstBase = 8, kLastBase = 10;
    for (int number = 1; number <= buildings.kBuildings; ++number) {
        // Only closed places, below 0, are touched, so a second call never resets a building.
        if (buildings.levelOf(number) >= 0 || (number >= kFirstBase && number <= kLastBase)) continue;
        // Integer division gives the steps: centre 25 opens plots up to 32 and mines up to two
        // past kLastPlot; from 48 on the plots stay at 44.
        bool isOpen = number <= kLastPort        ? centre >= PortUnlockLevelTable[number]
                      : buildings.isMine(number) ? number <= buildings.kLastPlot + centre / 10
                                                 : number <= std::min(kOpenPlots + centre / 2, kHighestPlot);
        if (isOpen && number != 14 && number != 15) buildings.setLevel(number, 0);
    }
}

int researchSeconds(const GamePlayerInfo& player, const Realm& realm, int technology) {
    // Depends on the level reached so far, so it is asked when the job begins: the same technology
    // twice in the queue takes its second time from the new level.
    return realm.duration(
        researchWork(technology, player.playerTechnologyInfo.getTechnologyLevelByTechNO(technology),
                     player.playerBuildingInfo.levelOf(GamePlayerBuildingInfo::kResearchCentre))
            .seconds);
}

int itemSeconds(const Realm& realm, const ProductionQueueSlot& job) {
    return realm.duration(1LL * itemWork(job.number).seconds * job.count);
}

int shipSeconds(const GamePlayerInfo& player, const Realm& realm, int line, const ProductionQueueSlot& job) {
    const int yard = player.playerBuildingInfo.levelOf(kLineBuildings[line]);
    const Work work = line <= 2 ? shipWork(player, job.number, yard) : refitWork(player, job.number, yard);
    return realm.duration(1LL * work.seconds * job.count);
}

bool removeJob(Queue& queue, int place) {
    // Of A, B, C with place 2, C moves over B and the last slot is emptied. Only the loss of the
    // first job starts another, and the caller must then set its seconds.
    std::move(queue.begin() + place, queue.end(), queue.begin() + place - 1);
    queue.back() = {};
    return place == 1 && queue[0].isBusy();
}

void finishJobs(GamePlayerInfo& player, const Realm& realm) {
    GamePlayerWorkingInfo& jobs = player.playerWorkingInfo;
    auto isDone = [](const ProductionQueueSlot& job) { return job.isBusy() && job.seconds <= 0; };
    for (ProductionQueueSlot& job : jobs.buildings)
        if (isDone(job)) finishBuilding(player, job);
    while (isDone(jobs.research[0])) {
        player.playerTechnologyInfo.upGradeTechnologyByTechnologyNO(jobs.research[0].number);
        remember(player, '4', jobs.research[0].number);
        countDeed(player, Deed::Research);
        if (removeJob(jobs.research, 1))
            jobs.research[0].seconds = researchSeconds(player, realm, jobs.research[0].number);
    }
    while (isDone(jobs.items[0])) {
        addItem(player, ServiceLib.number(jobs.items[0].number - 1, ServiceLib.prop), jobs.items[0].count);
        remember(player, '6', jobs.items[0].number);
        countDeed(player, Deed::ItemOrder);
        if (removeJob(jobs.items, 1)) jobs.items[0].seconds = itemSeconds(realm, jobs.items[0]);
    }
    for (int line = 1; line <= 4; ++line) {
        Queue& queue = jobs.shipLines[line - 1];
        while (isDone(queue[0])) {
            player.playerShipInfo.addShipQuantity(queue[0].number, queue[0].count);
            remember(player, '1', queue[0].number);
            countDeed(player, Deed::ShipOrder);
            if (removeJob(queue, 1)) queue[0].seconds = shipSeconds(player, realm, line, queue[0]);
        }
    }
    GamePlayerCommanderInfo& commander = player.playerCommanderInfo;
    givePoint(commander.energy, commander.kEnergyMaximum, commander.energyTimer);
    givePoint(commander.defencePoints, commander.defenceLevel, commander.defenceTimer);
}

void letTimePass(GamePlayerInfo& player, Realm& realm) {
    const long long now = realm.now;
    const int day = dayOf(player.m_lUpdateTime);
    player.m_lParseTime = clock::now();  // boosts have as many seconds left as they say
    finishJobs(player, realm);
    while (player.m_lUpdateTime < now) {
        long long next = std::min(now, nextArrival(player));
        std::vector<int*> running = timers(player);
        for (const int* seconds : running) next = std::min(next, player.m_lUpdateTime + *seconds);
        // An overdue arrival or an empty counter would otherwise give no progress and an endless
        // loop.
        next = std::max(next, player.m_lUpdateTime + 1);

        // Before finishJobs, so that the stretch is paid at the output that held during it.
        produce(player, player.m_lUpdateTime, next);
        for (int* seconds : running) *seconds -= static_cast<int>(next - player.m_lUpdateTime);
        player.m_lUpdateTime = next;
        // Before landFleets, so ships finished in the second of an arrival already count.
        finishJobs(player, realm);
        landFleets(player, realm);
    }
    if (dayOf(now) != day) beginDay(player);
    player.Calculated_on_basic_data();
    GameBattleship fleet;
    fleet.Calculationg_MAX_Battle_Fleet(player);
    int& strongest = player.playerCommanderInfo.maximumBattle;
    strongest = std::max(strongest, fleet.power());
}
