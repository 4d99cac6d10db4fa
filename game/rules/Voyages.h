#pragma once

#include "game/Gameplayerinfo/GamePlayerFleet.h"
#include "game/Gameplayerinfo/ServerTime.h"
#include "game/core/RecordCutter.h"

// When a fleet is where it sails, by the server's clock.
inline long long arrivalOf(const GamePlayerFleet& fleet) { return fleet.lStartTime + fleet.m_iSailingTime; }
// Until then, for the signed-in player's screens; below 0 once it is there.
inline int secondsLeft(const GamePlayerFleet& fleet) { return boundedSum(arrivalOf(fleet), -serverNow()); }
