#include <thread>

#include "tests/localserver/Player.h"

// What one player's deed changes for another one.

TEST(People, WhoInvitesSomebodyIsRewardedToo) {
    const LocalServer server;
    Player host(server, "Captain One"), guest(server, "Captain Two");
    const int before = host.amount(GamePlayerResourcesInfo::Diamonds);
    EXPECT_EQ(guest.ask("14", {"device", host.id, guest.name}).code, "00");
    EXPECT_EQ(guest.ask("14", {"device", host.id, guest.name}).code, "42") << "once";
    host.look();
    guest.look();
    EXPECT_EQ(host.amount(GamePlayerResourcesInfo::Diamonds), before + 20);
    EXPECT_EQ(guest.amount(GamePlayerResourcesInfo::Diamonds), before + 20);
    EXPECT_EQ(host.record.m_strNickName, "Captain One") << "nobody has become somebody else";
    EXPECT_EQ(guest.record.m_strNickName, "Captain Two");
}

TEST(People, ANewcomerLivesAmongWeakNeighbours) {
    const LocalServer server;
    int seen = 0;
    for (const char* name : {"Captain One", "Captain Two", "Captain Three"}) {
        const Player newcomer(server, name);
        std::vector<std::string> cells = splitText(newcomer.ask("70", {newcomer.place(), "FFFF"}).body, "|");
        for (std::size_t at = 1; at < cells.size(); ++at) {
            GameWorldListOne cell;
            ASSERT_EQ(cell.getGameWorldListOneByNetString(cells[at]), 0);
            if (cell.name.starts_with("Captain ")) continue;
            EXPECT_LE(cell.level, 30) << cell.name;
            ++seen;
        }
    }
    EXPECT_GE(seen, 6);
}

TEST(People, AreRankedByPowerStarsHonoursAndInTheArena) {
    const LocalServer server;
    const Player player(server, "Captain One");
    auto rowsOf = [&](const char* message, std::vector<std::string> fields) {
        std::vector<std::vector<std::string>> rows;
        for (const std::string& row : splitText(player.ask(message, fields).body, "*"))
            if (!row.empty()) rows.push_back(splitText(row, "|"));
        return rows;
    };
    for (const char* list : {"1", "2", "3"}) {
        int last = 999'999'999;
        for (int page = 1; page <= 4; ++page) {
            const auto rows = rowsOf("F1", {list, std::to_string(page)});
            ASSERT_EQ(rows.size(), page == 4 ? 2u : 21u);
            EXPECT_EQ(rows[0][1], "Captain One");
            for (std::size_t at = 1; at < rows.size(); ++at) {
                EXPECT_EQ(rows[at][0], std::to_string(20 * (page - 1) + int(at)));
                EXPECT_LE(readNumber(rows[at][3]), last);
                last = readNumber(rows[at][3]);
            }
        }
    }
    const auto arena = rowsOf("G6", {"1"});
    EXPECT_EQ(arena[0][0], "0") << "he has no rank";
    EXPECT_EQ(arena[1][2], "60") << "the strongest neighbour";
}

// As if the machine's clock had shown a later time when the server ran last.
TEST(People, AClockThatWasSetBackStopsNothing) {
    LocalServer server({"--speed", "100000"});
    Player player(server, "Captain One");
    const int metal = player.amount(GamePlayerResourcesInfo::Metal);
    player.become(server, [](PlayerRecord& record) { record.m_lUpdateTime += 100'000; });
    EXPECT_LE(player.amount(GamePlayerResourcesInfo::Metal), metal + 100) << "and gives nothing away";
    player.ask("30", {"16", "1", "1"});
    for (int tries = 0; tries < 100 && player.look().playerBuildingInfo.levelOf(16) == 0; ++tries)
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
    EXPECT_EQ(player.record.playerBuildingInfo.levelOf(16), 1);
}
