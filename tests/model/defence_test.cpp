/*
 * Checks that the fleet defending a player is cut down to the ships the player still owns, handed
 * out slot by slot, and that losses are replaced only with automatic supply switched on.
 */
#include <gtest/gtest.h>

#include "game/Gameplayerinfo/PlayerRecord.h"
#include "game/rules/Defence.h"

TEST(Defence, FightsWithTheShipsThatThePlayerStillOwns) {
    struct Case {
        const char* what;
        int owned, first, second;  // ships of one kind, and what two slots have left of 40 and 30
        bool isResupplied;
        int firstNow, secondNow;
    };
    // Slots 1 and 4 hold the same kind, so the earlier one takes its share first. With 50 owned
    // and supply on, slot 1 is refilled to 40 and slot 4 gets the 10 that remain, not 30.
    const Case cases[] = {
        {"all are there", 100, 40, 30, false, 40, 30},
        {"slots share them", 60, 40, 30, false, 40, 20},
        {"the first takes all", 35, 40, 30, false, 35, 0},
        {"lost ones stay away", 100, 25, 0, false, 25, 0},
        {"or are replaced", 100, 25, 0, true, 40, 30},
        {"as far as there are any", 50, 25, 0, true, 40, 10},
        {"nothing is left", 0, 40, 30, true, 0, 0},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.what);
        PlayerRecord player;
        GamePlayerFleet& defence = player.playerShipInfo.m_C_DefendFleet;
        defence.setDiverErurQuantity(1, 6, 40);
        defence.setDiverErurQuantity(4, 6, 30);
        defence.setFleetAliveShipQuantity(1, each.first);
        defence.setFleetAliveShipQuantity(4, each.second);
        player.playerShipInfo.setShipQuantity(6, each.owned);
        player.m_C_PlayerConfigInfo.set_m_iAutoSupplyShips(each.isResupplied);
        const GamePlayerFleet now = presentDefence(player);
        EXPECT_EQ(now.getDiverErurQuantity(1), each.firstNow);
        EXPECT_EQ(now.getDiverErurQuantity(4), each.secondNow);
        EXPECT_EQ(now.getDiverErurIndex(4), each.secondNow > 0 ? 6 : 0) << "an empty slot has no ship";
        // The fleet keeps the quantity that was set beside the present one, so even a slot that is
        // empty now can be refilled later.
        EXPECT_EQ(now.getDefendShipQuantity(4), 30) << "what was set is kept";
    }
}
