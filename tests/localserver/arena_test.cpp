/*
 * Plays the arena against the server's own rules within the test's process: no server is started,
 * and time passes only when a test moves realm.now. Players settle on islands among the
 * neighbours, send their requests through ask(), and see() reads the reply as a client would. A
 * player has no place until setUp() has sent a formation; after that, enter() shows the opponents
 * on offer and challenge() fights one of them. What a fight or a new day changes is then read from
 * the islands in the same realm.
 */
#include <gmock/gmock.h>

#include <algorithm>
#include <random>

#include "engine/base/Clock.h"
#include "game/Gameplayerinfo/GamePlayerArena.h"
#include "game/core/RecordCutter.h"
#include "game/rules/Arena.h"
#include "game/tables/ItemIds.h"
#include "localserver/Arena.h"
#include "localserver/Battle.h"
#include "localserver/Mail.h"
#include "localserver/Neighbours.h"
#include "localserver/Progress.h"
#include "localserver/Request.h"
#include "tests/support/Stage.h"

using testing::ElementsAre;

namespace {

constexpr int kDay = 86'400;

class ArenaTest : public testing::Test {
protected:
    // What a client makes of a reply.
    struct Seen {
        int rank() const { return state.entries[0].rank; }
        // Entry 0 is the player himself and is passed over. If nobody on the list has this rank,
        // an empty entry comes back.
        GamePlayerArena::ArenaEntry opponent(int rank) const {
            for (const auto& entry : state.entries)
                if (&entry != &state.entries[0] && entry.rank == rank) return entry;
            return {};
        }

        std::string code;
        std::vector<std::string> parts, fields;  // of the reply, and of its first part
        GamePlayerArena state;
    };

    ArenaTest() {
        setDataVersion("113");
        realm.now = 1'790'000'000;  // a Monday
        // The neighbours take the first 60 places, so the first player to set up a formation
        // becomes number 61.
        settleNeighbours(realm);
    }

    // As strong as a neighbour of this level.
    Island& settle(const std::string& name, int level) {
        // The tests keep such references while they settle more players, so add() must not move
        // the islands that are already there.
        Island& island = realm.islands.add();
        island.device = name;
        answerPlayer(realm, "21", {island.id, name, "1"});
        change(island, [&](GamePlayerInfo& player) { grow(player, level); });
        return island;
    }
    template <class Change>
    void change(Island& island, Change change) {
        // enter() and leave() belong together; the change is made to the player between them.
        change(*realm.enter(island));
        realm.leave(island);
    }
    Answer ask(const Island& island, std::string_view id, std::vector<std::string> fields = {}) {
        // The player's id goes in front of the fields, so the tests list only what follows it.
        fields.insert(fields.begin(), island.id);
        return answerPlayer(realm, id, std::move(fields));
    }
    Seen see(const Answer& answer) {
        // Parts are separated by "&", and the fields of the first part by "|". That first part is
        // used even when the body is empty, so splitText() has to return at least one part.
        Seen seen{.code = answer.code, .parts = splitText(answer.body, "&"), .fields = {}, .state = {}};
        seen.fields = splitText(seen.parts[0], "|");
        // Refusals may come without a body; then the state keeps its defaults instead of counting
        // as unreadable.
        const int read = answer.body.empty() ? 0 : seen.state.getGamePlayerArenaFromString(answer.body);
        EXPECT_EQ(read, 0) << answer.body;
        return seen;
    }
    Seen enter(const Island& island) { return see(ask(island, "G1", {"0000100"})); }
    // Sends the fleet that already defends the island as the arena formation, which is what gives
    // a newcomer his place.
    Seen setUp(const Island& island) {
        const GamePlayerFleet defence = recordOf(island).playerShipInfo.m_C_DefendFleet;
        return see(ask(island, "G2", {"0000100", defence.getArenaFormation()}));
    }
    Seen challenge(const Island& island, const GamePlayerArena::ArenaEntry& opponent) {
        // Rank and name are both sent, so the server can tell when the place has passed to
        // somebody else in the meantime.
        return see(ask(island, "G3", {"0000100", std::to_string(opponent.rank), "1", opponent.name}));
    }
    // Changes places with whoever has this one.
    void move(Island& island, int rank) {
        // The order counts from 0 and the ranks from 1. Swapping keeps each rank taken exactly
        // once, provided the island already has a place; otherwise its empty rank would go to the
        // other one and leave a gap.
        std::swap(island.arenaRank, arenaOrder(realm.islands)[rank - 1]->arenaRank);
    }
    std::string fighterOf(const Island& island) {
        std::string fighter;
        realm.visit(island, [&](const GamePlayerInfo& player) {
            // The colons are needed, because the method's own name hides the function it calls.
            fighter = ::fighterOf(player, player.playerShipInfo.m_C_DefendFleet);
        });
        return fighter;
    }
    static std::string shipsOf(const Island& island) {
        return PlayerRecordWriter(recordOf(island), true).ships();
    }
    void expectOrder(std::size_t players) {
        const std::vector<Island*> order = arenaOrder(realm.islands);
        ASSERT_EQ(order.size(), players);
        // Expects 1, 2, 3 and so on, so a gap fails as well as a rank held twice.
        for (std::size_t at = 0; at < players; ++at) ASSERT_EQ(order[at]->arenaRank, std::to_string(at + 1));
    }
    int items(const Island& island, int item) {
        return recordOf(island).playerPropInfo.getPropQuantity_By_PropID(item);
    }
    // Of the newest arena report, as battleReport() writes them.
    std::vector<std::string> report(const Island& island) {
        // Takes the first arena letter it meets, so the letters must come newest first. Without
        // any, the report is empty.
        for (const Letter& letter : lettersOf(island))
            if (letter.kind == Letter::Arena) return splitText(letter.text, "#");
        return {};
    }

