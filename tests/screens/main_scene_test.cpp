/*
 * Drives the whole main scene as a player and a server would: it loads the real layout, taps the
 * window, posts replies, errors and notices through the notification centre, and then reads the
 * node tree, the texts shown and the requests sent. The fixture fills the shared player and facade
 * before it opens the scene, because the scene draws itself from them. A typical test changes the
 * player's record, posts the reply that would have brought that change and looks at what is drawn.
 * Time moves only where a test steps the stage, so waits, animations and locks are checked at
 * chosen moments. Rows of a case table mostly run in one scene, so a row may start from what the
 * row before has left.
 */
#include <gmock/gmock.h>

#include <functional>

#include "engine/base/Log.h"
#include "game/GameCCBI/GameCCBIHelper.h"
#include "game/GameFightShow/FightHost.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameElementNode.h"
#include "game/GameplayerOne/GamePlayerBuildingOne.h"
#include "game/UI/Main/CharacterBar.h"
#include "game/UI/Main/IslandMap.h"
#include "game/UI/Main/MainMap.h"
#include "game/UI/Main/MainMapLayer_all.h"
#include "game/UI/Main/Menu0Bar.h"
#include "game/UI/Main/MenuBar.h"
#include "game/UI/Main/PromptLayer.h"
#include "game/UI/Production/BuildingLayer.h"
#include "game/UI/Shared/BuildingScreen.h"
#include "game/UI/Shared/Cards.h"
#include "game/UI/Shared/Err1Bar.h"
#include "game/UI/Shared/ReplyListener.h"
#include "game/UI/Shared/ScreenFrame.h"
#include "game/UI/Shared/ScreenRow.h"
#include "game/UI/Shared/SelectLayer.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/core/GameLockNotifyPool.h"
#include "game/core/GameQenHelper.h"
#include "game/launch/GameCCBIConfig.h"
#include "localserver/PlayerRecordWriter.h"
#include "tests/support/SamplePlayer.h"
#include "tests/support/SentMessages.h"

using testing::HasSubstr;
using testing::StartsWith;

namespace {

// What popup() and stripText() return when there is nothing to read, so that a missing notice can
// be compared like any text and stays distinct from a notice whose text is empty.
constexpr const char* kNothing = "nothing";
constexpr int kSettings = 600, kLastPlot = GamePlayerBuildingInfo::kBuildings;
constexpr Color kWhite{255, 255, 255}, kOrange{255, 155, 0}, kRed{255, 0, 0};

// Searches depth first below the node, not the node itself, for a label with exactly this text
// that is shown. A hidden label of the same text does not end the search, which matters where old
// and new parts exist side by side. Use findWords for a part of a text or for what is hidden.
const Label* findLabel(const Node* node, std::string_view text) {
    for (const Ref<Node>& child : node->children()) {
        auto* label = dynamic_cast<Label*>(child.get());
        if (label && label->text() == text && label->isShown()) return label;
        if (const Label* found = findLabel(child, text)) return found;
    }
    return nullptr;
}

// Behind another screen too.
bool findWords(const Node* node, std::string_view text) {
    // Unlike findLabel, this looks at the node itself too, accepts a part of the text and does not
    // ask whether the label is shown.
    if (auto* label = dynamic_cast<const Label*>(node);
        label && label->text().find(text) != std::string::npos)
        return true;
    return std::any_of(node->children().begin(), node->children().end(),
                       [&](const Ref<Node>& child) { return findWords(child, text); });
}

// Matches a part of any line that log::take() returns. Tests take the log once beforehand, as
// openGame() does at its end, so that lines from the preparation do not count.
bool logged(std::string_view text) {
    bool found = false;
    for (const std::string& line : log::take()) found |= line.find(text) != std::string::npos;
    return found;
}

// Stands for the screen of a building.
struct FakeScreen : Node, BuildingScreen {
    static Ref<FakeScreen> create() { return engine::create<FakeScreen>(); }
    // Counting instead of drawing lets a test tell a screen that was refreshed from one that was
    // left alone.
    void BuildRefresh() override { ++refreshes; }
    int refreshes = 0;
};

// The game scene of a grown player, with the real layouts.
class MainSceneTest : public SentMessagesTest {
protected:
    // The order matters: texts, guide step and player must be in place before openGame(), which
    // builds the scene from them. The message buffer is emptied because its content is told on
    // entering and would occupy the notice strip in each test. The player's number is the one that
    // the payment reply "9B" names later.
    MainSceneTest() {
        GameCCBIConfig::sharedGameCCBIConfig()->setCCBIConfig();
        facade.ServerchangeDefTextList(3);
        facade.m_iGuideStep = 50;  // neither the intro nor the news
        // The cast assigns only the PlayerRecord part and leaves the other members of the shared
        // player as they are.
        static_cast<PlayerRecord&>(player) = grownPlayer();
        player.m_strPlayerID = "A123456789";
        player.m_strMsgBuffer.clear();
        player.m_lParseTime = clock::now();
        setLevels({});
        openGame();
    }

    // May be called again inside a test to enter the scene with a changed player; game then points
    // to the new scene. The assertion only leaves this function. When the constructor calls it, a
    // failure keeps the test body from running, but after a call from a test body the body would
    // go on.
    void openGame() {
        auto next = Scene::create();
        Ref<Node> root = loadLayout("MainMapLayer_all.ccbi", next);
        next->addChild(root, 1);
        stage.run(next);
        game = dynamic_cast<MainMapLayer_all*>(root.get());
        ASSERT_TRUE(game);
        // What the opening itself has sent and logged is dropped here, so tests see only what they
        // cause.
        free();
        log::take();
    }

    // Every building has level 3 and every plot its factory, but for these.
    struct Level {
        // The type counts for plots: level 0 with type 0 is an empty plot, while level 0 with the
        // default type 1 is a factory that is not built yet.
        int building, level, type = 1;
    };
    // Sets all buildings anew with each call, so an exception from an earlier call is gone unless
    // it is named again. The exceptions come last and therefore win over the general level 3.
    void setLevels(std::initializer_list<Level> others) {
        GamePlayerBuildingInfo& buildings = player.playerBuildingInfo;
        auto set = [&](const Level& one) {
            buildings.resetBuildingLevel(one.building);
            buildings.setLevel(one.building, one.level);
            buildings.setBuildingType(one.building, one.type);
        };
        // From 16 on the types run 1, 2, 3, 1 and so on: plot 16 gives 0 % 3 + 1 = 1, plot 18
        // gives 3 and plot 20 gives 4 % 3 + 1 = 2. Below 16 the remainder can be negative, so the
        // type there means nothing.
        for (int number = 1; number <= kLastPlot; ++number) set({number, 3, (number - 16) % 3 + 1});
        for (const Level& other : others) set(other);
    }
    // Leaves exactly one construction job, in the first slot. Tests pass building 0 for no
    // construction at all.
    void setJob(int building, int seconds = 100) {
        player.playerWorkingInfo.buildings = {};
        player.playerWorkingInfo.buildings[0] = {building, 0, seconds};
    }

    void post(const char* name, Payload payload) {
        NotificationCentre::sharedNotificationCentre()->postNotification(name, payload);
    }
    // The body is handed over under two keys, since the scene's handlers may read either of them;
    // data travels separately as retData.
    void reply(const char* id, const char* body = "", const char* data = "") {
        post(notification::mainReply, Dict{{"_Net_TransType", id},
                                           {"_Net_Ret_BodyContent", body},
                                           {"retData", data},
                                           {"_RetStr", body}});
    }
    // Carries no request that was asked. Where a test needs the arguments of the refused request
    // or a network failure, it posts requestError() instead.
    void error(const char* id, const char* code, const char* data = "") {
        post(notification::mainError,
             Dict{{"_Net_TransType", id}, {"_Net_RetCode", code}, {"retData", data}});
    }
    // Imitates how a real building screen opens: the building is chosen in the shared object
    // first, the screen gets the tag of its number, and then the views behind are hidden. Hiding
    // takes both calls, because kMapHideAll changes nothing while the show state is true. The
    // returned reference keeps the screen alive after the scene has removed it, so tests can still
    // ask for its parent and its refreshes.
    Ref<FakeScreen> openBuilding(int number) {
        GamePlayerBuildingOne::sharedGamePlayerBuildingOne()->getOneBuildingInfobyNumber(number);
        auto screen = FakeScreen::create();
        game->addChild(screen, 4, kTagBuildingScreen + number);
        game->SetShowState(false);
        game->MainMapRefresh(kMapHideAll);
        return screen;
    }

