// What the dialogs and bars that every screen shares do, without drawing.

#include <gmock/gmock.h>

#include <functional>

#include "engine/base/Log.h"
#include "engine/draw/Renderer.h"
#include "engine/input/TouchDispatcher.h"
#include "engine/service/Store.h"
#include "game/GameCCBI/GameCCBIHelper.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Tags.h"
#include "game/Gameplayerinfo/GamePlayerArena.h"
#include "game/UI/Main/MainMapLayer_all.h"
#include "game/UI/Shared/AgreementGate.h"
#include "game/UI/Shared/Err1Bar.h"
#include "game/UI/Shared/LockLayer.h"
#include "game/UI/Shared/Marks.h"
#include "game/UI/Shared/ScreenFrame.h"
#include "game/UI/Shared/SelectLayer.h"
#include "game/UI/Shared/SettingsMenu.h"
#include "game/UI/Shared/SubMenuBG.h"
#include "game/UI/Shared/SubMenuBottom.h"
#include "game/UI/Shared/SubMenuTop.h"
#include "game/UI/Shared/SubSecondStage.h"
#include "game/launch/GameCCBIConfig.h"
#include "localserver/PlayerRecordWriter.h"
#include "tests/support/Notices.h"
#include "tests/support/SamplePlayer.h"
#include "tests/support/SentMessages.h"

using testing::Contains;
using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::StartsWith;

namespace {

// Counts the taps that get through to it.
struct Below : ControlButton {
    void tapped(Node*, int) { ++taps; }
    int taps = 0;
};

// Sets up a small tree of plain nodes in the running scene, so that a dialog can be opened at any
// depth and its notice looked for on the right node.
class DialogsTest : public SentMessagesTest {
protected:
    DialogsTest() {
        GameCCBIConfig::sharedGameCCBIConfig()->setCCBIConfig();
        facade.ServerchangeDefTextList(3);
        static_cast<PlayerRecord&>(player) = grownPlayer();
        // The record's times count from the moment it was read, so this is set before the derived
        // values are calculated.
        player.m_lParseTime = clock::now();
        player.Calculated_on_basic_data();
        // Stands under the main scene's tag, where code that looks for that scene by tag can find
        // it.
        Director::sharedDirector()->runningScene()->addChild(scene, 0, kTagMainScene);
        scene->addChild(screen, 0, 777);
        screen->addChild(panel);
        stage.step();
    }

    // Gives "" when no notice is open, so silence can be compared like any text.
    static std::string textOn(const Node* node) {
        const Err1Bar* popup = noticeOn(node);
        return popup ? popup->notice() : "";
    }
    // A button under everything else, as the screens below have them.
    Ref<Below> coverWithButton() {
        Ref<Below> button = engine::create<Below>();
        // As large as the stage and centred on it, so a tap anywhere that nothing else takes is
        // counted here.
        button->setPreferredSize({640, 1136});
        button->setPosition(320, 568);
        button->addTarget(button.get(), &Below::tapped, ControlEvent::TouchUpInside);
        // The order -1 puts it behind the dialogs, which are added later with a higher one.
        scene->addChild(button, -1);
        return button;
    }

