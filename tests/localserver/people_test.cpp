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
