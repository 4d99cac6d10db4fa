/*
 * Plays both ends of the line. A test calls the facade and compares the returned number and the
 * text from sent(), or it hands a reply to answer() and compares the returned code and the
 * player's new state. Most replies with records are written by PlayerRecordWriter from `other`, so
 * the expected values are those of grownPlayer(). A reply given with an id needs no request before
 * it; where its meaning depends on the request, the test sets the facade's arguments by hand. The
 * code 96 stands for a reply that cannot be read.
 */
#include <gmock/gmock.h>

#include "engine/base/Log.h"
#include "engine/service/Store.h"
#include "game/GameplayerOne/GameFightOne.h"
#include "game/core/GameChannelSDKHelper.h"
#include "game/net/GameSysMsgInfo.h"
#include "localserver/PlayerRecordWriter.h"
#include "tests/support/SamplePlayer.h"
#include "tests/support/SentMessages.h"

using testing::Contains;
using testing::HasSubstr;
using testing::Not;

// Tasks, check points, gifts, notices, options and payments.

namespace {

// Built once and kept, so the rows of a table may hand out its address at any time. Its one entry
// of 10 is enough for CheckPointFight() to accept it.
const GamePlayerFleet& smallFleet() {
    static const GamePlayerFleet fleet = [] {
        GamePlayerFleet fleet;
        fleet.setDiverErurQuantity(1, 6, 10);
        return fleet;
    }();
    return fleet;
}

// The player starts with 28 crystals, which the code calls diamonds; later sums count from there.
// The server's player is put back to level 1, so that a reply brings a new level only where a test
// raises it.
class TaskMessagesTest : public SentMessagesTest {
protected:
    TaskMessagesTest() {
        player.playerResourcesInfo.setdiamondNumber(28);
        other.playerCommanderInfo.level = 1;
    }
    // Writes `other` as it stands at the moment of the call, in the wide layout. A test that needs
    // an earlier state has to keep the written text before it changes `other`.
    PlayerRecordWriter server() const { return {other, true}; }
    int crystals() const { return player.playerResourcesInfo.getdiamondNumber(); }
    int items(int id) const { return player.playerPropInfo.getPropQuantity_By_PropID(id); }

    PlayerRecord other = grownPlayer();  // as the server knows the player
};

}  // namespace

