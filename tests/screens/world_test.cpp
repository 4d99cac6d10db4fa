/*
 * Plays the sea map as a finger and a server would: the tests tap and drag on the stage, hand in
 * replies as raw text, and read the nodes on the screen, the player's data and the request that
 * went out. The fixture opens the sea, and answerSea settles the sea's own requests, so that
 * sent() afterwards shows what the tested tap has asked for. The popup about a place takes it from
 * a shared object, which look fills without a server. Many checks need some steps of the stage
 * first, since questions, rows and closing screens take time. The last test checks plain geometry.
 */
#include <gmock/gmock.h>

#include <random>

#include "game/GameCCBI/GameCollisionHelper.h"
#include "game/Gameplayerinfo/GameWorldDetailedOne.h"
#include "game/Gameplayerinfo/GameWorldSimpleOne.h"
#include "game/UI/Items/PropsPiece.h"
#include "game/UI/Items/PropsSceneLayer.h"
#include "game/UI/Mail/EmailLayer.h"
#include "game/UI/Mail/EmailPiece.h"
#include "game/UI/Main/CharacterBar.h"
#include "game/UI/Main/MenuBar.h"
#include "game/UI/Shared/Err1Bar.h"
#include "game/UI/Shared/SelectLayer.h"
#include "game/UI/World/AttackedWarning.h"
#include "game/UI/World/CollectBorderLayer.h"
#include "game/UI/World/CollectLayer.h"
#include "game/UI/World/CoordinateBar.h"
#include "game/UI/World/ScoutTitleLayer.h"
#include "game/UI/World/WorldBg.h"
#include "game/UI/World/WorldTargetInfo.h"
#include "game/core/GameQenHelper.h"
#include "game/core/RecordCutter.h"
#include "tests/support/Notices.h"
#include "tests/support/OpenGame.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

namespace {

// The sea map of a grown player, who lives at 123, 45.
class WorldTest : public OpenGameTest {
protected:
    // The shield goes first, since under one an attack on a player brings a question instead of
    // the fleet hub. The map number is set before the tap because the same button also leads from
    // the sea back to the port, so what the tap does depends on where the game stands.
    WorldTest() {
        player.playerBufferInfo.seconds[GamePlayerBufferInfo::Peace] = 0;
        sea = game->childByTag<WorldBg>(kTagWorldMap);
        game->m_iMainMapNo = kMapPlanet;
        stage.tap(centreOf(game->menuBar()->getChildByTag(MenuBar::kTagViewButton)));
    }
    // What the sea asks for meanwhile is answered: by nobody but these.
    void answerSea(const std::string& islands = "0") {
        // Three steps of 0.2 seconds, with a look at the outbox after each. Request 70 gets the
        // islands and another request an empty body; the default "0" is a reply that lists nobody.
        for (int i = 0; i < 3; ++i) {
            stage.step(0.2f);
            if (!sent().empty()) answer(facade.m_strTransType == "70" ? islands : "");
        }
    }
    // The tag holds both coordinates: cell 123, 45 has the tag kFirstTile + 123045. Rows end at
    // 600, so y stays below 1000 and two cells can't share a tag. A cell outside the window may
    // have no tile, so callers that use the result unchecked must ask for cells near the centre of
    // the view.
    const IslandsNode* tileAt(int x, int y) const {
        return sea->islands().childByTag<IslandsNode>(WorldIslandsLayer::kFirstTile + x * 1000 + y);
    }
    // One island as reply 70 lists it: the key is x and y with three digits each, so "124045" is
    // cell 124, 45. With the marks "11" the island is shown as protected, with "00" it is not.
    static std::string islandAt(const char* key, const char* name, const char* marks = "00") {
        return "|" + std::string(key) + marks + nameSlot(name, 30) + "7";
    }
    // Searches the direct children of the game and gives null if there is none, so it also serves
    // to check that a popup is gone.
    template <class Popup = Node>
    Popup* popup(int tag) const {
        return game->childByTag<Popup>(tag);
    }
    // Opens the popup for a place at 2, 5 without a tap or a reply. The shared object is emptied
    // and filled from the chart, then gets the common values; change runs last, so a case can
    // override them.
    void look(
        int kind, const std::function<void(GameWorldSimpleOne&)>& change = [](GameWorldSimpleOne&) {}) {
        GameWorldSimpleOne& place = *GameWorldSimpleOne::sharedGameWorldSimpleOne();
        place.cleanGameWorldSimpleOne();
        place.getGameWorldSimpleOneBySTDLib(2, 5);
        place.kind = kind;
        place.name = "Ann";
        place.level = 3;
        change(place);
        // The former popup has to go first, or popup(kTagTargetPopup) could find it instead of the
        // new one.
        game->removeChildByTag(kTagTargetPopup);
        openPopup("WorldTargetInfo.ccbi", game, {.z = 30, .tag = kTagTargetPopup});
    }

    WorldBg* sea = nullptr;
};

}  // namespace

