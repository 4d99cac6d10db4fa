#pragma once

#include "game/Gameplayerinfo/GamePlayerWorkingInfo.h"
#include "game/rules/Needs.h"

class GamePlayerInfo;

// What building, research and making take: resources, seconds, and the levels of buildings that they ask for.

struct Work {
    Costs costs{};
    int seconds = 0;
};
constexpr int kMostShipsAtOnce = 100, kMostItemsAtOnce = 10;

// From the present level to the next one; nothing at the highest.
Work buildingWork(const PlayerRecord& player, int type, int level);
Work researchWork(int technology, int level, int centreLevel);
// For one piece. The yard is the building that makes or changes the ship.
Work shipWork(const PlayerRecord& player, int shipIndex, int yardLevel);
Work refitWork(const PlayerRecord& player, int shipIndex, int yardLevel);
Work itemWork(int service);
int shipSpeed(const PlayerRecord& player, int yardLevel);  // percent, by which ships are done faster

// Requests name the orders of a yard or workshop by their place alone. In its last seconds the running one
// may be over where the server is, and the next one have its place: nothing is finished or given up then.
bool isNearlyDone(const GamePlayerInfo& player, const GamePlayerWorkingInfo::Queue& orders);

// No building rises above the command centre, no technology above the research centre and the commander's
// popularity.
Needs levelsForBuilding(const PlayerRecord& player, int number, int level);
Needs levelsForResearch(int levelNeeded, int level, int centreLevel, int popularityLevel);

// The ship that the shipyards can build from this level on; 0: none begins there.
int shipOpenedAt(int yardLevel);

// What a refit takes beside resources: a ship of the tier before, or several and an item.
struct Refit {
    int ship = 0;  // its index; 0: nothing becomes this ship
    int ships = 0;
    int item = 0;
    int items = 0;
};
Refit refitOf(int shipIndex);

// How many times the player can pay these costs, but no more than `most`.
int timesPayable(const PlayerRecord& player, const Costs& costs, int most);
