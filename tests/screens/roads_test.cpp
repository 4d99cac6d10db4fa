/*
 * Plays the game through its own screens against a server that some tests stop, slow down, restart
 * or kill. The fixture's helpers open the settings and go from there to another account or
 * language. Tests tap, let the game settle, then read the scene, the player's record and the
 * facade's request state. disorder() is the common check after a disturbance. It judges the scene
 * as it stands, so it must be asked only once the game has settled: a wait lock is in order while
 * a request is under way.
 */
#include <gtest/gtest.h>

#include <chrono>
#include <cstdlib>
#include <functional>
#include <random>
#include <thread>

#include "app/Words.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/device/ChannelAgent.h"
#include "engine/service/Store.h"
#include "engine/widget/ControlButton.h"
#include "engine/widget/EditBox.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Tags.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/UI/Items/PropsPiece.h"
#include "game/UI/Items/PropsSceneLayer.h"
#include "game/UI/Main/MainMapLayer_all.h"
#include "game/UI/Main/Menu0Bar.h"
#include "game/UI/Settings/SetGameParameter.h"
#include "game/UI/Settings/SetInvitation.h"
#include "game/UI/Settings/SyssetLayer.h"
#include "game/UI/Shared/SceneTags.h"
#include "game/UI/Start/HomeLayer.h"
#include "game/UI/Start/StartScreens.h"
#include "game/core/BuildSettings.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/core/GameQenHelper.h"
#include "game/core/Notifications.h"
#include "game/launch/GameApplication.h"
#include "game/net/GameSysChatLogic.h"
#include "game/net/GameSysLoginInfo.h"
#include "game/net/transport/GameShortSocket.h"
#include "game/rules/Rewards.h"
#include "tests/support/PlayedGame.h"

namespace {

using namespace std::chrono_literals;

// A failed ASSERT_TRUE in a helper leaves only that helper. The test itself goes on, so later
// failures may be mere consequences of the first.
class Roads : public PlayedGame {
protected:
    void openSettings() {
        stage.tapOn(port()->functionMenu(), "ShezhiButton");
        settle();
    }
    // Ends at the home screen with the new account set in the local channel; the caller still has
    // to sign in. The account changes only after the home screen is back, so the way out runs
    // under the old one.
    void changeAccount(const char* account) {
        openSettings();
        tap("changeAccount");
        ASSERT_TRUE(waitFor(home));
        settle();
        channel::localChannel().userId = account;
    }
    // The confirm word belongs to the language still in force while choosing: "OK" on the way to
    // Chinese, "确定" on the way back.
    void chooseLanguage(const char* language, const char* confirm) {
        openSettings();
        tap("choiceLanguage");
        press(language);
        press(confirm);
        ASSERT_TRUE(waitFor(home));
        settle();
    }

    // Gives the first fault it meets, in words for the failure message. With neither the home
    // screen nor the port there it returns the empty string too, so a test that needs a certain
    // screen must check for it separately.
    std::string disorder() const;