// Wherever a finger drags it, every cell in the window shows what lies there, and nothing is made anew.
TEST_F(WorldTest, TheSeaHasNoEndForTheFinger) {
    // A fixed seed, so that a failing drag comes again in the next run.
    std::mt19937 random{3};
    const std::size_t tiles = sea->islands().children().size();
    // Starts beside the corner at column 1 and row 600, so that drags also run against the ends of
    // the world.
    sea->showCell(2, 599);
    for (int drag = 0; drag < 60; ++drag) {
        // The finger stays on the 640 by 1136 window: x starts at 200 to 439 and moves by -200 to
        // 199, which gives 0 to 638, and y ends between 200 and 898.
        const Point from{200.0f + random() % 240, 400.0f + random() % 300};
        const Point way{static_cast<float>(random() % 400) - 200, static_cast<float>(random() % 400) - 200};
        stage.drag(from, from + way * (drag % 2 ? 1.0f : 0.5f));
        // Tiles are moved and reused, so their number must stay what it was before the first drag.
        ASSERT_EQ(sea->islands().children().size(), tiles);
        // The probes are 80 apart, half the width of a cell, so no cell that shows a full half can
        // slip between them.
        for (float x = 0; x <= 640; x += 80) {
            for (float y = 0; y <= 1136; y += 80) {
                const Point place = sea->islands().toNodeSpace({x, y});
                // Cells count from 1: at x = 19,600 the division gives 122.5, the floor 122, and
                // the cell is 123. Floor is needed rather than a plain cast, which would turn -0.5
                // into 0 and so take a point left of the world for column 1.
                const int cellX = static_cast<int>(std::floor(place.x / 160)) + 1;
                const int cellY = static_cast<int>(std::floor(place.y / 160)) + 1;
                if (!isWorldCell(cellX, cellY)) continue;
                const IslandsNode* tile = tileAt(cellX, cellY);
                ASSERT_TRUE(tile && tile->isVisible()) << cellX << ", " << cellY;
                ASSERT_TRUE(tile->covers({x, y}));
                // The chart is read anew for the cell and compared with the tile, which shows that
                // a reused tile has taken over the place it now covers.
                GameWorldListOne chart;
                chart.getGameWorldListOneBySTDLib(cellX, cellY);
                ASSERT_EQ(tile->place().kind, chart.kind);
            }
        }
        // Two opposite corners of the window are enough: if both lie within x 100 to 1820 and y
        // 100 to 2780 of a layer, so does what is between them.
        for (const Ref<Node>& layer : sea->getChildByTag(110)->children())
            for (Point corner : {Point{0, 0}, Point{640, 1136}}) {
                const Point place = layer->toNodeSpace(corner);
                ASSERT_TRUE((Rect{{100, 100}, {1720, 2680}}.contains(place))) << place.x << ", " << place.y;
            }
    }
    // The view stops at the middle of the outermost cells: 80 is the middle of column 1, and 600 *
    // 160 - 80 = 95,920 the middle of row 600.
    const Point centre = sea->islands().centre();
    EXPECT_TRUE(centre.x >= 80 && centre.y <= 600 * 160 - 80) << "the world ends";
}

// Players' islands come in the background, also after a reply was lost, and go when their owners do.
TEST_F(WorldTest, NeighboursAreFoundWithoutAWait) {
    stage.step(0.2f);
    EXPECT_EQ(sent(), "70|A123456789|123045|A007");
    // The request runs without the lock that would keep the player from going on.
    EXPECT_FALSE(game->getChildByTag(kLockTagNet));
    // After the loss the sea waits: nothing goes out within the first second, but by the fourth
    // the same request has been sent again.
    lose();
    stage.step(1);
    EXPECT_EQ(sent(), "");
    stage.step(3);
    EXPECT_EQ(sent(), "70|A123456789|123045|A007");
    answer("0" + islandAt("122045", "Ann") + islandAt("124045", "Bob", "11"));
    EXPECT_EQ(tileAt(122, 45)->place().name, "Ann");
    EXPECT_TRUE(tileAt(124, 45)->place().isProtected);
    // The reply did not list the player's own island, yet it stands on its tile, since it comes
    // from the player's data.
    EXPECT_EQ(tileAt(123, 45)->place().name, player.m_strNickName);

    // Makes the sea ask again. The second reply leaves Ann out and gives Bob the marks "00", so
    // she must vanish and his protection must end; what a reply omits may not linger from the one
    // before.
    sea->RefreshChildrenState(1);
    answerSea("0" + islandAt("124045", "Bob"));
    EXPECT_NE(tileAt(122, 45)->place().kind, GameWorldListOne::kPlayerIsland);
    EXPECT_FALSE(tileAt(124, 45)->place().isProtected);
}

// Whether the reply tells it or, after that was lost, a later record.
TEST_F(WorldTest, TheViewFollowsAnIslandThatHasMoved) {
    // The reply names the player's island too, so the old cell knows it from two sources. Both
    // must give way when he moves.
    answerSea("0" + islandAt("123045", "Me"));
    player.setWorldPOS(125, 47);
    sea->playerChanged(allChanged());
    // The middle of cell n lies at (n - 0.5) * 160, so column 125 is at 19,920 and row 47 at
    // 7,440.
    EXPECT_EQ(sea->islands().centre(), (Point{124.5f * 160, 46.5f * 160}));
    EXPECT_EQ(tileAt(125, 47)->place().kind, GameWorldListOne::kPlayerIsland);
    EXPECT_NE(tileAt(123, 45)->place().kind, GameWorldListOne::kPlayerIsland) << "it stands there no more";
}