// The rows share one player and run in order: what a `given` sets still holds for the rows after
// it, so they can't be moved freely. With refreshRounds at 10, which is maximumRounds,
// TaskRefresh(2) gives 4 while TaskRefresh(1) still goes out; at 9 the former goes out too. The
// last number of TaskComplete(22, 0) follows the limit: 150 gives 00350, which is 200 more, and
// 201 gives 00251, which is 50 more.
TEST_F(TaskMessagesTest, SendsOrRefuses) {
    GamePlayerTaskInfo& tasks = player.playerTaskInfo;
    tasks.dailyMaximum = 5;
    tasks.maximumRounds = 10;
    const std::string id = "|A123456789";
    // An empty `given` leaves the state as the row before left it, and an empty `sent` demands
    // that a refused call puts nothing on the line.
    const struct {
        std::function<void()> given;
        std::function<int()> call;
        int result;
        std::string sent;
    } kCases[] = {
        {{}, [&] { return facade.TaskInfoGet(); }, 0, "A0" + id},
        {{}, [&] { return facade.TaskComplete(5, 0); }, 0, "A1" + id + "|5|0|00000"},
        {{}, [&] { return facade.TaskComplete(5, 1); }, 2, ""},
        {{}, [&] { return facade.TaskComplete(23, 0); }, 2, ""},
        {{}, [&] { return facade.TaskComplete(19, 1); }, 0, "A1" + id + "|17|1|00000"},
        {[&] { tasks.dailyMaximum = 6; }, [&] { return facade.TaskComplete(19, 1); }, 3, ""},
        {[&] { tasks.fewLinesOpen = true, tasks.limit = 150; }, [&] { return facade.TaskComplete(22, 0); }, 0,
         "A1" + id + "|22|0|00350"},
        {[&] { tasks.limit = 201; }, [&] { return facade.TaskComplete(22, 0); }, 0,
         "A1" + id + "|22|0|00251"},
        {[&] { tasks.refreshRounds = 10; }, [&] { return facade.TaskRefresh(2); }, 4, ""},
        {{}, [&] { return facade.TaskRefresh(1); }, 0, "A2" + id + "|1"},
        {{}, [&] { return facade.TaskRefresh(3); }, 2, ""},
        {[&] { tasks.refreshRounds = 9; }, [&] { return facade.TaskRefresh(2); }, 0, "A2" + id + "|2"},
        {{}, [&] { return facade.TaskDaily(7, 2); }, 5, ""},
        {{}, [&] { return facade.TaskDaily(7, 1); }, 0, "A3" + id + "|1|7"},
        {[&] { tasks.completedToday = 5; }, [&] { return facade.TaskDaily(7, 1); }, 4, ""},
        {[&] { tasks.dailySlot = 1; }, [&] { return facade.TaskDaily(7, 1); }, 5, ""},
        {{}, [&] { return facade.TaskDaily(7, 2); }, 0, "A3" + id + "|2|7"},
        {{}, [&] { return facade.CheckPointInfoGet(); }, 0, "D1" + id},
        {{}, [&] { return facade.CheckPointFight(&smallFleet(), 257); }, 2, ""},
        {{},
         [&] { return facade.CheckPointFight(&smallFleet(), 256); },
         0,
         "D2" + id + "|" + smallFleet().getQenStringFleetInfo() + "|256"},
        {{}, [&] { return facade.CheckPointFight(GamePlayerFleet::sharedGamePlayerFleet(), 1); }, 3, ""},
        {[&] { player.playerCommanderInfo.energy = 0; },
         [&] { return facade.CheckPointFight(&smallFleet(), 1); }, 4, ""},

        {{}, [&] { return facade.GiftC1(1); }, 0, "C1" + id + "|1"},
        {[&] { player.playerGiftInfo.freeDraws = 1; }, [&] { return facade.GiftC1(1); }, 2, ""},
        {{}, [&] { return facade.GiftC1(2); }, 0, "C1" + id + "|2"},
        {{}, [&] { return facade.GiftC1(3); }, 3, ""},
        {[&] { player.playerGiftInfo.paidDraws = 5; }, [&] { return facade.GiftC1(2); }, 2, ""},
        {{}, [&] { return facade.GiftC2(1, 0, 1, 1, 0); }, 0, "C2" + id + "|10110"},
        {{}, [&] { return facade.GiftC3("1234567"); }, 2, ""},
        {{}, [&] { return facade.GiftC3("1234567890"); }, 0, "C3" + id + "|1234567890|8001"},
        {{}, [&] { return facade.GiftC4(); }, 0, "C4" + id},
        {{}, [&] { return facade.GiftC5(3); }, 0, "C5" + id + "|3"},
        {{}, [&] { return facade.GiftC7("42"); }, 0, "C7" + id + "|42"},
        {{}, [&] { return facade.GiftC8("x"); }, 0, "C8" + id + "|x"},
        {{}, [&] { return facade.GiftC9(7); }, 0, "C9" + id + "|7"},
        {{}, [&] { return facade.GiftCA(); }, 0, "CA" + id},
    };
    // Early enough for GiftC3(), although the table is already built: its calls run only in the
    // loop below.
    facade.m_strChannelID = "8001";
    int row = 0;
    for (const auto& test : kCases) {
        SCOPED_TRACE(testing::Message() << "row " << ++row);
        if (test.given) test.given();
        // A request that went out in the row before has no answer, and would make this one come
        // back as busy.
        facade.m_bNetBusy = false;
        EXPECT_EQ(test.call(), test.result);
        EXPECT_EQ(sent(), test.sent);
    }
    // Shows the order of the checks. TaskRefresh(3), which gives 2 on a free line, is now busy,
    // but GiftC3() looks at the length of the code first and still gives 2. A missing server is
    // told even before the busy line.
    facade.m_bNetBusy = true;
    EXPECT_EQ(facade.TaskRefresh(3), kRequestBusy);
    EXPECT_EQ(facade.GiftC3("short"), 2);
    facade.m_szServerType = "0";
    EXPECT_EQ(facade.CheckPointFight(&smallFleet(), 0), kRequestNoServer);
}

