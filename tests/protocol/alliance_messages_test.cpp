#include <gmock/gmock.h>

#include "engine/base/Log.h"
#include "game/GameplayerOne/GameFightOne.h"
#include "game/Gameplayerinfo/GamePlayerArena.h"
#include "game/tables/ItemIds.h"
#include "localserver/PlayerRecordWriter.h"
#include "tests/support/SamplePlayer.h"
#include "tests/support/SentMessages.h"

// The alliance and the arena.

namespace {

class AllianceMessagesTest : public SentMessagesTest {
protected:
    AllianceMessagesTest() {
        player.m_strNickName = "Wolf";
        player.m_C_PlayerUnionInfo.Join_The_Union("A001", "04Gull00000000000000");
    }
    PlayerRecordWriter server() const { return {other, true}; }
    int items(int id) const { return player.playerPropInfo.getPropQuantity_By_PropID(id); }
    std::string forScreen(const char* key = "retData") const { return heard.back().second.dict().get(key); }
    std::string alliance() const { return player.m_C_PlayerUnionInfo.get_UnionID(); }

    PlayerRecord other = grownPlayer();  // as the server knows the player: in alliance A007
    const std::string battle = std::string(223, '1');
};

const GamePlayerFleet& smallFleet() {
    static const GamePlayerFleet fleet = [] {
        GamePlayerFleet fleet;
        fleet.setDiverErurQuantity(1, 6, 10);
        fleet.setDiverErurQuantity(3, 28, 345);
        return fleet;
    }();
    return fleet;
}

}  // namespace

TEST_F(AllianceMessagesTest, SendsWhatAMemberAsksFor) {
    player.m_C_PlayerUnionInfo.set_oilDonateTimes(3);
    player.m_C_PlayerUnionInfo.set_moneyDonateTimes(1);
    const std::string fleet = smallFleet().getQenStringFleetInfo();
    const struct {
        std::function<int()> call;
        std::string sent;
        int first, second;
        std::string text;
    } kCases[] = {
        {[&] { return facade.UnionE6(); }, "E6", 0, 0, ""},
        {[&] { return facade.UnionE7(2); }, "E7|2", 2, 0, ""},
        {[&] { return facade.UnionE8(); }, "E8", 0, 0, ""},
        {[&] { return facade.UnionE9(3); }, "E9|3", 3, 0, ""},
        {[&] { return facade.UnionEA("Bob", 1, 2); }, "EA|Bob|1|2|Wolf", 1, 2, "Bob"},
        {[&] { return facade.UnionEB("2", "3", 1); }, "EB|2|3|1", 3, 0, ""},
        {[&] { return facade.UnionEB("2", "7", 2); }, "EB|2|7|2", 1, 0, ""},
        {[&] { return facade.UnionEC(); }, "EC", 0, 0, ""},
        {[&] { return facade.UnionED(4); }, "ED|4", 4, 0, ""},
        {[&] { return facade.UnionEF(5, 1, 1, &smallFleet()); }, "EF|5|" + fleet + "|1|1", 5, 3, ""},
        {[&] { return facade.UnionEG(); }, "EG", 0, 0, ""},
        {[&] { return facade.UnionEH("Bob", 2); }, "EH|Bob|2|Wolf", 0, 0, ""},
        {[&] { return facade.UnionEI("Hello", 1); }, "EI|Hello|1", 1, 0, "Hello"},
        {[&] { return facade.UnionEJ("Hi", "All"); }, "EJ|Wolf|Hi|All", 0, 0, "A123456789|A001|Wolf|Hi|All"},
        {[&] { return facade.UnionEK(); }, "EK", 0, 0, ""},
    };
    for (const auto& test : kCases) {
        SCOPED_TRACE(test.sent);
        facade.m_bNetBusy = false;
        static_cast<RequestArguments&>(facade) = {};
        EXPECT_EQ(test.call(), 0);
        EXPECT_EQ(sent(), test.sent.substr(0, 2) + "|A123456789|A001" + test.sent.substr(2));
        EXPECT_EQ(arguments().m_iTransArg1, test.first);
        EXPECT_EQ(arguments().m_iTransArg2, test.second);
        EXPECT_EQ(arguments().m_strTransArg, test.text);
        EXPECT_EQ(test.call(), kRequestBusy);
    }
    player.m_C_PlayerUnionInfo.Exit_The_Union();
    for (const auto& test : kCases) {
        facade.m_bNetBusy = false;
        EXPECT_EQ(test.call(), 4) << test.sent;
    }
    EXPECT_EQ(sent(), "");
}