    // As deep as rows stand: scene, screen, panel, dialog.
    Ref<Node> scene = Node::create(), screen = Node::create(), panel = Node::create();
};

// --- Results of requests

TEST_F(DialogsTest, ARefusedRequestSaysWhyUnlessTheLineIsBusy) {
    // Shows one result, takes its text and clears the notice away, so the next line starts with an
    // empty scene. It also checks that showResult returns true for kRequestSent alone.
    const auto said = [&](int result, std::initializer_list<ResultText> texts = {}) {
        EXPECT_EQ(showResult(scene, result, texts), result == kRequestSent);
        const std::string text = textOn(scene);
        if (Err1Bar* popup = noticeOn(scene)) popup->removeFromParent();
        return text;
    };
    // A request that was sent, or that met a busy line, stays silent even though a text for other
    // results is given.
    EXPECT_EQ(said(kRequestSent, {{kOtherResult, "net is wrong"}}), "");
    EXPECT_EQ(said(kRequestBusy, {{kOtherResult, "net is wrong"}}), "");
    // A missing server has its own text, which goes before the one for other results; the next
    // line shows that an empty text for this very result silences it.
    EXPECT_EQ(said(kRequestNoServer, {{kOtherResult, "net is wrong"}}), gameText("netretcode_60"));
    EXPECT_EQ(said(kRequestNoServer, {{kRequestNoServer, ""}}), "");
    // An exact match wins over kOtherResult, which wins over the general text used when no list is
    // given.
    EXPECT_EQ(said(5, {{5, "netretcode_25"}, {kOtherResult, "net is wrong"}}), gameText("netretcode_25"));
    EXPECT_EQ(said(5, {{kOtherResult, "net is wrong"}}), gameText("net is wrong"));
    EXPECT_EQ(said(5), gameText("netretcode_Other"));
}

// --- The notice

TEST_F(DialogsTest, ANoticeKeepsEverythingBelowFromItsTaps) {
    Ref<Below> below = coverWithButton();
    Err1Bar* popup = showNotice(scene, "Hello");
    stage.step(0.5f);
    // Two taps near the corners, well away from the popup's own button: they must neither close it
    // nor fall through.
    stage.tap({20, 20});
    stage.tap({600, 1100});
    EXPECT_EQ(below->taps, 0);
    EXPECT_EQ(noticeOn(scene), popup);
    stage.tap({320, 568 - 104});  // OK
    EXPECT_FALSE(noticeOn(scene));
    // The same button counts now, which shows that it was the notice that held the taps back.
    stage.tap({320, 568});
    EXPECT_EQ(below->taps, 1);
}

// The bar of a frame may stand in front of the screen whose popups darken everything.
TEST_F(DialogsTest, TheTitleDarkensWithItsScreen) {
    addScreenFrame(scene, "Chat");
    stage.step(0.5f);
    auto* title = scene->childByTag<SubMenuTop>(ScreenFrame{}.titleTag);
    // Counts the quads the title draws. More of them than before means that something dark is laid
    // over it.
    const auto pictures = [&] {
        NullRenderer renderer;
        title->visit(renderer);
        return renderer.quads;
    };
    const int bright = pictures();
    // The notice hangs in the panel, inside the screen, while the title belongs to the scene and
    // so has to darken by itself.
    showNotice(panel, "Write something first.");
    EXPECT_GT(pictures(), bright);
    // A hidden screen shows no popup, so the title must be bright although the notice still
    // exists.
    screen->setVisible(false);
    EXPECT_EQ(pictures(), bright);
    screen->setVisible(true);
    noticeOn(panel)->removeFromParent();
    EXPECT_EQ(pictures(), bright);
    // This notice covers the title already; darkening it again would make it darker than the rest.
    showNotice(scene, "It lies over the title itself.");
    EXPECT_EQ(pictures(), bright);
}

TEST_F(DialogsTest, ACodeWithoutATextStillSaysSomething) {
    showNotice(scene, gameText("netretcode_ZZ"));
    EXPECT_EQ(textOn(scene), gameText("netretcode_Other"));
}

TEST_F(DialogsTest, OkDropsTheTileLockAndWakesWhatIsBehind) {
    Ref<Node> port = Node::create(), lock = Node::create();
    scene->addChild(port, 0, kTagPortZoom);
    // In each case OK removes lock and notice. The port is woken only for kNoticePort with the
    // activate state on, as the first two rows show.
    struct {
        int errType;
        bool active, wakes;
        const char* log;
    } const cases[] = {
        {kNoticePort, true, true, " 港口界面"},
        {kNoticePort, false, false, "ErrButton1 ok"},
        {99999, true, false, "错误编码 99999"},
        {41, true, false, " 技能界面"},
    };
    for (const auto& [errType, active, wakes, line] : cases) {
        SCOPED_TRACE(errType);
        // Added again in each round, because the OK of the round before has removed it.
        scene->addChild(lock, 0, kLockTagTap);
        // Switched off beforehand, so that a port found switched on can only have been woken by
        // OK.
        port->setTouchEnabled(false);
        Err1Bar* popup = showNotice(scene, "Hello", errType);
        popup->setActivateNodeState(active);
        // Empties the log, so that the line found afterwards comes from this tap.
        log::take();
        stage.tapOn(popup, "ErrButton1");
        EXPECT_FALSE(scene->getChildByTag(kLockTagTap));
        EXPECT_FALSE(noticeOn(scene));
        EXPECT_EQ(port->isTouchEnabled(), wakes);
        EXPECT_THAT(log::take(), Contains(line));
    }
}

TEST_F(DialogsTest, OkReturnsToTheSettingsThatAreOpen) {
    // Both a node and a SettingsMenu, so the notice can find it by tag and call it through the
    // interface.
    struct Menu : Node, SettingsMenu {
        void syssetRefresh() override { ++refreshed; }
        int refreshed = 0;
    };
    Ref<Menu> menu = engine::create<Menu>();
    // Hidden at first, so OK has to bring it back to view.
    menu->setVisible(false);
    scene->addChild(menu, 0, kTagSettings);
    for (bool isOpen : {true, false}) {
        scene->addChild(Node::create(), 0, 671);
        // The Ref keeps the menu alive outside the scene. Its count must stay at 1 in this second
        // round, while node 671 goes in both.
        if (!isOpen) menu->removeFromParent();
        stage.tapOn(showNotice(scene, "Password changed", kNoticeSettings), "ErrButton1");
        EXPECT_FALSE(scene->getChildByTag(671));
        EXPECT_EQ(menu->refreshed, 1);
        EXPECT_TRUE(menu->isVisible());
    }
}

// --- The wait lock

struct LockTest : DialogsTest {
    // With givesUp false the lock is told not to end by itself. The order 9999 puts it above the
    // rest of the scene.
    Ref<LockLayer> add(int tag, bool givesUp = true) {
        Ref<LockLayer> lock = loadLayout<LockLayer>("LockLayer.ccbi", scene);
        lock->m_bQuitGame = givesUp;
        scene->addChild(lock, 9999, tag);
        return lock;
    }
    static bool isSeen(const Node* lock) {
        // Adds one for each visible sprite among the direct children; the rest of the children do
        // not count.
        int seen = 0;
        for (const Ref<Node>& child : lock->children())
            seen += dynamic_cast<Sprite*>(child.get()) && child->isVisible();
        return seen > 1;  // one mark stands there from the beginning
    }
};

TEST_F(LockTest, AfterTwentySecondsThePlayerMayGoOnAndTheLateReplyChangesNothing) {
    Ref<Below> below = coverWithButton();
    // Puts a request on the line, so that the lock has something to wait for.
    EXPECT_EQ(facade.CommerderInfoGet(), 0);
    EXPECT_NE(sent(), "");
    Ref<LockLayer> lock = add(kLockTagNet);
    // The lock blocks from the start but shows itself after about a second: not at 0.9 seconds,
    // but at 1.1.
    stage.step(0.9f);
    EXPECT_FALSE(isSeen(lock));
    stage.step(0.2f);
    EXPECT_TRUE(isSeen(lock));
    stage.tap({320, 100});
    EXPECT_EQ(below->taps, 0);
    // While the first request is waiting, a second one is refused.
    EXPECT_EQ(facade.CommerderInfoGet(), -1);

    // 0.9 + 0.2 + 18.5 makes 19.6 seconds, and the lock still stands. Another half second makes
    // 20.1, and it has gone.
    stage.step(18.5f);
    EXPECT_TRUE(lock->parent());
    stage.step(0.5f);
    EXPECT_FALSE(lock->parent());
    EXPECT_EQ(textOn(scene), gameText("net is wrong"));
    EXPECT_EQ(noticeOn(scene)->tag(), 999);
    // Giving up also has to free the line, or the player could go on but send nothing more.
    EXPECT_EQ(facade.CommerderInfoGet(), 0);
}

TEST_F(LockTest, TheGameSceneTakesTouchesAgain) {
    Ref<MainMapLayer_all> game = loadLayout<MainMapLayer_all>("MainMapLayer_all.ccbi", nullptr);
    scene->addChild(game, 0, kTagMainScene);
    stage.step(0.1f);
    // An announcement that has opened by itself is closed first, so that it has no part in what
    // follows.
    if (Node* news = game->getChildByTag(kTagAnnouncement)) game->leaveScreen(news);
    stage.step(0.5f);
    const Node* port = game->getChildByTag(kTagPortZoom);
    // Switches the port's touches off, as the state from which giving up must recover.
    game->MainMapRefresh(kMapLockTouch);
    EXPECT_FALSE(port->isTouchEnabled());
    Ref<LockLayer> lock = loadLayout<LockLayer>("LockLayer.ccbi", game);
    game->addChild(lock, 9999, kLockTagNet);
    // Called directly instead of waiting the twenty seconds out. It must leave the port touchable
    // as well as remove the lock, or the map would stay dead behind the notice.
    lock->QuitGame(0);
    EXPECT_TRUE(port->isTouchEnabled());
    EXPECT_FALSE(lock->parent());
    EXPECT_EQ(textOn(game), gameText("net is wrong"));
}

// Three locks with different patience: the payment lock has giving up switched off, the screen
// lock has its timers taken away, and the tile lock goes after about a second.
TEST_F(LockTest, WhoMayWaitLongerAndWhoLess) {
    Ref<LockLayer> payment = add(kLockTagRecharge, false);
    stage.tapOn(payment, "onBackButton1");
    Ref<LockLayer> screenLock = add(kLockTagSwitch);
    // Without these two timers the lock neither shows its picture nor ends by itself, which the 41
    // seconds below confirm.
    screenLock->unschedule(&LockLayer::showIcon);
    screenLock->unschedule(&LockLayer::QuitGame);
    // Twice the usual twenty seconds and one more, so a lock that merely started its wait again
    // would be noticed.
    stage.step(41);
    EXPECT_TRUE(payment->parent());
    EXPECT_TRUE(screenLock->parent());
    EXPECT_FALSE(isSeen(screenLock));
    stage.tapOn(screenLock, "onBackButton1");
    Ref<LockLayer> tile = add(kLockTagTap);
    stage.tapOn(tile, "onBackButton1");
    // The tile lock goes neither at once nor late: it stands at 0.9 seconds and is gone at 1.1.
    stage.step(0.9f);
    EXPECT_TRUE(tile->parent());
    stage.step(0.2f);
    EXPECT_FALSE(tile->parent());
    EXPECT_TRUE(payment->parent());
    EXPECT_TRUE(screenLock->parent());
}

TEST_F(DialogsTest, AHighlightEmptiesItselfButStays) {
    Ref<FrameAni> mark = loadLayout<FrameAni>("FrameAni.ccbi", scene);
    ASSERT_TRUE(mark->frame_icon);
    scene->addChild(mark, 99, kTagHighlight);
    mark->Schedule2();
    // The children go between 2.9 and 3.1 seconds. The node itself stays in the scene, so its tag
    // can still be found.
    stage.step(2.9f);
    EXPECT_FALSE(mark->children().empty());
    stage.step(0.2f);
    EXPECT_TRUE(mark->children().empty());
    EXPECT_EQ(scene->getChildByTag(kTagHighlight), mark.get());
}

// --- Questions

struct QuestionTest : DialogsTest {
    // Enough for an ordinary question; a test that is about the price sets its own amount.
    QuestionTest() { setCrystals(1000); }

