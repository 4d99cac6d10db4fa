#include <gmock/gmock.h>

#include <ctime>
#include <functional>
#include <set>

#include "engine/service/Files.h"
#include "game/GameplayerOne/GamePlayerBuildingOne.h"
#include "game/GameplayerOne/GamePlayerServiceOne.h"
#include "game/GameplayerOne/GamePlayerShipOne.h"
#include "game/GameplayerOne/GamePlayerTechnologyOne.h"
#include "game/core/GameChannelPayment_ChannelSDK.h"
#include "game/core/GameChannelSDKHelper.h"
#include "game/core/OneOf.h"
#include "tests/support/LocalServer.h"
#include "tests/support/SampleReplies.h"
#include "tests/support/ServedMessages.h"

// The whole protocol through real connections: each request reaches the server once, and its reply the
// screens once.

namespace {

class EveryMessage : public ServedMessagesTest {
protected:
    EveryMessage() {
        GameChannelSDKHelper::sharedGameChannelSDKHelper()->initPlugins();
        GameChannelPayment_ChannelSDK::sharedGameChannelPayment_ChannelSDK()->channelSDK_ReLogin();
        fleet.set_FleetID("77");
        fleet.set_m_iPKType(3);
        fleet.setDiverErurQuantity(1, 5, 30);
        fleet.set_iEndPOS_X(2);  // wild land
        fleet.set_iEndPOS_Y(5);
    }

    static constexpr int kFactory = 16;
    static constexpr int kCrate = 21;  // its place in the bag

