#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "game/Gameplayerinfo/GamePlayerFleet.h"

class GamePlayerInfo;
class Realm;
struct Island;

// What fleets do where they arrive: fight, plunder, take mines and lose them.

void arriveAtWildLand(GamePlayerInfo& player, GamePlayerFleet& fleet, Realm& realm);
void arriveAtPlayer(GamePlayerInfo& player, GamePlayerFleet& fleet, Realm& realm);

// Why no fight would come of the voyage, as things stand; null when one may.
const char* refusalOf(const GamePlayerInfo& player, const GamePlayerFleet& fleet, Realm& realm);
// Whom a fleet that has just sailed threatens is told.
void raiseAlarm(const GamePlayerInfo& player, const GamePlayerFleet& fleet, Realm& realm);

// What the warehouses do not keep safe.
std::array<int, 5> openToPlunder(const GamePlayerInfo& player);
// Of a wild island that nobody holds, as the battle engine reads it.
std::string garrisonOf(int level);

// Somebody's fleet, as his file has it.
struct Sighting {
    Island* island;
    GamePlayerFleet fleet;
};
// Who holds this wild island.
std::optional<Sighting> holderOf(Realm& realm, std::string_view place);
// Whoever is on the way to attack the player's island, or a mine that he holds.
std::vector<Sighting> threatsTo(const GamePlayerInfo& player, Realm& realm);
