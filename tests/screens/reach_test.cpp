/*
 * Plays the game with simulated fingers and checks which requests leave and which screens open,
 * close or stay. A test opens a screen through the fixture, notes where a button stands, and taps
 * either the button by its handler name or that bare point, which meets whatever lies there by
 * then. sent() shows what went out, told apart by its first two characters, and answer() plays the
 * server, so the test decides what happens between request and reply. stage.step() moves time on,
 * and several checks hang on its exact amounts.
 */
#include <gmock/gmock.h>

#include "app/Reach.h"
#include "game/UI/Items/PropsPiece.h"
#include "game/UI/Settings/SetlanguageLayer.h"
#include "game/UI/Settings/SyssetLayer.h"
#include "game/UI/Shared/FightShow.h"
#include "game/UI/Shared/RewardViews.h"
#include "game/UI/Shared/SubSecondStage.h"
#include "game/UI/Start/ServiceListLayer.h"
#include "game/launch/GameApplication.h"
#include "tests/support/Notices.h"
#include "tests/support/OpenGame.h"
#include "tests/support/SampleReplies.h"

// What shows takes its taps, and nothing behind it does.

using testing::IsEmpty;

namespace {

class ReachTest : public OpenGameTest {
protected:
    // A full screen, once it stands.
    template <class Screen = Node>
    Screen* open(std::string_view layout, const ScreenOpening& opening = {}) {
        // The Ref ends with this call, so the raw pointer relies on the game holding the screen
        // until it is left. A screen of another type than asked for comes back as null.
        Ref<Node> screen = openScreen(layout, opening);
        EXPECT_TRUE(screen) << layout;
        free();
        stage.step(1);
        return dynamic_cast<Screen*>(screen.get());
    }
    static GameFightOne aFight() {
        const std::string ships = "120" + std::string(8 * 6, '1'), none(58, '0');
        GameFightOne fight;
        EXPECT_EQ(fight.getPlayerFight("00001" + ships + none + ships + none, 1, "Wolf", "Shark"), 0);
        return fight;
    }
    // Where a button stands, whatever lies over it.
    static Point placeOf(Node* inside, std::string_view handler) {
        // The point is read once and stays fixed, so a test can tap it later, when rows have moved
        // up or another screen covers it. A missing button fails the test without stopping it.
        const Control* button = Control::byTapName(*inside, handler);
        EXPECT_TRUE(button) << handler;
        return button ? centreOf(button) : Point();
    }
};

}  // namespace

// The server may have answered before the second finger lifts.
TEST_F(ReachTest, TwoFingersBuyOnce) {
    Node* shop = open("PropsSceneLayer", {.page = 2});
    Ref<PropsPiece> first = shop->childByTag<RowList>(5001)->rows<PropsPiece>()[0];
    const Point button = placeOf(first, "PropsUseButton");
    stage.tap(button);
    ASSERT_EQ(sent().substr(0, 2), "64");
    // Finger 1 comes down 45 to the right of the centre while the first purchase is still
    // unanswered. The reply arrives before it lifts, so a lock that ended with the reply would let
    // this release buy a second time.
    stage.press(button + Point{45, 0}, 1);
    answer(sampleReplies(player).at("64"));
    stage.release(1);
    EXPECT_EQ(sent(), "");
    stage.tap(button);
    EXPECT_EQ(sent(), "") << "nor does a double tap";
    stage.step(0.5f);
    stage.tap(button);
    EXPECT_EQ(sent().substr(0, 2), "64");
}

// Whoever raises a level several times taps as fast as the answers come. A rank has its price.
TEST_F(ReachTest, EveryTapOnARaiseCounts) {
    const struct {
        const char* button;
        int page;
        const char* request;
        bool counts;
    } cases[] = {
        {"CommandingForceButton", 1, "B7", true},
        {"DefendButton", 1, "BB", true},
        {"SkillUpdateButton", 2, "B1", true},
        {"RankUpdateButton", 1, "B5", false},
    };
    // Plenty of each resource, so that a second raise doesn't fail for want of means.
    player.playerResourcesInfo.amounts.fill(900'000'000);
    for (const auto& [button, page, request, counts] : cases) {
        SCOPED_TRACE(button);
        Node* commander = open("CharacterLayer", {.page = page});
        stage.tapOn(commander, button);
        ASSERT_EQ(sent().substr(0, 2), request);
        answer(sampleReplies(player).at(request));
        stage.tap(placeOf(commander, button));
        EXPECT_EQ(sent().substr(0, 2), counts ? request : "");
        free();
        game->leaveScreen(commander);
        stage.step(1);
    }
}