    // Bob's rank is the fourth, or another digit; he himself has just fought.
    static void fillArena(const std::string& rank = "4") {
        // Taken from the game's clock, so that moving the clock later makes this fight an old one.
        const std::string now = std::to_string(clock::now());
        GamePlayerArena::sharedGamePlayerArena()->getGamePlayerArenaFromString(
            now + "|7|1|9|1|" + std::string(30, '0') + "|" + now + "&1" + rank + "*Bob*17&1");
    }
    // Crystals are kept as number 5 of the resource amounts, counted from 0.
    void setCrystals(int crystals) { player.playerResourcesInfo.amounts[5] = crystals; }
    // Opens the question in the panel. It may return null, because some questions are not asked
    // once their matter is over, so a caller that expects this has to check.
    SelectLayer* ask(int number, std::string_view code = "", int tag = 1,
                     const QuestionArguments& about = {}) {
        SelectLayer* dialog = askQuestion(panel, number, "Sure?", {.tag = tag}, about);
        if (dialog) dialog->setTransType(code);
        return dialog;
    }
    // The caption is the last label among the children; labels before it are passed over.
    static std::string caption(const SelectLayer* dialog) {
        std::string last;
        for (const Ref<Node>& child : dialog->children())
            if (auto* label = dynamic_cast<Label*>(child.get())) last = label->text();
        return last;
    }
    bool isOpen(int tag = 1) const { return panel->getChildByTag(tag); }
    // Which screen says what: the panel, the screen around it, the scene.
    std::string said() const {
        // Looks from the inside out and stops at the first text, so a notice in the panel hides
        // one in the scene. The prefix lets a test check the place together with the words.
        for (const Node* node : {panel.get(), screen.get(), scene.get()})
            if (const std::string text = textOn(node); !text.empty())
                return (node == panel.get()    ? "panel: "
                        : node == screen.get() ? "screen: "
                                               : "scene: ") +
                       text;
        return "";
    }
    // Clears everything a case can leave behind, so that the next one in a table starts fresh.
    // Notices are removed in a loop because one node may hold several, and the last sent() throws
    // away what has gone out.
    void forget() {
        for (Node* node : {panel.get(), screen.get(), scene.get()})
            while (Err1Bar* popup = noticeOn(node)) popup->removeFromParent();
        panel->removeAllChildren();
        facade.openSocket();
        sent();
    }
};

TEST_F(QuestionTest, YesSendsWhatTheNumberOrTheCodeSays) {
    // No fleet at sea, no energy bought and no medal bought today: each of these could refuse one
    // of the questions below.
    player.m_C_PlayerShipInfoPK.m_iFleetCount = 0;
    player.playerCommanderInfo.energyPurchases = 0;
    player.playerCommanderInfo.popularityBought = false;
    fillArena();
    // The messages follow from the arguments. Tags 7002 and 7003 become 02 and 03, and any other
    // tag here adds no such field. Select argument 12 gives 2 for number 52, and 13 gives 4. For
    // 771 and 772 the argument is filled up to six digits, so 12'003 becomes 012003, and the last
    // field is 0 or 1.
    struct {
        int number;
        const char* code;
        int tag;
        QuestionArguments about;
        const char* message;
    } const cases[] = {
        {32, "", 1, {.m_iSelectArg = 1}, "32|A123456789|01|101"},
        {62, "", 7003, {}, "62|A123456789|03|101"},
        {52, "", 7002, {.m_iSelectArg = 12}, "52|A123456789|2|02|101"},
        {52, "", 7002, {.m_iSelectArg = 13}, "52|A123456789|4|02|101"},
        {51, "", 1, {.m_iSelectArg = 7}, "51|A123456789|3|101"},
        {61, "", 1, {}, "61|A123456789|101"},
        {771, "", 1, {.m_iSelectArg = 123'045}, "77|A123456789|123045|0"},
        {772, "", 1, {.m_iSelectArg = 12'003}, "77|A123456789|012003|1"},
        {999, "B6", 1, {}, "B6|A123456789"},
        {999, "B33", 1, {}, "B3|A123456789|3"},
        {999, "B2", 1, {}, "B2|A123456789"},
        {999, "G5", 1, {}, "G5|A123456789"},
    };
    for (const auto& [number, code, tag, about, message] : cases) {
        SCOPED_TRACE(message);
        stage.tapOn(ask(number, code, tag, about), "ConfirmButton");
        EXPECT_EQ(sent(), message);
        // The question has to close without a notice once its request is out.
        EXPECT_FALSE(isOpen(tag));
        EXPECT_EQ(said(), "");
        forget();
    }
}

// While the question is open, what it is about ends, and the next thing takes its place.
TEST_F(QuestionTest, YesIsForWhatWasAskedAlone) {
    GamePlayerWorkingInfo& work = player.playerWorkingInfo;
    // Returns an action that puts another job into the slot. The slot is caught by reference and
    // the numbers by value, so the table can be written now and still change the live record
    // later.
    const auto next = [](ProductionQueueSlot& job, int number, int count, int seconds) {
        return [=, &job] { job = {number, count, seconds}; };
    };
    const auto nothing = [] {};
    // Keys of the expected texts; the loop turns them into words when it compares.
    const char *isOver = "netretcode_11", *isNearlyOver = "order_nearly_done",
               *isDearer = "price has changed";
    GamePlayerFleet fleet;
    fleet.set_FleetID("1234567890");
    fleet.set_m_iPKType(1);
    // Must come before the next line, which reads the update time as the start of the voyage.
    player.setUpdateTime(clock::now());
    fleet.set_lStartTime(player.m_lUpdateTime);
    fleet.set_m_iSailingTime(300);
    GamePlayerTaskInfo& tasks = player.playerTaskInfo;
    // The first rows for number 51 change one thing at a time: the number to 2, the count to 99,
    // the time to 8'000 seconds. Then an equal job follows after 77 seconds, or nothing but time
    // passes. After 77 seconds the order is over; after 67 it is nearly done, and that too is
    // refused.
    struct {
        int number;
        const char* code;
        int tag;
        QuestionArguments about;
        std::function<void()> meanwhile;
        const char* told;
        // Rows that leave this out take place without any time passing.
        int seconds = 0;  // that pass first
    } const cases[] = {
        {51, "", 7001, {.m_iSelectArg = 11}, next(work.shipLines[0][0], 2, 100, 60), isOver},
        {51, "", 7001, {.m_iSelectArg = 11}, next(work.shipLines[0][0], 1, 99, 60), isOver},
        {51, "", 7001, {.m_iSelectArg = 11}, next(work.shipLines[0][0], 1, 100, 8'000), isOver},
        {51, "", 7001, {.m_iSelectArg = 11}, next(work.shipLines[0][0], 1, 100, 77 + 76), isOver, 77},
        {51, "", 7001, {.m_iSelectArg = 11}, nothing, isOver, 77},  // the server has the next one by now
        {51, "", 7001, {.m_iSelectArg = 11}, nothing, isNearlyOver, 67},
        {52, "", 7002, {.m_iSelectArg = 11}, nothing, isNearlyOver, 67},
        {61, "", 7001, {}, nothing, isNearlyOver, 595},
        {52, "", 7001, {.m_iSelectArg = 11}, next(work.shipLines[0][0], 2, 100, 60), isOver},
        {61, "", 7001, {}, next(work.items[0], 2, 10, 600), isOver},
        {62, "", 7001, {}, next(work.items[0], 0, 0, 0), isOver},
        {41, "", 1, {.m_iSelectArg = 20}, next(work.research[0], 21, 0, 60), isOver},
        {42, "", 1, {.m_iSelectArg = 20}, next(work.research[0], 21, 0, 60), isOver},
        {31, "", 1, {.m_iSelectArg = 1}, next(work.buildings[0], 1, 0, 8'000), isOver},
        {32, "", 1, {.m_iSelectArg = 1}, next(work.buildings[0], 8, 0, 60), isOver},
        {36, "", 1, {}, [&] { work.m_strBuildingSlots = "6"; }, isDearer},
        {999,
         "82",
         1,
         {.m_strFleetId = "1234567890"},
         [&] { player.m_C_PlayerShipInfoPK.fleets()[0].set_m_iPKType(4); },
         "netretcode_35"},
        {999,
         "83",
         1,
         {.m_strFleetId = "1234567890"},
         [&] { player.m_C_PlayerShipInfoPK.deleteOneFleet(1); },
         "haveNoActionFleet"},
        {999, "A1", 1, {.m_iSelectArg = 17}, [&] { tasks.dailyCount = 5; }, "netretcode_25"},
        {999, "B6", 1, {}, [&] { ++player.playerCommanderInfo.energyPurchases; }, isDearer},
        {999, "B6", 1, {}, [&] { player.playerCommanderInfo.energy = 17; }, "netretcode_BZ"},
        {999, "B6", 1, {}, [&] { player.playerCommanderInfo.energy = 20; }, "energy is full"},
        {999, "E6", 1, {}, [&] { player.m_C_PlayerUnionInfo.Exit_The_Union(); }, "netretcode_17"},
        {999,
         "G3",
         1,
         {.m_iArenaArg = 4, .m_strOpponentId = "Bob"},
         [&] { fillArena("3"); },
         "netretcode_G1"},
        {999,
         "F51",
         1,
         {},
         [&] {
             player.m_arrMail = {{"8"}, {"7"}};
         },
         "new mail has come"},
        {999, "G5", 1, {}, nothing, "arena_crews_rested", 600},
    };
    // Each round builds the same world, opens the question, lets time and the change happen, and
    // only then says yes. Nothing may be sent, and the reason has to be told.
    for (const auto& [number, code, tag, about, meanwhile, told, seconds] : cases) {
        SCOPED_TRACE(testing::Message() << number << code << told);
        // Copies the record part alone, to be put back at the end of the round.
        const PlayerRecord before = player;
        // Emptied first, so that the fleet added next is the only one; the rows reach for it as
        // the first.
        player.m_C_PlayerShipInfoPK = {};
        player.m_C_PlayerShipInfoPK.addOneFleet(fleet);
        player.playerCommanderInfo.energyPurchases = 0;
        player.m_C_PlayerUnionInfo.Join_The_Union("0007", "06Sharks");
        tasks.dailySlot = 1;
        // Four of five tasks done: one more is allowed when the question is asked, and none after
        // the row that sets five.
        tasks.dailyMaximum = 5;
        tasks.dailyCount = 4;
        fillArena();
        // The job asked about has number 1, so a replacement with number 2 is another one.
        work.shipLines[0][0].number = 1;
        // The question about mail is asked with "7" on top; its row then puts a new "8" before it.
        player.m_arrMail = {{"7"}};
        // So much that no row can fail for want of crystals and hide the reason it is about.
        setCrystals(1'000'000);
        SelectLayer* dialog = ask(number, code, tag, about);
        // Time passes before the change, so a new job is put in when the old one has run out.
        clock::advance(seconds);
        meanwhile();
        stage.tapOn(dialog, "ConfirmButton");
        EXPECT_EQ(sent(), "");
        // Whether panel, screen or scene says it does not matter here, so only the end of the text
        // is compared.
        EXPECT_THAT(said(), EndsWith(": " + gameText(told)));
        EXPECT_FALSE(isOpen(tag));
        forget();
        // The record put back on the next line belongs to the earlier time, so the clock has to go
        // back with it.
        clock::advance(-seconds);
        static_cast<PlayerRecord&>(player) = before;
    }
}

// While the question is open, a record comes that was long on its way: by the server's clock nothing ends later.
TEST_F(QuestionTest, ALateRecordMakesNoWorkAnotherOne) {
    constexpr int kOnItsWay = 5;  // seconds
    GamePlayerFleet fleet;
    fleet.set_FleetID("1234567890");
    fleet.set_m_iPKType(1);
    // The voyage starts with the record's own time and lasts 300 seconds, so fleet 82 is still at
    // sea when yes is said.
    fleet.set_lStartTime(player.m_lUpdateTime);
    fleet.set_m_iSailingTime(300);
    player.m_C_PlayerShipInfoPK.addOneFleet(fleet);
    setCrystals(1'000'000);
    struct {
        int number;
        const char* code;
        QuestionArguments about;
        const char* sent;
    } const cases[] = {
        {31, "", {.m_iSelectArg = 1}, "31"},
        {41, "", {.m_iSelectArg = 20}, "41"},
        {51, "", {.m_iSelectArg = 11}, "51"},
        {61, "", {}, "61"},
        {999, "82", {.m_strFleetId = "1234567890"}, "82"},
    };
    // The question is open before the record is asked for, so it remembers the end of the job as
    // it was known then.
    for (const auto& [number, code, about, request] : cases) {
        SCOPED_TRACE(request);
        SelectLayer* dialog = ask(number, code, 1, about);
        ASSERT_EQ(facade.UsergetPlayerinfo22(1), kRequestSent);
        // Written before the clock moves. It tells the seconds left as of now but is read five
        // seconds later; counted from its arrival, each end would seem five seconds later and yes
        // would be refused.
        const std::string record = PlayerRecordWriter(player, true).record();
        clock::advance(kOnItsWay);
        ASSERT_EQ(answer(record), "00");
        // Throws away the request for the record, so that the next message read is the answer to
        // the question.
        sent();
        stage.tapOn(dialog, "ConfirmButton");
        EXPECT_THAT(sent(), StartsWith(request));
        EXPECT_EQ(said(), "");
        forget();
    }
}

TEST_F(QuestionTest, YesWaitsForWhatTheGameIsJustAsking) {
    ask(61, "", 7001);
    // The game asks for the record by itself and takes the line, but the player is not yet waiting
    // for anything.
    ASSERT_EQ(facade.UsergetPlayerinfo22(1), kRequestSent);
    EXPECT_THAT(sent(), StartsWith("22|"));
    EXPECT_FALSE(facade.isPlayerWaiting());
    stage.tapOn(panel->childByTag<SelectLayer>(7001), "ConfirmButton");
    // Yes met a busy line: it is neither lost nor refused, and from here on the player counts as
    // waiting.
    EXPECT_TRUE(facade.isPlayerWaiting());
    stage.step(0.3f);
    EXPECT_TRUE(isOpen(7001));
    EXPECT_EQ(sent(), "");
    // Frees the line by hand. The waiting yes must then go out by itself, without a second tap.
    facade.m_bNetBusy = false;
    stage.step(0.2f);
    EXPECT_FALSE(isOpen(7001));
    EXPECT_EQ(sent(), "61|A123456789|101");
}

// Nobody knows what has become of the last order: the next record may tell that the job is another one.
TEST_F(QuestionTest, YesWaitsForAnOrderWhoseAnswerIsLost) {
    // One way the wait can end: the record shows the same job, another job, or does not come at
    // all.
    struct Case {
        const char* name;
        bool comes;  // the record
        int job;
        const char* sent;
        bool staysOpen;
    };
    const PlayerRecord before = player;
    // The job the question is about; adding 1 to it makes another one for the second case.
    const int job = player.playerWorkingInfo.items[0].number;
    for (const Case& test :
         {Case{"it was not carried out", true, job, "61|A123456789|101", false},
          Case{"the job is over", true, job + 1, "", false}, Case{"no record comes", false, job, "", true}}) {
        SCOPED_TRACE(test.name);
        // An order whose answer never comes. After giving up on it, the record the game holds may
        // no longer be true.
        facade.sendRequest("64", {player.m_strPlayerID, "13", "101"});
        EXPECT_TRUE(facade.giveUpWaiting());
        ask(61, "", 7001);
        sent();
        stage.tapOn(panel->childByTag<SelectLayer>(7001), "ConfirmButton");
        EXPECT_TRUE(facade.isPlayerWaiting());
        pass(1);
        // Before yes may act, a fresh record is asked for with 22.
        EXPECT_THAT(sent(), StartsWith("22|"));
        stage.step(0.3f);
        EXPECT_TRUE(isOpen(7001));
        if (test.comes) {
            // Changes a copy and sends that as the server's answer, so the game learns of the
            // other job only through the reply.
            PlayerRecord now = player;
            now.playerWorkingInfo.items[0].number = test.job;
            answer(PlayerRecordWriter(now, true).record(), "00", "22");
        } else {
            lose();
            // The first request for the record was lost, so another one goes out within these ten
            // seconds.
            pass(10);
            EXPECT_THAT(sent(), StartsWith("22|"));
        }
        EXPECT_FALSE(facade.isPlayerWaiting());
        GameSysMsgInfo::sharedGameSysMsgInfo()->cleanGameSysMsgInfo();
        stage.step(0.3f);
        // Without a record nobody can tell whether the job is still the same. The question then
        // stays open and sends nothing, so the player can decide again.
        EXPECT_EQ(isOpen(7001), test.staysOpen);
        EXPECT_EQ(sent(), test.sent);
        forget();
        static_cast<PlayerRecord&>(player) = before;
    }
}

TEST_F(QuestionTest, NoTakesBackAYesThatStillWaits) {
    SelectLayer* dialog = ask(61, "", 7001);
    ASSERT_EQ(facade.UsergetPlayerinfo22(1), kRequestSent);
    EXPECT_THAT(sent(), StartsWith("22|"));
    stage.tapOn(dialog, "ConfirmButton");
    // Yes is already waiting for the line here. No must cancel it, or the order would go out as
    // soon as the line is free.
    stage.tapOn(dialog, "QuitButton");
    facade.m_bNetBusy = false;
    stage.step(0.3f);
    EXPECT_FALSE(isOpen(7001));
    EXPECT_EQ(sent(), "");
}

TEST_F(QuestionTest, ARefusalIsSaidWhereTheQuestionWasAsked) {
    constexpr int kFreePlot = 46;
    player.playerTaskInfo.dailySlot = player.playerTaskInfo.dailyMaximum = 1;
    // 12 * 60 - 60 is 660 seconds, or eleven minutes; with one added for the minute begun, the
    // price is 12 crystals, the number in the text expected for 61.
    player.playerWorkingInfo.items[0] = {1, 1, 12 * 60 - 60 + player.secondsLeft(0)};
    // More than a day allows, so B6 is refused for its count and not for the missing crystals.
    player.playerCommanderInfo.energyPurchases = 99;
    // The expected text begins with the node that must show it: most refusals stay in the panel,
    // while 42 and 62 speak on the screen around it.
    struct {
        int number;
        const char* code;
        const char* server;
        int crystals, errType;
        std::string said;
    } const cases[] = {
        {33, "", "1", 0, 4, "panel: " + gameText("can not delete this build")},
        {32, "", "1", 0, 4, "panel: " + gameText("netretcode_11")},
        {42, "", "1", 0, 41, "screen: " + gameText("netretcode_11")},
        {61, "", "1", 0, 61, "panel: " + gameText("还差%d水晶才能完成这项工作", 12)},
        {62, "", "0", 0, 62, "screen: " + gameText("netretcode_11")},
        {771, "", "0", 0, 4, "panel: " + gameText("ship is out side")},
        {999, "B6", "1", 0, 4, "panel: " + gameText("energy today times limite")},
        {999, "A1", "0", 0, 129, "panel: " + gameText("netretcode_60")},
        {999, "83", "1", 0, 839, "panel: " + gameText("haveNoActionFleet")},
        {999, "B6", "0", 0, 0, ""},  // without a server some say nothing
        {33333, "", "1", 0, 0, ""},
    };
    // One fleet is out, which is the reason 771 gives for refusing.
    player.m_C_PlayerShipInfoPK.m_iFleetCount = 1;
    for (const auto& [number, code, server, crystals, errType, expected] : cases) {
        SCOPED_TRACE(testing::Message() << number << code);
        // "1" is a game with a server and "0" one without, which some questions answer with a text
        // of their own and others with silence.
        facade.m_szServerType = server;
        setCrystals(crystals);
        // What is over already is not even asked about.
        if (auto* dialog = ask(number, code, 1, {.m_iSelectArg = kFreePlot, .m_strFleetId = "0"}))
            stage.tapOn(dialog, "ConfirmButton");
        EXPECT_EQ(said(), expected);
        // The notice hangs on the panel or on the screen around it, so both are tried; with
        // neither, the error type counts as 0.
        const Err1Bar* popup = noticeOn(panel) ? noticeOn(panel) : noticeOn(screen);
        EXPECT_EQ(popup ? popup->errType : 0, errType);
        EXPECT_FALSE(isOpen());
        EXPECT_EQ(sent(), "");
        forget();
    }
}

TEST_F(QuestionTest, WithoutCrystalsItOffersThem) {
    // Removes the other reasons for a refusal, so that the lack of crystals is the one left.
    player.playerCommanderInfo.energyPurchases = 0;
    player.playerTaskInfo.dailySlot = 0;
    player.m_C_PlayerShipInfoPK.m_iFleetCount = 0;
    const std::string some = gameText("pleaseBuyGem");
    // The price is the minutes left plus one: 6 minutes cost 7 crystals and 87 cost 88. Rows with
    // 0 minutes expect the general text without a number.
    struct {
        int number;
        const char* code;
        int minutes;
        std::string question;
    } const cases[] = {
        {31, "", 6, gameText("gemNotEnough", 7)},
        {31, "", 87, gameText("gemNotEnough", 88)},
        {772, "", 0, some},
        {999, "B6", 0, some},
        {999, "A2", 0, some},
    };
    for (const auto& [number, code, minutes, question] : cases) {
        SCOPED_TRACE(question);
        setCrystals(0);
        player.playerWorkingInfo.buildings[0] = {1, 0, minutes * 60};
        SelectLayer* dialog = ask(number, code, 1, {.m_iSelectArg = number == 31 ? 1 : 10'010});
        // The first yes sends nothing. It turns the same dialog into an offer, with a new text,
        // number and caption.
        stage.tapOn(dialog, "ConfirmButton");
        EXPECT_TRUE(isOpen());
        EXPECT_EQ(dialog->notice(), question);
        EXPECT_EQ(dialog->selectNo, SelectLayer::kBuyCrystals);
        EXPECT_EQ(caption(dialog), gameText("buyQueueTitle"));

        // The second yes opens the shop at once, while the dialog is still there and goes within
        // the next half second.
        stage.tapOn(dialog, "ConfirmButton");
        EXPECT_TRUE(scene->getChildByTag(kTagShopCurtain));
        EXPECT_TRUE(isOpen());
        stage.step(0.5f);
        EXPECT_FALSE(isOpen());
        // The shop hangs in the scene, which forget() clears of notices only, so curtain and shop
        // are removed by hand.
        scene->removeChildByTag(kTagShopCurtain);
        scene->removeChildByTag(kTagGemShop);
        forget();
    }
}

TEST_F(QuestionTest, OneMoreBuilderCostsCrystalsOrAVipLevel) {
    // While fewer places are owned than allowed, crystals buy the next: 50 after the second, 600
    // after the sixth. When owned equals allowed, a higher VIP level is offered, and with all
    // seven there is nothing left to buy.
    struct {
        const char* owned;
        int allowed, number;
        std::string question;
        const char* code;
    } const cases[] = {
        {"2", 4, SelectLayer::kBuyPlaceNow, gameText("build_deque_prompt_buy", 50), ""},
        {"6", 7, SelectLayer::kBuyPlaceNow, gameText("build_deque_prompt_buy", 600), ""},
        {"2", 2, SelectLayer::kTransaction, gameText("build_deque_prompt", 1), "ShowVipLayer"},
        {"4", 4, SelectLayer::kTransaction, gameText("build_deque_prompt", 5), "ShowVipLayer"},
        {"7", 7, SelectLayer::kBuyPlace, gameText("buidQueueMax"), ""},
    };
    for (const auto& [owned, allowed, number, question, code] : cases) {
        SCOPED_TRACE(question);
        player.playerWorkingInfo.m_strBuildingSlots = owned;
        player.playerWorkingInfo.m_iMaxBuildingSlots = allowed;
        SelectLayer* dialog = ask(SelectLayer::kBuyPlace);
        // Picks the matching offer from the player's places and changes the dialog's text, number
        // and code to fit.
        dialog->SetVipInfo();
        EXPECT_EQ(dialog->notice(), gameText("deque is full") + "\n" + question);
        EXPECT_EQ(dialog->selectNo, number);
        EXPECT_EQ(dialog->getTransType(), code);
        forget();
    }

    // The VIP level may have been used up meanwhile; and without a server nothing happens.
    player.playerWorkingInfo.m_strBuildingSlots = "3";
    SelectLayer* dialog = ask(SelectLayer::kBuyPlaceNow);
    // On a busy line yes must leave the question as it was.
    facade.m_bNetBusy = true;
    stage.tapOn(dialog, "ConfirmButton");
    EXPECT_EQ(dialog->selectNo, SelectLayer::kBuyPlaceNow);
    // All seven are owned now, and seven is still the limit left by the last row, so the purchase
    // that was offered is no longer possible.
    player.playerWorkingInfo.m_strBuildingSlots = "7";
    stage.tapOn(dialog, "ConfirmButton");
    EXPECT_EQ(dialog->notice(), gameText("chooseType is wrong"));
    EXPECT_EQ(caption(dialog), gameText("needVipCost"));
}

TEST_F(QuestionTest, NoIsNo) {
    // No stands left and yes right of the middle, both 106 below it: (190, 462) and (450, 462).
    const Point yes{320 + 130, 568 - 106}, no{320 - 130, 568 - 106};
    Ref<Below> below = coverWithButton();
    SelectLayer* dialog = ask(999, "G5");
    stage.step(0.5f);
    stage.tap(no);
    // After no, the dialog is still on its way out. It must take this tap without obeying it, and
    // not let it fall to the button below.
    stage.tap(yes);  // a quick second finger
    EXPECT_EQ(sent(), "");
    EXPECT_EQ(below->taps, 0);
    EXPECT_TRUE(isOpen());
    stage.step(0.3f);
    EXPECT_FALSE(isOpen());

    dialog = ask(999, "G5");
    // With this state off, yes closes the question and sends nothing.
    dialog->setActivateNodeState(false);
    stage.tapOn(dialog, "ConfirmButton");
    EXPECT_FALSE(isOpen());
    EXPECT_EQ(sent(), "");

    // A code that nobody knows does nothing at all, so the question stays.
    stage.tapOn(ask(999, "no such code"), "ConfirmButton");
    EXPECT_TRUE(isOpen());
}

// It comes up under a finger that goes on tapping.
TEST_F(QuestionTest, YesIsSaidByAFingerThatHasRested) {
    const Point yes{320 + 130, 568 - 106};
    fillArena();
    stage.tap(yes);
    ask(999, "G5");
    // A whole second passes here, but each tap comes a quarter second after the last. So it is not
    // enough that the dialog has been open for some time.
    for (int hasty = 0; hasty < 4; ++hasty) {
        stage.step(0.25f);
        stage.tap(yes);
        EXPECT_EQ(sent(), "");
    }
    // 0.6 seconds without a tap is rest enough, and the next yes counts.
    stage.step(0.6f);
    stage.tap(yes);
    EXPECT_THAT(sent(), StartsWith("G5"));
}

TEST_F(QuestionTest, TheAgreementWaitsForItsAnswer) {
    // Counts how often the dialog lets the player go on.
    struct Gate : Node, AgreementGate {
        void goOn() override { ++passed; }
        int passed = 0;
    };
    Ref<Gate> gate = engine::create<Gate>();
    scene->addChild(gate);
    SelectLayer* dialog = askQuestion(gate, SelectLayer::kAgreement, gameText("read_agree"));
    EXPECT_EQ(caption(dialog), gameText("agreeTTF"));
    stage.tapOn(dialog, "QuitButton");  // reads it
    EXPECT_EQ(gate->passed, 0);
    // Reading opens the text at the origin, and the gate has not been passed by it.
    EXPECT_EQ(gate->getChildByTag(88888888)->position(), (Point{0, 0}));

    stage.tapOn(askQuestion(gate, SelectLayer::kAgreement, gameText("read_agree")), "ConfirmButton");
    EXPECT_EQ(gate->passed, 1);
    // The consent is also stored, apart from the call to the gate.
    EXPECT_EQ(store::getText("readFlag"), "1");
    stage.step(1);
    // Two questions have been asked here, and neither may be left over.
    for (const Ref<Node>& child : gate->children()) EXPECT_FALSE(dynamic_cast<SelectLayer*>(child.get()));
}

TEST_F(QuestionTest, ListsForgetTheEntryThatIsGone) {
    Ref<Node> list = Node::create();
    panel->addChild(list);
    const std::vector<std::string> one = {"1", "2", "One", "0"}, two = {"3", "4", "Two", "0"};
    player.m_arrBookmark = {one, two};
    // 1'002 stands for the entry that begins with 1 and 2, not for a place in the list.
    SelectLayer* first = ask(100, "", 1, {.m_iSelectArg = 1'002});
    // The wanted entry was first and is now second; deleting by place would remove the wrong one.
    player.m_arrBookmark = {two, one};  // from the server, in another order
    stage.tapOn(first, "ConfirmButton");
    EXPECT_EQ(player.m_arrBookmark, GamePlayerInfo::Rows{two});
    EXPECT_TRUE(facade.m_bCollectListChanged);

    player.m_arrSocial = {{"Ann", "1"}, {"Bob", "1"}};
    SelectLayer* dialog = askQuestion(list, 79, "", {.tag = 1});
    // Names the friend the question is about, which also fills the name into its text; without it
    // the yes below would not know whom to remove.
    dialog->SocialSelect("Ann", 1, 1);
    EXPECT_EQ(dialog->notice(), gameText("Social_Friends_Delete_Text", "Ann"));
    stage.tapOn(dialog, "ConfirmButton");
    EXPECT_EQ(player.m_arrSocial.size(), 1u);

    // For this question the list in the panel is looked for under tag 613.
    list->setTag(613);
    stage.tapOn(ask(999, "F52"), "ConfirmButton");
    EXPECT_EQ(sent(), "F5|A123456789|2|0");
}

TEST_F(QuestionTest, AMembersPopupGoesWithTheQuestion) {
    player.m_C_PlayerUnionInfo.Join_The_Union("0007", "06Sharks");
    SelectLayer* dialog = ask(999, "EA2", 1, {.m_strMemberId = "Ann"});
    // The request will be refused because the line is busy; even so the member's popup, which is
    // the panel here, has to close.
    facade.m_bNetBusy = true;
    log::take();
    stage.tapOn(dialog, "ConfirmButton");
    EXPECT_FALSE(panel->parent());
    EXPECT_THAT(log::take(), Contains("网络繁忙"));
}

TEST_F(QuestionTest, OneQuestionMayLeadToAnother) {
    // Yes to A2c sends nothing by itself but opens the next question, A2b, in the same panel under
    // tag 99.
    stage.tapOn(ask(999, "A2c"), "ConfirmButton");
    EXPECT_FALSE(isOpen());
    auto* second = panel->childByTag<SelectLayer>(99);
    ASSERT_TRUE(second);
    EXPECT_EQ(second->getTransType(), "A2b");
    EXPECT_EQ(second->notice(), gameText("dailyTaskResetRemind", 28));
}

// --- The bars of full screens and the curtain

TEST_F(DialogsTest, TheTitleBarComesChangesAndLeaves) {
    Ref<SubMenuTop> bar = loadLayout<SubMenuTop>("SubMenuTop.ccbi", scene);
    // Joins the text of all labels with bars between them. The title has two, so one title reads
    // "Items|Items|".
    auto title = [&] {
        std::string text;
        for (const Ref<Node>& child : bar->children())
            if (auto* label = dynamic_cast<Label*>(child.get())) text += label->text() + "|";
        return text;
    };
    bar->setTitle("Items");
    bar->setPosition(0, 1136);
    scene->addChild(bar, 1, 19901);
    stage.step(0.5f);
    EXPECT_EQ(bar->position(), (Point{0, 1136}));

    // Only notes the new words; the labels keep the old ones until the change animation has run.
    bar->changeStr("Shop");
    EXPECT_EQ(title(), "Items|Items|");
    bar->runCCBAnimationWithAniKey("changeLayerAni", "G9");
    stage.step(0.5f);
    EXPECT_EQ(title(), "Shop|Shop|");

    const float height = bar->size().height;
    bar->HideTop(false);
    stage.step(0.3f);
    // Hidden means moved up by its own height and 150 more, so nothing of it hangs into the view.
    EXPECT_EQ(bar->position().y, 1136 + height + 150);
    // Brought back first, so that leaving starts from the ordinary place.
    bar->HideTop(true);
    stage.step(0.1f);
    bar->RemoveAndClearTop();
    // It leaves with a short movement: still there after 0.05 seconds, gone after 0.15.
    stage.step(0.05f);
    EXPECT_TRUE(bar->parent());
    stage.step(0.1f);
    EXPECT_FALSE(bar->parent());
}

TEST_F(DialogsTest, TheOtherPartsOfAScreensFrameLeaveToo) {
    Ref<SubMenuBottom> bar = loadLayout<SubMenuBottom>("SubMenuBottom.ccbi", scene);
    Ref<SubMenuBG> picture = loadLayout<SubMenuBG>("SubMenuBG.ccbi", scene);
    scene->addChild(bar);
    scene->addChild(picture);
    stage.step(0.5f);
    EXPECT_EQ(bar->position(), (Point{0, 0}));
    bar->HideTop(false);
    stage.step(0.3f);
    // The lower bar hides downwards, by its height and 100 more.
    EXPECT_EQ(bar->position().y, -bar->size().height - 100);
    bar->RemoveAndClearBottom();
    picture->RemoveAndClearBg();
    // Unlike hiding, leaving takes both parts out of the scene.
    stage.step(0.2f);
    EXPECT_FALSE(bar->parent());
    EXPECT_FALSE(picture->parent());
}

TEST_F(DialogsTest, AScreenBringsItsFrameAndLeavesWithIt) {
    struct Page : Node {
        void clear() { removeFromParent(); }
    };
    Ref<Page> page = engine::create<Page>();
    scene->addChild(page);
    addScreenFrame(page, "Ranking");
    // A second call must not add a second frame: three children, not six.
    addScreenFrame(page, "Ranking");
    EXPECT_EQ(page->children().size(), 3u);
    const Node* cover = page->getChildByTag(29902);
    EXPECT_EQ(cover->opacity(), 255);
    stage.step(0.5f);
    // The cover starts opaque and fades within half a second, but stays in the tree.
    EXPECT_EQ(cover->opacity(), 0);
    // The page's own clear() is called only after the frame has had time to move out, so the page
    // must still exist at 0.05 seconds.
    closeScreen(page.get(), &Page::clear);
    stage.step(0.05f);
    EXPECT_TRUE(page->parent());
    // The title is already on its way up past the edge at 1136.
    EXPECT_GT(page->getChildByTag(29900)->position().y, 1136);
    stage.step(0.1f);
    EXPECT_FALSE(page->parent());
}

TEST_F(DialogsTest, TheCurtainOpensBeforeItsPanelTakesTaps) {
    Ref<Below> panelButton = coverWithButton();
    // Lifted into the curtain's range, so that it stands for a button on the panel the curtain
    // opens for.
    panelButton->setZOrder(64);
    panelButton->setTouchPriority(-9);  // as the panels' buttons do
    SubSecondStage* curtain = openCurtain(scene, scene, 340);
    std::vector<float> before, after;
    // Noted before any time passes; what counts below is how far each part has moved.
    for (const Ref<Node>& part : curtain->children()) before.push_back(part->position().y);
    // The curtain is still closed, so this tap must not reach the button.
    stage.tap({320, 568});
    EXPECT_EQ(panelButton->taps, 0);
    stage.step(0.5f);
    for (const Ref<Node>& part : curtain->children()) {
        // The size of the second list is the index of the part in hand, because it is read before
        // the new value is added.
        after.push_back(part->position().y - before[after.size()]);
        EXPECT_TRUE(part->isVisible());
    }
    // The cover, the shutters, and their lights, which had moved at once.
    EXPECT_THAT(after, ElementsAre(0, 340, -340, 0, 0));
    // Open now, the curtain lets the same tap through.
    stage.tap({320, 568});
    EXPECT_EQ(panelButton->taps, 1);
}

}  // namespace
