/*
 * Checks the values a player's data leads to: production, storage, queue lengths and the state of
 * the tasks. Tests change the raw data and call Calculated_on_basic_data, mostly through build,
 * and then read the results from the player. The outcome also depends on the data version and the
 * clock, which are global; the fixture sets both before the tests and gives the clock back
 * afterwards.
 */
#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/base/Shared.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/RecordCutter.h"
#include "tests/support/SamplePlayer.h"

namespace {

class DerivedValuesTest : public testing::Test {
protected:
    DerivedValuesTest() {
        resetShared();
        setDataVersion("113");
        clock::set(1'700'000'000);
        // Remaining seconds of buffs count from this time, so advancing the clock later makes them
        // run out.
        player.m_lParseTime = clock::now();
    }
    ~DerivedValuesTest() override {
        clock::release();
        resetShared();
    }

    // Calculates at once, so whatever a test wants to have counted must be set before this call.
    void build(std::initializer_list<std::pair<int, int>> levels, std::string_view plots = "") {
        ::build(player.playerBuildingInfo, levels, plots);
        ASSERT_EQ(player.Calculated_on_basic_data(), 0);
    }
    std::array<int, 5> output() const {
        return {player.m_iMetalProduce, player.m_iOilProduce, player.m_iSiliconProduce,
                player.m_iUraniumProduce, player.m_iMoneyProduce};
    }
    std::array<int, 5> capacity() const {
        return {player.m_iMetalMax, player.m_iOilMax, player.m_iSiliconMax, player.m_iUraniumMax,
                player.m_iMoneyMax};
    }

    GamePlayerInfo player;
};

}  // namespace

TEST_F(DerivedValuesTest, BuildingsMakeAndHoldResources) {
    using Five = std::array<int, 5>;
    build({{1, 1}});
    EXPECT_EQ(output(), (Five{5, 5, 5, 5, 5}));
    EXPECT_EQ(capacity(), (Five{5000, 5000, 5000, 5000, 5000}));
    EXPECT_EQ(player.m_iProtectedResources, 0);

    build({{2, 1}, {16, 1}, {17, 2}, {18, 3}, {19, 0}, {20, -1}, {21, 61}, {22, 5}, {46, 2}, {50, 1}},
          "1231110");
    EXPECT_EQ(output(), (Five{4, 9, 12, 4, 1}));
    EXPECT_EQ(capacity(), (Five{8400, 18900, 25200, 42000, 10500}));

    // Results are calculated anew and don't add up: without a producing building the output falls
    // back to zero.
    build({{4, 1}, {5, 2}});
    EXPECT_EQ(output(), Five{});
    EXPECT_EQ(capacity(), (Five{8400, 8400, 8400, 8400, 8400}));
    EXPECT_EQ(player.m_iProtectedResources, 8400);
}

TEST_F(DerivedValuesTest, TechnologiesDefenceAndBuffsAddPercents) {
    player.playerTechnologyInfo.set_technology(25, 2);
    player.playerTechnologyInfo.set_technology(16, 4);
    player.playerCommanderInfo.defencePoints = 10;
    // 100 seconds pass, so the metal buff has one second left and the silicon buff is over.
    // Silicon therefore makes 110, just like uranium, which has no buff.
    player.playerBufferInfo.seconds[GamePlayerBufferInfo::MetalProduction] = 101;
    player.playerBufferInfo.seconds[GamePlayerBufferInfo::SiliconProduction] = 100;
    clock::advance(100);
    build({{1, 20}});
    EXPECT_EQ(output(), (std::array{160, 130, 110, 110, 110}));
    build({{1, 1}});
    // Ten percent more than the 5000 that the same building holds without these extras.
    EXPECT_EQ(player.m_iMetalMax, 5500);
}

TEST_F(DerivedValuesTest, TheVipLevelSetsTheQueues) {
    struct Case {
        const char* vip;
        int places, fleets;
    };
    // An empty VIP level counts like "0". The other three queues are one shorter than the number
    // of building places.
    for (auto [vip, places, fleets] : {Case{"0", 2, 3}, {"9", 7, 7}, {"", 2, 3}}) {
        player.m_strVipLevel = vip;
        player.Calculated_on_basic_data();
        EXPECT_EQ(player.playerWorkingInfo.m_iMaxBuildingSlots, places);
        EXPECT_EQ(player.playerWorkingInfo.m_iTechQueueLen, places - 1);
        EXPECT_EQ(player.playerWorkingInfo.m_iShipQueueLen, places - 1);
        EXPECT_EQ(player.playerWorkingInfo.m_iPropQueueLen, places - 1);
        EXPECT_EQ(player.m_C_PlayerShipInfoPK.m_iMaxFleets, fleets);
    }
}

TEST_F(DerivedValuesTest, TasksOpenAndAreCompleted) {
    GamePlayerTaskInfo& tasks = player.playerTaskInfo;
    tasks.limit = 1000;
    player.playerCommanderInfo.level = 10;
    player.playerCommanderInfo.popularityLevel = 3;
    player.playerCommanderInfo.rank = 2;
    // Three check points are won, with 3, 2 and 1, and the fourth is still at 0.
    player.playerCheckPoints.getCheckPointsFromStringNew("3210" + std::string(252, 'A'), 0);
    player.playerShipInfo.setShipQuantity(6, 4);
    build({{1, 12}, {2, 4}, {3, 7}, {4, 7}, {5, 9}, {11, 3}, {16, 4}, {17, 6}, {46, 2}}, "112");

    struct Case {
        int line, step, centreStep;
        bool visible, complete;
    };
    const Case cases[] = {
        {1, 0, 11, true, false},   {1, 1, 11, false, false},  // finished
        {2, 0, 11, true, true},    {2, 1, 11, true, true},
        {2, 2, 11, true, false},                              // 3 check points are won
        {2, 9, 11, false, false},                             // the commander's level
        {3, 4, 11, true, false},   {3, 5, 11, false, false},  //
        {4, 0, 11, true, true},    {4, 2, 11, true, false},   // popularity
        {5, 0, 11, true, true},    {5, 1, 11, true, false},
        {5, 2, 11, false, false},  // military rank
        {6, 10, 10, true, true},   {6, 11, 11, true, false},
        {6, 18, 18, false, false},  // beyond the limit
        {7, 3, 11, true, true},    {7, 4, 11, true, false},
        {7, 0, 1, false, true},  // mint
        {8, 0, 0, true, true},     {8, 6, 11, true, true},
        {8, 7, 11, true, false},  // metal factories
        {8, 3, 0, false, true},    {9, 0, 0, true, true},
        {9, 2, 11, true, false},  // oil: one in building
        {10, 0, 0, true, false},  // silicon
        {11, 0, 11, true, true},   {11, 2, 11, true, false},
        {11, 0, 8, false, true},  // uranium
        {12, 6, 11, true, true},   {12, 7, 11, true, false},
        {12, 0, 3, false, true},                              // research centre
        {13, 0, 11, true, true},   {13, 0, 4, false, true},   // warehouses
        {14, 0, 11, true, false},  {14, 0, 2, false, false},  // shipyards
        {15, 0, 11, true, false},  {15, 4, 11, false, true},  // ships
        {16, 0, 11, true, true},   {16, 2, 11, false, true},
        {16, 9, 11, true, false},   // an hour's production
        {22, 0, 11, false, false},  //
    };
    for (const Case& each : cases) {
        SCOPED_TRACE("line " + std::to_string(each.line) + " step " + std::to_string(each.step));
        tasks.line(6)->step = each.centreStep;
        *tasks.line(each.line) = {each.step, false, !each.visible};
        int number = 0;
        std::string kind;
        EXPECT_EQ(player.CheckTaskComplete(each.line), each.complete);
        EXPECT_EQ(player.CheckTaskVisiable(each.line, number, kind), each.visible);
        EXPECT_EQ(tasks.line(each.line)->complete, each.complete);
        EXPECT_EQ(tasks.line(each.line)->visible, each.visible);
    }
    tasks.line(3)->step = 0;
    tasks.line(3)->complete = true;
    EXPECT_EQ(player.CheckTaskComplete(3), 1) << "as the server said";

    build({{1, 60}, {13, 8}});
    for (auto [step, complete] : {std::pair(1, true), {2, false}}) {
        int number = 7;
        std::string kind;
        tasks.line(22)->step = step;
        EXPECT_EQ(player.CheckTaskVisiable(22, number, kind), 1);
        EXPECT_EQ(player.CheckTaskComplete(22), complete);
        // This line names only its kind and leaves the number as the caller had it.
        EXPECT_EQ(number, 7);
        EXPECT_EQ(kind, "schedule_level");
        EXPECT_EQ(player.CheckTaskVisiable(17, number, kind) + player.CheckTaskVisiable(99, number, kind), 0);
    }
}

TEST_F(DerivedValuesTest, OldServersEndSomeLinesEarly) {
    player.playerCommanderInfo.level = 70;
    // The pairs are a line and the last step it shows under version "112"; under "113" the step
    // after it is visible too.
    for (auto [line, last] : {std::pair(2, 66), {4, 58}, {5, 9}}) {
        int number = 0;
        std::string kind;
        for (auto [version, beyond] : {std::pair("113", 1), {"112", 0}}) {
            setDataVersion(version);
            player.playerTaskInfo.line(line)->step = last;
            EXPECT_EQ(player.CheckTaskVisiable(line, number, kind), 1);
            player.playerTaskInfo.line(line)->step = last + 1;
            EXPECT_EQ(player.CheckTaskVisiable(line, number, kind), beyond) << line;
        }
    }
}

TEST_F(DerivedValuesTest, TheTaskPassSetsRankAndMarks) {
    GamePlayerTaskInfo& tasks = player.playerTaskInfo;
    tasks.limit = 90;  // only the first factories lie within it
    build({{1, 1}}, "1");
    // The limit decides which lines count. At 90 a finished task sets the notice and the first
    // flag; at 75 one line is left and there is no notice.
    EXPECT_EQ(tasks.countRank, 1);
    EXPECT_FALSE(tasks.fewLinesOpen);
    EXPECT_TRUE(player.m_bTaskNotice && player.m_bTaskFlag1) << "the metal factory is there";
    EXPECT_FALSE(player.m_bTaskFlag2);

    tasks.limit = 75;
    build({{1, 1}});
    EXPECT_EQ(tasks.countRank, 1);
    EXPECT_TRUE(tasks.fewLinesOpen) << "silicon alone";
    EXPECT_FALSE(player.m_bTaskNotice);

    // With a limit of 0 no line counts and the rank is 0, yet the notice is set, this time
    // together with the second flag. The notice alone therefore doesn't tell which of the two
    // flags is behind it.
    tasks.limit = 0;
    tasks.dailySlot = 1;
    build({{1, 1}});
    EXPECT_EQ(tasks.countRank, 0);
    EXPECT_TRUE(player.m_bTaskNotice && player.m_bTaskFlag2);
}
