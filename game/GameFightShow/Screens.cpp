#include "game/GameFightShow/CombatBackground.h"
#include "game/UI/Shared/Subjects.h"

namespace {

// One to a line, so that changes of several people keep apart.
// clang-format off
constexpr ScreenRow kScreens[] = {
    {"CombatBackground", layer<CombatBackground>},
    {"CombatBgAni", node<CombatBgAni>},
    {"CombatCutscenes", node<CombatCutscenes>},
    {"LeftAni", node<LeftAni>},
    {"RightAni", node<RightAni>},
    {"ShipPKStateNode", node<ShipPKStateNode>},
    {"LeftShipNode", node<ShipNode>, {}, 28},  // by class and tier, see assets/layouts/Battle
    {"RightShipNode", node<ShipNode>, {}, 28},
};
// clang-format on

}  // namespace

ScreenRows fightScreens() { return kScreens; }
