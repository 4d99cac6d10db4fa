#pragma once

#include <array>

#include "game/Gameplayerinfo/GamePlayerInfo.h"

class Realm;

// The island as time goes by: jobs end and the next ones begin, stores fill, energy returns, fleets arrive.

void letTimePass(GamePlayerInfo& player, Realm& realm);
std::array<int, 5> capacitiesOf(const GamePlayerInfo& player);  // of his stores, by resource
// Days go by the local calendar and count from 1970.
int dayOf(long long time);
// Ends what has no time left; for jobs that are paid off.
void finishJobs(GamePlayerInfo& player, const Realm& realm);

// What this level of the command centre opens: an even one a plot, a full ten a uranium mine.
void openPlaces(GamePlayerInfo& player, int centre);

// The home of each production line, 1 to 4.
constexpr int kLineBuildings[] = {0, GamePlayerBuildingInfo::kShipyard,
                                  GamePlayerBuildingInfo::kSecondShipyard, GamePlayerBuildingInfo::kRefitYard,
                                  GamePlayerBuildingInfo::kStrengtheningWorkshop};
int researchSeconds(const GamePlayerInfo& player, const Realm& realm, int technology);
int itemSeconds(const Realm& realm, const ProductionQueueSlot& job);
int shipSeconds(const GamePlayerInfo& player, const Realm& realm, int line, const ProductionQueueSlot& job);

// The queue's job at this place, from 1, is gone, and the others move up. The answer tells whether another
// one begins now.
bool removeJob(GamePlayerWorkingInfo::Queue& queue, int place);
