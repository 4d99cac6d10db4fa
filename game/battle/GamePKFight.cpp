/*
 * Plays a whole fight at once and writes it down as a replay. winnerOfFight() runs the left side's
 * opening and then the rounds, in which the sides take turns stack by stack; attack() fires one to
 * three volleys, and fightDef() settles each hit. A volley first records its shot, then gathers
 * its hits in m_strHitList and adds them to m_pReplayList as one entry. m_bFightOver carries the
 * end of the fight from the hits back up to the rounds.
 */
#include <algorithm>

#include "engine/base/Text.h"
#include "game/battle/BattleRandomTable.h"
#include "game/battle/GamePKReplay.h"
#include "game/core/HelperX.h"

// The fight: rounds, targets and damage. Every draw has its place in the order; one more or one less anywhere
// changes all that follows.

namespace {

using enum GamePKShipOne::Class;
using enum GamePKShipOne::Area;

constexpr int kRounds = 40;

// Ships that know a trick.
constexpr int kHardBattleship = 10007, kElusiveSubmarine = 10017, kQuickCruiser = 10027,
              kFierceCarrier = 10037;

// What the opening writes in place of the code of a hit.
constexpr int kFirstStrike = 8, kStun = 17, kStunEnds = 18;

// Side 1 has slots 1 to 6, side 2 has 7 to 12: index 2 on side 2 is slot 9.
int slotOf(int index, int side) { return side == 1 ? index + 1 : index + 7; }

// What a shot looks like, by the side or the column of the first stack that it hits.
int shotEffect(int kind, std::string_view targets) {
    const int first = readNumber(targets);
    const bool left = first <= 6;
    switch (kind) {
        case Battleship:
        case Submarine:
            return left ? 5 : 11;
        case Cruiser:
            // Columns repeat every three slots: slot 5 gives 1 + 1 = 2, slot 12 gives 2 + 7 = 9.
            return (first - 1) % 3 + (left ? 1 : 7);
        case Carrier:
            return left ? 4 : 10;
        default:
            return 0;
    }
}

}  // namespace

void GamePKShipOne::setHitPoints(long long total) {
    // Bonuses below -100 percent make damage that adds ships; this keeps their number in bounds.
    constexpr long long kMostShips = 100'000;
    // With 100 points a ship, 250 make 3 ships, the front one with 50; an exact 200 make 3 with 0
    // in front. Callers check that m_iHP is above zero before this division.
    m_iShipNum = static_cast<int>(std::min(total / m_iHP + 1, kMostShips));
    m_iFrontHP = total % m_iHP;
}

// Indexes of the stacks that an attack hits, in this order.
struct GamePKReplay::Targets {
    // No bounds check is needed: targetsOf() adds a stack at most once, and a side has six.
    void add(int index) { indexes[count++] = index; }
    const int* begin() const { return indexes; }
    const int* end() const { return indexes + count; }

    int indexes[6];
    int count = 0;
};

int GamePKReplay::getRandomFromStatic(int index) {
    constexpr int size = BattleRandomTable.size();
    // The second modulo brings negative indexes into range: -1 reads entry 9999, and 10000 starts
    // over at 0.
    return BattleRandomTable[(index % size + size) % size];
}

void GamePKReplay::fightWithFighterInfo(int first) {
    m_bFightOver = false;
    winFlag = std::to_string(winnerOfFight(first == 1 ? 1 : 2));
    HelperX::gameCCLog("winFlag2[%s]", winFlag);
}

int GamePKReplay::winnerOfFight(int first) {
    if (m_LeftValue.m_bFirstStrike) strikeFirst();
    if (m_LeftValue.m_bStun) markRightSide(kStun);
    for (int round = 1; round <= kRounds; ++round) {
        if (round == 2 && m_LeftValue.m_bStun) markRightSide(kStunEnds);
        // Each side goes through its stacks with its own cursor, from the start in every round.
        int nextLeft = 0, nextRight = 0;
        // Six steps suffice for six stacks; a side with fewer living ones passes. 3 - first is the
        // other side, so the one that begins does so in every round.
        for (int step = 0; step < 6; ++step)
            for (int side : {first, 3 - first})
                if (takeTurn(round, side, side == 1 ? nextLeft : nextRight)) return side;
    }
    // Both sides still stand after the last round: nobody wins.
    return 0;
}

