/*
 * Runs texts in two layouts, and direct calls, through the shared player and its parts, and checks
 * what they keep, refuse and write back. PlayerRecordWriter builds the texts, setDataVersion tells
 * the readers which layout to expect, and readField probes one field at a known offset. The
 * fixture pins the clock and clears the shared state after a test, because the player is one
 * object that outlives a single call. A test that covers both layouts has to choose the layout
 * before it reads, and has to turn the clock back if it moved it.
 */
#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/base/Shared.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/RecordCutter.h"
#include "localserver/PlayerRecordWriter.h"
#include "tests/support/SamplePlayer.h"

namespace {

// Time in seconds. An accepted record stamps it into m_lParseTime, so a test that moves the clock
// can tell whether a later text was taken or refused.
constexpr long long kNow = 1'800'000'000;

// googletest builds a new fixture for each test, yet the player behind it is shared. The member
// initialiser fetches that player before the constructor body pins the clock.
class PlayerRecordTest : public testing::Test {
protected:
    PlayerRecordTest() { clock::set(kNow); }
    ~PlayerRecordTest() override {
        // Drops the shared player, so that ships, items or notices set here do not reach the next
        // test. The reference held by this fixture must not be used after this call.
        resetShared();
        clock::release();
    }

    // Sets the version the readers go by; it does not change what a PlayerRecordWriter produces,
    // which has its own flag. The two can therefore disagree on purpose.
    static void useNewLayouts(bool isNew) { setDataVersion(isNew ? "113" : "112"); }
    static std::string written(const PlayerRecord& player, bool isNew) {
        return PlayerRecordWriter(player, isNew).record();
    }

    GamePlayerInfo& player = *GamePlayerInfo::sharedGamePlayerInfo();
};

// A record that reads as zeros but for one field.
std::string zerosBut(std::size_t width, std::size_t at, std::string_view field) {
    // The width stays right while at + field.size() is no more than width: zerosBut(77, 70,
    // "9999999") fills exactly the last seven places. A longer field would lengthen the text, and
    // the parser would then refuse it for its size.
    return std::string(width, '0').replace(at, field.size(), field);
}

// The record after it has read such a text; variants other than 1 are the new layout.
template <class Record>
Record readField(int (Record::*parser)(std::string_view, int), int variant, std::size_t width, std::size_t at,
                 std::string_view field) {
    Record record;
    EXPECT_EQ((record.*parser)(zerosBut(width, at, field), variant), 0);
    // Texts one character short and one too long are refused after the good one, on the same
    // record. They consist of ones, so a parser that stored anything before checking the length
    // would spoil the fields that the caller looks at next.
    EXPECT_EQ((record.*parser)(std::string(width - 1, '1'), variant), -1);
    EXPECT_EQ((record.*parser)(std::string(width + 1, '1'), variant), -1);
    return record;
}

}  // namespace

TEST_F(PlayerRecordTest, WhatIsWrittenIsRead) {
    for (bool isNew : {false, true}) {
        useNewLayouts(isNew);
        // Takes away what the first round left, so the second layout cannot pass on values read
        // through the first.
        player.cleanSharedPlayerInfo();
        std::string record = written(grownPlayer(), isNew);
        ASSERT_EQ(player.initWithNetString(record), 0);
        // Comparing the rewritten text covers the fields that have no check of their own below: a
        // value lost or moved on reading would change it.
        EXPECT_EQ(written(player, isNew), record);
        EXPECT_EQ(player.m_lParseTime, kNow);
        EXPECT_EQ(player.m_strNickName, "海狼Wolf");
        EXPECT_EQ(player.m_strVipValue, "012345");
        EXPECT_EQ(player.m_iMsgQuantity, 3);
        EXPECT_GT(askEverything(player), 0u);
    }
    // Length of a new-layout record for a player with nothing read into it. A field added, dropped
    // or resized in the writer shows up here even if the reader was changed to match.
    EXPECT_EQ(written(GamePlayerInfo(), true).size(), 1478u);

    for (bool isNew : {false, true}) {
        useNewLayouts(isNew);
        GamePlayerShipInfoPK fleets;
        std::string list = PlayerRecordWriter(player, isNew).fleets(grownFleets());
        // The last argument limits how many fleets are kept. fleets() counts from 0, so [1] below
        // is the second one.
        ASSERT_EQ(fleets.getShipInfoPKFromNetString(list, 7), 0);
        EXPECT_EQ(PlayerRecordWriter(player, isNew).fleets(fleets), list);
        EXPECT_EQ(fleets.fleets()[1].get_strDesc(), "海狼");
    }
}

// Times are seven characters wide, and a minus sign uses up one of them: "-000005" gives -5. The
// old text is 11 * 7 = 77 long; the new one adds two fields at 77 and 84, which makes 91.
TEST_F(PlayerRecordTest, BuffsStandInTheirPlaces) {
    auto old = [](std::size_t at, std::string_view field) {
        return readField(&GamePlayerBufferInfo::getBufferInfoFromNetStringNew, kOldLayout, 77, at, field);
    };
    auto read = [](std::size_t at, std::string_view field) {
        return readField(&GamePlayerBufferInfo::getBufferInfoFromNetStringNew, 113, 91, at, field);
    };
    EXPECT_EQ(old(0, "-000005").get_metalBufferTime(), -5);
    EXPECT_EQ(read(28, "0000007").get_moneyBufferTime(), 7);
    EXPECT_EQ(old(42, "0000009").get_defBuffer1Time(), 9);
    EXPECT_EQ(read(49, "0000003").get_atkBuffer2Time(), 3);
    EXPECT_EQ(old(63, "0000001").get_peaceIsValid(), 1);
    EXPECT_EQ(old(70, "9999999").get_speedTime(), 9'999'999);
    EXPECT_EQ(read(77, "0000002").get_CrticalStrikeTime(), 2);
    EXPECT_EQ(read(84, "0000004").get_TenacityTime(), 4);
}

