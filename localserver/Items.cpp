// The bag, the shop and what the items do.

#include <sodium.h>

#include <algorithm>

#include "game/GameplayerOne/GamePlayerPropOne.h"
#include "game/core/RecordCutter.h"
#include "game/rules/Contents.h"
#include "game/rules/Prices.h"
#include "game/tables/Catalogue.h"
#include "game/tables/ItemIds.h"
#include "localserver/Progress.h"
#include "localserver/Request.h"
#include "localserver/Tasks.h"

namespace {

// Items 501 to 513, in their order.
using Buffs = GamePlayerBufferInfo;
constexpr Buffs::Buff kBoosts[] = {Buffs::MetalProduction,   Buffs::OilProduction,   Buffs::SiliconProduction,
                                   Buffs::UraniumProduction, Buffs::MoneyProduction, Buffs::Defence1,
                                   Buffs::Attack1,           Buffs::Speed,           Buffs::Peace,
                                   Buffs::Attack2,           Buffs::Defence2,        Buffs::CriticalStrike,
                                   Buffs::Tenacity};

// False for an item that cannot be used by itself.
bool use(GamePlayerInfo& player, int item) {
    if (PropLib.text(PropLib.row(item), PropLib.usable) != "TRUE") return false;
    if (item >= itemId::kFirstBoost && item < itemId::kFirstBoost + static_cast<int>(std::size(kBoosts))) {
        int& seconds = player.playerBufferInfo.seconds[kBoosts[item - itemId::kFirstBoost]];
        seconds =
            std::min(std::max(seconds, 0) + PropLib.number(PropLib.row(item), PropLib.seconds), 9'999'999);
        return true;
    }
    const auto [rewards, isOneOfThem] = contentsOf(item);
    if (isOneOfThem)
        give(player, rewards[randombytes_uniform(static_cast<std::uint32_t>(rewards.size()))]);
    else
        give(player, rewards);
    return !rewards.empty();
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
