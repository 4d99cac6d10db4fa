/*
 * Works out which ships of a formation can really fight. The functions work on copies of the
 * player's ships and formation, so the record itself stays untouched; only leaveOutLostShips
 * changes the fleet it is given.
 */
#include "game/rules/Defence.h"

#include <algorithm>

#include "game/Gameplayerinfo/PlayerRecord.h"

namespace {

GamePlayerFleet ownedPart(const PlayerRecord& player, GamePlayerFleet fleet) {
    GamePlayerShipInfo owned = player.playerShipInfo;
    for (int slot = 1; slot <= fleet.kSlots; ++slot) {
        const int index = fleet.getDiverErurIndex(slot);
        // Earlier slots are served first: with 12 ships for two slots of 10, the first gets 10 and
        // the second 2.
        const int ships = std::min(fleet.getDiverErurQuantity(slot), owned.getShipQuantity(index));
        owned.addShipQuantity(index, -ships);
        // A slot left without ships loses its ship type too.
        fleet.setShipTypeAndQuantity_WithoutDefendShipQuantity(slot, ships > 0 ? index : 0, ships);
    }
    return fleet;
}

}  // namespace

GamePlayerFleet wholeDefence(const PlayerRecord& player) {
    GamePlayerFleet defence = player.playerShipInfo.m_C_DefendFleet;
    if (player.m_C_PlayerConfigInfo.get_m_iAutoSupplyShips() > 0)
        for (int slot = 1; slot <= defence.kSlots; ++slot)
            defence.setFleetAliveShipQuantity(slot, defence.getDefendShipQuantity(slot));
    return defence;
}

GamePlayerFleet presentDefence(const PlayerRecord& player) { return ownedPart(player, wholeDefence(player)); }

void leaveOutLostShips(const PlayerRecord& player, GamePlayerFleet& fleet) {
    const GamePlayerFleet owned = ownedPart(player, fleet);
    // Only slots whose count differs are written.
    for (int slot = 1; slot <= owned.kSlots; ++slot)
        if (const int ships = owned.getDiverErurQuantity(slot); ships != fleet.getDiverErurQuantity(slot))
            fleet.setDiverErurQuantity(slot, owned.getDiverErurIndex(slot), ships);
}
