/*
 * Plays whole voyages between three clients and a running server, and checks that ships, goods and
 * honours only change hands. A test prepares a player with become, sends fleets with send or ask,
 * and waits; look renews the client's copies of record and fleets, which the expectations read.
 * The totals in all are taken by remember before fleets leave and compared by expectNothingLost
 * once they are home, since cargo at sea is in nobody's store. Most voyages are over in moments at
 * the fixture's speed; tests that need a fleet still under way restart the server at speed 1.
 */
#include <functional>
#include <numeric>
#include <random>
#include <thread>

#include "engine/base/Clock.h"
#include "game/Gameplayerinfo/GameAlarmInfoDetail.h"
#include "game/Gameplayerinfo/GameWorldDetailedOne.h"
#include "game/core/RecordCutter.h"
#include "game/rules/Holds.h"
#include "tests/localserver/Kills.h"
#include "tests/localserver/Player.h"

// Players who meet at sea. Every ship and every unit of metal is somewhere, whatever happens.

namespace {

using Resources = GamePlayerResourcesInfo;

// Positions in a report once it is split, counted from zero. Fight is 17 while a report has 19
// fields, so the last one, 18, has no name here.
enum Field {
    Kind,
    IslandKind,
    IslandLevel,
    DefenderPlace,
    AttackerPlace,
    Time,
    AttackerWon,
    Honours,
    Experience,
    Item,
    Plunder,
    AttackerName,
    AttackerAlliance,
    DefenderName,
    DefenderAlliance,
    AttackerLosses,
    DefenderLosses,
    Fight,
    Fields = 19
};

class Sea : public testing::Test {
protected:
    // Gives the three players the same stores, ships and level, so that later differences between
    // them come from what they did. The totals are taken last, because become changes the stores.
    Sea() {
        // Stores that are fuller than they can be produce nothing.
        for (Player* player : {&ann, &bob, &cleo})
            player->become(server, [](PlayerRecord& record) {
                record.playerResourcesInfo.amounts = {5'000'000, 4'000'000, 3'000'000,
                                                      2'000'000, 1'000'000, 300};
                record.playerShipInfo.setShipQuantity(1, 60);
                record.playerCommanderInfo.level = 20;
            });
        remember();
    }

    // Sums the first five resources of Ann and Bob, and leaves out the sixth and whatever Cleo
    // has. The totals hold only as long as she takes no part, and have to be taken while no cargo
    // is at sea.
    void remember() {
        for (int resource = 0; resource < 5; ++resource)
            all[resource] = ann.amount(resource) + bob.amount(resource);
    }
    // Voyages take a second here.
    static void waitFor(Player& player, const std::function<bool()>& hasCome) {
        // A hundred tries with a tenth of a second between them give about ten seconds. The look
        // comes first, because the conditions read the copies that it renews. Running out of tries
        // marks the test as failed but does not end it, so the lines after the call still run.
        for (int tries = 0; tries < 100; ++tries) {
            player.look();
            if (hasCome()) return;
            std::this_thread::sleep_for(std::chrono::milliseconds(100));
        }
        ADD_FAILURE() << player.name << " waits in vain";
    }
    // Waits until the player's one fleet is at work on a mine. The count is tested before the
    // first fleet is read, as there may be none yet. With a second fleet at sea this would wait in
    // vain.
    static void waitUntilMining(Player& player) {
        const GamePlayerShipInfoPK& fleets = player.fleets;
        waitFor(player,
                [&] { return fleets.m_iFleetCount == 1 && fleets.fleets()[0].m_iPKType == Collects; });
    }
    // Waits for one player's fleets, then renews the copies of both Ann and Bob, because a fight
    // changes both sides and the comparisons read both.
    void waitUntilHome(Player& player) {
        waitFor(player, [&] { return player.fleets.m_iFleetCount == 0; });
        ann.look();
        bob.look();
    }
    // Compares with the last remember, so both players have to be renewed first. The 60 ships
    // include those that wait for repair: a beaten fleet lowers what can sail, not this number.
    // The 2000 honours are the 1000 that each began with; the winner gains what the loser gives.
    void expectNothingLost() const {
        for (int resource = 0; resource < 5; ++resource)
            EXPECT_EQ(ann.amount(resource) + bob.amount(resource), all[resource]) << resource;
        EXPECT_EQ(ann.ships(1), 60);
        EXPECT_EQ(bob.ships(1), 60);
        EXPECT_EQ(ann.record.playerCommanderInfo.honours + bob.record.playerCommanderInfo.honours, 2000);
    }

