#pragma once

#include "game/rules/Rewards.h"

struct PlayerRecord;

// What an item brings when it is opened: everything, or one thing by chance. Empty for what does not open.
struct Contents {
    Rewards rewards;
    bool isOneOfThem = false;
};
Contents contentsOf(int item);

// The place of what was drawn: it shows in what the player owns since.
int drawnPlace(const Contents& contents, const PlayerRecord& before, const PlayerRecord& after);
