// The commander: skills, fame, rank, energy, leadership, defence and the reward of the day.

#include <algorithm>

#include "game/rules/Prices.h"
#include "game/rules/Rewards.h"
#include "game/tables/ItemIds.h"
#include "game/tables/Levels.h"
#include "localserver/Request.h"
#include "localserver/Tasks.h"

namespace {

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
    if (player.playerPropInfo.getPropQuantity_By_PropID(itemId::kMedal) < skillMedals(level)) return {"1"};
    addItem(player, itemId::kMedal, -skillMedals(level));
    player.playerCommanderInfo.set_commanderSkillLevel(skill, level + 1);
    return {'0' + request.write().commander() + request.write().items()};
}

// The medals come back.
Answer resetSkills(Request& request) {
    if (!payCrystals(request, price::kSkillReset)) return {"1"};
    for (int& skill : request.player.playerCommanderInfo.skills) {
        while (skill > 0) addItem(request.player, itemId::kMedal, skillMedals(--skill));
    }
    return {'0' + request.write().commander() + request.write().items() + request.write().resources()};
}

// Fame for money or crystals, once a day.
Answer buyPopularity(Request& request) {
    GamePlayerCommanderInfo& commander = request.player.playerCommanderInfo;
    const int choice = request.number(1);
    if (choice < 1 || choice > 4 || commander.popularityBought) return {"2"};
    const price::Popularity& offer = price::kPopularity[choice - 1];
    GamePlayerResourcesInfo& resources = request.player.playerResourcesInfo;
    if (resources.subtractingMoney(offer.money) != 0 || !payCrystals(request, offer.crystals)) return {"1"};
    commander.popularityBought = true;
    commander.AddPopularityExp(offer.gain);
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
    GamePlayerCommanderInfo& commander = request.player.playerCommanderInfo;
    if (commander.energyPurchases >= EnergyBuyLimitTable[request.player.getPlayerVipLevel()]) return {"2"};
    if (commander.energy >= commander.kEnergyMaximum) return {"3"};
    if (!payCrystals(request, price::energy(commander.energyPurchases))) return {"1"};
    ++commander.energyPurchases;
    commander.setCommanderEnergy(commander.energy + price::kEnergyPoints);
    return commanderAndResources(request);
}

// One level more, for an order or for crystals: the reply brings what has paid.
Answer raise(Request& request, int& level, int highest, int order, bool isPaid) {
    GamePlayerInfo& player = request.player;
    if (level >= std::min(player.playerCommanderInfo.level, highest)) return {"1"};
    if (isPaid) {
        if (!payCrystals(request, price::kRaise)) return {"2"};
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
    return raise(request, request.player.playerCommanderInfo.leadershipLevel, 60, itemId::kCommandOrder,
                 isPaid);
}

template <bool isPaid>
Answer raiseDefence(Request& request) {
    GamePlayerCommanderInfo& commander = request.player.playerCommanderInfo;
    // The new point takes its time.
    if (commander.defencePoints == commander.defenceLevel) commander.defenceTimer = commander.kPointSeconds;
    return raise(request, commander.defenceLevel, 99, itemId::kDefenceOrder, isPaid);
}

Answer fillDefence(Request& request) {
    GamePlayerCommanderInfo& commander = request.player.playerCommanderInfo;
    const int missing = commander.defenceLevel - commander.defencePoints;
    const int points = request.number(1) == 0 ? missing : request.number(1);
    if (points < 1 || points > missing) return {"1"};
    if (!payCrystals(request, price::defencePoints(points))) return {"2"};
    commander.defencePoints += points;
    return commanderAndResources(request);
}

Answer loginDay(Request& request) { return {std::to_string(request.player.m_iAnnounceState)}; }

Answer takeLoginReward(Request& request) {
    const int day = request.player.m_iAnnounceState;
    if (request.player.playerGiftInfo.add_getPopularityCount() != 0) return {std::to_string(day), "D1"};
    give(request.player, loginReward(day));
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
