#pragma once

#include <limits>

class GamePlayerInfo;
class Realm;

// Fleets at sea.

// Epoch seconds.
constexpr long long kNoArrival = std::numeric_limits<long long>::max();  // nobody is under way
long long nextArrival(const GamePlayerInfo& player);
// Those that have arrived fight, collect or unload.
void landFleets(GamePlayerInfo& player, Realm& realm);
