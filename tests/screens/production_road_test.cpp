/*
 * Plays through the port with a server running, using taps and drags for what a player does and
 * the player's record for what came of it. openBuilding() brings up a building's screen, a tap on
 * a button's text turns to the list of orders, and order() then works through openRow(); that
 * sequence has to be kept, since the list must be visible. expectTheSameAtTheServer() closes a
 * test by fetching the record again and comparing it with the one the screens worked on.
 */
#include <gtest/gtest.h>

#include "engine/widget/ControlSlider.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameElementNode.h"
#include "game/UI/Main/MainMap.h"
#include "game/UI/Production/BuildingLayer.h"
#include "game/UI/Shared/Cards.h"
#include "localserver/PlayerRecordWriter.h"
#include "tests/support/PlayedGame.h"

namespace {

using Buildings = GamePlayerBuildingInfo;

// What is built, ordered and made in the port, by taps alone.
class ProductionRoad : public PlayedGame {
protected:
    // The user's name is a parameter so that a derived fixture can play as another user than
    // "builder".
    explicit ProductionRoad(const char* userId = "builder") : PlayedGame(userId) {}

    // The map is drawn until the building stands clear of the bars, then tapped.
    void openBuilding(int number) {
        hearAdjutant();
        // Needs the port to be on show and the building to be on its map, as the lookup is used
        // without a test for null.
        const Node* building =
            port()->portMap()->childByTag<GameElementNode>(MainMap::kTagBuilding + number)->tapButton();
        constexpr Point kMiddle{320, 500};
        // Measures again after each drag and gives up after 20; a building that is still out of
        // reach then fails at the assertion below.
        for (int tries = 0; tries < 20 && distance(centreOf(building), kMiddle) > 150; ++tries) {
            const Point way = kMiddle - centreOf(building);
            // Limits a drag to 220 points: at a distance of 440 the step is 0.5, at 200 it is 1
            // and the whole way is dragged. The inner max keeps the divisor from being zero.
            const float step = std::min(1.0f, 220 / std::max(1.0f, distance({}, way)));
            stage.drag({320, 480}, Point{320, 480} + way * step);
            // The map gets time to come to rest, so that the centre measured next is where the
            // building stays.
            stage.step(1.5f);
        }
        stage.tap(centreOf(building));
        settle();
        ASSERT_TRUE(screen(number));
    }
    // Null when the building's screen is not open, which the tests also use to see that it has
    // closed.
    BuildingLayer* screen(int number) const {
        return port()->childByTag<BuildingLayer>(kTagBuildingScreen + number);
    }
    void close() {
        hearAdjutant();
        stage.tap({608, 1104});
        settle();
    }

    // An open row of the list of orders.
    UnfoldingRow* openRow(int building, int number) {
        // Returns null when there is no such row or the list is hidden, and leaves the assertion
        // to order(): gtest's ASSERT macros need a function that returns void.
        RowList* list = screen(building)->childByTag<RowList>(BuildingLayer::kTagOrders);
        auto* row = list->container()->childByTag<UnfoldingRow>(1000 + number);
        if (!row || !list->isVisible()) return nullptr;
        // Drags while the row's centre is cut off by the list's edge, at most 40 times.
        for (int tries = 0; tries < 40 && list->clipsAway(centreOf(row)); ++tries) {
            stage.drag({630, 400}, {630, 640});  // towards the list's end
            stage.step(1.5f);
        }
        stage.step(3);  // a tap that stops the list opens nothing
        // An open row is closed and opened anew, which brings it to the top. Its centre is worked
        // out again for the second tap because the row may have moved.
        if (row->isOpen()) {
            stage.tap(centreOf(row));  // it comes to the top when it opens
            stage.step(0.4f);          // the next tap is no double tap
        }
        stage.tap(centreOf(row));
        stage.step(0.3f);
        return row;
    }
    // By the slider, and the rest by its buttons.
    void order(int building, int number, int count) {
        UnfoldingRow* row = openRow(building, number);
        ASSERT_TRUE(row && row->isOpen());
        auto* dialog = row->card()->childByTag<OrderDialog>(OrderDialog::kTag);
        const Node* slider = dialog->getChildByTag(2000);
        // The thumb of a freshly opened dialog is taken to be at the slider's left end. Dragging
        // it by the full width sets the largest count that can be ordered.
        const Point thumb = slider->toWorldSpace({4, slider->size().height / 2});
        stage.drag(thumb, thumb + Point{slider->size().width, 0});
        // A count of 1 would mean that the drag missed the thumb or that no more can be ordered.
        // From there the buttons go one at a time: from 11 down to 3 takes eight taps. The count
        // asked for must lie between 1 and the slider's maximum, or the loops would not end.
        ASSERT_GT(dialog->orderCount, 1);
        while (dialog->orderCount > count) stage.tap(dialog->toWorldSpace({36, 142}));
        while (dialog->orderCount < count) stage.tap(dialog->toWorldSpace({436, 142}));
        stage.tap(dialog->toWorldSpace({450, 52}));
        settle();
    }
    int ships(int index) const { return player().playerShipInfo.getShipQuantity(index); }
    int level(int building) const { return player().playerBuildingInfo.levelOf(building); }

