/*
 * Plays a new player's first session against a local server process, with the game's own network
 * code and no screens. Requests go out through the GameSysLoginInfo singleton; replies change the
 * GamePlayerInfo singleton and reach Screens as notifications, which it keeps as short texts.
 * Nothing moves by itself: waitFor calls pump again and again until a condition holds, and the
 * other helpers are built on it. Each test has to call signIn first, and later steps build on the
 * player that earlier ones have left. One test walks through building, battle, chat, a purchase
 * and a server crash; the other repeats requests over a disturbed connection.
 */
#include <gtest/gtest.h>

#include <chrono>
#include <functional>
#include <limits>
#include <thread>

#include "engine/base/Text.h"
#include "game/GameplayerOne/GamePlayerBuildingOne.h"
#include "game/GameplayerOne/GamePlayerShipOne.h"
#include "game/GameplayerOne/GamePlayerTechnologyOne.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/BuildSettings.h"
#include "game/core/GameChannelSDKHelper.h"
#include "game/core/GameLockNotifyPool.h"
#include "game/core/GameQenHelper.h"
#include "game/core/Notifications.h"
#include "game/launch/GameApplication.h"
#include "game/net/GameSysChatLogic.h"
#include "game/net/GameSysLoginInfo.h"
#include "game/net/GameSysMsgInfo.h"
#include "game/net/transport/GameNetMsgInfo.h"
#include "game/net/transport/GameNetMsgLong.h"
#include "game/net/transport/GameSysNotifyPool.h"
#include "game/tables/ItemIds.h"
#include "localserver/PlayerRecordWriter.h"
#include "tests/support/LocalServer.h"
#include "tests/support/Stage.h"

namespace {

using namespace std::chrono_literals;

// What the screens would hear.
class Screens : public Object {
public:
    // Replies and errors carry their request id, so they become texts such as "64 00" or "20 C6".
    // World errors bring just a text and get "7x" in front, and the server list gets a fixed "01
    // 00" so that play can wait for it like for any reply.
    Screens() {
        auto* centre = NotificationCentre::sharedNotificationCentre();
        for (const char* name : {notification::homeReply, notification::mainReply, notification::worldReply})
            centre->addObserver(this, &Screens::reply, name);
        for (const char* name : {notification::homeError, notification::mainError})
            centre->addObserver(this, &Screens::error, name);
        centre->addObserver(this, &Screens::worldError, notification::worldError);
        centre->addObserver(this, &Screens::serverList, notification::serverList);
    }
    void reply(const Payload& payload) { heard.push_back(payload.dict().get("_Net_TransType") + " 00"); }
    void error(const Payload& payload) {
        heard.push_back(payload.dict().get("_Net_TransType") + " " + payload.dict().get("_Net_RetCode"));
    }
    void worldError(const Payload& payload) { heard.push_back("7x " + payload.text()); }
    void serverList(const Payload&) { heard.push_back("01 00"); }

    std::vector<std::string> heard;  // "id code"
};

// The game without its screens, and a real server behind real sockets. Work takes a hundredth of its time.
class FirstHour : public testing::Test {
protected:
    // The members are built before this body runs, so the server already has its port here.
    FirstHour() {
        setBuildOption("--server", "127.0.0.1:" + std::to_string(server.port()));
        GameChannelSDKHelper::sharedGameChannelSDKHelper()->initPlugins();
    }
    // The settings are global; without this the next test would start with this server's address.
    ~FirstHour() override { buildSettings() = BuildSettings(); }

