/*
 * Turns a battle text into the state a fight needs and closes the replay with its result.
 * doPKWithFightersAndFlag takes one of three ways: a text that is too short gets a stub replay,
 * "99" the fixed script, anything else a computed fight. For the last, each side's text is cut
 * strictly from left to right, its bonuses are worked into the stacks, and the members filled that
 * way are what fightWithFighterInfo starts from.
 */
#include "game/battle/GamePKReplay.h"

#include <algorithm>

#include "game/core/HelperX.h"
#include "game/core/RecordCutter.h"
#include "game/tables/Levels.h"

// The way into a fight and out of it; the fight itself is in GamePKFight.cpp.

namespace {

using enum GamePKShipOne::Class;
using enum GamePKShipOne::Area;

// 4 digits for the first draw, 1 for who begins and twice 109 for the sides: 4 + 1 + 218 = 223.
constexpr std::size_t kBattleStringLength = 223;
// Kind, level, 6 slots of 5 + 3 digits and the bonuses: 1 + 2 + 48 + 58 = 109. It has to change
// together with what readBonus cuts.
constexpr std::size_t kFighterStringLength = 109;

// The introduction shows a battle that no fleets could fight.
constexpr std::string_view TutorialBattleScript[] = {
    "1-40^1|31|30|0|0|0|0|7",
    "1-40^1|21|30|0|0|0|0|7|0",
    "1-40^7|5|2|-300|0|0|0",
    "1-40^7|4|2|0|0|0|0|1;2;3;4;5;6",
    "1-40^7|24|100|0|0|0|0|1;2;3;4;5;6|4",
    "1-40^1|8|10|-260|0|0|0,2|8|5|-312|0|0|0,3|8|9|-312|0|0|0,4|8|1|0|2|0|0,5|12|0|-260|0|1|0,"
    "6|12|0|-520|1|1|0",
    "1-40^2|3|5|0|0|0|0|8;11",
    "1-40^2|23|5|0|0|0|0|8;11|8",
    "1-40^8|7|2|-200|0|0|0,11|7|10|-200|0|0|0",
    "1-40^8|1|4|0|0|0|0|1;2;3",
    "1-40^8|21|4|0|0|0|0|1;2;3|0",
    "1-40^1|9|0|-500|0|1|0,2|9|1|-500|0|1|0,3|9|1|-500|0|1|0",
    "FF^1"};

// What a side gives to its ships; all in percent.
struct Bonus {
    struct Class {
        int life = 0;
        int attack = 0;
        int doubleAttack = 0;
    };
    std::array<Class, 5> classes;  // by ship class
    int rate = 0;
    int miss = 0;
    int crit = 0;
    int tenacity = 0;
};

// Kinds 1 and 2 bring everything themselves: the rest of their FighterString.
Bonus readBonus(RecordCutter& cut, GamePKValue& side, FighterInfo& info) {
    Bonus bonus;
    for (int shipClass : {Battleship, Submarine, Cruiser, Carrier}) {
        bonus.classes[shipClass].life = cut.digits(3);
        bonus.classes[shipClass].attack = cut.digits(3);
    }
    bonus.rate = cut.digits(3);
    bonus.miss = cut.digits(3);
    bonus.crit = cut.digits(3);
    bonus.tenacity = cut.digits(3);
    // These follow tenacity in the text; merging this loop with the first would shift every later
    // field.
    for (int shipClass : {Battleship, Submarine, Cruiser, Carrier})
        bonus.classes[shipClass].doubleAttack = cut.digits(3);
    // Cut for kind 1 too, though only kind 2 uses them, so that the flags behind them are found.
    int sideAttack = cut.digits(3);
    int sideLife = cut.digits(3);
    side.m_bFirstStrike = cut.view(1) == "1";
    side.m_bStun = cut.view(1) == "1";

    // Each digit packs three flags worth 1, 2 and 4: a 5 sets bufAtk and bufMiss but not bufRate,
    // since 5 % 4 is 1.
    int buffs = cut.digits(1);
    info.bufAtk = buffs % 2 != 0;
    info.bufRate = buffs % 4 >= 2;
    info.bufMiss = buffs >= 4;
    buffs = cut.digits(1);
    info.bufDef = buffs % 2 != 0;
    info.bufCrti = buffs % 4 >= 2;
    info.bufTenacity = buffs >= 4;
    side.m_iBufAtk = info.bufAtk * kBattleBoost;
    side.m_iBufRate = info.bufRate * kBattleBoost;
    side.m_iBufMiss = info.bufMiss * kBattleBoost;
    side.m_iBufDef = info.bufDef * kBattleBoost;
    side.m_iBufCrti = info.bufCrti * kBattleBoost;
    side.m_iBufTenacity = info.bufTenacity * kBattleBoost;

    if (side.m_iKind == 2) {
        // Has to come after the boost was assigned above, which would overwrite it.
        side.m_iBufAtk += sideAttack;
        for (int shipClass : {Battleship, Submarine, Cruiser, Carrier})
            bonus.classes[shipClass].life += sideLife;
    }
    return bonus;
}

Bonus bonusOfLevel(int level) {
    Bonus bonus;
    // Level 10 gives 10 * 6 + 60 = 120 percent for life and attack and 10 for the other four;
    // doubleAttack stays 0.
    for (int shipClass : {Battleship, Submarine, Cruiser, Carrier})
        bonus.classes[shipClass] = {.life = level * 6 + 60, .attack = level * 6 + 60};
    bonus.rate = bonus.miss = bonus.crit = bonus.tenacity = level;
    return bonus;
}

// The first tier of battleships and of cruisers fires at one stack only.
int attackArea(int shipClass, std::string_view nameKey) {
    switch (shipClass) {
        case Battleship:
            return nameKey == "sample_ship_name_a1" ? OneTarget : OnePerColumn;
        case Cruiser:
            return nameKey == "sample_ship_name_c1" ? OneTarget : OneColumn;
        case Carrier:
            return EveryStack;
        default:
            return OneTarget;
    }
}

// The best skill of each kind counts once for the whole side: 1001 to 1007 attack, 1011 to 1017 critical
// hits, 1021 to 1027 defence, 1031 to 1037 defence against carriers.
void getShipSkill(GamePKValue& side, int skill) {
    int* const values[] = {&side.m_iSkillAtk, &side.m_iSkillCrit, &side.m_iSkillDef,
                           &side.m_iSkillAntiCarrier};
    int tier = skill % 10;
    // Keeps the index below within 0 to 3 and drops the endings 8 and 9. An ending of 0, as in
    // 1010, passes but yields 0 and changes nothing.
    if (skill <= 1000 || skill >= 1040 || tier > 7) return;
    int& value = *values[(skill - 1000) / 10];
    // 1013 gives 5 * 3 = 15 in m_iSkillCrit; tiers 6 and 7 count as 5, so 25 is the most. Taking
    // the larger value makes the order of the ships irrelevant.
    value = std::max(value, 5 * std::min(tier, 5));
}

GamePKShipOne readShip(const Table& ships, int row, int count, const GamePKValue& side, const Bonus& bonus) {
    // By the attacker's class and the target's.
    static constexpr std::array<int, 5> ClassAdvantageTable[] = {
        {}, {0, 0, 0, 0, 25}, {0, 25, 0, -20, 0}, {0, -20, 25, 0, 0}, {0, 0, -20, 25, 0}};
    auto number = [&](ShipTable::Column column) { return ships.number(row, column); };
    // Whole numbers, the fraction dropped: 155 raised by 10 percent is 17050 / 100 = 170.
    auto raised = [](long long value, int percent) { return value * (100 + percent) / 100; };

    GamePKShipOne ship;
    ship.m_iShipID = number(ShipTable::id);
    const int shipClass = number(ShipTable::shipClass);
    // Anything outside 1 to 4 becomes 0, which keeps the look-ups by class below within their
    // arrays; place 0 holds neither advantage nor bonus.
    ship.m_iShipClass = shipClass >= Battleship && shipClass <= Carrier ? shipClass : 0;
    ship.m_iShipNum = count;
    ship.m_iAtkArea = attackArea(ship.m_iShipClass, ships.text(row, ShipTable::nameKey));
    ship.m_iClassAdv = ClassAdvantageTable[ship.m_iShipClass];

    const Bonus::Class& own = bonus.classes[ship.m_iShipClass];
    ship.m_iAtk = raised(number(ShipTable::attack), own.attack);
    ship.m_iCol18 = number(ShipTable::secondValue);
    ship.m_iHP = raised(number(ShipTable::life), own.life);
    ship.m_iFrontHP = ship.m_iHP;
    // The side's boosts must be known by now, so readBonus has to run before the first ship is
    // read.
    ship.m_iRate = number(ShipTable::hit) + bonus.rate + side.m_iBufRate;
    ship.m_iMiss = number(ShipTable::evasion) + bonus.miss + side.m_iBufMiss;
    ship.m_iCrit = number(ShipTable::critical) + bonus.crit + side.m_iBufCrti;
    ship.m_iTenacity = number(ShipTable::tenacity) + bonus.tenacity + side.m_iBufTenacity;
    ship.m_iDoubleAtk = own.doubleAttack;
    return ship;
}

}  // namespace

