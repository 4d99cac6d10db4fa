/*
 * Shows the screens of single buildings on a stage and checks their texts, their notices and the
 * messages their buttons send. A test writes the shared player's record, open() has the building
 * read and loads its screen, and the test then taps or tells the screen that something changed.
 * Two calls do the latter: BuildRefresh() may turn the page or scroll, while catchUp() must leave
 * the player's page, open row, count and scrolling alone. Time left depends on the clock as well
 * as the record, so some tests move the clock by hand.
 */
#include <gmock/gmock.h>

#include "app/Words.h"
#include "engine/widget/ControlSlider.h"
#include "game/GamePlatFun/GameProgressBar/GameProgressBar.h"
#include "game/GameplayerOne/GamePlayerBuildingOne.h"
#include "game/GameplayerOne/GamePlayerServiceOne.h"
#include "game/GameplayerOne/GamePlayerShipOne.h"
#include "game/UI/Production/PropBuildingSequence.h"
#include "game/UI/Production/ShipbuildingSequence.h"
#include "game/UI/Production/ShipmxLayer.h"
#include "game/UI/Production/Zhihuizhongxin_Layer.h"
#include "game/UI/Production/Zhihuizhongxin_Layer2.h"
#include "game/UI/Production/ZhzxJianzhu.h"
#include "game/UI/Shared/Cards.h"
#include "game/UI/Shared/Err1Bar.h"
#include "game/UI/Shared/SelectLayer.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/launch/GameCCBIConfig.h"
#include "game/tables/Catalogue.h"
#include "game/tables/ItemIds.h"
#include "tests/support/Notices.h"
#include "tests/support/SamplePlayer.h"
#include "tests/support/SentMessages.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using Buildings = GamePlayerBuildingInfo;

// The screens of buildings on an empty stage, with a player who has everything.
class Production : public SentMessagesTest {
protected:
    Production() {
        GameCCBIConfig::sharedGameCCBIConfig()->setCCBIConfig();
        // The expected texts come from gameText(), so the texts must be loaded before a test
        // compares any.
        GameBaseTextLoader::sharedGameBaseTextLoaderWithSetList("translation_en.plist");
        // Replaces the PlayerRecord part of the player, so the changes that follow have to come
        // after it.
        static_cast<PlayerRecord&>(player) = grownPlayer();
        // Pairs of building number and level. The shipyard is number 11, and its level 13 decides
        // which ships are open to it in the test of the lists.
        build(player.playerBuildingInfo,
              {{1, 30}, {2, 60}, {3, 20}, {4, 5}, {6, 1}, {7, 3}, {11, 13}, {12, 4}, {13, 8}});
        player.playerResourcesInfo.amounts = {1'000'000, 1'000'000, 1'000'000, 1'000'000, 1'000'000, 100};
        player.playerWorkingInfo.buildings = {};
        player.playerWorkingInfo.shipLines = {};
        player.playerWorkingInfo.items = {};
        player.m_strPlayerID = "A123456789";
        // Countdowns are reckoned from the moment the record was read. Setting that to now makes
        // the seconds written by a test the seconds left when its screen opens.
        player.m_lParseTime = clock::now();
    }