// Three replies in turn: one at the player's own level, one that lifts him from 1 to 11, and one
// that breaks off before the ships.
TEST_F(TaskMessagesTest, RewardsATask) {
    const std::string sections = server().tasks() + server().commander() + server().items();
    const std::string ships = server().resources() + "*" + server().ships();
    // The text above was written at level 1 and stays so; what is written from here on says 11.
    other.playerCommanderInfo.level = 11;
    const std::string risen = "0" + server().tasks() + server().commander() + server().items() + ships;
    player.playerCommanderInfo.level = 1;

    const std::string prompted = "消息类型为[11010]";
    // Whatever a reply plans for later goes out only when the clock has moved on and the timed
    // messages are run.
    const auto sentLater = [&] {
        clock::set(clock::now() + 6);
        GameSysMsgInfo::sharedGameSysMsgInfo()->msgSendscheduleUpdate(0);
        return sent();
    };
    // Empties the log, so that the check below sees only what this reply has written.
    log::take();
    EXPECT_EQ(answer("0" + sections + ships, "00", "A1"), "00");
    EXPECT_EQ(player.playerTaskInfo.line(2)->step, 12);
    EXPECT_EQ(crystals(), 66);
    EXPECT_EQ(player.playerShipInfo.getShipQuantity(28), 280);
    EXPECT_THAT(log::take(), Contains(prompted));
    EXPECT_EQ(sentLater(), "");
    EXPECT_EQ(answer(risen, "00", "A1"), "00");
    EXPECT_EQ(sentLater(), "36|A123456789|101") << "a new level settles more";

    // 5 differs from the 66 in the reply, so a resource section that was taken over by mistake
    // would show. The star and the ships are missing here: the commander section before them
    // brings the level back from 11 to 1, but the resources don't count without the ships.
    player.playerResourcesInfo.setdiamondNumber(5);
    log::take();
    EXPECT_EQ(answer("0" + sections + server().resources(), "00", "A1"), "96");
    EXPECT_EQ(player.playerCommanderInfo.level, 1) << "what stands before the fault counts";
    EXPECT_EQ(crystals(), 5);
    EXPECT_THAT(log::take(), Not(Contains(prompted)));
}

// The same digit means something else for each id: 2 is answered by 25 for A1, by 28 for A2 and by
// 37 for C1. The last digit in each row ends in 96.
TEST_F(TaskMessagesTest, TellsWhyTheServerRefuses) {
    const struct {
        const char* id;
        const char* codes;  // for the digits 1, 2, ...
    } kCases[] = {{"A1", "A0 25 26 27 12 96"}, {"A2", "A0 28 12 96"}, {"A3", "A0 96"}, {"C1", "A0 37 12 96"}};
    for (const auto& test : kCases) {
        int digit = 0;
        for (const std::string& code : splitText(test.codes, " "))
            EXPECT_EQ(answer(std::to_string(++digit), "00", test.id), code) << test.id << digit;
    }
}