    static bool isBound() { return GameSysChatLogic::sharedGameSysChatLogic()->getNetBingState(); }
};

// What a player who has tapped around must never be left with; empty when all is well.
std::string Roads::disorder() const {
    if (HomeLayer* screen = home()) {
        auto has = [&](int tag) { return screen->getChildByTag(tag) != nullptr; };
        if (has(kLockTagNet)) return "the wait lock stays";
        // Exactly one side must hold: the buttons, or a box for signing in or naming a role.
        // Hidden buttons without a box give false == false and are reported, and so are both at
        // once.
        if (screen->buttonsShown() == (has(kTagLoginBox) || has(kTagNewRole))) return "no way to sign in";
        if (has(kTagListCurtain) != (has(kTagServerList) || has(kTagAccountList))) return "a curtain alone";
    } else if (MainMapLayer_all* scene = port()) {
        auto has = [&](int tag) { return scene->getChildByTag(tag) != nullptr; };
        if (has(kLockTagNet)) return "the wait lock stays";
        // Below the news it stands empty until the views are back.
        if (has(kLockTagSwitch) && !has(kTagAnnouncement)) return "a lock stays";
        // Let through before the rules below, because their count of maps knows only the port, the
        // planet and the world map.
        if (has(kTagStageMap) && scene->m_iMainMapNo == kMapStage) return "";  // the campaign is a map too
        // A child below this z order that is a GameBaseUI at least 960 high counts as a screen
        // over the map. The world map is left out by its tag, as it is counted among the maps.
        constexpr int kLowestPopup = 60;
        bool isCovered = false;
        for (int tag : {kTagGameSettings, kTagInviterScreen, kTagFleetHub, kTagScoutReport})
            isCovered |= has(tag);  // screens that are no layers
        for (const Ref<Node>& child : scene->children())
            isCovered |= child->zOrder() < kLowestPopup && child->tag() != kTagWorldMap &&
                         child->size().height >= 960 && dynamic_cast<GameBaseUI*>(child.get());
        // m_bShowState must be the opposite of isCovered, so equal values are the fault.
        if (isCovered == scene->m_bShowState) return "a screen and the map at once, or neither";
        if (!isCovered && has(kTagSettingsTitle)) return "a frame without a screen";
        // Each bool adds 0 or 1, so two visible maps are reported just like none.
        const int maps = scene->isPortVisible() + scene->isPlanetVisible() +
                         scene->getChildByTag(kTagWorldMap)->isVisible();
        if (!isCovered && maps != 1) return "no single map";
    }
    return "";
}

}  // namespace

// The second player enters the first one's ID as invitation code, and both end with 320 diamonds.
// The last sign-in uses the first account again and must find the old role, so it passes no name.
TEST_F(Roads, TwoPlayersTakeTurns) {
    tap("login");
    tap("readTTF");
    tap("disagreeTTF");
    EXPECT_EQ(store::getText("readFlag"), "0");
    enterPort("Nelson");
    // A copy, because the next sign-in fills the same record with the other player.
    const std::string first = player().m_strPlayerID;

    changeAccount("secondplayer");
    tap("login");
    nameRole("Nelson");
    settle();
    EXPECT_TRUE(shows(gameText("netretcode_A4"))) << "the name is taken";
    tap("confirm");
    nameRole("Hardy1");
    arrive();
    openSettings();
    tap("invetidTitle");
    auto* code = port()->getChildByTag(kTagInviterScreen)->childByTag<EditBox>(kTagNotice);
    // The refused code must leave the box open, since the same edit box takes the right one
    // afterwards.
    code->setText("0000000000");
    tap("ok");
    EXPECT_TRUE(shows(gameText("netretcode_42")));
    tap("confirm");
    code->setText(first);
    tap("ok");
    EXPECT_TRUE(shows(gameText("invitation_sucess", kBindingReward)));
    tap("confirm");
    EXPECT_EQ(player().playerResourcesInfo.getdiamondNumber(), 320);
    const Size window = Director::sharedDirector()->windowSize();
    // y grows upwards, so this is 35 in from the right and upper edges.
    stage.tap({window.width - 35, window.height - 35});  // the cross
    settle();
    EXPECT_FALSE(port()->getChildByTag(kTagSettings));

    changeAccount("firstplayer");
    enterPort();
    EXPECT_EQ(player().m_strPlayerID, first);
    EXPECT_EQ(player().playerResourcesInfo.getdiamondNumber(), 320) << "the inviter is rewarded too";
    EXPECT_TRUE(shows("Nelson"));
}

TEST_F(Roads, AnotherLanguageInTheGameAndBack) {
    enterPort("Nelson");
    chooseLanguage("简体中文", "OK");
    EXPECT_TRUE(shows("进入游戏"));
    enterPort();
    EXPECT_TRUE(shows("指挥中心"));
    chooseLanguage("English", "确定");
    EXPECT_TRUE(shows("Set sail"));
}