    // Built before the players and ended after them, as they are made with it.
    LocalServer server{{"--speed", "100000"}};
    Player ann{server, "Captain.Ann"}, bob{server, "Captain.Bob"}, cleo{server, "Captain.Cleo"};
    int all[5];
};

}  // namespace

TEST_F(Sea, WhatOneLosesTheOtherWins) {
    const GamePlayerFleet& first = bob.record.playerShipInfo.m_C_DefendFleet;
    EXPECT_EQ(first.getDefendShipQuantity(1) + first.getDefendShipQuantity(2), 10)
        << "the ships that he began with";
    // An empty fleet clears the defence, so the first attack meets nobody and takes goods without
    // a loss.
    EXPECT_EQ(bob.ask("84", {GamePlayerFleet().getQenStringFleetInfo()}).body[0], '0');
    EXPECT_EQ(ann.send(bob.place(), {50}).body[0], '0');
    EXPECT_EQ(ann.look().playerCommanderInfo.energy, 19);
    waitUntilHome(ann);
    expectNothingLost();
    EXPECT_GT(ann.amount(Resources::Metal), 5'000'000);
    const auto won = ann.reports(), lost = bob.reports();
    ASSERT_EQ(won.size(), 1u);
    ASSERT_EQ(lost.size(), 1u);
    ASSERT_EQ(won[0].size(), std::size_t{Fields});
    // One fight is told twice, to the attacker as kind 1 and to the defender as kind 2. Both name
    // the same plunder.
    EXPECT_EQ(won[0][Kind], "1");
    EXPECT_EQ(lost[0][Kind], "2");
    EXPECT_EQ(won[0][AttackerWon], "1");
    EXPECT_EQ(won[0][DefenderPlace], bob.place());
    EXPECT_EQ(won[0][AttackerPlace], ann.place());
    // Two digits give the length of the name that follows: Captain.Ann has 11 characters.
    EXPECT_EQ(won[0][AttackerName], "11Captain.Ann");
    EXPECT_EQ(won[0][DefenderName], "11Captain.Bob");
    EXPECT_EQ(won[0][Plunder], lost[0][Plunder]);
    const std::vector<std::string> plunder = splitText(won[0][Plunder], "!");
    // Both began with equal stores, so each unit taken counts twice in the difference. With a
    // plunder of 1,000 she has 5,001,000 and he 4,999,000, which lie 2,000 apart.
    for (int resource = 0; resource < 5; ++resource)
        EXPECT_EQ(ann.amount(resource) - bob.amount(resource), 2 * readNumber(plunder[resource]));
    EXPECT_EQ(won[0][Experience], "0") << "nobody was there to learn from";
    EXPECT_EQ(ann.record.playerCommanderInfo.honours, 1000 + readNumber(won[0][Honours]));

    // The letters in the list stand between stars and their fields between bars; the first field
    // of the first letter is its number.
    const std::string id = splitText(splitText(ann.ask("F2", {"2", "1"}).body, "*")[1], "|")[0];
    EXPECT_EQ(cleo.ask("F3", {id}).body, ann.ask("F3", {id}).body) << "whom she tells its number may read it";

    // Now somebody is at home.
    GamePlayerFleet defence;
    defence.setDiverErurQuantity(1, 1, 50);
    EXPECT_EQ(bob.ask("84", {defence.getQenStringFleetInfo()}).body[0], '0');
    remember();
    // Twenty ships in two places against fifty, so that this time she loses.
    ann.send(bob.place(), {10, 10});
    waitUntilHome(ann);
    expectNothingLost();
    EXPECT_EQ(ann.fleets.getPKShipQuantity(1), 20) << "they wait for repair";
    const auto defended = bob.reports();
    // The newest report comes first, so the second fight is at 0.
    ASSERT_EQ(defended.size(), 2u);
    EXPECT_EQ(defended[0][AttackerWon], "0");
    EXPECT_GT(readNumber(defended[0][Experience]), 0);
    // Six places, each with two digits for the kind of ship and three for the number: 01010 is ten
    // ships of kind 1. The twenty that wait for repair are those of the first two places.
    EXPECT_EQ(defended[0][AttackerLosses], "01010!01010!00000!00000!00000!00000");
    EXPECT_EQ(defended[0][Fight].size(), 223u);
}

