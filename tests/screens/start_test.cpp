/*
 * Drives the login screen, the windows that open from it, the in-game settings and the help by
 * tapping their buttons, then checks the notice shown, the children present by tag and the text of
 * the messages sent. The fixture fills the facade with three servers and an account, and the tests
 * bend those fields before or after a screen is opened. Reading sent() empties it, so a later read
 * sees new messages alone. Many tests run a table of cases, and undo the notice, the screen or the
 * waiting request before the next row. Calls to stage.step() give closing windows and postponed
 * work the time they need.
 */
#include <gmock/gmock.h>

#include "app/Words.h"
#include "engine/base/Log.h"
#include "engine/service/Sound.h"
#include "engine/service/Store.h"
#include "engine/widget/ControlSwitch.h"
#include "game/GameCCBI/GameCCBIHelper.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameLoadingScene.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Tags.h"
#include "game/UI/Settings/FAQlayer.h"
#include "game/UI/Settings/SetGameParameter.h"
#include "game/UI/Settings/SetInvitation.h"
#include "game/UI/Settings/SyssetLayer.h"
#include "game/UI/Shared/Err1Bar.h"
#include "game/UI/Shared/SceneTags.h"
#include "game/UI/Shared/SelectLayer.h"
#include "game/UI/Shared/ServerList.h"
#include "game/UI/Start/CountsListLayer.h"
#include "game/UI/Start/HomeLayer.h"
#include "game/UI/Start/NewplayLayer.h"
#include "game/UI/Start/ServiceListLayer.h"
#include "game/UI/Start/SetIdLayer.h"
#include "game/UI/Start/StartScreens.h"
#include "game/UI/Start/UserAgreement.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/core/GameLockNotifyPool.h"
#include "game/core/GameQenHelper.h"
#include "game/launch/GameCCBIConfig.h"
#include "game/rules/Rewards.h"
#include "tests/support/Notices.h"
#include "tests/support/SentMessages.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::StartsWith;

namespace {

// Stands for a missing notice, so that a table can expect "nothing shown" in the same column as a
// text, and a notice with empty words still counts as a notice.
constexpr const char* kNone = "no notice";

// What the notice on a screen says.
std::string notice(const Node* screen) {
    const Err1Bar* popup = noticeOn(screen);
    return popup ? popup->notice() : kNone;
}

// Every text that a row or a screen shows, in the order drawn.
std::vector<std::string> texts(const Node* node) {
    // Looks at direct children and does not descend, so a caller has to pass the row itself and
    // not the list around it. Hidden and empty labels are skipped, which means an emptied label
    // cannot be found by searching for "".
    std::vector<std::string> found;
    for (const Ref<Node>& child : node->children()) {
        auto* label = dynamic_cast<Label*>(child.get());
        if (label && label->isVisible() && !label->text().empty()) found.push_back(label->text());
    }
    return found;
}

class StartTest : public SentMessagesTest {
protected:
    StartTest() {
        GameCCBIConfig::sharedGameCCBIConfig()->setCCBIConfig();
        // The English words expected below, such as "Choose a server" and "Contact us", depend on
        // this text list being loaded.
        facade.ServerchangeDefTextList(3);
        facade.m_szServerIP = "127.0.0.1";
        // With "2" the login goes to the server in m_szServerName. "1" stands for the last one
        // used and "0" for none chosen yet, as the table in TheServersLineFollowsTheChoice shows.
        facade.m_szServerType = "2";
        facade.m_szServerName = "0South Reach";
        facade.m_pServerNames = {"1First", "2Second", "4Third"};
        facade.m_pServerIPs = facade.m_pServerIPsLong = {"127.0.0.1", "127.0.0.2", "127.0.0.3"};
        facade.m_pServerPorts = facade.m_pServerPortsLong = facade.m_pServerStates = {"1", "2", "3"};
        facade.m_pServerIDs = {"101", "102", "103"};
        facade.m_szPlayerType = "1";
        facade.m_szLoginName = "admiral";
        facade.m_szLoginPassword = "secret";
    }