// No reply comes meanwhile.
TEST_F(WorldTest, ABoostThatEndsLeavesEveryPlaceThatShowsIt) {
    answerSea();
    auto& boosts = player.playerBufferInfo.seconds;
    boosts = {};
    boosts[GamePlayerBufferInfo::Peace] = 100;
    boosts[GamePlayerBufferInfo::MetalProduction] = 100;
    // The boosts are seconds left, counted from the parse time, so that has to be now for the 100
    // seconds to begin here. The derived values are then worked out again, or the production read
    // below would lack the boost.
    player.m_lParseTime = clock::now();
    player.Calculated_on_basic_data();
    ServerReply reply({});
    game->showChanges(reply);
    const int boosted = player.m_iMetalProduce;
    // Production is kept per minute and shown per hour, hence the factor 60.
    auto speed = [](int aMinute) {
        return gameText("produceSpeed", GameQenHelper::getUINumber(60 * aMinute));
    };
    // Counts the icons drawn in black and reads the shield of the player's tile, so one comparison
    // covers the top bar and the sea.
    auto shown = [&] {
        int dark = 0;  // icons of the top bar
        for (const Ref<Node>& part : game->characterBar()->children())
            dark += dynamic_cast<Sprite*>(part.get()) && part->color() == Color{0, 0, 0};
        return std::pair(dark, tileAt(123, 45)->place().isProtected);
    };
    EXPECT_EQ(shown(), std::pair(3, true));
    // Time for the boosts moves by clock::advance and not by stage.step: after 99 seconds and a
    // step of 1.1 they still hold, and the one second added further down ends them.
    clock::advance(99);
    stage.step(1.1f);
    EXPECT_EQ(shown(), std::pair(3, true));
    Node* island = openScreen("IslandStateLayer");
    stage.step(1);
    ASSERT_TRUE(island);
    EXPECT_TRUE(nodeWithWords(*island, speed(boosted)));
    clock::advance(1);
    stage.step(1.1f);
    // Nothing in the test works the values out again, so the drop shows that the running game has
    // noticed the end by itself.
    EXPECT_LT(player.m_iMetalProduce, boosted);
    EXPECT_TRUE(nodeWithWords(*island, speed(player.m_iMetalProduce)));
    EXPECT_FALSE(nodeWithWords(*island, speed(boosted)));
    game->leaveScreen(island);
    // The bar and the sea were covered by the island screen when the boosts ended, and must be up
    // to date once it closes.
    EXPECT_EQ(shown(), std::pair(4, false));
}

// The tap is answered with code CA and no card. The replies after that list nobody, so Bob's tile
// must fall back to something other than a player's island.
TEST_F(WorldTest, WhoHasMovedAwayIsGoneAfterATap) {
    answerSea("0" + islandAt("123046", "Bob"));
    stage.tap(centreOf(tileAt(123, 46)));
    EXPECT_EQ(sent(), "71|A123456789|123046|1");
    answer("", "CA");
    answerSea();
    EXPECT_NE(tileAt(123, 46)->place().kind, GameWorldListOne::kPlayerIsland);
}

TEST_F(WorldTest, ATapAsksWhoLivesThereAndADragDoesNot) {
    answerSea("0" + islandAt("123046", "Bob"));
    const Point bob = centreOf(tileAt(123, 46));
    // Twelve points are enough to count as a drag. The coordinate bar hides meanwhile and is back
    // half a second later, and no request goes out.
    stage.drag(bob, bob + Point{0, 12});
    EXPECT_FALSE(game->getChildByTag(kTagCoordHolder)->isVisible());
    stage.step(0.5f);
    EXPECT_TRUE(game->getChildByTag(kTagCoordHolder)->isVisible());
    EXPECT_EQ(sent(), "");
    // The centre is taken afresh, because the drag has moved the map and bob no longer points at
    // the tile.
    stage.tap(centreOf(tileAt(123, 46)));
    EXPECT_EQ(sent(), "71|A123456789|123046|1");
    answer("123046607" + nameSlot("Bob", 30) + "040000077" + nameSlot("Sharks", 20) + "02");
    ASSERT_TRUE(popup(kTagTargetPopup));
    EXPECT_TRUE(nodeWithWords(*popup(kTagTargetPopup), "(123,46)"));
}

