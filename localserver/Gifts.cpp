// Lottery, options and gift codes.

#include <sodium.h>

#include <algorithm>
#include <cctype>

#include "game/rules/Prices.h"
#include "game/rules/Rewards.h"
#include "game/tables/ItemIds.h"
#include "localserver/Request.h"
#include "localserver/Tasks.h"

namespace {

Answer draw(Request& request) {
    GamePlayerInfo& player = request.player;
    GamePlayerGiftInfo& gifts = player.playerGiftInfo;
    const int kind = request.number(1);
    constexpr const char* kUsedUp = "37";
    if (kind < 1 || kind > 3) return {"1"};
    if (drawsToday(gifts, kind).areUsed()) return {"", kUsedUp};
    if (!request.pay(price::draw(kind))) return request.tooPoor();
    if (kind == 1) ++gifts.freeDraws;
    if (kind == 2) ++gifts.paidDraws;
    const std::span<const Prize> prizes = prizesOf(kind);
    const int stop = static_cast<int>(randombytes_uniform(10'000));
    const auto place =
        std::find_if(prizes.begin(), prizes.end(), [&](const Prize& prize) { return stop < prize.upTo; }) -
        prizes.begin();
    give(player, prizeAt(kind, static_cast<int>(place)));
    return {formatText("0%d%03d", kind, place) + request.write().gifts() + request.write().items() +
            request.write().ships() + "|" + std::to_string(player.playerResourcesInfo.getdiamondNumber())};
}

Answer saveOptions(Request& request) {
    std::string options(request.text(1).substr(0, 5));
    if (request.player.m_C_PlayerConfigInfo.getConfigInfoFromNetString(options) != 0)
        return {"", refusal::kUnreadable};
    return {'0' + options};
}

// Each brings every player something once.
const struct {
    std::string_view code;
    Rewards rewards;
} kCodes[] = {
    {"FARWATER", {{RewardKind::Crystals, 0, 100}, {RewardKind::Item, itemId::kMedal, 5}}},
    {"FAIRWIND", {{RewardKind::Item, itemId::kSilverChest, 1}, {RewardKind::Item, 509, 1}}},
};

Answer redeemCode(Request& request) {
    const auto found = std::find_if(std::begin(kCodes), std::end(kCodes), [&](const auto& each) {
        return std::ranges::equal(request.text(1), each.code, {},
                                  [](unsigned char typed) { return std::toupper(typed); });
    });
    if (found == std::end(kCodes)) return {"", refusal::kCode};
    const std::string mark = '|' + std::string(found->code);
    if (request.island.codes.find(mark) != std::string::npos) return {"", "D1"};
    request.island.codes += mark;
    give(request.player, found->rewards);
    std::string body;
    for (const Reward& reward : found->rewards)
        body += formatText("%04d%04d", reward.kind == RewardKind::Crystals ? kCrystalsAsItem : reward.id,
                           reward.amount);
    return {body};
}

Answer firstRecharge(Request& request) {
    GamePlayerInfo& player = request.player;
    if (player.m_strFirstRecharge != "1") return {"", player.m_strFirstRecharge == "9" ? "D1" : "D2"};
    player.m_strFirstRecharge = "9";
    give(player, firstRechargeReward());
    return {};
}

constexpr RequestRow kRequests[] = {
    {"C1", draw},
    {"C2", saveOptions},
    {"C3", redeemCode},
    {"C4", firstRecharge},
};

}  // namespace

std::span<const RequestRow> giftRequests() { return kRequests; }