TEST_F(Roads, WhoSignsInElsewhereStartsAnewHere) {
    enterPort("Nelson");
    // Without this wait, the later check that the connection is gone could pass because it had
    // never been bound.
    ASSERT_TRUE(waitFor(isBound));
    BareClient elsewhere(server.port());
    elsewhere.send(GameQenHelper::getSendNetMsgLong("101", 90, player().m_strPlayerID + "|FFFF|101"));
    ASSERT_TRUE(waitFor([&] { return shows(gameText("idCollision", "")); }));
    // Leaves time for a reconnect to show itself; checked at once, the state would prove little.
    stage.step(10);
    EXPECT_FALSE(isBound()) << "it does not push the other one out in turn";
    tap("confirm");
    ASSERT_TRUE(waitFor(home));
    settle();
    enterPort();
    EXPECT_TRUE(waitFor(isBound));
}

// Each step of the way into the game once without a reply, and once refused.
TEST_F(Roads, EveryStepIntoTheGameMayFail) {
    // Waits until the request with this id is under way, gives it up and plays the outcome itself.
    // Lost is a failure notification; refused is a made-up reply with an empty body, whose head
    // ends in the id and 99, so "10" gives 1099. Requests before the awaited one go their usual
    // way.
    auto fail = [&](std::string_view id, bool refused) {
        ASSERT_TRUE(waitFor([&] { return facade().m_bNetBusy && facade().m_strTransType == id; })) << id;
        GameShortSocket::sharedGameShortSocket()->giveUp();
        if (!refused)
            return NotificationCentre::sharedNotificationCentre()->postNotification(
                notification::shortFailure, "3");
        // The made-up reply goes straight to the facade and not through the socket, so the busy
        // flag is cleared by hand first.
        facade().m_bNetBusy = false;
        facade().netReturnNotifyToLogingScene(
            {{"_Net_TransType", std::string(id)},
             {"_Net_Ret_HeadContent", formatText("113000020270115080000%s99", id)},
             {"_Net_Ret_BodyContent", ""}});
    };
    server.stop();
    server.start({"--delay", "50"});  // no reply comes before this looks
    tap("login");
    tap("agreeTTF");
    // The role is made here once, so the failing logins below meet an account that already has
    // one.
    ASSERT_TRUE(waitFor([] { return home()->getChildByTag(kTagNewRole); }));
    nameRole("Nelson");
    arrive();
    changeAccount("firstplayer");
    server.stop();
    server.start({"--delay", "100"});  // no reply comes before it has been failed
    for (const char* id : {"10", "20"})
        for (bool refused : {false, true}) {
            // Two steps, each lost and refused, make four failed logins. After each one the player
            // must still be at the home screen with a message to confirm, and the next round shows
            // that he can try again.
            press(gameText("login"));
            fail(id, refused);
            settle();
            ASSERT_TRUE(home()) << id;
            EXPECT_EQ(disorder(), "") << id;
            tap("confirm");
        }
    enterPort();

    // What follows by itself begins anew with the player's record.
    for (const char* id : {"C5", "80", "78", "24"})
        for (bool refused : {false, true}) {
            SCOPED_TRACE(std::string(id) + (refused ? " refused" : " lost"));
            // Sets the chain back to its start in each of the eight rounds. GiftC5 is called until
            // it reports a sent request; for the other ids the chain then runs on until their turn
            // comes.
            facade().m_iFollowStep = kFollowNotices;
            ASSERT_TRUE(waitFor([] { return facade().GiftC5(1) == kRequestSent; }));
            fail(id, refused);
            settle();
            // Unlike a failed login, a failed step here need not show a message.
            if (shows(gameText("confirm"))) tap("confirm");
            // Puts the clock 12 ahead for one short step, so a wait measured by it runs out
            // without the test sitting through it. Without the release, later rounds would go on
            // with the set time.
            clock::set(clock::now() + 12);
            stage.step(0.1f);
            clock::release();
            EXPECT_TRUE(waitFor([] { return facade().m_iFollowStep == kFollowNothing; }));
            settle();
            EXPECT_EQ(disorder(), "");
        }
}