    // The realm keeps its players in the stage's folder, so the stage has to be made first and
    // outlive it.
    Stage stage;
    Realm realm{stage.folder() + "/players", 1};
};

}  // namespace

TEST_F(ArenaTest, ANewcomerGetsTheLastPlaceAndClimbs) {
    Island& ann = settle("Captain.Ann", 20);
    EXPECT_EQ(ask(ann, "G1", {"0000100"}).body, "EEEE");
    const Seen last = setUp(ann);
    EXPECT_EQ(last.rank(), 61);
    ASSERT_EQ(last.state.opponentCount, 5);
    // Ranks 44, 48, 52, 56 and 60: steps of four that end just above the newcomer's 61.
    for (int entry = 1; entry <= 5; ++entry)
        EXPECT_EQ(last.state.entries[entry].rank, 40 + 4 * entry) << "with nobody below, all are above";

    // The prize is one of two items, so only their sum is sure to grow by one.
    const int prizes = items(ann, itemId::kMedal) + items(ann, itemId::kArmourBoost);
    const GamePlayerArena::ArenaEntry beaten = last.state.entries[1];
    Island& loser = *realm.islands.find(&Island::name, beaten.name);
    // Noted before the fight: the reply has to show both sides as they went into it, and
    // afterwards neither may have lost a ship.
    const std::string fighters = fighterOf(ann) + fighterOf(loser), ships = shipsOf(ann) + shipsOf(loser);
    const Seen won = challenge(ann, beaten);
    ASSERT_EQ(won.code, "00");
    ASSERT_EQ(won.fields.size(), 10u);
    EXPECT_EQ(won.rank(), beaten.rank);
    EXPECT_EQ(won.state.fightCount, 1);
    EXPECT_EQ(won.state.CoolingTime, GamePlayerArena::kRest);
    EXPECT_EQ(won.fields[9], beaten.name);
    EXPECT_EQ(won.parts[2].substr(5), fighters) << "each side with its own technologies and skills";
    EXPECT_EQ(won.parts[3], nameOf(kNeighbours)) << "who leads";
    EXPECT_EQ(items(ann, itemId::kMedal) + items(ann, itemId::kArmourBoost), prizes + 1);
    EXPECT_EQ(shipsOf(ann) + shipsOf(loser), ships);
    // The two have changed places: the winner took 44 and the loser got 61.
    EXPECT_EQ(loser.arenaRank, "61");
    expectOrder(61);

    // The challenger's report begins with 6 and that of the challenged with 7. Both name the ranks
    // 44 and 61 in the same order, and both have a 1 in field 6: it says that the challenger won,
    // not that the reader did.
    const auto own = report(ann), other = report(loser);
    ASSERT_EQ(own.size(), 19u);
    EXPECT_THAT((std::vector{own[0], own[3], own[4], own[6], own[8]}),
                ElementsAre("6", std::to_string(beaten.rank), "61", "1", won.fields[8]));
    EXPECT_THAT((std::vector{other[0], other[3], other[4], other[6], other[8]}),
                ElementsAre("7", std::to_string(beaten.rank), "61", "1", "0"));
    EXPECT_EQ(own[17], won.parts[2]);
}