// The reply to A3 has a digit for success in front of the tasks, those to A0 and D1 begin with
// their section at once.
TEST_F(TaskMessagesTest, ReadsWhatTheServerKnows) {
    EXPECT_EQ(answer(server().tasks(), "00", "A0"), "00");
    EXPECT_EQ(player.playerTaskInfo.limit, 3050);
    other.playerTaskInfo.dailySlot = 4;
    EXPECT_EQ(answer("0" + server().tasks(), "00", "A3"), "00");
    EXPECT_EQ(player.playerTaskInfo.dailySlot, 4);
    EXPECT_EQ(answer(server().checkPoints(), "00", "D1"), "00");
    EXPECT_EQ(player.playerCheckPoints.getCheckPointStatus(100), '3');
    for (const char* id : {"A0", "D1"}) EXPECT_EQ(answer("0123", "00", id), "96");
}

// A reply to D2 has 223 characters of battle, two of reward, the check points and the commander,
// then ships, fleets and experience, each of the first two closed by an @.
TEST_F(TaskMessagesTest, FightsAtACheckPoint) {
    const std::string battle(223, '1');
    const std::string records = server().checkPoints() + server().commander();
    const std::string fleets = server().ships() + "@" + server().fleets(grownFleets()) + "@";
    const GameFightOne& fight = *GameFightOne::sharedGameFightOne();
    const struct {
        int checkPoint;
        const char* flag;
        int item, count;
    } kCases[] = {{50, "11", 2021, 1}, {177, "13", 2007, 3}, {178, "12", 2008, 2}, {50, "00", 2021, 0}};
    for (const auto& test : kCases) {
        int before = items(test.item);
        // Which item is the reward follows from the check point that was asked for, not from the
        // reply. The flag says whether there is one and how many: 177 with "13" gives three of
        // item 2007, 178 with "12" two of item 2008, and "00" gives nothing.
        facade.m_iTransArg1 = test.checkPoint;
        EXPECT_EQ(answer(battle + test.flag + records + fleets + "4711", "00", "D2"), "00");
        EXPECT_EQ(items(test.item), before + test.count);
        EXPECT_EQ(fight.kind, FightType::CheckPoint);
        EXPECT_EQ(fight.rewardCount, test.count);
        EXPECT_EQ(fight.experience, 4711);
    }
    EXPECT_EQ(player.m_C_PlayerShipInfoPK.m_iFleetCount, 2);
    EXPECT_EQ(player.playerCheckPoints.getCheckPointStatus(100), '3');

    // The commander in the reply has energy 13. A reply that ends with the records is refused as a
    // whole; a single character more lets them count, and only then do the ships prove unreadable.
    player.playerCommanderInfo.energy = 1;
    EXPECT_EQ(answer(battle + "11" + records, "00", "D2"), "96");
    EXPECT_EQ(player.playerCommanderInfo.energy, 1) << "too short: nothing changes";
    EXPECT_EQ(answer(battle + "11" + records + "x", "00", "D2"), "96");
    EXPECT_EQ(player.playerCommanderInfo.energy, 13);
}

TEST_F(TaskMessagesTest, OldServersSendNarrowRecords) {
    // The narrow layout and version 112 belong together, for the version tells the reader which
    // widths to expect.
    const PlayerRecordWriter old(other, false);
    const std::string tail = old.ships() + "@" + old.fleets({}) + "@7";
    int medals = items(2021);
    setDataVersion("112");
    // The check point is set anew for each call, because the reward depends on it.
    const auto fight = [&](const char* flag) {
        facade.m_iTransArg1 = 5;
        return answer(std::string(223, '1') + flag + old.checkPoints() + old.commander() + tail, "00", "D2");
    };
    EXPECT_EQ(fight("12"), "00");
    EXPECT_EQ(items(2021), medals) << "they know a single reward";
    EXPECT_EQ(fight("11"), "00");
    EXPECT_EQ(items(2021), medals + 1);
}