// Experience takes seven digits in the old layout and nine in the new, so what follows it stands
// two places later: the energy buy count moves from 34 to 36. The new text also goes on after the
// twelve skills, with the fields from 65 to 73.
TEST_F(PlayerRecordTest, TheCommanderStandsInHisPlaces) {
    auto old = [](std::size_t at, std::string_view field) {
        return readField(&GamePlayerCommanderInfo::getCommanderInfoFromNetStringNew, kOldLayout, 64, at,
                         field);
    };
    auto read = [](std::size_t at, std::string_view field) {
        return readField(&GamePlayerCommanderInfo::getCommanderInfoFromNetStringNew, 113, 74, at, field);
    };
    // Level and rank start at 1: zeros in the text are lifted to "01" and not kept as they are.
    EXPECT_EQ(old(0, "00").getCommanderLevel(), "01");
    EXPECT_EQ(read(0, "07").getCommanderLevel(), "07");
    EXPECT_EQ(read(2, "123456789").experience, 123'456'789);
    EXPECT_EQ(old(9, "19").getCommanderEnergy(), 19);
    const GamePlayerCommanderInfo told = read(13, "1234");
    EXPECT_EQ(told.getCommanderEnergyTime(), 1234);
    // The remaining time is worked out when asked, from the moment of reading: 1234 seconds become
    // 234 after 1000, and a further 1000 stop at 0 where plain subtraction would give -766.
    clock::advance(1000);
    EXPECT_EQ(told.getCommanderEnergyTime(), 234);
    clock::advance(1000);
    EXPECT_EQ(told.getCommanderEnergyTime(), 0);
    EXPECT_EQ(read(17, "09").popularityLevel, 9);
    EXPECT_EQ(old(21, "1234567").getMAXBattle(), 1'234'567);
    EXPECT_EQ(read(30, "000123").getHonoursDegree(), 123);
    EXPECT_EQ(old(34, "A").getcommanderEnergyBuyCount(), 10);
    EXPECT_EQ(read(36, "A").getcommanderEnergyBuyCount(), 10) << "else the day's limit would never be met";
    EXPECT_EQ(read(37, "15").getleadershipLevel(), 15);
    EXPECT_EQ(old(37, "00").getCommanderRank(), "01");
    // Skills are numbered from 1 and take two digits. In the old layout the first stands at 39, so
    // the twelfth is at 39 + 11 * 2 = 61.
    EXPECT_EQ(old(61, "08").get_commanderSkillLevel(12), 8);
    EXPECT_EQ(read(41, "09").get_commanderSkillLevel(1), 9);
    EXPECT_TRUE(read(65, "1").popularityBought);
    EXPECT_EQ(read(66, "21").defenceLevel, 21);
    EXPECT_EQ(read(68, "22").defencePoints, 22);
    EXPECT_EQ(read(70, "0023").defenceTimer, 23);
    // The old layout has no such field, so the record keeps its default.
    EXPECT_EQ(old(0, "05").defenceTimer, 1800);
}

// One character of slots comes first, then seven building jobs of nine, so buildings[6] starts at
// 1 + 6 * 9 = 55. Its "170000060" is number 17 with 60 seconds. In a queue the first job carries
// its seconds and the later ones do not: a ship line is 12 + 5 * 5 = 37 characters. Three lines
// from 114 end at 225, four at 262.
TEST_F(PlayerRecordTest, JobsStandInTheirPlaces) {
    auto old = [](std::size_t at, std::string_view field) {
        return readField(&GamePlayerWorkingInfo::getWorkingInfoFromNetStringNew, kOldLayout, 225, at, field);
    };
    auto read = [](std::size_t at, std::string_view field) {
        return readField(&GamePlayerWorkingInfo::getWorkingInfoFromNetStringNew, 113, 262, at, field);
    };
    EXPECT_EQ(old(0, "7").m_strBuildingSlots, "7");
    EXPECT_EQ(old(55, "170000060").buildings[6].seconds, 60);
    EXPECT_EQ(old(64, "220000061").research[0].number, 22);
    EXPECT_EQ(read(81, "23").research[5].number, 23);
    EXPECT_EQ(read(83, "13020000062").items[0].count, 2);
    EXPECT_EQ(read(83, "13020000062").items[0].seconds, 62);
    EXPECT_EQ(read(110, "1205").items[5].count, 5);
    EXPECT_EQ(old(114, "280070000063").shipLines[0][0].seconds, 63);
    EXPECT_EQ(old(146, "27099").shipLines[0][5].count, 99);
    // The argument is a place in the line, counted from 1. The second line starts at 114 + 37 =
    // 151, the third at 188, and the sixth place of the fourth at 225 + 12 + 4 * 5 = 257.
    EXPECT_EQ(read(151, "26").checkShip2Working(1), 1);
    EXPECT_EQ(read(188, "26").checkShip3Working(1), 1);
    EXPECT_EQ(read(257, "21003").checkShip4Working(6), 1);
}

