#include "game/GameFightShow/CombatBackground.h"
#include "game/UI/Battle/BattleReportDetails.h"
#include "game/UI/Battle/BattleReports.h"
#include "game/UI/Battle/LoseLayer.h"
#include "game/UI/Battle/WinLayer.h"
#include "game/UI/Shared/SceneTags.h"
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
    {"WinLayer", node<WinLayer>},
    {"LoseLayer", node<LoseLayer>},
    {"BattleReports", layer<BattleReports>, {.tag = kTagSharedScreen, .z = 29}},
    {"BattleReportDetails", node<BattleReportDetails>},
};
// clang-format on

}  // namespace

ScreenRows battleScreens() { return kScreens; }
