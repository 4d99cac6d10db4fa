/*
 * Plays whole voyages of fleets through taps on the running game, against a server that keeps its
 * own record. A voyage begins by writing its target into the shared fleet and opening the hub,
 * goes on by tapping captions or fixed points of the screen, and is judged by how the player's
 * record changes. Since replies and arrivals come later, the tests settle or wait before they read
 * that record.
 */
#include <gtest/gtest.h>

#include "game/UI/Fleet/AEFFightingLayer.h"
#include "game/core/GameQenHelper.h"
#include "tests/support/PlayedGame.h"

namespace {

// What is done with fleets, by taps alone. Voyages take a hundredth of their time.
class FleetRoad : public PlayedGame {
protected:
    FleetRoad() : PlayedGame("sailor-veteran") { enterPort("Sailor"); }

    AEFFightingLayer* hub() const { return port()->childByTag<AEFFightingLayer>(kTagFleetHub); }
    void openHub() {
        const Node* caption = nodeWithWords(*stage.scene(), gameText("mainFleet"));
        ASSERT_TRUE(caption);
        stage.tap(centreOf(caption) + Point{0, 54});
        settle();
        ASSERT_TRUE(hub());
    }
    void closeHub() {
        stage.tap({608, 1104});
        settle();
        ASSERT_FALSE(hub());
    }
    // At a weak wild island beyond so many cells, as the world map does before it opens the hub.
    void aim(int distance) {
        GamePlayerFleet& fleet = *GamePlayerFleet::sharedGamePlayerFleet();
        fleet.iEndPOS_X = player().m_iWorldPosX;
        fleet.iEndPOS_Y = player().m_iWorldPosY + distance;
        // The level starts at 0 so that the body runs at least once, and Y moves on before each
        // look: from row 50, aim(0) tries 51 first. The map counts from 0, hence the minus ones.
        // Only the last two digits are the level; 1 to 20 will do.
        for (int level = 0; level == 0 || level > 20;)
            level = GameQenHelper::getWildlandHave(fleet.iEndPOS_X - 1, ++fleet.iEndPOS_Y - 1) % 100;
        fleet.set_m_iPKType(2);
        ASSERT_TRUE(openFleetHub(FleetHubMode::Attack));
        settle();
    }
    static int fleets() { return player().m_C_PlayerShipInfoPK.m_iFleetCount; }
    // 0 stands for no fleet at sea, because back() on an empty list is undefined.
    static int missionOfLast() {
        return fleets() == 0 ? 0 : player().m_C_PlayerShipInfoPK.fleets().back().m_iPKType;
    }
    // Adds ships at home, damaged ships and ships at sea, so a ship that moves from one to another
    // leaves the sum unchanged. Voyages and repairs are checked against this.
    static int allShips() {
        int ships = 0;
        for (int index = 1; index <= kShipIndexes; ++index)
            ships += player().playerShipInfo.getShipQuantity(index) +
                     player().m_C_PlayerShipInfoPK.getPKShipQuantity(index);
        for (const GamePlayerFleet& fleet : player().m_C_PlayerShipInfoPK.fleets())
            ships += fleet.isShipAliveQuantity();
        return ships;
    }
};

}  // namespace

TEST_F(FleetRoad, AFleetCollectsIsRecalledAndRepaired) {
    openHub();
    stage.tap({116, 728});  // the first place, which is filled
    closeHub();
    // The tap emptied the place, and closing the hub had the change saved.
    EXPECT_EQ(player().playerShipInfo.m_C_DefendFleet.getDiverErurIndex(1), 0) << "the server has said so";

    const int ships = allShips(), atSea = fleets();
    aim(0);
    stage.tap({320, 728});
    stage.step(0.3f);
    tap("ok");
    if (shows(gameText("fleetComesHome"))) tap("fleetComesHome");
    tap("attackGo");
    EXPECT_FALSE(hub()) << "it has gone";
    EXPECT_EQ(fleets(), atSea + 1);
    openHub();
    tap("dispatchCard");
    ASSERT_TRUE(waitFor([] { return missionOfLast() == 3; })) << "it arrives, and nobody has asked for it";
    settle();
    tap("recallFleet");
    // The question comes only while the holds have room, so both ways are allowed for.
    if (shows(gameText("fleetStaying"))) tap("buyQueueOK");
    EXPECT_TRUE(waitFor([&] { return fleets() == atSea; })) << "it comes home";
    settle();
    EXPECT_EQ(allShips(), ships);

    tap("repair");
    const int damaged = player().m_C_PlayerShipInfoPK.getPKShipQuantity(3);
    EXPECT_GT(damaged, 0);
    stage.tap({394, 885});  // all, for money
    settle();
    EXPECT_EQ(player().m_C_PlayerShipInfoPK.getPKShipQuantity(3), 0);
    EXPECT_TRUE(shows(gameText("nothingToRepair")));
    EXPECT_EQ(allShips(), ships);
}

// The player has not heard yet that a ship was sunk when he sends it.
TEST_F(FleetRoad, AFleetSailsWithTheShipsThatAreLeft) {
    constexpr int kSunk = 28;
    aim(0);
    ASSERT_EQ(player().playerShipInfo.getShipQuantity(kSunk), 0);
    // Only the player's copy is changed; the server still has none of these five and must refuse
    // the fleet.
    player().playerShipInfo.setShipQuantity(kSunk, 5);
    for (float place : {116.0f, 320.0f}) {
        stage.tap({place, 728});
        stage.step(0.3f);
        tap("ok");  // the best that there are
    }
    const GamePlayerFleet& fleet = *GamePlayerFleet::sharedGamePlayerFleet();
    ASSERT_EQ(fleet.getDiverErurIndex(1), kSunk);
    // Read before sailing, since the refusal will change this same fleet.
    const int others = fleet.getDiverErurQuantity(2), atSea = fleets();
    ASSERT_GT(others, 0);
    tap("attackGo");
    ASSERT_TRUE(shows(gameText("netretcode_38")));
    tap("ok");
    ASSERT_TRUE(waitFor([&] { return fleet.getDiverErurIndex(1) == 0; })) << "he sees what he has";
    EXPECT_EQ(fleet.isShipAliveQuantity(), others);
    tap("attackGo");
    EXPECT_FALSE(hub());
    EXPECT_EQ(fleets(), atSea + 1);
}

TEST_F(FleetRoad, AFleetOnItsWayArrivesForCrystals) {
    // Far enough that the fleet is still under way when the hub is opened again.
    aim(200);
    tap("autoMaxPower");
    tap("attackGo");
    ASSERT_EQ(fleets(), 2);
    ASSERT_EQ(missionOfLast(), 2);
    const int crystals = player().playerResourcesInfo.getdiamondNumber();
    openHub();
    tap("dispatchCard");
    stage.tap({545, 719});  // the price in the second row: there is less than a minute left
    settle();
    tap("buyQueueOK");
    EXPECT_EQ(player().playerResourcesInfo.getdiamondNumber(), crystals - 1);
    EXPECT_NE(missionOfLast(), 2) << "it has fought";
}