TEST_F(PlayerRecordTest, ItemsAndTechnologiesStandInTheirPlaces) {
    // Counts take three digits, a few items six. The same offset can mean another item in the
    // other layout: 54 is item 501 in the old text and 400 in the new, so the variant has to be
    // passed along with the text.
    struct {
        int variant;
        std::size_t width, at;
        std::string_view field;
        int id;
    } const items[] = {
        {kOldLayout, 108, 33, "012", 12},    {kOldLayout, 108, 54, "013", 501},
        {kOldLayout, 108, 96, "014", 2002},  {kOldLayout, 108, 99, "123456", 2021},
        {kOldLayout, 108, 105, "015", 2022}, {113, 219, 174, "654321", 2007},
        {113, 219, 192, "123456", 2021},     {113, 219, 198, "016", 2022},
        {113, 219, 216, "017", 2030},        {113, 219, 54, "018", 400},
    };
    for (const auto& item : items) {
        GamePlayerPropInfo read = readField(&GamePlayerPropInfo::getPropInfoFromNetStringNew, item.variant,
                                            item.width, item.at, item.field);
        EXPECT_EQ(read.getPropQuantity_By_PropID(item.id), readNumber(item.field)) << item.id;
    }
    auto technologies = &GamePlayerTechnologyInfo::getTechnologyInfoFromNetStringNew;
    // Two digits for each technology: number 25 begins at 24 * 2 = 48, and the new layout has room
    // for one more.
    EXPECT_EQ(readField(technologies, kOldLayout, 50, 48, "25").getTechnologyLevelByTechNO(25), 25);
    EXPECT_EQ(readField(technologies, 113, 52, 50, "26").getTechnologyLevelByTechNO(26), 26);
    auto checkPoints = &GamePlayerCheckPoints::getCheckPointsFromStringNew;
    EXPECT_EQ(readField(checkPoints, kOldLayout, 176, 175, "3").getCheckPointStatus(176), '3');
    EXPECT_EQ(readField(checkPoints, 113, 256, 239, "A").getCheckPointStatus(240), 'A');
    // The new text is 256 characters wide, but what stands after the 240th is not kept. The answer
    // for 241 is the number 0, not the character '0'.
    EXPECT_EQ(readField(checkPoints, 113, 256, 240, "A").getCheckPointStatus(241), 0);
}

TEST_F(PlayerRecordTest, ARefusedRecordChangesNothing) {
    for (bool isNew : {false, true}) {
        useNewLayouts(isNew);
        std::string valid = written(grownPlayer(), isNew);
        ASSERT_EQ(player.initWithNetString(valid), 0);
        // From here the clock differs from the time of the accepted read, so a refused record that
        // stamped m_lParseTime would be noticed.
        clock::advance(100);
        player.m_arrScoutReport = {"report"};

        // Where the checked sections begin. A bad character inside one makes initWithNetString
        // return this offset instead of -1, so callers must not test for -1 alone.
        std::size_t sections = isNew ? 504 : 422;
        // The first '*' comes before the ships and the second before the block after them. Cutting
        // at ships - 1 or block - 1 removes the star itself, cutting at block keeps it.
        std::size_t ships = valid.find('*') + 1;
        std::size_t block = valid.find('*', ships) + 1;
        PlayerRecord other;
        // A position unlike that of the accepted player, so anything copied out of these short
        // texts before the refusal would show when the player is written again.
        other.m_iWorldPosX = 9;
        std::string otherRecord = written(other, isNew);
        auto changed = [&](std::size_t at, char character) {
            return std::string(valid).replace(at, 1, 1, character);
        };
        const struct {
            std::string record;
            int result;
        } cases[] = {
            {"", -1},
            {otherRecord.substr(0, 509), -1},
            {valid.substr(0, ships - 1), -1},
            {valid.substr(0, block - 1), -1},
            {changed(sections + 7, '0'), static_cast<int>(sections)},
            {changed(ships + 2, '0'), -1},
            {valid.substr(0, block), -1},
            {valid.substr(0, valid.size() - 1), -1},
            {otherRecord.substr(0, otherRecord.size() - 3), -1},
        };
        for (const auto& [record, result] : cases) {
            EXPECT_EQ(player.initWithNetString(record), result) << record;
            // The player is filled through one shared object, so a reader has to check the whole
            // text before it stores a part. Otherwise half of a refused record would stay behind.
            EXPECT_TRUE(written(player, isNew) == valid) << record;
            EXPECT_EQ(player.m_lParseTime, kNow);
            EXPECT_EQ(player.m_arrScoutReport.size(), 1u);
        }
        // The second round expects its own accepted read to be stamped with kNow again.
        clock::set(kNow);
    }
}

TEST_F(PlayerRecordTest, ANewServerMaySendTheOldLayout) {
    // The reader expects the new layout here while the text is old. It has to tell them apart by
    // the record itself, and m_strRecordVersion shows what it found.
    useNewLayouts(true);
    std::string old = written(grownPlayer(), false);
    ASSERT_EQ(player.initWithNetString(old), 0);
    EXPECT_EQ(player.m_strRecordVersion, "2");
    EXPECT_EQ(written(player, false), old);
    // Puts '3' in place of the character at 26 and keeps the length, so the refusal comes from the
    // value. The edit changes old itself, which is why it comes last.
    EXPECT_EQ(player.initWithNetString(old.insert(26, 1, '3').erase(27, 1)), -1);
}

