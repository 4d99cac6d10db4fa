/*
 * Calls the server's rules directly on a Realm in the test's own process, so no request goes over
 * a connection. Players come into being through settle; a test then either puts a request to
 * answerPlayer, with the player's id as the first field, or takes the record with enter, works on
 * it and gives it back with leave. Time is realm.now, which the tests move by hand, so hours of
 * game time pass without waiting.
 */
#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "game/core/RecordCutter.h"
#include "game/rules/Needs.h"
#include "game/rules/Work.h"
#include "localserver/Battle.h"
#include "localserver/Deeds.h"
#include "localserver/Mail.h"
#include "localserver/Neighbours.h"
#include "localserver/Progress.h"
#include "localserver/Request.h"
#include "tests/support/Stage.h"

namespace {

// One attack technology, the building speed and the yards' speed of a player.
constexpr int kTechnologies[] = {1, 23, 26};

class RealmTest : public testing::Test {
protected:
    // Adds a player who has the three technologies at one and the same level. The name goes
    // through request 21, so it has to be one that the game accepts. Tests keep the returned
    // reference while they settle a second player, so the islands may not move in memory when one
    // is added.
    Island& settle(const std::string& name, int technologies) {
        Island& island = realm.islands.add();
        island.device = name;
        answerPlayer(realm, "21", {island.id, name, "1"});
        GamePlayerInfo* player = realm.enter(island);
        for (int technology : kTechnologies)
            player->playerTechnologyInfo.set_technology(technology, technologies);
        realm.leave(island);
        return island;
    }

    // Stands before the realm, since members are built in this order and the realm takes its
    // folder from the stage.
    Stage stage;
    Realm realm{stage.folder() + "/players", 1};
};

}  // namespace

TEST_F(RealmTest, APlayerHasANameThatTheGameAllows) {
    Island& island = realm.islands.add();
    island.device = "phone";
    // Wide blanks alone, a space, a leading GM, a swear word, and the marks # and *. One island
    // asks each time, so the accepted name at the end also shows that a refusal leaves it free to
    // try again.
    for (const char* refused : {"　　", "Captain Ann", "GM.Ann", "Fucker", "Ann#1*Bob"})
        EXPECT_EQ(answerPlayer(realm, "21", {island.id, refused, "1"}).code, refusal::kName) << refused;
    EXPECT_EQ(answerPlayer(realm, "21", {island.id, "Captain.Ann", "1"}).code, "00");
}

TEST_F(RealmTest, BothSidesReckonWithTheirOwnTechnologies) {
    Island& ann = settle("Captain.Ann", 12);
    const Island& bob = settle("Captain.Bob", 3);
    GamePlayerFleet fleet;
    fleet.setDiverErurQuantity(1, 1, 50);
    const GamePlayerInfo& sender = *realm.enter(ann);
    const std::string before = fighterOf(sender, fleet);
    // The expectations inside the callback would count for nothing if visit never called it.
    bool isVisited = false;
    realm.visit(bob, [&](const GamePlayerInfo& other) {
        isVisited = true;
        EXPECT_EQ(other.m_strNickName, "Captain.Bob");
        EXPECT_EQ(fighterOf(sender, fleet), before);
        // An attack technology adds 5 percent a level; its place is the fourth group of the first class.
        EXPECT_EQ(before.substr(54, 3), "060");
        EXPECT_EQ(fighterOf(other, fleet).substr(54, 3), "015");
        // Twelve levels against three: the nine between them make 45 points of speed, five a
        // level.
        EXPECT_EQ(shipSpeed(sender, 1), 165);
        EXPECT_EQ(shipSpeed(other, 1), 120);
        EXPECT_GT(buildingWork(other, 1, 5).seconds, buildingWork(sender, 1, 5).seconds);
    });
    EXPECT_TRUE(isVisited);
    // The reference from before the visit must still show her record, not his.
    EXPECT_EQ(sender.m_strNickName, "Captain.Ann");
}

