/*
 * Checks a running server from outside: requests go over real sockets, and replies are read with
 * the game's own record classes. Each test gets a fresh fixture with a fast server; signIn must
 * come first where a player is needed, since it fills in the id that play puts before its fields.
 * play loads the returned record into the shared model, while ask leaves the model alone, so a
 * test can compare old and new values by choosing between them. Some tests restart the server,
 * limit its files or damage its folder, and then ask again to see what has survived.
 */
#include <gtest/gtest.h>

#include <sys/resource.h>
#include <sys/wait.h>

#include <deque>
#include <random>
#include <thread>

#include "engine/base/Clock.h"
#include "engine/base/Text.h"
#include "engine/service/Files.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/GameQenHelper.h"
#include "game/core/NetMsgHead.h"
#include "game/core/RecordCutter.h"
#include "game/tables/Catalogue.h"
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
        // A message shorter than a head gives an empty body: without the minimum, substr would
        // throw when its start lies beyond the end.
        return {head.result, message.substr(std::min(message.size(), NetMsgHead::size))};
    }
    // A reply that is a whole player record.
    std::string play(std::string_view id, std::vector<std::string> fields = {}) {
        // The player's id goes first, so play("30", {"16", "1", "1"}) sends id|16|1|1. The body is
        // read whatever the code is, so a refusal has to bring the record too.
        fields.insert(fields.begin(), player);
        Reply reply = ask(id, fields);
        EXPECT_EQ(model.initWithNetString(reply.body), 0) << id << ' ' << reply.body;
        return reply.code;
    }
    // Gets the id for the account, then the record. C6 leads to a new role, and only then is the
    // name used; an existing role keeps its own. The model comes from the reply to 20 or 21, so it
    // does not show what 25 changed. An ASSERT that fails here leaves this helper only, not the
    // test.
    void signIn(const std::string& account, const std::string& name) {
        player = ask("10", {account, "device", "1", "000000"}).body;
        ASSERT_EQ(player.size(), 10u);
        Reply reply = ask("20", {player, player, "1", "000000"});
        if (reply.code == "C6") {
            reply = ask("21", {player, name, "1", "1", player, "000000"});
            EXPECT_EQ(splitText(reply.body, "&")[1], "0");  // his guide begins
            ask("25", {player, "99"});
        }
        ASSERT_EQ(reply.code, "00");
        std::vector<std::string> parts = splitText(reply.body, "&");
        ASSERT_EQ(parts.size(), 8u);
        ASSERT_EQ(model.initWithNetString(parts[0]), 0);
    }

    // It keeps half as many connections.
    void startWithFewFiles() {
        // A child process inherits the limit, so it is lowered only while the server starts.
        // Afterwards this process gets its own back, as it may have to hold more connections than
        // that itself.
        server.stop();
        rlimit files{};
        ::getrlimit(RLIMIT_NOFILE, &files);
        // Only the soft limit falls. A lowered hard limit could not be raised again without
        // privileges.
        const rlimit few{100, files.rlim_max};
        ::setrlimit(RLIMIT_NOFILE, &few);
        server.start();
        ::setrlimit(RLIMIT_NOFILE, &files);
    }

    LocalServer server{{"--speed", "100000"}};
    // One object for the whole process: it holds whichever record was read last, also across
    // players and tests.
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

    signIn("000000first", "Captain.One");
    const std::string first = player;
    const int place = model.m_iWorldPosX * 1000 + model.m_iWorldPosY;
    EXPECT_EQ(ask("21", {player, "Captain.Two", "1", "1", player, ""}).code, "00")
        << "the role exists already";
    signIn("000000second", "Captain.Two");
    EXPECT_NE(player, first);
    EXPECT_EQ(server.stop(), 0);
    server.start();
    // The new name would be taken if the role were created again, so finding the old one shows
    // that it was read back.
    signIn("000000first", "Nobody");
    EXPECT_EQ(player, first);
    EXPECT_EQ(model.m_strNickName, "Captain.One");
    EXPECT_EQ(model.m_iWorldPosX * 1000 + model.m_iWorldPosY, place);
    EXPECT_EQ(ask("22", {"9999999999", "1"}).code, "A3");
}