// Most of his ships are away when she comes. Whoever wins, their places stay theirs.
TEST_F(Sea, OnlyLostShipsLeaveTheDefence) {
    // Gives the ships that a place shows now and the number it was set up for. A fight may lower
    // the first; the second has to stay.
    auto place = [&](int slot) {
        const GamePlayerFleet& defence = bob.record.playerShipInfo.m_C_DefendFleet;
        return std::pair(defence.getDiverErurQuantity(slot), defence.getDefendShipQuantity(slot));
    };
    EXPECT_EQ(bob.record.m_C_PlayerConfigInfo.get_m_iAutoSupplyShips(), 1) << "as everybody begins";
    for (bool isResupplied : {false, true}) {
        GamePlayerFleet defence;
        defence.setDiverErurQuantity(1, 1, 50);
        bob.ask("84", {defence.getQenStringFleetInfo()});
        // Five ships are at home although the place is set up for 50. The switch decides whether
        // the place is filled up again between fights.
        bob.become(server, [&](PlayerRecord& record) {
            record.playerShipInfo.setShipQuantity(1, 5);
            record.m_C_PlayerConfigInfo.set_m_iAutoSupplyShips(isResupplied);
        });
        ann.ask("85", {"0", "1"});
        // A single ship first, then a fleet that takes the rest of the five.
        for (int attackers : {1, 50}) {
            // The number under repair grows from fight to fight, so the losses of one fight are
            // the difference.
            const int lostBefore = bob.fleets.getPKShipQuantity(1), before = place(1).first;
            ann.send(bob.place(), {attackers});
            waitUntilHome(ann);
            const int lost = bob.fleets.getPKShipQuantity(1) - lostBefore;
            // Without supply the losses come off what stood there before, with supply off a full
            // place. If he loses two ships and then three, the place shows 48 and 45 without
            // supply, but 48 and 47 with it.
            EXPECT_EQ(place(1), std::pair((isResupplied ? 50 : before) - lost, 50)) << attackers;
        }
        EXPECT_EQ(bob.record.playerShipInfo.getShipQuantity(1), 0) << "the second time he has lost";

        // He sets up another place. The first one shows the few that are there, and he leaves it so.
        bob.become(server, [](PlayerRecord& record) { record.playerShipInfo.setShipQuantity(1, 7); });
        defence.setDiverErurQuantity(1, 1, 7);
        defence.setDiverErurQuantity(2, 1, 0);
        // The seven is only what the place shows at the moment. If it were taken as a wish, the
        // place would stay small when his ships are back.
        bob.ask("84", {defence.getQenStringFleetInfo()});
        bob.look();
        EXPECT_EQ(place(1).second, 50);
        // The same when it shows none.
        bob.become(server, [](PlayerRecord& record) { record.playerShipInfo.setShipQuantity(1, 0); });
        bob.ask("84", {GamePlayerFleet().getQenStringFleetInfo()});
        bob.look();
        EXPECT_EQ(place(1).second, 50);
        // Enough ships for the next round to set up a place of 50 again.
        bob.become(server, [](PlayerRecord& record) { record.playerShipInfo.setShipQuantity(1, 60); });
    }
}

