// The bag, the shop and what the items do.

#include <sodium.h>

#include <algorithm>

#include "game/GameplayerOne/GamePlayerPropOne.h"
#include "game/tables/Catalogue.h"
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
    std::string_view name;
    int amount;
};
constexpr std::string_view kMetal = "sample_general_metal", kOil = "sample_general_oil",
                           kSilicon = "sample_general_silicon", kUranium = "sample_general_uranium",
                           kMoney = "sample_general_money", kMedal = "sample_prop_name_2021",
                           kOrder = "sample_prop_name_2022", kDefenceOrder = "sample_prop_name_17";
constexpr Content kContents[] = {
    {12, 12, kMetal, 20'000},
    {12, 12, kOil, 20'000},
    {12, 12, kSilicon, 20'000},
    {12, 12, kMoney, 20'000},
    {12, 12, kMedal, 5},
    {12, 12, "sample_ship_name_a1", 10},
    {412, 412, kMedal, 10},
    {413, 413, kOrder, 5},
    {414, 414, "sample_prop_name_501", 1},
    {414, 414, "sample_prop_name_502", 1},
    {414, 414, "sample_prop_name_503", 1},
    {414, 414, "sample_prop_name_504", 1},
    {414, 414, "sample_prop_name_505", 1},
    {415, 415, "sample_prop_name_506", 1},
    {415, 415, "sample_prop_name_507", 1},
    {416, 416, "sample_prop_name_1005", 1},
    {416, 416, "sample_prop_name_1006", 1},
    {417, 417, "sample_prop_name_2001", 3},
    {417, 417, "sample_prop_name_2002", 3},
    {418, 418, kDefenceOrder, 5},
    {2007, 2007, kMetal, 3'000},
    {2007, 2007, kOil, 3'000},
    {2007, 2007, kSilicon, 3'000},
    {2008, 2008, kMoney, 5'000},
    {2009, 2009, kUranium, 3'000},
    {2010, 2013, kMedal, 20},
    {2010, 2013, kMoney, 100'000},
    {2010, 2013, kOrder, 2},
    {2014, 2020, kMedal, 10},
    {2014, 2020, kMoney, 100'000},
    {2014, 2020, kMetal, 100'000},
    {2023, 2030, kMedal, 5},
    {2023, 2030, kMoney, 50'000},
};
constexpr Content kChances[] = {
    {13, 13, "sample_prop_name_501", 1},
    {13, 13, "sample_prop_name_506", 1},
    {13, 13, kMedal, 2},
    {13, 13, kMetal, 50'000},
    {13, 13, kMoney, 50'000},
    {14, 14, "sample_prop_name_507", 2},
    {14, 14, "sample_prop_name_508", 2},
    {14, 14, kMedal, 5},
    {14, 14, kMoney, 200'000},
    {14, 14, kUranium, 100'000},
    {15, 15, kOrder, 3},
    {15, 15, kMedal, 15},
    {15, 15, kMoney, 500'000},
    {16, 16, kOrder, 2},
    {16, 16, kDefenceOrder, 2},
    {16, 16, kMedal, 10},
    {18, 19, "sample_prop_name_505", 1},
    {18, 19, kMedal, 3},
    {18, 19, kMoney, 50'000},
    {419, 420, "sample_prop_name_505", 2},
    {419, 420, kMedal, 8},
    {419, 420, kMoney, 200'000},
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
        grant(player, content.name, content.amount);
        isOpened = true;
    }
    std::vector<Content> chances;
    std::copy_if(std::begin(kChances), std::end(kChances), std::back_inserter(chances),
                 [&](const Content& content) { return holds(content, item); });
    if (chances.empty()) return isOpened;
    const Content& drawn = chances[randombytes_uniform(static_cast<std::uint32_t>(chances.size()))];
    grant(player, drawn.name, drawn.amount);
    return true;
}

int priceOf(int item) { return PropLib.number(PropLib.row(item), PropLib.crystals); }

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
    if (priceOf(item) == 0) return {"2"};
    if (request.player.playerResourcesInfo.subtractingDiamond(priceOf(item)) != 0) return {"1"};
    addItem(request.player, item, 1);
    return itemsAndResources(request);
}

Answer buyAndUseItem(Request& request) {
    const int item = request.number(1);
    GamePlayerResourcesInfo& resources = request.player.playerResourcesInfo;
    if (priceOf(item) == 0) return {"2"};
    if (resources.getdiamondNumber() < priceOf(item)) return {"1"};
    if (!use(request.player, item)) return {"2"};
    resources.subtractingDiamond(priceOf(item));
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
    const bool isPack = item >= 2010 && item <= 2020;
    auto offer = std::find_if(std::begin(kOffers), std::end(kOffers),
                              [&](const Offer& each) { return each.item == item; });
    if (offer == std::end(kOffers) ||
        (isPack && player.m_c_PlayerConters.counter(GamePlayerConters::kOneTimeOffer) != '0'))
        return {limitedShop(request).body, "H1"};
    if (player.playerResourcesInfo.subtractingDiamond(offer->tenths * priceOf(item) / 10) != 0) return {"1"};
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