    // A fresh login screen, its server list fetched already.
    HomeLayer* home() {
        Ref<Scene> scene = HomeLayer::scene();
        stage.run(scene);
        // The scene asks for the servers by itself when it starts. After this call nothing of that
        // is left in sent(), which tests rely on when they expect "" right after home().
        free();
        // A plain pointer: the local reference ends here, so the layer lives as long as the stage
        // keeps its scene. Another call of home() replaces that scene, and the older pointer must
        // not be used afterwards.
        return scene->childByTag<HomeLayer>(kTagHomeLayer);
    }
    template <class T>
    Ref<T> open(std::string_view file, Node* parent = nullptr, int tag = -1) {
        // The caller gets a counted reference, so the screen can still be asked for its notice or
        // be removed after it has closed itself. Without a parent it is put on the scene that runs
        // now.
        Ref<T> screen = loadLayout<T>(file, nullptr);
        EXPECT_TRUE(screen);
        (parent ? parent : stage.scene())->addChild(screen, 1, tag);
        stage.step();
        return screen;
    }
    void lock(const char* command) {
        // Takes the same way as the game, through the notification centre, so a login screen has
        // to be running to hear it.
        NotificationCentre::sharedNotificationCentre()->postNotification(notification::homeLock, command);
    }
    static Payload replied(const char* id, const char* code = "00", const char* data = "") {
        // The code "00" is a success. Tests of errors pass their own code and, where the server
        // sends words along, the data.
        return Dict{{"_Net_TransType", id}, {"_Net_RetCode", code}, {"retData", data}};
    }
};

// --- The first scene

TEST_F(StartTest, TheFirstSceneForgetsThePlayerAndFetchesTheServers) {
    // Runs the scene directly and not through home(), which would clear the very message that is
    // checked here. The fleet is added first so that an empty list afterwards proves that the
    // scene dropped it.
    facade.m_strServerChooseType = "1";
    player.m_C_PlayerShipInfoPK.addOneFleet({});
    stage.run(HomeLayer::scene());
    EXPECT_EQ(player.m_strPlayerID, "");
    EXPECT_TRUE(player.m_C_PlayerShipInfoPK.fleets().empty());
    EXPECT_THAT(sent(), StartsWith("01|1"));
    EXPECT_THAT(sound::takeHistory(), ElementsAre("music UserLogin.mp3 loop"));
}

TEST_F(StartTest, TheServersLineFollowsTheList) {
    HomeLayer* screen = home();
    // Plays the moment at which a fetched list is announced. The facade's fields have to be set
    // before, since the screen reads them when the notification comes.
    const auto arrive = [] {
        NotificationCentre::sharedNotificationCentre()->postNotification(notification::serverList, "1");
    };
    facade.m_szServerName = "0North Reach";
    arrive();
    EXPECT_THAT(texts(screen), testing::Contains("North Reach"));
    EXPECT_EQ(notice(screen), kNone);
    // 200 is not among 101, 102 and 103, so the chosen server has vanished from the list and the
    // player is told its name, again without the leading mark.
    facade.m_strServerID = "200";
    arrive();
    EXPECT_EQ(notice(screen), gameText("serverNotListed", "North Reach"));
}

// The tap on the login button is held back and remembered while the question is open. Confirming
// stores the flag and then carries out the waiting login, so the player need not tap a second
// time.
TEST_F(StartTest, NobodySignsInBeforeTheAgreement) {
    HomeLayer* screen = home();
    stage.tapOn(screen, "LoginButton");
    EXPECT_EQ(sent(), "");
    EXPECT_TRUE(screen->getChildByTag(kTagAgreementQuestion));

    stage.tapOn(screen->childByTag<SelectLayer>(kTagAgreementQuestion), "ConfirmButton");
    EXPECT_THAT(sent(), StartsWith("11|admiral|secret|"));
    EXPECT_EQ(store::getText("readFlag"), "1");
}

TEST_F(StartTest, AcceptingWithoutAWaitingActionOnlyRemembersIt) {
    HomeLayer* screen = home();
    // Asks with no action waiting, so the confirmation may set the flag but must not send a login.
    screen->askAgreement(HomeLayer::kPendingNothing);
    stage.tapOn(screen->childByTag<SelectLayer>(kTagAgreementQuestion), "ConfirmButton");
    EXPECT_EQ(sent(), "");
    EXPECT_TRUE(facade.m_bReadFlag);
}

TEST_F(StartTest, ARefusedLoginSaysWhy) {
    facade.setreadFlag(true);
    // In the first row no server is chosen, although an address is there. In the second one is
    // chosen, but its address is empty. The list of names is still filled in both, which is why
    // the screen refuses and does not fetch a list as in the next test.
    struct {
        const char *serverType, *address, *key;
    } const cases[] = {{"0", "127.0.0.1", "netretcode_60"}, {"2", "", "netretcode_2"}};
    for (const auto& [serverType, address, key] : cases) {
        HomeLayer* screen = home();
        facade.m_szServerType = serverType;
        facade.m_szServerIP = address;
        stage.tapOn(screen, "LoginButton");
        EXPECT_EQ(notice(screen), gameText(key));
        EXPECT_EQ(sent(), "");
    }
}

// The line was dead when the game started for the first time, and comes back.
TEST_F(StartTest, WhoSetsSailWithoutAListOfServersGetsOne) {
    facade.setreadFlag(true);
    HomeLayer* screen = home();
    facade.m_szServerType = "0";
    // An empty list together with type "0" is what makes the login button fetch servers first. The
    // other columns may keep their old entries.
    for (auto* column : {&facade.m_pServerNames, &facade.m_pServerIDs}) column->clear();
    stage.tapOn(screen, "LoginButton");
    EXPECT_THAT(sent(), StartsWith("01|"));
    // The fetch fails, and the login that waited for it must not go out. The notice and the lock
    // are cleared before the second attempt.
    screen->netReturnErrorHomeLayer(replied("01", "2"));
    EXPECT_EQ(notice(screen), gameText("cannotGetServerAddress"));
    screen->removeChildByTag(kTagNotice);
    free();

    stage.tapOn(screen, "LoginButton");
    EXPECT_THAT(sent(), StartsWith("01|"));
    // One server in seven fields, closed by a star. Its arrival leads to message 02, and the login
    // follows once that is answered too.
    answer("1North Reach|127.0.0.1|1|127.0.0.1|1|1|101*");
    EXPECT_THAT(sent(), StartsWith("02|"));
    answer("");
    // Gives the screen a frame to go on with the waiting login.
    stage.step();
    EXPECT_THAT(sent(), StartsWith("11|admiral|secret|"));
}

TEST_F(StartTest, TheLoginBoxGoesOnOnceTheServersAreKnown) {
    facade.setreadFlag(true);
    HomeLayer* screen = home();
    screen->SetButton1(nullptr);
    facade.m_szServerType = "0";
    for (auto* column : {&facade.m_pServerNames, &facade.m_pServerIDs}) column->clear();
    Node* box = screen->getChildByTag(kTagLoginBox);
    // One letter shorter than the fixture's "admiral", so the last check proves that the typed
    // account was sent and not the remembered one.
    box->childByTag<EditBox>(100)->setText("admira");
    box->childByTag<EditBox>(101)->setText("secret");
    stage.tapOn(box, "UserButton");
    EXPECT_THAT(sent(), StartsWith("01|"));
    answer("1North Reach|127.0.0.1|1|127.0.0.1|1|1|101*");
    EXPECT_THAT(sent(), StartsWith("02|"));
    answer("");
    stage.step();
    EXPECT_THAT(sent(), StartsWith("11|admira|secret|"));
}

TEST_F(StartTest, TheServersLineFollowsTheChoice) {
    // The type picks the name: none, the last server or the current one. A name that is just its
    // mark, or wholly empty, must leave the line blank. The two long names end after ten
    // characters, which is 30 bytes of UTF-8 in the first and 28 in the second, where a cut at 30
    // bytes would split the last character.
    struct {
        const char *type, *last, *current, *shown;
    } const cases[] = {
        {"0", "1Old", "1New", "Choose a server"},
        {"1", "1Old", "1New", "Old"},
        {"2", "1Old", "1New", "New"},
        {"1", "1", "", ""},
        {"1", "", "", ""},
        {"1", "1一二三四五六七八九十十一", "", "一二三四五六七八九十"},
        {"1", "1a一二三四五六七八九十", "", "a一二三四五六七八九"},  // never half a character
    };
    HomeLayer* screen = home();
    for (const auto& [type, last, current, shown] : cases) {
        facade.m_szServerType = type;
        facade.m_szLastServerName = last;
        facade.m_szServerName = current;
        screen->Refresh(0);
        // An empty line cannot be looked for, since texts() drops empty labels. The other branch
        // checks that neither a bare mark nor a name from an earlier row, such as "New", is still
        // there.
        if (*shown)
            EXPECT_THAT(texts(screen), testing::Contains(shown));
        else
            EXPECT_THAT(texts(screen), testing::Not(testing::Contains(testing::AnyOf("Old", "New", "1"))));
    }
}

TEST_F(StartTest, ARoleLoginLeavesForTheGameAndAServerListStays) {
    HomeLayer* screen = home();
    // Keeps the first scene alive, so that comparing addresses stays meaningful even if the stage
    // has moved on.
    Ref<Scene> before = stage.scene();
    lock("1");
    screen->netReturnNotifyToHomeLayer(replied("01"));
    // Runs the lock pool by hand. The lock has to be gone before the next frame is stepped.
    GameLockNotifyPool::sharedGameLockNotifyPool()->msgSendscheduleUpdate(0);
    EXPECT_FALSE(screen->getChildByTag(kLockTagNet));
    stage.step();
    EXPECT_EQ(stage.scene(), before.get());

    // Reply 20 belongs to the role's login and changes the scene, while the successful server list
    // 01 above left the player where he was.
    screen->netReturnNotifyToHomeLayer(replied("20"));
    stage.step();
    EXPECT_TRUE(dynamic_cast<GameLoadingScene*>(stage.scene()->children().at(0).get()));
}

TEST_F(StartTest, ErrorsOfTheServerAreShown) {
    // For D6 the server's own words win. If they are empty or merely repeat the code, the text
    // that belongs to the code is shown. A failed server list with code 96 stays silent.
    struct {
        const char *id, *code, *data;
        std::string text;
    } const cases[] = {
        {"11", "B5", "", GameQenHelper::getNetErrorCode("B5")},
        {"11", "D6", "Back at eight", "Back at eight"},
        {"11", "D6", "", GameQenHelper::getNetErrorCode("D6")},
        {"11", "D6", "D6", GameQenHelper::getNetErrorCode("D6")},
        {"01", "96", "", kNone},
    };
    for (const auto& [id, code, data, text] : cases) {
        HomeLayer* screen = home();
        screen->netReturnErrorHomeLayer(replied(id, code, data));
        EXPECT_EQ(notice(screen), text) << code << data;
        // The same error arrives twice but one notice is removed, so the last check fails if the
        // second arrival has put another one behind it.
        screen->netReturnErrorHomeLayer(replied(id, code, data));  // as some come
        screen->removeChildByTag(kTagNotice);
        EXPECT_EQ(notice(screen), kNone) << "one is enough";
    }
}

// The code C6 means that the account has no role yet. The login box, a server list that is just
// opening and its curtain all have to give way to the window for a new role, and going back from
// there must return the buttons that SetButton1 had hidden.
TEST_F(StartTest, AnAccountWithoutARoleGetsOne) {
    facade.setreadFlag(true);
    HomeLayer* screen = home();
    screen->SetButton1(nullptr);
    EXPECT_FALSE(screen->buttonsShown());
    stage.tapOn(screen, "ServerListButton");  // in the last moment
    screen->netReturnErrorHomeLayer(replied("11", "C6"));
    stage.step(0.2f);
    for (int tag : {kTagLoginBox, kTagServerList, kTagListCurtain}) EXPECT_FALSE(screen->getChildByTag(tag));
    auto* role = screen->childByTag<NewplayLayer>(kTagNewRole);
    // Stops the test here, because the next line uses the pointer.
    ASSERT_TRUE(role);
    stage.tapOn(role, "onBackButton");
    stage.step(0.3f);
    EXPECT_FALSE(screen->getChildByTag(kTagNewRole));
    EXPECT_TRUE(screen->buttonsShown());
}

TEST_F(StartTest, OneWaitLockAtATime) {
    HomeLayer* screen = home();
    auto locks = [&] {
        return std::count_if(screen->children().begin(), screen->children().end(),
                             [](const Ref<Node>& child) { return child->tag() == kLockTagNet; });
    };
    // The rows build on each other on one screen. A repeated "1" and a change to "2" both leave a
    // single lock. The last row begins with the lock of the row before it, so 0 shows that an
    // unknown command takes the lock away.
    struct {
        const char* command;
        int locks;
    } const cases[] = {{"0", 0}, {"1", 1}, {"1", 1}, {"2", 1}, {"0", 0}, {"2", 1}, {"unknown", 0}};
    for (const auto& [command, expected] : cases) {
        lock(command);
        EXPECT_EQ(locks(), expected) << command;
    }
}

// --- The server list

struct ServerListTest : StartTest {
    // The curtain is opened before the list, as a player would see it. The empty reply tells the
    // list that the fetch is over, and its rows then come from the facade's columns. The half
    // second lets the window arrive, so that taps meet rows at rest.
    ServerListTest() {
        screen = home();
        openListCurtain(screen);
        openServerList(screen, kTagServerList);
        list = screen->childByTag<ServiceListLayer>(kTagServerList);
        list->servidelist({});
        free();
        stage.step(0.5f);
    }
    // The scroll view is 8001 and the node that carries the rows is 9001 inside it. Row i has the
    // tag 100 + i, with i the index in the facade's columns.
    Node* rows() { return list->getChildByTag(8001)->getChildByTag(9001); }
    Point middleOf(int row) { return centreOf(rows()->getChildByTag(100 + row)); }
    HomeLayer* screen;
    // Held by reference because several tests close the list.
    Ref<ServiceListLayer> list;
};

TEST_F(ServerListTest, TheLastServerStandsOnTop) {
    EXPECT_THAT(texts(rows()->getChildByTag(100)), ElementsAre("First", "Smooth"));
    EXPECT_THAT(texts(rows()->getChildByTag(101)), ElementsAre("Second", "Busy"));
    EXPECT_THAT(texts(rows()->getChildByTag(102)), ElementsAre("Third", "New"));
    // Rows are 51 apart and y grows upwards: index 2 lies at 2 * 51 = 102, above the others. Three
    // rows are 153 high, so the container starts at 550 - 153 = 397 and its upper edge meets 550.
    EXPECT_EQ(rows()->getChildByTag(102)->position(), (Point{2, 102}));
    EXPECT_EQ(rows()->position(), (Point{0, 550 - 153}));
}

TEST_F(ServerListTest, ATappedServerIsWhereTheLoginGoes) {
    stage.tap(middleOf(1));
    // Row 1 is the second entry of the columns, hence ID 102. Choosing also closes the list with
    // its curtain and rewrites the line on the login screen.
    EXPECT_EQ(facade.m_strServerID, "102");
    EXPECT_FALSE(screen->getChildByTag(kTagServerList));
    EXPECT_FALSE(screen->getChildByTag(kTagListCurtain));
    EXPECT_THAT(texts(screen), testing::Contains("Second"));
}

TEST_F(ServerListTest, ADragChoosesNothing) {
    stage.press(middleOf(1));
    // Moves 15 points, less than half of the 51 between two rows, so the finger is still over the
    // row it pressed. The movement alone has to keep the release from counting as a choice.
    stage.move(middleOf(1) + Point{0, 15});
    stage.release();
    EXPECT_EQ(facade.m_strServerID, "101");
    EXPECT_TRUE(screen->getChildByTag(kTagServerList));
}

TEST_F(ServerListTest, ARowThatTheListNoLongerHasChoosesNothing) {
    // Shrinks the names after the rows were drawn, so the tapped row points at index 2 of a column
    // with one entry. The index must be tested against the present list before it is used.
    facade.m_pServerNames.resize(1);
    stage.tap(middleOf(2));
    EXPECT_EQ(facade.m_strServerID, "101");
    EXPECT_TRUE(screen->getChildByTag(kTagServerList));
}

TEST_F(ServerListTest, ABusyLineLeavesTheKnownServers) {
    // The constructor has already opened a list under this tag. It has to go first, or the lookup
    // below could find the old one with its finished rows.
    screen->removeChildByTag(kTagServerList);
    // Another request occupies the line, so the new list cannot fetch. It has to show what the
    // facade already knows.
    facade.UserCheckLine27();
    openServerList(screen, kTagServerList);
    list = screen->childByTag<ServiceListLayer>(kTagServerList);
    EXPECT_TRUE(rows()->getChildByTag(102));
}

TEST_F(ServerListTest, WithoutAListItAsksToTryAgain) {
    NotificationCentre::sharedNotificationCentre()->postNotification(notification::serverListError);
    const Node* question = list->getChildByTag(kTagNotice);
    ASSERT_TRUE(question);
    // The question hangs on the list, whose origin need not be the window's, so its place is
    // converted before it is compared with the middle of 640 by 1136.
    EXPECT_EQ(list->toWorldSpace(question->position()), Point(320, 568)) << "in the window's middle";
}

TEST_F(ServerListTest, ClosingTakesTheCurtainAlong) {
    stage.tapOn(list, "onBackButton1");
    stage.step(0.2f);
    EXPECT_FALSE(screen->getChildByTag(kTagServerList));
    EXPECT_FALSE(screen->getChildByTag(kTagListCurtain));
}

// --- A new role

TEST_F(StartTest, ARolesNameIsTested) {
    // Forbidden characters are tested before the length: "a|b" is also too short but is called
    // invalid. The bar would otherwise split the message, whose fields it separates. "GM" is
    // refused in capitals alone. The least length is six bytes, not characters, so the two
    // characters of the last name, at three bytes apiece, pass.
    struct {
        const char *name, *key;
    } const cases[] = {
        {"North Star", "name is not valid"},
        {"a|b", "name is not valid"},
        {"xxGMxx", "name is not valid"},
        {"abcde", "login_account_length_invalid"},
        {"一二三四五六七八九十", "netretcode_B5"},
        {"xxgmxx", ""},
        {"北星", ""},
    };
    for (const auto& [name, key] : cases) {
        auto role = open<NewplayLayer>("NewplayLayer.ccbi");
        role->childByTag<EditBox>(100)->setText(name);
        stage.tapOn(role, "SetupButton");
        EXPECT_EQ(notice(role), *key ? gameText(key, 6) : kNone) << name;
        // Compares two truths, so one line covers both directions: an accepted name must be sent
        // and a refused one must not. The 1 after the name is the head that is chosen when nobody
        // taps another.
        EXPECT_EQ(sent().starts_with(formatText("21|%s|%s|1|", player.m_strPlayerID, name)), *key == 0)
            << name;
        free();
        role->removeFromParent();
    }
}

TEST_F(StartTest, ARandomNameMayBeUsedAndTheChosenHeadIsSent) {
    auto role = open<NewplayLayer>("NewplayLayer.ccbi");
    stage.tapOn(role, "HeadNo2");
    role->childByTag<EditBox>(100)->setText("Nelson");
    stage.tapOn(role, "SetupButton");
    EXPECT_THAT(sent(), HasSubstr("|Nelson|2|"));
    // Replaces what was typed. The new name is recognised by its dot, which "Nelson" lacks.
    stage.tapOn(role, "RandomButton");
    EXPECT_THAT(role->childByTag<EditBox>(100)->text(), HasSubstr("."));
}

TEST_F(StartTest, TheLongestNameOfARoleCanBeReadWhole) {
    const char* name = "一二三四五六七八九十";
    auto role = open<NewplayLayer>("NewplayLayer.ccbi");
    auto* box = role->childByTag<EditBox>(100);
    box->setText(name);
    // Exactly one label with all ten characters: a shortened text or a second label would fail.
    EXPECT_THAT(texts(box), ElementsAre(name));
}

// --- The login box

TEST_F(StartTest, NameAndPasswordAreTestedBeforeTheyAreSent) {
    // The order of the tests can be read from rows with two faults. "adm|ral" comes with a
    // password of three letters and is blamed for its character, and "admir" with the same
    // password is blamed for the account. Five characters are too few in either field, six are
    // enough.
    struct {
        const char *account, *password, *key;
    } const cases[] = {
        {"adm|ral", "abc", "netretcode_CJ"},
        {"admiral", "sec*ret", "netretcode_CJ"},
        {"admir", "abc", "login_account_length_invalid"},
        {"admira", "secre", "login_pw_length_invalid"},
        {"admira", "secret", ""},
    };
    for (const auto& [account, password, key] : cases) {
        auto box = open<SetIdLayer>("SetIdLayer.ccbi");
        box->childByTag<EditBox>(100)->setText(account);
        box->childByTag<EditBox>(101)->setText(password);
        // Throws away the lines logged so far, so that what is read below comes from the tap.
        // Neither the account nor the password may appear in it, whether the login was accepted or
        // refused.
        engine::log::take();
        stage.tapOn(box, "UserButton");
        EXPECT_EQ(notice(box), *key ? gameText(key, 6) : kNone) << account;
        EXPECT_EQ(sent().starts_with("11|admira|secret|"), *key == 0) << account;
        for (const std::string& line : engine::log::take())
            EXPECT_THAT(line, testing::Not(testing::AnyOf(HasSubstr(account), HasSubstr(password))));
        free();
        box->removeFromParent();
    }
}

TEST_F(StartTest, TheLoginBoxShowsWhereTheLoginGoes) {
    auto box = open<SetIdLayer>("SetIdLayer.ccbi");
    EXPECT_THAT(texts(box), testing::Contains("South Reach[tap to change]"));
    facade.m_szServerName = "1North Reach";
    box->refresh();
    EXPECT_THAT(texts(box), testing::Contains("North Reach"));

    // With no server chosen, the visitor's button has no place to send a login to and says so.
    facade.m_szServerType = "0";
    stage.tapOn(box, "VistorButton");
    EXPECT_EQ(notice(box), gameText("cannotGetServerAddress"));
}

TEST_F(StartTest, ALoginBoxThatLeavesOpensNoServerList) {
    facade.setreadFlag(true);
    HomeLayer* screen = home();
    screen->SetButton1(nullptr);
    // The reference keeps the box usable while it leaves the screen.
    Ref<SetIdLayer> box = screen->childByTag<SetIdLayer>(kTagLoginBox);
    stage.tapOn(box, "BackButton");
    // No frame is stepped between the two taps, so the box is still on its way out when its server
    // button is hit. A list opened now would be left standing without the box that asked for it.
    stage.tap(centreOf(Control::byTapName(*box, "ServerListButton")));
    stage.step(0.5f);
    for (int tag : {kTagLoginBox, kTagServerList, kTagListCurtain}) EXPECT_FALSE(screen->getChildByTag(tag));
}

// --- Remembered accounts

struct AccountsTest : StartTest {
    // The two accounts lie on either side of the limit for display: 14 bytes are shown as they
    // are, 15 get dots behind them. The second has no server name, so its row has one text fewer.
    // The list is opened only after the accounts are set, since its rows are made from them.
    AccountsTest() {
        facade.setreadFlag(true);
        facade.m_pUsedAccounts = {{"0First", "fourteen_bytes", "secret", "101", "1"},
                                  {"", "fifteen_bytes__", "secret", "102", "1"}};
        screen = home();
        openAccountList(screen);
        stage.step(0.6f);
        panel = screen->childByTag<CountsListLayer>(kTagAccountList);
    }
    UserAccountPiece* row(int index) {
        // Looks the row up anew at each call, because rows are renumbered when one is deleted. The
        // result is null if there is no row with that index.
        return panel->getChildByTag(8001)->getChildByTag(9001)->childByTag<UserAccountPiece>(100 + index);
    }
    HomeLayer* screen;
    Ref<CountsListLayer> panel;
};

TEST_F(AccountsTest, ARowSignsInWithItsAccount) {
    ASSERT_TRUE(panel);
    EXPECT_THAT(texts(row(0)), ElementsAre("First", "fourteen_bytes"));
    EXPECT_THAT(texts(row(1)), ElementsAre("fifteen_bytes__..."));
    stage.tapOn(row(1), "onService0Button");
    // Account, password and server ID are those of the tapped row and not the fixture's "admiral".
    EXPECT_THAT(sent(), StartsWith("11|fifteen_bytes__|secret|102|"));
    // The first login is still unanswered, so a tap on another row must not send a second one.
    stage.tap(centreOf(row(0)));
    EXPECT_EQ(sent(), "") << "one at a time";
}

TEST_F(AccountsTest, AForgottenAccountLeavesAndTheOthersMoveUp) {
    stage.tapOn(row(0), "onDeleteButton");
    ASSERT_EQ(facade.m_pUsedAccounts.size(), 1u);
    // The second account has moved from index 1 to index 0, both in the facade and on the screen.
    // The next deletion therefore has to remove this one.
    EXPECT_THAT(texts(row(0)), ElementsAre("fifteen_bytes__..."));
    stage.tapOn(row(0), "onDeleteButton");
    EXPECT_FALSE(row(0));
}

TEST_F(AccountsTest, AnotherAccountLeadsToTheLoginBox) {
    stage.tapOn(panel, "AddButton");
    EXPECT_TRUE(screen->getChildByTag(kTagLoginBox));
    EXPECT_FALSE(screen->getChildByTag(kTagAccountList));
    EXPECT_FALSE(screen->getChildByTag(kTagListCurtain));
}

// --- The agreement

TEST_F(StartTest, TheAgreementsAnswers) {
    // The flag starts opposite to what agreeing and disagreeing should leave, so that a change is
    // visible. Closing has to keep a "1" as it was.
    struct {
        const char* answer;
        const char *before, *after;
        bool signsIn;
    } const cases[] = {{"AgreeButton", "0", "1", true},
                       {"DisagreeButton", "1", "0", false},
                       {"CloseButton", "1", "1", false}};
    for (const auto& [answer, before, after, signsIn] : cases) {
        HomeLayer* screen = home();
        facade.setreadFlag(*before == '1');
        // A login waits in all three rows, and only agreeing may let it go.
        screen->pendingAction = HomeLayer::kPendingLogin;
        auto agreement = open<UserAgreement>("UserAgreement.ccbi", screen, kTagAgreement);
        stage.tapOn(agreement, answer);
        EXPECT_EQ(store::getText("readFlag"), after);
        EXPECT_EQ(sent().starts_with("11|"), signsIn);
        stage.step(0.3f);
        EXPECT_FALSE(screen->getChildByTag(kTagAgreement));
    }
}

TEST_F(StartTest, TheAgreementBeginsAtItsTop) {
    auto agreement = open<UserAgreement>("UserAgreement.ccbi");
    const Node* text = agreement->childByTag<ScrollView>(8002)->container();
    // The container hangs by its upper edge at 660. A text 2000 high would start at 660 - 2000 =
    // -1340, and scrolling begins with its first line.
    EXPECT_EQ(text->position().y, 660 - text->size().height);
    // The text is cut into eight pieces, 1000 to 1007. The foot of each must touch the top of the
    // next, without gap or overlap, so the loop ends at 1006, the last one with a successor.
    for (int piece = 1000; piece < 1007; ++piece)
        EXPECT_EQ(text->getChildByTag(piece)->position().y,
                  text->getChildByTag(piece + 1)->boundingBox().top());
}

// --- The settings in the game

TEST_F(StartTest, SwitchesShowTheOptionsAndKeepThem) {
    GamePlayerConfigInfo& options = player.m_C_PlayerConfigInfo;
    // The values are picked to tell the switches apart. The 7 is neither on nor off: it is shown
    // as off and written back as 0. The option for mining is stored the other way round, so its 0
    // appears as on at switch 94, which gives 1011111.
    options.set_m_iAttack_Notification(1);
    options.set_m_iComplete_Building_Notification(7);
    options.set_m_iEnergy_Full_Notification(1);
    options.set_m_iAutoStayHere_For_Open_Mining(0);
    options.set_m_iAutoSupplyShips(1);
    auto screen = open<SetGameParameter>("SetGameParameter.ccbi");
    stage.step(0.5f);
    std::string shown;
    for (int tag = 91; tag <= 97; ++tag) shown += screen->childByTag<ControlSwitch>(tag)->isOn() ? '1' : '0';
    EXPECT_EQ(shown, "1011111");
    // Adds one for each label whose centre is at the same height as a switch, so seven switches
    // with one caption apiece make 7.
    int beside = 0;  // their captions
    for (const Ref<Node>& label : screen->children())
        for (int tag = 91; tag <= 97; ++tag)
            beside += dynamic_cast<Label*>(label.get()) &&
                      centreOf(label).y == centreOf(screen->getChildByTag(tag)).y;
    EXPECT_EQ(beside, 7);
    EXPECT_EQ(options.get_m_iComplete_Building_Notification(), 0);

    screen->childByTag<ControlSwitch>(94)->setOn(false);
    screen->childByTag<ControlSwitch>(97)->setOn(false);
    // Switching 94 off stores a 1, because this option is reversed.
    EXPECT_EQ(options.get_m_iAutoStayHere_For_Open_Mining(), 1);
    EXPECT_EQ(store::getText("soundFlag"), "0");
    stage.tapOn(screen, "CloseButton");
    // The five digits are attack, building, energy, mining and supply as stored, not as shown: 1,
    // 0, 1, 1, 1. Sound is kept on the device and is not part of the message.
    EXPECT_EQ(sent(), "C2|A123456789|10111");
}

TEST_F(StartTest, OptionsThatTheGateRefusedAreSentLater) {
    // Starts another request, so the gate is closed when the settings want to send theirs. Its
    // message is then read away, or the check for "" would find it.
    facade.UserGetMailAndFightFlag();
    sent();
    stage.tapOn(open<SetGameParameter>("SetGameParameter.ccbi"), "CloseButton");
    pass(3);
    EXPECT_EQ(sent(), "");
    // Opens the gate again. The options must have been kept until now and go out without another
    // tap.
    facade.openSocket();
    pass(3);
    EXPECT_THAT(sent(), StartsWith("C2|"));
}

// Any record that was asked for before still has the old ones.
TEST_F(StartTest, ARecordDoesNotSwitchTheOptionsBack) {
    GamePlayerConfigInfo& options = player.m_C_PlayerConfigInfo;
    const GamePlayerConfigInfo old = options;
    auto screen = open<SetGameParameter>("SetGameParameter.ccbi");
    stage.step(0.5f);
    screen->childByTag<ControlSwitch>(91)->setOn(true);
    // Plays a record that was asked for before the switch was moved and overwrites the new choice.
    // The screen has to put its own values back when it is told.
    options = old;
    screen->playerChanged(ServerReply({}));
    EXPECT_EQ(options.get_m_iAttack_Notification(), 1);

    facade.UserGetMailAndFightFlag();
    stage.tapOn(screen, "CloseButton");
    // Overwrites the options once more, this time after closing and while the message still waits.
    // The digits sent must be those from the moment of closing.
    options = old;
    sent();
    facade.openSocket();
    // Takes the waiting fetch of the player out of the queue, since the comparison below is exact
    // and has no room for another message.
    GameSysMsgInfo::sharedGameSysMsgInfo()->deleteSysMsg(jobId::fetchPlayer);
    pass(3);
    EXPECT_EQ(sent(), "C2|A123456789|10000");
}

TEST_F(StartTest, AnInvitersCodeHasTenPlainCharacters) {
    // The length is counted in bytes. The second code has ten characters, but the first of them
    // takes three bytes, which makes twelve. The third has the right length and fails for its
    // space.
    struct {
        const char *code, *key;
    } const cases[] = {{"A12345678", "invitation_length_invalid"},
                       {"一234567890", "invitation_length_invalid"},
                       {"A1234 6789", "netretcode_CJ"},
                       {"B123456789", ""}};
    for (const auto& [code, key] : cases) {
        auto screen = open<SetInvitation>("SetInvitation.ccbi");
        screen->childByTag<EditBox>(103)->setText(code);
        stage.tapOn(screen, "BindingButton");
        EXPECT_EQ(notice(screen), *key ? gameText(key, 10) : kNone) << code;
        EXPECT_EQ(sent().starts_with("14|"), *key == 0) << code;
        free();
        screen->removeFromParent();
    }
    // Once an inviter is bound there is nothing left to enter: the field is hidden, and the first
    // text still shows the player's own ID.
    player.m_bInviterBound = true;
    auto screen = open<SetInvitation>("SetInvitation.ccbi");
    EXPECT_FALSE(screen->getChildByTag(103)->isVisible());
    EXPECT_THAT(texts(screen).at(0), HasSubstr("A123456789"));
}

TEST_F(StartTest, AnAcceptedCodeBringsTheSettingsBack) {
    // The menu and the inviter's window are siblings under this node. The notice is looked for
    // here too, since the window that received the reply is gone by then.
    auto game = stage.add(Node::create());
    auto menu = open<SyssetLayer>("SyssetLayer.ccbi", game, kTagSettings);
    stage.tapOn(menu, "InvitationCodeButton");
    stage.step(0.2f);
    ASSERT_TRUE(game->getChildByTag(kTagInviterScreen));
    EXPECT_FALSE(menu->isVisible());
    game->childByTag<SetInvitation>(kTagInviterScreen)->replyArrived(ServerReply({{"_Net_TransType", "14"}}));
    EXPECT_FALSE(game->getChildByTag(kTagInviterScreen));
    EXPECT_TRUE(menu->isVisible());
    EXPECT_EQ(notice(game), gameText("invitation_sucess", kBindingReward));
}

TEST_F(StartTest, ARefreshedMenuSpeaksTheNewLanguage) {
    auto game = stage.add(Node::create());
    auto menu = open<SyssetLayer>("SyssetLayer.ccbi", game, kTagSettings);
    auto isTitled = [&](const std::string& title) {
        return std::any_of(menu->children().begin(), menu->children().end(), [&](const Ref<Node>& child) {
            const auto* button = dynamic_cast<const ControlButton*>(child.get());
            return button && button->title() == title;
        });
    };
    EXPECT_TRUE(isTitled("Contact us"));
    facade.ServerchangeDefTextList(1);
    // Changing the text list does not touch titles already drawn; this call writes them again. The
    // expected title is looked up after the change, so it comes from the new list.
    menu->syssetRefresh();
    EXPECT_FALSE(isTitled("Contact us"));
    EXPECT_TRUE(isTitled(gameText("optContactUs")));
}

// --- The help

TEST_F(StartTest, ACategoryOfTheHelpIsWrittenWhenItIsFirstLookedAt) {
    auto screen = open<FAQlayer>("FAQlayer.ccbi");
    auto list = [&](int tag) { return screen->childByTag<ScrollView>(tag)->container(); };
    // Shortly before the first category is written its list has no height. Half a second later it
    // is filled. The two steps enclose the delay without fixing its exact length.
    stage.step(0.9f);
    EXPECT_EQ(list(8001)->size().height, 0);
    stage.step(0.5f);
    EXPECT_GT(list(8001)->size().height, 100);
    // The upper edge of the list stands at 1136 - 310 = 826, whatever its height.
    EXPECT_EQ(list(8001)->position().y, 1136 - 310 - list(8001)->size().height);
    EXPECT_THAT(texts(list(8001)), testing::Contains(gameText("faq_2_1")));

    stage.tap(centreOf(screen->getChildByTag(8005)));  // the ships
    EXPECT_FALSE(screen->getChildByTag(8001)->isVisible());
    stage.step(0.6f);
    EXPECT_THAT(texts(list(8002)), testing::Contains(gameText("faq_1_5")));

    const Node* question = nodeWithWords(*list(8002), gameText("faq_1_2"));  // two lines
    // Tells whether a sprite covers the question from foot to top. A sprite lies around its
    // position: 40 high, stretched by 2 and placed at 100, it reaches from 60 to 140 and covers a
    // text from 70 to 130. Exactly one must do so, which a background made for a single line would
    // not.
    const auto isBehindIt = [&](const Ref<Node>& node) {
        const float half = node->size().height * node->scaleY() / 2, foot = question->position().y;
        return dynamic_cast<Sprite*>(node.get()) && node->position().y - half <= foot &&
               node->position().y + half >= foot + question->size().height;
    };
    const auto& nodes = list(8002)->children();
    EXPECT_EQ(std::count_if(nodes.begin(), nodes.end(), isBehindIt), 1);
}

}  // namespace