    // One turn of the game loop by hand: the network and job queues, then one step of the stage.
    // The short sleep gives the server process time to answer and keeps the waiting loop from
    // spinning.
    void pump() {
        GameNetMsgInfo::sharedGameNetMsgInfo()->msgSendscheduleUpdate(0);
        GameNetMsgLong::sharedGameNetMsgLong()->msgSendscheduleUpdate(0);
        GameSysMsgInfo::sharedGameSysMsgInfo()->msgSendscheduleUpdate(0);
        GameSysNotifyPool::sharedGameSysNotifyPool()->msgSendscheduleUpdate(0);
        GameLockNotifyPool::sharedGameLockNotifyPool()->msgSendscheduleUpdate(0);
        stage.step();
        std::this_thread::sleep_for(1ms);
    }
    // The condition is asked before the first pump and once in each turn, so it may itself send a
    // request and be tried again while that is refused. The limit is real time, and false means it
    // ran out.
    bool waitFor(const std::function<bool()>& condition, std::chrono::seconds limit = 15s) {
        auto end = std::chrono::steady_clock::now() + limit;
        while (!condition())
            if (pump(); std::chrono::steady_clock::now() > end) return false;
        return true;
    }
    // Whether the screens have heard this since the last request began.
    bool heard(std::string_view what) {
        return std::find(screens->heard.begin(), screens->heard.end(), what) != screens->heard.end();
    }
    // Sends a request as soon as no other one is in flight, and waits until its reply has been applied.
    void play(const std::string& id, const std::function<int()>& request, const std::string& code = "00") {
        // The list is cleared before each attempt, so an older reply with the same id cannot pass
        // for the new one. If the line stays busy until the limit, sent is still kRequestBusy and
        // the first assertion fails. A failed assertion leaves just this helper; the calling test
        // goes on.
        int sent = kRequestBusy;
        waitFor([&] {
            screens->heard.clear();
            return (sent = request()) != kRequestBusy;
        });
        ASSERT_EQ(sent, kRequestSent) << id;
        ASSERT_TRUE(waitFor([&] { return heard(id + " " + code); }))
            << id << ": " << joinText(screens->heard, ", ");
    }

    // From the start of the game to the port: the channel signs the player in by itself.
    void signIn(const std::string& role) {
        play("01", [&] { return facade().ServergetServerList("1", true); });
        ASSERT_EQ(facade().m_szServerType, "2");
        waitFor([&] { return !facade().m_bNetBusy; });
        screens->heard.clear();
        // Sent without play, because two answers are good here: 00 for a player the server knows,
        // C6 for one that must first be registered with 21. The role name is used only in the
        // second case, which is why the last sign-in of the first test can pass any name.
        ASSERT_EQ(facade().ServerloginWithLast(), 0);
        ASSERT_TRUE(waitFor([&] { return heard("20 00") || heard("20 C6"); }))
            << joinText(screens->heard, ", ");
        if (heard("20 C6")) play("21", [&] { return facade().UserregisterWithPlayerNo("1", role); });
        // What the main scene does when it has come on stage.
        facade().m_bInGame = true;
        // The list is cleared first, so the 24 waited for below belongs to the requests that
        // GiftC5 sets off. By then the step has to be back from 3 to 0.
        facade().m_iFollowStep = 3;
        screens->heard.clear();
        ASSERT_TRUE(waitFor([&] { return facade().GiftC5(1) == 0; }));
        ASSERT_TRUE(waitFor([&] { return heard("24 00"); })) << joinText(screens->heard, ", ");
        EXPECT_EQ(facade().m_iFollowStep, 0);
        // The chat has its own long connection, opened by a queued job, so being signed in does
        // not yet mean being bound.
        GameSysMsgInfo::sharedGameSysMsgInfo()->addSysMsg(jobId::connectChat, "", "", 0);
        ASSERT_TRUE(waitFor(isBound));
    }

    // The player without what the clock changes.
    std::string state() {
        // Works on a copy, so the live player keeps its values. Resources and timers move on
        // between two calls and would make equal players look different; the fleets are written
        // from the live player.
        PlayerRecord record = player();
        record.m_lUpdateTime = 0;
        record.playerResourcesInfo = {};
        record.playerBufferInfo = {};
        GamePlayerCommanderInfo& commander = record.playerCommanderInfo;
        commander.energyTimer = commander.defenceTimer = commander.maximumBattle = 0;
        const PlayerRecordWriter write(record, true);
        return write.record() + write.fleets(player().m_C_PlayerShipInfoPK);
    }

