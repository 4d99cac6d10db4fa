#pragma once

#include "game/Gameplayerinfo/GamePlayerResourcesInfo.h"

// What buildings, technologies, ships and items reckon alike when they are made.

// Each level makes the work 5 percent faster. The second that is begun at the end counts.
constexpr int shortenedSeconds(int seconds, int levels) { return 100 * seconds / (100 + 5 * levels) + 1; }

// How many times the player can pay these costs, but no more than `most`.
int timesPayable(const Costs& costs, int most);