    Node* child(int tag) { return game->getChildByTag(tag); }
    GameElementNode* building(int number) {
        return game->portMap()->childByTag<GameElementNode>(MainMap::kTagBuilding + number);
    }
    // Null for a number without a plot, such as 45.
    GameElementNode* plot(int number) {
        return game->planetMap()->childByTag<GameElementNode>(IslandMap::kTagPlot + number);
    }
    // Reads the text of the popup with this tag. Error popups, general notices and the one of the
    // lock's timeout have different tags, so a test must ask for the right one.
    std::string popup(int tag) {
        auto* notice = game->childByTag<Err1Bar>(tag);
        return notice ? notice->notice() : kNothing;
    }
    // The notice strip: its text, and how it is drawn.
    const Label* strip() {
        // The layer stays in the tree between notices and is merely invisible then, so visibility
        // decides whether a notice is showing. The first label among its children carries the
        // text.
        Node* layer = child(kTagPromptHolder)->getChildByTag(kTagPromptLayer);
        if (!layer->isVisible()) return nullptr;
        for (const Ref<Node>& part : layer->children())
            if (auto* label = dynamic_cast<Label*>(part.get())) return label;
        return nullptr;
    }
    std::string stripText() { return strip() ? strip()->text() : kNothing; }

    // Not owned: the running scene holds it. A test that makes the scene go away must keep a
    // reference of its own.
    MainMapLayer_all* game = nullptr;
};

// --- Views

TEST_F(MainSceneTest, EachViewShowsItsParts) {
    // Plain nodes take the places of the world and campaign maps, because every row of the table
    // asks for their visibility and touch state.
    game->addChild(Node::create(), 2, kTagWorldMap);
    game->addChild(Node::create(), 12, kTagStageMap);
    // Which of port, planet, world, campaign, coordinates, shortcuts, bars, top bar and the campaign's close
    // button show; those that one touches take touches exactly while they show.
    const struct {
        int number;
        // Passed inverted to SetShowState(): covered means that a screen lies over the scene. The
        // fourth row shows that kMapHideAll without a cover leaves the world as it was; the sixth
        // hides everything because both conditions hold.
        bool covered;
        // One letter for each part that shows and a dot for each that does not. The rows build on
        // each other: the planet has no X in the first row but keeps it in the ninth, since the
        // campaign was opened in between.
        const char* shown;
    } cases[] = {
        {kMapPlanet, false, ".P...SBT."},  {kMapPort, false, "H....SBT."},   {kMapWorld, false, "..W.CSB.."},
        {kMapHideAll, false, "..W.CSB.."}, {kMapNone, true, "..W.CSB.."},    {kMapHideAll, true, "........."},
        {kMapPort, true, "H....SBT."},     {kMapStage, false, "...G....X"},  {kMapPlanet, false, ".P...SBTX"},
        {kMapStage, false, "...G....X"},   {kMapHideAll, true, "........."}, {77, true, "H....SBT."},
    };
    for (const auto& view : cases) {
        game->SetShowState(!view.covered);
        game->MainMapRefresh(view.number);
        // The order must match the letters "HPWGCSBTX" below, and the four maps must stay first,
        // because only the first four are checked for touches.
        Node* parts[] = {child(kTagPortZoom), child(kTagPlanetZoom),  child(kTagWorldMap),
                         child(kTagStageMap), child(kTagCoordHolder), child(kTagShortcutHolder),
                         child(kTagBarLayer), game->characterBar(),   child(kTagStageClose)};
        std::string shown;
        for (int i = 0; i < 9; ++i) shown += parts[i]->isShown() ? "HPWGCSBTX"[i] : '.';
        for (int i = 0; i < 4; ++i)
            EXPECT_EQ(parts[i]->isTouchEnabled(), parts[i]->isVisible()) << view.number << " part " << i;
        EXPECT_EQ(shown, view.shown) << "view " << view.number;
    }
}

// Redrawing is put off while a view is hidden. The reply comes with everything covered, so the
// labels must still be old afterwards and change only when their view returns.
TEST_F(MainSceneTest, WhatChangesOutOfSightShowsWithItsView) {
    game->SetShowState(false);
    game->MainMapRefresh(kMapHideAll);
    setLevels({{3, 17}, {16, 9}});
    player.playerShipInfo.setShipQuantity(1, 77);
    // The sixth amount is the one looked for in the top bar: 4321 is written there as 4.32K.
    player.playerResourcesInfo.amounts = {1, 2, 3, 4, 5, 4321};
    reply("34");
    EXPECT_NE(building(3)->levelLabel->text(), "17");
    EXPECT_FALSE(findLabel(game->characterBar(), "4.32K"));

    game->MainMapRefresh(kMapRestore);
    EXPECT_EQ(building(3)->levelLabel->text(), "17");
    EXPECT_TRUE(findLabel(game->portMap(), "77"));
    EXPECT_TRUE(findLabel(game->characterBar(), "4.32K"));
    // kMapRestore brought back the port alone, so the planet still has its old label until it is
    // shown itself. Plots write their level with two digits, hence "09".
    EXPECT_NE(plot(16)->levelLabel->text(), "09");
    game->MainMapRefresh(kMapPlanet);
    EXPECT_EQ(plot(16)->levelLabel->text(), "09");
}

// The refusal brings the whole player's record, and so may the reply of any other system.
TEST_F(MainSceneTest, TheMapsFollowWhateverHasChangedThem) {
    setLevels({{3, 17}});
    openBuilding(3);
    error("31", "06");
    game->MainMapRefresh(kMapRestore);
    EXPECT_EQ(building(3)->levelLabel->text(), "17");
    // Each turn raises the level by one, 18 to 21, so a reply that redraws nothing cannot pass on
    // the label left by the turn before.
    for (const char* id : {"E5", "E6", "EB", "EF"}) {
        const int level = player.playerBuildingInfo.levelOf(3) + 1;
        setLevels({{3, level}});
        reply(id);
        EXPECT_EQ(building(3)->levelLabel->text(), std::to_string(level)) << id;
    }
    // Only the number of ships differs now, not a building, and the port must still be redrawn.
    player.playerShipInfo.setShipQuantity(1, 77);
    reply("A1");
    EXPECT_TRUE(findLabel(game->portMap(), "77"));
}

// The button leads round from port to planet to world and back to the port. The fourth tap goes to
// the planet again for the city button, which leads to the port directly.
TEST_F(MainSceneTest, TheViewButtonAndTheCityLeadAround) {
    const Point button{55, 75};
    stage.tap(button);
    EXPECT_TRUE(game->isPlanetVisible());
    stage.tap(button);
    EXPECT_TRUE(child(kTagWorldMap)->isVisible());
    stage.tap(button);
    EXPECT_TRUE(game->isPortVisible());
    stage.tap(button);
    auto* planet = dynamic_cast<GameZoomLayer2*>(child(kTagPlanetZoom));
    // The map is scrolled before the city's centre is taken, because that centre is a position in
    // the window and moves with the map.
    planet->setContentOffsetPos({300, 700});
    stage.tap(centreOf(planet->content()->getChildByTag(kTagCityButton)));
    EXPECT_TRUE(game->isPortVisible());
    EXPECT_EQ(game->m_iMainMapNo, kMapPort);

    // With the scene covered while the campaign is the current view, the button only uncovers it
    // and does not turn to the next view.
    game->m_iMainMapNo = kMapStage;
    game->SetShowState(false);
    stage.tap(button);
    EXPECT_EQ(game->m_iMainMapNo, kMapStage);
    EXPECT_TRUE(game->m_bShowState);
}

// A building of the port lies where the city was.
TEST_F(MainSceneTest, ADoubleTapOnTheCityEntersNoBuilding) {
    auto* planet = dynamic_cast<GameZoomLayer2*>(child(kTagPlanetZoom));
    auto* port = dynamic_cast<GameZoomLayer2*>(child(kTagPortZoom));
    game->MainMapRefresh(kMapPlanet);
    planet->setContentOffsetPos({300, 700});
    const Point city = centreOf(planet->content()->getChildByTag(kTagCityButton));
    // Lays the button of building 3 exactly under the city: the offset grows by the distance
    // between the two centres. If the city is at (300, 600) and the building at (250, 640), the
    // port moves by (50, -40).
    port->setContentOffsetPos(port->getContentOffsetPos() + city - centreOf(building(3)->tapButton()));
    stage.tap(city);
    ASSERT_TRUE(game->isPortVisible());
    stage.tap(city);
    EXPECT_FALSE(child(kTagBuildingScreen + 3));
    // A short wait separates two intended taps from one double tap; after it, the same spot does
    // open the building.
    stage.step(0.4f);
    stage.tap(city);
    EXPECT_TRUE(child(kTagBuildingScreen + 3));
}

// A finger may stray 11 units and still counts as a tap; at 11.5 the stage has been moved.
TEST_F(MainSceneTest, AFingerThatStraysInTheCampaignTapsNothing) {
    game->m_iMainMapNo = kMapStage;
    for (auto [way, moved] : {std::pair{11.0f, false}, {11.5f, true}}) {
        stage.press({300, 500});
        stage.move({300 + way, 500});
        EXPECT_EQ(game->m_bStageMoved, moved) << way;
        stage.release();
    }
}

// --- Locks and frames

TEST_F(MainSceneTest, AWaitLockKeepsFingersOffWhatShows) {
    // One digit each for port, planet, menu bar and the menu's scroll part. The free state is
    // "1011", because the port is the current view and the hidden planet takes no touches.
    auto touches = [&] {
        std::string on;
        for (Node* node : {child(kTagPortZoom), child(kTagPlanetZoom), static_cast<Node*>(game->menuBar()),
                           game->menuBar()->getChildByTag(kTagMenuScroll)})
            on += node->isTouchEnabled() ? '1' : '0';
        return on;
    };
    // Both commands set the same lock, and locks do not add up: a second "1" keeps the existing
    // node, and a single "0" takes it away.
    for (const char* command : {"1", "2"}) {
        post(notification::mainLock, command);
        // Held by reference so that the address stays in use; otherwise a new lock could be
        // created at the same place and look like the old one.
        Ref<Node> lock = child(kLockTagNet);
        ASSERT_TRUE(lock) << command;
        EXPECT_EQ(touches(), "0000");
        post(notification::mainLock, "1");
        EXPECT_EQ(child(kLockTagNet), lock.get()) << "one is enough";
        post(notification::mainLock, "CZUNLOCK");
        EXPECT_EQ(child(kLockTagNet), lock.get()) << "of another kind";
        post(notification::mainLock, "0");
        EXPECT_FALSE(child(kLockTagNet));
        EXPECT_EQ(touches(), "1011") << "the island stays off";
    }
    post(notification::mainLock, "1");
    // The lock gives up by itself after about 20 seconds, tells the player so under a popup tag of
    // its own and hands the touches back to the parts that had them.
    stage.step(20.1f);
    EXPECT_FALSE(child(kLockTagNet)) << "no reply comes any more";
    EXPECT_EQ(popup(999), gameText("net is wrong"));
    EXPECT_EQ(touches(), "1011");
}

// A lock concerns fingers that come down while it is there. A drag that has begun before goes on
// through locking and unlocking, while one begun under the lock moves nothing.
TEST_F(MainSceneTest, AMapFollowsItsFingerThroughAWaitLock) {
    auto* map = game->childByTag<GameZoomLayer2>(kTagPortZoom);
    auto follows = [&](Point where) {
        const Point before = map->getContentOffsetPos();
        stage.move(where);
        return map->getContentOffsetPos() != before;
    };
    stage.press({300, 700});
    post(notification::mainLock, "1");
    EXPECT_TRUE(follows({280, 700}));
    post(notification::mainLock, "0");
    EXPECT_TRUE(follows({260, 700}));
    post(notification::mainLock, "1");
    stage.release();
    stage.press({300, 700});
    EXPECT_FALSE(follows({280, 700})) << "a finger that comes later";
    post(notification::mainLock, "0");
    // The finger that was pressed under the lock must be lifted first; the check after it uses a
    // fresh one.
    stage.release();
    stage.press({300, 700});
    EXPECT_TRUE(follows({280, 700}));
    stage.release();
}

// Two pages in one screen write down what they hear. The screen is invisible, so this also shows
// that listeners are reached while hidden.
TEST_F(MainSceneTest, OpenScreensHearOfReplies) {
    struct Page : Node, ReplyListener {
        void replyArrived(const ServerReply& reply) override {
            heard += reply.id + reply.text;
            // Removes the whole screen, and the second page with it, in the middle of telling the
            // listeners. The second must then not hear this reply, and the telling must survive
            // the change of the tree.
            if (reply.id == "F5") parent()->removeFromParent();
        }
        void requestRefused(const ServerReply& reply) override {
            heard += reply.id + "?" + std::to_string(reply.asked.m_iTransArg1) + reply.code;
            // Listeners are told of a refusal before the error popup exists; right after the post
            // it is there.
            EXPECT_FALSE(parent()->parent()->getChildByTag(kTagErrNotice)) << "the player reads it later";
        }
        std::string heard;
    };
    Ref<Node> screen = Node::create();
    // References of the test keep both pages alive after their screen has gone, so that their
    // records can be read at the end.
    Ref<Page> first = engine::create<Page>(), second = engine::create<Page>();
    screen->addChild(first);
    screen->addChild(second);
    screen->setVisible(false);
    game->addChild(screen);
    reply("F2", "", "35");
    // The listener gets the original request back: the kept argument 7 and the code 17 are written
    // as "F3?717".
    post(notification::mainError, requestError("F3", "17", RequestArguments().keeping(7)));
    EXPECT_TRUE(child(kTagErrNotice));
    reply("F5");
    reply("F2");
    // Built from the id F2 with its data 35, the refusal F3?717 and F5. The last F2 is missing
    // from both, since the screen has already gone.
    EXPECT_EQ(first->heard, "F235F3?717F5");
    EXPECT_EQ(second->heard, "F235F3?717");  // its screen had gone
}

// The list of technologies is made anew with each record, also with that of a refusal.
TEST_F(MainSceneTest, ATapOutlivesTheRecordThatComesUnderTheFinger) {
    game->portMap()->getBuildInfo(GamePlayerBuildingInfo::kResearchCentre);
    auto* screen =
        game->childByTag<BuildingLayer>(kTagBuildingScreen + GamePlayerBuildingInfo::kResearchCentre);
    ASSERT_TRUE(screen);
    screen->showPage(2);
    stage.step(1);
    // Looks the row up anew at each use. A row kept from before the answer would belong to the old
    // list.
    const auto row = [&] {  // the first that is not researched
        const auto rows = screen->childByTag<RowList>(BuildingLayer::kTagSecondPage)->rows<UnfoldingRow>();
        return *std::find_if(rows.begin(), rows.end(),
                             [](const auto& row) { return Control::byTapName(*row, "Boxlist"); });
    };
    for (const auto& [id, code] : {std::pair("22", "00"), {"30", "01"}}) {
        SCOPED_TRACE(id);
        // Noted before the finger goes down, because a tap toggles the row; the check is that it
        // has changed, whichever way it stood.
        const bool wasOpen = row()->isOpen();
        PlayerRecord now = player;
        // Seven more diamonds mark the new record, so the last amount proves that the answer was
        // really taken over while the finger was down.
        now.playerResourcesInfo.addDiamond(7);
        now.m_lUpdateTime = clock::now();
        stage.press(centreOf(Control::byTapName(*row(), "Boxlist")));
        answer(PlayerRecordWriter(now, true).record(), code, id);
        stage.step(1);
        stage.release();
        stage.step(1);
        EXPECT_NE(row()->isOpen(), wasOpen);
        EXPECT_EQ(player.playerResourcesInfo.amounts.back(), now.playerResourcesInfo.amounts.back());
        // Takes away the popup that the refusal "30" with code "01" leaves.
        game->removeChildByTag(kTagErrNotice);
    }
}

// Whatever brings the record: a job that is over, the record alone, a refusal.
TEST_F(MainSceneTest, OpenScreensShowWhatHasChanged) {
    struct Case {
        const char *id, *code;
    };
    // The same change must reach the screens through three ways: a finished job, the plain record
    // and a refusal with code "11", which brings the record as well.
    for (const auto& [id, code] : {Case{"34", "00"}, Case{"22", "00"}, Case{"31", "11"}}) {
        SCOPED_TRACE(id);
        PlayerRecord now = player;
        now.playerBuildingInfo.setLevel(GamePlayerBuildingInfo::kCommandCentre, 36);
        now.playerTaskInfo.cleanSharedTaskInfo();
        now.playerTaskInfo.limit = 9999;
        for (int line : GamePlayerTaskInfo::kLines) now.playerTaskInfo.line(line)->step = 39;
        now.playerPropInfo.setPropQuantity_By_PropID(2022, 15);
        now.m_strMsgBuffer.clear();
        now.m_lUpdateTime = clock::now();
        // This first answer sets the starting values 36 and 15 before the screens are built. The
        // later 37 and 16 can then only come from the second answer.
        answer(PlayerRecordWriter(now, true).record(), "00", "22");
        Node* tasks = openScreen("TaskLayer");
        Node* bag = openScreen("PropsSceneLayer");
        stage.step(1);
        ASSERT_TRUE(findWords(tasks, "Level now: 36"));
        ASSERT_TRUE(findWords(bag, "Owned: 15"));

        now.playerBuildingInfo.setLevel(GamePlayerBuildingInfo::kCommandCentre, 37);
        now.playerPropInfo.setPropQuantity_By_PropID(2022, 16);
        answer(PlayerRecordWriter(now, true).record(), code, id);
        // The task screen lies behind the bag here, and both must follow. findWords is used
        // because it does not ask whether a label shows.
        EXPECT_TRUE(findWords(tasks, "Level now: 37"));
        EXPECT_TRUE(findWords(bag, "Owned: 16"));
        // The screen in front leaves first, so the next case starts from the bare scene.
        game->leaveScreen(bag);
        game->leaveScreen(tasks);
        stage.step(1);
    }
}

TEST_F(MainSceneTest, WhatComesIsShown) {
    const struct {
        const char *id, *body;
        std::vector<std::string> shown;
    } cases[] = {
        {"B4", "", {"Reputation ×600"}},  // the twelfth rank's pay
        {"C3", "99990100", {"Here is your gift!\nIt is all on your island now.\nRewards", "Crystals"}},
        {"C7", "0202100005", {gameText("netretcode_CM"), "Medal"}},
    };
    // The popups are not closed between the cases, so the words of each case have to differ from
    // those of the others.
    for (const auto& [id, body, shown] : cases) {
        reply(id, body);
        for (const std::string& words : shown) EXPECT_TRUE(findWords(game, words)) << id << ' ' << words;
    }
}

// An answer to a request ends the wait, while news that the server sends unasked must not, since
// the player's own request may still be under way. The body "0|0" is the same for all.
TEST_F(MainSceneTest, RepliesTakeTheWaitLockAwayButPushesDoNot) {
    for (auto [id, unlocks] : {std::pair{"30", true},
                               {"26", true},
                               {"97", true},
                               {"9B", true},
                               {"96", false},
                               {"92", false},
                               {"99", false},
                               {"888", false}}) {
        post(notification::mainLock, "1");
        reply(id, "0|0");
        // Runs the pool of lock messages by hand, so that an unlock waiting in it takes effect now
        // and not at some later frame.
        GameLockNotifyPool::sharedGameLockNotifyPool()->msgSendscheduleUpdate(0);
        EXPECT_EQ(child(kLockTagNet) == nullptr, unlocks) << id;
        // Clears the lock that a push has left, so the next case starts without one.
        post(notification::mainLock, "0");
    }
}

// A background request is under way when the player sends his own. The first answer belongs to the
// background and must neither take the player's lock away nor show an error, even with the failing
// result "03". Only the second answer ends the wait.
TEST_F(MainSceneTest, TheWaitLockStaysForTheRequestThatFollows) {
    for (const char* result : {"00", "03"}) {
        free();
        facade.inBackground([&] { return facade.sendRequest("80", {}); });  // an empty list cannot be read
        EXPECT_EQ(facade.sendRequest("C9", {}), kRequestSent);
        answer("", result);
        GameLockNotifyPool::sharedGameLockNotifyPool()->msgSendscheduleUpdate(0);
        EXPECT_TRUE(child(kLockTagNet)) << result;
        EXPECT_EQ(popup(kTagErrNotice), kNothing) << "the player has asked for nothing yet";
        answer("", result);
        GameLockNotifyPool::sharedGameLockNotifyPool()->msgSendscheduleUpdate(0);
        EXPECT_FALSE(child(kLockTagNet)) << result;
    }
}

TEST_F(MainSceneTest, FramesStandAloneAndCloseTogether) {
    // The five frames exist side by side, but a kind that is already open is not opened again, so
    // "Second" is never seen.
    game->AddTopButtomBgNode1("First", 16, 16, 13, 15);
    game->AddTopButtomBgNode1("Second", 16, 16, 13, 15);
    game->AddTopButtomBgNode3("Third", 26, 26, 23, 25);
    game->AddTopButtomBgNode4("Fourth", 41, 41, 0, 40);
    game->AddTopButtomBgNode5("Fifth", 51, 51, 0, 50);
    stage.step(0.5f);
    for (const char* title : {"First", "Third", "Fourth", "Fifth"})
        EXPECT_TRUE(findLabel(game, title)) << title;
    EXPECT_FALSE(findLabel(game, "Second"));
    EXPECT_FALSE(child(19600)) << "frame 4 has no background";

    // Closes the first frame alone; the call with 7 further down closes all that are left.
    game->removeTop(1);
    stage.step(0.2f);
    EXPECT_FALSE(findLabel(game, "First"));
    EXPECT_TRUE(findLabel(game, "Third"));
    game->removeTop(7);
    stage.step(0.3f);
    // Each frame has its own range of tags, 100 below the last, with four parts counted from its
    // start. The fourth frame therefore begins at 19600, the tag of the background checked above.
    for (int frame : {19900, 19800, 19700, 19600, 19500})
        for (int part = 0; part < 4; ++part) EXPECT_FALSE(child(frame + part)) << frame + part;
}

TEST_F(MainSceneTest, TitleBarsComeInFromAbove) {
    for (const char* layout : {"EmailLayer", "AnnouncementLayer"}) {
        Node* bar = openScreen(layout)->getChildByTag(ScreenFrame{}.titleTag);
        // 1136 is the upper edge of the window. The bar starts wholly above it and, after half a
        // second, its own upper edge lies exactly there.
        EXPECT_GE(bar->boundingBox().bottom(), 1136) << layout;
        stage.step(0.5f);
        EXPECT_EQ(bar->boundingBox().top(), 1136) << layout;
    }
}

// The menu is turned to its second page first, because the settings entry lies there. A layout
// that does not exist must change nothing: no child is added, the scene stays uncovered and only
// the log speaks of it.
TEST_F(MainSceneTest, AScreenOpensOverTheSceneAndGivesItBack) {
    stage.tapOn(game->menuBar(), "onRightButton");
    const std::size_t before = game->children().size();
    EXPECT_FALSE(openScreen("NoSuchLayer"));
    EXPECT_EQ(game->children().size(), before);
    EXPECT_TRUE(logged("NoSuchLayer.ccbi is not there"));
    EXPECT_TRUE(game->m_bShowState);

    // Comes to x = 375; the 460 is the width by which the menu moves left when its page turns.
    const Point settings{130 - 460 + 705, 70};
    stage.tap(settings);
    EXPECT_TRUE(child(kLockTagSwitch));
    // Taps the view button while the switch lock is up. Without the lock this would lead from the
    // port to the planet.
    stage.tap({55, 75});
    EXPECT_TRUE(game->isPortVisible()) << "locked while the screen is built";
    stage.step(0.3f);
    EXPECT_TRUE(child(kSettings)->isVisible());
    EXPECT_TRUE(findLabel(game, gameText("options")));
    EXPECT_FALSE(child(kLockTagSwitch));
    EXPECT_FALSE(game->isPortVisible());
    game->MainMapRefresh(kMapRestore);
    EXPECT_TRUE(game->isPortVisible());
}

TEST_F(MainSceneTest, AScreenHasItsBarsThoughThoseOfTheLastOneStillLeave) {
    const struct {
        const char *last, *next, *title;
    } cases[] = {{"PropsSceneLayer", "TaskLayer", "task"},
                 {"AllianceSceneLayer", "AllianceSceneLayer", "alliance_list_scene_name"}};
    for (const auto& hasty : cases) {
        Node* last = openScreen(hasty.last);
        stage.step(0.5f);
        game->leaveScreen(last);
        // Far less than the bars need to move out, so the next screen is opened while the old bars
        // are still in the tree. The second pair opens the same layout again, where old and new
        // bars are the most alike.
        stage.step(0.05f);
        Node* next = openScreen(hasty.next);
        stage.step(0.5f);
        EXPECT_TRUE(findLabel(game, gameText(hasty.title))) << hasty.next;
        // Each frame has its base tag in kFrameTags, and 2 above it lies the lower bar.
        EXPECT_TRUE(child(kFrameTags[placeOf(hasty.next).frame] + 2)) << "the bar at the lower edge";
        game->leaveScreen(next);
        stage.step(0.5f);
    }
}

// An answer opens a screen over one that is closing already.
TEST_F(MainSceneTest, TheViewsComeBackThoughTheScreenBetweenHasGone) {
    Node* between = openScreen("TaskLayer");
    stage.step(0.5f);
    Node* front = openScreen("VIPLayer", {.over = between});
    // The screen below leaves while another still covers the scene. The port must wait for the
    // last one and not return with this one.
    game->leaveScreen(between);
    stage.step(0.5f);
    EXPECT_FALSE(game->isPortVisible());
    game->leaveScreen(front);
    stage.step(0.5f);
    EXPECT_TRUE(game->isPortVisible());
}

// --- Notices

TEST_F(MainSceneTest, NoticesTakeTurns) {
    // The repeated "two" is already waiting and is not taken again. The rest of the test depends
    // on it: after "three" the strip is empty.
    for (const char* text : {"one", "two", "three", "two"}) post(notification::mainPrompt, text);
    EXPECT_EQ(stripText(), "one");
    stage.step(1.9f);
    // A notice stays about two seconds; 1.9 is just before its end, and the 0.7 that follow leave
    // room for the change to the next.
    EXPECT_EQ(stripText(), "one");
    stage.step(0.7f);
    EXPECT_EQ(stripText(), "two");
    post(notification::mainPromptNow, "now");
    EXPECT_EQ(stripText(), "now") << "it waits for nobody";
    // The urgent notice has replaced "two" for good. When it ends, the queue goes on with "three".
    stage.step(2.6f);
    EXPECT_EQ(stripText(), "three");
    stage.step(2.6f);
    EXPECT_EQ(stripText(), kNothing);
}

// While she is speaking, a second message is not put in her mouth but goes to the notice strip, so
// neither is lost.
TEST_F(MainSceneTest, TheAdjutantTellsOneThingAtATime) {
    facade.m_iGuideStep = guide::kOver;
    post(notification::mainGuide, "first");
    EXPECT_EQ(stripText(), kNothing);
    post(notification::mainGuide, "second");
    EXPECT_TRUE(findWords(child(kTagGuide2), "first"));
    EXPECT_EQ(stripText(), "second");
}

TEST_F(MainSceneTest, TheAdjutantForgetsGiftsThatWereTaken) {
    facade.m_iGuideStep = guide::kOver;
    player.m_C_NoticeInfo.m_iRewardCount = 2;
    reply("C5", "", "1");
    // The news stays as long as one gift is left and goes with the last.
    for (int left : {1, 0}) {
        player.m_C_NoticeInfo.m_iRewardCount = left;
        reply("C7", "9999900050");
        EXPECT_EQ(child(kTagGuide2) != nullptr, left > 0);
    }
    player.m_C_NoticeInfo.m_iRewardCount = 1;
    reply("C5", "", "1");
    player.m_C_NoticeInfo.m_iRewardCount = 0;
    // The refusal with lostOrder::done says that the order was carried out although its answer
    // never came, so it must clear the news just as the reply does.
    post(notification::mainError, requestError("C7", lostOrder::done, {}));
    EXPECT_FALSE(child(kTagGuide2)) << "the answer was lost";
}

// The answer to the order was lost, and the ship has come before the player's record.
TEST_F(MainSceneTest, TheGuideSeesAShipThatIsThereAlready) {
    // Step 7 passes when the ship is being built or is already there. Without either, the record
    // alone moves nothing; with one ship the guide skips step 8, the waiting, and goes straight to
    // 9.
    player.playerWorkingInfo.shipLines[0] = {};
    game->showGuide(7);
    reply("22");
    EXPECT_EQ(game->m_iGuideStep, 7);
    player.playerShipInfo.addShipQuantity(1, 1);
    reply("22");
    EXPECT_EQ(game->m_iGuideStep, 9);
}

// The game has asked whether the ship is done, and the answer was lost.
TEST_F(MainSceneTest, TheGuideWaitsForNothingThatIsThere) {
    game->showGuide(8);
    free();
    stage.step(1.1f);
    // Nothing is asked while nothing is being built. Only the lost answer to "36" makes the guide
    // ask for the whole record about a second later.
    EXPECT_EQ(sent(), "");
    post(notification::mainError, requestError("36", NetFailure::receiveFailed, {}, true));
    stage.step(1.1f);
    EXPECT_THAT(sent(), StartsWith("22|"));
}

TEST_F(MainSceneTest, TheAdjutantWaitsForWhatWouldTakeHerTaps) {
    facade.m_iGuideStep = guide::kOver;
    // A layer put above the scene would catch the taps meant for the adjutant, so she has to stay
    // hidden until it has gone.
    Ref<Node> levels = loadLayout("VIPLayer.ccbi", game);
    game->addChild(levels, 40);
    post(notification::mainGuide, "first");
    EXPECT_FALSE(child(kTagGuide2)->isVisible()) << "not even for a moment";
    stage.step(0.5f);
    EXPECT_FALSE(child(kTagGuide2)->isVisible());
    levels->removeFromParent();
    Ref<Node> closing = Node::create();
    game->addChild(closing, 40);
    // A node that is shielded from taps no longer counts as covering, so she shows although it is
    // still in the tree.
    shieldFromTaps(closing);
    // Fights hide her as well, whether seen live or as a replay. The loop also checks that she
    // returns after each.
    for (int replay : {kTagFightSeen, kTagFightReplay}) {
        stage.step(0.5f);
        EXPECT_TRUE(child(kTagGuide2)->isVisible());
        Ref<Node> fight = Node::create();
        game->addChild(fight, 80, replay);
        stage.step(0.5f);
        EXPECT_FALSE(child(kTagGuide2)->isVisible());
        fight->removeFromParent();
    }
}

TEST_F(MainSceneTest, ALongNoticeStaysInTheWindow) {
    for (const int words : {1, 10, 40}) {
        std::string text;
        // Each word has 15 characters, so the texts are 15, 150 and 600 characters long: one short
        // line, several lines and far more than fits at the usual size.
        for (int i = 0; i < words; ++i) text += "Experience:300 ";
        post(notification::mainPromptNow, text);
        stage.step(0.5f);
        ASSERT_TRUE(strip());
        const Node* layer = strip()->parent();
        // Checks the upper edge of every part in window coordinates, not only the label, since a
        // background that grows with the text could leave the window too.
        for (const Ref<Node>& part : layer->children())
            EXPECT_LE(part->toWorldSpace({0, part->size().height}).y, 1136) << words;
    }
}

// A tap in the same moment as the news was aimed at something else and must not close it unread.
// After half a second the same tap does.
TEST_F(MainSceneTest, ATapThatCameTooSoonLeavesTheAdjutantsNews) {
    facade.m_iGuideStep = guide::kOver;
    post(notification::mainGuide, "You can now build a mint!");
    stage.tap({320, 568});
    EXPECT_TRUE(findWords(game, "a mint!"));
    stage.step(0.5f);
    stage.tap({320, 568});
    EXPECT_FALSE(findWords(game, "a mint!"));
}

// An alarm is the word "alarm" with ten more characters, and these 15 are cut off before the rest
// is shown. "alarm0123456789" leaves an empty red text, while "alarm" alone is too short for the
// prefix and is an ordinary notice.
TEST_F(MainSceneTest, AlarmsAreRedAndStayLonger) {
    const struct {
        const char *text, *shown;
        Color color;
        float seconds;
    } cases[] = {
        {"alarm0123456789Attack!", "Attack!", kRed, 3},
        {"alarm0123456789", "", kRed, 3},
        {"alarm", "alarm", kWhite, 2},
        {"Alarm clock", "Alarm clock", kWhite, 2},
    };
    for (const auto& notice : cases) {
        post(notification::mainPromptNow, notice.text);
        // Looks 0.1 seconds before and 0.1 after the expected end: 2.9 and 3.1 for alarms, 1.9 and
        // 2.1 for the others.
        stage.step(notice.seconds - 0.1f);
        ASSERT_TRUE(strip()) << notice.text;
        EXPECT_EQ(stripText(), notice.shown);
        EXPECT_EQ(strip()->color(), notice.color) << notice.text;
        stage.step(0.2f);
        EXPECT_FALSE(strip()) << notice.text;
    }
}

TEST_F(MainSceneTest, WhatHappenedWhileAwayIsToldOnEntering) {
    player.m_strMsgBuffer = "407";
    // Enters again, because the buffer is read when the scene opens and the fixture had emptied it
    // for the first time.
    openGame();
    stage.step(0.6f);
    EXPECT_NE(stripText(), kNothing);
}

// --- Errors

TEST_F(MainSceneTest, ErrorsSayWhatWentWrong) {
    // The text that came with the refusal wins over the one for its code, unless it is empty or
    // merely repeats the code, as "D6" does. The first three rows show nothing, yet the lock must
    // go in each case.
    const struct {
        const char *id, *code, *data, *shown;
    } cases[] = {
        {"01", "97", "", kNothing},
        {"30", "4", "", kNothing},
        {"30", "5", "", kNothing},
        {"30", "06", "", "netretcode_06"},
        {"C3", "D6", "The code is used up.", "The code is used up."},
        {"C3", "D6", "D6", "netretcode_D6"},
        {"C3", "D6", "", "netretcode_D6"},
        {"H2", "B4", "", "netretcode_A0"},
    };
    for (const auto& failure : cases) {
        post(notification::mainLock, "1");
        error(failure.id, failure.code, failure.data);
        const std::string shown = failure.shown;
        // An expected value that begins with "netretcode" is the key of a game text; anything else
        // is compared as it stands.
        EXPECT_EQ(popup(kTagErrNotice), shown.starts_with("netretcode") ? gameText(shown) : shown)
            << failure.id << " " << failure.code;
        GameLockNotifyPool::sharedGameLockNotifyPool()->msgSendscheduleUpdate(0);
        EXPECT_FALSE(child(kLockTagNet));
        game->removeChildByTag(kTagErrNotice);
    }
    // The same error twice changes nothing more. A different one while the popup is open does not
    // replace it but goes to the notice strip.
    for (int times = 0; times < 2; ++times) error("30", "06");
    EXPECT_EQ(stripText(), kNothing) << "the popup says it";
    error("30", "01");
    EXPECT_EQ(popup(kTagErrNotice), gameText("netretcode_06"));
    EXPECT_EQ(stripText(), gameText("netretcode_01")) << "one popup is enough";
}

// --- Buildings

// A new building's screen closes when its construction has begun, whether a reply tells it or a refusal.
TEST_F(MainSceneTest, TheScreenOfANewBuildingCloses) {
    // For "30" the screen closes when the building has level 0 and a job of its own, also if the
    // order was refused because it had already arrived. Level 2 with a job, or level 0 without
    // one, only refreshes. The same state after "34" or "22" closes nothing.
    const struct {
        const char *id, *refusal;
        int building, level, job;
        const char* outcome;
    } cases[] = {
        {"30", nullptr, 20, 0, 20, "closed"},    {"30", nullptr, 3, 2, 3, "refreshed"},
        {"30", nullptr, 11, 0, 11, "closed"},    {"32", nullptr, 20, 0, 0, "refreshed"},
        {"32", nullptr, 13, 0, 0, "closed"},     {"30", "01", 13, 0, 0, "refreshed"},
        {"30", "01", 16, 0, 16, "closed"},       {"30", "06", 6, 4, 0, "refreshed"},
        {"34", nullptr, 16, 0, 16, "refreshed"},  // it was opened while the construction went on
        {"22", nullptr, 11, 0, 11, "refreshed"},
    };
    for (const auto& order : cases) {
        setLevels({{order.building, order.level}});
        setJob(order.job);
        Ref<FakeScreen> screen = openBuilding(order.building);
        player.playerResourcesInfo.addMoney(1);
        order.refusal ? error(order.id, order.refusal) : reply(order.id);
        // Asks for the parent first: a closed screen may have been refreshed on its way out and
        // still counts as closed.
        const char* outcome = !screen->parent() ? "closed" : screen->refreshes ? "refreshed" : "stays";
        EXPECT_STREQ(outcome, order.outcome) << order.building << " " << (order.refusal ? order.refusal : "");
        // The views come back only together with the closing; a screen that stays keeps the port
        // hidden.
        EXPECT_EQ(game->isPortVisible(), !screen->parent());
        screen->removeFromParent();
        game->removeChildByTag(kTagErrNotice);
        game->MainMapRefresh(kMapRestore);
    }
}

// Each row sets the guide to a step, changes the buildings or jobs and posts a reply. The rows
// must keep their order, as jobs stay from one to the next: the construction of 11 begun in the
// second row is cleared in the third, the ship of the fourth in the fifth.
TEST_F(MainSceneTest, TheGuideGoesOnWithTheBuildings) {
    GamePlayerWorkingInfo& jobs = player.playerWorkingInfo;
    const struct {
        int step;
        const char* id;
        std::function<void()> happens;
        int next;
        // A part of the request "25" that stores the progress, or empty if none may be sent. The
        // stored number is not always the step itself: step 8 is stored as 10 and step 23 as 31.
        const char* stored;
    } cases[] = {
        {2, "22", [] {}, 2, ""},
        {2, "30", [&] { setJob(11); }, 3, "|3"},
        {3, "34",
         [&] {
             setLevels({{11, 1}, {16, 0, 0}, {17, 0, 0}, {18, 0, 0}}), jobs = {};
         },
         4, "|4"},
        {7, "50",
         [&] {
             jobs.shipLines[0][0] = {1, 1, 3};
         },
         8, "|10"},
        {8, "36", [&] { jobs.shipLines[0][0] = {}; }, 9, ""},
        {22, "30", [&] { setJob(16); }, 23, "|31"},
        {25, "30", [&] { setJob(17); }, 26, ""},
    };
    jobs = {};
    setLevels({{11, 0}, {16, 0, 0}, {17, 0, 0}, {18, 0, 0}});
    facade.m_iGuideStep = 0;
    for (const auto& event : cases) {
        game->removeChildByTag(kTagGuide2);
        game->showGuide(event.step);
        EXPECT_EQ(game->m_iGuideStep, event.step);
        free();
        event.happens();
        reply(event.id);
        EXPECT_EQ(game->m_iGuideStep, event.next) << event.step;
        const std::string request = sent();
        // An empty text is contained in every request, so this comparison, not the next one,
        // proves that nothing was stored.
        EXPECT_EQ(request.starts_with("25"), *event.stored != 0) << event.step;
        EXPECT_THAT(request, HasSubstr(event.stored)) << event.step;
    }
}

TEST_F(MainSceneTest, ADemolishedFactoryLeavesAnEmptyPlot) {
    game->m_iMainMapNo = kMapPlanet;
    game->MainMapRefresh(kMapPlanet);
    // Level 0 with a type and a job: the plot shows its progress over a half transparent picture.
    // With type 0 and no job later on, the plot is empty, shows no progress and is fully opaque
    // again.
    setLevels({{30, 0, 3}});
    setJob(30);
    reply("30");
    EXPECT_TRUE(plot(30)->getChildByTag(GameElementNode::kTagProgress));
    EXPECT_EQ(plot(30)->tapButton()->opacity(), 150);

    Ref<FakeScreen> screen = openBuilding(30);
    setLevels({{30, 0, 0}});
    setJob(0);
    reply("33");
    // The factory that the screen was about no longer exists, so the screen closes and the planet,
    // the view it was opened from, returns.
    EXPECT_FALSE(screen->parent());
    EXPECT_TRUE(game->isPlanetVisible());
    EXPECT_FALSE(plot(30)->getChildByTag(GameElementNode::kTagProgress));
    EXPECT_EQ(plot(30)->tapButton()->opacity(), 255);
}

// Level label, opacity, grey picture, progress, name; "-" for what does not show.
std::string look(GameElementNode& element) {
    // The grey picture is not there for each element, so a missing one and a hidden one are
    // written alike.
    auto* gray = element.getChildByTag(GameElementNode::kTagGray);
    std::string text = element.levelLabel->isVisible() ? element.levelLabel->text() : "-";
    text += element.tapButton()->isVisible() ? formatText(" %d", element.tapButton()->opacity()) : " -";
    text += gray && gray->isVisible() ? " gray" : " -";
    text += element.getChildByTag(GameElementNode::kTagProgress) ? " job" : " -";
    return text + (element.nameLabel->isVisible() ? " name" : " -");
}

// The level label is hidden at level 0 until a job runs, then it reads "00". Below 0 it is gone:
// at -1 the button stays visible with opacity 1 beside a grey picture, at -2 nothing shows at all.
TEST_F(MainSceneTest, BuildingsShowTheirState) {
    const struct {
        int building, level;
        bool busy;
        const char* shown;
    } cases[] = {
        {3, 12, false, "12 255 - - name"}, {3, 12, true, "12 255 - job name"},
        {3, 0, false, "- 150 - - name"},   {3, 0, true, "00 150 - job name"},
        {3, -1, false, "- 1 gray - name"}, {3, -2, false, "- - - - -"},
    };
    for (const auto& state : cases) {
        setLevels({{state.building, state.level}});
        setJob(state.busy ? state.building : 0);
        game->portMap()->RefreshPortBuliding(state.building);
        EXPECT_EQ(look(*building(state.building)), state.shown) << state.level;
    }

    // Plots differ from the port: an empty one is opaque without a label, and -1 or the unknown
    // type 7 hides it wholly. The name is left out of these texts, so they are compared only from
    // the start.
    const struct {
        int plot, level, type;
        bool busy;
        const char* shown;
    } plots[] = {
        {16, 5, 1, true, "05 255 - job"}, {16, 0, 2, true, "00 150 - job"}, {16, 0, 0, false, "- 255 - -"},
        {16, -1, 0, false, "- - - -"},    {50, 0, 0, false, "- 255 - -"},   {16, 5, 7, false, "- - - -"},
    };
    for (const auto& state : plots) {
        setLevels({{state.plot, state.level, state.type}});
        setJob(state.busy ? state.plot : 0);
        game->planetMap()->RefreshIslandBuliding(state.plot);
        EXPECT_THAT(look(*plot(state.plot)), StartsWith(state.shown)) << state.plot << " " << state.level;
    }
    EXPECT_FALSE(plot(45));
}

TEST_F(MainSceneTest, WorkshopsShowWhatTheyWorkOn) {
    player.playerWorkingInfo.research = {};
    game->portMap()->RefreshPortBuliding(3);
    EXPECT_FALSE(building(3)->stateMark->isVisible());
    // One research, one item and one ship are under way at once, and the three workshops must each
    // show a mark. Its width is checked too, because a visible mark without a picture would have
    // none.
    player.playerWorkingInfo.research[0] = {2, 0, 100};
    player.playerWorkingInfo.items[0] = {13, 1, 100};
    player.playerWorkingInfo.shipLines[3][0] = {28, 1, 100};
    for (int number : {3, 6, 13}) {
        game->portMap()->RefreshPortBuliding(number);
        EXPECT_TRUE(building(number)->stateMark->isVisible()) << number;
        EXPECT_GT(building(number)->stateMark->size().width, 0) << number;
    }
}

// The guide has moved both maps, and nobody has told of the notices yet.
TEST_F(MainSceneTest, WhoHasFollowedTheGuideFindsWhatComesNext) {
    // Runs once for each of two window heights, since the place where a building can be tapped
    // depends on the height.
    for (const float height : {1136.0f, 960.0f}) {
        Director::sharedDirector()->setFrameSize({640, height});
        Director::sharedDirector()->setDesignResolution({640, height});
        setLevels({{19, 0}, {20, 0}});
        openGame();
        // Moves both maps far off, as the guide might leave them. The taps further down succeed
        // only if endGuide() brings the buildings back into reach.
        for (int map : {kTagPortZoom, kTagPlanetZoom})
            game->childByTag<GameZoomLayer2>(map)->setContentOffsetPos({-2000, 2000});
        facade.m_iGuideStep = 50;
        game->endGuide();
        // The requests come one after another: storing the progress, then the record once that is
        // answered, and the gifts a little later. Each must be answered or freed before the next
        // can go out.
        EXPECT_THAT(sent(), StartsWith("25|"));
        answer("");
        EXPECT_THAT(sent(), StartsWith("22|")) << "his first task is done";
        free();
        stage.step(0.6f);
        EXPECT_THAT(sent(), StartsWith("C5|"));
        free();
        facade.m_iFollowStep = kFollowNothing;

        // The wait before the tap keeps it apart from the one before. The lock is read straight
        // after the tap, as it lasts only while the screen is built; then the screen is closed
        // again for the next building.
        auto opens = [&](GameElementNode* building) {
            stage.step(0.4f);
            stage.tap(centreOf(building->tapButton()));
            const bool hasOpened = child(kLockTagSwitch);
            stage.step(2.1f);
            if (Node* screen = game->screenInFront()) game->leaveScreen(screen);
            stage.step(0.5f);
            return hasOpened;
        };
        EXPECT_TRUE(opens(building(1))) << "the command centre, " << height;
        stage.tap(centreOf(game->menuBar()->getChildByTag(MenuBar::kTagViewButton)));
        for (int free : {19, 20}) EXPECT_TRUE(opens(plot(free))) << free << ", " << height;
    }
}

// Either the commander's level or a VIP level opens the door. Building 15 needs level 5 and
// building 51 level 10, so the refused rows lie one below and the text names visit.level + 1.
TEST_F(MainSceneTest, ABuildingOpensForThoseWhoMayEnter) {
    const struct {
        int building, level, vip;
        const char* told;
    } cases[] = {
        {15, 4, 0, "port_scene_level_2"}, {15, 5, 0, nullptr},  {15, 4, 1, nullptr},
        {51, 9, 0, "port_scene_level_3"}, {51, 10, 0, nullptr}, {51, 1, 9, nullptr},
    };
    for (const auto& visit : cases) {
        player.playerCommanderInfo.level = visit.level;
        player.setPlayerVipLevel(visit.vip);
        game->portMap()->getBuildInfo(visit.building);
        EXPECT_EQ(stripText(), visit.told ? gameText(visit.told, visit.level + 1) : kNothing)
            << visit.building;
        EXPECT_EQ(child(kLockTagSwitch) != nullptr, !visit.told) << "its screen opens";
        // Longer than the two seconds of a notice, so the strip is empty again before the next
        // visit.
        stage.step(2.1f);
        if (Node* screen = game->screenInFront()) game->leaveScreen(screen);
        stage.step(0.5f);
    }
    setLevels({{12, -1}});
    game->portMap()->getBuildInfo(12);
    // Read after getBuildInfo(), which fills the shared object with the building that was asked
    // for.
    const int needed = GamePlayerBuildingOne::sharedGamePlayerBuildingOne()->unlockLevel;
    EXPECT_GT(needed, 0);
    EXPECT_EQ(popup(kTagNotice), gameText("Building_need_commandCenterLevel", needed));
}

TEST_F(MainSceneTest, ATapOpensABuildingAndADragDoesNot) {
    const Point research = centreOf(building(3)->tapButton());
    // Reports whether the screen came up and closes it in the same go, so each check starts from
    // the bare port.
    auto opened = [this] {
        const Ref<Node> screen = child(kTagBuildingScreen + 3);
        if (screen) game->leaveScreen(screen);
        stage.step(0.4f);
        return screen != nullptr;
    };
    stage.tap(research);
    EXPECT_TRUE(opened());
    const Point before = building(3)->toWorldSpace({});
    stage.drag(research, research + Point{-150, 100});
    EXPECT_FALSE(opened());
    const Point way = building(3)->toWorldSpace({}) - before;
    // Not compared with the full 150, as the map may reach its limit before the finger stops.
    EXPECT_LT(way.x, -20) << "the port follows the finger";

    auto* port = dynamic_cast<GameZoomLayer2*>(child(kTagPortZoom));
    // Brings the corner of building 1 to the point that is tapped next: the offset grows by the
    // target minus the present position.
    port->setContentOffsetPos(port->getContentOffsetPos() + Point{113, 1080} - building(1)->toWorldSpace({}));
    stage.tap({113, 1080});
    EXPECT_FALSE(child(kTagBuildingScreen + 1)) << "it lies behind the top bar";
}

// --- Bars

TEST_F(MainSceneTest, TheTopBarWarnsInColours) {
    // The powers lie on both sides of a limit: 999 and 1,000, 99,999 and 100,000, 299,999 and
    // 300,000. Each must have the colour of its own range.
    const struct {
        int power;
        Color color;
    } powers[] = {{999, {202, 202, 202}},    {1'000, kWhite},          {99'999, {0, 255, 0}},
                  {100'000, {54, 103, 236}}, {299'999, {252, 227, 0}}, {300'000, {222, 112, 14}}};
    for (const auto& power : powers) {
        player.playerCommanderInfo.maximumBattle = power.power;
        game->characterBar()->RefreshCharacterInfo();
        bool found = false;  // its shadow has the same text
        for (const Ref<Node>& part : game->characterBar()->children())
            if (auto* label = dynamic_cast<Label*>(part.get());
                label && label->text() == formatText("%d", power.power))
                found |= label->color() == power.color;
        EXPECT_TRUE(found) << power.power;
    }

    // Below the protected 500 an amount is white, from 500 on it is orange and from the maximum of
    // 900 on it is red, the limits themselves included. All amounts differ, so each label can be
    // found by its text.
    player.m_iProtectedResources = 500;
    player.m_iMetalMax = player.m_iOilMax = player.m_iSiliconMax = player.m_iUraniumMax = player.m_iMoneyMax =
        900;
    player.playerResourcesInfo.amounts = {499, 500, 899, 900, 901, 123};
    game->characterBar()->RefreshResourceInfo();
    for (auto [text, color] :
         {std::pair{"499", kWhite}, {"500", kOrange}, {"899", kOrange}, {"900", kRed}, {"901", kRed}}) {
        const Label* label = findLabel(game->characterBar(), text);
        ASSERT_TRUE(label) << text;
        EXPECT_EQ(label->color(), color) << text;
    }
}

TEST_F(MainSceneTest, EnergyGetsDearerWithEveryPurchase) {
    player.playerCommanderInfo.energyPurchases = 2;
    stage.tapOn(game->characterBar(), "onCharacterEnergeButton");
    auto* question = game->childByTag<SelectLayer>(7000);
    ASSERT_TRUE(question);
    EXPECT_TRUE(findLabel(question, gameText("buyEnergy", 15, 5)));
    EXPECT_EQ(question->getTransType(), "B6");
}

// What comes is named, and what cannot be had is not asked about.
TEST_F(MainSceneTest, EnergyIsSoldAsFarAsItIsMissing) {
    // The numbers fit a price of 5 for each purchase so far and one more, and an amount of what is
    // missing to 20, but at most 5. Energy 13 after two purchases gives 5 × 3 = 15 for 5, and
    // energy 19 with none gives 5 for 1.
    const struct {
        int energy, bought;
        std::string told;
    } cases[] = {{13, 2, gameText("buyEnergy", 15, 5)},
                 {19, 0, gameText("buyEnergy", 5, 1)},
                 {20, 0, gameText("energy is full")},
                 {13, 10, gameText("energy today times limite")}};
    for (const auto& each : cases) {
        player.playerCommanderInfo.energy = each.energy;
        player.playerCommanderInfo.energyPurchases = each.bought;
        stage.tapOn(game->characterBar(), "onCharacterEnergeButton");
        EXPECT_TRUE(findLabel(game, each.told)) << each.told;
        // Either the question or the refusal may be open; both go so that the next row finds only
        // its own text.
        for (int popup : {7000, int{kTagNotice}}) game->removeChildByTag(popup);
    }
}

TEST_F(MainSceneTest, ASwipeTurnsTheMenusPages) {
    auto page = [&] { return game->menuBar()->functionMenu()->toWorldSpace({}).x < 0 ? 2 : 1; };
    auto offset = [&] { return game->menuBar()->functionMenu()->toWorldSpace({}).x; };
    const float first = offset();
    const struct {
        float from, to;
        int page;
    } swipes[] = {{400, 380, 1}, {400, 379, 2}, {400, 420, 2}, {400, 421, 1}, {100, 20, 1}, {400, 200, 2}};
    for (const auto& swipe : swipes) {
        stage.press({swipe.from, 120});  // above the entries
        stage.move({swipe.to, 120});
        stage.release();
        stage.step(0.5f);
        EXPECT_EQ(page(), swipe.page) << swipe.from << " to " << swipe.to;
        EXPECT_EQ(offset(), swipe.page == 1 ? first : first - 460) << "no page is left half turned";
    }
    // A finger that ends on the settings after a swipe opens nothing.
    const Point settings{130 - 460 + 705, 70};
    stage.press(settings);
    stage.move(settings + Point{0, 20});
    stage.release();
    EXPECT_TRUE(game->m_bShowState);
    EXPECT_FALSE(child(kSettings));
}

TEST_F(MainSceneTest, TheMailBoxOpensOnlyWhenItsRequestIsSent) {
    // With the line busy the request cannot go out, and an open mail box would wait for mail that
    // was never asked for. The player gets a notice instead, and the same button works once the
    // line is free.
    facade.m_bNetBusy = true;  // with what the game asks by itself
    stage.tapOn(game->functionMenu(), "YoujianButton");
    EXPECT_EQ(popup(kTagNotice), gameText("cannotConnect"));
    stage.tapOn(game->getChildByTag(kTagNotice), "ErrButton1");
    facade.m_bNetBusy = false;
    stage.tapOn(game->functionMenu(), "YoujianButton");
    EXPECT_THAT(sent(), StartsWith("F2"));
    EXPECT_EQ(popup(kTagNotice), kNothing);
}

// --- Replies that speak for themselves

TEST_F(MainSceneTest, PaymentsAndOtherNewsAreTold) {
    auto shown = [&](const char* id, const char* body, const char* data) {
        reply(id, body, data);
        // News may come as a popup or in the strip; the popup is asked first. Afterwards both are
        // cleared, the strip by waiting longer than a notice lasts.
        std::string text = popup(kTagNotice) == kNothing ? stripText() : popup(kTagNotice);
        game->removeChildByTag(kTagNotice);
        stage.step(2.6f);
        return text;
    };
    EXPECT_EQ(shown("888", "", "Success"), gameText("cost_success1"));
    EXPECT_EQ(shown("888", "", "3"), gameText("netretcode_Pay_ERR_3"));
    EXPECT_EQ(shown("888", "", "7"), gameText("cost_fail1"));
    EXPECT_EQ(shown("9B", "A123456789|120", ""), gameText("cost_success1") + "120" + gameText("award_7"));
    // A body that cannot be split into player and amount still counts as a payment, with 0 as its
    // amount.
    EXPECT_EQ(shown("9B", "spoilt", ""), gameText("cost_success1") + "0" + gameText("award_7"));
    EXPECT_EQ(shown("97", "", ""), gameText("idCollision", ""));
    EXPECT_EQ(shown("51", "", ""), gameText("jobDown", ""));
    EXPECT_EQ(shown("27", "", ""), kNothing);
    EXPECT_EQ(shown("9C", "The servers rest tonight.", ""), "The servers rest tonight.");
    EXPECT_EQ(shown("9D", "600", ""), gameText("time_limit_prompt3", 600));
    facade.m_szLoginName = "admiral";
    game->addChild(loadLayout("SyssetLayer.ccbi", game));
    EXPECT_EQ(shown("12", "", ""), gameText("bindSuccess", "admiral"));
    EXPECT_EQ(shown("13", "", ""), gameText("changePasswordSuccess"));
    player.m_strArenaInfo = "Rank 77";
    reply("G1");
    EXPECT_TRUE(findLabel(game->portMap(), "Rank 77"));
}

TEST_F(MainSceneTest, NothingThatArrivesHarmsTheScene) {
    static constexpr std::string_view kLetters = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ";
    for (int view : {kMapPort, kMapPlanet, kMapHideAll}) {
        game->SetShowState(view != kMapHideAll);
        game->MainMapRefresh(view);
        // Goes through all 36 × 36 = 1,296 ids of two characters, known or not, each once as a
        // reply without content and with four error codes, in three views. The point is that
        // nothing crashes and that the scene can still be shown at the end.
        for (char first : kLetters) {
            for (char second : kLetters) {
                const std::string id{first, second};
                reply(id.c_str());
                for (const char* code : {"", "01", "25", "D6"}) error(id.c_str(), code);
            }
            // One step for each first character lets the work put off to the next frame run in
            // between, not only after the last id.
            stage.step();
        }
        stage.step(3);
    }
    // The payload itself is wrong here: nothing at all, and a plain text where the error handler
    // expects a table of values.
    post(notification::mainReply, {});
    post(notification::mainError, "spoilt");
    game->MainMapRefresh(kMapRestore);
    EXPECT_TRUE(game->isPortVisible());
}

TEST_F(MainSceneTest, AnotherAccountLeadsBackToTheLogin) {
    // Keeps the old scene alive after the login has replaced it. Otherwise it would be destroyed,
    // and the late notice could not show whether it has stopped listening.
    Ref<MainMapLayer_all> left = game;
    reply("970");
    stage.step(0.1f);
    EXPECT_TRUE(stage.scene()->getChildByTag(kTagHomeLayer));
    EXPECT_TRUE(facade.m_bSdkReLogin);
    log::take();
    post(notification::mainPrompt, "late");
    EXPECT_FALSE(logged("late")) << "the old scene hears nothing more";
}

}  // namespace
