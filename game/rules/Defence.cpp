#include "game/rules/Defence.h"

#include <algorithm>

#include "game/Gameplayerinfo/PlayerRecord.h"

GamePlayerFleet presentDefence(const PlayerRecord& player) {
    GamePlayerFleet defence = player.playerShipInfo.m_C_DefendFleet;
    const bool isResupplied = player.m_C_PlayerConfigInfo.get_m_iAutoSupplyShips() > 0;
    GamePlayerShipInfo owned = player.playerShipInfo;
    for (int slot = 1; slot <= defence.kSlots; ++slot) {
        const int index = defence.getDiverErurIndex(slot);
        const int wanted =
            isResupplied ? defence.getDefendShipQuantity(slot) : defence.getDiverErurQuantity(slot);
        const int ships = std::min(wanted, owned.getShipQuantity(index));
        owned.addShipQuantity(index, -ships);
        defence.setShipTypeAndQuantity_WithoutDefendShipQuantity(slot, ships > 0 ? index : 0, ships);
    }
    return defence;
}
