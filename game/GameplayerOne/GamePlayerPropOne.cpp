/*
 * Looks up an item in the item table and combines it with the number that the player owns. The
 * description is completed with either the list of what the item contains or the hours that it
 * works. Lookup by position is built on lookup by id, which wipes the record, so whatever depends
 * on the position is set after it.
 */
#include "game/GameplayerOne/GamePlayerPropOne.h"

#include "game/core/GameBaseTextLoader.h"
#include "game/core/GameQenHelper.h"
#include "game/rules/Contents.h"
#include "game/tables/Catalogue.h"

namespace {

// "Metal ×20.0K, Medal ×5 and Command Order"
std::string listOf(const Contents& contents) {
    std::string list;
    // Counts the rewards still to come, the current one included. With three of them, the second
    // is preceded by "list_next" and the third, when 1 is left, by "list_and" or "list_or".
    std::size_t left = contents.rewards.size();
    for (const Reward& reward : contents.rewards) {
        if (!list.empty())
            list += gameText(left > 1 ? "list_next" : contents.isOneOfThem ? "list_or" : "list_and");
        list += thingOf(reward).name;
        if (reward.amount > 1) list += " ×" + GameQenHelper::getUINumber(reward.amount);
        --left;
    }
    return list;
}

}  // namespace

int GamePlayerPropOne::getPropLibIndex(int id) { return PropLib.row(id); }

std::string GamePlayerPropOne::getPropIDbyIndex(int position) {
    return GamePlayerPropInfo::getPropIDbyIndex(position);
}

int GamePlayerPropOne::getOnepropInfobyPropID(int item, const GamePlayerInfo& player) {
    cleanSharedPlayerServiceOne();
    id = item;
    // Checked before the row is used. Just the id is set for such an item, and the answer is still
    // 0.
    if (!PropLib.has(item)) return 0;  // of a later version of the game: there is nothing to show
    int row = PropLib.row(id);
    name = gameText(PropLib.text(row, PropLib.nameKey));
    const std::string_view descriptionKey = PropLib.text(row, PropLib.descriptionKey);
    const Contents contents = contentsOf(id);
    // Dividing by 3600.0 keeps fractions: 5400 seconds become 1.5 hours.
    const double hours = PropLib.number(row, PropLib.seconds) / 3600.0;  // that a boost works
    description = contents.rewards.empty() ? gameText(descriptionKey, hours)
                                           : gameText(descriptionKey, listOf(contents));
    icon = PropLib.text(row, PropLib.icon);
    owned = player.playerPropInfo.getPropQuantity_By_PropID(id);
    price = PropLib.number(row, PropLib.crystals);
    kind = PropLib.number(row, PropLib.kind);
    isUsable = PropLib.text(row, PropLib.usable) == "TRUE";
    return 0;
}

int GamePlayerPropOne::getOnepropInfobyIndex(int position) {
    if (position < 1 || position > GamePlayerPropInfo::lastPosition()) {
        getOnepropInfobyPropID(GamePlayerPropInfo::propIdAt(1));
        // These overwrite what the lookup has just filled in for the first item, so they have to
        // follow it.
        owned = price = 0;
        isUsable = false;
        return -1;
    }
    getOnepropInfobyPropID(GamePlayerPropInfo::propIdAt(position));
    // Set last, because the lookup above resets the flag.
    isHighlighted = GamePlayerPropInfo::isForSale(position);
    return 0;
}
