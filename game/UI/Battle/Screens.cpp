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
    {"WinLayer", node<WinLayer>},
    {"LoseLayer", node<LoseLayer>},
    {"BattleReports", layer<BattleReports>, {.tag = kTagSharedScreen, .z = 29}},
    {"BattleReportDetails", node<BattleReportDetails>},
};
// clang-format on

}  // namespace

ScreenRows battleScreens() { return kScreens; }