    // The screen's type chooses the layout: the default is for buildings that take orders,
    // Zhihuizhongxin_Layer for the others. The page is turned once the screen is on the stage, and
    // half a second passes before the test looks.
    template <class Screen = Zhihuizhongxin_Layer2>
    Ref<Screen> open(int building, int page = 1) {
        GamePlayerBuildingOne::sharedGamePlayerBuildingOne()->getOneBuildingInfobyNumber(building);
        const bool makes = std::is_same_v<Screen, Zhihuizhongxin_Layer2>;
        Ref<Screen> screen =
            loadLayout<Screen>(makes ? "Zhihuizhongxin_Layer2.ccbi" : "Zhihuizhongxin_Layer.ccbi", nullptr);
        stage.add(screen);
        screen->showPage(page);
        stage.step(0.5f);
        return screen;
    }
    // Null when the list has no row of that number. The screen itself must have a list of orders,
    // as this is not checked.
    static UnfoldingRow* row(Node* screen, int number) {
        auto* list = screen->childByTag<RowList>(BuildingLayer::kTagOrders);
        return list->container()->childByTag<UnfoldingRow>(1000 + number);
    }
    // Expects the row to exist, and looks for the dialog in the row's card after unfolding it.
    static OrderDialog* unfold(Node* screen, int number) {
        row(screen, number)->unfold();
        return row(screen, number)->card()->childByTag<OrderDialog>(OrderDialog::kTag);
    }
    // Keeps the order of the list's children, so that front and back are its first and last rows.
    static std::vector<int> tagsIn(Node* screen, int list) {
        std::vector<int> tags;
        for (const Ref<Node>& each : screen->childByTag<RowList>(list)->container()->children())
            tags.push_back(each->tag());
        return tags;
    }
    // Tells the page from what is visible: 2 for the orders, 3 for the queue, otherwise 1. It
    // suits screens that hold both lists, as neither lookup is tested for null.
    static int tab(Node* screen) {
        auto shows = [&](int tag) { return screen->getChildByTag(tag)->isVisible(); };
        return shows(BuildingLayer::kTagOrders) ? 2 : shows(BuildingLayer::kTagSecondPage) ? 3 : 1;
    }
    static bool shows(const Node* tree, std::string_view words) { return nodeWithWords(*tree, words); }
    // Gives the notice's text and takes the notice away, so that it neither covers the next tap
    // nor is read twice. Without a notice the result is empty.
    std::string notice(Node* screen) {
        Err1Bar* popup = noticeOn(screen);
        const std::string text = popup ? popup->notice() : "";
        if (popup) popup->removeFromParent();
        stage.step(0.4f);  // until a tap there is no double tap
        return text;
    }
};

}  // namespace

TEST_F(Production, TheBuildingsPanelFollowsItsWork) {
    struct {
        int level, seconds;
        std::vector<std::string> offers, withholds;
    } const cases[] = {
        {0, 0, {"startBuild"}, {"upgradeBuild", "accelerateBuild", "cancelBuild", "maxBuildLevel"}},
        {5, 0, {"upgradeBuild"}, {"startBuild", "accelerateBuild", "cancelBuild", "maxBuildLevel"}},
        {5, 600, {"accelerateBuild", "cancelBuild"}, {"startBuild", "upgradeBuild", "maxBuildLevel"}},
        {60, 0, {"maxBuildLevel"}, {"startBuild", "upgradeBuild", "accelerateBuild", "resourceType"}},
    };
    for (const auto& state : cases) {
        // The sums 0, 5, 605 and 60 differ, so the trace tells which case has failed.
        SCOPED_TRACE(state.level + state.seconds);
        player.playerBuildingInfo.setLevel(Buildings::kShipyard, state.level);
        // Without seconds the building number is 0 too, which leaves the place among the jobs
        // empty.
        player.playerWorkingInfo.buildings[0] = {state.seconds ? Buildings::kShipyard : 0, 0, state.seconds};
        Ref<Node> screen = open(Buildings::kShipyard);
        auto* panel = screen->childByTag<ZhzxJianzhu>(BuildingLayer::kTagPanel + Buildings::kShipyard);
        // The first round looks at the panel as it was loaded, the second after its refresh, where
        // a button left over from before would show.
        for (int round = 0; round < 2; ++round) {
            for (const std::string& key : state.offers) EXPECT_TRUE(shows(panel, gameText(key))) << key;
            for (const std::string& key : state.withholds) EXPECT_FALSE(shows(panel, gameText(key))) << key;
            panel->BuildRefresh();
        }
        screen->removeFromParent();
    }
}