// Where the last one of an item was used, the next tap would buy another one, or use what moves up there.
TEST_F(ReachTest, AHastyFingerUsesOnlyWhatItMeans) {
    const struct {
        const char* layout;
        int page, list;
        const char* request;  // of a finger that has rested
    } cases[] = {{"IslandStateLayer", 2, 8002, "65"}, {"PropsSceneLayer", 1, 4001, "63"}};
    const auto own = [&](int position, int count) {
        player.playerPropInfo.setPropQuantity_By_PropID(GamePlayerPropInfo::propIdAt(position), count);
    };
    // The comparison turns into a count of 1 or 0: position 11 gets none, 12 to 17 get one each,
    // 18 none again. Using a single item therefore empties its row. This runs once, not once per
    // layout.
    for (int position = 1; position <= 85; ++position) own(position, position >= 12 && position <= 17);
    for (const auto& [layout, page, list, request] : cases) {
        SCOPED_TRACE(layout);
        Node* screen = open(layout, {.page = page});
        const Ref<PropsPiece> row = screen->childByTag<RowList>(list)->rows<PropsPiece>()[0];
        const Point button = placeOf(row, "PropsUseButton");
        stage.tap(button);
        ASSERT_EQ(sent().substr(0, 2), "63");
        // The count drops to zero before the reply is handled, so whatever the reply refreshes
        // already finds the item gone.
        own(row->itemRef, 0);
        answer(sampleReplies(player).at("63"));
        // Six taps 0.25 apart last 1.5 in all, far beyond the 0.6 that suffices below. The third,
        // at 0.75, must still send nothing, so each ignored tap has to start the wait anew; a wait
        // counted from the first use alone would fail here.
        for (int hasty = 0; hasty < 6; ++hasty) {
            stage.step(0.25f);
            stage.tap(button);
            EXPECT_EQ(sent(), "");
        }
        stage.step(0.6f);
        stage.tap(button);
        EXPECT_EQ(sent().substr(0, 2), request);
        free();
        game->leaveScreen(screen);
        stage.step(1);
    }
}

// As when a call comes: the phone reports the finger as lifted.
TEST_F(ReachTest, AFingerThatRestsOnAButtonBuysNothingWhenTheGameGoesAway) {
    Node* shop = open("PropsSceneLayer", {.page = 2});
    Ref<PropsPiece> first = shop->childByTag<RowList>(5001)->rows<PropsPiece>()[0];
    const Point button = placeOf(first, "PropsUseButton");
    stage.press(button);
    // The lift goes straight to the dispatcher and comes before the background call, so for that
    // moment it looks like a finished tap. A purchase sent right on the lift would be caught by
    // the check below.
    TouchDispatcher::sharedTouchDispatcher()->ended(0, button);
    GameApplication application;
    application.applicationDidEnterBackground();
    application.applicationWillEnterForeground();
    stage.step();
    // Only 64 is ruled out, because coming back to the front may send requests of its own.
    EXPECT_NE(sent().substr(0, 2), "64");
    free();
    stage.tap(button);
    EXPECT_EQ(sent().substr(0, 2), "64");
}

TEST_F(ReachTest, TheTitleBarsCrystalsLeadToTheShopFromEveryScreen) {
    for (const char* layout : {"VIPLayer", "CharacterLayer", "TaskLayer"}) {
        SCOPED_TRACE(layout);
        Node* screen = open(layout);
        if (Control::byTapName(*screen,
                               "FameUpdateButton")) {  // the medals of the day stand over the commander
            stage.tapOn(screen, "FameUpdateButton");
            stage.step(0.5f);
        }
        // The title bar may belong to the screen or to the game itself. The shop is looked for
        // under the same node that held the button, and is removed from there too.
        Node* around = Control::byTapName(*screen, "onButtonLeft") ? screen : game;
        stage.tapOn(around, "onButtonLeft");
        stage.step(1);
        EXPECT_TRUE(around->getChildByTag(kTagGemShop));
        around->removeChildByTag(kTagGemShop);
        around->removeChildByTag(kTagShopCurtain);
        game->leaveScreen(screen);
        stage.step(0.5f);
    }
}

TEST_F(ReachTest, BehindTheServerListTheSettingsRest) {
    auto* settings = open<SyssetLayer>("SyssetLayer");
    const Point cross = placeOf(settings, "syssetClose");
    stage.tapOn(settings, "syssetservicelistButton");
    stage.step(1);
    free();
    auto* list = game->childByTag<ServiceListLayer>(kTagServerListInGame);
    ASSERT_TRUE(list);
    // The lists run in parallel: index 0 is server 101, index 1 is 102. They are filled before
    // servidelist(), whose argument is empty. Starting from 102 gives the last check its meaning,
    // because tapping the first entry has to change it to 101.
    facade.m_pServerNames = {"1First", "2Second"};
    facade.m_pServerIPs = facade.m_pServerIPsLong = {"127.0.0.1", "127.0.0.2"};
    facade.m_pServerPorts = facade.m_pServerPortsLong = facade.m_pServerStates = {"1", "2"};
    facade.m_pServerIDs = {"101", "102"};
    facade.m_strServerID = "102";
    list->servidelist({});
    stage.tap(cross);
    stage.step(1);
    EXPECT_TRUE(game->getChildByTag(kTagSettings));
    stage.tapOn(list, "onService0Button");
    EXPECT_EQ(facade.m_strServerID, "101");
}