// For C3 a gift is eight digits, four for the kind and four for the number: 99990050 is 50
// crystals, so 28 become 78, and 00010002 is two of item 1. Half a gift at the end is passed over,
// but a reply without a whole one is refused.
TEST_F(TaskMessagesTest, TakesGifts) {
    player.playerPropInfo.setPropQuantity_By_PropID(1, 0);
    EXPECT_EQ(answer("9999005000010002", "00", "C3"), "00");
    EXPECT_EQ(crystals(), 78);
    EXPECT_EQ(items(1), 2);
    EXPECT_EQ(answer("999900500001000", "00", "C3"), "00");
    EXPECT_EQ(crystals(), 128);
    EXPECT_EQ(items(1), 2) << "half a gift is none";
    EXPECT_EQ(answer("9999005", "00", "C3"), "96");

    int boosts = items(2022);
    // The reply is empty, so what this gift holds is known to the game itself.
    EXPECT_EQ(answer("", "00", "C4"), "00");
    EXPECT_EQ(player.m_strFirstRecharge, "9");
    EXPECT_EQ(items(2022), boosts + 2);
    EXPECT_EQ(player.playerShipInfo.getShipQuantity(26), 2);

    player.m_C_NoticeInfo.m_arrPodium = {{"a", "41", "", "", "", ""}, {"b", "42", "", "", "", ""}};
    player.m_C_NoticeInfo.m_iRewardCount = 2;
    // Here a gift is ten digits, five and five: 1001500003 is three of ship 15, 0200100002 two of
    // item 2001, 9999900100 a hundred crystals.
    const std::string rewards = "1001500003020010000299999001005000100009";
    for (const char* id : {"42", "7"}) {
        // The id of the request picks the row to remove by its second field. 42 takes one away and
        // lowers the count; 7 is in no row, so both stay at 1, but the rewards are paid again.
        // Hence 128 crystals become 328.
        facade.m_strTransArg = id;
        EXPECT_EQ(answer(rewards, "00", "C7"), "00");
        EXPECT_EQ(player.m_C_NoticeInfo.m_iRewardCount, 1);
        EXPECT_EQ(player.m_C_NoticeInfo.m_arrPodium.size(), 1u);
    }
    EXPECT_EQ(player.playerShipInfo.getShipQuantity(15), 6);
    EXPECT_EQ(items(2001), 4);
    EXPECT_EQ(crystals(), 328);
    EXPECT_EQ(answer("999990010", "00", "C7"), "96");
}

// The number after the bar is the new amount of crystals. With "|8||7" the reply is accepted, yet
// the 8 is not taken over and the player keeps his 9.
TEST_F(TaskMessagesTest, DrawsFromTheLottery) {
    const std::string drawn = "01234" + server().gifts() + server().items() + server().ships();
    EXPECT_EQ(answer(drawn + "|9", "00", "C1"), "00");
    EXPECT_EQ(crystals(), 9);
    EXPECT_EQ(player.playerGiftInfo.paidDraws, 4);
    EXPECT_EQ(answer(drawn + "|8||7", "00", "C1"), "00");
    EXPECT_EQ(answer(drawn + "|x", "00", "C1"), "96");
    EXPECT_EQ(crystals(), 9);

    for (int draw : {1, 2, 3}) {
        // Cleared for each draw, or the count of the one before would remain. A refused draw sets
        // its own counter to the value at which GiftC1() stops asking: 1 for free draws, 5 for
        // paid ones.
        player.playerGiftInfo = {};
        facade.m_iTransArg1 = draw;
        EXPECT_EQ(answer("2", "00", "C1"), "37") << "none is left today";
        EXPECT_EQ(player.playerGiftInfo.freeDraws, draw == 1 ? 1 : 0);
        EXPECT_EQ(player.playerGiftInfo.paidDraws, draw == 2 ? 5 : 0);
    }
}

