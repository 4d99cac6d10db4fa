/*
 * Keeps the smallest quotient of stock and cost: 250 and 90 owned against costs of 100 and 30
 * allow 2.
 */
#include "game/GameplayerOne/Production.h"

#include <algorithm>

#include "game/Gameplayerinfo/GamePlayerInfo.h"

int timesPayable(const Costs& costs, int most) {
    const auto& owned = GamePlayerInfo::sharedGamePlayerInfo()->playerResourcesInfo.amounts;
    for (std::size_t i = 0; i < costs.size(); ++i)
        if (costs[i] > 0) most = std::min(most, std::max(0, owned[i]) / costs[i]);
    return most;
}