TEST_F(Sea, AFightIsOneDeedWheneverTheServerEnds) {
    server.stop();
    server.start({"--speed", "1"});  // it takes her an hour
    EXPECT_EQ(ann.send(bob.place(), {50}).body[0], '0');
    // She needs an hour and the server comes back a day later, so the fight is due as soon as it
    // runs, and it can be ended in the midst of writing the outcome. A fight played twice would
    // show as a second report, one half written as a wrong total.
    const int kills = killAtEveryWrite(
        server, {"--day", "1"}, [&] { return ann.isAnswered("22"); },
        [&] {
            waitUntilHome(ann);
            expectNothingLost();
            EXPECT_EQ(ann.reports().size(), 1u);
            EXPECT_EQ(bob.reports().size(), 1u);
            EXPECT_GT(ann.amount(Resources::Metal), 5'000'000);
        });
    // Without a lower bound the test would also pass if the server had hardly ever been ended.
    EXPECT_GT(kills, 10);
}

// --- Wild islands. The nearest ones of level 2 have few defenders.

namespace {

// Gives the place of a wild island of level 2 as six digits, counting from zero: 0 is the first, 1
// the second. It goes through a square of 100 by 100 from 200,200; cell 345 is x 203, y 245. The
// map itself counts from zero, hence the minus one. The counter falls only on a match, because &&
// stops before it otherwise. Without enough matches the text is empty.
std::string weakIsland(int which) {
    for (int cell = 0; cell < 10'000; ++cell) {
        const int x = 200 + cell / 100, y = 200 + cell % 100;
        if (GameQenHelper::getWildlandHave(x - 1, y - 1) % 100 == 2 && --which < 0)
            return formatText("%03d%03d", x, y);
    }
    return "";
}

}  // namespace

TEST_F(Sea, TheReportTellsWhatComesHome) {
    // A copy, since the record is renewed while she waits.
    const std::array before = ann.record.playerResourcesInfo.amounts;
    ann.send(weakIsland(0), {20, 20});
    waitUntilHome(ann);
    const std::vector<std::string> report = ann.reports().at(0);
    ASSERT_EQ(report[AttackerWon], "1");
    const std::vector<std::string> cargo = splitText(report[Plunder], "!");
    int all = 0;
    for (int resource = 0; resource < 5; ++resource) {
        EXPECT_EQ(ann.amount(resource) - before[resource], readNumber(cargo[resource])) << resource;
        all += readNumber(cargo[resource]);
    }
    // Zeros in the report would match a store in which nothing has changed, so something must have
    // come home.
    EXPECT_GT(all, 0);
}

TEST_F(Sea, AMineIsHeldAndLost) {
    const std::string mine = weakIsland(0);
    ann.send(mine, {10, 10}, true);
    waitUntilMining(ann);
    EXPECT_EQ(ann.reports()[0][Kind], "3");

    // The answer to a scout has the holder's name in a slot of 30 characters that begins at 31.
    const std::string scouted = bob.ask("72", {mine, "1"}).body;
    GameWorldDetailedOne found;
    ASSERT_EQ(found.getGameWorldDetailedOneByAryOre(scouted), 0);
    EXPECT_EQ(nameFromSlot(scouted.substr(11 + 20, 30)), "Captain.Ann");
    EXPECT_EQ(scouted.find(ann.id), std::string::npos) << "who knows her id could act as her";

    bob.send(mine, {40}, true);
    // Bob has to hold the mine before Ann's return is waited for; only then is the fight over and
    // both reports are written.
    waitUntilMining(bob);
    waitUntilHome(ann);
    const auto lost = ann.reports(), won = bob.reports();
    // The mine's old holder gets kind 4 and its new one kind 5; taking it from nobody was kind 3
    // above.
    EXPECT_EQ(lost[0][Kind], "4");
    EXPECT_EQ(won[0][Kind], "5");
    EXPECT_TRUE(bob.record.playerTaskInfo.line(3)->complete) << "he has taken an island";
    EXPECT_EQ(lost[0][DefenderPlace], mine);
    EXPECT_EQ(lost[0][AttackerPlace], bob.place()) << "where she may answer";
    const std::string recalled = bob.ask("83", {bob.fleets.fleets()[0].get_FleetID(), mine}).body;
    ASSERT_EQ(recalled[0], '0');
    // Reads the fleets out of the answer itself, behind its first eleven characters, instead of
    // asking again with look. So the answer to the recall has to be complete.
    ASSERT_EQ(bob.fleets.getShipInfoPKFromNetString(recalled.substr(11), GamePlayerShipInfoPK::kFleets), 0);
    EXPECT_EQ(formatText("%03d%03d", bob.fleets.fleets()[0].iEndPOS_X, bob.fleets.fleets()[0].iEndPOS_Y),
              mine)
        << "on its way home it still tells where it was";
    waitUntilHome(bob);
    EXPECT_EQ(ann.ships(1), 60);
    EXPECT_EQ(bob.ships(1), 60);
}

