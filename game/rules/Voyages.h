#pragma once

#include <algorithm>

#include "game/Gameplayerinfo/GamePlayerFleet.h"
#include "game/Gameplayerinfo/ServerTime.h"

// So many seconds after a fleet has arrived the server has settled what becomes of it.
constexpr int kSettled = 3;

// When a fleet is where it sails, by the server's clock.
inline long long arrivalOf(const GamePlayerFleet& fleet) { return fleet.lStartTime + fleet.m_iSailingTime; }
// Until then, for the signed-in player's screens; below 0 once it is there. Whatever a record says, there is
// room to add a few.
inline int secondsLeft(const GamePlayerFleet& fleet) {
    constexpr long long kMost = 1'000'000'000;
    return static_cast<int>(std::clamp(arrivalOf(fleet) - serverNow(), -kMost, kMost));
}
