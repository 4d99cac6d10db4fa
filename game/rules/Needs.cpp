/*
 * Compares what an order costs with what the player owns, and names the first thing that is short.
 */
#include "game/rules/Needs.h"

#include <algorithm>
#include <functional>
#include <tuple>

#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/core/GameQenHelper.h"
#include "game/core/RecordCutter.h"

bool isAdmitted(const GamePlayerInfo& player, int level) {
    return player.playerCommanderInfo.level >= level || player.getPlayerVipLevel() > 0;
}

Needs needsOf(const PlayerRecord& player, const Costs& costs, int count) {
    // Costs, the owned amounts and these keys share one order, as one index reads all three.
    static constexpr std::string_view kKeys[] = {"metal", "oil", "silicon", "uranium", "money"};
    static_assert(std::size(kKeys) == std::tuple_size_v<Costs>);
    const auto& owned = player.playerResourcesInfo.amounts;
    Needs needs;
    // The product is formed in 64 bits, so a large count does not overflow before boundedSum gets
    // it.
    for (std::size_t i = 0; i < costs.size(); ++i)
        if (costs[i] > 0) needs.push_back({kKeys[i], boundedSum(1LL * costs[i] * count, 0), owned[i]});
    return needs;
}

bool isMet(const Needs& needs) { return std::all_of(needs.begin(), needs.end(), std::mem_fn(&Need::isMet)); }

std::string missing(const Needs& needs) {
    const auto need = std::find_if_not(needs.begin(), needs.end(), std::mem_fn(&Need::isMet));
    // An empty text means that nothing is short.
    if (need == needs.end()) return {};
    return gameText(need->key) + ' ' + GameQenHelper::getUINumber(need->owned) + " / " +
           GameQenHelper::getUINumber(need->needed);
}
