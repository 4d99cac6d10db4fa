#include <gtest/gtest.h>

#include "engine/base/Shared.h"
#include "game/Gameplayerinfo/GamePlayerArena.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/Gameplayerinfo/GameWorldDetailedOne.h"
#include "game/Gameplayerinfo/GameWorldSimpleOne.h"
#include "game/core/RecordCutter.h"
#include "tests/support/SamplePlayer.h"

namespace {

class WorldRecordsTest : public testing::Test {
protected:
    WorldRecordsTest() { resetShared(); }
    ~WorldRecordsTest() override { resetShared(); }
    static GamePlayerInfo& player() { return *GamePlayerInfo::sharedGamePlayerInfo(); }
};

// Column 12, row 345; level 33, rank 4, power 1234567.
std::string summary(std::string_view name, std::string_view alliance, std::string_view end = "12") {
    return "012345633" + nameSlot(name, 30) + "041234567" + nameSlot(alliance, 20) + std::string(end);
}

std::string playerReport(std::string_view end) {
    return "01234561700000000" + nameSlot("Bob", 30) +
           "10|20|30|40|50|01005|00000|06010|00000|00000|00000|9|06Sharks|44" + std::string(end);
}

const std::string kOreReport =
    "x1700000000"
    "012345"
    "324"
    "1"
    "1600000000" +
    nameSlot("Bob", 30) + std::string(20, 'f') +
    "010050000000000000000000000000"
    "0000000077"
    "0000000088"
    "0000000099";

}  // namespace

TEST_F(WorldRecordsTest, WildLandRepeatsEveryHundredCells) {
    GameWorldListOne cell, far;
    ASSERT_EQ(cell.getGameWorldListOneBySTDLib(2, 5), 0);
    EXPECT_EQ(cell.kind, GameWorldListOne::kWildLand);
    EXPECT_EQ(cell.level, 32);
    EXPECT_EQ(cell.picture, "world_island_4.png");
    EXPECT_EQ(cell.placeCode, 2005);
    ASSERT_EQ(far.getGameWorldListOneBySTDLib(102, 205), 0);
    EXPECT_EQ(far.level, 32);
    EXPECT_EQ(far.pixelX, 101 * 160);
    EXPECT_EQ(far.pixelY, 204 * 160);
    for (auto [x, y] : {std::pair(0, 5), {601, 5}, {5, 0}, {5, 601}})
        EXPECT_EQ(cell.getGameWorldListOneBySTDLib(x, y), -1);
}

TEST_F(WorldRecordsTest, MarksWildLandWhereTheFleetStays) {
    GamePlayerFleet fleet;
    fleet.set_iEndPOS_X(102);
    fleet.set_iEndPOS_Y(205);
    for (auto [mission, held] : {std::pair(2, false), {3, true}}) {
        fleet.set_m_iPKType(mission);
        player().m_C_PlayerShipInfoPK.cleanSharedShipInfoPK();
        ASSERT_EQ(player().m_C_PlayerShipInfoPK.addOneFleet(fleet), 0);
        GameWorldSimpleOne cell;
        ASSERT_EQ(cell.getGameWorldSimpleOneBySTDLib(102, 205), 0);
        EXPECT_EQ(cell.isOwn, held);
        cell.getGameWorldSimpleOneBySTDLib(2, 5);
        EXPECT_FALSE(cell.isOwn);
    }
}

TEST_F(WorldRecordsTest, ReadsAPlayersIslandOfTheArea) {
    GameWorldListOne cell;
    const std::string record = "01234510" + nameSlot("Bob", 30);
    EXPECT_EQ(cell.getGameWorldListOneByNetString(record), -1);
    ASSERT_EQ(cell.getGameWorldListOneByNetString(record + "7"), 0);
    EXPECT_EQ(cell.name, "Bob");
    EXPECT_EQ(cell.level, 7);
    EXPECT_TRUE(cell.isProtected);
    EXPECT_FALSE(cell.isMarked);
    ASSERT_EQ(cell.getGameWorldListOneByNetString("0123450135" + std::string(28, 'n') + "12"), 0);
    EXPECT_EQ(cell.name, std::string(28, 'n')) << "a longer name ends with its slot";
}

