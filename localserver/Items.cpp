// The bag, the shop and what the items do.

#include <sodium.h>

#include <algorithm>

#include "game/GameplayerOne/GamePlayerPropOne.h"
#include "game/core/RecordCutter.h"
#include "game/rules/Prices.h"
#include "game/rules/Rewards.h"
#include "game/tables/Catalogue.h"
#include "game/tables/ItemIds.h"
#include "localserver/Progress.h"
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

// What else is inside, and of which chests only one of it.
using enum RewardKind;
const struct Parcel {
    bool holds(int item) const { return item >= first && item <= last; }

    int first;  // the item, or a run of items that hold the same
    int last;
    Rewards content;
} kParcels[] =
    {
        {12,
         12,
         {{Metal, 0, 20'000},
          {Oil, 0, 20'000},
          {Silicon, 0, 20'000},
          {Money, 0, 20'000},
          {Item, itemId::kMedal, 5},
          {Item, itemId::kCommandOrder, 1}}},
        {412, 412, {{Item, itemId::kMedal, 10}}},
        {413, 413, {{Item, itemId::kCommandOrder, 5}}},
        {414, 414, {{Item, 501, 1}, {Item, 502, 1}, {Item, 503, 1}, {Item, 504, 1}, {Item, 505, 1}}},
        {415, 415, {{Item, 506, 1}, {Item, 507, 1}}},
        {416, 416, {{Item, itemId::kDriftingChart, 1}, {Item, itemId::kNavigatorsChart, 1}}},
        {417, 417, {{Item, 2001, 3}, {Item, 2002, 3}}},
        {418, 418, {{Item, itemId::kDefenceOrder, 5}}},
        {2007, 2007, {{Metal, 0, 3'000}, {Oil, 0, 3'000}, {Silicon, 0, 3'000}}},
        {2008, 2008, {{Money, 0, 5'000}}},
        {2009, 2009, {{Uranium, 0, 3'000}}},
        {2010, 2010, {{Item, itemId::kMedal, 20}, {Money, 0, 100'000}, {Item, itemId::kCommandOrder, 2}}},
        {2011, 2011, {{Item, itemId::kMedal, 40}, {Money, 0, 300'000}, {Item, itemId::kCommandOrder, 4}}},
        {2012, 2012, {{Item, itemId::kMedal, 60}, {Money, 0, 1'000'000}, {Item, itemId::kCommandOrder, 6}}},
        {2013, 2013, {{Item, itemId::kMedal, 100}, {Money, 0, 3'000'000}, {Item, itemId::kCommandOrder, 10}}},
        {2014, 2020, {{Item, itemId::kMedal, 10}, {Money, 0, 100'000}, {Metal, 0, 100'000}}},
        {2023, 2030, {{Item, itemId::kMedal, 5}, {Money, 0, 50'000}}},
},
  kChances[] = {
      {13,
       13,
       {{Item, 501, 1}, {Item, 506, 1}, {Item, itemId::kMedal, 2}, {Metal, 0, 50'000}, {Money, 0, 50'000}}},
      {14,
       14,
       {{Item, 507, 2},
        {Item, 508, 2},
        {Item, itemId::kMedal, 5},
        {Money, 0, 200'000},
        {Uranium, 0, 100'000}}},
      {15, 15, {{Item, itemId::kCommandOrder, 3}, {Item, itemId::kMedal, 15}, {Money, 0, 500'000}}},
      {16,
       16,
       {{Item, itemId::kCommandOrder, 2}, {Item, itemId::kDefenceOrder, 2}, {Item, itemId::kMedal, 10}}},
      {18, 19, {{Item, 505, 1}, {Item, itemId::kMedal, 3}, {Money, 0, 50'000}}},
      {419, 420, {{Item, 505, 2}, {Item, itemId::kMedal, 8}, {Money, 0, 200'000}}},
};

// Items 501 to 513, in their order.
using Buffs = GamePlayerBufferInfo;
constexpr Buffs::Buff kBoosts[] = {Buffs::MetalProduction,   Buffs::OilProduction,   Buffs::SiliconProduction,
                                   Buffs::UraniumProduction, Buffs::MoneyProduction, Buffs::Defence1,
                                   Buffs::Attack1,           Buffs::Speed,           Buffs::Peace,
                                   Buffs::Attack2,           Buffs::Defence2,        Buffs::CriticalStrike,
                                   Buffs::Tenacity};

bool openCrate(GamePlayerInfo& player, int item) {
    auto add = [&](int resource, int amount) {
        constexpr int kHalved = GamePlayerResourcesInfo::Uranium;
        int& owned = player.playerResourcesInfo.amounts[resource];
        owned = boundedSum(owned, resource == kHalved ? amount / 2 : amount);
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
    if (item >= itemId::kFirstBoost && item < itemId::kFirstBoost + static_cast<int>(std::size(kBoosts))) {
        int& seconds = player.playerBufferInfo.seconds[kBoosts[item - itemId::kFirstBoost]];
        seconds =
            std::min(std::max(seconds, 0) + PropLib.number(PropLib.row(item), PropLib.seconds), 9'999'999);
        return true;
    }
    bool isOpened = openCrate(player, item);
    for (const Parcel& parcel : kParcels) {
        if (!parcel.holds(item)) continue;
        give(player, parcel.content);
        isOpened = true;
    }
    for (const Parcel& parcel : kChances) {
        if (!parcel.holds(item)) continue;
        give(player, parcel.content[randombytes_uniform(static_cast<std::uint32_t>(parcel.content.size()))]);
        isOpened = true;
    }
    return isOpened;
}

Answer itemsAndResources(Request& request) {
    return {'0' + request.write().items() + request.write().resources()};
}

Answer itemsBuffsAndResources(Request& request) {
    return {'0' + request.write().items() + request.write().buffs() + request.write().resources()};
}

Answer useItem(Request& request) {
    const int item = request.number(1);
    if (request.owned(item) < 1) return {"1"};
    if (!use(request.player, item)) return {"2"};
    addItem(request.player, item, -1);
    return itemsBuffsAndResources(request);
}

// A full bag takes no more.
bool hasRoom(const Request& request, int item) {
    return request.owned(item) < GamePlayerPropInfo::mostOf(item);
}

Answer buyItem(Request& request) {
    const int item = request.number(1), crystals = price::itemOf(item);
    if (crystals == 0) return {"", refusal::kNotNow};
    if (!hasRoom(request, item)) return {"", refusal::kTooMany};
    if (!request.pay(crystals)) return request.tooPoor();
    addItem(request.player, item, 1);
    return itemsAndResources(request);
}

Answer buyAndUseItem(Request& request) {
    const int item = request.number(1), crystals = price::itemOf(item);
    if (crystals == 0 || PropLib.text(PropLib.row(item), PropLib.usable) != "TRUE")
        return {"", refusal::kNotNow};
    if (!request.pay(crystals)) return request.tooPoor();
    use(request.player, item);
    return itemsBuffsAndResources(request);
}

// --- The limited-time shop: each offer with its price in tenths. The first one is a pack that every player
// buys once; the others change with the day.

struct Offer {
    int item;
    int tenths;
};
constexpr Offer kBoostOffers[] = {{506, 5}, {507, 5}, {508, 7}, {509, 8},
                                  {510, 6}, {511, 6}, {512, 6}, {513, 6}};
constexpr Offer kChestOffers[] = {{14, 5}, {11, 7}, {412, 8}, {413, 8}, {15, 6}, {403, 7}, {16, 7}, {13, 5}};
constexpr Offer kToolOffers[] = {{17, 8}, {1006, 6}, {2022, 8}, {2001, 5}, {2002, 5}, {1005, 7}};

// The more experienced the commander, the larger the pack.
int oneTimePack(int level) { return 2010 + (level >= 20) + (level >= 35) + (level >= 50); }

std::vector<Offer> offersOf(const Request& request) {
    constexpr std::size_t kOfEach = 3;
    const std::size_t day = dayOf(request.realm.now);
    std::vector<Offer> offers = {{oneTimePack(request.player.playerCommanderInfo.level), 5}};
    for (std::span<const Offer> kind :
         {std::span<const Offer>(kBoostOffers), std::span<const Offer>(kChestOffers),
          std::span<const Offer>(kToolOffers)})
        for (std::size_t i = 0; i < kOfEach; ++i) offers.push_back(kind[(day * kOfEach + i) % kind.size()]);
    return offers;
}

Answer limitedShop(Request& request) {
    std::string offers;
    for (auto [item, tenths] : offersOf(request)) offers += formatText("%04d%d", item, tenths);
    return {offers};
}

// Whoever asks for something else has yesterday's list.
Answer buyFromLimitedShop(Request& request) {
    const int item = request.number(1);
    GamePlayerInfo& player = request.player;
    const std::vector<Offer> offers = offersOf(request);
    const auto offer =
        std::find_if(offers.begin(), offers.end(), [&](const Offer& each) { return each.item == item; });
    if (offer == offers.end()) return {limitedShop(request).body, "H1"};
    const bool isPack = itemId::isPack(item);
    if (isPack && player.m_c_PlayerConters.counter(GamePlayerConters::kOneTimeOffer) != '0')
        return {limitedShop(request).body, "H2"};
    if (!isPack && !hasRoom(request, item)) return {"", refusal::kTooMany};
    if (!request.pay(price::offerOf(item, offer->tenths))) return request.tooPoor();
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