// Both have seen the other's place.
TEST_F(ArenaTest, WhoComesSecondFindsTheRanksChanged) {
    Island &ann = settle("Captain.Ann", 10), &bob = settle("Captain.Bob", 45);
    for (Island* island : {&ann, &bob}) setUp(*island);
    move(ann, 40);
    move(bob, 43);
    // Both lists are fetched before either of them fights, so Ann's is out of date as soon as Bob
    // has won.
    const Seen toAnn = enter(ann), toBob = enter(bob);
    ASSERT_EQ(toAnn.opponent(43).name, "Captain.Bob");
    ASSERT_EQ(toBob.opponent(40).name, "Captain.Ann");

    EXPECT_EQ(challenge(bob, toBob.opponent(40)).rank(), 40);
    EXPECT_TRUE(std::any_of(realm.pushes.begin(), realm.pushes.end(), [&](const Realm::Push& push) {
        return push.player == ann.id && push.id == "95";
    })) << "she may be looking on";
    // Her list still has Bob at 43, which is now her own place. She gets a new list instead of a
    // fight, and it does not count as one of her fights.
    const Seen late = challenge(ann, toAnn.opponent(43));
    EXPECT_EQ(late.code, "G1");
    EXPECT_EQ(late.rank(), 43);
    EXPECT_EQ(late.state.fightCount, 0);
    EXPECT_EQ(late.opponent(40).name, "Captain.Bob");
    EXPECT_EQ(challenge(ann, late.opponent(40)).rank(), 43) << "whoever loses stays where he is";
    expectOrder(62);
}

TEST_F(ArenaTest, EveryDayBringsARewardAndMondayMore) {
    Island& ann = settle("Captain.Ann", 60);
    setUp(ann);
    EXPECT_EQ(ask(ann, "G4").code, "G6") << "she had no place yesterday";
    move(ann, 4);
    int mondays = 0;
    for (int day = 0; day < 7; ++day) {
        // Read before the clock moves on, since the reward goes by this rank. It may differ from
        // day to day, because a neighbour can take her place.
        const int evening = readNumber(ann.arenaRank);
        realm.now += kDay;
        const Seen first = enter(ann), again = enter(ann);
        EXPECT_EQ(first.state.yesterdayRank, evening);
        EXPECT_TRUE(first.state.rewardWaiting);
        // The first look of the day has a 1 in this part and the second a 0, although the reward
        // itself keeps waiting until G4 collects it.
        EXPECT_EQ(first.parts[2] + again.parts[2], "10") << "told once";
        const arena::Band daily = arena::bandOf(arena::kDailyBands, evening);
        int crystals = daily.crystals;
        // The test starts on a Monday, so the seven days run from Tuesday to the next Monday, and
        // just one of them brings the extra 100.
        if (clock::localTime(realm.now).tm_wday == 1) {
            crystals += 100;
            ++mondays;
        }
        const int had = items(ann, daily.item), before = recordOf(ann).playerResourcesInfo.getdiamondNumber();
        EXPECT_EQ(ask(ann, "G4").body, formatText("%d|%d|%d", evening, daily.item, crystals));
        EXPECT_EQ(ask(ann, "G4").code, "G5");
        EXPECT_FALSE(enter(ann).state.rewardWaiting);
        EXPECT_EQ(recordOf(ann).playerResourcesInfo.getdiamondNumber(), before + crystals);
        EXPECT_EQ(items(ann, daily.item), had + 1);
    }
    EXPECT_EQ(mondays, 1);
}

// Whoever looks first on the next day.
TEST_F(ArenaTest, ThePlaceOfTheEveningIsRewarded) {
    Island &ann = settle("Captain.Ann", 10), &bob = settle("Captain.Bob", 45);
    for (Island* island : {&ann, &bob}) setUp(*island);
    move(ann, 20);
    move(bob, 21);
    realm.now += kDay;
    // Bob looks first on the new day and takes place 20 at once. Ann's evening rank must still be
    // 20 when she comes later, and his own 21.
    EXPECT_EQ(challenge(bob, enter(bob).opponent(20)).rank(), 20);
    EXPECT_EQ(enter(ann).state.yesterdayRank, 20);
    // Not exactly 21: on her first look of the day a neighbour may have pushed her down further.
    EXPECT_GE(enter(ann).rank(), 21);
    EXPECT_EQ(enter(bob).state.yesterdayRank, 21);
}

TEST_F(ArenaTest, ANeighbourComesOnceADay) {
    Island& ann = settle("Captain.Ann", 30);
    setUp(ann);
    move(ann, 31);
    enter(ann);
    EXPECT_TRUE(report(ann).empty()) << "not on the first day";
    for (int day = 1; day <= 3; ++day) {
        realm.now += kDay;
        const int rank = readNumber(ann.arenaRank);
        enter(ann);
        enter(ann);
        // Two looks a day, but only one more letter: the second look must not bring another
        // attack.
        EXPECT_EQ(lettersOf(ann).size(), static_cast<std::size_t>(day));
        const auto told = report(ann);
        // The attacker comes from the place just below. From 31 the report says "7 31 32", and if
        // field 6 is "1" he has won and she is now at 32.
        EXPECT_EQ(told[0] + ' ' + told[3] + ' ' + told[4], formatText("7 %d %d", rank, rank + 1));
        EXPECT_EQ(readNumber(ann.arenaRank), rank + (told[6] == "1"));
    }
    expectOrder(61);
}