// Clients take the day from the head of each message.
TEST_F(LocalServerTest, MessagesTellTheDayThatItHasThere) {
    constexpr long long kDay = 86'400;
    server.stop();
    server.start({"--day", "2"});
    // Asked before and after the message, because midnight may pass in between; the message may
    // then tell either day.
    auto dayThere = [] { return GameQenHelper::GetDateTime1(clock::now() + 2 * kDay).substr(0, 8); };
    const std::string before = dayThere();
    BareClient client(server.port());
    client.send(GameQenHelper::getSendNetMsgLong("101", 1, "10000002"));
    const std::string told = NetMsgHead(client.receive()).dateTime.substr(0, 8);
    EXPECT_TRUE(told == before || told == dayThere()) << told;
}

TEST_F(LocalServerTest, TellsItsPortAndNothingElse) { EXPECT_TRUE(server.hasSaidAll()); }

TEST_F(LocalServerTest, LeavesAFileAloneThatItCannotRead) {
    signIn("000000first", "Captain.One");
    const std::string file = server.folder() / (player + ".player");
    server.stop();
    // One character is spoilt while the server is down, so that the next one has to read the
    // damaged file. It must answer A1 and leave the content as it was, instead of putting a new
    // player in its place.
    std::string content = files::readPath(file).value();
    content.replace(content.find('*'), 1, "+");
    ASSERT_TRUE(files::replace(file, content));
    server.start();
    EXPECT_EQ(ask("22", {player, "1"}).code, "A1");
    EXPECT_EQ(files::readPath(file), content);
}

// 12 binds a name and password to the account, 11 opens it with them and 13 changes the password.
// Capitals count, and the old password ends with the change.
TEST_F(LocalServerTest, APasswordOpensTheAccountThatItWasBoundTo) {
    signIn("000000first", "Captain.One");
    EXPECT_EQ(ask("12", {"000000first", "captain@sea", "secret", "1"}).code, "00");
    EXPECT_EQ(ask("11", {"captain@sea", "secret", "1", "device", ""}).body, player);
    EXPECT_EQ(ask("11", {"captain@sea", "Secret", "1", "device", ""}).code, "A3");
    EXPECT_EQ(ask("13", {"captain@sea", "secret", "another"}).code, "00");
    EXPECT_EQ(ask("11", {"captain@sea", "secret", "1", "device", ""}).code, "A3");
    EXPECT_EQ(ask("11", {"captain@sea", "another", "1", "device", ""}).body, player);
}

TEST_F(LocalServerTest, PasswordsAreTriedAFewTimesOnly) {
    signIn("000000second", "Captain.Two");
    EXPECT_EQ(ask("12", {"000000second", "second@sea", "secret", "1"}).code, "00");
    const std::string second = player;
    signIn("000000first", "Captain.One");
    EXPECT_EQ(ask("12", {"000000first", "captain@sea", "secret", "1"}).code, "00");
    server.stop();  // the next one has heard of no password yet
    server.start();
    // Counts the guesses refused with A3. The loop ends when another code comes, and at 50 if none
    // does.
    int tries = 0;
    while (tries < 50 && ask("11", {"captain@sea", "guess", "1", "device", ""}).code == "A3") ++tries;
    EXPECT_LT(tries, 20);
    EXPECT_EQ(ask("13", {"captain@sea", "guess", "another"}).code, "07");
    EXPECT_EQ(ask("12", {"000000first", "captain@port", "secret", "1"}).code, "07");
    EXPECT_EQ(ask("10", {"000000first", "device", "1", "000000"}).body, player) << "his own phone needs none";
    EXPECT_EQ(ask("11", {"second@sea", "secret", "1", "device", ""}).body, second) << "nobody guesses there";
}

// --- Connections.

namespace {

// The other side ends the connection, and soon.
bool isSentAway(BareClient& client) {
    // An empty message alone is not enough: it has to come within five seconds, so that a long
    // wait which brings nothing does not count.
    const auto start = std::chrono::steady_clock::now();
    return client.receive().empty() && std::chrono::steady_clock::now() - start < std::chrono::seconds(5);
}

}  // namespace

TEST_F(LocalServerTest, WhoDoesNotSayWhoHeIsHasToGo) {
    signIn("000000first", "Captain.One");
    BareClient stranger(server.port()), captain(server.port());
    stranger.send(GameQenHelper::getSendNetMsgLong("101", 98, ""));
    EXPECT_TRUE(isSentAway(stranger));
    captain.send(GameQenHelper::getSendNetMsgLong("101", 90, player + "|FFFF|101"));
    EXPECT_EQ(NetMsgHead(captain.receive()).id, "90");
    captain.send(GameQenHelper::getSendNetMsgLong("101", 98, ""));
    EXPECT_FALSE(captain.receive().empty()) << "what was said before he came";
}