    // Somebody who has no game: the id of a new player.
    std::string newcomer(const std::string& name) {
        // Two requests, each on its own connection and past the game's singletons, so the
        // signed-in player is untouched. The first sends "000000Captain.Other|||" and the last ten
        // characters of its reply are the new id. The second puts that id in front of
        // "|Captain.Other|1|101||"; the empty first field supplies the separator after the id.
        std::string id;
        for (const std::vector<std::string>& fields :
             {std::vector<std::string>{"000000" + name, "", "", ""},
              std::vector<std::string>{"", name, "1", "101", "", ""}}) {
            BareClient client(server.port());
            const bool isRole = !id.empty();
            client.send(
                GameQenHelper::getSendNetMsg("101", isRole ? "21" : "10", id + joinText(fields, "|")));
            std::string reply = client.receive();
            if (!isRole) id = reply.substr(reply.size() - 10);
        }
        return id;
    }

    // Upgrades that take long are paid off.
    void raise(int number, int level) {
        // BuildingUpDate takes no argument and works on the building chosen in this singleton, so
        // the choice comes first. After the reply the building is read again to learn the time
        // left, and more than one second is paid off. The level has to rise before the next turn,
        // so each turn gains at least one.
        GamePlayerBuildingOne& building = *GamePlayerBuildingOne::sharedGamePlayerBuildingOne();
        while (player().playerBuildingInfo.levelOf(number) < level) {
            const int before = player().playerBuildingInfo.levelOf(number);
            building.getOneBuildingInfobyNumber(number);
            play("30", [] { return facade().BuildingUpDate(); });
            building.getOneBuildingInfobyNumber(number);
            if (building.secondsLeft > 1)
                waitFor([] { return facade().BuildingCompleteWorking() != kRequestBusy; });
            ASSERT_TRUE(waitFor([&] { return player().playerBuildingInfo.levelOf(number) > before; }))
                << number;
        }
    }
    // The wild island of the lowest level that lies nearest.
    GamePlayerFleet fleetToWildIsland() {
        GamePlayerFleet fleet;
        fleet.set_m_iPKType(2);
        int nearest = std::numeric_limits<int>::max();
        for (int x = 1; x <= kWorldCells; ++x) {
            for (int y = 1; y <= kWorldCells; ++y) {
                // Steps along x plus steps along y: from (10, 10) to (12, 9) it is 3. Of equally
                // near islands the first one found stays. The map lookup counts from 0 while
                // positions count from 1, hence x - 1 and y - 1.
                const int distance =
                    std::abs(x - player().m_iWorldPosX) + std::abs(y - player().m_iWorldPosY);
                if (distance >= nearest || GameQenHelper::getWildlandHave(x - 1, y - 1) % 100 != 2) continue;
                nearest = distance;
                fleet.set_iEndPOS_X(x);
                fleet.set_iEndPOS_Y(y);
            }
        }
        return fleet;
    }

    static bool isBound() { return GameSysChatLogic::sharedGameSysChatLogic()->getNetBingState(); }

    static GameSysLoginInfo& facade() { return *GameSysLoginInfo::sharedGameSysLoginInfo(); }
    static GamePlayerInfo& player() { return *GamePlayerInfo::sharedGamePlayerInfo(); }

    // The order matters: the server comes first because the constructor needs its port, and as
    // members are destroyed in reverse it outlives the stage and the listeners.
    LocalServer server{{"--speed", "100"}};
    Stage stage;
    Ref<Screens> screens = make<Screens>();
};

}  // namespace

