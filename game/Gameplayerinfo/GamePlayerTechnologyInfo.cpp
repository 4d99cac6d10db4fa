/*
 * Keeps one level for each technology, numbered from 1 but stored from 0, and reads them as two
 * digits each. Levels from a record are stored without a range check, so percentOf tests the range
 * again.
 */
#include "game/Gameplayerinfo/GamePlayerTechnologyInfo.h"

#include <algorithm>

#include "game/Gameplayerinfo/SectionWidths.h"
#include "game/core/RecordCutter.h"
#include "game/tables/Catalogue.h"
#include "game/tables/Levels.h"

namespace {

bool isTechnology(int number) { return number >= 1 && number <= GamePlayerTechnologyInfo::kTechnologies; }

}  // namespace

int GamePlayerTechnologyInfo::getTechnologyInfoFromNetString(std::string_view record) {
    return getTechnologyInfoFromNetStringNew(record, layoutVariant());
}

int GamePlayerTechnologyInfo::getTechnologyInfoFromNetStringNew(std::string_view record, int variant) {
    if (record.size() != width::kTechnologies.in(variant == kOldLayout)) return -1;
    RecordCutter cut(record);
    // A record with fewer than 26 levels leaves the rest as they were.
    for (int& level : _levels)
        if (cut.left() > 0) level = cut.digits(2);
    return 0;
}

int GamePlayerTechnologyInfo::getTechnologyLevelByTechNO(int number) const {
    return isTechnology(number) ? _levels[number - 1] : 0;
}

int GamePlayerTechnologyInfo::percentOf(int number) const {
    const int level = getTechnologyLevelByTechNO(number);
    // A level outside the range adds nothing.
    return level >= 1 && level <= kHighestLevel ? kTechnologyEffect * level : 0;
}

int GamePlayerTechnologyInfo::set_technology(int number, int level) {
    if (!isTechnology(number) || level < 1 || level > kHighestLevel) return 0;
    _levels[number - 1] = level;
    return 1;
}

int GamePlayerTechnologyInfo::upGradeTechnologyByTechnologyNO(int number) {
    if (!isTechnology(number)) return -1;
    int& level = _levels[number - 1];
    // The catalogue's rows also count from 0. A technology at its highest level stays there, and
    // the answer is still 0.
    level = std::min(level + 1, TechnologyLib.number(number - 1, TechnologyLib.maximumLevel));
    return 0;
}