// With the item, with crystals, or first some crystals.
TEST_F(WorldTest, OpenSeaIsAPlaceToMoveTo) {
    answerSea();
    // Taps the first open sea tile that lies well inside the window and gives the number of the
    // question that follows. The result is 0 if no question came or it was about another place,
    // and -1 if there was no such tile, so the two failures can be told apart.
    auto question = [&](int items, int crystals) {
        player.playerPropInfo.setPropQuantity_By_PropID(1006, items);
        player.playerResourcesInfo.setdiamondNumber(crystals);
        for (const Ref<Node>& child : sea->islands().children()) {
            const auto* tile = dynamic_cast<IslandsNode*>(child.get());
            if (!tile || tile->place().kind != GameWorldListOne::kSea) continue;
            const Point middle = centreOf(tile);
            if (middle.x < 100 || middle.x > 500 || middle.y < 300 || middle.y > 700) continue;
            stage.tap(middle);
            // The question comes some time after the tap, so an immediate look would find nothing.
            stage.step(0.6f);
            auto* dialog = popup<SelectLayer>(176);
            const int number =
                dialog && dialog->m_iSelectArg == tile->place().placeCode ? dialog->selectNo : 0;
            // Taken away and given time, or the next call could read this question instead of its
            // own.
            game->removeChildByTag(176);
            stage.step(0.6f);
            return number;
        }
        return -1;
    };
    // An item is used first, with no crystals needed. Without one, 98 crystals are just enough for
    // question 772, while 97 lead to 773.
    EXPECT_EQ(question(1, 0), 771);
    EXPECT_EQ(question(0, 98), 772);
    EXPECT_EQ(question(0, 97), 773);
    // With a fleet out there is no question even though the item is there, and a notice tells why.
    ASSERT_EQ(player.m_C_PlayerShipInfoPK.addOneFleet(GamePlayerFleet()), 0);
    EXPECT_EQ(question(1, 0), 0);
    EXPECT_TRUE(isTold("ship is out side"));
}

// From the question whether to drift away to the shop, at the chart that it takes.
TEST_F(WorldTest, WhoHasNoChartIsLedToIt) {
    answerSea();
    player.playerPropInfo.setPropQuantity_By_PropID(1005, 0);
    Node* bars = game->getChildByTag(kTagCoordHolder);
    stage.tapOn(bars->childByTag<CoordinateBar>(kTagCoordinateBar), "InformationButton");
    stage.tapOn(popup<SelectLayer>(176), "ConfirmButton");
    auto* offer = popup<SelectLayer>(99103);
    ASSERT_TRUE(offer);
    EXPECT_EQ(offer->notice(), gameText("open_shop_tip"));
    stage.tapOn(offer, "ConfirmButton");
    stage.step(1.2f);
    auto* shop = popup<PropsSceneLayer>(kTagItemScreen);
    ASSERT_TRUE(shop);
    EXPECT_EQ(shop->page, PropsSceneLayer::Shop);
    auto* list = shop->childByTag<RowList>(5001);
    const Ref<PropsPiece> chart = list->rows<PropsPiece>()[10];
    EXPECT_EQ(GamePlayerPropInfo::propIdAt(chart->itemRef), 1005);
    // The list has scrolled to the chart: the point 165 above the row's position meets the upper
    // edge of the view.
    EXPECT_FLOAT_EQ(list->contentOffset().y + chart->position().y + 165, list->viewSize().height);
}

// The reply belongs to a tap made before the other screen opened. It has to be taken in without a
// popup.
TEST_F(WorldTest, AnAnswerOpensNothingOverAScreenThatHasOpenedMeanwhile) {
    answerSea("0" + islandAt("123046", "Bob"));
    stage.tap(centreOf(tileAt(123, 46)));
    EXPECT_EQ(sent(), "71|A123456789|123046|1");
    openScreen("VIPLayer");
    answer("123046607" + nameSlot("Bob", 30) + "040000077" + nameSlot("Sharks", 20) + "02");
    EXPECT_FALSE(popup(kTagTargetPopup));
}

// The other order of the test before: the popup is there first and has to leave when the screen
// comes.
TEST_F(WorldTest, APopupGoesWhenAScreenOpensBeneathIt) {
    look(GameWorldSimpleOne::kWildLand);
    openScreen("VIPLayer");
    stage.step(1);
    EXPECT_FALSE(popup(kTagTargetPopup));
}

// A tap on open sea leaves a question waiting. The tap on Bob's island 0.2 seconds later must
// cancel it, not just come before it, so the test waits another second.
TEST_F(WorldTest, AnIslandThatIsTappedNextKeepsTheQuestionAway) {
    answerSea("0" + islandAt("123046", "Bob"));
    const Point bob = centreOf(tileAt(123, 46));
    // Searches the cells around the player, 122 to 124 by 44 to 47, since the chart decides which
    // of them are open sea; the last one found is used.
    const IslandsNode* openSea = nullptr;
    for (int x = 122; x <= 124; ++x)
        for (int y = 44; y <= 47; ++y)
            if (tileAt(x, y)->place().kind == GameWorldListOne::kSea) openSea = tileAt(x, y);
    ASSERT_TRUE(openSea);
    stage.tap(centreOf(openSea));
    stage.step(0.2f);
    stage.tap(bob);
    EXPECT_EQ(sent(), "71|A123456789|123046|1");
    stage.step(1);
    EXPECT_FALSE(popup(176));
}

