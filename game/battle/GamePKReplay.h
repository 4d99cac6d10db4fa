#pragma once

#include <array>
#include <string>
#include <string_view>

#include "engine/base/Shared.h"
#include "game/battle/ReplayList.h"
#include "game/tables/Catalogue.h"

// What a side as a whole brings into the fight; bonuses in percent.
struct GamePKValue {
    void CleanPKValue() { *this = {}; }

    int m_iKind = 0;  // 1 or 2: with bonuses of its own, 9: they follow the level, any other: none
    int m_iBufAtk = 0;
    int m_iBufDef = 0;
    int m_iBufRate = 0;
    int m_iBufMiss = 0;
    int m_iBufCrti = 0;
    int m_iBufTenacity = 0;
    // Only the left side, which attacks, ever strikes first or stuns.
    bool m_bFirstStrike = false;
    bool m_bStun = false;
    // The best skill among its ships.
    int m_iSkillAtk = 0;
    int m_iSkillCrit = 0;
    int m_iSkillDef = 0;
    int m_iSkillAntiCarrier = 0;  // further defence against carriers
};

// One stack of ships; without ships its slot is empty.
struct GamePKShipOne {
    enum Class { Battleship = 1, Submarine, Cruiser, Carrier };
    // Whom it fires at; a column is a stack of the front row and the one behind it.
    enum Area { OneTarget = 10, OneColumn = 15, OnePerColumn = 25, EveryStack = 40 };

    void CleanPKShipOne() { *this = {}; }
    bool living() const { return m_iShipNum > 0; }
    // Of the whole stack. A front ship with nothing left still counts as a ship.
    long long hitPoints() const { return m_iHP * (m_iShipNum - 1) + m_iFrontHP; }
    void setHitPoints(long long total);

    int m_iShipID = 0;
    int m_iShipClass = 0;  // 0: none of these
    int m_iShipNum = 0;
    long long m_iAtk = 0;  // of one ship, as are the hit points
    int m_iCol18 = 0;      // the ship table's second value, which no rule uses
    long long m_iHP = 0;
    int m_iRate = 0;
    int m_iMiss = 0;
    int m_iCrit = 0;
    int m_iTenacity = 0;
    int m_iDoubleAtk = 0;
    long long m_iFrontHP = 0;  // what the front ship has left
    int m_iAtkArea = 0;
    std::array<int, 5> m_iClassAdv{};  // damage in percent, by the target's class
};

// What the show reads of a side.
struct FighterInfo {
    struct Ship {
        int icon = 0;  // 1 to 28, 0 for an empty slot
        int count = 0;
        bool operator==(const Ship&) const = default;
    };

    std::string nickName;
    int level = 1;
    bool bufAtk = false;
    bool bufDef = false;
    bool bufRate = false;
    bool bufMiss = false;
    bool bufCrti = false;
    bool bufTenacity = false;
    std::array<Ship, 6> shipdata{};
};

// The battle engine: computes a fight from the server's description, the same on every device, and writes the
// replay that the show plays. Slots stand in two rows of three, 1 to 3 in front of 4 to 6.
//
// A description (BattleString) is the place of the first draw (4 digits), "1" when the left side begins, and
// for each side a FighterString of 109 characters; "99" stands for the battle of the introduction.
class GamePKReplay {
public:
    explicit GamePKReplay(const Table& ships = ShipLib) : _shipTable(ships) {}
    static GamePKReplay* sharedGamePKReplay() { return shared<GamePKReplay>(); }

    // 1 when the side with this number (1 left, 2 right) wins, 2 when the other one does, 0 for a draw and
    // the introduction, -1 for a text that is no description; there is something to show in any case.
    int doPKWithFightersAndFlag(int side, std::string_view leftName, std::string_view rightName,
                                std::string_view battle);
    // The fight alone, from iRandomIndex on; answers winFlag.
    std::string doPKWithFighterStringAndFlag(std::string_view left, std::string_view right, int first);

    // The steps of a fight. A side is 1 (left) or 2 (right), an index 0 to 5.
    void getFighterInfoByFighterStr(std::string_view fighter, int side);
    void fightWithFighterInfo(int first);
    std::string getAtkArea(int index, int side) const;
    static std::string_view getOneAtkArea(int index, int side);
    void fightAtk(int index, int side);
    void fightDef(int index, int target, int side);
    bool checkFightEnd() const;

    // Its entries in the replay; the pattern is the attacker's area.
    void addReplayArtOne(int round, int slot, int kind, int count, int pattern, std::string_view targets);
    void addReplayArtFromStr(std::string_view hitList);
    static ReplayText getReplayDefOne(const ReplayHit& hit, int pattern);

    int getRandomByIndex() { return getRandomFromStatic(iRandomIndex++); }
    static int getRandomFromStatic(int index);
    static int getShipIconType(std::string_view picture);

    FighterInfo m_pLeftInfo;
    FighterInfo m_pRightInfo;
    ReplayList m_pReplayList;
    std::string winFlag;  // "0" a draw, "1" the left side won, "2" the right side
    int iRandomIndex = 0;

    GamePKValue m_LeftValue;
    GamePKValue m_RightValue;
    std::array<GamePKShipOne, 6> m_LeftShips;
    std::array<GamePKShipOne, 6> m_RightShips;
    std::string m_strHitList;  // the entry of the attack that is being computed
    bool m_bFightOver = false;

private:
    struct Targets;

    GamePKValue& valueOf(int side) { return side == 1 ? m_LeftValue : m_RightValue; }
    std::array<GamePKShipOne, 6>& shipsOf(int side) { return side == 1 ? m_LeftShips : m_RightShips; }
    const std::array<GamePKShipOne, 6>& shipsOf(int side) const {
        return side == 1 ? m_LeftShips : m_RightShips;
    }

    void playTutorialBattle();

    int winnerOfFight(int first);
    void strikeFirst();
    void markRightSide(int code);
    bool takeTurn(int round, int side, int& next);
    bool attack(int round, int index, int side);
    Targets targetsOf(int index, int side) const;
    void addHit(const ReplayHit& hit, int pattern = 0);

    const Table& _shipTable;
};
