#include <gtest/gtest.h>
#include <sodium.h>

#include <fstream>
#include <numeric>
#include <random>

#include "engine/base/Text.h"
#include "game/battle/BattleRandomTable.h"
#include "game/battle/GamePKReplay.h"

// The fights have ships of their own, tests/battle/ships.tsv, so that balancing the game breaks none.

namespace {

using enum GamePKShipOne::Class;
using enum GamePKShipOne::Area;

// The ship table with the columns that a fight reads; the others are empty.
class TestShips {
public:
    TestShips() {
        using enum ShipTable::Column;
        static constexpr int read[] = {id,       nameKey,  attack,    life, hit,  evasion,
                                       critical, tenacity, shipClass, icon, skill};
        std::ifstream file(SOURCE_FOLDER "/tests/battle/ships.tsv");
        std::string line;
        std::getline(file, line);  // the columns' names
        while (std::getline(file, line)) {
            const std::size_t row = _cells.size();
            _cells.resize(row + columns);
            const int* column = read;
            for (const std::string& cell : splitText(line, "\t")) {
                _cells[row + *column++] = _texts.size();
                _texts += cell + '\0';
            }
        }
        table = Table(_texts.data(), _cells.data(), _cells.size() / columns, columns);
    }

    Table table{"", nullptr, 0, 0};

private:
    std::string _texts = std::string(1, '\0');
    std::vector<std::uint32_t> _cells;
};

const Table& ships() {
    static const TestShips ships;
    return ships.table;
}

std::string hash(std::string_view text) {
    unsigned char bytes[crypto_hash_sha256_BYTES];
    crypto_hash_sha256(bytes, reinterpret_cast<const unsigned char*>(text.data()), text.size());
    std::string digits;
    for (int byte : bytes) digits += formatText("%02x", byte);
    return digits;
}

using Entries = std::vector<std::string>;

Entries entriesOf(const GamePKReplay& engine) {
    Entries entries;
    for (std::size_t i = 0; i < engine.m_pReplayList.size(); ++i)
        entries.emplace_back(engine.m_pReplayList[i]);
    return entries;
}

constexpr const char* kNone = "-0001000";
constexpr const char* kCarriers = "00021050";  // 50 of them, which outlast the first rounds

// One side: its stacks of eight digits, row and count, and from the end what is not 0.
std::string fighter(std::string text, std::string_view tail = "", std::string_view kindAndLevel = "101") {
    text.insert(0, kindAndLevel);
    while (text.size() < 51) text += kNone;
    return text + std::string(109 - text.size() - tail.size(), '0') + std::string(tail);
}
std::string all(std::string_view stack) {
    std::string stacks;
    for (int i = 0; i < 6; ++i) stacks += stack;
    return stacks;
}

struct BattleTest : testing::Test {
    int fight(const std::string& battle, int side = 1) {
        return engine.doPKWithFightersAndFlag(side, "Ann", "Bo", battle);
    }

    GamePKReplay engine{ships()};
};

}  // namespace

