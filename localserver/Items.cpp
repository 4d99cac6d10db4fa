// The bag, the shop and what the items do.

#include <sodium.h>

#include <algorithm>

#include "game/GameplayerOne/GamePlayerPropOne.h"
#include "game/rules/Prices.h"
#include "game/rules/Rewards.h"
#include "game/tables/Catalogue.h"
#include "game/tables/ItemIds.h"
#include "localserver/Request.h"
#include "localserver/Tasks.h"

namespace {

// Crates hold one resource each: metal, oil, silicon, uranium and gold in their order. A mixed one holds them
// all. Uranium counts half.
struct Crate {
    int first;
    int amount;
};
constexpr Crate kCrates[] = {{1, 10'000}, {6, 50'000}, {400, 250'000}, {405, 1'000'000}};
constexpr Crate kMixedCrates[] = {{11, 50'000}, {410, 250'000}, {411, 1'000'000}};
constexpr int kResources = 5;

// What else is inside. All the rows of an item, or of a chest just one of them.
struct Content {
    int first;  // the item, or a run of items that hold the same
    int last;
    Reward reward;
};
using enum RewardKind;
constexpr Content kContents[] = {
    {12, 12, {Metal, 0, 20'000}},
    {12, 12, {Oil, 0, 20'000}},
    {12, 12, {Silicon, 0, 20'000}},
    {12, 12, {Money, 0, 20'000}},
    {12, 12, {Item, itemId::kMedal, 5}},
    {12, 12, {Ship, 1, 10}},
    {412, 412, {Item, itemId::kMedal, 10}},
    {413, 413, {Item, itemId::kCommandOrder, 5}},
    {414, 414, {Item, 501, 1}},
    {414, 414, {Item, 502, 1}},
    {414, 414, {Item, 503, 1}},
    {414, 414, {Item, 504, 1}},
    {414, 414, {Item, 505, 1}},
    {415, 415, {Item, 506, 1}},
    {415, 415, {Item, 507, 1}},
    {416, 416, {Item, 1005, 1}},
    {416, 416, {Item, 1006, 1}},
    {417, 417, {Item, 2001, 3}},
    {417, 417, {Item, 2002, 3}},
    {418, 418, {Item, itemId::kDefenceOrder, 5}},
    {2007, 2007, {Metal, 0, 3'000}},
    {2007, 2007, {Oil, 0, 3'000}},
    {2007, 2007, {Silicon, 0, 3'000}},
    {2008, 2008, {Money, 0, 5'000}},
    {2009, 2009, {Uranium, 0, 3'000}},
    {2010, 2013, {Item, itemId::kMedal, 20}},
    {2010, 2013, {Money, 0, 100'000}},
    {2010, 2013, {Item, itemId::kCommandOrder, 2}},
    {2014, 2020, {Item, itemId::kMedal, 10}},
    {2014, 2020, {Money, 0, 100'000}},
    {2014, 2020, {Metal, 0, 100'000}},
    {2023, 2030, {Item, itemId::kMedal, 5}},
    {2023, 2030, {Money, 0, 50'000}},
};
constexpr Content kChances[] = {
    {13, 13, {Item, 501, 1}},
    {13, 13, {Item, 506, 1}},
    {13, 13, {Item, itemId::kMedal, 2}},
    {13, 13, {Metal, 0, 50'000}},
    {13, 13, {Money, 0, 50'000}},
    {14, 14, {Item, 507, 2}},
    {14, 14, {Item, 508, 2}},
    {14, 14, {Item, itemId::kMedal, 5}},
    {14, 14, {Money, 0, 200'000}},
    {14, 14, {Uranium, 0, 100'000}},
    {15, 15, {Item, itemId::kCommandOrder, 3}},
    {15, 15, {Item, itemId::kMedal, 15}},
    {15, 15, {Money, 0, 500'000}},
    {16, 16, {Item, itemId::kCommandOrder, 2}},
    {16, 16, {Item, itemId::kDefenceOrder, 2}},
    {16, 16, {Item, itemId::kMedal, 10}},
    {18, 19, {Item, 505, 1}},
    {18, 19, {Item, itemId::kMedal, 3}},
    {18, 19, {Money, 0, 50'000}},
    {419, 420, {Item, 505, 2}},
    {419, 420, {Item, itemId::kMedal, 8}},
    {419, 420, {Money, 0, 200'000}},
};

// Items 501 to 513, in their order.
using Buffs = GamePlayerBufferInfo;
constexpr int kFirstBoost = 501;
constexpr Buffs::Buff kBoosts[] = {Buffs::MetalProduction,   Buffs::OilProduction,   Buffs::SiliconProduction,
                                   Buffs::UraniumProduction, Buffs::MoneyProduction, Buffs::Defence1,
                                   Buffs::Attack1,           Buffs::Speed,           Buffs::Peace,
                                   Buffs::Attack2,           Buffs::Defence2,        Buffs::CriticalStrike,
                                   Buffs::Tenacity};

bool holds(const Content& content, int item) { return item >= content.first && item <= content.last; }

bool openCrate(GamePlayerInfo& player, int item) {
    auto add = [&](int resource, int amount) {
        constexpr int kHalved = GamePlayerResourcesInfo::Uranium;
        player.playerResourcesInfo.amounts[resource] += resource == kHalved ? amount / 2 : amount;
    };
    for (auto [first, amount] : kCrates) {
        if (item < first || item >= first + kResources) continue;
        add(item - first, amount);
        return true;
    }
    for (auto [crate, amount] : kMixedCrates) {
        if (item != crate) continue;
        for (int resource = 0; resource < kResources; ++resource) add(resource, amount);
        return true;
    }
    return false;
}

// False for an item that cannot be used by itself.
bool use(GamePlayerInfo& player, int item) {
    if (PropLib.text(PropLib.row(item), PropLib.usable) != "TRUE") return false;
    if (item >= kFirstBoost && item < kFirstBoost + static_cast<int>(std::size(kBoosts))) {
        int& seconds = player.playerBufferInfo.seconds[kBoosts[item - kFirstBoost]];
        seconds =
            std::min(std::max(seconds, 0) + PropLib.number(PropLib.row(item), PropLib.seconds), 9'999'999);
        return true;
    }
    bool isOpened = openCrate(player, item);
    for (const Content& content : kContents) {
        if (!holds(content, item)) continue;
        give(player, content.reward);
        isOpened = true;
    }
    std::vector<Content> chances;
    std::copy_if(std::begin(kChances), std::end(kChances), std::back_inserter(chances),
                 [&](const Content& content) { return holds(content, item); });
    if (chances.empty()) return isOpened;
    give(player, chances[randombytes_uniform(static_cast<std::uint32_t>(chances.size()))].reward);
    return true;
}

Answer itemsAndResources(Request& request) {
    return {'0' + request.write().items() + request.write().resources()};
}

Answer itemsBuffsAndResources(Request& request) {
    return {'0' + request.write().items() + request.write().buffs() + request.write().resources()};
}

Answer useItem(Request& request) {
    const int item = request.number(1);
    if (request.player.playerPropInfo.getPropQuantity_By_PropID(item) < 1) return {"1"};
    if (!use(request.player, item)) return {"2"};
    addItem(request.player, item, -1);
    return itemsBuffsAndResources(request);
}

Answer buyItem(Request& request) {
    const int item = request.number(1);
    if (price::itemOf(item) == 0) return {"2"};
    if (request.player.playerResourcesInfo.subtractingDiamond(price::itemOf(item)) != 0) return {"1"};
    addItem(request.player, item, 1);
    return itemsAndResources(request);
}

Answer buyAndUseItem(Request& request) {
    const int item = request.number(1);
    GamePlayerResourcesInfo& resources = request.player.playerResourcesInfo;
    if (price::itemOf(item) == 0) return {"2"};
    if (resources.getdiamondNumber() < price::itemOf(item)) return {"1"};
    if (!use(request.player, item)) return {"2"};
    resources.subtractingDiamond(price::itemOf(item));
    return itemsBuffsAndResources(request);
}

// The limited-time shop: each offer with its price in tenths. The first one is a pack that every player buys
// once; packs are opened at once.
struct Offer {
    int item;
    int tenths;
};
constexpr Offer kOffers[] = {{2010, 5}, {14, 5},  {11, 7}, {412, 8}, {413, 8},
                             {506, 5},  {507, 5}, {17, 8}, {1006, 6}};

Answer limitedShop(Request&) {
    std::string offers;
    for (auto [item, tenths] : kOffers) offers += formatText("%04d%d", item, tenths);
    return {offers};
}

Answer buyFromLimitedShop(Request& request) {
    const int item = request.number(1);
    GamePlayerInfo& player = request.player;
    const bool isPack = itemId::isPack(item);
    auto offer = std::find_if(std::begin(kOffers), std::end(kOffers),
                              [&](const Offer& each) { return each.item == item; });
    if (offer == std::end(kOffers) ||
        (isPack && player.m_c_PlayerConters.counter(GamePlayerConters::kOneTimeOffer) != '0'))
        return {limitedShop(request).body, "H1"};
    if (player.playerResourcesInfo.subtractingDiamond(price::offerOf(item, offer->tenths)) != 0) return {"1"};
    if (isPack) {
        use(player, item);
        player.m_c_PlayerConters.addContersByPos(GamePlayerConters::kOneTimeOffer);
    } else {
        addItem(player, item, 1);
    }
    return itemsAndResources(request);
}

constexpr RequestRow kRequests[] = {
    {"63", useItem}, {"64", buyItem}, {"65", buyAndUseItem}, {"H1", limitedShop}, {"H2", buyFromLimitedShop},
};

}  // namespace

std::span<const RequestRow> itemRequests() { return kRequests; }