// Countdown, bar and price are one value, in the panel, in the queue and in the question.
TEST_F(Production, WhatAJobHasLeftIsTheSameEverywhere) {
    player.playerWorkingInfo.shipLines[2][0] = {2, 10, 180};
    clock::advance(59);  // since the record was read
    Ref<Node> screen = open(Buildings::kRefitYard, 3);
    auto* list = screen->childByTag<RowList>(BuildingLayer::kTagSecondPage);
    auto* job = list->container()->childByTag<ShipbuildingSequence>(1001);
    auto* bar = job->childByTag<GameProgressBar>(GameProgressBar::kTagCountdown);
    // 180 seconds less the 59 since the record was read. The prices expected fit the whole minutes
    // plus one: 121 seconds cost 3, 119 cost 2.
    EXPECT_EQ(bar->secondsLeft(), 121);
    EXPECT_TRUE(shows(job, "3"));
    stage.step(2.1f);
    EXPECT_EQ(bar->secondsLeft(), 119);
    EXPECT_TRUE(shows(job, "2"));
    clock::advance(61);  // in the background
    stage.step(1.1f);
    // After the jump the clock decides: 180 - 59 - 61 = 60. The bar's own count, 119 less a second
    // or so, would be far too high.
    EXPECT_EQ(bar->secondsLeft(), 60);
    stage.tapOn(job, "BoxAcceleratedateButton");
    // 60 seconds are one whole minute, so the price in the question is still 2.
    EXPECT_EQ(screen->childByTag<SelectLayer>(7001)->notice(), gameText("speedUp", 2));
}

// The server may have begun the next order by then, and would finish that one.
TEST_F(Production, NobodyTouchesAnOrderThatIsNearlyDone) {
    // Both lines have a running order with 11 seconds left and one waiting behind it.
    player.playerWorkingInfo.shipLines[0][0] = {1, 5, 11};
    player.playerWorkingInfo.shipLines[0][1] = {6, 7, 0};
    player.playerWorkingInfo.items[0] = {1, 1, 11};
    player.playerWorkingInfo.items[1] = {2, 1, 0};
    for (int building : {Buildings::kShipyard, Buildings::kWorkshop}) {
        Ref<Node> screen = open(building, 3);
        auto* list = screen->childByTag<RowList>(BuildingLayer::kTagSecondPage);
        // The screen was opened with 11 seconds left and is tapped with 10, so the refusal must go
        // by the time of the tap, not by that of the opening.
        clock::advance(1);
        for (int place : {1, 2})
            for (const char* button : {"BoxAcceleratedateButton", "BoxquitButton"}) {
                // The waiting order is tried with the quit button alone.
                if (place == 2 && button == std::string("BoxAcceleratedateButton")) continue;
                SCOPED_TRACE(formatText("%s in place %d of %d", button, place, building));
                stage.tapOn(list->container()->getChildByTag(1000 + place), button);
                // The notice may hang on the screen or on the scene. Joining both texts also fails
                // the test if it should appear in both places.
                EXPECT_EQ(notice(screen) + notice(stage.scene()), gameText("order_nearly_done"));
                EXPECT_EQ(sent(), "");
            }
        screen->removeFromParent();
        // Puts the clock back, so that the second building starts from 11 seconds as well.
        clock::advance(-1);
    }
}

TEST_F(Production, EachYardListsWhatItMakes) {
    struct {
        int building, first, count, firstTag, lastTag;
        const char* version;
    } const cases[] = {{Buildings::kShipyard, 1, 20, 1001, 1020, "113"},
                       {Buildings::kRefitYard, 5, 16, 1005, 1020, "113"},
                       {Buildings::kStrengtheningWorkshop, 21, 8, 1021, 1028, "113"},
                       {Buildings::kWorkshop, 1, 12, 1001, 1013, "113"},  // nobody makes the ninth item
                       {Buildings::kWorkshop, 1, 6, 1001, 1008, "112"}};
    for (const auto& yard : cases) {
        SCOPED_TRACE(yard.building);
        // Set before the screen opens, as the length of the workshop's list depends on it: 12 rows
        // for "113", 6 for "112".
        setDataVersion(yard.version);
        Ref<Node> screen = open(yard.building, 2);
        std::vector<int> tags = tagsIn(screen, BuildingLayer::kTagOrders);
        // Stops here on a wrong count, because front() and back() must not be called on an empty
        // vector.
        ASSERT_EQ(tags.size(), static_cast<std::size_t>(yard.count));
        // Tags are 1000 plus the item's number and may have gaps: 12 rows end at 1013 since number
        // 9 is left out.
        EXPECT_EQ(tags.front(), yard.firstTag);
        EXPECT_EQ(tags.back(), yard.lastTag);
        screen->removeFromParent();
    }
    // A shipyard of level 13 builds ships up to the fifth of its list.
    Ref<Node> screen = open(Buildings::kShipyard, 2);
    // A row names the level it requires just when the yard falls short of it. At level 13 the
    // fifth row is silent and the sixth asks for 16.
    EXPECT_FALSE(shows(row(screen, 5), gameText("chuanwu_level_require", 13)));
    EXPECT_TRUE(shows(row(screen, 6), gameText("chuanwu_level_require", 16)));
}