// The server was away, or is about to play what has happened meanwhile.
TEST_F(RealmTest, ABoostCountsForTheTimeThatIsCaughtUp) {
    constexpr int kHour = 3600;
    // The loop spends two of these ten hours, one for each player, and so stays in the past.
    realm.now -= 10 * kHour;
    int gained[2] = {};
    for (const bool isBoosted : {false, true}) {
        Island& island = settle(isBoosted ? "Captain.Ann" : "Captain.Bob", 0);
        GamePlayerInfo* player = realm.enter(island);
        grow(*player, 10);
        // Zero seconds in the first round and 7200 in the second, which outlasts the hour that
        // passes.
        player->playerBufferInfo.seconds[GamePlayerBufferInfo::MetalProduction] = isBoosted * 2 * kHour;
        const int before = player->playerResourcesInfo.amounts[0];
        realm.leave(island);
        realm.now += kHour;
        gained[isBoosted] = realm.enter(island)->playerResourcesInfo.amounts[0] - before;
    }
    // This also fails if neither of them gained anything, as 0 is not above 0.
    EXPECT_GT(gained[1], 1.3 * gained[0]);
}

// What lies a year ahead of the clock counts as broken. The clock may be set back.
TEST_F(RealmTest, HoweverManyDaysPassInAllPlayersLiveOn) {
    const std::string id = settle("Captain.Ann", 0).id;
    ASSERT_TRUE(realm.keep());
    // Each round loads what the round before has kept. The two rounds of 300 days add up to 600,
    // beyond the year named above, though neither is that long alone. The last one sets the clock
    // back an hour.
    for (const auto& [days, setBack] : {std::pair(300, 0), {300, 0}, {0, 0}, {1, 3600}}) {
        engine::clock::advance(-setBack);
        Realm next(realm.archive.folder(), 1, days);
        next.settle();
        Island& ann = *next.islands.byId(id);
        EXPECT_EQ(next.enter(ann)->m_lUpdateTime, next.now) << "time passes for her";
        next.leave(ann);
        ASSERT_TRUE(next.keep());
    }
}

// A fleet that found nobody to fight, say.
TEST_F(RealmTest, ALetterFromNobodyStandsAmongTheReceivedOnes) {
    Island& ann = settle("Captain.Ann", 0);
    auto ask = [&](const char* id, std::vector<std::string> fields) {
        fields.insert(fields.begin(), ann.id);
        return answerPlayer(realm, id, std::move(fields)).body;
    };
    // The first of the three counts in answer 24 has to rise with this letter, though no player
    // sent it.
    post(realm, ann, Letter::FromNobody, "your staff", "No battle", "They had moved away.");
    EXPECT_EQ(ask("24", {}), "1|0|0");
    const std::string list = ask("F2", {"1", "1"});
    EXPECT_TRUE(list.starts_with("1*")) << list;
    EXPECT_TRUE(ask("F3", {lettersOf(ann)[0].id}).starts_with("9|")) << "what tells that it has no answer";
    ask("F5", {"1", lettersOf(ann)[0].id});
    EXPECT_TRUE(lettersOf(ann).empty());
}

TEST_F(RealmTest, HostileNumbersChangeNothing) {
    Island& ann = settle("Captain.Ann", 0);
    const std::string least = "-2147483648";
    struct List {
        const char* id;
        std::vector<std::string> fields;
    };
    for (const auto& [id, fields] : {List{"F1", {"1"}}, {"G6", {}}, {"E1", {}}, {"F2", {"1"}}}) {
        auto page = [&, id = id, fields = fields](const std::string& number) {
            std::vector<std::string> all{ann.id};
            all.insert(all.end(), fields.begin(), fields.end());
            all.push_back(number);
            return answerPlayer(realm, id, all).body;
        };
        EXPECT_EQ(page(least), page("1")) << id;
        // A page far beyond the end may be empty or be replaced by one that exists, so only its
        // length is bounded.
        EXPECT_LE(page("2147483647").size(), page("1").size()) << id;
    }
    GamePlayerFleet fleet;
    fleet.setDiverErurQuantity(1, 1, 5);
    // This number has no positive counterpart in an int, so reckoning a distance from it could
    // overflow.
    fleet.iEndPOS_X = fleet.iEndPOS_Y = readNumber(least);
    EXPECT_EQ(answerPlayer(realm, "81", {ann.id, fleet.getQenStringFleetInfo()}).body, "5");
}