TEST_F(LocalServerTest, ASilentCrowdLeavesRoomForOthers) {
    signIn("000000first", "Captain.One");
    startWithFewFiles();
    BareClient captain(server.port());
    captain.send(GameQenHelper::getSendNetMsgLong("101", 90, player + "|FFFF|101"));
    EXPECT_EQ(NetMsgHead(captain.receive()).id, "90");
    // Held open until the test ends; a deque adds connections without moving the earlier ones.
    // With 200 of them against a limit of 100 files, the server must close some.
    std::deque<BareClient> crowd;
    while (crowd.size() < 200) crowd.emplace_back(server.port());
    EXPECT_EQ(play("22", {"1"}), "00");
    EXPECT_EQ(play("30", {"16", "1", "1"}), "00") << "and what he does can be saved";
    EXPECT_TRUE(isSentAway(crowd.front()));
    EXPECT_FALSE(captain.receive().empty()) << "who is known stays";
}

TEST_F(LocalServerTest, WhoComesToATalkativeCrowdIsHeard) {
    signIn("000000first", "Captain.One");
    startWithFewFiles();
    std::deque<BareClient> crowd;
    // Each player file names somebody whom a connection can claim to be. Waiting for the reply
    // makes sure that one is known before the next comes.
    for (const auto& file : std::filesystem::directory_iterator(server.folder())) {
        if (file.path().extension() != ".player") continue;
        crowd.emplace_back(server.port());
        crowd.back().send(
            GameQenHelper::getSendNetMsgLong("101", 90, file.path().stem().string() + "|FFFF|101"));
        EXPECT_EQ(NetMsgHead(crowd.back().receive()).id, "90");
    }
    EXPECT_GT(crowd.size(), 50u) << "more than it keeps";
    EXPECT_EQ(play("22", {"1"}), "00");
}

// --- Work. The server is so fast that a job takes a second.

namespace {

// Until the next second begins: whatever was under way has ended, and what begins now is not over at once.
void passSecond() {
    const long long second = clock::now();
    while (clock::now() == second) std::this_thread::sleep_for(std::chrono::milliseconds(5));
}

}  // namespace

TEST_F(LocalServerTest, WorkCostsWhatTheTablesSayAndEndsByItself) {
    // Work that starts early in a second is still under way when the next requests ask about it.
    passSecond();
    signIn("000000first", "Captain.One");
    EXPECT_GT(model.playerCommanderInfo.maximumBattle, 0) << "the first ships are there";
    const auto before = model.playerResourcesInfo.amounts;
    EXPECT_EQ(play("30", {"16", "1", "1"}), "00");  // a metal factory on a free plot
    const int row = BuildingCostTable.row(1, 0);
    // The five price columns follow metal in the order of the resources, so one index serves both.
    for (int resource = 0; resource < 5; ++resource)
        EXPECT_EQ(model.playerResourcesInfo.amounts[resource],
                  before[resource] - BuildingCostTable.number(row, BuildingCostTable.metal + resource));
    EXPECT_EQ(model.playerWorkingInfo.checkBuildingWorking(16), 1);
    EXPECT_EQ(play("30", {"16", "1", "1"}), "06") << "it is being built";
    EXPECT_EQ(play("30", {"21", "1", "1"}), "03") << "the plot is closed";
    EXPECT_EQ(play("30", {"11", "6", "1"}), "00");
    passSecond();
    EXPECT_EQ(play("36", {"1"}), "00");
    EXPECT_EQ(model.playerBuildingInfo.levelOf(16), 1);
    EXPECT_EQ(model.playerBuildingInfo.levelOf(11), 1);

    const int ships = model.playerShipInfo.getShipQuantity(1);
    EXPECT_EQ(play("50", {"1", "01", "003", "1"}), "00");
    EXPECT_EQ(play("50", {"1", "01", "003", "1"}), "06") << "the yard is busy";
    EXPECT_EQ(play("50", {"2", "01", "003", "1"}), "03") << "there is no second yard";
    EXPECT_EQ(play("51", {"1", "1"}), "00");
    EXPECT_EQ(model.playerShipInfo.getShipQuantity(1), ships + 3);
    EXPECT_EQ(play("51", {"1", "1"}), "11");

    const int centre = model.playerBuildingInfo.levelOf(1);
    const auto owned = model.playerResourcesInfo.amounts;
    EXPECT_EQ(play("30", {"01", "7", "1"}), "00");
    EXPECT_EQ(play("32", {"01", "1"}), "00");
    EXPECT_EQ(model.playerResourcesInfo.amounts, owned) << "what is cancelled costs nothing";
    // Each round raises plot 1 by one level: from 1, three rounds reach 4. The code of 31 is not
    // checked, because the job may be over before it arrives; the 30 of the next round needs the
    // plot to be free again.
    for (int level = centre; level < 4; ++level) {
        EXPECT_EQ(play("30", {"01", "7", "1"}), "00");
        play("31", {"01", "1"});  // unless it has ended by itself
    }
    // A level of 0 is an open plot with nothing on it, and a negative one is a plot still closed.
    EXPECT_EQ(model.playerBuildingInfo.levelOf(2), 0) << "the mint can be built";
    EXPECT_EQ(model.playerBuildingInfo.levelOf(22), 0) << "further plots are open";
    EXPECT_LT(model.playerBuildingInfo.levelOf(23), 0);
}