int GamePKReplay::doPKWithFightersAndFlag(int side, std::string_view leftName, std::string_view rightName,
                                          std::string_view battle) {
    m_pLeftInfo = {};
    m_pRightInfo = {};
    m_pReplayList.clear();
    // Tested apart from the length, because "99" is far shorter than a battle text.
    const bool tutorial = battle == "99";
    if (!tutorial && battle.size() < kBattleStringLength) {
        // Icon 1 with no ships in each slot and a lone closing entry give the show something to
        // read.
        m_pLeftInfo.shipdata.fill({1, 0});
        m_pRightInfo.shipdata.fill({1, 0});
        m_pReplayList.add("FF^1");
        return -1;
    }
    m_pLeftInfo.nickName = leftName;
    m_pRightInfo.nickName = rightName;
    if (tutorial) {
        playTutorialBattle();
        return 0;
    }

    RecordCutter cut(battle);
    iRandomIndex = cut.digits(4);
    int first = cut.digits(1);
    std::string_view left = cut.view(kFighterStringLength);
    std::string_view right = cut.view(kFighterStringLength);
    int winner = readNumber(doPKWithFighterStringAndFlag(left, right, first));
    HelperX::gameCCLog("winFlag = [%s]", winFlag);

    // From the winner's number to the view of the asking side: for side 2, winner 1 gives 2 and
    // winner 2 gives 1.
    int result = winner == 0 ? 0 : winner == side ? 1 : 2;
    m_pReplayList.add(ReplayText("FF^", result));
    return result;
}