TEST_F(Production, TheQueueKeepsItsPlacesAndShowsAfterAnOrder) {
    // Place 1 is left empty in both queues, to tell an order's place from its position on the
    // screen.
    player.playerWorkingInfo.shipLines[0][0] = {1, 5, 300};
    player.playerWorkingInfo.shipLines[0][2] = {6, 7, 0};
    player.playerWorkingInfo.items[0] = {1, 1, 300};
    player.playerWorkingInfo.items[2] = {2, 1, 0};
    Ref<Zhihuizhongxin_Layer2> workshop = open(Buildings::kWorkshop, 3);
    // The workshop tags its rows one after the other, so the order in the third place is row 1002.
    // The shipyard's queue further down is tagged by place, 1001 and 1003.
    EXPECT_THAT(tagsIn(workshop, BuildingLayer::kTagSecondPage), ElementsAre(1001, 1002));
    auto* waiting = workshop->childByTag<RowList>(BuildingLayer::kTagSecondPage)
                        ->container()
                        ->childByTag<PropBuildingSequence>(1002);
    stage.tapOn(waiting, "BoxquitButton");
    // Places are sent counting from 1 with two digits, so index 2 becomes "03".
    EXPECT_THAT(sent(), HasSubstr("|03|")) << "its own place";
    free();
    // The first order has ended while the finger rested.
    player.playerWorkingInfo.items[1] = {2, 1, 0};
    player.playerWorkingInfo.items[2] = {3, 1, 0};
    stage.tapOn(waiting, "BoxquitButton");
    EXPECT_THAT(sent(), HasSubstr("|02|")) << "the same order, not the next one";
    free();
    // With the order gone from the record the same row finds nothing, and the tap must send
    // nothing.
    player.playerWorkingInfo.items[1] = player.playerWorkingInfo.items[2] = {};
    stage.tapOn(waiting, "BoxquitButton");
    EXPECT_EQ(sent(), "") << "it is over";
    workshop->removeFromParent();

    Ref<Zhihuizhongxin_Layer2> yard = open(Buildings::kShipyard, 2);
    EXPECT_THAT(tagsIn(yard, BuildingLayer::kTagSecondPage), ElementsAre(1001, 1003));
    unfold(yard, 1);
    // catchUp() must neither turn the page nor close the row. BuildRefresh() below turns from the
    // orders to the queue, but stays on the first page when it is called there.
    yard->catchUp();  // a job elsewhere has ended
    EXPECT_EQ(tab(yard), 2);
    EXPECT_TRUE(row(yard, 1)->isOpen());
    yard->BuildRefresh();
    EXPECT_EQ(tab(yard), 3);
    yard->showPage(1);
    yard->BuildRefresh();
    EXPECT_EQ(tab(yard), 1);
}

// As "a job has ended" finds it.
TEST_F(Production, WhatThePlayerHasOpenedAndChosenStaysWhenAJobEnds) {
    player.playerWorkingInfo.research[0] = {9, 1, 300};
    // On this kind of screen the second page is page 2, whereas on screens with orders the queue
    // under the same tag is page 3.
    Ref<Zhihuizhongxin_Layer> laboratory = open<Zhihuizhongxin_Layer>(Buildings::kResearchCentre, 2);
    auto* technologies = laboratory->childByTag<RowList>(BuildingLayer::kTagSecondPage);
    // Looks the card up anew at each call, so the check after catchUp() asks the row that is in
    // the list by then.
    auto card = [&](int number) {
        return technologies->container()->childByTag<UnfoldingRow>(1000 + number);
    };
    card(4)->unfold();
    player.playerWorkingInfo.research[0] = {};
    laboratory->catchUp();
    EXPECT_TRUE(card(4)->isOpen());
    laboratory->removeFromParent();

    Ref<Zhihuizhongxin_Layer2> workshop = open(Buildings::kWorkshop, 2);
    OrderDialog* order = unfold(workshop, 1);
    for (int i = 0; i < 2; ++i) stage.tapOn(order, "more");
    workshop->catchUp();
    // Read through the pointer from before catchUp(), so the dialog itself must survive it, not
    // just its count. Two taps on "more" have led from 1 to 3.
    EXPECT_EQ(order->orderCount, 3);
}

