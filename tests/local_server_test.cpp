/*
 * Runs a local server and talks to it with the game's own message builder and record reader. ask
 * sends a request and splits the reply into result code and body; signIn builds on it and fills
 * player and model, which later requests and checks rely on, so a test signs in before it uses
 * them. The first test also restarts the server to see that accounts outlive it.
 */
#include <gtest/gtest.h>

#include "engine/base/Text.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/GameQenHelper.h"
#include "game/core/NetMsgHead.h"
#include "tests/support/LocalServer.h"

namespace {

struct Reply {
    std::string code;
    std::string body;
};

// Talks to the server as the game does, one connection for each request, and reads records with the game's
// own model.
class LocalServerTest : public testing::Test {
protected:
    LocalServerTest() { setDataVersion("113"); }

    Reply ask(std::string_view id, const std::vector<std::string>& fields) {
        BareClient client(server.port());
        client.send(GameQenHelper::getSendNetMsg("101", id, joinText(fields, "|")));
        std::string message = client.receive();
        NetMsgHead head(message);
        EXPECT_EQ(head.id, id);
        // A reply shorter than its head gives an empty body; substr would throw for a start beyond
        // the end.
        return {head.result, message.substr(std::min(message.size(), NetMsgHead::size))};
    }
    // A reply that is a whole player record.
    std::string play(std::string_view id, std::vector<std::string> fields = {}) {
        fields.insert(fields.begin(), player);
        Reply reply = ask(id, fields);
        EXPECT_EQ(model.initWithNetString(reply.body), 0) << id << ' ' << reply.body;
        return reply.code;
    }
    // Request 10 gives the ten-character id for the account. If 20 answers C6, there is no role
    // yet and 21 creates one under the given name; for an existing role the name goes unused.
    void signIn(const std::string& account, const std::string& name) {
        player = ask("10", {account, "device", "1", "000000"}).body;
        ASSERT_EQ(player.size(), 10u);
        Reply reply = ask("20", {player, player, "1", "000000"});
        if (reply.code == "C6") reply = ask("21", {player, name, "1", "1", player, "000000"});
        ASSERT_EQ(reply.code, "00");
        std::vector<std::string> parts = splitText(reply.body, "&");
        ASSERT_EQ(parts.size(), 8u);
        EXPECT_EQ(parts[1], "99");
        ASSERT_EQ(model.initWithNetString(parts[0]), 0);
    }

    LocalServer server{{"--speed", "100000"}};
    GamePlayerInfo& model = *GamePlayerInfo::sharedGamePlayerInfo();
    std::string player;
};

}  // namespace

TEST_F(LocalServerTest, EveryAccountHasItsOwnIslandAndKeepsIt) {
    BareClient client(server.port());
    client.send(GameQenHelper::getSendNetMsgLong("101", 1, "10000002"));
    std::vector<std::string> list = splitText(client.receive().substr(NetMsgHead::size), "|");
    ASSERT_EQ(list.size(), 7u);
    EXPECT_EQ(list[2], std::to_string(server.port()));

    signIn("000000first", "Captain One");
    const std::string first = player;
    // Both coordinates in one number, 12 and 345 making 12345, which is unambiguous as long as y
    // stays below 1000.
    const int place = model.m_iWorldPosX * 1000 + model.m_iWorldPosY;
    EXPECT_EQ(ask("21", {player, "Captain Two", "1", "1", player, ""}).code, "00")
        << "the role exists already";
    signIn("000000second", "Captain Two");
    EXPECT_NE(player, first);
    EXPECT_EQ(server.stop(), 0);
    server.start();
    // The name offered here must have no effect, as the role has outlived the restart.
    signIn("000000first", "Nobody");
    EXPECT_EQ(player, first);
    EXPECT_EQ(model.m_strNickName, "Captain One");
    EXPECT_EQ(model.m_iWorldPosX * 1000 + model.m_iWorldPosY, place);
    EXPECT_EQ(ask("22", {"9999999999", "1"}).code, "A3");
}

TEST_F(LocalServerTest, APasswordOpensTheAccountThatItWasBoundTo) {
    signIn("000000first", "Captain One");
    EXPECT_EQ(ask("12", {"000000first", "captain@sea", "secret", "1"}).code, "00");
    EXPECT_EQ(ask("11", {"captain@sea", "secret", "1", "device", ""}).body, player);
    // Case matters in a password, and after the change below the old one stops working.
    EXPECT_EQ(ask("11", {"captain@sea", "Secret", "1", "device", ""}).code, "A3");
    EXPECT_EQ(ask("13", {"captain@sea", "secret", "another"}).code, "00");
    EXPECT_EQ(ask("11", {"captain@sea", "secret", "1", "device", ""}).code, "A3");
    EXPECT_EQ(ask("11", {"captain@sea", "another", "1", "device", ""}).body, player);
}