// The hold was full before the fight. What it shows afterwards is what it brings.
TEST_F(Sea, WhatTheSurvivorsOfAMineCannotCarryIsHomeAlready) {
    const std::string mine = weakIsland(0);
    ann.send(mine, {40}, true);
    waitUntilMining(ann);
    server.stop();
    // Sixty days later the hold is full, so its content equals the capacity of the ships.
    server.start({"--speed", "100000", "--day", "60"});
    const int full = capacityOfShips(ann.fleets.fleets()[0]);
    // Looks first, so each call gives the present sum of the five resources and renews her fleets
    // as well.
    auto stored = [&] {
        const auto& amounts = ann.look().playerResourcesInfo.amounts;
        return std::accumulate(amounts.begin(), amounts.begin() + 5, 0);
    };
    const int before = stored();
    bob.send(mine, {20});
    waitUntilHome(bob);
    ASSERT_EQ(ann.fleets.m_iFleetCount, 1);
    const int left = capacityOfShips(ann.fleets.fleets()[0]);
    ASSERT_LT(left, full) << "some of her ships are lost";
    // Only what the remaining ships can carry stays aboard. If the capacity falls from 4,000 to
    // 3,000, then 1,000 is credited at once and the other 3,000 when the fleet is home, so the sum
    // below is the full hold again.
    EXPECT_EQ(stored() - before, full - left);
    ann.ask("83", {ann.fleets.fleets()[0].get_FleetID(), mine});
    waitUntilHome(ann);
    EXPECT_EQ(stored() - before, full);
}

TEST_F(Sea, ASecondFleetOfHersIsToldThatTheMineIsTaken) {
    const std::string mine = weakIsland(0);
    ann.send(mine, {10, 10}, true);
    waitUntilMining(ann);
    ann.send(mine, {10}, true);
    // The one that is left is the fleet at the mine; the second has turned back without a fight.
    waitFor(ann, [&] { return ann.fleets.m_iFleetCount == 1; });
    EXPECT_EQ(ann.ask("F2", {"1", "1"}).body[0], '1') << "a letter tells why";
}

TEST_F(Sea, WhoComesIsSeenAndWhoIsProtectedIsLeftAlone) {
    server.stop();
    server.start({"--speed", "1"});
    const long long before = clock::now();
    // Listens before the fleet leaves, so that the alarm reaches an open connection.
    Ear ear(server, bob);
    ann.send(bob.place(), {5});
    const std::vector<std::string> alarm = ear.hear();
    EXPECT_EQ(alarm[0], "95");
    EXPECT_NE(alarm[2].find("Captain.Ann"), std::string::npos);
    EXPECT_EQ(bob.ask("24").body, "0|0|1");
    const std::string list = bob.ask("26").body;
    GameAlarmInfo alarms;
    // The first ten characters are the server's time and the alarms follow. An arrival is given in
    // seconds from that time, so the two are added below to compare it with the clock.
    alarms.getGameAlarmInfoFromNetString(std::string_view(list).substr(10), readLong(list.substr(0, 10)));
    ASSERT_EQ(alarms.count, 1);
    GameAlarmInfoDetail detail;
    ASSERT_EQ(detail.getGameAlarmInfoDetailFromString(alarms.entries), 0);
    EXPECT_EQ(detail.place, ann.place());
    EXPECT_EQ(list.find(ann.id), std::string::npos);
    EXPECT_GE(readLong(list.substr(0, 10)) + readLong(detail.arrival), before + 120);
    // Her own fleet is no alarm to her.
    EXPECT_EQ(ann.ask("26").body.substr(10), "00");

    // Under a shield nothing happens to him, and she comes home with nothing.
    bob.become(server, [](PlayerRecord& record) {
        record.playerBufferInfo.seconds[GamePlayerBufferInfo::Peace] = 300;
    });
    server.stop();
    server.start({"--speed", "1"});
    EXPECT_EQ(ann.ask("72", {bob.place(), "0"}).code, "CC");
    ann.look();
    // At speed 1 the voyage would take minutes; 82 lets the fleet arrive at once.
    EXPECT_EQ(ann.ask("82", {ann.fleets.fleets()[0].get_FleetID(), "1"}).body[0], '0');
    ann.look();
    ASSERT_EQ(ann.fleets.m_iFleetCount, 1);
    EXPECT_EQ(ann.fleets.fleets()[0].m_iPKType, 4) << "on her way home";
    EXPECT_EQ(ann.reports().size() + bob.reports().size(), 0u);
    EXPECT_EQ(ann.ask("F2", {"1", "1"}).body[0], '1') << "a letter tells why";
}

