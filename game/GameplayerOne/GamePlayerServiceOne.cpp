/*
 * Describes a timed item for production: the item itself, the costs of one piece and the medals
 * that go with it. Loading fills the record, and needs later multiplies those stored costs by a
 * count, so a load has to come first.
 */
#include "game/GameplayerOne/GamePlayerServiceOne.h"

#include <algorithm>

#include "game/GameplayerOne/GamePlayerPropOne.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/rules/Work.h"
#include "game/tables/Catalogue.h"

int GamePlayerServiceOne::getOnepropInfobyNumber(int service, const GamePlayerInfo& player) {
    constexpr int kPeace = 9;  // crystals alone buy it
    *this = {};
    if (service < 1 || service > ServiceLib.rows()) return -1;
    number = service;
    GamePlayerPropOne item;
    // The same local item serves twice. Its values are copied out before the medal is loaded into
    // it below.
    item.getOnepropInfobyPropID(ServiceLib.number(number - 1, ServiceLib.prop), player);
    id = item.id;
    owned = item.owned;
    price = item.price;
    name = gameText(ServiceLib.text(number - 1, ServiceLib.nameKey));
    description = item.description;
    icon = ServiceLib.text(number - 1, ServiceLib.icon);

    const Work work = itemWork(number);
    seconds = work.seconds;
    costs = work.costs;
    item.getOnepropInfobyPropID(itemId::kMedal, player);
    medalId = item.id;
    medalName = item.name;
    medalIcon = item.icon;
    medals = item.owned;

    isProducible = number != kPeace;
    // Resources and medals both limit the number: resources for 7 pieces and 4 medals allow 4. The
    // item that only crystals buy keeps 0.
    if (isProducible) producible = std::min(timesPayable(player, costs, kMostItemsAtOnce), medals);
    return 0;
}

Needs GamePlayerServiceOne::needs(int count) const {
    Needs needs = needsOf(player(), costs, count);
    // One medal for each piece, listed after the resources. The number owned is the one from the
    // last load.
    needs.push_back({PropLib.text(PropLib.row(medalId), PropLib.nameKey), count, medals});
    return needs;
}
