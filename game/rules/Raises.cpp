#include "game/rules/Raises.h"

#include <algorithm>

#include "game/Gameplayerinfo/DataVersion.h"
#include "game/Gameplayerinfo/GamePlayerCommanderInfo.h"

int highestRaise() { return hasNewLayouts() ? 70 : 60; }
int highestRank() { return hasNewLayouts() ? 15 : 13; }

int raiseChance(int level) {
    constexpr int kByFives[] = {100, 75, 50, 40, 30, 25, 20, 15, 10, 5};
    level = std::max(level, 0);
    return level < 50 ? kByFives[level / 5] : std::max(54 - level, 1);
}

Award awardOf(const GamePlayerCommanderInfo& commander) {
    if (commander.popularityLevel >= GamePlayerCommanderInfo::kHighestLevel) return Award::Useless;
    return commander.popularityBought ? Award::Taken : Award::Open;
}
