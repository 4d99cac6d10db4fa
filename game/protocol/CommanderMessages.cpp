// The commander: ids "B0" to "BD".

#include <algorithm>

#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/HelperX.h"
#include "game/net/GameSysLoginInfo.h"
#include "game/protocol/RecordSections.h"
#include "game/protocol/RequestChecks.h"
#include "game/rules/Prices.h"
#include "game/rules/Raises.h"
#include "game/rules/Rewards.h"
#include "game/tables/Levels.h"

// --- Requests

namespace {

// Returns a reference into the player's record, so each call sees the values that the last reply
// wrote.
const GamePlayerCommanderInfo& commander() { return player().playerCommanderInfo; }
int owned(int item) { return player().playerPropInfo.getPropQuantity_By_PropID(item); }

// The caller gets the number and the log gets the reason, so a check can do both in one return.
// Requests here pass the number on unchanged.
int refuse(int result, const char* reason) {
    HelperX::gameCCLog("%s", reason);
    return result;
}
int noCrystals() { return refuse(4, "钻石不足,跳转到充值页面"); }

// Returns 0 when the purchase may go ahead. The award is judged first, so a player already
// honoured today hears 5 even for a choice out of range. Choices run from 1 to 4 while the table
// starts at 0: choice 3 reads entry 2, and the range test must stay ahead of that lookup. Money is
// tested before crystals.
int popularityRefusal(int choice) {
    const Award award = awardOf(commander());
    if (award == Award::Taken) return refuse(5, "当日已经授勋");
    if (award == Award::Useless) return refuse(6, "声望已达最高等级");
    if (choice < 1 || choice > 4) return -2;
    const price::Popularity& offer = price::kPopularity[choice - 1];
    if (player().playerResourcesInfo.getmoneyNumber() < offer.money) return refuse(3, "金币不足");
    return crystalRefusal(offer.crystals) ? noCrystals() : 0;
}

// The table is read at the present rank, so it gives the cost of leaving that rank. A cost of 0
// means that there is no way up and is refused with 2, the same number as a level that is too low.
int rankRefusal() {
    const int cost = RankUpCostTable[commander().rank];
    if (cost == 0 || commander().level < commander().nextRankLevel()) return refuse(2, "等级不足");
    return player().playerResourcesInfo.getmoneyNumber() < cost ? refuse(3, "金币不足") : 0;
}

}  // namespace

// Goes out without asking requestRefusal() first, as "B9" does.
int GameSysLoginInfo::CommerderInfoGet() { return sendRequest("B0", {playerId()}); }

int GameSysLoginInfo::CommerderSkillUpdate(int skill) {
    if (int refused = requestRefusal()) return refused;
    const int level = commander().get_commanderSkillLevel(skill);
    if (level >= commander().level) return refuse(2, "军官等级不足");
    // The medals owned must exceed the present level: a skill at level 3 needs 4 medals, and 3 are
    // refused.
    if (level >= owned(itemId::kMedal)) return refuse(3, "徽章不足,跳转到购买页面");
    // The skill always fills at least two digits, so skill 7 travels as "07".
    return sendRequest("B1", {playerId(), formatText("%02d", skill)}, keeping(skill));
}

int GameSysLoginInfo::CommerderSkillReset() {
    if (int refused = requestRefusal()) return refused;
    if (crystalRefusal(price::kSkillReset)) return noCrystals();
    const auto& skills = commander().skills;
    // With every skill at 0 there is nothing to give back, so no crystals are spent. The price is
    // tested before this, so a player short of crystals hears 4 instead of 2.
    if (std::all_of(skills.begin(), skills.end(), [](int level) { return level == 0; })) return 2;
    return sendRequest("B2", {playerId()});
}

int GameSysLoginInfo::CommerderBuyPopularity(int choice) {
    if (int refused = requestRefusal()) return refused;
    if (int refused = popularityRefusal(choice)) return refused;
    return sendRequest("B3", {playerId(), std::to_string(choice)}, keeping(choice));
}

int GameSysLoginInfo::CommerderGetPopularity() {
    if (int refused = requestRefusal()) return refused;
    // Reads the same count as CommerderGetPopularity_Daily(), so a count above zero closes both
    // requests.
    if (player().playerGiftInfo.get_getPopularityCount()) return refuse(5, "当日已经领取过");
    return sendRequest("B4", {playerId()});
}

int GameSysLoginInfo::CommerderRandUpdate() {
    if (int refused = requestRefusal()) return refused;
    if (int refused = rankRefusal()) return refused;
    return sendRequest("B5", {playerId()});
}

int GameSysLoginInfo::CommerderBuyPower() {
    if (int refused = requestRefusal()) return refused;
    // The number of purchases is held against the limit of the VIP level and also sets the next
    // price. With a limit of 2, the player passes at 0 and 1 purchases and is refused at 2.
    if (commander().energyPurchases >= EnergyBuyLimitTable[player().getPlayerVipLevel()])
        return refuse(5, "次数不足 情提升vip");
    if (crystalRefusal(price::energy(commander().energyPurchases))) return noCrystals();
    return sendRequest("B6", {playerId()});
}

int GameSysLoginInfo::CommerderLeadershipUpdate() {
    if (int refused = requestRefusal()) return refused;
    if (commander().leadershipLevel >= commander().level) return refuse(6, "等级不足");
    // An order in the bag goes before crystals, and the crystal price is tested only when there is
    // none. The id tells the server which way is paid and also picks the reply handler, so "B7"
    // and "B8" must not be exchanged.
    if (owned(itemId::kCommandOrder) > 0) return sendRequest("B7", {playerId()});
    return crystalRefusal(price::kRaise) ? noCrystals() : sendRequest("B8", {playerId()});
}

