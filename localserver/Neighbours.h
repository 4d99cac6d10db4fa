#pragma once

#include <string_view>

class GamePlayerInfo;
class Islands;
class Realm;
struct Island;

// The people of the sea: players with ordinary islands and files, but nobody who signs in as them. What they
// do follows from rules and the clock.

inline constexpr int kNeighbours = 60;

// At the server's first start: one of each strength, the weak ones where newcomers settle.
void settleNeighbours(Realm& realm);
bool isNeighbour(const Island& island);
std::string_view nameOf(int level);  // of the neighbour who began with it

// So many check points, with mixed stars; the next one is open.
void winCheckPoints(GamePlayerInfo& player, int count);
// Gives a player what somebody of this level has: buildings, research, ships with a defence, full stores.
void grow(GamePlayerInfo& player, int level);