TEST_F(FirstHour, IsPlayedThroughRealSockets) {
    signIn("Captain.Ahead");
    EXPECT_EQ(player().m_strNickName, "Captain.Ahead");

    // A factory on the first free plot, and the shipyard.
    GamePlayerBuildingOne& building = *GamePlayerBuildingOne::sharedGamePlayerBuildingOne();
    building.getOneBuildingInfobyType(16, 1);
    play("30", [&] { return facade().BuildingUpDate(); });
    // The reply to 30 alone does not mean that the building stands; the level is awaited
    // separately.
    ASSERT_TRUE(waitFor([&] { return player().playerBuildingInfo.levelOf(16) == 1; }));
    raise(11, 1);
    // The command centre and the research centre, so that there is something to research.
    const int crystals = player().playerResourcesInfo.getdiamondNumber();
    raise(1, 5);
    // Reaching level 5 has to cost crystals, which shows that waiting times were paid off on the
    // way.
    EXPECT_LT(player().playerResourcesInfo.getdiamondNumber(), crystals);
    raise(3, 1);
    GamePlayerTechnologyOne::sharedGamePlayerTechnologyOne()->getOneTechnologyInfobyNumber(15, 1, 1);
    play("40", [&] { return facade().TechnologyUpDate(); });
    ASSERT_TRUE(waitFor([&] { return player().playerTechnologyInfo.getTechnologyLevelByTechNO(15) == 1; }));

    const int ships = player().playerShipInfo.getShipQuantity(1);
    GamePlayerShipOne::sharedGamePlayerShipOne()->getOneShipInfobyIndex(1, 1);
    play("50", [&] { return facade().ShipProduce(5); });
    ASSERT_TRUE(waitFor([&] { return player().playerShipInfo.getShipQuantity(1) == ships + 5; }));

    // A small metal crate lies in the bag at position 21.
    const int metal = player().playerResourcesInfo.getmetalNumber();
    play("63", [&] { return facade().PropUse(21); });
    // At least, not exactly, because metal may also be produced while the request is under way.
    EXPECT_GE(player().playerResourcesInfo.getmetalNumber(), metal + 10'000);
    play("A1", [&] { return facade().TaskComplete(6, 0); });
    EXPECT_EQ(player().playerTaskInfo.line(6)->step, 1);

    // A fleet takes a wild island of the lowest level and comes home with what it found.
    GamePlayerFleet fleet = fleetToWildIsland();
    for (int slot = 1; slot <= 3; ++slot) fleet.setShipTypeAndQuantity_WithoutDefendShipQuantity(slot, 1, 5);
    play("81", [&] { return facade().ShipPK81(&fleet); });
    EXPECT_EQ(player().m_C_PlayerShipInfoPK.m_iFleetCount, 1);
    // Three slots of five ships leave the port as soon as the fleet sails, so the stock has to
    // hold 15 by then.
    EXPECT_EQ(player().playerShipInfo.getShipQuantity(1), ships + 5 - 15);
    // At a speed of 100, forty seconds of waiting cover about 4000 seconds of game time for the
    // way there and back.
    ASSERT_TRUE(waitFor([] { return player().m_C_PlayerShipInfoPK.m_iFleetCount == 0; }, 40s));
    // No ship may be lost: those in port and those still counted with the fleets must add up to
    // the number before the trip.
    EXPECT_EQ(player().playerShipInfo.getShipQuantity(1) + player().m_C_PlayerShipInfoPK.getPKShipQuantity(1),
              ships + 5);

    // Chat with somebody else.
    const std::string other = newcomer("Captain.Other");
    BareClient friendly(server.port());
    // Binds the raw connection to the chat as the other player. Its answer is read at once, so
    // that it is not taken for a chat line later.
    friendly.send(GameQenHelper::getSendNetMsgLong("101", 90, other + "|FFFF|101"));
    friendly.receive();
    GameSysChatLogic* chat = GameSysChatLogic::sharedGameSysChatLogic();
    chat->chat_93_SendWorldMsg({{"_ChatChannel", "1"}, {"_ChatContent", "Ahoy"}});
    while (!friendly.receive().ends_with("|Ahoy"))
        ;  // after what was said before
    // The text is the thirteenth field, counted from the player id, hence index 12 below; index 0
    // of the list is the newest line.
    friendly.send(GameQenHelper::getSendNetMsgLong(
        "101", 93, other + "|FFFF|101|1|1|Captain.Other|1|01|01|00|0000000|1800000000|Ahoy yourself"));
    ASSERT_TRUE(waitFor([] {
        const auto& lines = player().m_arrWorldChat;
        return !lines.empty() && lines[0][12] == "Ahoy yourself";
    }));

    // The phone rings in the middle of a purchase. The server sells meanwhile, and its reply counts.
    constexpr int kMedal = itemId::kMedal, kMedalPosition = 9;
    const int medals = player().playerPropInfo.getPropQuantity_By_PropID(kMedal);
    // Sent without play, which would pump until the reply is there. The game has to go into the
    // background while the request is still open, and the plain sleep then leaves the reply
    // unread. The last play has cleared the list and no purchase came before, so the 64 heard
    // below is this one, and exactly one medal may be added.
    ASSERT_TRUE(waitFor([&] { return facade().PropBuy(kMedalPosition) == 0; }));
    GameApplication application;
    application.applicationDidEnterBackground();
    std::this_thread::sleep_for(300ms);
    application.applicationWillEnterForeground();
    ASSERT_TRUE(waitFor([&] { return heard("64 00"); })) << joinText(screens->heard, ", ");
    EXPECT_EQ(player().playerPropInfo.getPropQuantity_By_PropID(kMedal), medals + 1);
    ASSERT_TRUE(waitFor(isBound));

    // The server dies and returns.
    server.stop(SIGKILL);
    // A killed server says no goodbye, so the lost chat binding is the sign that the game has
    // noticed.
    ASSERT_TRUE(waitFor([] { return !isBound(); }));
    // With nobody to answer, the request must still end, with code 1. The address was set once in
    // the constructor, so the restarted server is reached only on the same port.
    play(
        "A0", [] { return facade().TaskInfoGet(); }, "1");
    server.start();
    play("A0", [] { return facade().TaskInfoGet(); });
    ASSERT_TRUE(waitFor(isBound));

    // Whoever signs in anew finds the same.
    const std::string before = state();
    // Copied before the player is emptied, so that everything compared below has come from the
    // server again. The crystals, last in the list, must be equal. For the whole list the first
    // amount that differs decides the comparison.
    const auto resources = player().playerResourcesInfo.amounts;
    player().cleanSharedPlayerInfo();
    signIn("Nobody");
    EXPECT_EQ(state(), before);
    EXPECT_EQ(player().playerResourcesInfo.getdiamondNumber(), resources.back());
    EXPECT_GE(player().playerResourcesInfo.amounts, resources);
}

TEST_F(FirstHour, OutlivesABadNetwork) {
    signIn("Captain.Ahead");
    const std::string before = state();
    server.stop();
    server.start({"--cut", "2", "--garble", "3", "--delay", "5"});
    // Sending any of these again and again has to leave state() as it was, or the comparison at
    // the end fails.
    const std::function<int()> requests[] = {
        [] { return facade().UserUpdateComplete36(); }, [] { return facade().ShipPK80(); },
        [] { return facade().TaskInfoGet(); },          [] { return facade().World73(); },
        [] { return facade().CommerderInfoGet(); },     [] { return facade().GiftC5(2); },
    };
    for (int round = 0; round < 5; ++round) {
        for (const std::function<int()>& request : requests) {
            // Each request is repeated until it is accepted and then left to finish. Its result is
            // not checked, since any of the thirty may fail on such a connection; what counts is
            // that the game never stays busy.
            ASSERT_TRUE(waitFor([&] { return request() == kRequestSent; }));
            ASSERT_TRUE(waitFor([] { return !facade().m_bNetBusy; }));
        }
    }
    server.stop();
    server.start();
    // Against the undisturbed server both must succeed again, so player and fleets are fresh
    // before they are compared.
    play("36", [] { return facade().UserUpdateComplete36(); });
    play("80", [] { return facade().ShipPK80(); });
    EXPECT_EQ(state(), before);
}
