#pragma once

#include "game/rules/Rewards.h"

// What an item brings when it is opened: everything, or one thing by chance. Empty for what does not open.
struct Contents {
    Rewards rewards;
    bool isOneOfThem = false;
};
Contents contentsOf(int item);
