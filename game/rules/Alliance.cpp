#include "game/rules/Alliance.h"

#include "game/core/GameQenHelper.h"

namespace alliance {

bool mayBeCalled(std::string_view name) {
    if (name.find_first_of("*%&$#@| ()[]^'") != std::string_view::npos) return false;
    for (std::string_view reserved : {"GM", "系统", "游戏管理员"})
        if (name.find(reserved) != std::string_view::npos) return false;
    return GameQenHelper::checkString(name);
}

}  // namespace alliance
