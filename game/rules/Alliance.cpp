#include "game/rules/Alliance.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "game/Gameplayerinfo/GameUnion.h"
#include "game/core/GameQenHelper.h"
#include "game/tables/Catalogue.h"

namespace alliance {

bool mayBeCalled(std::string_view name) {
    if (name.find_first_of("*%&$#@| ()[]^'") != std::string_view::npos) return false;
    for (std::string_view reserved : {"GM", "系统", "游戏管理员"})
        if (name.find(reserved) != std::string_view::npos) return false;
    return GameQenHelper::checkString(name);
}

bool takesGifts(const GameUnion& alliance, int technology) {
    constexpr int kHighest = 60;
    const int level = readNumber(alliance.getUnionLevel());
    if (technology == 0) return level < kHighest;
    const int reached = alliance.getUnionSkillLevel_by_SkillIndex(technology);
    return reached >= 0 && reached < std::min(level, kHighest) &&
           level >= UnionSkillLib.number(technology - 1, UnionSkillLib.allianceLevel);
}

}  // namespace alliance
