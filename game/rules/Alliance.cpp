#include "game/rules/Alliance.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "game/Gameplayerinfo/GameUnion.h"
#include "game/tables/Catalogue.h"

namespace alliance {

bool takesGifts(const GameUnion& alliance, int technology) {
    constexpr int kHighest = 60;
    const int level = readNumber(alliance.getUnionLevel());
    if (technology == 0) return level < kHighest;
    const int reached = alliance.getUnionSkillLevel_by_SkillIndex(technology);
    return reached >= 0 && reached < std::min(level, kHighest) &&
           level >= UnionSkillLib.number(technology - 1, UnionSkillLib.allianceLevel);
}

}  // namespace alliance
