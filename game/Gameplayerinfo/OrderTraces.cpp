#include "game/Gameplayerinfo/OrderTraces.h"

#include <algorithm>

namespace {

using Resources = GamePlayerResourcesInfo;
using Queue = GamePlayerWorkingInfo::Queue;

bool hasPaidMoneyAlone(const Resources& before, const Resources& now) {
    for (int resource = Resources::Metal; resource < Resources::Money; ++resource)
        if (now.amounts[resource] < before.amounts[resource]) return false;
    return now.amounts[Resources::Money] < before.amounts[Resources::Money];
}

// A point that has come back meanwhile would hide the one that was paid.
bool hasPaidEnergy(const GamePlayerCommanderInfo& before, const GamePlayerCommanderInfo& now) {
    const bool hasRested = before.missingEnergy() > 0 && before.getCommanderEnergyTime() == 0;
    return now.energy < before.energy + hasRested;
}

bool hasGivenItem(const GamePlayerPropInfo& before, const GamePlayerPropInfo& now) {
    for (int position = 1; position <= GamePlayerPropInfo::lastPosition(); ++position) {
        const int item = GamePlayerPropInfo::propIdAt(position);
        if (now.getPropQuantity_By_PropID(item) < before.getPropQuantity_By_PropID(item)) return true;
    }
    return false;
}

// A new day only sets the counts back.
bool hasTaken(const PlayerRecord& before, const PlayerRecord& now) {
    const GamePlayerGiftInfo &gifts = before.playerGiftInfo, &taken = now.playerGiftInfo;
    return now.m_strFirstRecharge != before.m_strFirstRecharge || taken.loginReward > gifts.loginReward ||
           taken.freeDraws > gifts.freeDraws || taken.paidDraws > gifts.paidDraws ||
           taken.fourth > gifts.fourth;
}

bool hasTurnedToTasks(const GamePlayerTaskInfo& before, const GamePlayerTaskInfo& now) {
    for (int number : GamePlayerTaskInfo::kLines)
        if (now.line(number)->step != before.line(number)->step) return true;
    return now.dailySlot != before.dailySlot || now.completedToday > before.completedToday;
}

bool hasDealtWithAlliance(const GamePlayerUnionInfo& before, const GamePlayerUnionInfo& now) {
    std::string applications, applicationsNow;
    before.getApply_UnionIDs(applications);
    now.getApply_UnionIDs(applicationsNow);
    if (now.get_UnionID() != before.get_UnionID() || applicationsNow != applications) return true;
    for (int kind = 1; kind <= 5; ++kind)
        if (now.get_DonateTimes(kind) > before.get_DonateTimes(kind)) return true;
    for (int stage = 1; stage <= GamePlayerUnionInfo::kEliteStages; ++stage)
        if (now.get_EliteGiftFlag(stage) > before.get_EliteGiftFlag(stage)) return true;
    return now.m_iChallengingTimes > before.m_iChallengingTimes;
}

// The server's clock may be ahead by that many seconds.
constexpr int kMoment = 2;

// What is over has left a queue from its front.
bool goesOn(const Queue& before, const Queue& now, long long passed) {
    auto isSame = [](const ProductionQueueSlot& one, const ProductionQueueSlot& other) {
        return one.number == other.number && one.count == other.count;
    };
    if (std::equal(before.begin(), before.end(), now.begin(), isSame)) return true;
    if (!before[0].isBusy() || before[0].seconds - passed > kMoment) return false;
    auto isBusy = [](const ProductionQueueSlot& job) { return job.isBusy(); };
    const auto jobs = std::count_if(before.begin(), before.end(), isBusy);
    const auto left = std::count_if(now.begin(), now.end(), isBusy);
    return left < jobs && std::equal(now.begin(), now.begin() + left, before.begin() + jobs - left, isSame);
}

bool isBuilding(const GamePlayerWorkingInfo& work, int number) {
    return std::any_of(work.buildings.begin(), work.buildings.end(),
                       [&](const ProductionQueueSlot& job) { return job.number == number; });
}

bool hasChangedWork(const GamePlayerWorkingInfo& before, const GamePlayerWorkingInfo& now, long long passed) {
    for (const ProductionQueueSlot& job : before.buildings)
        if (job.seconds - passed > kMoment && !isBuilding(now, job.number)) return true;
    for (const ProductionQueueSlot& job : now.buildings)
        if (!isBuilding(before, job.number)) return true;
    for (std::size_t line = 0; line < now.shipLines.size(); ++line)
        if (!goesOn(before.shipLines[line], now.shipLines[line], passed)) return true;
    return !goesOn(before.research, now.research, passed) || !goesOn(before.items, now.items, passed);
}

bool hasTornDown(const GamePlayerBuildingInfo& before, const GamePlayerBuildingInfo& now) {
    for (int number = 1; number <= GamePlayerBuildingInfo::kBuildings; ++number)
        if (before.levelOf(number) > 0 && now.levelOf(number) <= 0) return true;
    return false;
}

bool hasCommandedFleets(const GamePlayerShipInfoPK& before, const GamePlayerShipInfoPK& now) {
    for (const GamePlayerFleet& fleet : before.fleets()) {
        const int position = now.FindFleetIndexByFleetID(fleet.get_FleetID());
        if (fleet.m_iPKType == Collects && (position < 1 || now.fleets()[position - 1].m_iPKType != Collects))
            return true;
    }
    for (int index = 1; index <= kShipIndexes; ++index)
        if (now.getPKShipQuantity(index) < before.getPKShipQuantity(index)) return true;
    return false;
}

// Before the record comes, short work may have begun and ended, and brought what was used.
bool hasFinishedWork(const PlayerRecord& before, const PlayerRecord& now) {
    return now.playerShipInfo != before.playerShipInfo || now.playerPropInfo != before.playerPropInfo ||
           now.playerBuildingInfo != before.playerBuildingInfo ||
           now.playerTechnologyInfo != before.playerTechnologyInfo;
}

}  // namespace