TEST_F(Roads, TheServerMayDieDuringALogin) {
    enterPort("Nelson");
    changeAccount("firstplayer");
    server.stop();
    server.start({"--delay", "500"});
    press(gameText("login"));
    // The kill must fall between request and reply, and the long delay keeps that gap open.
    ASSERT_TRUE(waitFor([] { return facade().m_bNetBusy; }));
    server.stop(SIGKILL);
    settle();
    EXPECT_FALSE(home()->getChildByTag(kLockTagNet));
    tap("confirm");
    // This login finds no server at all, which is another case than one that dies with a request
    // open.
    tap("login");
    EXPECT_TRUE(shows(gameText("netretcode_1")));
    tap("confirm");
    server.start({"--delay", "0"});
    enterPort();
}

// The channel forgets its player sometimes, and asks when he wants to pay.
TEST_F(Roads, APaymentMaySignInAgain) {
    enterPort("Nelson");
    channel::UserPlugin* channel = channel::Agent::sharedAgent()->userPlugin();
    auto pay = [] { return facade().PayGetOrderTrace(facade().m_pProductRows[1][0], 1); };
    channel->callFunction("logout");
    // Counts as sent although the channel has no player: the game signs in again without a tap.
    // Only the second payment is followed to its success message.
    EXPECT_EQ(pay(), kRequestSent);
    settle();
    EXPECT_EQ(disorder(), "");
    ASSERT_TRUE(waitFor(isBound));
    EXPECT_EQ(pay(), kRequestSent);
    ASSERT_TRUE(waitFor([&] { return shows(gameText("cost_success1") + "160" + gameText("award_7")); }));
    tap("confirm");

    channel->callFunction("logout");
    // With another account in the channel the payment must not go on for the old player; the game
    // returns to the home screen instead.
    channel::localChannel().userId = "secondplayer";
    pay();
    EXPECT_TRUE(waitFor(home)) << "somebody else";
}

// The answer to the first tap comes at once, and with it the button is back under the finger.
TEST_F(Roads, ADoubleTapBuysOnce) {
    channel::localChannel().userId = "rich-veteran";
    enterPort("Nelson");
    constexpr int kShop = 5001;
    Node* screen = openScreen("PropsSceneLayer", {.page = PropsSceneLayer::Shop});
    settle();
    const Ref<PropsPiece> row = screen->childByTag<RowList>(kShop)->rows<PropsPiece>().front();
    // Returns once the reply is in and the lock is gone. The next tap is therefore not stopped by
    // the lock, only by how soon it follows.
    auto buy = [&] {
        stage.tap(centreOf(Control::byTapName(*row, "PropsUseButton")));
        ASSERT_TRUE(waitFor([] { return !facade().m_bNetBusy && !port()->getChildByTag(kLockTagNet); }));
    };
    auto crystals = [] { return player().playerResourcesInfo.getdiamondNumber(); };
    const int before = crystals();
    buy();
    // The price is learnt from the first purchase. If 1000 crystals become 900, a tap 0.1 later
    // must leave 900, and one after settling makes 800.
    const int price = before - crystals();
    EXPECT_GT(price, 0);
    stage.step(0.1f);
    buy();
    settle();
    EXPECT_EQ(crystals(), before - price);
    buy();
    settle();
    EXPECT_EQ(crystals(), before - 2 * price);

    // On a slow line the time of a double tap is over when the answer comes.
    server.stop();
    server.start({"--delay", "500"});
    buy();
    buy();
    EXPECT_EQ(crystals(), before - 4 * price);
}

