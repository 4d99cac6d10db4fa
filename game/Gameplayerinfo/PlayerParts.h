#pragma once

#include <bitset>
#include <cstddef>

// The parts of the player that screens follow.
enum class Part {
    Account,  // name, place, VIP level, first purchase
    Buildings,
    Work,  // running and waiting jobs
    Technologies,
    Resources,  // what there is, what a minute brings, and what fits in
    Items,
    Offers,  // of the limited-time shop
    Boosts,
    Ships,   // at home, and the defence
    Fleets,  // at sea, and damaged ships
    Attacks,
    Commander,
    Tasks,
    CheckPoints,
    Gifts,  // what was drawn and taken today
    Options,
    Alliance,
    Arena,
    Notices,
    Friends,
    Bookmarks,
    Mail,
    Day,  // another one has begun where the server is: what counts by days begins anew
    Parts
};

using PlayerParts = std::bitset<static_cast<std::size_t>(Part::Parts)>;