void GamePKReplay::strikeFirst() {
    std::string targets;
    m_strHitList = "1-40^";
    for (int i = 0; i < 6; ++i) {
        GamePKShipOne& ship = m_RightShips[i];
        if (!ship.living()) continue;
        long long damage = 0;
        if (ship.m_iHP > 0) {
            // Rounded down, 95 points lose 9. At least nine tenths remain, so the opening sinks no
            // stack and the end of the fight need not be checked.
            damage = ship.hitPoints() / 10;
            ship.setHitPoints(ship.hitPoints() - damage);
        }
        targets += getOneAtkArea(i, 1);
        addHit({slotOf(i, 2), kFirstStrike, ship.m_iShipNum, -damage});
    }
    // The last semicolon goes; a right side without living stacks has none.
    if (!targets.empty()) targets.pop_back();
    m_pReplayList.add(ReplayText("1-40^1|24|", m_LeftShips[0].m_iShipNum, "|0|0|0|0|", targets, "|10"));
    addReplayArtFromStr(m_strHitList);
}

void GamePKReplay::markRightSide(int code) {
    m_strHitList = "1-40^";
    for (int i = 0; i < 6; ++i)
        if (m_RightShips[i].living()) addHit({slotOf(i, 2), code, m_RightShips[i].m_iShipNum});
    addReplayArtFromStr(m_strHitList);
}

// The side's next stack that still has ships attacks. True when that wins the fight.
bool GamePKReplay::takeTurn(int round, int side, int& next) {
    // The stunned side loses its first round before its cursor moves and before anything is drawn.
    if (round == 1 && side == 2 && m_LeftValue.m_bStun) return false;
    while (next < 6 && !shipsOf(side)[next].living()) ++next;
    // The cursor steps past the stack before the attack, so that it has one turn in a round.
    return next < 6 && attack(round, next++, side);
}

bool GamePKReplay::attack(int round, int index, int side) {
    const GamePKShipOne& ship = shipsOf(side)[index];
    const int slot = slotOf(index, side);
    auto fire = [&](bool again) {
        // Listed before the hits, which change who is alive. fightAtk() works out the targets
        // again and finds the same ones, since nothing has changed in between.
        const std::string targets = getAtkArea(index, side);
        auto write = [&](int kind) {
            addReplayArtOne(round, slot, kind, ship.m_iShipNum, ship.m_iAtkArea, targets);
        };
        if (again) write(ship.m_iShipClass + 12);
        write(ship.m_iShipClass);
        m_strHitList = ReplayText(round, "-40^");
        fightAtk(index, side);
        addReplayArtFromStr(m_strHitList);
        return m_bFightOver;
    };
    if (fire(false)) return true;
    // Draws run from 1 to 100, so 30 succeeds on 1 to 30, and zero or less fails. The number is
    // drawn even then; the further draw below is made for the quick cruiser alone.
    if (ship.m_iDoubleAtk >= getRandomByIndex() && fire(true)) return true;
    return ship.m_iShipID == kQuickCruiser && getRandomByIndex() <= 20 && fire(true);
}

GamePKReplay::Targets GamePKReplay::targetsOf(int index, int side) const {
    const auto& enemies = shipsOf(3 - side);
    const int area = shipsOf(side)[index].m_iAtkArea;
    Targets targets;
    if (area == EveryStack) {
        for (int i = 0; i < 6; ++i)
            if (enemies[i].living()) targets.add(i);
        return targets;
    }
    // Column by column, the attacker's own first; the back row is behind the front row.
    for (int step = 0; step < 3; ++step) {
        // An attacker with index 4 stands in column 1 and tries columns 1, 2, 0.
        const int column = area == OnePerColumn ? step : (index + step) % 3;
        const bool front = enemies[column].living();
        if (front) targets.add(column);
        // A living front stack shields the one behind it, except from an attack on a whole column.
        if (enemies[column + 3].living() && (!front || area == OneColumn)) targets.add(column + 3);
        if (targets.count > 0 && area != OnePerColumn) break;
    }
    return targets;
}

// The side is the attacker's and the index the target's: index 0 with side 1 gives "7;".
std::string_view GamePKReplay::getOneAtkArea(int index, int side) {
    static constexpr std::string_view slots[] = {"1;", "2;", "3;", "4;",  "5;",  "6;",
                                                 "7;", "8;", "9;", "10;", "11;", "12;"};
    return slots[slotOf(index, 3 - side) - 1];
}

std::string GamePKReplay::getAtkArea(int index, int side) const {
    std::string list;
    for (int target : targetsOf(index, side)) list += getOneAtkArea(target, side);
    // Without a target the list still holds a number for shotEffect() to read.
    if (list.empty()) return "1";
    list.pop_back();
    return list;
}

void GamePKReplay::fightAtk(int index, int side) {
    // Fixed before the first hit: a front stack that sinks does not expose the one behind it to
    // the same volley.
    const Targets targets = targetsOf(index, side);
    // Nobody left to hit counts as won.
    m_bFightOver = targets.count == 0;
    for (int target : targets) fightDef(index, target, side);
}