TEST_F(Production, ABuildingTakesOrdersOnceItStands) {
    for (int building : {Buildings::kShipyard, Buildings::kWorkshop, Buildings::kRefitYard}) {
        SCOPED_TRACE(building);
        player.playerBuildingInfo.setLevel(building, 0);
        Ref<Zhihuizhongxin_Layer2> screen = open(building);
        EXPECT_FALSE(shows(screen, gameText("chuanwu_scene_process")));
        player.playerBuildingInfo.setLevel(building, 1);
        // The new level has to be read before catchUp(), or the screen would go by what was known
        // when it opened, a building at level 0.
        GamePlayerBuildingOne::sharedGamePlayerBuildingOne()->getOneBuildingInfobyNumber(building);
        screen->catchUp();
        EXPECT_TRUE(shows(screen, gameText("chuanwu_scene_process")));
        screen->removeFromParent();
    }
}

TEST_F(Production, AnOrderTellsWhatItTakes) {
    player.playerResourcesInfo.amounts = {2'000, 1'000'000, 1'000'000, 1'000'000, 0, 0};
    Ref<Node> screen = open(Buildings::kShipyard, 2);
    OrderDialog* dialog = unfold(screen, 1);  // 180 metal each
    auto* slider = dialog->childByTag<ControlSlider>(2000);
    // Far beyond the maximum, so the slider stops at what can be paid: 2,000 / 180 gives 11 whole
    // ships.
    slider->setValue(100);
    EXPECT_EQ(dialog->orderCount, 11);
    // Fractions are cut off and not rounded: 7.9 orders 7, and 7 x 180 = 1,260 metal is shown as
    // 1.26K.
    slider->setValue(7.9f);
    EXPECT_EQ(dialog->orderCount, 7);
    EXPECT_TRUE(shows(dialog, "1.26K"));
    slider->setValue(11);
    player.playerResourcesInfo.amounts[0] = 1'000;  // spent elsewhere
    // Updates the figures but keeps the count: 11 ships need 1,980 of the 1,000 left, so the stock
    // turns red.
    dialog->refreshParameter_slider();
    const Label* owned = dynamic_cast<const Label*>(nodeWithWords(*dialog, "1.00K"));
    ASSERT_TRUE(owned);
    EXPECT_EQ(owned->color(), (Color{255, 0, 0}));
    // Fits the count to the stock as well: 1,000 / 180 leaves 5 ships for 900 metal, and the stock
    // is white again.
    dialog->refreshParameter();
    EXPECT_EQ(dialog->orderCount, 5);
    EXPECT_EQ(dynamic_cast<const Label*>(nodeWithWords(*dialog, "1.00K"))->color(), (Color{255, 255, 255}));
}

TEST_F(Production, OrdersGoToTheirLineOrTellWhyNot) {
    // The expected messages show how rows and numbers differ: row 2 of the second shipyard orders
    // ship 06, and row 5 of the refit yard ship 02. Ship orders carry their line and a count of
    // three digits, workshop orders no line and a count of two.
    struct {
        int building, number;
        const char* sent;
    } const orders[] = {{Buildings::kShipyard, 1, "50|A123456789|1|01|002|101"},
                        {Buildings::kSecondShipyard, 2, "50|A123456789|2|06|002|101"},
                        {Buildings::kRefitYard, 5, "50|A123456789|3|02|002|101"},
                        {Buildings::kWorkshop, 3, "60|A123456789|03|02|101"}};
    for (const auto& order : orders) {
        SCOPED_TRACE(order.building);
        Ref<Node> screen = open(order.building, 2);
        OrderDialog* dialog = unfold(screen, order.number);
        // Raises the count from 1 to the 2 that the messages expect.
        stage.tapOn(dialog, "more");
        const Point button = dialog->toWorldSpace({450, 52});
        stage.tap(button);
        EXPECT_EQ(sent(), order.sent);
        // A second tap before the first has been answered must raise no notice.
        stage.tap(button);
        EXPECT_EQ(notice(screen), "") << "the line is busy";
        free();
        // A queue length of 1 with one job in place makes the line full. This comes after free(),
        // since a tap on a busy line would tell nothing about the queue.
        player.playerWorkingInfo.m_iShipQueueLen = player.playerWorkingInfo.m_iPropQueueLen = 1;
        for (auto& line : player.playerWorkingInfo.shipLines) line[0] = {1, 1, 60};
        player.playerWorkingInfo.items[0] = {1, 1, 60};
        stage.tap(button);
        EXPECT_EQ(notice(screen),
                  gameText(order.building == Buildings::kWorkshop ? "netretcode_06" : "DequeFullMaxVip"));
        player.playerWorkingInfo.shipLines = {};
        player.playerWorkingInfo.items = {};
        // Empties the stock and keeps the old amounts, which are put back below for the next
        // building.
        const auto amounts = std::exchange(player.playerResourcesInfo.amounts, {});
        stage.tap(button);
        EXPECT_EQ(notice(screen), gameText("resource limit"));
        player.playerResourcesInfo.amounts = amounts;
        screen->removeFromParent();
    }
    // Strengthening takes medals and the ship of the tier before.
    player.playerResourcesInfo.amounts.fill(100'000'000);
    Ref<Node> screen = open(Buildings::kStrengtheningWorkshop, 2);
    // No tap on "more" this time, so the count sent is 001.
    stage.tap(unfold(screen, 21)->toWorldSpace({450, 52}));
    EXPECT_EQ(sent(), "50|A123456789|4|21|001|101");
    free();
    // Plenty of resources remain, so the notice must come from the missing medals alone.
    player.playerPropInfo.setPropQuantity_By_PropID(itemId::kMedal, 0);
    stage.tap(row(screen, 21)->card()->getChildByTag(OrderDialog::kTag)->toWorldSpace({450, 52}));
    EXPECT_EQ(notice(screen), gameText("resource limit"));
}

TEST_F(Production, AFullHouseOffersAFurtherBuilder) {
    GamePlayerWorkingInfo& work = player.playerWorkingInfo;
    work.buildings[0] = {16, 0, 600};
    work.buildings[1] = {17, 0, 600};
    // The number of places is kept as text. Two places with two jobs are full, but up to 4 can be
    // had, so a further one is offered.
    work.m_strBuildingSlots = "2";
    work.m_iMaxBuildingSlots = 4;
    Ref<Node> screen = open(Buildings::kShipyard);
    auto* panel = screen->childByTag<ZhzxJianzhu>(BuildingLayer::kTagPanel + Buildings::kShipyard);
    stage.tapOn(panel, "Box3UpgradeButton");
    auto* offer = screen->childByTag<SelectLayer>(5555);
    ASSERT_TRUE(offer);
    EXPECT_EQ(offer->selectNo, SelectLayer::kBuyPlaceNow);
    // Has to go, or the later check that no offer appears would find this one.
    offer->removeFromParent();
    // Without resources the upgrade could not start even with a free place, so the notice about
    // them must come in place of the offer.
    const auto amounts = std::exchange(player.playerResourcesInfo.amounts, {});
    stage.tapOn(panel, "Box3UpgradeButton");
    EXPECT_EQ(notice(screen), gameText("resource limit")) << "one more builder would not help";
    EXPECT_FALSE(screen->getChildByTag(5555));
    player.playerResourcesInfo.amounts = amounts;
    // Seven jobs in seven places exceed the maximum of 4, so nothing more can be offered and the
    // notice says that the queue is full.
    for (int i = 0; i < 7; ++i) work.buildings[i] = {16 + i, 0, 600};
    work.m_strBuildingSlots = "7";
    stage.tapOn(panel, "Box3UpgradeButton");
    EXPECT_EQ(notice(screen), gameText("deque is full"));
    // With places free again the same button sends the upgrade, here for building 11.
    work.buildings = {};
    stage.tapOn(panel, "Box3UpgradeButton");
    EXPECT_THAT(sent(), HasSubstr("30|A123456789|11|6"));
}

TEST_F(Production, NoNameRunsUnderThePriceOfItsJob) {
    // Goes through the whole table, counting from 1. A count of three digits and a long time make
    // the row as crowded as the test wants it.
    for (int ship = 1; ship <= ShipLib.rows(); ++ship) {
        player.playerWorkingInfo.shipLines[0][0] = {ship, 100, 50'000};
        Ref<Node> screen = open(Buildings::kShipyard, 3);
        const Node* count = nodeWithWords(*screen, "100");
        const Node* finish = Control::byTapName(*screen, "BoxAcceleratedateButton");
        ASSERT_TRUE(count && finish);
        // Compares in stage coordinates the right end of the count with the left edge of the
        // finish button; merely touching fails as well.
        EXPECT_LT(count->toWorldSpace({count->size().width, 0}).x, finish->toWorldSpace({}).x) << ship;
        screen->removeFromParent();
    }
}

TEST_F(Production, TheOtherBuildingsHaveTheirOwnSecondPage) {
    struct {
        int building;
        const char* tab;
        const char* text;  // on the second page
    } const cases[] = {{1, "function", "command_scene_info_4"}, {2, nullptr, nullptr}, {4, nullptr, nullptr}};
    for (const auto& each : cases) {
        SCOPED_TRACE(each.building);
        Ref<Zhihuizhongxin_Layer> screen = open<Zhihuizhongxin_Layer>(each.building);
        // A null tab stands for a building without a second page, where the title "function" must
        // not appear.
        if (each.tab) {
            EXPECT_TRUE(shows(screen, gameText(each.tab)));
            screen->showPage(2);
            EXPECT_TRUE(screen->getChildByTag(BuildingLayer::kTagSecondPage)->isVisible());
        } else {
            EXPECT_FALSE(shows(screen, gameText("function")));
        }
        screen->removeFromParent();
    }
}

TEST_F(Production, WhatIsResearchedNextShowsAtTheTop) {
    Ref<Zhihuizhongxin_Layer> screen = open<Zhihuizhongxin_Layer>(3);
    screen->showPage(2);
    auto* list = screen->childByTag<RowList>(BuildingLayer::kTagSecondPage);
    // The offset that turning to the page has set. It must differ from 0, or the last check could
    // not tell a list that scrolled back from one that never moved.
    const float top = list->contentOffset().y;
    ASSERT_LT(top, 0);
    list->setContentOffset({0, 0});
    // catchUp() leaves the list where the player scrolled it, while BuildRefresh() below brings it
    // back to the technology to be researched next.
    screen->catchUp();
    EXPECT_EQ(list->contentOffset().y, 0) << "the player reads on";
    screen->BuildRefresh();
    EXPECT_EQ(list->contentOffset().y, top);
}

TEST_F(Production, AShipShowsOnlyTheBonusesThatItHas) {
    // Technologies, skills and the union are emptied, so that the first count starts from no
    // bonus.
    player.playerTechnologyInfo = {};
    player.playerCommanderInfo.skills = {};
    player.m_C_PlayerUnionInfo = {};
    Ref<Node> screen = stage.add(Node::create());
    // Opens the popup, counts its visible labels that begin with a plus sign and closes it by a
    // tap. The screen must be empty afterwards, as the next call takes the last child for its
    // popup.
    auto bonuses = [&] {
        ShipmxLayer::open(screen, screen, 1, 60);
        int count = 0;
        // Holds a reference of its own, so the popup outlives its removal from the screen until
        // the function returns.
        const Ref<Node> popup = screen->children().back();
        for (const Ref<Node>& child : popup->children())
            if (auto* label = dynamic_cast<Label*>(child.get());
                label && label->isVisible() && label->text().starts_with('+'))
                ++count;
        stage.step(0.3f);
        stage.tap({320, 568});
        stage.step(0.5f);
        EXPECT_TRUE(screen->children().empty()) << "a tap anywhere closes it";
        return count;
    };
    EXPECT_EQ(bonuses(), 0);
    player.playerCommanderInfo.set_commanderSkillLevel(1, 5);
    // One skill raised to level 5 must add exactly one line; bonuses that are still zero stay
    // hidden.
    EXPECT_EQ(bonuses(), 1);
}
