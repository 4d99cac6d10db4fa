/*
 * Reads the commander's section of the player record and applies the rules for levels, limits and
 * timers to it. The two timers are stored as told together with the device's clock at that moment,
 * and the getters work out what is left on each call. Level-dependent values are looked up in the
 * level tables, and experience is turned into levels by one helper that the commander's level and
 * the popularity share.
 */
#include "game/Gameplayerinfo/GamePlayerCommanderInfo.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "game/Gameplayerinfo/SectionWidths.h"
#include "game/core/RecordCutter.h"
#include "game/tables/Levels.h"

namespace {

constexpr int kMostHonours = 999'999;
constexpr int kHighestLeadership = 60;
constexpr int kHighestRank = 12;

// A timer of 1800 told 100 seconds ago gives 1700. It stops at 0 and, if the clock is set back,
// does not rise above the told value. A told time of 0 means that no clock was noted, and the
// seconds are returned unchanged.
int secondsLeft(int seconds, long long told) {
    if (told == 0) return seconds;
    return static_cast<int>(std::clamp(seconds - (clock::now() - told), 0LL, 0LL + std::max(seconds, 0)));
}

// A server may know higher levels than this client's tables.
int atLevel(const LevelTable& table, int level) {
    return table[std::clamp(level, table.first(), table.last())];
}

// Pays for as many levels as the experience is worth.
int levelUp(int& level, int& experience, const LevelTable& needed) {
    // Already at the top the experience is left alone and -1 returned; otherwise the result is 0,
    // even if no level was gained.
    if (level >= GamePlayerCommanderInfo::kHighestLevel) return -1;
    // If two levels in a row ask for 100 and 150, an experience of 270 pays for both and leaves
    // 20.
    while (level < GamePlayerCommanderInfo::kHighestLevel && experience >= atLevel(needed, level)) {
        experience -= atLevel(needed, level);
        ++level;
    }
    return 0;
}

}  // namespace

void GamePlayerCommanderInfo::cleanSharedCommanderInfo() {
    // The defence timer is only meaningful with the clock it was told at, so both are carried over
    // along with the level and the points.
    GamePlayerCommanderInfo clean;
    clean.defenceLevel = defenceLevel;
    clean.defencePoints = defencePoints;
    clean.defenceTimer = defenceTimer;
    clean._defenceTold = _defenceTold;
    *this = clean;
}

void GamePlayerCommanderInfo::resetCommanderData() {
    energyPurchases = 0;
    popularityBought = false;
}

int GamePlayerCommanderInfo::getCommanderInfoFromNetString(std::string_view record) {
    return getCommanderInfoFromNetStringNew(record, layoutVariant());
}

int GamePlayerCommanderInfo::getCommanderInfoFromNetStringNew(std::string_view record, int variant) {
    bool isOld = variant == kOldLayout;
    if (record.size() != width::kCommander.in(isOld)) {
        if (!isOld) reportRecordLength("Gameplayerinfo/GamePlayerCommanderInfo", __func__, __LINE__);
        return -1;
    }
    RecordCutter cut(record);
    level = cut.digits(2);
    // Experience is two digits wider in the newer layout; a wrong width here would shift all
    // fields behind it.
    experience = cut.digits(isOld ? 7 : 9);
    energy = cut.digits(2);
    setCommanderEnergyTime(cut.digits(4));
    popularityLevel = cut.digits(2);
    popularity = cut.digits(4);
    maximumBattle = cut.digits(7);
    honours = cut.digits(6);
    std::string_view purchases = cut.view(1);
    // The field has a single character, so ten purchases are written as "A".
    energyPurchases = purchases == "A" ? 10 : readNumber(purchases);
    leadershipLevel = cut.digits(2);
    rank = cut.digits(2);
    for (int& skill : skills) skill = cut.digits(2);
    popularityBought = cut.digits(1) != 0;
    // The old layout ends without the defence, whose fields then keep their values.
    if (!isOld) {
        defenceLevel = cut.digits(2);
        defencePoints = cut.digits(2);
        setDefenceTime(cut.digits(4));
    }
    // Level and rank count from 1, so a record with 0 is lifted to the first.
    if (level == 0) level = 1;
    if (rank == 0) rank = 1;
    return 0;
}

std::string GamePlayerCommanderInfo::getCommanderLevel() const { return zeroPadded(level, 2); }

std::string GamePlayerCommanderInfo::getCommanderRank() const { return zeroPadded(rank, 2); }

int GamePlayerCommanderInfo::setCommanderEnergy(int number) {
    energy = std::min(number, kEnergyMaximum);
    return 0;
}

int GamePlayerCommanderInfo::setCommanderEnergyTime(int seconds) {
    energyTimer = seconds;
    // Seconds and clock must be set together, or the time left would be counted from an earlier
    // telling.
    _energyTold = clock::now();
    return 0;
}

int GamePlayerCommanderInfo::setDefenceTime(int seconds) {
    defenceTimer = seconds;
    _defenceTold = clock::now();
    return 0;
}

int GamePlayerCommanderInfo::getCommanderEnergyTime() const { return secondsLeft(energyTimer, _energyTold); }
int GamePlayerCommanderInfo::getDefenceTime() const { return secondsLeft(defenceTimer, _defenceTold); }

int GamePlayerCommanderInfo::setHonoursDegree(int number) {
    honours = std::min(number, kMostHonours);
    return 0;
}

int GamePlayerCommanderInfo::setleadershipLevel(int number) {
    if (number < 0 || number > kHighestLeadership) return -1;
    leadershipLevel = number;
    return 0;
}

int GamePlayerCommanderInfo::get_commanderSkillLevel(int skill) const {
    return skill < 1 || skill > kSkills ? -1 : skills[skill - 1];
}

int GamePlayerCommanderInfo::set_commanderSkillLevel(int skill, int number) {
    if (skill < 1 || skill > kSkills || number > 99) return -1;
    skills[skill - 1] = number;
    return 0;
}

void GamePlayerCommanderInfo::upGradeCommandRank() {
    // At rank 12 nothing changes; a negative rank becomes 1.
    if (rank < kHighestRank) rank = std::max(rank, 0) + 1;
}

int GamePlayerCommanderInfo::AddPopularityExp(int number) {
    if (number < 0) return -1;
    // The popularity is added first, and the upgrade then takes the cost of each level gained out
    // of it.
    popularity = boundedSum(popularity, number);
    if (popularity > atLevel(PopularityExpTable, popularityLevel)) UpgradePopularityLevel();
    return 0;
}

int GamePlayerCommanderInfo::UpgradePopularityLevel() {
    return levelUp(popularityLevel, popularity, PopularityExpTable);
}

int GamePlayerCommanderInfo::UpgradeCommandLevel() { return levelUp(level, experience, CommanderExpTable); }

// The base follows the commander's level, the bonus the separate leadership level.
int GamePlayerCommanderInfo::leadershipBase() const { return atLevel(LeadershipLevelTable, level); }

int GamePlayerCommanderInfo::leadershipBonus() const {
    // Level 0 is answered before the lookup, because atLevel could raise it to the table's first
    // level and grant that bonus.
    return leadershipLevel > 0 ? atLevel(LeadershipBonusTable, leadershipLevel) : 0;
}

int GamePlayerCommanderInfo::experienceNeeded() const { return atLevel(CommanderExpTable, level); }

int GamePlayerCommanderInfo::popularityNeeded() const { return atLevel(PopularityExpTable, popularityLevel); }

int GamePlayerCommanderInfo::nextRankLevel() const { return atLevel(RankLevelTable, rank); }