std::string GamePKReplay::doPKWithFighterStringAndFlag(std::string_view left, std::string_view right,
                                                       int first) {
    // Reading skips empty slots and only ever raises skills, so without this the previous fight
    // would leak in. iRandomIndex and m_pReplayList are not reset here; that is up to the caller.
    m_LeftValue.CleanPKValue();
    m_RightValue.CleanPKValue();
    for (GamePKShipOne& ship : m_LeftShips) ship.CleanPKShipOne();
    for (GamePKShipOne& ship : m_RightShips) ship.CleanPKShipOne();
    getFighterInfoByFighterStr(left, 1);
    getFighterInfoByFighterStr(right, 2);
    fightWithFighterInfo(first);
    HelperX::gameCCLog("winFlag1[%s]", winFlag);
    return winFlag;
}

void GamePKReplay::getFighterInfoByFighterStr(std::string_view fighter, int side) {
    GamePKValue& value = valueOf(side);
    FighterInfo& info = side == 1 ? m_pLeftInfo : m_pRightInfo;
    struct {
        int row, count;
    } slots[6];

    // Drops what the last fight left but keeps the name, which the caller has already set and the
    // text does not hold.
    info = {.nickName = info.nickName};
    RecordCutter cut(fighter);
    value.m_iKind = cut.digits(1);
    info.level = cut.digits(2);
    // Kept aside first, because the bonuses that readShip needs come after the slots in the text.
    for (auto& slot : slots) {
        slot.row = cut.digits(5);
        slot.count = cut.digits(3);
    }
    Bonus bonus;
    if (value.m_iKind == 1 || value.m_iKind == 2) bonus = readBonus(cut, value, info);
    if (value.m_iKind == 9) bonus = bonusOfLevel(info.level);

    for (int i = 0; i < 6; ++i) {
        auto [row, count] = slots[i];
        // A row outside the table leaves the slot empty, with no ships and icon 0.
        if (row < 0 || row >= _shipTable.rows()) continue;
        shipsOf(side)[i] = readShip(_shipTable, row, count, value, bonus);
        getShipSkill(value, _shipTable.number(row, ShipTable::skill));
        info.shipdata[i] = {getShipIconType(_shipTable.text(row, ShipTable::icon)), count};
    }
}