// Bob has moved away from her fleet, and Cleo to where he was.
TEST_F(Sea, AFleetAttacksNobodyButWhomItWasSentTo) {
    server.stop();
    server.start({"--speed", "1"});
    const std::string before = bob.place();
    ann.send(before, {5});
    auto moveTo = [](Player& player, std::string_view place) {
        return player.ask("77", {std::string(place), "1"}).code == "00";
    };
    // Tries the places from 100,100 to 119,100 until one takes him, since a place may be refused.
    // Cleo can only follow once he has left.
    int x = 100;
    while (!moveTo(bob, formatText("%03d100", x))) ASSERT_LT(++x, 120);
    bob.look();
    ASSERT_TRUE(moveTo(cleo, before));
    EXPECT_EQ(cleo.ask("24").body, "0|0|0");
    ann.look();
    EXPECT_EQ(ann.ask("82", {ann.fleets.fleets()[0].get_FleetID(), "1"}).body[0], '0');
    EXPECT_EQ(ann.reports().size() + bob.reports().size() + cleo.reports().size(), 0u);
    EXPECT_EQ(ann.ask("F2", {"1", "1"}).body[0], '1') << "a letter tells why";
}

// As neighbours sent them once.
TEST_F(Sea, AFleetThatNamesNobodyAttacksWhoLivesThere) {
    server.stop();
    server.start({"--speed", "1"});
    ann.send(bob.place(), {5});
    ann.look();
    ann.fleets.fleets()[0].set_strDesc("");
    // Written straight into her file on the server, after the change was made in the client's
    // copy.
    ann.changeFile(server, "fleets", PlayerRecordWriter(ann.record, true).fleets(ann.fleets));
    EXPECT_EQ(bob.ask("24").body, "0|0|1");
    EXPECT_EQ(ann.ask("82", {ann.fleets.fleets()[0].get_FleetID(), "1"}).body[0], '0');
    EXPECT_EQ(bob.reports().size(), 1u);
}

// Whatever three players do to each other, no ship and no honour is lost or made.
TEST_F(Sea, NothingIsLostInTheHeatOfBattle) {
    Player* const players[] = {&ann, &bob, &cleo};
    // The seed is fixed, so the generator gives the same numbers in each run. Which step gets
    // which number also depends on how many fleets are out, as case 1 throws once for each.
    std::mt19937 random(11);
    auto dice = [&](int sides) { return static_cast<int>(random() % sides); };
    const std::string places[] = {ann.place(), bob.place(), weakIsland(0), weakIsland(1), weakIsland(2)};
    for (int step = 0; step < 250; ++step) {
        Player& player = *players[dice(3)];
        // Three of the six sides fall to the default, so about half of the steps send a fleet.
        // Answers are not checked, because many requests are refused, such as an empty fleet or
        // one to the player's own place; only the totals at the end count.
        switch (dice(6)) {
            case 0:
                player.ask("85", {"0", std::to_string(1 + dice(2))});
                break;
            case 1:
                player.look();
                for (const GamePlayerFleet& fleet : player.fleets.fleets())
                    player.ask(dice(2) ? "82" : "83", {fleet.get_FleetID(), std::to_string(fleet.m_iPKType)});
                break;
            case 2: {
                GamePlayerFleet defence;
                // Up to 29 in each of three places can be 87, more than the 60 ships a player has,
                // and must not create any.
                for (int slot = 1; slot <= 3; ++slot) defence.setDiverErurQuantity(slot, 1, dice(30));
                player.ask("84", {defence.getQenStringFleetInfo()});
                break;
            }
            default:
                player.ask("B6");  // energy
                player.send(places[dice(5)], {dice(20), dice(20)}, dice(2));
        }
    }
    int honours = 0;
    for (Player* player : players) {
        waitFor(*player, [&] {
            // Calls the fleets back at each try, as one call may come too early for some of them.
            for (const GamePlayerFleet& fleet : player->fleets.fleets())
                player->ask("83", {fleet.get_FleetID()});
            return player->fleets.m_iFleetCount == 0;
        });
    }
    // A second round, because a player whose own fleets are home can still be attacked until the
    // others are done.
    for (Player* player : players) {
        player->look();
        EXPECT_EQ(player->fleets.m_iFleetCount, 0);
        EXPECT_EQ(player->ships(1), 60) << player->name;
        honours += player->record.playerCommanderInfo.honours;
    }
    EXPECT_EQ(honours, 3000);
    EXPECT_GT(ann.reports().size() + bob.reports().size(), 10u) << "they did fight";
}

