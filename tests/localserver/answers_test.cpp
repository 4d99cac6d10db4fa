/*
 * Changes a player's record on a running local server, lets the game read it like the reply to a
 * login, and then sends one request after another. After a request, the server's record and the
 * game's player are written out by the same writer, and the texts have to be equal. So begin()
 * must come before play(), or the two would start from different states. Some tests ask through
 * ann alone, which checks the server without the game; the game's player learns nothing of those
 * deeds until the next begin().
 */
#include <filesystem>
#include <thread>

#include "game/GameplayerOne/GameFightOne.h"
#include "game/GameplayerOne/GamePlayerShipOne.h"
#include "game/rules/Prices.h"
#include "game/rules/Rewards.h"
#include "game/tables/ItemIds.h"
#include "tests/localserver/Player.h"
#include "tests/support/SentMessages.h"

// What the server answers to a player's deeds, read by the game itself: whatever was asked, the game then
// believes what the server knows.

namespace {

class Answers : public SentMessagesTest {
protected:
    // The server's player changes, and the game learns of it as at a login.
    void begin(const std::function<void(PlayerRecord&)>& change) {
        // The change is made on the server first and then sent to the game as one whole record.
        // The ASSERT below needs a function that returns void, and when it fails it leaves only
        // begin(), not the test.
        ann.become(server, change);
        player.m_strPlayerID = ann.id;
        ASSERT_EQ(answer(PlayerRecordWriter(ann.record, true).record(), "00", "22"), "00");
    }
    // The code that the screens get.
    std::string play(std::string_view id, std::vector<std::string> fields = {}) {
        // The last field has to be read here, before the next statement moves the fields away. A
        // request without fields leaves 0.
        facade.m_iTransArg1 = fields.empty() ? 0 : readNumber(fields.back());
        const Player::Reply reply = ann.ask(id, std::move(fields));
        const std::string code = answer(reply.body, reply.code, id);
        // What the server knows is looked up anew after the reply, so a deed that the reply tells
        // wrongly, or not at all, shows up as a difference. These are EXPECTs, so one differing
        // section does not hide the others and the code is still returned.
        const PlayerRecordWriter known(ann.look(), true), believed(player, true);
        EXPECT_EQ(believed.resources(), known.resources());
        EXPECT_EQ(believed.items(), known.items());
        EXPECT_EQ(withoutTimers(believed.commander()), withoutTimers(known.commander()));
        EXPECT_EQ(believed.tasks(), known.tasks());
        EXPECT_EQ(believed.gifts(), known.gifts());
        EXPECT_EQ(believed.checkPoints(), known.checkPoints());
        return code;
    }
    // A second may pass between reply and look.
    static std::string withoutTimers(std::string commander) {
        // Cuts out characters 13 to 16, then keeps 66 of what is left: characters 0 to 12 and 17
        // to 69 of the original text. The text must have at least 13 characters, or replace()
        // throws.
        return commander.replace(13, 4, "").substr(0, 66);
    }
    // A row that names no code expects "00", so only refusals have to spell theirs out.
    struct Case {
        const char* id;
        std::vector<std::string> fields;
        const char* code = "00";
    };
    // The rows run in order on one and the same player, so a row may depend on what those before
    // it used up. The trace names the request and its fields when an expectation fails inside the
    // other play().
    void play(const std::vector<Case>& cases) {
        for (const auto& [id, fields, code] : cases) {
            SCOPED_TRACE(std::string(id) + ' ' + joinText(fields, "|"));
            EXPECT_EQ(play(id, fields), code);
        }
    }
    // Both counts come from the game's copy, so they are of use after play() or begin(), not after
    // a bare ann.ask().
    int items(int id) const { return player.playerPropInfo.getPropQuantity_By_PropID(id); }
    int crystals() const { return player.playerResourcesInfo.getdiamondNumber(); }

