/*
 * Opens the shortcut bar for a sample player and reads what it shows. One test gives the player
 * several fleets and compares the text on the fleet icon, which tells whose turn it is. The other
 * changes a building's level and follows which shortcuts show and how they close ranks.
 */
#include <gmock/gmock.h>

#include "game/GameCCBI/GameCCBIHelper.h"
#include "game/UI/Main/ShortcutLayer.h"
#include "game/launch/GameCCBIConfig.h"
#include "game/rules/Holds.h"
#include "tests/support/SamplePlayer.h"
#include "tests/support/SentMessages.h"

namespace {

constexpr long long kNow = 1'800'000'000;

class ShortcutsTest : public SentMessagesTest {
protected:
    ShortcutsTest() {
        GameCCBIConfig::sharedGameCCBIConfig()->setCCBIConfig();
        facade.ServerchangeDefTextList(3);
        static_cast<PlayerRecord&>(player) = grownPlayer();
        player.m_strPlayerID = "A123456789";
        // Ties the player's time kNow to the present clock, so the fleets' times can be counted
        // from kNow.
        player.m_lParseTime = clock::now();
        player.setUpdateTime(kNow);
        for (int building : {3, 6, 11, 12}) player.playerBuildingInfo.setLevel(building, 10);
    }
    ShortcutLayer* open() {
        return stage.add(loadLayout<ShortcutLayer>("ShortcutLayer.ccbi", stage.scene())).get();
    }
    // By kind of mission; what is left in seconds, or for 3 the cargo that it has.
    static GamePlayerFleet fleet(int mission, int value) {
        GamePlayerFleet fleet;
        fleet.setDiverErurQuantity(1, 1, 100);
        fleet.m_iPKType = mission;
        fleet.m_iSailingTime = 1000;
        // The voyage lasts 1000, so a value of 300 starts it 700 ago and leaves 300. Mission 3
        // starts at kNow, and its value is the cargo.
        fleet.lStartTime = kNow - 1000 + (mission == 3 ? 1000 : value);
        if (mission == 3) fleet.m_iMetalQuantity = value;
        return fleet;
    }
};

// The picture tells which of the fleets is shown.
TEST_F(ShortcutsTest, TheFleetThatThePlayerWaitsForIsShown) {
    // One fleet's capacity serves for all, as they are built with the same ships.
    const int capacity = capacityOfShips(fleet(1, 0));
    struct Case {
        const char* what;
        std::vector<GamePlayerFleet> fleets;
        const char* number;
    };
    const Case cases[] = {
        {"the first of two attacks", {fleet(1, 300), fleet(2, 200)}, "3m23s"},
        {"one that comes home before one that collects", {fleet(3, 0), fleet(4, 10)}, "0m13s"},
        {"one that is nearly full before one that comes home",
         {fleet(4, 500), fleet(3, capacity - 60)},
         "100%"},
        {"one that comes home before one that collects for hours",
         {fleet(4, 500), fleet(3, capacity - capacity / 50)},
         "8m23s"},
        {"due ten seconds ago", {fleet(5, -10)}, "0m00s"},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.what);
        // The player outlives the single case, so fleets of the last one would otherwise compete
        // with these.
        player.m_C_PlayerShipInfoPK.cleanSharedShipInfoPK();
        for (const GamePlayerFleet& one : each.fleets) player.m_C_PlayerShipInfoPK.addOneFleet(one);
        ShortcutLayer* bar = open();
        auto* icon = bar->childByTag<ShortcutNode>(3013);
        ASSERT_TRUE(icon->isVisible());
        const Label* number = nullptr;
        for (const Ref<Node>& child : icon->children())
            if (auto* label = dynamic_cast<Label*>(child.get())) number = label;
        // The time shown is 3 seconds above what is left: 200 gives 3m23s. Ten seconds overdue
        // stays below zero even so and shows as 0m00s.
        EXPECT_EQ(number->text(), each.number);
        bar->removeFromParent();
    }
}

TEST_F(ShortcutsTest, OnlyWaysToBuildingsThatStandAreOffered) {
    player.playerBuildingInfo.setLevel(6, 0);
    ShortcutLayer* bar = open();
    stage.tapOn(bar, "ShortcutButton");
    stage.step(1);
    EXPECT_FALSE(bar->getChildByTag(3003)->isVisible());
    const float top = bar->getChildByTag(3001)->position().y;
    // Places are 80 apart. With 3003 hidden, 3004 moves up from 240 below the top to 160, and 3007
    // from 480 to 400.
    EXPECT_FLOAT_EQ(bar->getChildByTag(3004)->position().y, top - 160);
    EXPECT_FLOAT_EQ(bar->getChildByTag(3007)->position().y, top - 400);

    player.playerBuildingInfo.setLevel(6, 1);  // while they are out
    // The refresh must make room at once: no stage time passes before the places are checked.
    bar->RefreshNodeValue();
    EXPECT_TRUE(bar->getChildByTag(3003)->isVisible());
    EXPECT_FLOAT_EQ(bar->getChildByTag(3007)->position().y, top - 480);
    stage.tapOn(bar, "ShortcutButton");
    stage.step(0.5f);
    EXPECT_FALSE(bar->getChildByTag(3001)->isVisible());
}

}  // namespace
