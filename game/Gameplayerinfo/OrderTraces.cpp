#include "game/Gameplayerinfo/OrderTraces.h"

#include <algorithm>
#include <initializer_list>

#include "engine/base/Clock.h"

namespace {

using Resources = GamePlayerResourcesInfo;
using Queue = GamePlayerWorkingInfo::Queue;

struct Count {
    int before, now;
};
bool hasRisen(std::initializer_list<Count> counts) {
    return std::any_of(counts.begin(), counts.end(), [](Count count) { return count.now > count.before; });
}

// What is made and what comes home only adds to the resources, and rest to the energy.
bool hasPaid(const PlayerRecord& before, const PlayerRecord& now) {
    const auto &owned = before.playerResourcesInfo.amounts, &left = now.playerResourcesInfo.amounts;
    for (int resource = Resources::Metal; resource <= Resources::Money; ++resource)
        if (left[resource] < owned[resource]) return true;
    return left[Resources::Diamonds] != owned[Resources::Diamonds] ||
           now.playerCommanderInfo.energy < before.playerCommanderInfo.energy;
}

bool hasRisenInRank(const GamePlayerCommanderInfo& before, const GamePlayerCommanderInfo& now) {
    return now.skills != before.skills || hasRisen({{before.rank, now.rank},
                                                    {before.leadershipLevel, now.leadershipLevel},
                                                    {before.defenceLevel, now.defenceLevel},
                                                    {before.energyPurchases, now.energyPurchases},
                                                    {before.popularityBought, now.popularityBought}});
}

// A new day only sets the counts back.
bool hasTaken(const PlayerRecord& before, const PlayerRecord& now) {
    const GamePlayerGiftInfo &gifts = before.playerGiftInfo, &taken = now.playerGiftInfo;
    return now.m_strFirstRecharge != before.m_strFirstRecharge ||
           hasRisen({{gifts.loginReward, taken.loginReward},
                     {gifts.freeDraws, taken.freeDraws},
                     {gifts.paidDraws, taken.paidDraws},
                     {gifts.fourth, taken.fourth}});
}

bool hasTurnedToTasks(const GamePlayerTaskInfo& before, const GamePlayerTaskInfo& now) {
    for (int number : GamePlayerTaskInfo::kLines)
        if (now.line(number)->step != before.line(number)->step) return true;
    return now.dailySlot != before.dailySlot ||
           hasRisen({{before.completedToday, now.completedToday}, {before.refreshRounds, now.refreshRounds}});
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
    if (now.m_strBuildingSlots != before.m_strBuildingSlots) return true;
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

// A fleet has sailed, one that collects is called home, or ships are repaired.
bool hasCommandedFleets(const GamePlayerShipInfoPK& before, const GamePlayerShipInfoPK& now) {
    for (const GamePlayerFleet& fleet : now.fleets())
        if (before.FindFleetIndexByFleetID(fleet.get_FleetID()) < 1) return true;
    for (const GamePlayerFleet& fleet : before.fleets()) {
        const int position = now.FindFleetIndexByFleetID(fleet.get_FleetID());
        if (fleet.m_iPKType == Collects && (position < 1 || now.fleets()[position - 1].m_iPKType != Collects))
            return true;
    }
    for (int index = 1; index <= kShipIndexes; ++index)
        if (now.getPKShipQuantity(index) < before.getPKShipQuantity(index)) return true;
    return false;
}

// The workshop makes items, and fleets find some where they arrive.
bool mayHaveBroughtItems(const GamePlayerWorkingInfo& work, const GamePlayerShipInfoPK& fleets,
                         long long passed, long long serverTime) {
    if (work.items[0].isBusy() && work.items[0].seconds - passed <= kMoment) return true;
    return std::any_of(fleets.fleets().begin(), fleets.fleets().end(), [&](const GamePlayerFleet& fleet) {
        return fleet.m_iPKType != Collects && fleet.lStartTime + fleet.m_iSailingTime <= serverTime;
    });
}

bool hasOtherItems(const GamePlayerPropInfo& before, const GamePlayerPropInfo& now, bool mayBeMore) {
    for (int position = 1; position <= GamePlayerPropInfo::lastPosition(); ++position) {
        const int item = GamePlayerPropInfo::propIdAt(position);
        const int owned = before.getPropQuantity_By_PropID(item), left = now.getPropQuantity_By_PropID(item);
        if (left < owned || (left > owned && !mayBeMore)) return true;
    }
    return false;
}

}  // namespace

bool OrderTraces::found() const {
    const GamePlayerInfo& now = player();
    const long long passed = clock::now() - _readAt;
    const bool mayHaveMoreItems =
        mayHaveBroughtItems(_player.playerWorkingInfo, _fleets, passed, now.m_lUpdateTime);
    return hasPaid(_player, now) || hasTaken(_player, now) || now.m_iWorldPosX != _player.m_iWorldPosX ||
           now.m_iWorldPosY != _player.m_iWorldPosY ||
           hasOtherItems(_player.playerPropInfo, now.playerPropInfo, mayHaveMoreItems) ||
           hasChangedWork(_player.playerWorkingInfo, now.playerWorkingInfo, passed) ||
           hasTornDown(_player.playerBuildingInfo, now.playerBuildingInfo) ||
           hasRisenInRank(_player.playerCommanderInfo, now.playerCommanderInfo) ||
           hasTurnedToTasks(_player.playerTaskInfo, now.playerTaskInfo) ||
           hasDealtWithAlliance(_player.m_C_PlayerUnionInfo, now.m_C_PlayerUnionInfo) ||
           hasCommandedFleets(_fleets, now.m_C_PlayerShipInfoPK);
}