int GameSysLoginInfo::CommerderGetPopularity_Day() { return sendRequest("B9", {playerId()}); }

int GameSysLoginInfo::CommerderGetPopularity_Daily() {
    if (int refused = requestRefusal()) return refused;
    if (player().playerGiftInfo.get_getPopularityCount()) return refuse(5, "当日已经领取过");
    return sendRequest("BA", {playerId()});
}

int GameSysLoginInfo::CommerderDefenseUpdate() {
    if (int refused = requestRefusal()) return refused;
    if (commander().defenceLevel >= commander().level) return refuse(6, "等级不足");
    // The same choice as for leadership: "BB" spends an order, "BC" spends crystals.
    if (owned(itemId::kDefenceOrder) > 0) return sendRequest("BB", {playerId()});
    return crystalRefusal(price::kRaise) ? noCrystals() : sendRequest("BC", {playerId()});
}

int GameSysLoginInfo::CommerderDefenseRefresh(int points) {
    if (int refused = requestRefusal()) return refused;
    const int missing = commander().defenceLevel - commander().defencePoints;
    if (points > missing) return refuse(6, "已满");
    // Zero points asks for a full refill and is priced as all that is missing. With a level of 10
    // and 4 points, 6 are missing: 0 costs as much as 6, and 7 has been refused above. The server
    // still receives the 0 itself.
    if (crystalRefusal(price::defencePoints(points == 0 ? missing : points))) return noCrystals();
    return sendRequest("BD", {playerId(), std::to_string(points)});
}

// --- Replies

namespace {

using enum RecordSection;

// This reply has no result digit in front, so its records are read from the first character on.
void commanderInfo(Reply& reply) { readSections(reply, reply.body, {Commander, Gifts}); }

void skillRaised(Reply& reply) {
    applySections(reply, {{'1', "23"}, {'2', "36"}}, {Commander, Items}, "11110");
}
void skillsReset(Reply& reply) { applySections(reply, {{'1', "12"}}, {Commander, Items, Resources}); }
void popularityBought(Reply& reply) {
    applySections(reply, {{'1', "12"}, {'2', "29"}}, {Commander, Gifts, Resources}, "11130");
}
void popularityTaken(Reply& reply) { applySections(reply, {{'1', "39"}}, {Commander, Gifts, Resources}); }
void rankRaised(Reply& reply) { applySections(reply, {{'1', "01"}, {'2', "29"}}, {Commander, Resources}); }
void energyBought(Reply& reply) {
    applySections(reply, {{'1', "12"}, {'2', "07"}, {'3', "07"}, {'4', "70"}}, {Commander, Resources});
}
void defenceRefilled(Reply& reply) {
    applySections(reply, {{'1', "07"}, {'2', "23"}}, {Commander, Resources});
}

// A raise may fail: the server has taken its price all the same, and says so with digit 3.
void raise(Reply& reply, std::initializer_list<RecordSection> sections, std::string_view prompt) {
    // The failure must be noted before the digit is overwritten. With '0' in its place the reply
    // passes as accepted, so the sections are read and the price already taken shows in the
    // player's data; only the prompt then tells a failure from a success.
    const bool failed = reply.body.starts_with('3');
    if (failed) reply.body[0] = '0';
    applySections(reply, {{'1', "07"}, {'2', "23"}}, sections, failed ? "11173" : prompt);
}
void leadershipByItem(Reply& reply) { raise(reply, {Commander, Items}, "11170"); }
// Paying with crystals changes the resources too, so this list has one section more than that of
// the raise by item.
void leadershipByCrystals(Reply& reply) { raise(reply, {Commander, Items, Resources}, "11170"); }
void defenceByItem(Reply& reply) { raise(reply, {Commander, Items}, "11171"); }
void defenceByCrystals(Reply& reply) { raise(reply, {Commander, Items, Resources}, "11171"); }

void loginRewardDay(Reply& reply) { reply.player.m_iAnnounceState = readNumber(reply.body); }

void loginRewardTaken(Reply& reply) {
    // Counting the reward here makes later requests for it stop at the check of the count, before
    // anything is sent.
    reply.player.playerGiftInfo.add_getPopularityCount();
    // The reply holds only a number; the reward is worked out from it and the player's own data,
    // then added locally.
    give(reply.player, loginReward(reply.player, readNumber(reply.body)));
}

// Joins each id sent above to the function that reads its answer. A new request needs its row here
// as well.
const ReplyRow kRows[] = {
    {"B0", commanderInfo, Nothing},
    {"B1", skillRaised, Item},
    {"B2", skillsReset, Crystals},
    {"B3", popularityBought, Rank},
    {"B4", popularityTaken, Gift},
    {"B5", rankRaised, Rank},
    {"B6", energyBought, Crystals},
    {"B7", leadershipByItem, Item},
    {"B8", leadershipByCrystals, Crystals},
    {"B9", loginRewardDay, Nothing},
    {"BA", loginRewardTaken, Gift, kShowsMore},
    {"BB", defenceByItem, Item},
    {"BC", defenceByCrystals, Crystals},
    {"BD", defenceRefilled, Crystals},
};

}  // namespace

std::span<const ReplyRow> commanderReplies() { return kRows; }
