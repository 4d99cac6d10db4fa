#include "game/rules/Defence.h"

#include <algorithm>

#include "game/Gameplayerinfo/PlayerRecord.h"

GamePlayerFleet withoutMissingShips(const PlayerRecord& player, GamePlayerFleet fleet) {
    GamePlayerShipInfo owned = player.playerShipInfo;
    for (int slot = 1; slot <= fleet.kSlots; ++slot) {
        const int index = fleet.getDiverErurIndex(slot);
        const int ships = std::min(fleet.getDiverErurQuantity(slot), owned.getShipQuantity(index));
        owned.addShipQuantity(index, -ships);
        fleet.setShipTypeAndQuantity_WithoutDefendShipQuantity(slot, ships > 0 ? index : 0, ships);
    }
    return fleet;
}

GamePlayerFleet presentDefence(const PlayerRecord& player) {
    GamePlayerFleet defence = player.playerShipInfo.m_C_DefendFleet;
    if (player.m_C_PlayerConfigInfo.get_m_iAutoSupplyShips() > 0)
        for (int slot = 1; slot <= defence.kSlots; ++slot)
            defence.setFleetAliveShipQuantity(slot, defence.getDefendShipQuantity(slot));
    return withoutMissingShips(player, defence);
}
