/*
 * Tells what an item brings when it is opened, and finds out afterwards which thing a draw has
 * given. contentsOf looks through the crates, the mixed crates and then the parcels, and returns
 * empty contents if none of them has the item. drawnPlace works from two states of the player,
 * before and after opening, and takes the thing that has grown most for the drawn one.
 */
#include "game/rules/Contents.h"

#include <algorithm>

#include "game/Gameplayerinfo/PlayerRecord.h"
#include "game/tables/ItemIds.h"

namespace {

using enum RewardKind;

// Crates hold one resource each: metal, oil, silicon, uranium and gold in their order. A mixed one holds them
// all. Uranium counts half.
struct Crate {
    // The first of five items in a row, one for each entry of kResources. Item 8 is the third of
    // the run from 6, so it holds 50,000 silicon.
    int first;
    int amount;
};
constexpr Crate kCrates[] = {{1, 10'000}, {6, 50'000}, {400, 250'000}, {405, 1'000'000}};
constexpr Crate kMixedCrates[] = {{11, 50'000}, {410, 250'000}, {411, 1'000'000}};
// The order is fixed by the numbers of the crates: load uses an item's distance from the first of
// its run as the index here.
constexpr RewardKind kResources[] = {Metal, Oil, Silicon, Uranium, Money};
// Has to match the length of kResources, as it bounds both the runs and the loop over a mixed
// crate.
constexpr int kKinds = 5;

// A uranium crate of the 50,000 size holds 25,000.
Reward load(int resource, int amount) {
    const RewardKind kind = kResources[resource];
    return {kind, 0, kind == Uranium ? amount / 2 : amount};
}

struct Parcel {
    int first;  // the item, or a run of items that hold the same
    int last;
    // Everything in it is given, unless the row ends with kOneOfThem.
    Contents contents;
};

constexpr bool kOneOfThem = true;

// Both ends of a run belong to it, and the first row that fits is taken. Numbers between the runs,
// such as 2017, bring nothing.
const Parcel kParcels[] = {
    {12,
     12,
     {{{Metal, 0, 20'000},
       {Oil, 0, 20'000},
       {Silicon, 0, 20'000},
       {Money, 0, 20'000},
       {Item, itemId::kMedal, 5},
       {Item, itemId::kCommandOrder, 1}}}},
    {412, 412, {{{Item, itemId::kMedal, 10}}}},
    {413, 413, {{{Item, itemId::kCommandOrder, 5}}}},
    {414, 414, {{{Item, 501, 1}, {Item, 502, 1}, {Item, 503, 1}, {Item, 504, 1}, {Item, 505, 1}}}},
    {415, 415, {{{Item, 506, 1}, {Item, 507, 1}}}},
    {416, 416, {{{Item, itemId::kDriftingChart, 1}, {Item, itemId::kNavigatorsChart, 1}}}},
    {417, 417, {{{Item, 2001, 3}, {Item, 2002, 3}}}},
    {418, 418, {{{Item, itemId::kDefenceOrder, 5}}}},
    {2007, 2007, {{{Metal, 0, 3'000}, {Oil, 0, 3'000}, {Silicon, 0, 3'000}}}},
    {2008, 2008, {{{Money, 0, 5'000}}}},
    {2009, 2009, {{{Uranium, 0, 3'000}}}},
    {2010, 2010, {{{Item, itemId::kMedal, 20}, {Money, 0, 100'000}, {Item, itemId::kCommandOrder, 2}}}},
    {2011, 2011, {{{Item, itemId::kMedal, 40}, {Money, 0, 300'000}, {Item, itemId::kCommandOrder, 4}}}},
    {2012, 2012, {{{Item, itemId::kMedal, 60}, {Money, 0, 1'000'000}, {Item, itemId::kCommandOrder, 6}}}},
    {2013, 2013, {{{Item, itemId::kMedal, 100}, {Money, 0, 3'000'000}, {Item, itemId::kCommandOrder, 10}}}},
    {2014, 2016, {{{Item, itemId::kMedal, 10}, {Money, 0, 100'000}, {Metal, 0, 100'000}}}},
    {2018, 2020, {{{Item, itemId::kMedal, 10}, {Money, 0, 100'000}, {Metal, 0, 100'000}}}},
    {2023, 2030, {{{Item, itemId::kMedal, 5}, {Money, 0, 50'000}}}},
    {3001, 3008, {{{Item, itemId::kMedal, 5}, {Money, 0, 50'000}}}},
    {4001, 4016, {{{Item, itemId::kMedal, 5}, {Money, 0, 50'000}}}},

    {13,
     13,
     {{{Item, 501, 1}, {Item, 506, 1}, {Item, itemId::kMedal, 2}, {Metal, 0, 50'000}, {Money, 0, 50'000}},
      kOneOfThem}},
    {14,
     14,
     {{{Item, 507, 2}, {Item, 508, 2}, {Item, itemId::kMedal, 5}, {Money, 0, 200'000}, {Uranium, 0, 100'000}},
      kOneOfThem}},
    {15,
     15,
     {{{Item, itemId::kCommandOrder, 3}, {Item, itemId::kMedal, 15}, {Money, 0, 500'000}}, kOneOfThem}},
    {16,
     16,
     {{{Item, itemId::kCommandOrder, 2}, {Item, itemId::kDefenceOrder, 2}, {Item, itemId::kMedal, 10}},
      kOneOfThem}},
    {18, 19, {{{Item, 505, 1}, {Item, itemId::kMedal, 3}, {Money, 0, 50'000}}, kOneOfThem}},
    {419, 420, {{{Item, 505, 2}, {Item, itemId::kMedal, 8}, {Money, 0, 200'000}}, kOneOfThem}},
};

// A kind that is neither an item nor a resource counts as 0 before and after, so it never shows a
// gain.
int owned(const PlayerRecord& player, const Reward& thing) {
    if (thing.kind == Item) return player.playerPropInfo.getPropQuantity_By_PropID(thing.id);
    const int resource = resourceOf(thing.kind);
    return resource < 0 ? 0 : player.playerResourcesInfo.amounts[resource];
}

}  // namespace

Contents contentsOf(int item) {
    // The runs must not overlap each other or the parcels, because the first match ends the
    // search.
    for (auto [first, amount] : kCrates)
        if (item >= first && item < first + kKinds) return {{load(item - first, amount)}};
    for (auto [crate, amount] : kMixedCrates) {
        if (item != crate) continue;
        Contents contents;
        for (int resource = 0; resource < kKinds; ++resource)
            contents.rewards.push_back(load(resource, amount));
        return contents;
    }
    for (const Parcel& parcel : kParcels)
        if (item >= parcel.first && item <= parcel.last) return parcel.contents;
    return {};
}

// Resources grow by themselves too, but hardly as much as a chest holds.
int drawnPlace(const Contents& contents, const PlayerRecord& before, const PlayerRecord& after) {
    // Measures a gain in shares of the amount promised, so that 2 medals and 50,000 money can be
    // compared. An amount must not be 0.
    const auto gain = [&](const Reward& thing) {
        const int gained = owned(after, thing) - owned(before, thing);
        // The extra 1,000 lets an item that has arrived win over resources that grew meanwhile. In
        // item 13, 2 new medals give 1,001, while 500 more money gives only 0.01.
        return static_cast<double>(gained) / thing.amount + (thing.kind == Item && gained > 0 ? 1'000 : 0);
    };
    // Of equal gains the first is taken, so the place is 0 when nothing has grown, and also when
    // the contents are empty.
    const auto most = std::max_element(contents.rewards.begin(), contents.rewards.end(),
                                       [&](const Reward& a, const Reward& b) { return gain(a) < gain(b); });
    return static_cast<int>(most - contents.rewards.begin());
}