TEST_F(PlayerRecordTest, PromptNumbersMayBeMissing) {
    useNewLayouts(false);
    std::string record = written(PlayerRecord(), false);
    player.m_arrScoutReport = {"report"};
    // One character less is still accepted for a record without prompts, and the reports already
    // held are left alone.
    EXPECT_EQ(player.initWithNetString(record.substr(0, record.size() - 1)), 0);
    EXPECT_EQ(player.m_arrScoutReport.size(), 1u);
    EXPECT_EQ(player.initWithNetString(record), 0);
    EXPECT_EQ(player.m_arrScoutReport.size(), 1u) << "until the player deletes them";
    // The last two digits count the prompts, and a prompt takes three characters: "02" asks for
    // six. Five are refused, and six are kept as one text.
    record.replace(record.size() - 2, 2, "02");
    EXPECT_EQ(player.initWithNetString(record + "11113"), -1);
    EXPECT_EQ(player.initWithNetString(record + "111130"), 0);
    EXPECT_EQ(player.m_strMsgBuffer, "111130");
}

TEST_F(PlayerRecordTest, BearsRandomChanges) {
    const std::string records[] = {written(grownPlayer(), false), written(grownPlayer(), true)};
    const std::string fleets[] = {PlayerRecordWriter(player, false).fleets(grownFleets()),
                                  PlayerRecordWriter(player, true).fleets(grownFleets())};
    // A fixed seed gives the same numbers on each run, so a failure can be repeated.
    std::mt19937 random(2026);
    int accepted = 0;
    for (int i = 0; i < 6000; ++i) {
        bool isNew = i % 2;
        useNewLayouts(isNew);
        // The player is not cleaned between rounds, so askEverything also meets states mixed from
        // several texts. Refusals are fine here; what matters is that the questions can still be
        // asked afterwards.
        accepted += player.initWithNetString(changedAtRandom(records[isNew], random)) == 0;
        player.m_C_PlayerShipInfoPK.getShipInfoPKFromNetString(changedAtRandom(fleets[isNew], random), 7);
        askEverything(player);
    }
    // Guards the test itself: if nearly all the changed records were refused, the loop would no
    // longer exercise a filled player.
    EXPECT_GT(accepted, 1000);
}

TEST_F(PlayerRecordTest, SigningOutForgetsThePlayer) {
    useNewLayouts(true);
    ASSERT_EQ(player.initWithNetString(written(grownPlayer(), true)), 0);
    player.m_strPlayerID = "0000000001";
    player.m_arrMail = {{"1"}};
    player.m_bInviterBound = player.m_bMailNotice = true;
    // Goes back to the starting values, which are not all zero: 50 diamonds are there again.
    // m_bInviterBound is left as it was, unlike m_bMailNotice.
    player.cleanSharedPlayerInfo();
    EXPECT_EQ(player.m_strPlayerID + player.m_strNickName + player.m_strMsgBuffer, "");
    EXPECT_EQ(player.m_iWorldPosX + player.m_iMsgQuantity, 0);
    EXPECT_TRUE(player.m_arrMail.empty());
    EXPECT_FALSE(player.m_bMailNotice);
    EXPECT_TRUE(player.m_bInviterBound);
    EXPECT_EQ(player.playerResourcesInfo.getdiamondNumber(), 50);
    EXPECT_EQ(player.playerShipInfo.getShipQuantity(28), 0);
}

TEST_F(PlayerRecordTest, BuildingsKnowTheirPlaces) {
    // Numbers run from 1 to 50, and 0 and 51 show the answers outside. A level below zero is a
    // state of its own and not an error. getBuildingType has a text from 16 upwards here, while
    // the lower places answer "ERR" although their numeric type is known.
    const struct {
        int number;
        int type;
        std::string_view level;
        std::string_view typeText;
    } cases[] = {{0, -1, "", "ERR"},   {1, 7, "01", "ERR"}, {7, 14, "-1", "ERR"}, {13, 15, "-2", "ERR"},
                 {14, 0, "-2", "ERR"}, {16, 0, "00", "0"},  {45, 0, "-1", "0"},   {46, 4, "-1", "4"},
                 {50, 4, "-1", "4"},   {51, -1, "", "ERR"}};
    for (const auto& place : cases) {
        EXPECT_EQ(player.playerBuildingInfo.getBuilding_Int_Type_By_BuildingNO(place.number), place.type);
        EXPECT_EQ(player.playerBuildingInfo.getBuildingLevel(place.number), place.level);
        EXPECT_EQ(player.playerBuildingInfo.getBuildingType(place.number), place.typeText);
    }
    EXPECT_EQ(player.playerBuildingInfo.setBuildingType(17, 4), -1);
    // Returns 0 as if it had been set, yet the type of place 15 stays 0.
    EXPECT_EQ(player.playerBuildingInfo.setBuildingType(15, 3), 0);
    EXPECT_EQ(player.playerBuildingInfo.getBuilding_Int_Type_By_BuildingNO(15), 0);
}

TEST_F(PlayerRecordTest, OnlyFactoriesWithoutAJobAreTornDown) {
    // Fifty levels of two digits come first, then one type digit for each of the places 16 to 45:
    // 50 * 2 + 30 = 130. Offset 100 therefore gives place 16 the type 3 and place 17 the type 0.
    std::string levels(130, '5');
    levels.replace(100, 2, "30");
    ASSERT_EQ(player.playerBuildingInfo.getBuildingInfoFromNetString(levels), 0);
    player.playerWorkingInfo.buildings[6] = {16, 0, 60};
    // The answers differ by reason: 3 for a place that is no changeable factory, 1 while a job
    // runs there, 2 where the type is 0, and 0 when it was torn down.
    EXPECT_EQ(player.Building_Demolition(15), 3);
    EXPECT_EQ(player.Building_Demolition(46), 3);
    EXPECT_EQ(player.Building_Demolition(16), 1);
    EXPECT_EQ(player.Building_Demolition(17), 2);
    player.playerWorkingInfo.cleanSharedWorkingInfo();
    EXPECT_EQ(player.Building_Demolition(16), 0);
    EXPECT_EQ(player.playerBuildingInfo.getBuildingLevel(16) + player.playerBuildingInfo.getBuildingType(16),
              "000");
}