int GamePKReplay::getShipIconType(std::string_view picture) {
    static constexpr std::string_view pictures[] = {
        "ship_icon_zhan_lie_jian_1.png", "ship_icon_zhan_lie_jian_2.png", "ship_icon_zhan_lie_jian_3.png",
        "ship_icon_zhan_lie_jian_4.png", "ship_icon_zhan_lie_jian_5.png", "ship_icon_qian_ting_1.png",
        "ship_icon_qian_ting_2.png",     "ship_icon_qian_ting_3.png",     "ship_icon_qian_ting_4.png",
        "ship_icon_qian_ting_5.png",     "ship_icon_xun_yang_jian_1.png", "ship_icon_xun_yang_jian_2.png",
        "ship_icon_xun_yang_jian_3.png", "ship_icon_xun_yang_jian_4.png", "ship_icon_xun_yang_jian_5.png",
        "ship_icon_hang_mu_1.png",       "ship_icon_hang_mu_2.png",       "ship_icon_hang_mu_3.png",
        "ship_icon_hang_mu_4.png",       "ship_icon_hang_mu_5.png",       "ship_icon_zhan_lie_jian_6.png",
        "ship_icon_zhan_lie_jian_7.png", "ship_icon_qian_ting_6.png",     "ship_icon_qian_ting_7.png",
        "ship_icon_xun_yang_jian_6.png", "ship_icon_xun_yang_jian_7.png", "ship_icon_hang_mu_6.png",
        "ship_icon_hang_mu_7.png"};
    // The icon is the place in the list plus one: "ship_icon_zhan_lie_jian_6.png" at place 20 is
    // 21. Reordering the list would renumber the icons; an unknown picture gets 1.
    const auto* found = std::find(std::begin(pictures), std::end(pictures), picture);
    return found == std::end(pictures) ? 1 : static_cast<int>(found - pictures) + 1;
}

void GamePKReplay::playTutorialBattle() {
    m_pLeftInfo.shipdata = {{{1, 30}, {12, 10}, {11, 20}, {6, 1}, {1, 30}, {16, 10}}};
    m_pRightInfo.level = 15;
    m_pRightInfo.shipdata = {{{20, 2}, {5, 2}, {15, 5}, {19, 10}, {4, 10}, {14, 10}}};
    // The script ends with its own "FF^1", so the caller adds no result: the show sees a win
    // although the caller returns 0.
    for (std::string_view entry : TutorialBattleScript) m_pReplayList.add(entry);
}
