#pragma once

#include <algorithm>
#include <span>

#include "game/Gameplayerinfo/GamePlayerArena.h"

// The arena. Fights a day and the rest between them stand in GamePlayerArena.
namespace arena {

// Crystals that end the rest.
constexpr int endRestPrice(int secondsLeft) { return std::max(1, secondsLeft / 60); }

// What the places from `first` to `last` bring: crystals, and one of the item; 0 is none.
struct Band {
    int first, last;
    int crystals;
    int item = 0;
};

// Each day, for the place at the end of the day before.
constexpr Band kDailyBands[] = {
    {1, 1, 50, 1006},  {2, 2, 40, 1006},   {3, 3, 35, 1006},  {4, 4, 30, 1006},   {5, 5, 25, 1006},
    {6, 10, 20, 2002}, {11, 20, 15, 2001}, {21, 50, 10, 507}, {51, 100, 5, 506},
};
// With Monday's, for the same place.
constexpr Band kWeeklyBands[] = {{1, 1, 500},  {2, 2, 300},   {3, 3, 200},
                                 {4, 10, 100}, {40, 50, 100}, {90, 100, 100}};

// A band of nothing for a place without a reward.
constexpr Band bandOf(std::span<const Band> bands, int rank) {
    for (const Band& band : bands)
        if (rank >= band.first && rank <= band.last) return band;
    return {};
}
static_assert(std::rbegin(kDailyBands)->last == GamePlayerArena::kLastRewardedRank);

}  // namespace arena