    // The record that the server keeps is what the screens have shown.
    void expectTheSameAtTheServer() {
        // Works on a copy, so blanking fields leaves the live player untouched. What differs
        // merely because time passes is cleared; the rest of the record is compared as written
        // text.
        auto state = [] {
            PlayerRecord record = player();
            record.m_lUpdateTime = 0;
            record.m_strMsgBuffer.clear();
            record.playerBufferInfo = {};
            // The first five amounts are left out of the comparison; those from index 5 on stay in
            // it.
            for (int resource = 0; resource < 5; ++resource) record.playerResourcesInfo.amounts[resource] = 0;
            record.playerCommanderInfo.energyTimer = record.playerCommanderInfo.defenceTimer = 0;
            // Just the seconds are cleared, so what is ordered, how many and in which place still
            // count. In a line the first order is the one that runs, while building jobs run side
            // by side and need it for each entry.
            for (auto& queue : record.playerWorkingInfo.shipLines) queue[0].seconds = 0;
            record.playerWorkingInfo.research[0].seconds = record.playerWorkingInfo.items[0].seconds = 0;
            for (auto& job : record.playerWorkingInfo.buildings) job.seconds = 0;
            return PlayerRecordWriter(record, true).record();
        };
        // Must be taken before the update, which replaces the record that the screens have worked
        // on.
        const std::string shown = state();
        ASSERT_TRUE(waitFor([] { return facade().UserUpdateComplete36() == 0; }));
        settle();
        EXPECT_EQ(state(), shown);
    }
};

// Orders take their time here: what is nearly done can neither be finished nor given up.
struct Veteran : ProductionRoad {
    // The base fixture has its server running by now, so it is stopped and started again with the
    // other speed before a test enters the port.
    Veteran() : ProductionRoad("builder-veteran") {
        server.stop();
        server.start({"--speed", "1"});
    }
};

}  // namespace

TEST_F(ProductionRoad, ANewCommanderRaisesHisPortAndBuildsShips) {
    enterPort("Builder1");
    openBuilding(Buildings::kCommandCentre);
    tap("upgradeBuild");
    ASSERT_TRUE(waitFor([&] { return level(1) == 2; }));
    settle();
    EXPECT_TRUE(shows(gameText("allianceName", gameText("sample_build_name_07"), 2)));
    close();

    openBuilding(Buildings::kShipyard);
    tap("startBuild");
    EXPECT_FALSE(screen(Buildings::kShipyard)) << "a new building is watched in the port";
    ASSERT_TRUE(waitFor([&] { return level(Buildings::kShipyard) == 1; }));
    settle();
    // A new commander may own ships already, so the test looks for three more, not for three.
    const int before = ships(1);
    openBuilding(Buildings::kShipyard);
    tap("build");
    order(Buildings::kShipyard, 1, 3);
    ASSERT_TRUE(waitFor([&] { return ships(1) == before + 3; }));
    settle();
    expectTheSameAtTheServer();
}

TEST_F(Veteran, OrdersCancelsAndFinishesInEveryYard) {
    enterPort("Veteran1");
    // A reference into the live record, so the checks below see each change without fetching it
    // again.
    const GamePlayerWorkingInfo& work = player().playerWorkingInfo;

    // Two jobs of the second shipyard: the one that waits goes at once, the running one is asked about.
    constexpr int kYard = Buildings::kSecondShipyard, kSource = 2, kSourceRow = 5, kRefitted = 3,
                  kRefitRow = 9;
    // Rows are places in the yard's list and not ship numbers: here row 5 adds to ship 2.
    openBuilding(kYard);
    tap("build");
    order(kYard, kSourceRow, 3);
    EXPECT_EQ(work.shipLines[1][0].count, 3);
    EXPECT_TRUE(screen(kYard)->getChildByTag(BuildingLayer::kTagSecondPage)->isVisible())
        << "the queue shows what was ordered";
    tap("build");
    order(kYard, kRefitRow, 2);
    EXPECT_EQ(work.shipLines[1][1].count, 2);
    const Size window = Director::sharedDirector()->windowSize();
    // The buttons of the queue's first row, measured down from the window's top edge. The next row
    // lies 105 lower.
    const Point quit{589, window.height - 226 - 53}, finish{489, window.height - 226 - 53};
    stage.tap(quit - Point{0, 105});
    settle();
    EXPECT_FALSE(work.shipLines[1][1].isBusy());
    // Taken while the three ships are still being built, so that finishing them for crystals must
    // add exactly three.
    const int before = ships(kSource), crystals = player().playerResourcesInfo.getdiamondNumber();
    stage.tap(finish);
    settle();
    tap("buyQueueOK");
    EXPECT_EQ(ships(kSource), before + 3);
    EXPECT_LT(player().playerResourcesInfo.getdiamondNumber(), crystals);
    tap("build");
    order(kYard, kRefitRow, 2);
    // The running order is given up through a question, unlike the waiting one above, which went
    // with a single tap.
    stage.tap(quit);
    settle();
    tap("buyQueueOK");
    EXPECT_FALSE(work.shipLines[1][0].isBusy());
    close();

    openBuilding(Buildings::kRefitYard);
    tap("upgradeShip");
    order(Buildings::kRefitYard, kRefitRow, 2);
    // Refitting takes its ships when it is ordered: three were added and two are used, which
    // leaves one more than before, although the refit has not ended.
    EXPECT_EQ(ships(kSource), before + 1);
    EXPECT_EQ(work.shipLines[2][0].number, kRefitted);
    close();

    openBuilding(Buildings::kWorkshop);
    tap("startProduce");
    const int medals = player().playerPropInfo.getPropQuantity_By_PropID(2021);
    order(Buildings::kWorkshop, 3, 2);
    // The order costs one medal for each of its two items, taken at once.
    EXPECT_EQ(player().playerPropInfo.getPropQuantity_By_PropID(2021), medals - 2);
    close();
    expectTheSameAtTheServer();
}
