#pragma once

#include <string>
#include <string_view>
#include <vector>

// One entry of a replay (ReplayList.h) as the show reads it.
struct FightItem {
    enum class Kind { Attack, Stun, StunEnd, FollowUp, Hit };

    int slot = 0;
    int code = 0;
    int ships = 0;       // hits: left in the slot
    std::string damage;  // as it is shown
    bool isCritical = false, isMiss = false, isDestroyed = false;
    std::vector<int> targets;
    int effect = 0;  // follow-ups: what sweeps over the targets

    Kind kind() const;
    // Of the unit's effect node: "ani7" for a missile, whether it destroys or not.
    int animation() const;
};

struct FightEntry {
    bool isEnd = false;
    int result = 0;     // of the end: 0 a draw, 1 won, 2 lost
    std::string round;  // "3/40"
    std::vector<FightItem> items;
};

FightEntry readFightEntry(std::string_view text);
