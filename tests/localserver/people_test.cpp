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