TEST_F(LocalServerTest, NobodyPaysForNothing) {
    signIn("000000first", "Captain.One");
    EXPECT_EQ(ask("B6", {player}).body, "3") << "all the energy is there";
    EXPECT_EQ(ask("B5", {player}).body, "2") << "the next rank takes a higher level";
}

TEST_F(LocalServerTest, AFleetTakesAWildIslandAndComesHome) {
    signIn("000000first", "Captain.One");
    const int ships = model.playerShipInfo.getShipQuantity(1);
    int x = 0, y = 0;
    // Cells are counted from 0 and coordinates from 1: cell 1234 is asked for as 12 and 34, and
    // becomes x 13, y 35. As x is at least 1 once set, it also ends the search.
    for (int cell = 0; cell < 10'000 && !x; ++cell)
        if (GameQenHelper::getWildlandHave(cell / 100, cell % 100) % 100 == 2)
            x = cell / 100 + 1, y = cell % 100 + 1;
    GamePlayerFleet fleet;
    fleet.setShipTypeAndQuantity_WithoutDefendShipQuantity(1, 1, 5);
    fleet.setShipTypeAndQuantity_WithoutDefendShipQuantity(2, 1, 5);
    fleet.set_m_iPKType(2);
    fleet.set_iEndPOS_X(x);
    fleet.set_iEndPOS_Y(y);
    fleet.set_AutoReturnFlag(1);  // stays and collects
    GamePlayerFleet strong = fleet;
    strong.setShipTypeAndQuantity_WithoutDefendShipQuantity(3, 1, 90);
    EXPECT_EQ(ask("81", {player, strong.getQenStringFleetInfo()}).body, "5") << "he has not so many ships";
    Reply sent = ask("81", {player, fleet.getQenStringFleetInfo()});
    ASSERT_EQ(sent.body.substr(0, 3), "019") << sent.body;
    passSecond();

    // Each call asks anew and reads both parts into the model, the fleets under way and the ships
    // at home. So the sum of ships below is as fresh as the last call. What it returns is a copy.
    auto fleets = [&] {
        std::string body = ask("80", {player}).body;
        std::vector<std::string> parts = splitText(body.substr(10), "**");
        EXPECT_EQ(model.m_C_PlayerShipInfoPK.getShipInfoPKFromNetString(parts[0], 3), 0);
        EXPECT_EQ(model.playerShipInfo.getShipInfoFromNetString(parts[1]), 0);
        return model.m_C_PlayerShipInfoPK.fleets();
    };
    ASSERT_EQ(fleets().size(), 1u);
    EXPECT_EQ(fleets()[0].m_iPKType, 3);
    EXPECT_EQ(ask("83", {player, fleets()[0].get_FleetID(), "000000"}).body[0], '0');
    passSecond();
    EXPECT_EQ(fleets().size(), 0u);
    EXPECT_EQ(model.playerShipInfo.getShipQuantity(1) + model.m_C_PlayerShipInfoPK.getPKShipQuantity(1),
              ships);
    EXPECT_EQ(play("22", {"1"}), "00");
    EXPECT_TRUE(model.playerTaskInfo.line(3)->complete);

    fleet.m_iMetalQuantity = 1'000'000;  // so he says
    const std::string fought = ask("D2", {player, fleet.getQenStringFleetInfo(), "1"}).body;
    // ask has not touched the model, so this is still the experience from before the fight. The
    // gain told after the last @ must equal what the new record adds.
    const int experience = model.playerCommanderInfo.experience;
    EXPECT_EQ(play("22", {"1"}), "00");
    EXPECT_EQ(readNumber(fought.substr(fought.rfind('@') + 1)),
              model.playerCommanderInfo.experience - experience);
    EXPECT_GT(model.playerCommanderInfo.experience, experience);
    EXPECT_LT(model.playerResourcesInfo.getmetalNumber(), 1'000'000) << "its holds were empty";
}

// --- Whatever a client sends, the server lives and its players stay readable.

TEST_F(LocalServerTest, RandomRequestsDoNoHarm) {
    signIn("000000first", "Captain.One");
    // A fixed seed gives the same random choices on each run, so a failure can be repeated.
    std::mt19937 random(7);
    const std::vector<std::string> pieces = {"0",
                                             "1",
                                             "2",
                                             "-1",
                                             "16",
                                             "99999999999",
                                             "",
                                             "600600",
                                             "001001",
                                             "*",
                                             "Captain.One",
                                             model.m_C_PlayerShipInfoPK.getShipInfoPK(),
                                             GamePlayerFleet().getQenStringFleetInfo()};
    constexpr std::string_view kFirst = "123456789ABCDEFGHP", kSecond = "0123456789ABCDEFGHIJK";
    for (char first : kFirst) {
        for (char second : kSecond) {
            if (first == '9') continue;
            // 17 first characters and 21 second ones, three rounds each, make 1071 requests with
            // up to four fields after the player's id. ask checks that each is answered under its
            // own id.
            for (int round = 0; round < 3; ++round) {
                std::vector<std::string> fields = {player};
                for (unsigned count = random() % 5; count > 0; --count)
                    fields.push_back(pieces[random() % pieces.size()]);
                ask(std::string{first, second}, fields);
            }
        }
    }
    EXPECT_EQ(play("22", {"1"}), "00");
    EXPECT_EQ(server.stop(), 0);
}

// --- How it starts.

TEST_F(LocalServerTest, AWrongOptionStartsNothing) {
    const std::vector<std::string> wrong[] = {{"--speed", "abc"}, {"--speed", "0"}, {"--day", "7x"},
                                              {"--day"},          {"--haste", "1"}, {"--server", "here:8x"}};
    for (const std::vector<std::string>& options : wrong) {
        // In the first round this ends the fixture's own server; in the later ones the server has
        // been stopped already. Each start then gets one set of wrong options.
        server.stop();
        server.start(options);
        EXPECT_EQ(WEXITSTATUS(server.stop()), 2) << joinText(options, " ");
    }
    server.start({"--folder", "/proc/nowhere"});
    EXPECT_EQ(WEXITSTATUS(server.stop()), 1);
}

// --- Several servers in one folder.

TEST_F(LocalServerTest, TheNextServerTakesTheSamePlace) {
    LocalServer next({"--folder", server.folder()});
    EXPECT_EQ(next.port(), server.port()) << "its players play on this one";
    signIn("000000first", "Captain.One");
    const std::string first = player;
    EXPECT_EQ(server.stop(), 0);
    auto answers = [&] {
        BareClient client(next.port());
        client.send(GameQenHelper::getSendNetMsgLong("101", 1, "10000002"));
        return !client.receive().empty();
    };
    // Taking over may need a moment: up to 100 tries with 50 milliseconds between them, or about
    // five seconds.
    for (int tries = 0; tries < 100 && !answers(); ++tries)
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
    signIn("000000first", "Captain.One");
    EXPECT_EQ(player, first);
    EXPECT_EQ(next.stop(), 0);
}

TEST_F(LocalServerTest, WhatCannotBeSavedHasNotHappened) {
    signIn("000000first", "Captain.One");
    const int metal = model.playerResourcesInfo.getmetalNumber();
    const std::filesystem::path away = server.folder().string() + "-away";
    std::filesystem::rename(server.folder(), away);  // as if the disk were full
    EXPECT_EQ(ask("30", {player, "16", "1", "1"}).code, "70");
    // The folder has to be back before the next request. That one shows what the failed save has
    // left: no work on 16, and at least the old metal, as more may have been produced since.
    std::filesystem::rename(away, server.folder());
    EXPECT_EQ(play("22", {"1"}), "00");
    EXPECT_GE(model.playerResourcesInfo.getmetalNumber(), metal);
    EXPECT_EQ(model.playerWorkingInfo.checkBuildingWorking(16), 0);
}
