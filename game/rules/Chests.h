#pragma once

#include "game/rules/Rewards.h"

struct PlayerRecord;

// What a crate, a chest or a pack holds: all of it, or one thing that is drawn.
struct Contents {
    Rewards things{};
    bool isDraw = false;
};
Contents contentsOf(int item);  // nothing for an item that holds none

// The place of what has been drawn: it shows in what the player owns since.
int drawnPlace(const Contents& contents, const PlayerRecord& before, const PlayerRecord& after);