// The port was built in English; whoever has left the dialog without a new start finds it there.
TEST_F(ReachTest, AGameInTwoLanguagesCanBeMended) {
    auto* settings = open<SyssetLayer>("SyssetLayer");
    const Point cross = placeOf(settings, "syssetClose");
    // Looks for the button anew at each call, as it comes and goes with the language: Chinese
    // brings it, reopening the dialog keeps it, and English takes it away.
    auto offersNewStart = [&] { return Control::byTapName(*settings, "SetButton") != nullptr; };
    stage.tapOn(settings, "syssetlanguageButton");
    stage.step(0.5f);
    EXPECT_FALSE(offersNewStart());
    stage.tapOn(settings, "cnbutton");
    EXPECT_EQ(gameText("password"), "密码") << "counts at once";
    EXPECT_TRUE(offersNewStart());
    stage.tap(cross);
    stage.step(1);
    ASSERT_TRUE(game->getChildByTag(kTagSettings)) << "it lies behind the dialog";
    stage.tapOn(settings, "CloseButton");
    stage.step(0.5f);

    stage.tapOn(settings, "syssetlanguageButton");
    stage.step(0.5f);
    EXPECT_TRUE(offersNewStart());
    stage.tapOn(settings, "enbutton");
    EXPECT_EQ(gameText("password"), "Password");
    EXPECT_FALSE(offersNewStart());
}

TEST_F(ReachTest, PlacesOpenOnlyOverTheSea) {
    game->m_iMainMapNo = kMapWorld;
    game->MainMapRefresh(kMapWorld);
    // The covered round comes first because the bookmarks that open in the other one are not
    // closed here. In the opposite order they would still be there and fail the covered round.
    for (bool isAlone : {false, true}) {
        free();
        stage.step(0.5f);
        free();
        stage.tapOn(game, "CollectButton");
        EXPECT_EQ(sent().substr(0, 2), "73");
        Ref<Node> other = isAlone ? nullptr : openScreen("TaskLayer");
        answer("1#2#One#1");
        EXPECT_EQ(game->getChildByTag(kTagBookmarks) != nullptr, isAlone);
        if (other) game->leaveScreen(other);
    }
}

// The reply was lost, so the game asks again by itself, and the player has gone on meanwhile.
TEST_F(ReachTest, NewsOfTheArenaStandAboveTheShop) {
    openScreen("Arena_Layer");
    loseOnce(sent());
    tap("ok");
    openGemShop(game, game);
    stage.step(1);
    answer("EEEE");
    ASSERT_TRUE(noticeOn(game));
    EXPECT_GT(noticeOn(game)->zOrder(), game->getChildByTag(kTagGemShop)->zOrder());
    EXPECT_TRUE(isTold("netretcode_CH"));
}

// It came from there, and lies over it.
TEST_F(ReachTest, NothingBehindAFightTakesItsTaps) {
    for (const char* layout : {"AllianceBossMap", "Arena_Layer", "BattleReports"}) {
        SCOPED_TRACE(layout);
        Node* screen = open(layout);
        showFight(aFight(), kTagFightReplay);
        stage.step(1);
        EXPECT_THAT(misledTouches(*stage.scene()), IsEmpty());
        game->removeChildByTag(kTagFightReplay);
        game->leaveScreen(screen);
    }
}

// Wherever the player is when it comes.
TEST_F(ReachTest, ANoticeIsSeenAndTakesItsOwnTaps) {
    const GameFightOne fight = aFight();
    const std::function<void()> scenes[] = {
        [] { openScreen("EmailLayer"); },
        [&] { showFight(fight, kTagFight); },
        [&] { showFight(fight, kTagFightReplay); },
        [&] { showFight(fight, kTagFightSeen); },
        [] {
            showRewards({{RewardKind::Crystals, 0, 5}}, "Got");
        },
        [] {
            showPrize({RewardKind::Crystals, 0, 5}, 1);
        },
    };
    for (const auto& show : scenes) {
        // show has to be a reference into the array: its address minus the start gives the index,
        // 0 to 5, which names the failing entry.
        SCOPED_TRACE(&show - scenes);
        show();
        stage.step(1);
        free();
        EXPECT_THAT(blocksOfNotice(*game), IsEmpty());
        // Counted after the scene has come up and before the notice does. A tap that also closed
        // something behind the notice would leave one child fewer.
        const std::size_t before = game->children().size();
        showNotice(game, "Listen");
        stage.step(0.5f);
        tap("ok");
        EXPECT_FALSE(noticeOn(game));
        EXPECT_EQ(game->children().size(), before) << "nothing behind it was tapped";
    }
}