TEST_F(WorldTest, NobodyIsAskedToMoveAfterHeHasTurnedElsewhere) {
    answerSea();
    // Leaves with the question still pending, 0.2 seconds after the tap. The lambda returns
    // nothing, as FAIL needs a function without a result; it ends the lambda alone, and the test
    // goes on.
    auto tapOpenSea = [&] {
        for (const Ref<Node>& child : sea->islands().children()) {
            const auto* tile = dynamic_cast<IslandsNode*>(child.get());
            const Point middle = centreOf(child);
            if (!tile || tile->place().kind != GameWorldListOne::kSea || middle.x < 100 || middle.x > 500 ||
                middle.y < 300 || middle.y > 700)
                continue;
            stage.tap(middle);
            return stage.step(0.2f);
        }
        FAIL() << "no open sea";
    };
    tapOpenSea();
    Node* bars = game->getChildByTag(kTagCoordHolder);
    stage.tap(centreOf(Control::byTapName(*bars, "InformationButton")));  // before the sea asks
    stage.step(1);
    // The dialog is the one from the button, 76, and not one of the sea's, though both use the tag
    // 176.
    EXPECT_EQ(popup<SelectLayer>(176)->selectNo, 76);
    game->removeChildByTag(176);
    EXPECT_FALSE(popup(176)) << "one question at a time";

    // The same wait again, but now the player goes back to the port before the question is due.
    tapOpenSea();
    stage.tap(centreOf(game->menuBar()->getChildByTag(MenuBar::kTagViewButton)));
    stage.step(1);
    EXPECT_FALSE(popup(176)) << "the port is no place to ask";
}

TEST_F(WorldTest, WhatCanBeDoneDependsOnWhoseThePlaceIs) {
    struct Case {
        const char* what;
        int kind;
        std::function<void(GameWorldSimpleOne&)> change;
        std::string scout, attack;  // a notice's key, a question's number, or the fleet hub
        int shield = 0;
    };
    // The last two shields make the difference clear: 100 seconds of peace put question 81 before
    // an attack on a player, but wild land leads straight to the hub, and scouting asks 20 as
    // without a shield.
    const Case cases[] = {
        {"a player", 6, [](auto&) {}, "20", "hub"},
        {"his ally", 6, [](auto& place) { place.isAlly = true; }, "20", "city_info_cant_attack_tip_1"},
        {"one at peace", 6, [](auto& place) { place.isProtected = true; }, "player have noFightBuff view",
         "player have noFightBuff attack"},
        {"a player, from under a shield", 6, [](auto&) {}, "20", "81", 100},
        {"wild land", 2, [](auto&) {}, "20", "hub", 100},
        {"his own mine", 2, [](auto& place) { place.isOwn = true; }, "city_info_cant_scout_tip",
         "city_info_cant_attack_tip"},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.what);
        player.playerBufferInfo.seconds[GamePlayerBufferInfo::Peace] = each.shield;
        // Opens the popup anew, presses one button and turns the outcome into a word that the
        // table can hold. The hub is closed and a notice removed before returning, so that the
        // next press starts clean.
        auto result = [&](std::string_view button) -> std::string {
            look(each.kind, each.change);
            auto* target = popup<WorldTargetInfo>(kTagTargetPopup);
            stage.tapOn(target, button);
            if (popup(kTagFleetHub)) return game->leaveScreen(popup(kTagFleetHub)), "hub";
            if (auto* question = target->childByTag<SelectLayer>(1110))
                return std::to_string(question->selectNo);
            Ref<Err1Bar> notice = noticeOn(game);
            if (!notice) return "nothing";
            notice->removeFromParent();
            // Notices are compared by their text, then named by their key. A text that fits
            // neither key is returned as it is, so a failure shows what the player would have
            // read.
            for (const std::string& key : {each.scout, each.attack})
                if (gameText(key) == notice->notice()) return key;
            return notice->notice();
        };
        EXPECT_EQ(result("ScoutButton"), each.scout);
        EXPECT_EQ(result("AccackButton"), each.attack);
        // The shared fleet carries the target on to the hub: type 1 for a player's island, kind 6,
        // and 2 for land, with the row 5 that look has set.
        const GamePlayerFleet& fleet = *GamePlayerFleet::sharedGamePlayerFleet();
        EXPECT_EQ(fleet.get_m_iPKType(), each.kind == 6 ? 1 : 2);
        EXPECT_EQ(fleet.get_iEndPOS_Y(), 5);
    }
}