TEST_F(AllianceMessagesTest, FindsAnAlliance) {
    player.playerResourcesInfo.setmoneyNumber(500'000);
    EXPECT_EQ(facade.UnionE4("A007", "Sharks", 3), 3) << "the player has one";
    EXPECT_EQ(facade.UnionE5("Gulls"), 3);
    player.m_C_PlayerUnionInfo.Exit_The_Union();
    player.m_C_PlayerUnionInfo.setApply_UnionIDs("A0010000A00700000000");
    const struct {
        std::function<int()> call;
        int result;
        std::string sent;
    } kCases[] = {
        {[&] { return facade.UnionE1(2); }, 0, "E1|A123456789|2"},
        {[&] { return facade.UnionE2("Sharks"); }, 0, "E2|A123456789|Sharks"},
        {[&] { return facade.UnionE3("Sharks", "A007"); }, 0, "E3|A123456789|Sharks|A007"},
        {[&] { return facade.UnionE4("A007", "Sharks", 1); }, 5, ""},
        {[&] { return facade.UnionE4("A002", "Rays", 1); }, 0, "E4|A123456789|A002|1"},
        {[&] { return facade.UnionE4("A002", "Rays", 2); }, 6, ""},
        {[&] { return facade.UnionE4("A007", "Sharks", 2); }, 0, "E4|A123456789|A007|2"},
        {[&] { return facade.UnionE4("A007", "Sharks", 3); }, -1, ""},
        {[&] { return facade.UnionE5(std::string(19, 'x')); }, 4, ""},
        {[&] { return facade.UnionE5(std::string(18, 'x')); }, 0, "E5|A123456789|" + std::string(18, 'x')},
    };
    for (const auto& test : kCases) {
        facade.m_bNetBusy = false;
        EXPECT_EQ(test.call(), test.result);
        EXPECT_EQ(sent(), test.sent);
    }
    facade.m_bNetBusy = false;
    player.playerResourcesInfo.setmoneyNumber(499'999);
    EXPECT_EQ(facade.UnionE5(std::string(19, 'x')), 2);
    player.m_C_PlayerUnionInfo.setApply_UnionIDs("A001A002A00700000000");
    EXPECT_EQ(facade.UnionE4("A008", "Rays", 1), 7);
}

TEST_F(AllianceMessagesTest, ListsTheRanking) {
    const std::string row(34, 'x'), shortRow(33, 'y');
    const struct {
        std::string body, rows, total;
    } kCases[] = {
        {"", "", ""},
        {"45|" + row + "|" + shortRow + "|" + row + "|", row + "|" + row, "45"},
        {"45|" + row + "|" + row, row, "45"},
    };
    for (const auto& test : kCases) {
        facade.m_iTransArg1 = 3;
        EXPECT_EQ(answer(test.body, "00", "E1"), "00");
        EXPECT_EQ(forScreen(), test.rows);
        EXPECT_EQ(forScreen("retDataType"), "3");
        EXPECT_EQ(forScreen("retDataType2"), test.total);
    }
}

TEST_F(AllianceMessagesTest, PassesOnWhatIsLongEnough) {
    const struct {
        const char* id;
        std::string good, bad, shown;
    } kCases[] = {
        {"E2", std::string(38, 'x'), std::string(37, 'x'), std::string(38, 'x')},
        {"E3", "1|2|3|4|5|6|7", "1|2|3|4|5|6", "1|2|3|4|5|6|7"},
        {"EC", std::string(380, 'x'), std::string(379, 'x'), std::string(380, 'x')},
        {"ED", server().membership() + "|status", server().membership(), "status"},
    };
    for (const auto& test : kCases) {
        EXPECT_EQ(answer(test.bad, "00", test.id), "96") << test.id;
        EXPECT_EQ(answer(test.good, "00", test.id), "00") << test.id;
        EXPECT_EQ(forScreen(), test.shown);
    }
    for (const char* id : {"E7", "E9", "EG", "EI", "EK"}) {
        EXPECT_EQ(answer("x", "00", id), "00");
        EXPECT_EQ(forScreen(), "x");
    }
    for (const char* id : {"EA", "EH"}) {
        EXPECT_EQ(answer("x|y|z", "00", id), "00");
        EXPECT_EQ(forScreen() + forScreen("retData2"), "xy");
    }
}

TEST_F(AllianceMessagesTest, KeepsTheMembership) {
    for (const char* id : {"E4", "E5", "E6"}) {
        player.m_C_PlayerUnionInfo.Exit_The_Union();
        EXPECT_EQ(answer(server().membership() + "x", "00", id), "96");
        EXPECT_EQ(alliance(), "FFFF");
        EXPECT_EQ(answer(server().membership(), "00", id), "00");
        EXPECT_EQ(alliance(), "A007");
    }
    const std::string skills(60, '1');
    player.m_C_PlayerUnionInfo.m_iDonatePoints = 5;
    EXPECT_EQ(answer("0|1|2|3|4|12|6|" + skills + "23|8|9", "00", "E8"), "96");
    EXPECT_EQ(player.m_C_PlayerUnionInfo.m_iDonatePoints, 5);
    EXPECT_EQ(answer("0|1|2|3|4|12|6|" + skills + "23|8|9|77", "00", "E8"), "00");
    EXPECT_EQ(player.m_C_PlayerUnionInfo.m_iDonatePoints, 77);
    EXPECT_EQ(player.m_C_PlayerUnionInfo.m_iUnionLevel, 12);
    EXPECT_EQ(player.m_C_Union.getUnionSkillLevel(), skills);
    EXPECT_EQ(player.m_C_Union.getUnionLevel() + ' ' + player.m_C_Union.getUnionExp(), "12 4");
}

TEST_F(AllianceMessagesTest, ABoxBringsItsMedals) {
    player.playerPropInfo.setPropQuantity_By_PropID(itemId::kMedal, 3);
    facade.m_iTransArg1 = 7;
    EXPECT_EQ(answer(server().membership() + "|status", "00", "ED"), "00");
    EXPECT_EQ(items(itemId::kMedal), 10);
}

TEST_F(AllianceMessagesTest, TakesADonation) {
    const std::string status = "070123" + std::string(60, '2');
    facade.m_iTransArg1 = 2;
    EXPECT_EQ(answer(server().membership() + status + "00050" + "1|2|3", "00", "EB"), "96");
    EXPECT_EQ(alliance(), "A001");
    EXPECT_EQ(answer(server().membership() + status + "00050" + server().resources(), "00", "EB"), "00");
    EXPECT_EQ(alliance(), "A007");
    EXPECT_EQ(forScreen(), status);
    EXPECT_EQ(player.m_C_PlayerUnionInfo.m_iUnionLevel, 7);
    EXPECT_EQ(player.m_C_Union.getUnionExp(), "0123");
    EXPECT_EQ(player.m_C_PlayerUnionInfo.m_iDonatePoints, 50);
    EXPECT_EQ(player.playerResourcesInfo.getdiamondNumber(), 66);
    EXPECT_THAT(log::take(), testing::Contains("消息类型为[EB00]"));
}

TEST_F(AllianceMessagesTest, FightsAnEliteStage) {
    player.playerPropInfo.setPropQuantity_By_PropID(2001, 1);
    player.playerPropInfo.setPropQuantity_By_PropID(2002, 0);
    player.m_C_PlayerUnionInfo.m_iUnionLevel = 3;
    facade.m_iTransArg1 = 5;
    facade.m_iTransArg2 = 3;
    const std::string fought = "2|900|" + server().commander() + "|stages|" + battle;
    EXPECT_EQ(answer(fought, "00", "EF"), "00");
    EXPECT_EQ(forScreen(), "stages");
    EXPECT_EQ(player.m_C_PlayerUnionInfo.m_iChallengingTimes, 2);
    EXPECT_EQ(player.m_C_PlayerUnionInfo.m_iUnionLevel, 3);
    EXPECT_EQ(items(2001), 0);
    EXPECT_EQ(items(2002), 0) << "never below";
    EXPECT_EQ(GameFightOne::sharedGameFightOne()->stage, 5);
    EXPECT_EQ(GameFightOne::sharedGameFightOne()->experience, 900);
    EXPECT_EQ(answer(fought + "|080001", "00", "EF"), "00");
    EXPECT_EQ(player.m_C_PlayerUnionInfo.m_iUnionLevel, 8);
    EXPECT_EQ(answer("2|900|" + server().commander() + "|stages|short", "00", "EF"), "96");
    EXPECT_EQ(answer("2|900|01|stages|" + battle, "00", "EF"), "96");
}

// --- The arena

TEST_F(AllianceMessagesTest, AsksForTheArena) {
    player.playerCommanderInfo.maximumBattle = 4321;
    const struct {
        std::function<int()> call;
        std::string sent;
    } kCases[] = {
        {[&] { return facade.ArenaG1(); }, "G1|A123456789|0004321"},
        {[&] { return facade.ArenaG2(&smallFleet()); },
         "G2|A123456789|0004321|060100000028345000000000000000"},
        {[&] { return facade.ArenaG3(41, "Bob"); }, "G3|A123456789|0004321|41|1|Bob"},
        {[&] { return facade.ArenaG4(); }, "G4|A123456789"},
        {[&] { return facade.ArenaG5(); }, "G5|A123456789"},
        {[&] { return facade.ArenaG6(2); }, "G6|A123456789|2"},
    };
    for (const auto& test : kCases) {
        facade.m_bNetBusy = false;
        GamePlayerArena::sharedGamePlayerArena()->entries[0].rank = 45;
        EXPECT_EQ(test.call(), 0);
        EXPECT_EQ(sent(), test.sent);
        if (test.sent.starts_with("G3")) {
            EXPECT_EQ(arguments().m_iTransArg1, 45) << "the player's own rank";
        }
    }
}

namespace {

std::string arena(int rank, const std::string& reward = "") {
    return "1700000500|" + std::to_string(rank) + "|2|100|0|010120000006028000000000000000|1700000000" +
           reward + "&241*Bob*17|40*Cleo*18";
}

}  // namespace

TEST_F(AllianceMessagesTest, EntersTheArena) {
    player.m_strArenaInfo = "old";
    EXPECT_EQ(answer("EEEE", "00", "G1"), "00");
    EXPECT_EQ(player.m_strArenaInfo, "");
    EXPECT_EQ(answer(arena(42) + "&1&News", "00", "G1"), "00");
    EXPECT_EQ(player.m_strArenaInfo, "News");
    EXPECT_EQ(forScreen("retData"), "1") << "the reward of yesterday's rank waits";
    EXPECT_EQ(player.m_C_NoticeInfo.m_iRewardCount, 0) << "only what waits on the reward board counts";
    EXPECT_EQ(GamePlayerArena::sharedGamePlayerArena()->entries[0].rank, 42);
    for (const char* id : {"G1", "G2"}) EXPECT_EQ(answer("42", "00", id), "96");
    EXPECT_EQ(GamePlayerArena::sharedGamePlayerArena()->entries[0].rank, 42);
}

TEST_F(AllianceMessagesTest, ChangesPlacesWithTheLoser) {
    facade.m_iTransArg1 = 1;
    const std::string page = "9|Wolf|1|1*1|Ann|30|900*2|Bob|29|800*3|Cleo|28|700*4*";
    EXPECT_EQ(answer(page, "00", "G6"), "00");
    EXPECT_EQ(player.m_arrArenaRank.size(), 4u);
    EXPECT_EQ(player.m_strArenaInfo, "Ann") << "the port's sign names who leads";
    EXPECT_EQ(forScreen("retDataType"), "4");

    const std::string own = arena(2, "|1|505|Bob");
    const struct {
        int before;
        std::string reply, code, ranks;
    } kCases[] = {
        {3, own + "&" + battle.substr(1), "96", "Ann Bob Cleo"},
        {3, own, "96", "Ann Bob Cleo"},
        {2, own + "&" + battle, "00", "Ann Bob Cleo"},
        {3, own + "&" + battle, "00", "Ann Wolf Bob"},
        {45, arena(1) + "&" + battle + "&News", "00", "Wolf Wolf Bob"},
        {45, arena(4) + "&" + battle, "00", "Wolf Wolf Bob"},
    };
    int before = items(505);
    for (const auto& test : kCases) {
        facade.m_iTransArg1 = test.before;
        EXPECT_EQ(answer(test.reply, "00", "G3"), test.code);
        std::string ranks;
        for (int row = 0; row < 3; ++row) ranks += (row ? " " : "") + player.m_arrArenaRank[row][1];
        EXPECT_EQ(ranks, test.ranks);
    }
    EXPECT_EQ(player.m_arrArenaRank[2], (std::vector<std::string>{"3", "Bob", "29", "800"}));
    EXPECT_EQ(items(505), before + 2);
    EXPECT_EQ(player.m_strArenaInfo, "News");
    EXPECT_EQ(GameFightOne::sharedGameFightOne()->kind, FightType::Arena);

    facade.m_iTransArg1 = 2;
    EXPECT_EQ(answer(page, "00", "G6"), "00");
    EXPECT_EQ(player.m_arrArenaRank.size(), 8u);
}

TEST_F(AllianceMessagesTest, CollectsAndPaysInTheArena) {
    GamePlayerArena& state = *GamePlayerArena::sharedGamePlayerArena();
    player.playerResourcesInfo.setdiamondNumber(10);
    state.rewardWaiting = true;
    EXPECT_EQ(answer("7|505", "00", "G4"), "96");
    EXPECT_FALSE(state.rewardWaiting);
    EXPECT_EQ(player.playerResourcesInfo.getdiamondNumber(), 10);
    int before = items(505);
    EXPECT_EQ(answer("7|505|20", "00", "G4"), "00");
    EXPECT_EQ(player.playerResourcesInfo.getdiamondNumber(), 30);
    EXPECT_EQ(items(505), before + 1);

    state.CoolingTime = 100;
    for (const char* balance : {"", "x", "-4"}) EXPECT_EQ(answer(balance, "00", "G5"), "96");
    EXPECT_EQ(player.playerResourcesInfo.getdiamondNumber(), 30);
    EXPECT_EQ(answer("25", "00", "G5"), "00");
    EXPECT_EQ(player.playerResourcesInfo.getdiamondNumber(), 25);
    EXPECT_EQ(state.CoolingTime, 0);
}