    // The server has to be declared before ann, who is built from it and is destroyed before it.
    LocalServer server{{"--speed", "100000"}};
    Player ann{server, "Captain.Ann"};
};

// Stores that are fuller than they can be produce nothing, and nothing returns by itself.
void grow(PlayerRecord& record) {
    // The sixth amount is the crystals: the 5'000 from which the tests below subtract their
    // prices.
    record.playerResourcesInfo.amounts = {5'000'000, 5'000'000, 5'000'000, 5'000'000, 5'000'000, 5'000};
    record.playerCommanderInfo.level = 20;
    record.playerCommanderInfo.popularityLevel = 20;
    record.playerCommanderInfo.energy = 20;
    record.playerCommanderInfo.maximumBattle = 9'999'999;  // no ship that comes makes it higher
}

}  // namespace

TEST_F(Answers, TheCommanderGrows) {
    begin([](PlayerRecord& record) {
        grow(record);
        record.playerCommanderInfo.rank = 3;
        record.playerCommanderInfo.skills[1] = 20;
        record.playerPropInfo.setPropQuantity_By_PropID(itemId::kMedal, 3);
        record.playerPropInfo.setPropQuantity_By_PropID(itemId::kCommandOrder, 1);
        record.playerPropInfo.setPropQuantity_By_PropID(itemId::kDefenceOrder, 1);
        record.playerResourcesInfo.setmoneyNumber(200'000);
    });
    // The order matters. The three medals pay for two levels of the first skill, 1 + 2, so the
    // third request finds none. The second skill already stands at 20 and is refused with another
    // code.
    play({
        {"B1", {"01"}},       {"B1", {"01"}},      {"B1", {"01"}, "23"},  // no medals are left
        {"B1", {"02"}, "36"}, {"B2", {}},          {"B3", {"2"}},        {"B3", {"1"}, "29"},
        {"B5", {}},           {"B5", {}, "01"},    {"B6", {}, "07"},  // all the energy is there
        {"B7", {}},           {"B7", {}, "23"},    {"B8", {}},           {"BB", {}},
        {"BC", {}},           {"BD", {"2"}},       {"BD", {"1"}, "07"},  {"B9", {}},
        {"BA", {"1"}},        {"BA", {"1"}, "D1"},
    });
    EXPECT_EQ(player.playerCommanderInfo.rank, 4);
    EXPECT_EQ(player.playerCommanderInfo.leadershipLevel, 2);
    EXPECT_EQ(player.playerCommanderInfo.defencePoints, 2);
    // 213 in all: the 1 + 2 just spent on the first skill, and 1 + 2 + ... + 20 = 210 for the
    // second, which began at level 20.
    EXPECT_EQ(items(itemId::kMedal), 1 + 2 + 210) << "what skills have cost comes back";

    begin([](PlayerRecord& record) {
        record.playerResourcesInfo.setdiamondNumber(27);
        record.playerCommanderInfo.skills[0] = 1;
        record.playerCommanderInfo.leadershipLevel = record.playerCommanderInfo.level;
    });
    // Two requests fail for want of crystals. The third gets another code, because leadership has
    // already reached the commander's level. None of them may touch the 27 crystals.
    play({{"B2", {}, "12"}, {"BC", {}, "12"}, {"B8", {}, "07"}});
    EXPECT_EQ(crystals(), 27);
}

TEST_F(Answers, RaisingMayFailAndCostsAllTheSame) {
    begin([](PlayerRecord& record) {
        grow(record);
        record.playerCommanderInfo.level = 70;
        record.playerCommanderInfo.leadershipLevel = 50;  // four chances in a hundred
    });
    // A try that fails is still answered with "00", so the code does not tell whether leadership
    // rose; only the price is certain.
    for (int tries = 0; tries < 10; ++tries) EXPECT_EQ(play("B8"), "00");
    EXPECT_EQ(crystals(), 5'000 - 10 * price::kRaise);
    // To reach 60 all ten tries would have to succeed, which at four in a hundred happens about
    // once in 10^14 runs.
    EXPECT_LT(player.playerCommanderInfo.leadershipLevel, 60);
}

TEST_F(Answers, ItemsAreUsedAndBought) {
    begin([](PlayerRecord& record) {
        grow(record);
        // Positions count from 1 and are not the ids; propIdAt() turns one into the other.
        for (int position = 1; position <= 85; ++position)
            record.playerPropInfo.setPropQuantity_By_PropID(GamePlayerPropInfo::propIdAt(position), 1);
    });
    int used = 0;
    for (int position = 1; position <= 85; ++position) {
        const int id = GamePlayerPropInfo::propIdAt(position);
        // An item that the game does not hold has to be skipped: "23" is also the answer when none
        // is left, so a usable item would seem to be refused.
        if (items(id) == 0) continue;
        SCOPED_TRACE(id);
        const bool isUsable = PropLib.text(PropLib.row(id), PropLib.usable) == "TRUE";
        EXPECT_EQ(play("63", {std::to_string(id)}), isUsable ? "00" : "23");
        used += isUsable;
    }
    // Keeps the loop from passing without having tested much, should most items be skipped or
    // count as not usable.
    EXPECT_GT(used, 50);
    for (int buff = 0; buff < GamePlayerBufferInfo::Buffs; ++buff)
        EXPECT_GT(player.playerBufferInfo.seconds[buff], 28'000) << buff;

    begin([](PlayerRecord& record) {
        grow(record);
        record.playerPropInfo.setPropQuantity_By_PropID(502, 999);
    });
    // Only the first and the fourth row are accepted, and the sum below holds just their two
    // prices. Item 502 is refused because 999 of it are there already.
    play({{"64", {"501"}}, {"64", {"502"}, "07"}, {"64", {"12"}, "17"}, {"65", {"1"}}, {"65", {"17"}, "17"}});
    EXPECT_EQ(crystals(), 5'000 - price::itemOf(501) - price::itemOf(1));
    begin([](PlayerRecord& record) { record.playerResourcesInfo.setdiamondNumber(1); });
    // One crystal is too little for either way of buying.
    play({{"64", {"501"}, "12"}, {"65", {"501"}, "12"}});
}

TEST_F(Answers, TheLimitedShopSellsWhatItShows) {
    begin(grow);
    ASSERT_EQ(play("H1"), "00");
    // A copy, because buying the pack takes it out of the game's own list while the loop still
    // runs over the offers.
    const std::vector<std::string> offers = player.m_arrShop1;
    ASSERT_EQ(offers.size(), 10u);
    for (const std::vector<std::string>* tab : {&player.m_arrShop2, &player.m_arrShop3, &player.m_arrShop4})
        EXPECT_GE(tab->size(), 3u);
    for (const std::string& offer : offers) {
        SCOPED_TRACE(offer);
        // An offer starts with four digits for the id, and the digit after them goes into the
        // price: "05013" would be item 501 with a 3. Crystals and stock are noted before the
        // purchase, to be compared after it.
        const int id = readNumber(offer.substr(0, 4)), before = crystals(), owned = items(id);
        EXPECT_EQ(play("H2", {std::to_string(id)}), "00");
        EXPECT_EQ(before - crystals(), price::offerOf(id, offer[4] - '0'));
        // A pack is not counted as an item of its own, so only the other offers must add exactly
        // one.
        EXPECT_TRUE(itemId::isPack(id) || items(id) == owned + 1);
        EXPECT_EQ(player.m_arrShop1.size(), 9u) << "the pack, which is the first, goes when it is bought";
    }
    EXPECT_EQ(play("H2", {offers[0].substr(0, 4)}), "H2") << "once for each commander";
    EXPECT_EQ(player.m_arrShop1.size(), 9u);
    EXPECT_EQ(play("H2", {"1"}), "H1") << "not offered today";
}

TEST_F(Answers, AnAwardThatBringsNothingCostsNothing) {
    begin([](PlayerRecord& record) {
        grow(record);
        record.playerCommanderInfo.popularityLevel = GamePlayerCommanderInfo::kHighestLevel;
    });
    // The refusal has to come before the payment, or the crystals below would be fewer.
    EXPECT_EQ(play("B3", {"4"}), "29");
    EXPECT_EQ(crystals(), 5'000);
}

TEST_F(Answers, GiftsComeOnce) {
    begin(grow);
    // C4 is refused as long as nothing has been bought; the next test shows it granted after a
    // purchase. The draw of kind 1 is given once, that of kind 2 five times.
    play({{"C4", {}, "D2"}, {"C1", {"1"}}, {"C1", {"1"}, "37"}});
    for (int draw = 0; draw < 5; ++draw) EXPECT_EQ(play("C1", {"2"}), "00");
    play({{"C1", {"2"}, "37"},
          {"C1", {"3"}},
          {"C3", {"FARWATER", "8"}},
          {"C3", {"farwater", "8"}, "D1"},
          {"C3", {"SOMETHING", "8"}, "42"}});
    // Kind 2 was paid five times and kind 3 once. The draw of kind 1 has no price in this sum, and
    // the 100 are what the gifts brought.
    EXPECT_EQ(crystals(), 5'000 - 5 * price::draw(2) - price::draw(3) + 100);
    begin([](PlayerRecord& record) { record.playerResourcesInfo.setdiamondNumber(49); });
    play({{"C1", {"3"}, "12"}});
}

TEST_F(Answers, BoughtCrystalsComeByPush) {
    begin(grow);
    ::Ear ear(server, ann);
    // The ear is there before the order goes out, so that it can hear the push. The order goes
    // through ann and not through play(), since the push reaches the ear and not the game.
    const Player::Reply order = ann.ask("P0", {"1", "1", "8", "000000", "vlmr.8.p03", "1"});
    EXPECT_EQ(order.code, "00") << order.body;
    const std::vector<std::string> told = ear.hear();
    EXPECT_EQ(told[0], "9B");
    // The push only tells that something has changed; the new amounts have to be fetched before
    // they can be compared.
    ann.look();
    EXPECT_EQ(ann.amount(GamePlayerResourcesInfo::Diamonds), 5'000 + 460);
    EXPECT_EQ(ann.record.m_strVipLevel, "2");
    EXPECT_EQ(ann.record.m_strFirstRecharge, "1");
    // Changes nothing on the server, but lets the game catch up with the purchase, without which
    // the comparison in play() would fail.
    begin([](PlayerRecord&) {});
    play({{"C4", {}}, {"C4", {}, "D1"}});
}

TEST_F(Answers, DailyTasksAreDoneWhenTheWorkHasEnded) {
    begin([](PlayerRecord& record) {
        grow(record);
        record.playerTaskInfo.dailyTasks = {5, 6, 20, 21, 30};  // two of them: one building, two buildings
    });
    // The first row finishes the task for crystals and the last one collects it. The two refused
    // rows between them must cost nothing, as the sum below shows.
    play({{"A3", {"1", "1"}},
          {"A3", {"1", "2"}, "25"},
          {"A1", {"17", "0", "00000"}, "26"},
          {"A1", {"17", "1", "00000"}}});
    EXPECT_EQ(crystals(), 5'000 - price::finishTask(1));
    EXPECT_EQ(player.playerTaskInfo.completedToday, 1);
    play({{"A2", {"1"}}, {"A2", {"2"}}, {"A2", {"2"}, "28"}});

    begin([](PlayerRecord& record) {
        // Slots count from 1 and the array from 0, so this is the task of slot 1.
        record.playerTaskInfo.dailyTasks[0] = 5;
        record.playerTaskInfo.dailySlot = 1;
        record.playerTaskInfo.dailyCount = 0;
        record.playerTaskInfo.dailyMaximum = 1;
    });
    // Whole division puts the tasks into groups of five: 5 to 9 and everything from 20 up may be
    // offered, while 12 / 5 = 2 would fail.
    for (int task : player.playerTaskInfo.dailyTasks)
        EXPECT_TRUE(task / 5 == 1 || task / 5 >= 4) << "there is no yard yet: " << task;
    ann.ask("30", {"16", "1", "1"});
    EXPECT_EQ(ann.look().playerTaskInfo.dailyCount, 0);
    // The start of the work left the count at 0; only its end, brought about here, counts for the
    // task.
    ann.ask("31", {"16", "1"});
    EXPECT_EQ(ann.look().playerTaskInfo.dailyCount, 1);
}

// It may have ended while the game still offered to finish it, or other tasks.
TEST_F(Answers, AFinishedDailyTaskIsCollectedFirst) {
    begin([](PlayerRecord& record) {
        grow(record);
        record.playerTaskInfo.dailyTasks = {5, 6, 20, 21, 30};
        record.playerTaskInfo.dailySlot = 1;
        // Count and maximum are equal, so the task is done but not yet collected.
        record.playerTaskInfo.dailyCount = record.playerTaskInfo.dailyMaximum = 1;
    });
    // As long as the finished task waits, neither a new task nor paying for one is accepted. A1
    // collects it and costs nothing, so all 5'000 crystals are still there.
    play({{"A2", {"1"}, "2A"}, {"A2", {"2"}, "2A"}, {"A3", {"2", "0"}, "2A"}, {"A1", {"17", "1", "00000"}}});
    EXPECT_EQ(crystals(), 5'000);
    EXPECT_EQ(player.playerTaskInfo.completedToday, 1);
}

TEST_F(Answers, TheLoginTellsWhatHasEnded) {
    begin(grow);
    EXPECT_EQ(ann.ask("30", {"16", "1", "1"}).code, "00");
    // Reads the first part of the login's reply into a fresh record, so neither ann.record nor the
    // game's player is changed by looking.
    auto login = [&] {
        PlayerRecord record;
        EXPECT_EQ(record.read(splitText(ann.ask("20", {ann.id, "1", "000000"}).body, "&")[0], true), 0);
        return record.m_strMsgBuffer;
    };
    std::string ended;
    // Asks for up to about five seconds. The loop must stop at the first text and keep it, because
    // a login uses the message up: the next one gets an empty text.
    for (int tries = 0; tries < 100 && (ended = login()).empty(); ++tries)
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
    EXPECT_EQ(ended, "516");
    EXPECT_EQ(login(), "");
    EXPECT_EQ(ann.ask("30", {"17", "1", "1"}).code, "00");
    // This time the player ends the work by a request of his own, so there is nothing left to tell
    // at the next login.
    ann.ask("31", {"17", "1"});
    ann.look();
    EXPECT_EQ(login(), "") << "he was there";
}

TEST_F(Answers, EachYardMakesItsOwnShips) {
    begin([](PlayerRecord& record) {
        grow(record);
        // High levels, many ships, full stores and medals leave the choice of yard as the only
        // reason to refuse an order.
        for (int building : {1, 7, 11, 12, 13}) record.playerBuildingInfo.setLevel(building, 60);
        for (int index = 1; index <= 28; ++index) record.playerShipInfo.setShipQuantity(index, 200);
        record.playerResourcesInfo.amounts.fill(2'000'000'000);
        record.playerPropInfo.setPropQuantity_By_PropID(itemId::kMedal, 900'000);
    });
    // Hides the fixture's Case within this test. The first row below has to name the type, since
    // the compiler cannot deduce it from bare braces.
    struct Case {
        const char *line, *ship, *code;
    };
    for (auto [line, ship, code] : {Case{"1", "05", "00"},
                                    {"1", "21", "11"},
                                    {"2", "22", "11"},
                                    {"3", "02", "00"},
                                    {"3", "01", "11"},
                                    {"3", "21", "11"},
                                    {"4", "21", "00"},
                                    {"4", "05", "11"}}) {
        EXPECT_EQ(ann.ask("50", {line, ship, "001", "1"}).code, code) << line << ' ' << ship;
        // Ends the order, so that the line is free when a later row uses it again.
        ann.ask("51", {line, "1"});
    }
    EXPECT_EQ(ann.look().playerResourcesInfo.amounts[0] <= 2'000'000'000, true);
}

TEST_F(Answers, WhatDoesNotReachItsFileIsInTheJournal) {
    begin(grow);
    const auto file = server.folder() / (ann.id + ".player");
    std::filesystem::remove(file);
    // A directory that is not empty now bears the name of the player's file, so the server can
    // neither write to that name nor rename another file over it.
    std::filesystem::create_directories(file / "in the way");
    EXPECT_EQ(ann.ask("64", {"501"}).code, "00");
    // SIGKILL cannot be caught, so the server gets no chance to save anything on its way out.
    server.stop(SIGKILL);
    std::filesystem::remove_all(file);
    server.start();
    // No player file is left at this point. The item and the reduced crystals can only have come
    // back from the journal.
    EXPECT_EQ(ann.look().playerPropInfo.getPropQuantity_By_PropID(501), 1);
    EXPECT_EQ(ann.amount(GamePlayerResourcesInfo::Diamonds), 5'000 - price::itemOf(501));
}

TEST_F(Answers, CheckPointsBringWhatTheBattleShows) {
    begin([](PlayerRecord& record) {
        grow(record);
        record.playerShipInfo.setShipQuantity(16, 900);
        // One character for each of 256 points, counted from 1: the first two are won with one
        // star, the third is open, and the 253 others are locked.
        record.playerCheckPoints.getCheckPointsFromStringNew(
            std::string(2, '1') + '0' + std::string(253, 'A'), 0);
    });
    auto fleetOf = [](int carriers) {
        GamePlayerFleet fleet;
        for (int slot = 1; slot <= fleet.kSlots; ++slot) fleet.setDiverErurQuantity(slot, 16, carriers);
        return fleet.getQenStringFleetInfo();
    };
    // The most ships that one slot may hold; one more is refused below. Experience is noted before
    // the battle, which adds to it.
    const int most = player.playerCommanderInfo.getleadershipNumber();
    const int experience = player.playerCommanderInfo.experience;
    play({{"D2", {fleetOf(most), "4"}, "29"},  // still locked
          {"D2", {fleetOf(most + 1), "3"}, "44"},
          {"D2", {fleetOf(most), "3"}}});
    const GameFightOne& fight = *GameFightOne::sharedGameFightOne();
    EXPECT_EQ(fight.rewardCount, 3) << "an item for each new star";
    EXPECT_EQ(items(itemId::kMedal), 10 + 3);
    EXPECT_EQ(player.playerCommanderInfo.experience - experience, fight.experience);
    EXPECT_EQ(player.playerCheckPoints.getCheckPointStatus(3), '3');
    // Winning the third point has turned the fourth from locked to open.
    EXPECT_EQ(player.playerCheckPoints.getCheckPointStatus(4), '0');
    play({{"D2", {fleetOf(most), "3"}}});
    // The reference still shows the shared fight, now the second one. The point had its three
    // stars before, so no new star brings an item.
    EXPECT_EQ(fight.rewardCount, 0);

    begin([](PlayerRecord& record) { record.playerCommanderInfo.energy = 0; });
    // Without energy a small fleet gets "31", but 200 ships a slot get "38": the fleet is judged
    // before the energy.
    play({{"D2", {fleetOf(1), "3"}, "31"}, {"D2", {fleetOf(200), "3"}, "38"}});
}

// Where a ship's time comes out even, too, a hundred of them take a hundred times that.
TEST_F(SentMessagesTest, AnOrderForShipsTakesAsLongAsItsDialogShows) {
    // A server of its own, started without the fixture's speed, so that the seconds can be
    // compared as they are.
    LocalServer server;
    Player ann{server, "Captain.Ann"};
    for (const int yard : {1, 20, 40}) {
        ann.become(server, [&](PlayerRecord& record) {
            grow(record);
            for (int building : {GamePlayerBuildingInfo::kShipyard, GamePlayerBuildingInfo::kRefitYard})
                record.playerBuildingInfo.setLevel(building, yard);
            record.playerShipInfo.setShipQuantity(1, 100);
            // Empties the ship lines, or the order of the round before would still occupy them.
            record.playerWorkingInfo = {};
        });
        // Copies only the PlayerRecord part, so the game reckons its times from the same record as
        // the server.
        static_cast<PlayerRecord&>(player) = ann.record;
        GamePlayerShipOne ship;
        ship.getOneShipInfobyNumber(1, yard);
        EXPECT_EQ(ann.record.read(ann.ask("50", {"1", "01", "100"}).body, true), 0);
        EXPECT_EQ(ann.record.playerWorkingInfo.shipLines[0][0].seconds, 100 * ship.buildSeconds) << yard;
        if (yard < 20) continue;  // for the next tier
        ship.getOneShipInfobyNumber(5, yard);
        EXPECT_EQ(ann.record.read(ann.ask("50", {"3", "02", "100"}).body, true), 0);
        EXPECT_EQ(ann.record.playerWorkingInfo.shipLines[2][0].seconds, 100 * ship.refitSeconds) << yard;
    }
}
