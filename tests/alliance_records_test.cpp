#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "game/Gameplayerinfo/GameAlarmInfo.h"
#include "game/Gameplayerinfo/GameAlarmInfoDetail.h"
#include "game/Gameplayerinfo/GameNoticeInfo.h"
#include "game/Gameplayerinfo/GamePlayerUnionInfo.h"
#include "game/core/RecordCutter.h"

namespace {

const std::string kZeros(20, '0');

std::string alarm(long long arrival, std::string_view attacker) {
    return "00000000010000000002123456" + zeroPadded(arrival, 10) + nameSlot(attacker, 30);
}

class MembershipTest : public testing::Test {
protected:
    MembershipTest() { clock::set(1'700'000'000); }
    ~MembershipTest() override { clock::release(); }

    std::string applications() {
        std::string list;
        return info.getApply_UnionIDs(list) == 0 ? list : "none";
    }

    GamePlayerUnionInfo info;
};

}  // namespace

TEST(Alarms, KeepsWhatIsStillToArriveWithItsSecondsLeft) {
    clock::set(5000);
    GameAlarmInfo alarms;
    EXPECT_EQ(alarms.getGameAlarmInfoFromNetString(
                  "03" + alarm(999, "A") + alarm(1000, "B") + alarm(1001, "Ann"), 1000),
              0);
    EXPECT_EQ(alarms.countText(), "01");
    EXPECT_EQ(alarms.receiveTime, 5000);
    GameAlarmInfoDetail left;
    ASSERT_EQ(left.getGameAlarmInfoDetailFromString(alarms.entries), 0);
    EXPECT_EQ(left.arrival, "0000000001");
    EXPECT_EQ(left.place, "123456");
    EXPECT_EQ(nameFromSlot(left.name), "Ann");

    for (std::string wrong : {std::string(), std::string("0"), std::string("-1"),
                              "01" + alarm(2000, "A").substr(1), "01" + alarm(2000, "A") + "0"}) {
        alarms.getGameAlarmInfoFromNetString("01" + alarm(2000, "A"), 1000);
        ASSERT_EQ(alarms.count, 1);
        EXPECT_EQ(alarms.getGameAlarmInfoFromNetString(wrong, 1000), 0);
        EXPECT_EQ(alarms.count, 0) << wrong;
        EXPECT_EQ(alarms.entries + alarms.countText(), "00") << wrong;
        EXPECT_EQ(alarms.receiveTime, 0) << wrong;
    }
    clock::release();
}

TEST(Notices, LeaveOutEntriesWithTooFewFields) {
    GameNoticeInfo notices;
    const std::string text = "a#b&1#2#3&1#2#3#4&1#2#3#4#5#6";
    notices.getNoticeFromNetString(text);
    notices.getActivityFromNetString(text);
    notices.getPodiumFromNetString(text);
    EXPECT_EQ(notices.m_arrNotice.size(), 3u);
    EXPECT_EQ(notices.m_arrActivity.size(), 2u);
    ASSERT_EQ(notices.m_arrPodium.size(), 1u);
    EXPECT_EQ(notices.m_arrPodium[0][5], "6");
    notices.getNoticeFromNetString("");
    EXPECT_TRUE(notices.m_arrNotice.empty());
}

TEST_F(MembershipTest, ReadsARecordWithinAndWithoutAnAlliance) {
    ASSERT_EQ(info.getPlayerUnionInfoFromString("A00120260101"
                                                "123456"
                                                "10000000000000000002"
                                                "06Sharks000000000000"),
              0);
    EXPECT_EQ(info.get_UnionID(), "A001");
    EXPECT_EQ(info.get_metalDonateTimes(), 1);
    EXPECT_EQ(info.get_moneyDonateTimes(), 5);
    EXPECT_EQ(info.get_m_iChallengingTimes(), 6);
    EXPECT_EQ(info.get_EliteGiftFlag(1), 1);
    EXPECT_EQ(info.get_EliteGiftFlag(20), 2);
    EXPECT_EQ(info.get_EliteGiftFlag(21), -1);
    EXPECT_EQ(nameFromSlot(info.get_UnionNickName()), "Sharks");
    EXPECT_EQ(applications(), "none");

    EXPECT_EQ(info.getPlayerUnionInfoFromString(std::string(57, '0')), -1);
    EXPECT_EQ(info.get_UnionID(), "A001") << "a refused record changes nothing";

    ASSERT_EQ(info.getPlayerUnionInfoFromString("FFFF20260101"
                                                "000000"
                                                "A001B00200000000xxxx" +
                                                kZeros),
              0);
    EXPECT_EQ(applications(), "A001B00200000000xxxx");
    EXPECT_EQ(info.get_EliteGiftFlag(1), 0);
}

TEST_F(MembershipTest, AppliesToThreeAlliancesAndJoinsOne) {
    for (const char* id : {"A001", "A002", "A003"}) EXPECT_EQ(info.Apply_Join_The_Union(id), 0);
    EXPECT_EQ(info.Apply_Join_The_Union("A004"), -2);
    EXPECT_EQ(info.Apply_Join_The_Union("A04"), -1);
    EXPECT_EQ(info.Cancel_Apply_Join_The_Union("A004"), -2);
    EXPECT_EQ(info.Cancel_Apply_Join_The_Union("A002"), 0);
    EXPECT_EQ(applications(), "A0010000A00300000000");

    const std::string nick = "06Sharks000000000000";
    EXPECT_EQ(info.Approved_To_Apply_Join_The_Union("A001", "06Sharks"), -1);
    EXPECT_EQ(info.Approved_To_Apply_Join_The_Union("A001", nick), 0);
    EXPECT_EQ(info.Approved_To_Apply_Join_The_Union("A002", nick), -3);
    EXPECT_EQ(info.Apply_Join_The_Union("A002"), -3);
    EXPECT_EQ(info.Cancel_Apply_Join_The_Union("A001"), -3);
    EXPECT_EQ(info.setApply_UnionIDs("A002"), -1);
    EXPECT_EQ(info.Deal_transtype_E6("A001"), 0);
    EXPECT_EQ(info.get_UnionID(), "FFFF");
    EXPECT_EQ(applications(), kZeros);
    EXPECT_EQ(info.setApply_UnionIDs("A0"), 0);
    EXPECT_EQ(info.Apply_Join_The_Union("A001"), -2) << "a short list has no free place";
}

TEST_F(MembershipTest, CountsUpToTheDaysLimit) {
    EXPECT_EQ(info.set_metalDonateTimes(7), 0);
    EXPECT_EQ(info.set_metalDonateTimes(5), 1);
    EXPECT_EQ(info.add_metalDonateTimes(), 1);
    EXPECT_EQ(info.add_metalDonateTimes(), 0);
    EXPECT_EQ(info.get_metalDonateTimes(), 6);
    EXPECT_EQ(info.get_oilDonateTimes(), 0);
    EXPECT_EQ(info.set_m_iChallengingTimes(6), 0);
    EXPECT_EQ(info.set_m_iChallengingTimes(5), 1);
    EXPECT_EQ(info.add_m_iChallengingTimes(), 0);
    EXPECT_EQ(info.get_m_iChallengingTimes(), 5);
    EXPECT_EQ(info.set_EliteGiftFlag(3, 10), 0);
    EXPECT_EQ(info.change_EliteGiftFlag(3), 1);
    EXPECT_EQ(info.change_EliteGiftFlag(0), -1);
    info.resetUnionData();
    EXPECT_EQ(info.get_metalDonateTimes() + info.get_m_iChallengingTimes() + info.get_EliteGiftFlag(3), 0);
}
