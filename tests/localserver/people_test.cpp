/*
 * Follows what reaches a player when somebody else acts or when time passes: rewards, neighbours,
 * ranks, the turn of the day and an alliance. The tests with a server ask as one player, and where
 * a record is compared after a deed, look fetches it first, because the answer to ask does not
 * renew the record held here. The test of the day has no server and drives a Realm directly, under
 * a clock that it sets itself.
 */
#include <thread>

#include "engine/base/Clock.h"
#include "game/core/RecordCutter.h"
#include "game/rules/Needs.h"
#include "localserver/Realm.h"
#include "tests/localserver/Kills.h"
#include "tests/localserver/Player.h"
#include "tests/support/Stage.h"

// What one player's deed changes for another one.

TEST(People, WhoInvitesSomebodyIsRewardedToo) {
    const LocalServer server;
    Player host(server, "Captain.One"), guest(server, "Captain.Two");
    const int before = host.amount(GamePlayerResourcesInfo::Diamonds);
    EXPECT_EQ(guest.ask("14", {"device", host.id, guest.name}).code, "00");
    EXPECT_EQ(guest.ask("14", {"device", host.id, guest.name}).code, "42") << "once";
    host.look();
    guest.look();
    EXPECT_EQ(host.amount(GamePlayerResourcesInfo::Diamonds), before + 20);
    EXPECT_EQ(guest.amount(GamePlayerResourcesInfo::Diamonds), before + 20);
    EXPECT_EQ(host.record.m_strNickName, "Captain.One") << "nobody has become somebody else";
    EXPECT_EQ(guest.record.m_strNickName, "Captain.Two");
}

TEST(People, AnInvitationRewardsBothOrNobody) {
    LocalServer server;
    Player host(server, "Captain.One"), guest(server, "Captain.Two");
    const int before = host.amount(GamePlayerResourcesInfo::Diamonds);
    int rewarded = 0;
    // The first function is the deed; the second tells what must hold wherever the server was
    // killed during it.
    const int kills = killAtEveryWrite(
        server, {},
        [&] {
            return guest.isAnswered("14", {"device", host.id, guest.name});
        },
        [&] {
            host.look();
            guest.look();
            // Both began with the same amount, so equal amounts mean both or neither. Asking again
            // must be refused if the reward came, and must work if it did not.
            const int crystals = host.amount(GamePlayerResourcesInfo::Diamonds);
            EXPECT_EQ(guest.amount(GamePlayerResourcesInfo::Diamonds), crystals);
            EXPECT_EQ(guest.ask("14", {"device", host.id, guest.name}).code, crystals > before ? "42" : "00");
            rewarded += crystals > before;
        });
    // Some kill has to come too early for the reward, and more than one after it was settled, so
    // that both outcomes are met.
    EXPECT_GT(kills, rewarded);
    EXPECT_GT(rewarded, 1) << "a journal is finished";
}

TEST(People, ANewcomerLivesAmongWeakNeighbours) {
    const LocalServer server;
    int seen = 0;
    for (const char* name : {"Captain.One", "Captain.Two", "Captain.Three"}) {
        const Player newcomer(server, name);
        std::vector<std::string> cells = splitText(newcomer.ask("70", {newcomer.place(), "FFFF"}).body, "|");
        // Piece 0 is no cell. Cells named Captain are this test's own players; the count at the
        // end keeps the test from passing with no neighbour seen.
        for (std::size_t at = 1; at < cells.size(); ++at) {
            GameWorldListOne cell;
            ASSERT_EQ(cell.getGameWorldListOneByNetString(cells[at]), 0);
            if (cell.name.starts_with("Captain.")) continue;
            EXPECT_LE(cell.level, 30) << cell.name;
            ++seen;
        }
    }
    EXPECT_GE(seen, 6);
}

