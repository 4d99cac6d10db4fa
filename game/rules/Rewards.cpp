#include "game/rules/Rewards.h"

#include <algorithm>
#include <iterator>

#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/RecordCutter.h"
#include "game/tables/Catalogue.h"
#include "game/tables/ItemIds.h"

using enum RewardKind;

int resourceOf(RewardKind kind) {
    using Resources = GamePlayerResourcesInfo;
    constexpr int kFirst = static_cast<int>(Metal);
    static_assert(static_cast<int>(Money) - kFirst == Resources::Money);  // both in the same order
    if (kind == Crystals) return Resources::Diamonds;
    return static_cast<int>(kind) >= kFirst ? static_cast<int>(kind) - kFirst : -1;
}

void give(GamePlayerInfo& player, const Reward& reward) {
    if (const int resource = resourceOf(reward.kind); resource >= 0) {
        int& owned = player.playerResourcesInfo.amounts[resource];
        owned = boundedSum(owned, reward.amount);
        return;
    }
    GamePlayerCommanderInfo& commander = player.playerCommanderInfo;
    switch (reward.kind) {
        case Reputation:
            return void(commander.AddPopularityExp(reward.amount));
        case Item:
            return void(player.playerPropInfo.addPropQuantity_By_PropID(reward.id, reward.amount));
        case Ship:
            return void(player.playerShipInfo.addShipQuantity(reward.id, reward.amount));
        case Experience:
            commander.experience = boundedSum(commander.experience, reward.amount);
            return;
        default:
            return;
    }
}

void give(GamePlayerInfo& player, const Rewards& rewards) {
    for (const Reward& reward : rewards) give(player, reward);
}

// --- Days.

int loginReputation(int rank) {
    constexpr int kOfARank = 50, kHighestRank = 15;
    return kOfARank * std::clamp(rank, 1, kHighestRank);
}

Rewards loginReward(const PlayerRecord& player, int day) {
    static const Rewards kDays[] = {
        {{Crystals, 0, 5}, {Item, 505, 1}},
        {{Crystals, 0, 5}, {Item, 501, 1}, {Item, itemId::kMedal, 1}},
        {{Crystals, 0, 6}, {Item, 502, 1}, {Item, itemId::kDriftingChart, 1}},
        {{Crystals, 0, 7}, {Item, 503, 1}, {Item, 509, 1}},
        {{Crystals, 0, 8}, {Item, 504, 1}, {Item, 2001, 1}},
        {{Crystals, 0, 9}, {Item, 508, 1}, {Item, 2002, 1}},
        {{Crystals, 0, 10}, {Item, itemId::kCommandOrder, 1}, {Ship, 19, 2}},
    };
    Rewards rewards = {{Reputation, 0, loginReputation(player.playerCommanderInfo.rank)}};
    if (day >= 1 && day <= static_cast<int>(std::size(kDays)))
        rewards.insert(rewards.end(), kDays[day - 1].begin(), kDays[day - 1].end());
    return rewards;
}

Rewards firstRechargeReward() {
    return {{Item, itemId::kSilverChest, 1}, {Item, itemId::kCommandOrder, 2}, {Ship, 24, 2}, {Ship, 26, 2}};
}

// --- The lottery.

std::span<const Prize> prizesOf(int draw) {
    static constexpr Prize kFree[] = {
        {501, 800},    {502, 1600},   {503, 2400},   {504, 3200},   {505, 4000}, {1005, 4800}, {2021, 5500},
        {10002, 6000}, {10012, 6500}, {10022, 7000}, {10032, 7500}, {506, 7800}, {507, 8100},  {10003, 8400},
        {10013, 8700}, {10023, 9000}, {10033, 9300}, {508, 9500},   {509, 9700}, {2001, 9800}, {2002, 9900},
        {2022, 9950},  {13, 9970},    {1006, 9990},  {16, 10000}};
    static constexpr Prize kPaid[] = {
        {501, 600},    {502, 1200},   {503, 1800},   {504, 2400},   {505, 3000},   {1005, 3600},
        {2021, 4200},  {506, 4600},   {507, 5000},   {508, 5400},   {509, 5800},   {10003, 6200},
        {10013, 6600}, {10023, 7000}, {10033, 7400}, {10002, 7700}, {10012, 8000}, {10022, 8300},
        {10032, 8600}, {2001, 8800},  {2002, 9000},  {10004, 9170}, {10014, 9340}, {10024, 9510},
        {10034, 9680}, {1006, 9800},  {2022, 9920},  {13, 9960},    {16, 9990},    {15, 10000}};
    if (draw == 1) return kFree;
    return draw == 2 || draw == 3 ? std::span<const Prize>(kPaid) : std::span<const Prize>();
}

