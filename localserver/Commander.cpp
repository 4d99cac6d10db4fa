// The commander: skills, fame, rank, energy, leadership, defence and the reward of the day.

#include <algorithm>

#include "game/Gameplayerinfo/Rewards.h"
#include "game/tables/Levels.h"
#include "localserver/Request.h"
#include "localserver/Tasks.h"

namespace {

constexpr int kOrder = 2022;
constexpr int kDefenceOrder = 17;
constexpr int kOrderPrice = 28;

bool payCrystals(Request& request, int price) {
    return request.player.playerResourcesInfo.subtractingDiamond(price) == 0;
}

Answer commanderAndGifts(Request& request) { return {request.write().commander() + request.write().gifts()}; }

Answer commanderAndResources(Request& request) {
    return {'0' + request.write().commander() + request.write().resources()};
}

Answer raiseSkill(Request& request) {
    GamePlayerInfo& player = request.player;
    const int skill = request.number(1);
    const int level = player.playerCommanderInfo.get_commanderSkillLevel(skill);
    if (level < 0 || level >= player.playerCommanderInfo.level) return {"2"};
    if (player.playerPropInfo.getPropQuantity_By_PropID(GamePlayerPropInfo::kMedal) < skillMedals(level))
        return {"1"};
    addItem(player, GamePlayerPropInfo::kMedal, -skillMedals(level));
    player.playerCommanderInfo.set_commanderSkillLevel(skill, level + 1);
    return {'0' + request.write().commander() + request.write().items()};
}

// The medals come back.
Answer resetSkills(Request& request) {
    if (!payCrystals(request, kOrderPrice)) return {"1"};
    for (int& skill : request.player.playerCommanderInfo.skills) {
        while (skill > 0) addItem(request.player, GamePlayerPropInfo::kMedal, skillMedals(--skill));
    }
    return {'0' + request.write().commander() + request.write().items() + request.write().resources()};
}

// Fame for money or crystals, once a day.
Answer buyPopularity(Request& request) {
    GamePlayerCommanderInfo& commander = request.player.playerCommanderInfo;
    constexpr int kMoney = 1000, kCrystals[] = {0, 10, 40, 90}, kGains[] = {20, 80, 400, 1000};
    const int choice = request.number(1);
    if (choice < 1 || choice > 4 || commander.popularityBought) return {"2"};
    bool isPaid = choice == 1 ? request.player.playerResourcesInfo.subtractingMoney(kMoney) == 0
                              : payCrystals(request, kCrystals[choice - 1]);
    if (!isPaid) return {"1"};
    commander.popularityBought = true;
    commander.AddPopularityExp(kGains[choice - 1]);
    return {'0' + request.write().commander() + request.write().gifts() + request.write().resources()};
}

Answer takePay(Request& request) {
    GamePlayerInfo& player = request.player;
    if (player.playerGiftInfo.add_getPopularityCount() != 0) return {"1"};
    player.playerResourcesInfo.addMoney(1000 * player.playerCommanderInfo.rank);
    return {'0' + request.write().commander() + request.write().gifts() + request.write().resources()};
}

Answer raiseRank(Request& request) {
    GamePlayerCommanderInfo& commander = request.player.playerCommanderInfo;
    const int price = RankUpCostTable[commander.rank];  // none for the highest
    if (price == 0 || commander.level < commander.nextRankLevel()) return {"2"};
    if (request.player.playerResourcesInfo.subtractingMoney(price) != 0) return {"1"};
    ++commander.rank;
    return commanderAndResources(request);
}

Answer buyEnergy(Request& request) {
    constexpr int kPoints = 5;
    GamePlayerCommanderInfo& commander = request.player.playerCommanderInfo;
    if (commander.energyPurchases >= EnergyBuyLimitTable[request.player.getPlayerVipLevel()]) return {"2"};
    if (commander.energy >= commander.kEnergyMaximum) return {"3"};
    if (!payCrystals(request, energyPrice(commander.energyPurchases))) return {"1"};
    ++commander.energyPurchases;
    commander.setCommanderEnergy(commander.energy + kPoints);
    return commanderAndResources(request);
}

// One level more, for an order or for crystals: the reply brings what has paid.
Answer raise(Request& request, int& level, int highest, int order, bool isPaid) {
    GamePlayerInfo& player = request.player;
    if (level >= std::min(player.playerCommanderInfo.level, highest)) return {"1"};
    if (isPaid) {
        if (!payCrystals(request, kOrderPrice)) return {"2"};
    } else {
        if (player.playerPropInfo.getPropQuantity_By_PropID(order) < 1) return {"2"};
        addItem(player, order, -1);
    }
    ++level;
    return {'0' + request.write().commander() + request.write().items() +
            (isPaid ? request.write().resources() : "")};
}

template <bool isPaid>
Answer raiseLeadership(Request& request) {
    return raise(request, request.player.playerCommanderInfo.leadershipLevel, 60, kOrder, isPaid);
}

template <bool isPaid>
Answer raiseDefence(Request& request) {
    GamePlayerCommanderInfo& commander = request.player.playerCommanderInfo;
    // The new point takes its time.
    if (commander.defencePoints == commander.defenceLevel) commander.defenceTimer = commander.kPointSeconds;
    return raise(request, commander.defenceLevel, 99, kDefenceOrder, isPaid);
}

Answer fillDefence(Request& request) {
    GamePlayerCommanderInfo& commander = request.player.playerCommanderInfo;
    const int missing = commander.defenceLevel - commander.defencePoints;
    const int points = request.number(1) == 0 ? missing : request.number(1);
    if (points < 1 || points > missing) return {"1"};
    if (!payCrystals(request, points)) return {"2"};
    commander.defencePoints += points;
    return commanderAndResources(request);
}

Answer loginDay(Request& request) { return {std::to_string(request.player.m_iAnnounceState)}; }

Answer takeLoginReward(Request& request) {
    const int day = request.player.m_iAnnounceState;
    if (request.player.playerGiftInfo.add_getPopularityCount() != 0) return {std::to_string(day), "D1"};
    giveLoginReward(request.player, day);
    return {std::to_string(day)};
}

constexpr RequestRow kRequests[] = {
    {"B0", commanderAndGifts},
    {"B1", raiseSkill},
    {"B2", resetSkills},
    {"B3", buyPopularity},
    {"B4", takePay},
    {"B5", raiseRank},
    {"B6", buyEnergy},
    {"B7", raiseLeadership<false>},
    {"B8", raiseLeadership<true>},
    {"B9", loginDay},
    {"BA", takeLoginReward},
    {"BB", raiseDefence<false>},
    {"BC", raiseDefence<true>},
    {"BD", fillDefence},
};

}  // namespace

std::span<const RequestRow> commanderRequests() { return kRequests; }