// One digit for success and then five options. With a digit missing the reply is refused and the
// earlier options stay.
TEST_F(TaskMessagesTest, KeepsTheOptions) {
    EXPECT_EQ(answer("011010", "00", "C2"), "00");
    const GamePlayerConfigInfo& options = player.m_C_PlayerConfigInfo;
    EXPECT_EQ(options.get_m_iAttack_Notification(), 1);
    EXPECT_EQ(options.get_m_iEnergy_Full_Notification(), 0);
    EXPECT_EQ(options.get_m_iAutoStayHere_For_Open_Mining(), 1);
    EXPECT_EQ(answer("01101", "00", "C2"), "96");
    EXPECT_EQ(options.get_m_iAttack_Notification(), 1);
}

TEST_F(TaskMessagesTest, ListsNotices) {
    // The reply brings version 13, and since it differs from this one the notices count as new.
    facade.m_strNoticeVer = "12";
    GameNoticeInfo& notices = player.m_C_NoticeInfo;
    EXPECT_EQ(answer("13|2|2|x|1#Title#Text&2#Title#Text", "00", "C5"), "00");
    EXPECT_EQ(heard.back().second.dict().get("retData"), "2");
    EXPECT_EQ(notices.m_arrNotice.size(), 2u);
    EXPECT_EQ(notices.m_iRewardCount, 2);
    EXPECT_TRUE(notices.m_bNewNotice);

    // Already the request marks the notices as read and stores their version; no reply is needed
    // for that.
    EXPECT_EQ(facade.GiftC6(2, "13"), 0);
    EXPECT_EQ(sent(), "C6|A123456789|2|13");
    EXPECT_FALSE(notices.m_bNewNotice) << "it has been read";
    EXPECT_EQ(store::getText("NoticeVer"), "13");
    // The number in front decides how many fields have to follow: 2 wants three and is refused
    // with two, 3 is content with five, and 1 is refused with four.
    for (auto [body, code] :
         {std::pair("2|a|b", "96"), {"2|a|b|c", "00"}, {"1|a|b|c|d", "96"}, {"3|a|b|c|d|e", "00"}})
        EXPECT_EQ(answer(body, "00", "C6"), code) << body;
}

TEST_F(TaskMessagesTest, TheFirstNoticesLeadToTheFleets) {
    // At step 3 the reply to C5 sends for the fleets and lowers the step to 1, from which the
    // reply to 80 goes on to 78. At step 1 another C5 starts nothing.
    facade.m_iFollowStep = 3;
    EXPECT_EQ(answer("13|2|4|x|", "00", "C5"), "96");
    EXPECT_EQ(heard.back().second.dict().get("_Net_TransType"), "C5");
    EXPECT_EQ(player.m_C_NoticeInfo.m_strVersion, "13");
    EXPECT_EQ(sent(), "80|A123456789") << "whether the list was readable or not";
    EXPECT_EQ(facade.m_iFollowStep, 1);
    EXPECT_EQ(answer("13|2|1|x|", "00", "C5"), "00");
    EXPECT_EQ(sent(), "");
}

TEST_F(TaskMessagesTest, PaysForWhatTheServerHasOrdered) {
    // The plugins must be there before the first payment, for the channel has to name its player.
    // The first call returns 0 but only signs in, the second one carries that name.
    GameChannelSDKHelper::sharedGameChannelSDKHelper()->initPlugins();
    facade.m_strChannelID = "80001";
    EXPECT_EQ(facade.PayGetOrderTrace("p01", 1), 0);
    EXPECT_EQ(sent(), "") << "the channel signs the player in first";
    EXPECT_EQ(facade.PayGetOrderTrace("p01", 1), 0);
    EXPECT_EQ(sent(), "P0|A123456789|80001|80001localplayer||101|p01|1");

    log::take();
    // Without a title and a price nothing may be handed to the channel. In the complete case the
    // order number is filled up with zeros to 30 characters.
    EXPECT_EQ(answer("order|p01"), "96");
    EXPECT_THAT(log::take(), Not(Contains(HasSubstr("pay for"))));
    EXPECT_EQ(answer("order|p01|Pearls|6.5"), "00");
    EXPECT_THAT(log::take(), Contains("pay for p01, order order" + std::string(25, '0')));
}