// It would cost her energy and her own peace.
TEST_F(Sea, AVoyageOfWhichNoFightWouldComeIsRefused) {
    const auto protect = [](PlayerRecord& record) {
        record.playerBufferInfo.seconds[GamePlayerBufferInfo::Peace] = 3'600;
    };
    const auto ally = [](PlayerRecord& record) {
        record.m_C_PlayerUnionInfo.Join_The_Union("A001", nameSlot("Lanterns", 20));
    };
    const std::string mine = weakIsland(0);
    // Cleo takes the mine before she joins the alliance, so that it is held by an ally when Ann
    // asks for it.
    ASSERT_EQ(cleo.send(mine, {40}, true).body[0], '0');
    waitUntilMining(cleo);
    bob.become(server, protect);
    cleo.become(server, ally);
    ann.become(server, [&](PlayerRecord& record) {
        protect(record);
        ally(record);
    });
    const int energy = ann.record.playerCommanderInfo.energy;
    // CA stands for the open sea and her own place, CC for a shielded player, CB for an ally or a
    // mine that an ally holds. The first pair spells out its type so that the others can be plain
    // braces.
    for (const auto& [place, code] : {std::pair<std::string, const char*>{"001001", "CA"},  // the open sea
                                      {ann.place(), "CA"},
                                      {bob.place(), "CC"},
                                      {cleo.place(), "CB"},
                                      {mine, "CB"}})
        EXPECT_EQ(ann.send(place, {5}).code, code) << place;
    ann.look();
    EXPECT_EQ(ann.fleets.m_iFleetCount, 0);
    EXPECT_EQ(ann.record.playerCommanderInfo.energy, energy);
    // Begun with 3,600 seconds, the shield may have run for ten minutes at most; had it been given
    // up, nothing would be left.
    EXPECT_GT(ann.record.playerBufferInfo.seconds[GamePlayerBufferInfo::Peace], 3'000);
    // The same fleet may sail to a wild island, so the refusals were due to the targets.
    EXPECT_EQ(ann.send(weakIsland(1), {5}).code, "00");
}

TEST_F(Sea, AShieldEndsForWhoIsAway) {
    bob.become(server, [](PlayerRecord& record) {
        record.playerBufferInfo.seconds[GamePlayerBufferInfo::Peace] = 3'600;
    });
    auto isProtected = [&] {
        // The map's cells stand between bars and begin with six digits of place; the character
        // after them is 1 under a shield.
        for (const std::string& cell : splitText(ann.ask("70", {bob.place(), "FFFF"}).body, "|"))
            if (cell.starts_with(bob.place())) return cell[6] == '1';
        ADD_FAILURE() << "he is gone";
        return false;
    };
    EXPECT_TRUE(isProtected());
    server.stop();
    // A day is longer than the hour of the shield, which has to run out though Bob has not been
    // back.
    server.start({"--day", "1"});
    EXPECT_FALSE(isProtected());
}
