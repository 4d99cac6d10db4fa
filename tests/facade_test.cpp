/*
 * Drives the facade through the choice of a server, the login and the player's answer, checking
 * the message sent at each step, then starts it anew to see what it has remembered.
 */
#include "tests/support/SentMessages.h"

namespace {

class Facade : public SentMessagesTest {};

TEST_F(Facade, SignsInAndEntersTheGame) {
    facade.m_pServerNames = {"0Harbour"};
    facade.m_pServerIPs = {"127.0.0.1"};
    facade.m_pServerPorts = {"7000"};
    facade.m_pServerIPsLong = {"127.0.0.1"};
    facade.m_pServerPortsLong = {"7001"};
    facade.m_pServerIDs = {"101"};
    facade.m_pServerStates = {"1"};
    ASSERT_EQ(facade.ServerchooseServer(0), 0);
    // One server is listed, so index 1 is out of range. The refusal must leave the choice of
    // server 0 standing, since the login below sends its id 101.
    EXPECT_EQ(facade.ServerchooseServer(1), -2);
    ASSERT_EQ(facade.ServerloginWithLoginNamePassWord("Admiral##1", "se|cret"), 0);
    EXPECT_TRUE(sent().starts_with("11|Admiral##1|se|cret|101|"));
    EXPECT_EQ(answer("B123456789"), "");
    EXPECT_EQ(sent(), "20|B123456789|B123456789|101|" + facade.m_strChannelID);
    EXPECT_EQ(player.m_strPlayerID, "B123456789");

    // The account is there after a new start, and its password is nowhere in the clear.
    facade.init();
    ASSERT_EQ(facade.m_pUsedAccounts.size(), 1u);
    EXPECT_EQ(facade.m_pUsedAccounts[0], (UsedAccount{"0Harbour", "Admiral##1", "se|cret", "101", "1"}));
    EXPECT_EQ(facade.m_szLoginPassword, "se|cret");
}

}  // namespace
