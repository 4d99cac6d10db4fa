// The commander: skills, fame, rank, energy, leadership, defence and the reward of the day.

#include <sodium.h>

#include <algorithm>

#include "game/rules/Prices.h"
#include "game/rules/Raises.h"
#include "game/rules/Rewards.h"
#include "game/tables/ItemIds.h"
#include "game/tables/Levels.h"
#include "localserver/Request.h"
#include "localserver/Tasks.h"

namespace {

Answer commanderAndGifts(Request& request) { return {request.write().commander() + request.write().gifts()}; }

Answer commanderAndResources(Request& request) {
    // The leading character is the result code and the texts behind it are written from the player
    // as he stands now, so a handler has to finish its changes before it calls this.
    return {'0' + request.write().commander() + request.write().resources()};
}

Answer raiseSkill(Request& request) {
    GamePlayerInfo& player = request.player;
    const int skill = request.number(1);
    const int level = player.playerCommanderInfo.get_commanderSkillLevel(skill);
    // A skill stays at or below both the commander's level and highestRaise(). With a commander of
    // level 7, a skill at 6 may rise to 7, but one at 7 gets "2". A negative level is refused here
    // too, before it can reach skillMedals().
    if (level < 0 || level >= std::min(player.playerCommanderInfo.level, highestRaise())) return {"2"};
    if (request.owned(itemId::kMedal) < skillMedals(level)) return {"1"};
    // The price follows from the level before the raise. resetSkills() counts on this when it
    // works out what to give back.
    addItem(player, itemId::kMedal, -skillMedals(level));
    player.playerCommanderInfo.set_commanderSkillLevel(skill, level + 1);
    return {'0' + request.write().commander() + request.write().items()};
}

// The medals come back. Who has no skills pays nothing.
Answer resetSkills(Request& request) {
    auto& skills = request.player.playerCommanderInfo.skills;
    // This is found out before anything is paid: with all skills at 0 the && below skips pay(),
    // and the loop has nothing to return.
    const bool hasSkills = std::any_of(skills.begin(), skills.end(), [](int level) { return level > 0; });
    if (hasSkills && !request.pay(price::kSkillReset)) return request.tooPoor();
    // The skill is a reference, so counting it down also clears it. One at 3 returns
    // skillMedals(2), skillMedals(1) and skillMedals(0), which is what raiseSkill() took for the
    // steps from 0 to 3.
    for (int& skill : skills) {
        while (skill > 0) addItem(request.player, itemId::kMedal, skillMedals(--skill));
    }
    return {'0' + request.write().commander() + request.write().items() + request.write().resources()};
}

// Fame for money or crystals.
Answer buyPopularity(Request& request) {
    GamePlayerCommanderInfo& commander = request.player.playerCommanderInfo;
    const int choice = request.number(1);
    // The choice has to be checked before it serves as an index: 1 to 4 become entries 0 to 3 of
    // kPopularity.
    if (choice < 1 || choice > 4 || awardOf(commander) != Award::Open) return {"2"};
    const price::Popularity& offer = price::kPopularity[choice - 1];
    if (request.player.playerResourcesInfo.subtractingMoney(offer.money) != 0)
        return request.tooPoor(refusal::kResources);
    if (!request.pay(offer.crystals)) return request.tooPoor();
    commander.popularityBought = true;
    commander.AddPopularityExp(offer.gain);
    return {'0' + request.write().commander() + request.write().gifts() + request.write().resources()};
}

Answer takePay(Request& request) {
    GamePlayerInfo& player = request.player;
    // takeLoginReward() asks the same counter, and both give something only when it returns 0. A
    // new way to claim the reward has to go through it as well.
    if (player.playerGiftInfo.add_getPopularityCount() != 0) return {"1"};
    give(player, loginReward(player, 0));
    return {'0' + request.write().commander() + request.write().gifts() + request.write().resources()};
}

Answer raiseRank(Request& request) {
    GamePlayerCommanderInfo& commander = request.player.playerCommanderInfo;
    // The table is read before the rank is compared with highestRank(), so it needs an entry for
    // the highest rank too.
    const int price = RankUpCostTable[commander.rank];  // none for the highest
    if (price == 0 || commander.rank >= highestRank() || commander.level < commander.nextRankLevel())
        return {"2"};
    // Any result but 0 means that the money was not there, and the rank stays as it was.
    if (request.player.playerResourcesInfo.subtractingMoney(price) != 0)
        return request.tooPoor(refusal::kResources);
    ++commander.rank;
    return commanderAndResources(request);
}

Answer buyEnergy(Request& request) {
    GamePlayerCommanderInfo& commander = request.player.playerCommanderInfo;
    if (commander.energyPurchases >= EnergyBuyLimitTable[request.player.getPlayerVipLevel()]) return {"2"};
    // The points are worked out before paying, so a commander who would gain none gets "3" and
    // keeps his crystals.
    const int points = price::energyPoints(commander.missingEnergy());
    if (points == 0) return {"3"};
    // The price depends on the purchases already made: the first one costs energy(0), the second
    // energy(1). The count may therefore rise only after pay().
    if (!request.pay(price::energy(commander.energyPurchases))) return request.tooPoor();
    ++commander.energyPurchases;
    commander.setCommanderEnergy(commander.energy + points);
    return commanderAndResources(request);
}

// One level more, with luck, for an order or for crystals: the reply brings what has paid.
Answer raise(Request& request, int& level, int order, bool isPaid) {
    // The level is a reference to the commander's own field, so a change to it shows up in the
    // reply below. An order or crystals are gone whether luck holds or not; only the refusals
    // above the draw cost nothing.
    constexpr char kRaised = '0', kFailed = '3';
    GamePlayerInfo& player = request.player;
    if (level >= std::min(player.playerCommanderInfo.level, highestRaise())) return {"1"};
    if (isPaid && !request.pay(price::kRaise)) return request.tooPoor();
    if (!isPaid && request.owned(order) < 1) return {"2"};
    if (!isPaid) addItem(player, order, -1);
    // The draw is 0 to 99, so a chance of 30 succeeds for 0 to 29, a chance of 100 always and one
    // of 0 never.
    const bool isRaised = static_cast<int>(randombytes_uniform(100)) < raiseChance(level);
    level += isRaised;
    return {(isRaised ? kRaised : kFailed) + request.write().commander() + request.write().items() +
            (isPaid ? request.write().resources() : "")};
}

// The flag is a template argument because a table row holds a plain handler: B7 pays with an order
// and B8 with crystals.
template <bool isPaid>
Answer raiseLeadership(Request& request) {
    return raise(request, request.player.playerCommanderInfo.leadershipLevel, itemId::kCommandOrder, isPaid);
}

template <bool isPaid>
Answer raiseDefence(Request& request) {
    // The points are compared with the level before raise() runs, because a success there lifts
    // the level and they would no longer be equal.
    GamePlayerCommanderInfo& commander = request.player.playerCommanderInfo;
    // The new point takes its time.
    if (commander.defencePoints == commander.defenceLevel) commander.defenceTimer = commander.kPointSeconds;
    return raise(request, commander.defenceLevel, itemId::kDefenceOrder, isPaid);
}

Answer fillDefence(Request& request) {
    GamePlayerCommanderInfo& commander = request.player.playerCommanderInfo;
    const int missing = commander.defenceLevel - commander.defencePoints;
    // A 0 asks for all that is missing. With level 10 and 7 points, 0 buys 3 and 2 buys 2, while 4
    // is refused. When nothing is missing, 0 stays 0 and is refused as well, before anything is
    // paid.
    const int points = request.number(1) == 0 ? missing : request.number(1);
    if (points < 1 || points > missing) return {"1"};
    if (!request.pay(price::defencePoints(points))) return request.tooPoor();
    commander.defencePoints += points;
    return commanderAndResources(request);
}

Answer loginDay(Request& request) { return {std::to_string(request.player.m_iAnnounceState)}; }

Answer takeLoginReward(Request& request) {
    const int day = request.player.m_iAnnounceState;
    if (request.player.playerGiftInfo.add_getPopularityCount() != 0) return {std::to_string(day), "D1"};
    give(request.player, loginReward(request.player, day));
    return {std::to_string(day)};
}

// Each id stands for one handler. requestRow() in the server searches this table for the id from
// the message head.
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
