/*
 * Feeds fixed-width and separated texts to the models of alarms, notices, alliance membership,
 * arena, alliances and elite stages, and reads the result back through their getters. Return codes
 * are compared exactly, because the same number means different things from method to method.
 * After a refused text the old state is looked at again: membership and arena keep it, while the
 * alarm list is emptied. Alarms and elite stages read the global clock, so their tests set it
 * first and release it at the end. The arena works with the shared player and therefore resets the
 * shared objects before and after.
 */
#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "game/Gameplayerinfo/GameAlarmInfo.h"
#include "game/Gameplayerinfo/GameAlarmInfoDetail.h"
#include "game/Gameplayerinfo/GameNoticeInfo.h"
#include "game/Gameplayerinfo/GamePlayerArena.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/Gameplayerinfo/GamePlayerUnionInfo.h"
#include "game/Gameplayerinfo/GameUnion.h"
#include "game/Gameplayerinfo/GameUnionChallenge.h"
#include "game/core/RecordCutter.h"

namespace {

// An empty application list: five places of four characters, with "0000" in a free one.
const std::string kZeros(20, '0');

// Builds one alarm entry of 66 characters: 26 fixed ones that end in the place "123456", ten
// digits of arrival time and a name slot of 30.
std::string alarm(long long arrival, std::string_view attacker) {
    return "00000000010000000002123456" + zeroPadded(arrival, 10) + nameSlot(attacker, 30);
}

// Gives each test a fresh record and a fixed time. The clock is global, and releasing it in the
// destructor works even when a failed ASSERT leaves the test early.
class MembershipTest : public testing::Test {
protected:
    MembershipTest() { clock::set(1'700'000'000); }
    ~MembershipTest() override { clock::release(); }

    // A refusal becomes "none", so that it can't be mistaken for an empty list, which reads as
    // twenty zeros.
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
    // The second argument is the sender's present time. With 1000, the arrivals at 999 and 1000
    // are dropped, and 1001 is kept with 1001 - 1000 = 1 second left. The time of receipt comes
    // from the local clock instead, hence 5000.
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

    // One entry makes a text of 2 + 66 = 68 characters; the last two samples have 67 and 69. The
    // good list is loaded again before each sample, because otherwise an empty list would prove
    // nothing after the first round.
    for (std::string wrong : {std::string(), std::string("0"), std::string("-1"),
                              "01" + alarm(2000, "A").substr(1), "01" + alarm(2000, "A") + "0"}) {
        alarms.getGameAlarmInfoFromNetString("01" + alarm(2000, "A"), 1000);
        ASSERT_EQ(alarms.count, 1);
        // The return value is 0 for a wrong text too, so only the emptied list tells a caller that
        // nothing was read.
        EXPECT_EQ(alarms.getGameAlarmInfoFromNetString(wrong, 1000), 0);
        EXPECT_EQ(alarms.count, 0) << wrong;
        EXPECT_EQ(alarms.entries + alarms.countText(), "00") << wrong;
        EXPECT_EQ(alarms.receiveTime, 0) << wrong;
    }
    clock::release();
}

TEST(Notices, LeaveOutEntriesWithTooFewFields) {
    GameNoticeInfo notices;
    // The entries have 2, 3, 4 and 6 fields. Notices take those from three fields on, activities
    // those from four on, and the podium only the one with six, which gives 3, 2 and 1.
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
    // The record has 58 characters: 4 for the alliance, 8 that are not checked here, 6 one-digit
    // counters, 20 gift flags and a name slot of 20. The slot starts with the length of the name
    // in two digits and is filled up with zeros.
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
    // Flags are numbered from 1 to 20; any number outside gives -1, which can't be a stored digit.
    EXPECT_EQ(info.get_EliteGiftFlag(21), -1);
    EXPECT_EQ(nameFromSlot(info.get_UnionNickName()), "Sharks");
    EXPECT_EQ(applications(), "none");

    // One character short of 58.
    EXPECT_EQ(info.getPlayerUnionInfoFromString(std::string(57, '0')), -1);
    EXPECT_EQ(info.get_UnionID(), "A001") << "a refused record changes nothing";

    // "FFFF" stands for no alliance. The twenty characters that held gift flags in the record
    // above are then the list of applications, so the same position has two meanings, chosen by
    // the first field.
    ASSERT_EQ(info.getPlayerUnionInfoFromString("FFFF20260101"
                                                "000000"
                                                "A001B00200000000xxxx" +
                                                kZeros),
              0);
    EXPECT_EQ(applications(), "A001B00200000000xxxx");
    EXPECT_EQ(info.get_EliteGiftFlag(1), 0);
}

TEST_F(MembershipTest, AppliesToThreeAlliancesAndJoinsOne) {
    // Three applications are the limit although the list has room for five ids. A fourth gives -2,
    // and an id that isn't four characters long gives -1.
    for (const char* id : {"A001", "A002", "A003"}) EXPECT_EQ(info.Apply_Join_The_Union(id), 0);
    EXPECT_EQ(info.Apply_Join_The_Union("A004"), -2);
    EXPECT_EQ(info.Apply_Join_The_Union("A04"), -1);
    EXPECT_EQ(info.Cancel_Apply_Join_The_Union("A004"), -2);
    // Cancelling puts "0000" in the place of the id and doesn't move the later ones up, so A003
    // stays third.
    EXPECT_EQ(info.Cancel_Apply_Join_The_Union("A002"), 0);
    EXPECT_EQ(applications(), "A0010000A00300000000");

    const std::string nick = "06Sharks000000000000";
    // The nickname has to fill its slot of twenty characters; this one has only eight.
    EXPECT_EQ(info.Approved_To_Apply_Join_The_Union("A001", "06Sharks"), -1);
    EXPECT_EQ(info.Approved_To_Apply_Join_The_Union("A001", nick), 0);
    // From here on the player belongs to A001. Approving, applying and cancelling are all refused
    // with -3, and a new application list with -1.
    EXPECT_EQ(info.Approved_To_Apply_Join_The_Union("A002", nick), -3);
    EXPECT_EQ(info.Apply_Join_The_Union("A002"), -3);
    EXPECT_EQ(info.Cancel_Apply_Join_The_Union("A001"), -3);
    EXPECT_EQ(info.setApply_UnionIDs("A002"), -1);
    // Ends the membership. The application to A003, which was still open at the approval, is gone
    // as well.
    EXPECT_EQ(info.Deal_transtype_E6("A001"), 0);
    EXPECT_EQ(info.get_UnionID(), "FFFF");
    EXPECT_EQ(applications(), kZeros);
    EXPECT_EQ(info.setApply_UnionIDs("A0"), 0);
    EXPECT_EQ(info.Apply_Join_The_Union("A001"), -2) << "a short list has no free place";
}

TEST_F(MembershipTest, CountsUpToTheDaysLimit) {
    // Setters and adders answer 1 for a change and 0 for a refusal. The limit for donations is 6:
    // 7 is refused, 5 is taken, one more makes 6, and the next changes nothing.
    EXPECT_EQ(info.set_metalDonateTimes(7), 0);
    EXPECT_EQ(info.set_metalDonateTimes(5), 1);
    EXPECT_EQ(info.add_metalDonateTimes(), 1);
    EXPECT_EQ(info.add_metalDonateTimes(), 0);
    EXPECT_EQ(info.get_metalDonateTimes(), 6);
    EXPECT_EQ(info.get_oilDonateTimes(), 0);
    // The limit here is 5, but it holds for these methods only: a record may bring a 6, as the
    // first membership test shows.
    EXPECT_EQ(info.set_m_iChallengingTimes(6), 0);
    EXPECT_EQ(info.set_m_iChallengingTimes(5), 1);
    EXPECT_EQ(info.add_m_iChallengingTimes(), 0);
    EXPECT_EQ(info.get_m_iChallengingTimes(), 5);
    // A flag is a single character in the record, so 10 is refused.
    EXPECT_EQ(info.set_EliteGiftFlag(3, 10), 0);
    EXPECT_EQ(info.change_EliteGiftFlag(3), 1);
    EXPECT_EQ(info.change_EliteGiftFlag(0), -1);
    info.resetUnionData();
    EXPECT_EQ(info.get_metalDonateTimes() + info.get_m_iChallengingTimes() + info.get_EliteGiftFlag(3), 0);
}

TEST(Arena, ReadsTheWholeStateOrNothing) {
    // The arena takes the name of its first entry from the shared player, so the player has to be
    // set up before the text is read.
    resetShared();
    GamePlayerInfo& player = *GamePlayerInfo::sharedGamePlayerInfo();
    player.m_strNickName = "Ann";
    player.m_strVipLevel = "3";
    GamePlayerArena& arena = *GamePlayerArena::sharedGamePlayerArena();
    // The long field is a fleet of six slots with five digits each, two for the ship and three for
    // the quantity: "01012" is 12 of ship 1, and the third slot "06028" is 28 of ship 6.
    const std::string own = "1700000500|42|2|100|0|010120000006028000000000000000|1700000000";
    // The digit after "&" is the number of opponents, and the first rank follows it without a
    // separator: "241*Bob*17" means two opponents, the first with rank 41. Entry 0 is the player,
    // so opponents start at 1.
    ASSERT_EQ(arena.getGamePlayerArenaFromString(own + "&241*Bob*17|40*Cleo*18&1"), 0);
    EXPECT_EQ(arena.entries[0].name, "Ann");
    EXPECT_EQ(arena.entries[0].rank, 42);
    EXPECT_EQ(arena.entries[2].name, "Cleo");
    EXPECT_EQ(arena.entries[2].level, 18);
    EXPECT_EQ(arena.opponentCount, 2);
    EXPECT_EQ(arena.fightCountMax, 8);
    EXPECT_EQ(arena.coolingSeconds(), 100);
    EXPECT_TRUE(arena.hasReward && arena.rewardWaiting);
    EXPECT_EQ(arena.defendFleet.getDiverErurIndex(1), 1);
    EXPECT_EQ(arena.defendFleet.getDiverErurQuantity(3), 28);

    // In order: no text, no opponents' part, a fleet cut off after 18 of its 30 digits, three
    // opponents announced but two given, an opponent without a level, and one announced but
    // missing.
    for (const std::string& wrong : {std::string(), own, own.substr(0, 40) + "&0", own + "&3" + "1*A*1|2*B*2",
                                     own + "&11*A", own + "&1"}) {
        EXPECT_EQ(arena.getGamePlayerArenaFromString(wrong), -1) << wrong;
        EXPECT_EQ(arena.fightCount, 2) << "a refused state changes nothing";
    }
    // The first and last fields lie 601 seconds apart here, against 500 above where 100 seconds of
    // cooling were left, and now none are. The part after "&" may end with the count when that is
    // 0.
    EXPECT_EQ(
        arena.getGamePlayerArenaFromString("1700000601|7|9|101|1|" + std::string(30, '0') + "|1700000000&0"),
        0);
    EXPECT_EQ(arena.CoolingTime, 0);
    EXPECT_FALSE(arena.hasReward || arena.rewardWaiting);
    // This answer is accepted and clears the state, unlike the refused texts above.
    EXPECT_EQ(arena.getGamePlayerArenaFromString("EEEE"), 0);
    EXPECT_EQ(arena.entries[0].rank + arena.fightCountMax, 0);
    resetShared();
}

namespace {

std::string slot(std::string_view name) { return nameSlot(name, 30); }

// Starts with the alliance A001, whose only member is the leader Lea with a power of 1000. The
// positions and sums in the tests below count her as the first entry.
class AllianceTest : public testing::Test {
protected:
    AllianceTest() {
        clock::set(1'700'000'000);
        alliance.CreateNewUnion("A001", "Sharks", slot("Lea"), 30, 1000);
    }
    ~AllianceTest() override { clock::release(); }

    void add(std::string_view name, std::string_view duty, int power) {
        ASSERT_EQ(alliance.AddNewMemberInfoToMemberList(duty, slot(name), 10, power, 0), 0);
    }
    // Duty and name of every member in the list's order: "1Lea 2Ann".
    std::string members() {
        // An entry has 55 characters: duty 1, name 30, level 2, power 7, time 10 and donations 5.
        std::string list = alliance.getUnionMemberList(), all;
        for (std::size_t at = 0; at < list.size(); at += 55)
            all += (all.empty() ? "" : " ") + list.substr(at, 1) + nameFromSlot(list.substr(at + 1, 30));
        // Compares the counted members with the length of the list, so every test that prints the
        // members checks this too.
        EXPECT_EQ(alliance.getIntMemberQuantity() * 55u, list.size());
        return all;
    }

    GameUnion alliance;
};

}  // namespace

TEST_F(AllianceTest, RisesThroughLevels) {
    // Level n costs 80 times n. At level 1, 50 and 50 make 100; 80 are spent, and 20 remain at
    // level 2.
    EXPECT_EQ(alliance.addUnionExp(50), 0);
    EXPECT_EQ(alliance.getUnionExp(), "0050");
    EXPECT_EQ(alliance.addUnionExp(50), 1);
    EXPECT_EQ(alliance.getUnionLevel() + alliance.getUnionExp(), "020020");
    // The argument is the whole experience and isn't added to the 20 already there, or 159 would
    // be enough for level 2. The next call pays 160 and 240 for two levels and keeps 5.
    EXPECT_EQ(alliance.upgreadUnionLevel(159), -1);
    EXPECT_EQ(alliance.upgreadUnionLevel(160 + 240 + 5), 0);
    EXPECT_EQ(alliance.getUnionLevel() + alliance.getUnionExp(), "040005");
    alliance.setUnionLevel("60");
    // At level 60 the experience is set to the full 60 * 80 = 4800, whatever was passed.
    EXPECT_EQ(alliance.upgreadUnionLevel(1), 0);
    EXPECT_EQ(alliance.getUnionExp(), "4800");
    // No result is compared for these levels; the calls only have to return.
    for (const char* wrong : {"00", "99", "x"}) {
        alliance.setUnionLevel(wrong);
        alliance.addUnionExp(1);
    }
}

TEST_F(AllianceTest, TeachesSkills) {
    EXPECT_EQ(alliance.addUnionSkillExpBySkillIndex(11, 1), -1);
    EXPECT_EQ(alliance.addUnionSkillExpBySkillIndex(1, 1), -2) << "skill 1 needs an alliance of level 4";
    // The first level of a skill costs 40, so 39 is stored and answered with 0, and one more
    // raises the level and answers 1.
    EXPECT_EQ(alliance.addUnionSkillExpBySkillIndex(9, 39), 0);
    EXPECT_EQ(alliance.getUnionSkillExp_by_SkillIndex(9), 39);
    EXPECT_EQ(alliance.addUnionSkillExpBySkillIndex(9, 1), 1);
    // A skill takes six characters, four of experience and two of level, so skill 9 starts at 8 *
    // 6 = 48. The 40 points are used up.
    EXPECT_EQ(alliance.getUnionSkillLevel().substr(48, 6), "000001");
    EXPECT_EQ(alliance.addUnionSkillExpBySkillIndex(9, 80), -4) << "level 2 needs an alliance of level 2";
    EXPECT_EQ(alliance.addUnionSkillExpBySkillIndex(0, 80), 1) << "0 is the alliance itself";
    EXPECT_EQ(alliance.setUnionSkillLevelBySkillIndex(9, 2), -4);
    EXPECT_EQ(alliance.setUnionSkillLevelBySkillIndex(9, 0), 1);
    EXPECT_EQ(alliance.setUnionSkillLevelBySkillIndex(9, 60), -3);

    // Skill 9 gets 123 points at level 60. Adding to it is refused with -3, yet the call still
    // clears the leftover points.
    alliance.setUnionSkillLevel(std::string(48, '0') + "012360" + "000000");
    EXPECT_EQ(alliance.addUnionSkillExpBySkillIndex(9, 1), -3);
    EXPECT_EQ(alliance.getUnionSkillLevel().substr(48, 6), "000060");
    alliance.setUnionSkillLevel("000107");
    EXPECT_EQ(alliance.getUnionSkillLevel_by_SkillIndex(1), 7);
    EXPECT_EQ(alliance.getUnionSkillLevel_by_SkillIndex(10), 0) << "a short text of the server";
    EXPECT_EQ(alliance.getUnionSkillLevel_by_SkillIndex(0), -1);
}

TEST_F(AllianceTest, HoldsNineApplications) {
    EXPECT_EQ(alliance.Apply_Join_The_Union("Ann", 12, 345), -1);
    EXPECT_EQ(alliance.Apply_Join_The_Union(slot("Ann"), 12, 345), 0);
    // The list starts with one digit for the count, which can't go beyond nine. An entry follows
    // with 39 characters: name 30, level 2, power 7.
    EXPECT_EQ(alliance.getUnionApplylist(), "1" + slot("Ann") + "120000345");
    for (int other = 1; other < 9; ++other) alliance.Apply_Join_The_Union(slot(std::to_string(other)), 1, 1);
    EXPECT_EQ(alliance.Apply_Join_The_Union(slot("Bob"), 1, 1), -2);
    // An unknown name gives -3, while an empty list gives -2 at the end of this test.
    EXPECT_EQ(alliance.Cancel_Apply_Join_The_Union(slot("Bob")), -3);
    EXPECT_EQ(alliance.Cancel_Apply_Join_The_Union(slot("Ann")), 0);
    EXPECT_EQ(alliance.get_Quantity_Apply_Join_The_Union(), 8);
    // The later entries move up when one is removed, unlike the player's own list of applications.
    EXPECT_EQ(alliance.getUnionApplylist().substr(1, 30), slot("1"));
    alliance.setUnionApplylist("0");
    EXPECT_EQ(alliance.Cancel_Apply_Join_The_Union(slot("Ann")), -2);
}

TEST_F(AllianceTest, KeepsMembersInTheOrderOfDutyAndPower) {
    // Members are sorted by duty and then by falling power. Equal ones stay in the order of entry:
    // d1 and d3 both have 500, and d1 came first.
    add("m1", "3", 100);
    add("m2", "3", 300);
    add("d1", "2", 500);
    add("d2", "2", 900);
    add("d3", "2", 500);
    EXPECT_EQ(members(), "1Lea 2d2 2d1 2d3 3m2 3m1");
    add("d1", "3", 300);
    EXPECT_EQ(members(), "1Lea 2d2 2d3 3m2 3d1 3m1") << "a second entry takes the place of the first";
    EXPECT_EQ(alliance.AddNewMemberInfoToMemberList("3", slot("Lea"), 10, 1, 0), -1);

    // A new power sorts the member again: with 301, m1 passes m2 and d1, who have 300. The
    // alliance's total follows: 2000 + 900 + 500 + 301 + 300 + 300 = 4301.
    EXPECT_EQ(alliance.Update_Fighting_MemberInfoToMemberList(slot("m1"), 11, 301), 0);
    EXPECT_EQ(alliance.Update_Fighting_MemberInfoToMemberList(slot("Lea"), 31, 2000), 0);
    EXPECT_EQ(alliance.Update_Fighting_MemberInfoToMemberList(slot("nobody"), 11, 301), -2);
    EXPECT_EQ(members(), "1Lea 2d2 2d3 3m1 3m2 3d1");
    EXPECT_EQ(alliance.getUnionBattle(), "00004301");

    EXPECT_EQ(alliance.Setting_UnionPos_MemberInfoToMemberList(slot("m1"), "2"), 0);
    // This call can neither move the leader nor make one, so that there is exactly one;
    // Change_ChairMan does it.
    EXPECT_EQ(alliance.Setting_UnionPos_MemberInfoToMemberList(slot("Lea"), "2"), -2);
    EXPECT_EQ(alliance.Setting_UnionPos_MemberInfoToMemberList(slot("m1"), "1"), -1);
    EXPECT_EQ(members(), "1Lea 2d2 2d3 2m1 3m2 3d1");

    EXPECT_EQ(alliance.Change_ChairMan(slot("d2"), slot("d3")), -2);
    // The first name has to be the present leader. Lea becomes a deputy and, with a power of 2000,
    // stands before d2.
    EXPECT_EQ(alliance.Change_ChairMan(slot("Lea"), slot("d3")), 0);
    EXPECT_EQ(members(), "1d3 2Lea 2d2 2m1 3m2 3d1");
    EXPECT_EQ(alliance.getChareMan(), slot("d3"));

    // The leader can't be removed (-1). Note that 0 means nobody had the name and 1 that an entry
    // was removed.
    EXPECT_EQ(alliance.RemoveMemberFromMemberList(slot("d3")), -1);
    EXPECT_EQ(alliance.RemoveMemberFromMemberList(slot("nobody")), 0);
    EXPECT_EQ(alliance.RemoveMemberFromMemberList(slot("d2")), 1);
    EXPECT_EQ(members(), "1d3 2Lea 2m1 3m2 3d1");
}

TEST_F(AllianceTest, TakesReadyEntries) {
    auto enter = [&](std::string_view duty, std::string_view name) {
        return alliance.AddMemberInfoToMemberList_Tmp(duty, slot(name), "20", "0000500", "1600000000",
                                                      "00007");
    };
    EXPECT_EQ(enter("4", "Ann"), -1);
    EXPECT_EQ(enter("2", "Ann"), -3) << "only a member becomes a deputy";
    EXPECT_EQ(enter("3", "Ann"), 0);
    EXPECT_EQ(enter("1", "Ann"), -2) << "only a deputy becomes the leader";
    EXPECT_EQ(enter("2", "Ann"), 0);
    EXPECT_EQ(enter("3", "Bob"), 0);
    // The old leader becomes an ordinary member here, not a deputy as with Change_ChairMan.
    EXPECT_EQ(enter("1", "Ann"), 0);
    EXPECT_EQ(members(), "1Ann 3Lea 3Bob");
    // Skips duty, name and level, 1 + 30 + 2 = 33 characters; power, time and donations are stored
    // just as they were passed.
    EXPECT_EQ(alliance.getUnionMemberList().substr(33, 22), "0000500160000000000007");

    GameUnion fresh;
    // Without any members there is no leader to replace, so the first entry may be the leader at
    // once.
    EXPECT_EQ(fresh.AddMemberInfoToMemberList_Tmp("1", slot("Ann"), "20", "0000500", "1600000000", "00007"),
              0);
    EXPECT_EQ(fresh.getIntMemberQuantity(), 1);
}

TEST_F(AllianceTest, CountsDonations) {
    add("Ann", "3", 1);
    // A single donation may be 6 at most.
    EXPECT_EQ(alliance.ADD_Donations_MemberInfoToMemberList(slot("Ann"), 7), -1);
    EXPECT_EQ(alliance.ADD_Donations_MemberInfoToMemberList(slot("Bob"), 6), -2);
    EXPECT_EQ(alliance.ADD_Donations_MemberInfoToMemberList(slot("Ann"), 6), 0);
    // Ann is the second entry, and her donations begin after 50 characters of it: 55 + 50 = 105.
    EXPECT_EQ(alliance.getUnionMemberList().substr(105), "00006");
    std::string list = alliance.getUnionMemberList();
    // The field has five digits, so 99998 + 6 stops at 99999 instead of making the entry longer.
    alliance.setUnionMemberList(list.replace(105, 5, "99998"));
    alliance.ADD_Donations_MemberInfoToMemberList(slot("Ann"), 6);
    EXPECT_EQ(alliance.getUnionMemberList().substr(105), "99999");
}

TEST_F(AllianceTest, GivesItsMembersInPages) {
    // With Lea there are 25 members, and a page holds 20. Pages 0 and 3 don't exist and have to
    // empty the text left from the page before.
    for (int member = 1; member < 25; ++member) add(std::to_string(member), "3", member);
    std::string page;
    for (auto [number, entries] : {std::pair(1, 20), {2, 5}, {3, 0}, {0, 0}}) {
        EXPECT_EQ(alliance.getUnionMemberList(number, page), entries) << number;
        EXPECT_EQ(page.size(), entries * 55u) << number;
    }
}

TEST_F(AllianceTest, TellsWhichListDoesNotFit) {
    auto fill = [&](const std::string& members, const std::string& applications) {
        return alliance.initUnionWithData("A001", "", "", "01", "0000", "01", "", "", "", "", "", members,
                                          applications);
    };
    // The member list has to be a multiple of 55 characters, and the applications a count with 39
    // for each one. The code tells which failed: -2 for members, -3 for applications.
    EXPECT_EQ(fill(std::string(55, '1'), "1" + std::string(39, '1')), 0);
    EXPECT_EQ(fill(std::string(54, '1'), "0"), -2);
    EXPECT_EQ(fill(std::string(55, '1'), "1" + std::string(30, '1')), -3);
    EXPECT_EQ(alliance.getUnionApplylist(), "0");
}

TEST(EliteStages, BeginAnewEachDay) {
    clock::set(1'700'000'000);
    GameUnionChallenge stages;
    const std::string fresh = stages.getUnionChallenge();
    // Eight characters come first, then 19 for each of twenty stages: one flag and six quantities
    // of three digits, 8 + 20 * 19 = 388.
    ASSERT_EQ(fresh.size(), 388u);
    EXPECT_EQ(fresh.substr(8, 19), "0008008008008008008");
    EXPECT_EQ(stages.getShipQuantity_By_Pos_And_Index(1, 7), -1);
    EXPECT_EQ(stages.getShipQuantity_By_Pos_And_Index(21, 1), -1);

    // After the stage come its flag and six quantities.
    EXPECT_EQ(stages.setFleetByPostion(20, 1, 1, 2, 3, 4, 5, 600), 0);
    EXPECT_EQ(stages.getShipQuantity_By_Pos_And_Index(20, 6), 600);
    EXPECT_EQ(stages.getEliteFlags(20), 1);
    EXPECT_EQ(stages.setEliteFlags(20, 2), -1);
    EXPECT_EQ(stages.getEliteInfo(), fresh.substr(0, 380)) << "as it was when it was last put together";
    EXPECT_EQ(stages.dailyWork(), 0);
    clock::advance(24 * 3600);
    EXPECT_EQ(stages.dailyWork(), 1);
    // The first eight characters are left out, as they may differ from day to day; the 600 ships
    // set above are gone.
    EXPECT_EQ(stages.getUnionChallenge().substr(8), fresh.substr(8));
    EXPECT_EQ(stages.getChallengeFromString(fresh.substr(1)), -1);
    EXPECT_EQ(stages.getChallengeFromString(fresh), 0);
    EXPECT_EQ(stages.getUnionChallenge(), fresh);
    clock::release();
}