TEST_F(Roads, HastyFingersOpenOnePageAtATime) {
    enterPort("Nelson");
    const char* const hastes[][2] = {
        {"invetidTitle", "gameSetting"}, {"gameSetting", "goBack"}, {"goBack", "gameSetting"}};
    for (auto [first, second] : hastes) {
        openSettings();
        // Nothing settles between the two presses, so the second arrives while the first is still
        // taking effect.
        press(gameText(first));
        press(gameText(second));
        settle();
        // The one in front, if there are two.
        if (auto* options = port()->childByTag<SetGameParameter>(kTagGameSettings))
            stage.tapOn(options, "CloseButton");
        else if (auto* code = port()->childByTag<SetInvitation>(kTagInviterScreen))
            stage.tapOn(code, "CloseButton");
        // The settings may be closed already, so goBack is tapped only if they still stand; either
        // way the port must show at the end.
        settle();
        if (port()->getChildByTag(kTagSettings)) tap("goBack");
        EXPECT_TRUE(port()->m_bShowState);
        EXPECT_EQ(disorder(), "") << first << ", " << second;
    }
}

TEST_F(Roads, ARestlessFingerLeavesTheGameInOrder) {
    enterPort("Nelson");
    const char* seed = std::getenv("SEED");  // another finger, to look for what this one does not find
    // mt19937 gives the same numbers with any standard library, so a failing run can be repeated
    // by its seed. Plain modulo keeps that true, while the results of the library's distributions
    // may differ.
    std::mt19937 random{seed ? static_cast<unsigned>(std::atoi(seed)) : 7};
    auto dice = [&](int sides) { return static_cast<int>(random() % sides); };
    // Braces fix the order of the throws, x before y; as function arguments their order would be
    // open.
    auto anywhere = [&] { return Point{static_cast<float>(dice(640)), static_cast<float>(dice(1136))}; };
    // Skips a hidden node with all that is below it. It does not ask whether a button is covered,
    // so a tap may meet something else.
    std::function<void(Node&, std::vector<Point>&)> collect = [&](Node& tree, std::vector<Point>& buttons) {
        if (!tree.isVisible()) return;
        if (dynamic_cast<ControlButton*>(&tree)) buttons.push_back(centreOf(&tree));
        for (const Ref<Node>& child : tree.children()) collect(*child, buttons);
    };
    auto act = [&](const std::vector<Point>& buttons) {
        const Point from = anywhere();
        // An empty list must not reach dice, where % 0 is undefined; the random point serves
        // instead.
        const Point button = buttons.empty() ? from : buttons[dice(static_cast<int>(buttons.size()))];
        // 7 to 15 fall to the default, so nine throws in sixteen are plain taps.
        switch (dice(16)) {
            case 0:
                return stage.drag(from, anywhere());
            case 1:  // slow: a step of the finger is less than a drag takes
                stage.press(button);
                for (int i = 1; i <= 30; ++i) stage.move(button + Point{0, static_cast<float>(i)});
                return stage.release();
            case 2: {  // a flick, and a tap on what still rolls
                const Point up = from + Point{0, 120};
                stage.press(from);
                stage.move(up);
                stage.release();
                return stage.tap(button);
            }
            case 3:
                return stage.pressBack();
            case 4:
            case 5:
                return stage.step(static_cast<float>(dice(100)) / 100);
            case 6:  // two fingers
                stage.press(button, 0);
                stage.press(from, 1);
                stage.release(0);
                return stage.release(1);
            default:
                return stage.tap(button);
        }
    };
    for (int round = 0; round < 200; ++round) {
        // Empties the log, so a failure prints only the lines of its own round.
        engine::log::take();
        for (int i = 0; i < 25; ++i) {
            // Collected anew before each act, as the last one may have changed the screen. The 25
            // acts of a round follow each other without settling.
            std::vector<Point> buttons;
            collect(*stage.scene(), buttons);
            act(buttons);
        }
        do settle();  // a screen may have asked for more
        while (facade().m_bNetBusy);
        ASSERT_EQ(disorder(), "") << "in round " << round << ":\n" << joinText(engine::log::take(), "\n");
    }
}