Reward prizeAt(int draw, int place) {
    const std::span<const Prize> prizes = prizesOf(draw);
    if (place < 0 || place >= static_cast<int>(prizes.size())) return {};
    const int id = prizes[place].id, ship = shipIndexById(id);
    return ship ? Reward{Ship, ship, 1} : Reward{Item, id, 1};
}

DrawsToday drawsToday(const GamePlayerGiftInfo& gifts, int draw) {
    if (draw == 1) return {.done = gifts.freeDraws, .most = 1};
    if (draw == 2) return {.done = gifts.paidDraws, .most = 5};
    return {};
}

// --- Lists in replies.

Rewards rewardsOfCode(std::string_view list) {
    constexpr std::size_t kEntry = 8;
    Rewards rewards;
    for (RecordCutter cut(list); cut.left() >= kEntry;) {
        const int id = cut.digits(4), number = cut.digits(4);
        rewards.push_back(id == kCrystalsAsItem ? Reward{Crystals, 0, number} : Reward{Item, id, number});
    }
    return rewards;
}

Rewards rewardsOfNotice(std::string_view list) {
    constexpr std::size_t kEntry = 10;
    Rewards rewards;
    for (RecordCutter cut(list); cut.left() >= kEntry;) {
        const std::string_view kind = cut.view(1);
        const int id = cut.digits(4), number = cut.digits(5);
        rewards.push_back(kind == "9" && id == kCrystalsAsItem ? Reward{Crystals, 0, number}
                          : kind == "1"                        ? Reward{Ship, id, number}
                          : kind == "0"                        ? Reward{Item, id, number}
                                                               : Reward{});
    }
    return rewards;
}

// --- The catalogue.

Reward rewardNamed(std::string_view key, int amount) {
    constexpr std::string_view kItem = "sample_prop_name_", kShip = "sample_ship_name_";
    constexpr std::pair<std::string_view, RewardKind> kKinds[] = {
        {"sample_general_exp", Experience},  {"sample_general_reputation", Reputation},
        {"sample_general_metal", Metal},     {"sample_general_oil", Oil},
        {"sample_general_silicon", Silicon}, {"sample_general_uranium", Uranium},
        {"sample_general_money", Money},
    };
    if (key.starts_with(kItem)) return {Item, readNumber(key.substr(kItem.size())), amount};
    for (int index = 1; key.starts_with(kShip) && index <= kShipIndexes; ++index)
        if (ShipLib.text(ShipLib.row(index), ShipLib.nameKey) == key) return {Ship, index, amount};
    for (auto [name, kind] : kKinds)
        if (name == key) return {kind, 0, amount};
    return {};
}

// "name key|amount|icon" for each, joined by "|".
Rewards taskReward(int row) {
    Rewards rewards;
    const std::vector<std::string> fields = splitText(TaskLib.text(row, TaskLib.rewards), "|");
    for (std::size_t at = 0; at + 1 < fields.size(); at += 3)
        rewards.push_back(rewardNamed(fields[at], readNumber(fields[at + 1])));
    return rewards;
}

// --- The campaign.

int checkPointItem(int checkPoint) {
    constexpr int kLastWithMedals = 176;
    if (checkPoint <= kLastWithMedals) return itemId::kMedal;
    return checkPoint % 2 == 0 ? itemId::kCapturedBullion : itemId::kCapturedOre;
}

int checkPointExperience(const GamePlayerInfo& player, int checkPoint) {
    const GamePlayerTechnologyInfo& technologies = player.playerTechnologyInfo;
    const int experience = CheckPointTable.number(checkPoint - 1, CheckPointTable.experience);
    return experience + experience * technologies.percentOf(technologies.kBattleExperience) / 100;
}