void GamePKReplay::fightDef(int index, int target, int side) {
    const GamePKShipOne& attacker = shipsOf(side)[index];
    const GamePKValue& attackers = valueOf(side);
    const GamePKValue& defenders = valueOf(3 - side);
    GamePKShipOne& ship = shipsOf(3 - side)[target];
    const int slot = slotOf(target, 3 - side);

    // The second draw is made if the first did not let the ship escape and it is the elusive
    // submarine. A miss returns before the draws below and is written with 2 in the place of the
    // critical flag.
    if (ship.m_iMiss - attacker.m_iRate >= getRandomByIndex() ||
        (ship.m_iShipID == kElusiveSubmarine && getRandomByIndex() <= 20))
        return addHit({slot, attacker.m_iShipClass + 4, ship.m_iShipNum, 0, 2}, attacker.m_iAtkArea);

    long long damage = attacker.m_iShipNum * attacker.m_iAtk;
    const int chance = attacker.m_iCrit - ship.m_iTenacity + attackers.m_iSkillCrit;
    const bool critical = chance >= getRandomByIndex();
    if (critical) damage *= 2;
    // Each step rounds down, so the order counts: 5 at 150 percent twice gives 7 and then 10, not
    // 11.
    damage = damage * (100 + attacker.m_iClassAdv[ship.m_iShipClass]) / 100;
    // Bonuses add up instead of multiplying: 100 + 20 - 30 + 10 - 0 is 100.
    int percent =
        100 + attackers.m_iBufAtk - defenders.m_iBufDef + attackers.m_iSkillAtk - defenders.m_iSkillDef;
    if (attacker.m_iShipClass == Carrier) percent -= defenders.m_iSkillAntiCarrier;
    damage = damage * percent / 100;
    // The ship is compared before the number is drawn; swapped, every ship would use up a draw.
    if (attacker.m_iShipID == kFierceCarrier && getRandomByIndex() <= 20) damage *= 2;
    if (ship.m_iShipID == kHardBattleship && getRandomByIndex() <= 40) damage /= 2;

    const long long left = ship.hitPoints() - damage;
    // A stack without hit points per ship sinks at any hit that it does not dodge, which also
    // spares setHitPoints() a division by zero.
    if (left > 0 && ship.m_iHP > 0) {
        ship.setHitPoints(left);
        addHit({slot, attacker.m_iShipClass + 4, ship.m_iShipNum, -damage, critical}, attacker.m_iAtkArea);
    } else {
        ship.m_iShipNum = 0;
        ship.m_iFrontHP = 0;
        addHit({slot, attacker.m_iShipClass + 8, 0, -damage, critical, 1}, attacker.m_iAtkArea);
        // A side can be emptied only where a stack sinks, so this is the place to look.
        m_bFightOver = checkFightEnd();
    }
}

bool GamePKReplay::checkFightEnd() const {
    auto beaten = [](const auto& ships) { return std::ranges::none_of(ships, &GamePKShipOne::living); };
    return beaten(m_LeftShips) || beaten(m_RightShips);
}

void GamePKReplay::addReplayArtOne(int round, int slot, int kind, int count, int pattern,
                                   std::string_view targets) {
    // Settled before the kind is raised by 30, which would no longer pass as a shot. A repeat's
    // announcement is no shot and gets a single entry.
    const bool shot = kind <= Carrier;
    if (pattern == OneTarget && (kind == Battleship || kind == Cruiser)) kind += 30;
    const ReplayText rest("|", count, "|0|0|0|0|", targets);
    m_pReplayList.add(ReplayText(round, "-40^", slot, "|", kind, rest));
    if (shot)
        m_pReplayList.add(
            ReplayText(round, "-40^", slot, "|", kind + 20, rest, "|", shotEffect(kind, targets)));
}

ReplayText GamePKReplay::getReplayDefOne(const ReplayHit& hit, int pattern) {
    // Of the hits, just a cruiser's on a single target are raised by 30, whether the stack
    // survives or sinks.
    const bool single = pattern == OneTarget && (hit.code == Cruiser + 4 || hit.code == Cruiser + 8);
    return ReplayText(hit.slot, "|", single ? hit.code + 30 : hit.code, "|", hit.ships, "|", hit.damage, "|",
                      hit.critical, "|", hit.destroyed, "|0");
}

void GamePKReplay::addHit(const ReplayHit& hit, int pattern) {
    m_strHitList += getReplayDefOne(hit, pattern);
    m_strHitList += ',';
}

void GamePKReplay::addReplayArtFromStr(std::string_view hitList) {
    // addHit() leaves a comma after each hit. A list without hits ends in its prefix and stays
    // whole.
    if (hitList.ends_with(',')) hitList.remove_suffix(1);
    m_pReplayList.add(hitList);
}