// For a building 0 means a free place, 1 that it has a job itself and 2 that the slots are taken.
// Its own job comes before the count, and a gap at the front counts as free even when later slots
// are busy.
TEST_F(PlayerRecordTest, JobsWaitForAFreePlace) {
    GamePlayerWorkingInfo& jobs = player.playerWorkingInfo;
    jobs.m_strBuildingSlots = "3";
    jobs.buildings[0].number = 1;
    jobs.buildings[1].number = 2;
    EXPECT_EQ(jobs.checkBuildingWorking(1), 1);
    EXPECT_EQ(jobs.checkBuildingWorking(3), 0);
    jobs.buildings[2].number = 4;
    EXPECT_EQ(jobs.checkBuildingWorking(3), 2);
    jobs.buildings[0] = {};
    EXPECT_EQ(jobs.checkBuildingWorking(3), 0) << "the first job has ended before the others";

    jobs.m_iShipQueueLen = 2;
    jobs.shipLines[1][0] = {7, 5, 60};
    EXPECT_EQ(jobs.checkShip2Working(), 0);
    EXPECT_EQ(jobs.checkShip2Working(1), 1);
    // A waiting job has no seconds yet and still takes its place, so a queue of two is full now.
    jobs.shipLines[1][1] = {7, 5, 0};
    EXPECT_EQ(jobs.checkShip2Working(), 2);
    // An empty line, no research and a place past the sixth all answer 0.
    EXPECT_EQ(jobs.checkShip1Working() + jobs.checkTechnologyWorking() + jobs.checkShip2Working(7), 0);
}