TEST_F(WorldTest, CoordinatesAreCorrectedWhileTheyAreTyped) {
    auto* bar = game->getChildByTag(kTagCoordHolder)->childByTag<CoordinateBar>(kTagCoordinateBar);
    auto* box = bar->childByTag<EditBox>(CoordinateBar::kTagX);
    struct Case {
        const char *typed, *shown, *afterReturn;
    };
    // While typing, "0" is emptied and 750 cut to 600; when editing ends, an empty box becomes 1.
    // The last case leaves 42 in the box, which the search below relies on.
    for (const Case& each : {Case{"0", "", "1"}, {"750", "600", "600"}, {"42", "42", "42"}}) {
        box->setText(each.typed);
        bar->editBoxTextChanged(box, each.typed);
        EXPECT_EQ(box->text(), each.shown);
        bar->editBoxEditingDidEnd(box);
        EXPECT_EQ(box->text(), each.afterReturn);
    }
    // Cell 42 has its middle at 41.5 * 160 = 6,640. The row was not touched, so it is still 45.
    const Point typed{41.5f * 160, 44.5f * 160}, home{122.5f * 160, 44.5f * 160};
    stage.tapOn(bar, "SearchButton");
    EXPECT_EQ(sea->islands().centre(), typed);
    // The box takes the player's own column again, so the second search must lead home.
    stage.tapOn(bar, "LocateButton");
    EXPECT_EQ(box->text(), "123");
    stage.tapOn(bar, "SearchButton");
    EXPECT_EQ(sea->islands().centre(), home) << "what the boxes show";
}

TEST_F(WorldTest, BookmarksAreKeptMarkedAndDeleted) {
    answerSea();
    // A bookmark is x, y, name and mark. In requests and replies its fields are joined by # and
    // bookmarks by *, which is why a name may not contain #.
    player.m_arrBookmark = {
        {"1", "2", "One", "1"}, {"3", "4", "Two", "2"}, {"5", "6", "Three", "7"}, {"broken"}};
    auto* bar = game->getChildByTag(kTagCoordHolder)->childByTag<CoordinateBar>(kTagCoordinateBar);
    stage.tapOn(bar, "CollectButton");
    EXPECT_EQ(sent(), "73|A123456789");
    answer("1#2#One#1*3#4#Two#2*5#6#Three#7");
    stage.step(1);
    auto* list = popup<CollectLayer>(kTagBookmarks);
    ASSERT_TRUE(list);
    // Reads the names off the screen, from top to bottom, so it tests what is shown and not what
    // is stored.
    auto rows = [&] {
        std::vector<std::string> names;
        for (const Ref<CollectPiece>& row : list->childByTag<RowList>(8001)->rows<CollectPiece>())
            names.push_back(row->childByTag<EditBox>(CollectPiece::kTagName)->text());
        return names;
    };
    auto row = [&](int index) { return list->childByTag<RowList>(8001)->rows<CollectPiece>()[index]; };
    EXPECT_THAT(rows(), ElementsAre("Three", "Two", "One")) << "the newest on top";
    // Marks add up: 7 and 2 both contain the hostile 2, while One has 1 and drops out of this
    // list.
    tap("collect_mark_hostile");
    EXPECT_THAT(rows(), ElementsAre("Three", "Two"));

    // Renames the second row shown and gives back the name that is stored. The row is Two, or
    // later One's neighbour, and is found at index 1 of the player's list, whose order is the
    // reverse of the screen's.
    auto rename = [&](const char* name) {
        auto* box = row(1)->childByTag<EditBox>(CollectPiece::kTagName);
        stage.tapOn(row(1), "SelectButton1");
        box->setText(name);
        box->endEditing();
        return player.m_arrBookmark.size() < 2 ? "" : player.m_arrBookmark[1][2];
    };
    EXPECT_EQ(rename("Two#"), "Two");
    EXPECT_TRUE(isTold("Collect is not valid"));
    EXPECT_EQ(rename(" "), "Two");
    EXPECT_TRUE(nodeWithWords(*row(1), "Two")) << "a place without a name could not be found again";
    // Refused names must not mark the list as changed, since that would send it for nothing.
    EXPECT_FALSE(facade.m_bCollectListChanged);
    EXPECT_EQ(rename("Zwei Inseln"), "Zwei Inseln");
    EXPECT_EQ(rename("Zwei"), "Zwei");

    // Row 0 is Three, which goes after a confirmation. In the full list Zwei then stands above
    // One.
    stage.tapOn(row(0), "ClearButton");
    stage.tapOn(popup<SelectLayer>(1110), "ConfirmButton");
    EXPECT_THAT(rows(), ElementsAre("Zwei"));
    stage.tapOn(list, "BookmarksButton");
    stage.step(1);
    EXPECT_THAT(rows(), ElementsAre("Zwei", "One"));
    stage.tapOn(row(1), "FriendlyButton");

    // A login that comes in between brings the list anew, while the rows still come.
    const GamePlayerInfo::Rows kept = player.m_arrBookmark;
    stage.tapOn(list, "BookmarksButton");
    // The rows go on coming from what the screen already had. Pressing a button or renaming must
    // cope with bookmarks that are no longer there.
    player.m_arrBookmark.clear();
    stage.step(1);
    EXPECT_THAT(rows(), ElementsAre("Zwei", "One"));
    stage.tapOn(row(0), "HostilityButton");
    EXPECT_EQ(rename("Nobody"), "");
    // Put back before closing, because closing sends the bookmarks the player holds.
    player.m_arrBookmark = kept;
    stage.tapOn(list, "CloseButton");
    stage.step(0.3f);
    // The whole list goes out at once: Three is missing, One has become 5, its 1 plus the friendly
    // 4, and Zwei has its new name.
    EXPECT_EQ(sent(), "74|A123456789|1#2#One#5*3#4#Zwei#2");
    EXPECT_FALSE(popup(kTagBookmarks));
    EXPECT_TRUE(sea->isVisible());
}