bool OrderTraces::found(Trace trace) const {
    const GamePlayerInfo& now = player();
    const GamePlayerCommanderInfo &before = _player.playerCommanderInfo, &commander = now.playerCommanderInfo;
    switch (trace) {
        case Trace::Nothing:
        case Trace::Unseen:
            return false;
        case Trace::Crystals:
            return newCrystals() < 0;
        case Trace::MoreCrystals:
        case Trace::Winnings:
            return newCrystals() > 0;
        case Trace::Money:
            return hasPaidMoneyAlone(_player.playerResourcesInfo, now.playerResourcesInfo);
        case Trace::Energy:
            return hasPaidEnergy(before, commander);
        case Trace::Item:
            return hasGivenItem(_player.playerPropInfo, now.playerPropInfo);
        case Trace::Job:
            return hasTornDown(_player.playerBuildingInfo, now.playerBuildingInfo) ||
                   hasChangedWork(_player.playerWorkingInfo, now.playerWorkingInfo,
                                  now.m_lUpdateTime - _player.m_lUpdateTime);
        case Trace::Place:
            return now.m_iWorldPosX != _player.m_iWorldPosX || now.m_iWorldPosY != _player.m_iWorldPosY;
        case Trace::Fleets:
            return hasCommandedFleets(_fleets, now.m_C_PlayerShipInfoPK);
        case Trace::Rank:
            return commander.rank > before.rank || commander.popularityBought > before.popularityBought;
        case Trace::Task:
            return hasTurnedToTasks(_player.playerTaskInfo, now.playerTaskInfo);
        case Trace::Gift:
            return newCrystals() < 0 || hasTaken(_player, now);
        case Trace::Alliance:
            return hasDealtWithAlliance(_player.m_C_PlayerUnionInfo, now.m_C_PlayerUnionInfo);
    }
    return false;
}

// The income is higher than the price, or a prize has brought no crystals.
bool OrderTraces::alwaysMayHide(Trace trace) { return trace == Trace::Money || trace == Trace::Winnings; }

bool OrderTraces::mayHide(Trace trace) const {
    // While the game was away, energy has come back, and a new day has set counts back.
    if (alwaysMayHide(trace) || clock::now() - _givenAt >= GamePlayerCommanderInfo::kPointSeconds)
        return true;
    switch (trace) {
        case Trace::Crystals:
        case Trace::Gift:
            return newCrystals() > 0;  // some have been paid for since
        case Trace::Job:
        case Trace::Item:
            return hasFinishedWork(_player, player());
        default:
            return false;
    }
}

int OrderTraces::newCrystals() const {
    return player().playerResourcesInfo.getdiamondNumber() - _player.playerResourcesInfo.getdiamondNumber();
}