// Thousands of them, due at one moment, would hold up everybody else.
TEST_F(RealmTest, OneAnswerWaitsForAnApplicantHoweverOftenHeApplies) {
    settleNeighbours(realm);
    Island& ann = settle("Captain.Ann", 0);
    realm.enter(ann)->playerCommanderInfo.level = kHallLevel;
    realm.leave(ann);
    // Counted after the neighbours have settled, so that whatever they have put there is not taken
    // for an answer to her.
    const std::size_t before = realm.later.size();
    for (int round = 0; round < 3; ++round)
        for (const char* mode : {"1", "2"})
            EXPECT_EQ(answerPlayer(realm, "E4", {ann.id, "A001", mode}).code, "00");
    answerPlayer(realm, "E4", {ann.id, "A002", "1"});
    ASSERT_EQ(realm.later.size(), before + 1);
    // Called by hand instead of moving the clock; the test counts on the answer standing last.
    // Seven requests have left this one entry, and it must speak for the latest of them, A002.
    std::prev(realm.later.end())->second(realm);
    EXPECT_EQ(recordOf(ann).m_C_PlayerUnionInfo.get_UnionID(), "A002");
}

TEST_F(RealmTest, NeighboursServeTheirAllianceOrLookForOne) {
    constexpr int kTurn = 30, kHours = 2 * 3600;
    // With an hour left in the day, this jumps to an hour into the next one. The turns below then
    // fall within a single day, which the single gift expected of each member relies on.
    if (dayOf(realm.now + kHours) != dayOf(realm.now)) realm.now += kHours;
    settleNeighbours(realm);
    Island& ann = settle("Captain.Ann", 0);
    GamePlayerInfo& founder = *realm.enter(ann);
    founder.playerResourcesInfo.amounts.fill(900'000);
    founder.playerCommanderInfo.level = kHallLevel;
    realm.leave(ann);
    auto ask = [&](std::string_view id, std::vector<std::string> fields) {
        fields.insert(fields.begin(), ann.id);
        return answerPlayer(realm, id, std::move(fields));
    };
    ASSERT_EQ(ask("E5", {"Sharks"}).code, "00");
    const std::string own = recordOf(ann).m_C_PlayerUnionInfo.get_UnionID();
    // A copy, because the alliance itself is changed while the turns go by.
    const std::string before = realm.alliances.byId("A001")->stages;
    // Rounds up to the next turn: at 100 the rest is 10, so 20 seconds are added and it is 120.
    // From 120 it goes on to 150.
    realm.now += kTurn - realm.now % kTurn;
    for (int turn = 0; turn < 2 * kNeighbours; ++turn, realm.now += kTurn) letNeighboursAct(realm);

    const Alliance& first = *realm.alliances.byId("A001");
    EXPECT_NE(first.stages, before) << "they have worn down a stage";
    for (const Member& member : membersOf(realm, first.id)) EXPECT_EQ(member.island->donated, "6") << "once";
    const std::string applicants = ask("EG", {own}).body;
    EXPECT_EQ(applicants[0], '9') << "as many as a list shows";
    // Behind the leading digit come slots of 30 characters, so this is the name in the first of
    // them.
    const std::string name = nameFromSlot(std::string_view(applicants).substr(1, 30));
    EXPECT_EQ(ask("EH", {own, name, "1"}).code, "00");
    EXPECT_EQ(ask("EA", {own, name, "2", "1"}).code, "00");
    EXPECT_EQ(ask("EA", {own, name, "1", "1"}).code, refusal::kNotNow) << "he would never give it back";
}
