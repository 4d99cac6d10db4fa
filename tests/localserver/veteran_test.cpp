/*
 * Opens a prepared player on a local server and checks that the stored record, the answers to
 * requests and the battle reports hold enough to fill the screens. Many amounts are tested as
 * lower bounds, so the sample data can grow without a change here.
 */
#include <set>

#include "game/GameplayerOne/GameBattleship.h"
#include "game/Gameplayerinfo/GameAlarmInfo.h"
#include "game/battle/GamePKReplay.h"
#include "tests/localserver/Player.h"

// Whoever shows or tries the screens begins far into the game.

TEST(Veteran, HasSomethingForEveryScreen) {
    const LocalServer server;
    const Player player(server, "Old.Salt", "000000localplayer-ann-veteran");
    const PlayerRecord& record = player.record;
    std::map<char, int> stars;
    for (int number = 1; number <= 240; ++number)
        ++stars[record.playerCheckPoints.getCheckPointStatus(number)];
    for (char mark : {'1', '2', '3'}) EXPECT_GT(stars[mark], 9);
    EXPECT_EQ(stars['0'], 1);
    EXPECT_GT(record.playerCommanderInfo.level, 30);
    EXPECT_GT(record.playerCommanderInfo.maximumBattle, 10'000);
    EXPECT_GT(player.amount(GamePlayerResourcesInfo::Diamonds), 9'000);
    EXPECT_TRUE(record.playerWorkingInfo.buildings[0].isBusy());
    EXPECT_EQ(player.fleets.m_iFleetCount, 1);
    EXPECT_GT(player.fleets.getPKShipQuantity(1), 0);
    EXPECT_EQ(player.ask("26").body.substr(10, 2), "01") << "somebody is coming";
    EXPECT_GT(splitText(player.ask("78").body, "*").size(), 5u);
    EXPECT_GT(splitText(player.ask("73").body, "*").size(), 5u);
    EXPECT_GE(readNumber(player.ask("F2", {"1", "1"}).body), 4);
    EXPECT_EQ(readNumber(player.ask("F2", {"3", "1"}).body), 1);

    std::set<std::string> kinds;
    for (int list : {2, 5})
        for (const std::vector<std::string>& report : player.reports(list)) {
            // Fields 6 and 17 are read below, so a shorter report has to end the test here.
            ASSERT_EQ(report.size(), 19u);
            kinds.insert(report[0]);
            GamePKReplay replay;
            // The fight stored in field 17 is played again and has to end as field 6 says: 1 for
            // "1", otherwise 2.
            EXPECT_EQ(replay.doPKWithFightersAndFlag(1, "", "", report[17]), report[6] == "1" ? 1 : 2)
                << report[0];
        }
    EXPECT_EQ(kinds.size(), 7u) << "one of each kind";
}