TEST_F(ArenaTest, FightsAreCountedAndRestsArePaidFor) {
    Island& ann = settle("Captain.Ann", 30);
    EXPECT_EQ(ask(ann, "G3", {"0", "60", "1", "Barnacle Ben"}).code, "CH") << "no formation yet";
    // Each text is the first slot, filled up with 25 zeros to 30 characters. The last one starts
    // with no character at all and is sent empty, without the zeros.
    for (const auto& [formation, code] :
         {std::pair("00000", "G4"), {"01999", "44"}, {"28001", "38"}, {"", "G4"}})
        EXPECT_EQ(ask(ann, "G2", {"0", *formation ? formation + std::string(25, '0') : ""}).code, code);
    EXPECT_EQ(ann.arenaRank, "");

    Seen seen = setUp(ann);
    // The rank is on offer, but the name no longer fits it, so the challenge must be refused.
    seen.state.entries[2].name = "Somebody Else";
    EXPECT_EQ(challenge(ann, seen.state.entries[2]).code, "G1");
    EXPECT_EQ(challenge(ann, {nameOf(kNeighbours).data(), 1, 60}).code, "G1") << "not on offer";
    change(ann, [](GamePlayerInfo& player) { player.playerResourcesInfo.setdiamondNumber(25); });
    struct Rest {
        int passed;  // seconds of it, before he pays for the others
        const char* code;
        int crystals;  // left
    };
    int fights = 0;
    // From 25 crystals, an untouched rest costs 10 and leaves 15. After 61 seconds it costs 8 and
    // leaves 7, which is too little for another full rest. After 600 seconds nothing is left to
    // pay.
    for (const auto& [passed, code, crystals] :
         {Rest{0, "00", 15}, {61, "00", 7}, {0, "12", 7}, {600, "00", 7}, {600, "00", 7}}) {
        seen = challenge(ann, enter(ann).state.entries[1]);
        EXPECT_EQ(seen.code, "00");
        EXPECT_EQ(seen.state.fightCount, ++fights);
        // Fighting again at once is refused because of the rest, but after the fifth fight because
        // the day's fights are used up.
        EXPECT_EQ(challenge(ann, seen.state.entries[1]).code, fights < 5 ? "17" : "G2");
        realm.now += passed;
        EXPECT_EQ(ask(ann, "G5").code, code);
        EXPECT_EQ(recordOf(ann).playerResourcesInfo.getdiamondNumber(), crystals);
        // The third row could not pay, so its rest has to pass before the next round may fight.
        if (passed == 0) realm.now += GamePlayerArena::kRest;
    }
    change(ann, [](GamePlayerInfo& player) { player.setPlayerVipLevel(1); });
    // With a VIP level the same day allows a sixth fight.
    EXPECT_EQ(challenge(ann, seen.state.entries[1]).code, "00");
}

TEST_F(ArenaTest, PlacesHaveNoGaps) {
    std::vector<Island*> players;
    for (int level : {10, 15, 25, 35}) players.push_back(&settle("Captain." + std::to_string(level), level));
    for (Island* player : players) setUp(*player);
    // A fixed seed gives the same sequence on every run, so a failure can be repeated.
    std::mt19937 random(7);
    int fights = 0;
    for (int step = 0; step < 200; ++step) {
        const Island& player = *players[random() % players.size()];
        // Up to 4'999 seconds a step, about 500'000 in all or nearly six days, so rests, new days
        // and attacks by neighbours mix with the fights.
        realm.now += random() % 5'000;
        const Seen seen = enter(player);
        ASSERT_EQ(std::to_string(seen.rank()), player.arenaRank);
        // A refusal is no failure here; it is just not counted, and the check below makes sure
        // that enough fights took place.
        fights += challenge(player, seen.state.entries[1 + random() % 5]).code == "00";
        expectOrder(64);
    }
    EXPECT_GT(fights, 50);

    arenaOrder(realm.islands)[20]->arenaRank.clear();  // as if his file had gone
    // Those behind the empty place 21 move up by one, so 63 players again hold the ranks 1 to 63.
    closeArenaGaps(realm.islands);
    expectOrder(63);
    EXPECT_EQ(splitText(ask(*players[0], "20").body, "&").back(), arenaLeader(realm.islands));
}
