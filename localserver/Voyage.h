#pragma once

class GamePlayerInfo;
struct Realm;

// Fleets at sea.

// On the clock, epoch seconds; far away when nobody is under way.
long long nextArrival(const GamePlayerInfo& player);
// Those that have arrived fight, collect or unload.
void landFleets(GamePlayerInfo& player, const Realm& realm);