TEST_F(WorldTest, APlaceIsKeptOnce) {
    answerSea();
    // Saves the same place, 2, 5, and gives the notice's text or an empty string. The hostile mark
    // is pressed twice and so cancels itself, leaving the friendly 4.
    auto save = [&]() -> std::string {
        look(6);
        stage.tapOn(popup<WorldTargetInfo>(kTagTargetPopup), "CollectButton");
        auto* marks = popup<CollectBorderLayer>(1110);
        stage.tapOn(marks, "HostilityMark");
        stage.tapOn(marks, "FriendlyMark");
        stage.tapOn(marks, "HostilityMark");
        stage.tapOn(marks, "SaveButton");
        EXPECT_FALSE(popup(1110));
        // The Ref keeps the notice alive after it has left its parent, as its text is read
        // afterwards.
        Ref<Err1Bar> notice = noticeOn(game);
        if (notice) notice->removeFromParent();
        return notice ? notice->notice() : "";
    };
    player.m_arrBookmark.clear();
    EXPECT_EQ(save(), "");
    EXPECT_EQ(sent(), "75|A123456789|2#5#Ann(LV:3)#4");
    answer("");
    EXPECT_EQ(save(), gameText("collect_border_same_book_mark", 2, 5));
    // Forty bookmarks at 1, 1 fill the list without containing 2, 5, so the limit must answer here
    // and not the check for the same place.
    player.m_arrBookmark.assign(40, {"1", "1", "x", "0"});
    EXPECT_EQ(save(), gameText("collect_border_max_num", 40));
}

TEST_F(WorldTest, AReportLeadsToAnAttackOrGoes) {
    answerSea();
    const std::string ann = "01234561700000000" + nameSlot("Ann", 30) +
                            "10|20|30|40|50|01005|00000|06010|00000|00000|00000|9|05Gulls|44|";
    // Bob has been there for an hour, and his hold is full.
    const std::string mine =
        "01800000000"
        "002005"
        "132"
        "1"
        "1799996400" +
        nameSlot("Bob", 30) + std::string(20, '0') + "01001" + std::string(25, '0') + std::string(20, '0') +
        "0000000000";
    // The two times in the mine's report, 1800000000 and 1799996400, are 3600 seconds apart, which
    // is Bob's hour. The first character tells the two sorts of report apart.
    player.m_arrScoutReport = {"0" + ann, "1" + mine};
    // Pages count from 1, so 1 is Ann's island and 2 is Bob's mine.
    auto open = [&](int report) {
        auto* screen = dynamic_cast<ScoutTitleLayer*>(openScreen("ScoutTitleLayer", {.page = report}));
        stage.step(1);
        return screen;
    };
    ScoutTitleLayer* report = open(1);
    EXPECT_TRUE(nodeWithWords(*report, "Ann(Gulls) (12,345)"));
    EXPECT_TRUE(nodeWithWords(*report, "Defended by Ann"));
    EXPECT_TRUE(nodeWithWords(*report, "Oil 20"));
    // He may have moved away since.
    auto attack = [&](const std::string& card, const char* code) {
        // The report is old, so its button first asks for the place anew. A popup comes only with
        // a card; then its own attack button is pressed, and the result is null if the place was
        // refused.
        stage.tapOn(report, "AttackButton");
        EXPECT_EQ(sent(), "71|A123456789|012345|1");
        answer(card, code);
        auto* target = popup<WorldTargetInfo>(kTagTargetPopup);
        if (target) stage.tapOn(target, "AccackButton");
        return target;
    };
    EXPECT_FALSE(attack("", "CA"));
    ASSERT_TRUE(noticeOn(game));
    EXPECT_EQ(noticeOn(game)->notice(), gameText("netretcode_CA"));
    noticeOn(game)->removeFromParent();
    EXPECT_FALSE(popup(kTagFleetHub));
    const std::string card = "012345607" + nameSlot("Ann", 30) + "040000077" + nameSlot("Gulls", 20) + "02";
    EXPECT_TRUE(attack(card, "00"));
    // What the fleet hub needs comes from the fresh card: a player's island, the name Ann and the
    // row 345 out of "012345".
    const GamePlayerFleet& fleet = *GamePlayerFleet::sharedGamePlayerFleet();
    EXPECT_EQ(fleet.get_m_iPKType(), 1);
    EXPECT_EQ(fleet.get_strDesc(), "Ann");
    EXPECT_EQ(fleet.get_iEndPOS_Y(), 345);
    ASSERT_TRUE(popup(kTagFleetHub));
    // The hub hides the report without closing it, so leaving the hub brings it back.
    EXPECT_FALSE(report->isVisible());
    game->leaveScreen(popup(kTagFleetHub));
    EXPECT_TRUE(report->isVisible());

    // It would end his own peace shield. The report stays, whatever he says.
    player.playerBufferInfo.seconds[GamePlayerBufferInfo::Peace] = 100;
    auto* target = attack(card, "00");
    ASSERT_TRUE(target);
    // Under a shield the hub has to wait until the question has been confirmed.
    EXPECT_FALSE(popup(kTagFleetHub));
    auto* question = target->childByTag<SelectLayer>(1110);
    ASSERT_TRUE(question);
    EXPECT_EQ(question->notice(), gameText("attack_warning"));
    stage.tapOn(question, "ConfirmButton");
    ASSERT_TRUE(popup(kTagFleetHub));
    game->leaveScreen(popup(kTagFleetHub));
    EXPECT_TRUE(report->isVisible());

    stage.tapOn(report, "CloseButton");
    stage.step(0.3f);
    EXPECT_FALSE(popup(kTagScoutReport));

    report = open(2);
    EXPECT_TRUE(nodeWithWords(*report, "Held by Bob"));
    EXPECT_TRUE(nodeWithWords(*report, "Collected so far: 100 Metal"));
    stage.tapOn(report, "DeleteButton");
    EXPECT_THAT(player.m_arrScoutReport, ElementsAre("0" + ann));
}