TEST(BattleRandomTable, HoldsTheValuesThatTheServersHold) {
    std::string list;
    for (int value : BattleRandomTable) list += std::to_string(value) + ",";
    list.pop_back();
    EXPECT_EQ(std::accumulate(BattleRandomTable.begin(), BattleRandomTable.end(), 0), 498'874);
    EXPECT_EQ(hash(list), "b059910c2dbf2900229ecbe8d2b3f7bb538e0ed86888bee5bfc0e2bbb64ef0fb");
    EXPECT_EQ(GamePKReplay::getRandomFromStatic(-1), 69) << "the last one";
    EXPECT_EQ(GamePKReplay::getRandomFromStatic(20'001), 83);
}

// Each line: the result for the left side, the number of entries, the beginning of the SHA-256 of the entries
// joined by blanks, and the battle.
TEST_F(BattleTest, FightsEndAsTheyAlwaysDid) {
    std::ifstream file(SOURCE_FOLDER "/tests/battle/fights.txt");
    int fights = 0;
    for (std::string line; std::getline(file, line); ++fights) {
        const std::string battle = line.substr(line.rfind(' ') + 1);
        const int result = fight(battle);
        const Entries entries = entriesOf(engine);
        EXPECT_EQ(formatText("%d %d %s %s", result, entries.size(),
                             hash(joinText(entries, " ")).substr(0, 16), battle),
                  line);
    }
    EXPECT_GE(fights, 50);
}

TEST_F(BattleTest, WritesTheReplay) {
    const struct {
        const char* name;
        std::string left, right;
        int result;
        Entries entries;
    } cases[] = {
        {"a single shot",
         fighter("00000030"),
         fighter("00000002"),
         1,
         {"1-40^1|31|30|0|0|0|0|7", "1-40^1|51|30|0|0|0|0|7|0", "1-40^7|9|0|-189|0|1|0", "FF^1"}},
        {"nobody there", fighter(""), fighter(""), 0, {"FF^0"}},
        {"nobody there to strike and to stun",
         fighter("", "1100"),
         fighter(""),
         0,
         {"1-40^1|24|0|0|0|0|0||10", "1-40^", "1-40^", "1-40^", "FF^0"}},
        {"nobody there to shoot at",
         fighter("00003005"),
         fighter(""),
         1,
         {"1-40^1|1|5|0|0|0|0|1", "1-40^1|21|5|0|0|0|0|1|5", "1-40^", "FF^1"}},
    };
    for (const auto& [name, left, right, result, entries] : cases) {
        EXPECT_EQ(fight("00001" + left + right), result) << name;
        EXPECT_EQ(entriesOf(engine), entries) << name;
    }
}

TEST_F(BattleTest, StacksTakeTurns) {
    const std::string two = std::string(kNone) + kCarriers + kNone + kNone + kCarriers;
    const struct {
        std::string first, left, right;
        int round;
        std::string attackers;
    } cases[] = {
        {"1", fighter(all(kCarriers)), fighter(all(kCarriers)), 1, "1 7 2 8 3 9 4 10 5 11 6 12"},
        {"0", fighter(all(kCarriers)), fighter(all(kCarriers)), 1, "7 1 8 2 9 3 10 4 11 5 12 6"},
        {"1", fighter(two), fighter(all(kCarriers)), 1, "2 7 5 8 9 10 11 12"},
        {"0", fighter(two, "0100"), fighter(all(kCarriers)), 1, "2 5"},  // the right side is stunned ...
        {"0", fighter(two, "0100"), fighter(all(kCarriers)), 2, "7 2 8 5 9 10 11 12"},
        {"1", fighter(two), fighter(two, "1100"), 1, "2 8 5 11"},  // ... and can itself do no such thing
    };
    for (const auto& [first, left, right, round, attackers] : cases) {
        fight("0000" + first + left + right);
        std::string order;
        for (const std::string& entry : entriesOf(engine)) {
            const auto fields = splitText(entry, "|");
            if (fields.size() == 8 && readNumber(entry) == round)
                order += (order.empty() ? "" : " ") + fields[0].substr(fields[0].find('^') + 1);
        }
        EXPECT_EQ(order, attackers);
    }
}

TEST_F(BattleTest, ChoosesTargetsByColumn) {
    const struct {
        int area, slot;
        std::vector<int> living;
        const char* targets;
    } cases[] = {
        {OneTarget, 2, {9}, "9"},
        {OneTarget, 2, {7, 12}, "12"},
        {OneTarget, 4, {7, 8, 9, 10}, "7"},
        {OneTarget, 6, {10, 12}, "12"},
        {OneColumn, 1, {8, 11, 9}, "8;11"},
        {OneColumn, 3, {7, 12}, "12"},
        {OnePerColumn, 3, {10, 11, 12}, "10;11;12"},
        {OnePerColumn, 5, {7, 10, 12}, "7;12"},
        {EveryStack, 5, {7, 9, 12}, "7;9;12"},
        {EveryStack, 5, {}, "1"},
    };
    for (const auto& [area, slot, living, targets] : cases) {
        engine.m_LeftShips[slot - 1].m_iAtkArea = area;
        engine.m_RightShips.fill({});
        for (int target : living) engine.m_RightShips[target - 7].m_iShipNum = 1;
        EXPECT_EQ(engine.getAtkArea(slot - 1, 1), targets) << area << " from " << slot;
    }
}

TEST_F(BattleTest, StacksLoseShips) {
    const struct {
        int ships, front, damage, shipsLeft, frontLeft;
    } cases[] = {
        {3, 100, 150, 2, 50},
        {3, 100, 250, 1, 50},
        {3, 100, 300, 0, 0},
        {3, 20, 220, 0, 0},
        // A front ship with nothing left still counts.
        {3, 100, 200, 2, 0},
        {3, 100, 100, 3, 0},
        {3, 20, 20, 3, 0},
        {3, 100, 0, 4, 0},
    };
    for (const auto& [ships, front, damage, shipsLeft, frontLeft] : cases) {
        engine.m_LeftShips[0] = {.m_iShipClass = Carrier, .m_iShipNum = 1, .m_iAtk = damage, .m_iCrit = -100};
        GamePKShipOne& target = engine.m_RightShips[4];
        target = {.m_iShipClass = Battleship, .m_iShipNum = ships, .m_iHP = 100, .m_iFrontHP = front};
        engine.fightDef(0, 4, 1);
        EXPECT_EQ(std::pair(target.m_iShipNum, target.m_iFrontHP), std::pair(shipsLeft, 1LL * frontLeft))
            << ships << " ships take " << damage;
    }
}

// The draws from place 0 on: 57, 83, 80, 99, 26, 16, 36, 22.
TEST_F(BattleTest, ChanceDecidesAHit) {
    const GamePKShipOne ten = {.m_iShipClass = Carrier, .m_iShipNum = 1, .m_iAtk = 10, .m_iRate = 7};
    const GamePKShipOne crowd = {.m_iShipClass = Battleship, .m_iShipNum = 9, .m_iHP = 100, .m_iFrontHP = 50};
    auto with = [](GamePKShipOne ship, int GamePKShipOne::*value, int number) {
        ship.*value = number;
        return ship;
    };
    const struct {
        const char* name;
        GamePKShipOne attacker, target;
        int place, draws;
        const char* hit;
    } cases[] = {
        {"evades", ten, with(crowd, &GamePKShipOne::m_iMiss, 64), 0, 1, "11|8|9|0|2|0|0,"},
        {"just not", ten, with(crowd, &GamePKShipOne::m_iMiss, 63), 0, 2, "11|8|9|-10|0|0|0,"},
        {"critical", with(ten, &GamePKShipOne::m_iCrit, 83), crowd, 0, 2, "11|8|9|-20|1|0|0,"},
        {"just not", with(ten, &GamePKShipOne::m_iCrit, 82), crowd, 0, 2, "11|8|9|-10|0|0|0,"},
        {"slips away", ten, with(crowd, &GamePKShipOne::m_iShipID, 10017), 4, 2, "11|8|9|0|2|0|0,"},
        {"stays", ten, with(crowd, &GamePKShipOne::m_iShipID, 10017), 5, 3, "11|8|9|-10|0|0|0,"},
        {"strikes twice as hard", with(ten, &GamePKShipOne::m_iShipID, 10037), crowd, 3, 3,
         "11|8|9|-20|0|0|0,"},
        {"does not", with(ten, &GamePKShipOne::m_iShipID, 10037), crowd, 4, 3, "11|8|9|-10|0|0|0,"},
        {"bears half", ten, with(crowd, &GamePKShipOne::m_iShipID, 10007), 4, 3, "11|8|9|-5|0|0|0,"},
        {"bears all", ten, with(crowd, &GamePKShipOne::m_iShipID, 10007), 0, 3, "11|8|9|-10|0|0|0,"},
    };
    for (const auto& [name, attacker, target, place, draws, hit] : cases) {
        engine.m_LeftShips[0] = attacker;
        engine.m_RightShips[4] = target;
        engine.m_strHitList.clear();
        engine.iRandomIndex = place;
        engine.fightDef(0, 4, 1);
        EXPECT_EQ(engine.m_strHitList, hit) << name;
        EXPECT_EQ(engine.iRandomIndex, place + draws) << name;
    }
}

TEST_F(BattleTest, TheOpeningStrikeTakesATenth) {
    engine.m_LeftValue.m_bFirstStrike = true;
    engine.m_RightShips = {{{.m_iShipNum = 10, .m_iHP = 100, .m_iFrontHP = 100},
                            {.m_iShipNum = 10, .m_iHP = 100, .m_iFrontHP = 50},
                            {.m_iShipNum = 7}}};  // without hit points
    engine.fightWithFighterInfo(1);
    const Entries opening = {"1-40^1|24|0|0|0|0|0|7;8;9|10",
                             "1-40^7|8|10|-100|0|0|0,8|8|9|-95|0|0|0,9|8|7|0|0|0|0"};
    Entries entries = entriesOf(engine);
    entries.resize(2);
    EXPECT_EQ(entries, opening);
    EXPECT_EQ(engine.m_RightShips[0].m_iFrontHP, 0);
    EXPECT_EQ(engine.m_RightShips[1].m_iFrontHP, 55);

    engine.m_LeftShips[0] = {.m_iShipNum = 1, .m_iAtk = 0};
    engine.fightDef(0, 2, 1);
    EXPECT_EQ(engine.m_RightShips[2].m_iShipNum, 0) << "any hit destroys ships without hit points";
}

TEST_F(BattleTest, ReadsASide) {
    // Row 0 without ships, none, a row beyond the table, and a ship whose picture nobody knows.
    const std::string stacks = std::string("00000000") + kNone + "00099005" + "00028003";
    using Ship = FighterInfo::Ship;
    const std::array<Ship, 6> shown = {Ship{1, 0}, {0, 0}, {0, 0}, {1, 3}, {0, 0}, {0, 0}};

    engine.getFighterInfoByFighterStr(fighter(stacks, "0057", "107"), 1);
    EXPECT_EQ(engine.m_pLeftInfo.level, 7);
    EXPECT_EQ(engine.m_pLeftInfo.shipdata, shown);
    EXPECT_EQ(engine.m_LeftValue.m_iSkillAtk, 5) << "a skill counts without a ship";
    EXPECT_EQ(engine.m_LeftShips[2].m_iShipNum, 0);

    const FighterInfo& info = engine.m_pLeftInfo;
    EXPECT_EQ((std::array{info.bufAtk, info.bufRate, info.bufMiss}), (std::array{true, false, true}));
    EXPECT_EQ((std::array{info.bufDef, info.bufCrti, info.bufTenacity}), (std::array{true, true, true}));

    // Battleships with 5 percent more life; an attack bonus of 10 and 1 percent more life for the side.
    std::string second = fighter(stacks, "", "210").replace(51, 3, "005").replace(99, 6, "010001");
    engine.getFighterInfoByFighterStr(second, 2);
    EXPECT_EQ(engine.m_RightValue.m_iBufAtk, 10);
    EXPECT_EQ(engine.m_RightShips[0].m_iHP, 31) << "30 * 1.06, cut";

    engine.getFighterInfoByFighterStr(fighter(stacks, "1177", "910"), 2);
    EXPECT_EQ(engine.m_RightShips[0].m_iHP, 66);
    EXPECT_EQ(engine.m_RightShips[0].m_iAtk, 13);
    EXPECT_EQ(engine.m_RightShips[0].m_iTenacity, 15);
}

TEST_F(BattleTest, AnswersForTheSideThatAsks) {
    const std::string won = "00001" + fighter("00000030") + fighter("00000002");
    const std::string draw = "00001" + fighter("") + fighter("");
    const struct {
        std::string battle;
        int side, result;
        const char* last;
    } cases[] = {{won, 1, 1, "FF^1"},  {won, 2, 2, "FF^2"},  {won + "x", 1, 1, "FF^1"},
                 {draw, 2, 0, "FF^0"}, {"99", 1, 0, "FF^1"}, {won.substr(1), 1, -1, "FF^1"}};
    for (const auto& [battle, side, result, last] : cases) {
        EXPECT_EQ(fight(battle, side), result) << battle;
        EXPECT_EQ(entriesOf(engine).back(), last) << battle;
        EXPECT_EQ(engine.m_pRightInfo.nickName, result < 0 ? "" : "Bo");
    }
    EXPECT_EQ(engine.m_pLeftInfo.shipdata[5], (FighterInfo::Ship{1, 0}))
        << "a refused text shows empty slots";
}

TEST(Battle, FightsWithTheShipsOfTheGame) {
    const std::string battle = "00001" + fighter("000000300000003000000020000050100000000000000000") +
                               fighter("00000002", "", "001");
    EXPECT_EQ(GamePKReplay::sharedGamePKReplay()->doPKWithFightersAndFlag(1, "", "", battle), 1);
}

TEST_F(BattleTest, BearsAnyText) {
    std::mt19937 random(5);
    std::ifstream file(SOURCE_FOLDER "/tests/battle/fights.txt");
    for (std::string line; std::getline(file, line);) {
        std::string battle = line.substr(line.rfind(' ') + 1);
        for (int changes = 0; changes < 200; ++changes) {
            battle[random() % battle.size()] = "0123456789- +x\xff"[random() % 15];
            const int result = fight(battle);
            ASSERT_EQ(entriesOf(engine).back(), formatText("FF^%d", result)) << battle;
        }
    }
}