TEST_F(PlayerRecordTest, ResourcesArePaidInFull) {
    GamePlayerResourcesInfo& resources = player.playerResourcesInfo;
    // The sixth amount needs its closing bar; without it nothing is taken over and the metal stays
    // at its start. Text after that bar is ignored.
    EXPECT_EQ(resources.getResourcesInfoFromNetString("1|2|3|4|5|6"), -1);
    EXPECT_EQ(resources.getmetalNumber(), 5000);
    EXPECT_EQ(resources.getResourcesInfoFromNetString("1|2|3|4|5|6|rest"), 0);
    EXPECT_EQ(resources.amounts, (std::array<int, 6>{1, 2, 3, 4, 5, 6}));
    // A 0 here says the costs can be met. The money is still there afterwards, since
    // subtractingMoney(5) below finds all 5 of it. A refused subtraction takes nothing either.
    EXPECT_EQ(resources.useResourcesWithBuilding({1, 2, 3, 4, 5}), 0);
    EXPECT_EQ(resources.useResourcesWithTechnology({0, 0, 0, 5, 0}), 1);
    EXPECT_EQ(resources.subtractingMoney(6), -1);
    EXPECT_EQ(resources.subtractingMoney(5), 0);
    EXPECT_EQ(resources.getmoneyNumber(), 0);
    // Adding the largest int to what is held would overflow, so the sum stops there.
    EXPECT_EQ(resources.addDiamond(2'147'483'647), 2'147'483'647);
}

TEST_F(PlayerRecordTest, ShipsAreCountedByIndex) {
    // Up to index 20 the last digit runs from 1 to 5 and the tens add five each: 10035 gives 3 * 5
    // + 5 = 20. The digits 6 and 7 follow from 21, two to a ten: 10037 gives 21 + 3 * 2 + 1 = 28.
    // Other ids give 0, which stands for no ship.
    const struct {
        int id, index;
    } cases[] = {{10001, 1},  {10005, 5}, {10011, 6}, {10035, 20}, {10006, 21}, {10007, 22}, {10016, 23},
                 {10037, 28}, {10008, 0}, {10000, 0}, {10041, 0},  {1, 0},      {-10001, 0}};
    for (auto [id, index] : cases) EXPECT_EQ(shipIndexById(id), index) << id;
    EXPECT_EQ(GamePlayerFleet::getShipIndexByShipType("10021"), 11);
    EXPECT_EQ(GamePlayerFleet::getShipIndexByShipType("10021x"), 0);

    GamePlayerShipInfo& ships = player.playerShipInfo;
    EXPECT_EQ(ships.addShipQuantity_By_SID(10008, 1), -1);
    EXPECT_EQ(ships.addShipQuantity_By_SID(10037, 2), 0);
    EXPECT_EQ(ships.getShipQuantity(28), 2);
    EXPECT_EQ(ships.getShipQuantity(0), 0);
    EXPECT_EQ(player.m_C_PlayerShipInfoPK.getPKShipQuantity(0), -1);

    // The defence keeps what the other slots are meant to have.
    ships.setShipQuantity(3, 100);
    ships.m_C_DefendFleet.setDiverErurQuantity(1, 3, 30);
    ships.m_C_DefendFleet.setDiverErurQuantity(2, 3, 20);
    // One ship is left alive in slot 2, but 20 are meant to be there. Slot 1 may use 100 - 20 =
    // 80, and slot 3 gets 100 - 30 - 20 = 50; counting the living would promise ships twice.
    ships.m_C_DefendFleet.setFleetAliveShipQuantity(2, 1);
    EXPECT_EQ(ships.m_C_DefendFleet.getShipQuantityByShiptype(3, 1), 80);
    EXPECT_EQ(ships.m_C_DefendFleet.getShipQuantityByShiptype(3, 3), 50);

    GamePlayerShipInfo copy;
    useNewLayouts(false);
    EXPECT_EQ(copy.getShipInfoFromNetStringNew(ships.getShipInfo(), readNumber(dataVersion())), 0);
    EXPECT_EQ(copy.getShipInfo(), ships.getShipInfo());
}

TEST_F(PlayerRecordTest, AFleetIsWrittenAsItIsRead) {
    // A slot is two digits of ship index and three of quantity: "28999" is 999 ships of index 28.
    // The six add up to 10 + 20 + 30 + 0 + 999 + 50 = 1109.
    const std::string text =
        "0000000042|01010|02020|03030|00000|28999|05050|2|10|20|30|40|1700000000|220|1|2|3|4|5|Wolf!|12|1|";
    GamePlayerFleet fleet;
    ASSERT_EQ(fleet.getFleetInfoFromNetString(text + "more"), 0);
    EXPECT_EQ(fleet.getFleetInfo(), text);
    EXPECT_EQ(fleet.getDiverErurIndex(5), 28);
    EXPECT_EQ(fleet.getDiverErurQuantity(5), 999);
    EXPECT_EQ(fleet.isShipAliveQuantity(), 1109);
    EXPECT_EQ(fleet.lStartTime, 1'700'000'000);

    // In a request "!" ends a field: the target's name must not.
    GamePlayerFleet nested;
    ASSERT_EQ(nested.getFleetInfoFromQenString(fleet.getQenStringFleetInfo()), 0);
    EXPECT_EQ(nested.get_strDesc(), "Wolf ");
    EXPECT_EQ(nested.get_AutoReturnFlag(), "1");

    // Without the last bar the text is refused, and the fleet keeps what it had.
    EXPECT_EQ(fleet.getFleetInfoFromNetString(text.substr(0, text.size() - 1)), -1);
    EXPECT_EQ(fleet.getFleetInfo(), text);
    // Clears the ships, the load and the time, but keeps the id and the target.
    fleet.cleanSharedFleetInfo();
    EXPECT_EQ(fleet.isShipAliveQuantity() + fleet.get_m_iMoneyQuantity() + fleet.get_m_iSailingTime(), 0);
    EXPECT_EQ(fleet.get_FleetID(), "0000000042");
    EXPECT_EQ(fleet.get_iEndPOS_Y(), 40);

    // The limit is 30 bytes, and ten Chinese characters of three bytes fill it exactly. After 28
    // digits a further one does not fit and is left out whole; 1 reports the shortening.
    EXPECT_EQ(fleet.set_strDesc("一二三四五六七八九十X"), 1);
    EXPECT_EQ(fleet.get_strDesc(), "一二三四五六七八九十");
    EXPECT_EQ(fleet.set_strDesc("1234567890123456789012345678中"), 1);
    EXPECT_EQ(fleet.get_strDesc().size(), 28u) << "no character is cut in two";
    fleet.set_FleetID(123);
    // A number is padded with spaces to ten characters, while an id read from a text keeps its
    // zeros.
    EXPECT_EQ(fleet.get_FleetID(), "       123");
    EXPECT_EQ(fleet.setDiverErurQuantity(1, 1, 1000), 1);
    EXPECT_EQ(fleet.setDiverErurQuantity(7, 1, 1), -1);
    // An unknown ship index is not refused: it leaves the slot empty, as the line below shows.
    EXPECT_EQ(fleet.setDiverErurQuantity(1, 29, 5), 0);
    EXPECT_EQ(fleet.getDefendInfo(0), "00000|00000|00000|00000|00000|00000|");
}

TEST_F(PlayerRecordTest, FleetsSailByDistanceAndSpeed) {
    // Without speed or flag the time is 120 seconds plus 20 for each unit of distance: (1, 1) to
    // (4, 5) is 5 units, so 220. The longest way is about 847.1 units and the fraction is dropped.
    // Coordinates go from 1 to 600; outside them the result is -1 and the time is set to 121.
    const struct {
        int x1, y1, x2, y2, speed, flag, seconds, result;
    } cases[] = {{1, 1, 1, 1, 0, 0, 120, 0},  {1, 1, 4, 5, 0, 0, 220, 0},
                 {1, 1, 4, 5, 10, 1, 110, 0}, {600, 1, 1, 600, 0, 0, 17062, 0},
                 {0, 1, 4, 5, 0, 0, 121, -1}, {1, 1, 4, 601, 0, 0, 121, -1}};
    for (const auto& way : cases) {
        GamePlayerFleet fleet;
        EXPECT_EQ(fleet.Calculation_sailing_time(way.x1, way.y1, way.x2, way.y2, way.speed, way.flag),
                  way.result);
        EXPECT_EQ(fleet.get_m_iSailingTime(), way.seconds);
    }
}

TEST_F(PlayerRecordTest, TheFleetListRaisesTheMarks) {
    auto fleet = [](int id, std::string_view ships) {
        return formatText("%d|%s|00000|00000|00000|00000|00000|1|1|1|2|2|0|0|0|0|0|0|0||||$", id, ships);
    };
    auto zeros = [](int count) {
        std::string text;
        while (count-- > 0) text += "0|";
        return text;
    };
    GamePlayerShipInfoPK& fleets = player.m_C_PlayerShipInfoPK;
    std::string list = zeros(27) + "4|2|" + fleet(1, "28010") + fleet(2, "28005");

    useNewLayouts(true);
    // Reading the same list twice must replace the fleets: 10 + 5 = 15 ships, not 30. The 4 at the
    // end of the counts are kept apart from them and raise m_bRepairNeeded.
    for (int i = 0; i < 2; ++i) {
        ASSERT_EQ(fleets.getShipInfoPKFromNetString("N" + list, 3), 0);
        EXPECT_EQ(fleets.getShipQuantity_From_ALLTERM(28), 15);
    }
    EXPECT_EQ(fleets.getPKShipQuantity(28), 4);
    EXPECT_TRUE(player.m_bRepairNeeded && player.m_bFleetNotice);
    // Positions are counted from 1 here, unlike in fleets().
    EXPECT_EQ(fleets.FindFleetIndexByFleetID("2"), 2);
    EXPECT_EQ(fleets.FindFleetIndexByFleetID("3"), -1);

    EXPECT_EQ(fleets.getShipInfoPKFromNetString("N" + list.substr(0, list.size() - 1), 3), -1);
    EXPECT_EQ(fleets.m_iFleetCount, 2);

    // Without "N" the list counts the ships of the first five tiers only.
    player.m_bFleetOut = true;
    ASSERT_EQ(fleets.getShipInfoPKFromNetString(zeros(20) + "1|" + fleet(3, "01001"), 9), 0);
    EXPECT_EQ(fleets.getPKShipQuantity(28), 4);
    EXPECT_EQ(fleets.m_iMaxFleets, 7);
    // A short list says nothing about ship 28, so its count would stay and keep m_bRepairNeeded
    // up.
    fleets.setPKShipQuantity(28, 0);
    useNewLayouts(false);
    std::string many = zeros(20) + "9|";
    for (int id = 1; id <= 9; ++id) many += fleet(id, "01001");
    // Nine fleets are announced and sent, but the list is cut to the seven allowed.
    ASSERT_EQ(fleets.getShipInfoPKFromNetString(many, 7), 0);
    EXPECT_EQ(fleets.fleets().size(), 7u);
    EXPECT_TRUE(player.m_bFleetNotice && !player.m_bRepairNeeded);

    EXPECT_EQ(fleets.addOneFleet(GamePlayerFleet()), -1);
    EXPECT_EQ(fleets.deleteOneFleet(8), -1);
    // Deleting moves the later fleets up. After the first is gone, position 6 holds id 7, so 2 to
    // 6 remain.
    EXPECT_EQ(fleets.deleteOneFleet(1), 0);
    EXPECT_EQ(fleets.deleteOneFleet(6), 0);
    EXPECT_EQ(fleets.fleets().front().get_FleetID() + fleets.fleets().back().get_FleetID(), "26");
    EXPECT_EQ(fleets.addOneFleet(GamePlayerFleet()), 0);
    EXPECT_EQ(fleets.fleets().back().get_FleetID(), "0");
    fleets.cleanSharedShipInfoPK();
    EXPECT_EQ(fleets.get80().substr(0, 12), "18000000000|");
}

TEST_F(PlayerRecordTest, TheCommanderRises) {
    GamePlayerCommanderInfo& commander = player.playerCommanderInfo;
    EXPECT_EQ(commander.AddPopularityExp(-1), -1);
    // A level costs its number times 100 at the start, and is passed when there is more than that.
    // With 201 added, 301 - 100 - 200 leaves 1 at level 3.
    commander.AddPopularityExp(100);
    EXPECT_EQ(commander.popularityLevel, 1) << "exactly the level's experience is not enough";
    commander.AddPopularityExp(201);
    EXPECT_EQ(commander.popularityLevel, 3);
    EXPECT_EQ(commander.popularity, 1);
    commander.AddPopularityExp(1'000'000);
    EXPECT_EQ(commander.popularityLevel, 70);
    EXPECT_EQ(commander.UpgradePopularityLevel(), -1);

    commander.experience = 650;
    // One call climbs as far as the experience goes and carries the rest: 600 are spent, 50 stay.
    EXPECT_EQ(commander.UpgradeCommandLevel(), 0);
    EXPECT_EQ(commander.getCommanderLevel(), "03");
    EXPECT_EQ(commander.experience, 50);
    EXPECT_EQ(commander.experienceNeeded(), 1440);

    EXPECT_EQ(commander.getleadershipNumber(), 7);
    EXPECT_EQ(commander.setleadershipLevel(61), -1);
    EXPECT_EQ(commander.setleadershipLevel(60), 0);
    commander.level = 99;
    EXPECT_EQ(commander.getleadershipNumber(), 543 + 270)
        << "a level that no table knows counts as the highest";

    // Promotion ends at 12. A rank above it is left as it is and not pulled down.
    for (auto [rank, next] : {std::pair{0, "01"}, {1, "02"}, {11, "12"}, {12, "12"}, {14, "14"}}) {
        commander.rank = rank;
        commander.upGradeCommandRank();
        EXPECT_EQ(commander.getCommanderRank(), next);
    }
    commander.setCommanderEnergy(25);
    EXPECT_EQ(commander.getCommanderEnergy(), 20);
    EXPECT_EQ(commander.set_commanderSkillLevel(13, 1), -1);
    EXPECT_EQ(commander.get_commanderSkillLevel(0), -1);
}

TEST_F(PlayerRecordTest, TheBagShowsWhatIsOwned) {
    for (bool isNew : {false, true}) {
        useNewLayouts(isNew);
        GamePlayerPropInfo items;
        // These are positions in the list of items, not ids: 31 stands for item 12, as the table
        // below has it.
        EXPECT_EQ(items.bag.all, (std::vector<int>{8, 21, 31}));
        EXPECT_EQ(items.shop.all.size(), isNew ? 30u : 20u);
        EXPECT_EQ(items.setPropQuantity_By_PropID(2021, 1'500'000), 0);
        EXPECT_EQ(items.setPropQuantity_By_PropID(16, 1500), 0);
        // A count below zero empties the item, so position 21 leaves the bag while the two filled
        // items enter it. Counts are cut to 999, or 999'999 for the wide ones.
        EXPECT_EQ(items.setPropQuantity_By_PropID(1, -2), 0);
        EXPECT_EQ(items.setPropQuantity_By_PropID(2010, 1), -1);
        EXPECT_EQ(items.getPropQuantity_By_PropID(2021), 999'999);
        EXPECT_EQ(items.getPropQuantity_By_PropID(16), 999);
        EXPECT_EQ(items.bag.all, (std::vector<int>{3, 8, 9, 31}));
        EXPECT_EQ(items.bag.kinds[0].size() + items.bag.kinds[1].size() + items.bag.kinds[2].size(), 4u);
    }
    // Positions 0 and 110 lie outside and fall back to "1". getPropLibIndex uses another
    // numbering: 4016 is at position 109 here but at row 112 there.
    const std::pair<int, std::string_view> positions[] = {
        {0, "1"},    {1, "2001"},  {11, "1005"}, {20, "509"},  {31, "12"},   {33, "419"},   {45, "19"},
        {62, "420"}, {66, "1004"}, {77, "2020"}, {85, "2030"}, {93, "3008"}, {109, "4016"}, {110, "1"}};
    for (auto [position, id] : positions) EXPECT_EQ(GamePlayerPropInfo::getPropIDbyIndex(position), id);
    EXPECT_EQ(GamePlayerPropInfo::getPropLibIndex(4016), 112);
    EXPECT_EQ(GamePlayerPropInfo::getPropLibIndex(421), 0);
}

TEST_F(PlayerRecordTest, SmallRecordsCountOn) {
    // One character counts through 0-9, a-z and A-Z. Past 'Z' it returns to 'A', and the result 1
    // reports this; '-' counts as not started.
    for (auto [from, next, result] :
         {std::tuple{'0', '1', 0}, {'9', 'a', 0}, {'z', 'A', 0}, {'Z', 'A', 1}, {'-', '0', 0}}) {
        char counter = from;
        EXPECT_EQ(GamePlayerConters::strAdd(counter), result);
        EXPECT_EQ(counter, next);
    }
    EXPECT_EQ(player.m_c_PlayerConters.addContersByPos(31), -1);
    EXPECT_EQ(player.m_c_PlayerConters.addContersByPos(21), 0);
    EXPECT_EQ(player.m_c_PlayerConters.counter(21), '1');

    EXPECT_EQ(player.playerGiftInfo.add_getPopularityCount(), 0);
    EXPECT_EQ(player.playerGiftInfo.add_getPopularityCount(), 1);

    GamePlayerTechnologyInfo& technologies = player.playerTechnologyInfo;
    // set_technology answers 1 when it has stored the level and 0 when it refuses, the reverse of
    // the calls around it. Levels end at 60, so the second upgrade changes nothing.
    EXPECT_EQ(technologies.set_technology(26, 61) + technologies.set_technology(27, 1), 0);
    EXPECT_EQ(technologies.set_technology(26, 59), 1);
    for (int i = 0; i < 2; ++i) EXPECT_EQ(technologies.upGradeTechnologyByTechnologyNO(26), 0);
    EXPECT_EQ(technologies.getTechnologyLevelByTechNO(26), 60);
}

TEST_F(PlayerRecordTest, ThePlayerAnswersForHimself) {
    // The second field "2" marks a blocked name. The entry without one has to be skipped, not read
    // past its end, and the search must go on to the third.
    player.m_arrSocial = {{"Ann", "1"}, {"Bob"}, {"Bob", "2"}};
    EXPECT_EQ(player.checkBlackList("Bob"), 1);
    EXPECT_EQ(player.checkBlackList("Ann") + player.checkBlackList("Bo"), 0);

    // Empty or unreadable levels count as the lowest, and the number of fleets stops at 7.
    for (auto [level, fleets] : {std::pair{"", 3}, {"1", 3}, {"2", 4}, {"9", 7}, {"x", 3}}) {
        player.m_strVipLevel = level;
        EXPECT_EQ(player.getMaxActionFleets(), fleets);
    }
    EXPECT_EQ(player.setPlayerVipLevel(10), -1);
    EXPECT_EQ(player.setPlayerProfession("12"), -1);
    EXPECT_EQ(player.m_strProfession, "1");
    EXPECT_EQ(player.setWorldPOS(601, 1), -1);
    EXPECT_EQ(player.setNickName(nameSlot("Ann", 30)), 0);
    EXPECT_EQ(player.m_strNickName, "Ann");
    EXPECT_EQ(GamePlayerInfo::int2str(-5, 3) + GamePlayerInfo::int2str(0), "-0050");

    player.m_lParseTime = kNow - 10;
    // Ten of the fifteen seconds have passed since the read, and this call does not start them
    // again.
    player.setUpdateTime(5000);
    EXPECT_EQ(player.secondsLeft(15), 5);
    for (int i = 0; i < 100; ++i) {
        double drawn = player.getRandom(2, 3);
        EXPECT_TRUE(drawn >= 2 && drawn < 3);
    }
}