TEST_F(WorldRecordsTest, ReadsACellAndWhatItIsToThePlayer) {
    player().m_iWorldPosX = 12;
    player().m_iWorldPosY = 345;
    player().m_C_PlayerUnionInfo.Join_The_Union("A001", nameSlot("Sharks", 20));
    player().m_arrSocial = {{"Bob", "1"}, {"Bob"}, {"Bob", "2"}, {"Ann", "1"}, {"Bob", "3"}};
    GameWorldSimpleOne cell;
    ASSERT_EQ(cell.getGameWorldSimpleOneByNetString(summary("Bob", "Sharks")), 0);
    EXPECT_EQ(cell.kind, 6);
    EXPECT_EQ(cell.level, 33);
    EXPECT_EQ(cell.rank, 4);
    EXPECT_EQ(cell.power, 1234567);
    EXPECT_EQ(cell.gender, "2");
    EXPECT_TRUE(cell.isProtected && cell.isOwn && cell.isAlly);
    EXPECT_EQ(cell.relation, 2);
    EXPECT_EQ(cell.placeCode, 12345);

    EXPECT_EQ(cell.getGameWorldSimpleOneByNetString(summary("Bob", "Sharks", "")), -1);
    EXPECT_EQ(cell.getGameWorldSimpleOneByNetString(summary("Bob", "Sharks").replace(48, 2, "19")), -1);
    EXPECT_EQ(cell.getGameWorldSimpleOneByNetString(summary("Bob", "Sharks").replace(9, 2, "29")), -1);
    EXPECT_EQ(cell.name, "Bob") << "a refused record changes nothing";

    player().m_C_PlayerUnionInfo.Exit_The_Union();
    ASSERT_EQ(cell.getGameWorldSimpleOneByNetString(summary("Cleo", "", "0")), 0);
    EXPECT_EQ(cell.gender, "1");
    EXPECT_EQ(cell.relation, 0);
    EXPECT_FALSE(cell.isAlly) << "two players without an alliance";
}

TEST_F(WorldRecordsTest, KeepsWhatScoutsReport) {
    GameWorldDetailedOne report;
    ASSERT_EQ(report.getGameWorldDetailedOneByNetStringPlayer(playerReport("")), 0);
    EXPECT_EQ(report.kind, 6);
    EXPECT_EQ(report.reportTime, 1'700'000'000);
    EXPECT_EQ(nameFromSlot(report.name), "Bob");
    EXPECT_EQ(report.resources, (std::array{10, 20, 30, 40, 50}));
    EXPECT_EQ(report.ore.fleet, "010050000006010000000000000000");
    EXPECT_EQ(report.ore.cellX + report.ore.cellY, "012345");
    EXPECT_EQ(report.allianceName, "06Sharks");
    EXPECT_EQ(report.level, 44);
    EXPECT_EQ(report.defenceLevel, 0);
    EXPECT_EQ(report.ore.occupant, "");
    ASSERT_EQ(report.getGameWorldDetailedOneByAryPlayer(playerReport("|")), 0);
    EXPECT_EQ(report.defenceLevel, 9);

    ASSERT_EQ(report.getGameWorldDetailedOneByNetStringOre(kOreReport), 0);
    EXPECT_EQ(report.kind, 3);
    EXPECT_EQ(report.level, 24);
    EXPECT_EQ(report.ore.loaded, "0000000099");
    EXPECT_EQ(report.getGameWorldDetailedOneByNetStringOre(kOreReport.substr(1)), -1);
    EXPECT_EQ(report.getGameWorldDetailedOneByNetStringPlayer(playerReport("").substr(0, 90)), -1);
    EXPECT_EQ(report.level, 24);
    EXPECT_EQ(player().m_arrScoutReport, (std::vector{"0" + playerReport(""), "1" + kOreReport}));
}

// Whatever a server sends, the records read it or refuse it; the sanitizers watch.
TEST_F(WorldRecordsTest, BearsRandomChanges) {
    const std::string arena =
        "1700000500|42|2|100|0|010120000006028000000000000000|1700000000&241*Bob*17|40*Cleo*18&1";
    const std::string alarms = "02" + std::string(66, '1') + std::string(66, '2');
    GameWorldListOne cell;
    GameWorldSimpleOne card;
    GameWorldDetailedOne report;
    std::mt19937 random(7);
    int accepted = 0;
    for (int round = 0; round < 2000; ++round) {
        accepted += cell.getGameWorldListOneByNetString(
                        changedAtRandom("01234510" + nameSlot("Bob", 30) + "7", random)) == 0;
        accepted +=
            card.getGameWorldSimpleOneByNetString(changedAtRandom(summary("Bob", "Sharks"), random)) == 0;
        accepted +=
            report.getGameWorldDetailedOneByNetStringPlayer(changedAtRandom(playerReport("|"), random)) == 0;
        accepted += report.getGameWorldDetailedOneByNetStringOre(changedAtRandom(kOreReport, random)) == 0;
        accepted += GamePlayerArena().getGamePlayerArenaFromString(changedAtRandom(arena, random)) == 0;
        player().m_C_AlarmInfo.getGameAlarmInfoFromNetString(changedAtRandom(alarms, random), 1'000'000'000);
        EXPECT_EQ(player().m_C_AlarmInfo.entries.size(), player().m_C_AlarmInfo.count * 66u);
    }
    EXPECT_GT(accepted, 5000);
}