TEST(People, AreRankedByPowerStarsHonoursAndInTheArena) {
    const LocalServer server;
    const Player player(server, "Captain.One");
    auto rowsOf = [&](const char* message, std::vector<std::string> fields) {
        std::vector<std::vector<std::string>> rows;
        for (const std::string& row : splitText(player.ask(message, fields).body, "*"))
            if (!row.empty()) rows.push_back(splitText(row, "|"));
        return rows;
    };
    for (const char* list : {"1", "2", "3"}) {
        // Kept across the pages, so that the order must also hold from the end of one page to the
        // start of the next.
        int last = 999'999'999;
        for (int page = 1; page <= 4; ++page) {
            const auto rows = rowsOf("F1", {list, std::to_string(page)});
            // Row 0 is the player himself, then come up to 20 ranks a page. Page 4 has a single
            // one left, 20 * 3 + 1, so 61 are ranked.
            ASSERT_EQ(rows.size(), page == 4 ? 2u : 21u);
            EXPECT_EQ(rows[0][1], "Captain.One");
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
    Player player(server, "Captain.One");
    const int metal = player.amount(GamePlayerResourcesInfo::Metal);
    player.become(server, [](PlayerRecord& record) { record.m_lUpdateTime += 100'000; });
    EXPECT_LE(player.amount(GamePlayerResourcesInfo::Metal), metal + 100) << "and gives nothing away";
    player.ask("30", {"16", "1", "1"});
    // The job has to end in spite of the later time in the record; about five seconds are allowed
    // for it.
    for (int tries = 0; tries < 100 && player.look().playerBuildingInfo.levelOf(16) == 0; ++tries)
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
    EXPECT_EQ(player.record.playerBuildingInfo.levelOf(16), 1);
}

TEST(People, EverybodyIsToldThatADayBegins) {
    Stage stage;
    // Only the hour is changed, in local time, so that midnight is less than an hour off.
    std::tm evening = clock::localTime(1'800'000'000);
    evening.tm_hour = 23;
    clock::set(std::mktime(&evening));
    Realm realm(stage.folder() + "/players", 1);
    realm.settle();
    // Hours added, then messages expected: from 23 o'clock, 2 hours lead to 1 in the morning, 20
    // more to 21 on the same day, and 4 more to 1 on the next.
    for (const auto& [hours, told] : {std::pair{0, 0}, {2, 1}, {20, 0}, {4, 1}}) {
        clock::advance(hours * 3600);
        realm.pushes.clear();
        realm.settle();
        ASSERT_EQ(realm.pushes.size(), static_cast<std::size_t>(told)) << hours;
        // Joined, the three give 95 alone, so the message names no player and has no body.
        for (const Realm::Push& push : realm.pushes) EXPECT_EQ(push.player + push.id + push.body, "95");
    }
}

TEST(People, AnAllianceLetsInWhoAsks) {
    LocalServer server({"--speed", "100000"});
    Player player(server, "Captain.One");
    player.become(server, [](PlayerRecord& record) { record.playerCommanderInfo.level = kHallLevel; });
    const std::vector<std::string> list = splitText(player.ask("E1", {"1"}).body, "|");
    ASSERT_EQ(list.size(), 6u) << "four, their number and an end";
    const std::string id = list[1].substr(0, 4), name = nameFromSlot(std::string_view(list[1]).substr(4, 20));
    EXPECT_EQ(player.ask("E2", {name}).body.substr(4), list[1]);
    EXPECT_EQ(splitText(player.ask("E3", {name, id}).body, "|").size(), 7u);

    // Connected before he applies, so that the message about his admission is not missed.
    Ear ear(server, player);
    GamePlayerUnionInfo membership;
    EXPECT_EQ(membership.getPlayerUnionInfoFromString(player.ask("E4", {id, "1"}).body), 0);
    std::string applications;
    EXPECT_EQ(membership.getApply_UnionIDs(applications), 0);
    EXPECT_TRUE(applications.starts_with(id));
    EXPECT_EQ(ear.hear()[0], "9C");
    EXPECT_EQ(player.look().m_C_PlayerUnionInfo.get_UnionID(), id);
    EXPECT_EQ(splitText(player.ask("E8", {id}).body, "|").size(), 11u);
    const std::vector<std::string> members = splitText(player.ask("E9", {id, "1"}).body, "|");
    EXPECT_EQ(members.at(0), "13") << "with him";
    // Thirteen members at 55 characters each make 715.
    EXPECT_EQ(members.at(1).size(), 13u * 55);
    ear.say(96, "Ahoy");
    EXPECT_EQ(ear.text(), "Ahoy");

    EXPECT_EQ(player.ask("E6", {id}).code, "00");
    EXPECT_FALSE(player.look().m_C_PlayerUnionInfo.isInUnion());
}