    // A player who can afford everything, with the first thing of each kind chosen and nothing in work.
    void beginAnew() {
        player.cleanSharedPlayerInfo();
        static_cast<PlayerRecord&>(player) = PlayerRecord();
        for (int number = 1; number <= GamePlayerBuildingInfo::kBuildings; ++number)
            player.playerBuildingInfo.setLevel(number, number == 1 ? 30 : 9);
        player.m_strPlayerID = "A123456789";
        player.m_strNickName = "Admiral";
        player.m_lParseTime = clock::now();
        player.m_lUpdateTime = std::time(nullptr);  // the local server has no other clock
        player.m_bBookmarksFetched = player.m_bSocialListFetched = true;
        player.playerResourcesInfo.amounts = {9'000'000, 9'000'000, 9'000'000, 9'000'000, 9'000'000, 100'000};
        for (int item : {1005, 1006, 2021}) player.playerPropInfo.setPropQuantity_By_PropID(item, 9);
        for (int item : {17, 2022}) player.playerPropInfo.setPropQuantity_By_PropID(item, 0);
        player.m_C_PlayerShipInfoPK.cleanSharedShipInfoPK();
        player.playerCommanderInfo.level = 70;
        player.playerCommanderInfo.popularityLevel = 69;
        player.playerShipInfo.setShipQuantity(5, 30);
        player.playerTaskInfo.maximumRounds = 10;
        player.playerCommanderInfo.defenceLevel = 5;
        player.playerCommanderInfo.energy = 10;
        player.playerTaskInfo.line(1)->complete = true;
        player.playerBuildingInfo.setBuildingType(kFactory, 1);
        player.m_strFirstRecharge = "1";
        player.m_iWorldPosX = player.m_iWorldPosY = 4;
        player.setPlayerVipLevel(9);
        player.Calculated_on_basic_data();
        building.getOneBuildingInfobyNumber(kFactory);
        technology.getOneTechnologyInfobyNumber(1, 9, 70);
        ship.getOneShipInfobyIndex(1, 9);
        service.getOnepropInfobyNumber(1);
        facade.m_strTransArg = facade.m_strTransArg2 = "";
        facade.m_bCollectListChanged = true;
        facade.m_iTransArg1 = 1;
        facade.m_iFollowStep = 0;
    }
    std::function<int()> research(const std::function<int()>& request) {
        return [=, this] {
            technology.isResearching = true;
            jobs.research[0] = {1, 0, 60};
            return request();
        };
    }
    std::function<int()> working(const std::function<int()>& request) {
        return [=, this] {
            jobs.buildings[0] = {kFactory, 0, 60};
            jobs.shipLines[0][0] = jobs.items[0] = {1, 1, 60};
            return request();
        };
    }
    std::function<int()> atSea(const std::function<int()>& request, int mission) {
        return [=, this] {
            fleet.set_m_iPKType(mission);
            fleet.set_lStartTime(player.m_lUpdateTime);
            fleet.set_m_iSailingTime(600);
            player.m_C_PlayerShipInfoPK.addOneFleet(fleet);
            return request();
        };
    }
    std::function<int()> withItem(int item, const std::function<int()>& request) {
        return [=, this] {
            player.playerPropInfo.setPropQuantity_By_PropID(item, 1);
            return request();
        };
    }
    std::function<int()> asMember(const std::function<int()>& request) {
        return [=, this] {
            player.m_C_PlayerUnionInfo.Join_The_Union("A001", "08Lanterns0000000000");
            return request();
        };
    }

    struct Message {
        std::string id;
        std::function<int()> request;
        std::string follows = "";  // the request that the reply leads to
        int heard = 1;             // notifications for the screens
    };
    std::vector<Message> messages();

    // --- With the local server, which has him as this message needs him.
    void signInAt(const LocalServer& local) {
        buildSettings().listServicePort = facade.m_szServerPort = std::to_string(local.port());
        facade.pointAtGameServer();
        finish(facade.ServerloginWithMac());
        finish(facade.UserregisterWithPlayerNo("1", "Admiral"));
        idThere = player.m_strPlayerID;
        ASSERT_EQ(idThere.size(), 10u);
    }
    void finish(int sent) {
        EXPECT_EQ(sent, 0);
        heard.clear();
        EXPECT_TRUE(until([&] { return !facade.m_bNetBusy; }));
        GameSysNotifyPool::sharedGameSysNotifyPool()->msgSendscheduleUpdate(0);
    }
    void prepare(LocalServer& local, const Message& message) {
        beginAnew();
        player.m_strPlayerID = idThere;
        facade.m_bNetBusy = true;  // only the player is made ready for it
        message.request();
        facade.openSocket();
        local.stop();
        player.setUpdateTime(std::time(nullptr));  // no time has passed for him
        const std::string file = local.folder() / (idThere + ".player");
        std::string content;
        for (const std::string& line : splitText(files::readPath(file).value(), "\n")) {
            const PlayerRecordWriter write(player, true);
            if (line.starts_with("record "))
                content += "record " + write.record();
            else if (line.starts_with("place "))
                content += "place 004004";
            else if (line.starts_with("duty "))
                content += "duty 2";  // a deputy, when he is in an alliance
            else if (line.starts_with("fleets "))
                content += "fleets " + write.fleets(player.m_C_PlayerShipInfoPK);
            else
                content += line;
            content += '\n';
        }
        ASSERT_TRUE(files::replace(file, content));
        local.start();
    }
    std::string idThere;
    // It asks for what is not there, or for what the local server does not play.
    static bool isPlayed(const std::string& id) {
        return !isOneOf(id, {"14", "C7", "C8", "C9", "CA", "EA", "ED", "EH", "F3", "G3", "G4"});
    }

    GamePlayerWorkingInfo& jobs = player.playerWorkingInfo;
    GamePlayerBuildingOne& building = *GamePlayerBuildingOne::sharedGamePlayerBuildingOne();
    GamePlayerTechnologyOne& technology = *GamePlayerTechnologyOne::sharedGamePlayerTechnologyOne();
    GamePlayerShipOne& ship = *GamePlayerShipOne::sharedGamePlayerShipOne();
    GamePlayerServiceOne& service = *GamePlayerServiceOne::sharedGamePlayerServiceOne();
    GamePlayerFleet fleet;
};

#define CALL(request) [&] { return facade.request; }

std::vector<EveryMessage::Message> EveryMessage::messages() {
    return {
        {"01", CALL(ServergetServerList("1", false)), "02"},
        {"02", CALL(ServergetPayList("1")), "", 2},
        {"10", CALL(ServerloginWithMac()), "20", 0},
        {"12", CALL(ServerbindUserName("Admiral", "secret"))},
        {"11", CALL(ServerloginWithLoginNamePassWord("Admiral", "secret")), "20", 0},
        {"13", CALL(ServerchangePassWord("secret", "other"))},
        {"14", CALL(ServerbindInviterID14("B1"))},
        {"20", CALL(UserloginWithPlayerNo())},
        {"21", CALL(UserregisterWithPlayerNo("1", "Admiral"))},
        {"22", CALL(UsergetPlayerinfo22(1))},
        {"24", CALL(UserGetMailAndFightFlag()), "26"},
        {"25", CALL(UserSetGuideStep(3))},
        {"26", CALL(UserGetAlarm26())},
        {"27", CALL(UserCheckLine27())},
        {"34", CALL(UserCheckComplete34())},
        {"36", CALL(UserUpdateComplete36())},

        {"30", CALL(BuildingUpDate())},
        {"31", working(CALL(BuildingCompleteWorking()))},
        {"32", working(CALL(BuildingCancelWorking()))},
        {"33", CALL(BuildingDestroy())},
        {"35", CALL(BuildingAreaBuy())},
        {"40", CALL(TechnologyUpDate())},
        {"41", research(CALL(TechnologyCompleteWorking()))},
        {"42", research(CALL(TechnologyCancelWorking()))},
        {"50", CALL(ShipProduce(1))},
        {"51", working(CALL(ShipCompleteWorking()))},
        {"52", working(CALL(ShipCancelWorking(1)))},
        {"60", CALL(PropProduce(1))},
        {"61", working(CALL(PropCompleteWorking()))},
        {"62", working(CALL(PropCancelWorking(1)))},
        {"63", withItem(GamePlayerPropInfo::propIdAt(kCrate), CALL(PropUse(kCrate)))},
        {"64", CALL(PropBuy(1))},
        {"65", CALL(PropBuyAndUse(kCrate))},
        {"H1", CALL(PropShopListH1())},
        {"H2", CALL(PropBuyFromShopH2(2013, 5))},

        {"70", CALL(World70(480, 640))},
        {"7B", CALL(World7B(480, 640))},
        {"71", CALL(World71(480, 480, 1))},
        {"72", CALL(World72(480, 480, 1, 0))},
        {"73", CALL(World73())},
        {"74", CALL(World74())},
        {"75", [&] { return facade.m_bCollectListChanged = false, facade.World75(1, 2, "Isle", 1, 0, 0); }},
        {"76", CALL(World76()), "80"},
        {"77", CALL(World77(1, 2, 0)), "80"},
        {"78", CALL(World78())},
        {"79", CALL(World79("Ann", 1, 1, 0))},
        {"7A", CALL(World7A("Admiral"))},
        {"80", CALL(ShipPK80())},
        {"81", CALL(ShipPK81(&fleet))},
        {"82", atSea(CALL(ShipPK82("77")), 1)},
        {"83", atSea(CALL(ShipPK83("77")), 3), "26"},
        {"84", CALL(ShipPK84(&fleet))},
        {"85", [&] { return player.m_C_PlayerShipInfoPK.setPKShipQuantity(5, 3), facade.ShipPK85(0, 1); }},

        {"A0", CALL(TaskInfoGet())},
        {"A1", CALL(TaskComplete(1, 0))},
        {"A2", CALL(TaskRefresh(1))},
        {"A3", CALL(TaskDaily(1, 1))},
        {"D1", CALL(CheckPointInfoGet())},
        {"D2", CALL(CheckPointFight(&fleet, 1))},
        {"B0", CALL(CommerderInfoGet())},
        {"B1", CALL(CommerderSkillUpdate(1))},
        {"B2",
         [&] {
             player.playerCommanderInfo.set_commanderSkillLevel(1, 1);
             return facade.CommerderSkillReset();
         }},
        {"B3", CALL(CommerderBuyPopularity(1))},
        {"B4", CALL(CommerderGetPopularity())},
        {"B5", CALL(CommerderRandUpdate())},
        {"B6", CALL(CommerderBuyPower())},
        {"B7", withItem(2022, CALL(CommerderLeadershipUpdate()))},
        {"B8", CALL(CommerderLeadershipUpdate())},
        {"B9", CALL(CommerderGetPopularity_Day())},
        {"BA", CALL(CommerderGetPopularity_Daily())},
        {"BB", withItem(17, CALL(CommerderDefenseUpdate()))},
        {"BC", CALL(CommerderDefenseUpdate())},
        {"BD", CALL(CommerderDefenseRefresh(0))},
        {"C1", CALL(GiftC1(1))},
        {"C2", CALL(GiftC2(1, 0, 1, 0, 1))},
        {"C3", CALL(GiftC3("FARWATER"))},
        {"C4", CALL(GiftC4())},
        {"C5", CALL(GiftC5(3))},
        {"C6", CALL(GiftC6(2, "2"))},
        {"C7", CALL(GiftC7("1"))},
        {"C8", CALL(GiftC8("1"))},
        {"C9", CALL(GiftC9(1))},
        {"CA", CALL(GiftCA())},

        {"E1", CALL(UnionE1(1))},
        {"E2", CALL(UnionE2("Lanterns"))},
        {"E3", CALL(UnionE3("Lanterns", "A001"))},
        {"E4", CALL(UnionE4("A001", "Lanterns", 1))},
        {"E5", CALL(UnionE5("Sharks"))},
        {"E6", asMember(CALL(UnionE6()))},
        {"E7", asMember(CALL(UnionE7(1)))},
        {"E8", asMember(CALL(UnionE8()))},
        {"E9", asMember(CALL(UnionE9(1)))},
        {"EA", asMember(CALL(UnionEA("Bob", 1, 2)))},
        {"EB", asMember(CALL(UnionEB("1", "1", 1)))},
        {"EC", asMember(CALL(UnionEC()))},
        {"ED", asMember(CALL(UnionED(1)))},
        {"EF", asMember(CALL(UnionEF(1, 0, 0, &fleet)))},
        {"EG", asMember(CALL(UnionEG()))},
        {"EH", asMember(CALL(UnionEH("Bob", 1)))},
        {"EI", asMember(CALL(UnionEI("Ahoy", 1)))},
        {"EJ", asMember(CALL(UnionEJ("Ahoy", "All")))},
        {"EK", asMember(CALL(UnionEK()))},
        {"F1", CALL(MailTopF1(1, 1))},
        {"F2", CALL(MailTopF2(1, 1))},
        {"F3", CALL(MailTopF3("7", 1))},
        {"F4", CALL(MailTopF4("Admiral", "Ahoy", "You"))},
        {"F5", CALL(MailTopF5("7", 1))},
        {"G1", CALL(ArenaG1())},
        {"G2", CALL(ArenaG2(&fleet))},
        {"G3", CALL(ArenaG3(41, "Bob"))},
        {"G4", CALL(ArenaG4())},
        {"G5", CALL(ArenaG5())},
        {"G6", CALL(ArenaG6(1))},
        {"P0", CALL(PayGetOrderTrace("p01", 1))},
    };
}

}  // namespace

TEST_F(EveryMessage, IsSentOnceAndItsReplyHandledOnce) {
    std::map<std::string, std::string> replies = sampleReplies(grownPlayer());
    std::set<std::string> unsent;
    std::string plain;  // without a row: nobody waits for these
    for (const std::string& id : registeredIds()) unsent.insert(id);
    for (const Message& message : messages()) {
        SCOPED_TRACE(message.id);
        if (unsent.erase(message.id) == 0) plain += message.id + " ";
        beginAnew();
        const int sent = message.request();
        EXPECT_EQ(sent, 0);
        if (sent != 0) continue;
        EXPECT_EQ(atServer(), message.id);
        heard.clear();
        serve(replies[message.id]);
        int scenes = 0;
        for (const auto& [scene, payload] : heard) {
            if (scene == notification::mainPromptNow) continue;
            ++scenes;
            EXPECT_FALSE(payload.dict().contains("_Net_RetCode"))
                << payload.dict().get("_Net_RetCode") << "; does sampleReplies() have a body for it?";
            EXPECT_TRUE(payload.isText() || payload.dict().get("_Net_TransType") == message.id);
        }
        EXPECT_EQ(scenes, message.heard);
        EXPECT_EQ(facade.m_bNetBusy, !message.follows.empty());
        if (facade.m_bNetBusy) {
            EXPECT_EQ(atServer(), message.follows);
        }
        facade.openSocket();
    }
    EXPECT_TRUE(received.take().empty());
    EXPECT_EQ(plain, "C8 C9 CA ");
    EXPECT_THAT(unsent, testing::IsEmpty()) << "messages() has no request for these";
}

// Client and server play by the same rules: what the game sends for a player, the local server grants him.
TEST_F(EveryMessage, IsGrantedByTheLocalServer) {
    LocalServer local;
    ASSERT_NO_FATAL_FAILURE(signInAt(local));
    for (const Message& message : messages()) {
        SCOPED_TRACE(message.id);
        ASSERT_NO_FATAL_FAILURE(prepare(local, message));
        finish(message.request());
        std::string error;
        for (const auto& [scene, payload] : heard)
            if (scene.ends_with("Error"))
                error = payload.isText() ? payload.text() : payload.dict().get("_Net_RetCode");
        EXPECT_EQ(error.empty(), isPlayed(message.id)) << error;
        EXPECT_NE(error, "96");
    }
}

// An order over a line that loses its request or its reply. What reaches the server of this test goes on to
// the other one.
TEST_F(EveryMessage, IsSettledWhenItsAnswerIsLost) {
    // What the player is told after a lost reply and after a lost request; nothing when the record takes the
    // reply's place.
    constexpr struct {
        const char *done, *notDone, *orders;
    } kOutcomes[] = {
        {"", "L2",
         "30 31 32 33 35 40 41 42 50 51 52 60 61 62 64 H2 76 77 81 82 83 85 A1 A2 A3 B1 B2 B3 B4 B5 B6 B7 B8 "
         "BB BC BD E4 E5 E6"},
        {"L1", "L2", "63 65 BA C1 C4 D2 EB EF"},
        {"L1", "L3", "C3"},
        {"L2", "L2", "14 ED G4 G5"},  // there was nothing to do
        {"L3", "L3", "C7 EA EH EI EJ F4 G2 G3"},
        {"L4", "L3", "72"},
    };
    std::set<std::string> untried;
    for (const std::string& id : registeredIds())
        if (rowOf(id).leaves != Nothing) untried.insert(id);
    LocalServer local;
    ASSERT_NO_FATAL_FAILURE(signInAt(local));
    facade.m_szServerPort = std::to_string(server.port());
    facade.pointAtGameServer();
    // The id of the game's next request; none when it asks for nothing.
    auto relay = [&](bool arrives, bool returns) -> std::string {
        std::vector<std::pair<int, std::string>> requests;
        until([&] { return !(requests = received.take()).empty() || !facade.m_bNetBusy; });
        if (requests.empty()) return "";
        const auto& [from, message] = requests[0];
        if (arrives) {
            BareClient client(local.port());
            client.send(message);
            const std::string reply = client.receive();
            if (returns) server.send(from, reply);
        }
        server.close(from);
        const std::shared_ptr<ShortRequest> request = GameShortSocket::sharedGameShortSocket()->request();
        until([&] {
            return !facade.m_bNetBusy || GameShortSocket::sharedGameShortSocket()->request() != request;
        });
        return NetMsgHead(message).id;
    };
    const std::vector<Message> all = messages();
    for (const auto& [done, notDone, orders] : kOutcomes)
        for (const std::string& id : splitText(orders, " "))
            for (bool isReplyLost : {false, true}) {
                SCOPED_TRACE(id + (isReplyLost ? ": the reply is lost" : ": the request is lost"));
                const auto message =
                    std::find_if(all.begin(), all.end(), [&](const Message& one) { return one.id == id; });
                ASSERT_NO_FATAL_FAILURE(prepare(local, *message));
                facade.m_bInGame = true;
                GameSysMsgInfo::sharedGameSysMsgInfo()->cleanGameSysMsgInfo();
                heard.clear();
                ASSERT_EQ(message->request(), kRequestSent);
                EXPECT_EQ(relay(isReplyLost, false), id);
                for (int second = 0; second < 9 && facade.isPlayerWaiting(); ++second) {
                    pass(1);
                    for (std::string next = relay(true, true); !next.empty(); next = relay(true, true))
                        EXPECT_NE(next, id) << "it goes out again";
                }
                GameSysNotifyPool::sharedGameSysNotifyPool()->msgSendscheduleUpdate(0);
                std::string told = "nothing";
                for (const auto& [scene, payload] : heard)
                    if (payload.dict().get("_Net_TransType") == id) told = payload.dict().get("_Net_RetCode");
                EXPECT_EQ(told, isReplyLost ? done : notDone);
                untried.erase(id);
            }
    EXPECT_THAT(untried, testing::IsEmpty()) << "kOutcomes doesn't tell how these end";
}