TEST_F(WorldTest, TheMailBoxForgetsADeletedReport) {
    answerSea();
    const auto reportOf = [](const char* time, const char* name) {
        return "00123456" + std::string(time) + nameSlot(name, 30) +
               "10|20|30|40|50|00000|00000|00000|00000|00000|00000|9|FFFF|44|";
    };
    // The reports are one second apart, Bob's being later, and are stored oldest first, while the
    // box lists the newest on top.
    player.m_arrScoutReport = {reportOf("1700000000", "Ann"), reportOf("1700000001", "Bob")};
    auto* mailBox = dynamic_cast<EmailLayer*>(openScreen("EmailLayer"));
    ASSERT_TRUE(mailBox);
    stage.step(1);
    stage.tapOn(mailBox, "Box4Button2");
    EXPECT_THAT(sent(), StartsWith("F2|"));
    // The reply names neither report; both rows come from the player's own data.
    answer("0*");
    stage.step(1);
    auto* list = mailBox->childByTag<RowList>(EmailLayer::kTagList + 1);
    ASSERT_EQ(list->rows<EmailPiece>().size(), 2u);
    EXPECT_TRUE(nodeWithWords(*list->rows<EmailPiece>()[0], "Scout report: Bob")) << "the newest first";
    stage.tapOn(list->rows<EmailPiece>()[0], "EmailButton");
    stage.step(0.6f);
    auto* report = popup<ScoutTitleLayer>(kTagScoutReport);
    ASSERT_TRUE(report);
    EXPECT_TRUE(nodeWithWords(*report, "Nobody defends it"));
    stage.tapOn(report, "DeleteButton");
    stage.step(0.6f);
    // The list that was open all along must have lost the row, without the mail box being opened
    // again.
    ASSERT_TRUE(mailBox->isVisible());
    ASSERT_EQ(list->rows<EmailPiece>().size(), 1u);
    EXPECT_TRUE(nodeWithWords(*list->rows<EmailPiece>()[0], "Scout report: Ann"));
}

TEST_F(WorldTest, AlarmsCountDown) {
    GameAlarmInfo& alarms = player.m_C_AlarmInfo;
    alarms.entries =
        "00000000010000000002"
        "123045"
        "0000000090" +
        nameSlot("Redbeard", 30);
    alarms.count = 1;
    // Received now, so nothing has been counted off yet when the time is read.
    alarms.receiveTime = clock::now();
    auto* list = openPopup<AttackedWarning>("AttackedWarning.ccbi", game, {.z = 14, .tag = 652});
    ASSERT_TRUE(list);
    EXPECT_TRUE(nodeWithWords(*list, "Redbeard"));
    EXPECT_TRUE(nodeWithWords(*list, "( 123,045 )"));
    EXPECT_TRUE(nodeWithWords(*list, "01m33s"));
    // Emptying the data is not enough for the open list; it has to be told that the player has
    // changed.
    alarms.cleanSharedGameAlarmInfo();
    list->playerChanged(allChanged());
    EXPECT_TRUE(nodeWithWords(*list, gameText("attacked_nobody")));
}

TEST(GameCollisionHelperTest, RectanglesThatTouchIntersect) {
    auto* helper = GameCollisionHelper::sharedGameCollisionHelper();
    const Rect one{{10, 10}, {20, 20}};
    // The left edge 20.9 is cut to 20 before the width is taken, so 30 - 20 gives 10. The height
    // runs from 10 to 15.
    EXPECT_EQ(helper->getIntersectsRect(one, {{20.9f, 5}, {50, 10}}), (Rect{{20, 10}, {10, 5}}));
    EXPECT_TRUE(helper->isRectIntersect(one, {{30, 10}, {5, 5}}));
    EXPECT_FALSE(helper->isRectIntersect(one, {{31, 10}, {5, 5}}));
    // Rectangles that touch at 30 do intersect, but touching at 0, 0 gives a rectangle of zeros,
    // which counts as none.
    EXPECT_FALSE(helper->isRectIntersect({{-5, -5}, {5, 5}}, {{0, 0}, {5, 5}})) << "nothing, at the origin";
}
