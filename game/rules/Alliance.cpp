/*
 * Decides which texts an alliance may publish and whether a gift can still raise it or one of its
 * technologies.
 */
#include "game/rules/Alliance.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "game/Gameplayerinfo/GameUnion.h"
#include "game/core/GameQenHelper.h"
#include "game/tables/Catalogue.h"

namespace alliance {

bool mayPublish(std::string_view text) {
    return text.find_first_of("*%&$#@|") == std::string_view::npos && GameQenHelper::checkString(text);
}

bool takesGifts(const GameUnion& alliance, int technology) {
    const int level = readNumber(alliance.getUnionLevel());
    if (technology == 0) return level < kHighestLevel;
    const int reached = alliance.getUnionSkillLevel_by_SkillIndex(technology);
    // A technology cannot pass its alliance: at alliance level 3, one that has reached 3 takes no
    // more.
    return reached >= 0 && reached < std::min(level, kHighestLevel) &&
           level >= UnionSkillLib.number(technology - 1, UnionSkillLib.allianceLevel);
}

}  // namespace alliance
