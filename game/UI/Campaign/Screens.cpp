#include "game/UI/Campaign/OldChapters.h"
#include "game/UI/Campaign/PointsFighter.h"
#include "game/UI/Campaign/PointsMap.h"
#include "game/UI/Campaign/PointsNode.h"
#include "game/UI/Campaign/PointsShipNode.h"
#include "game/UI/Shared/SceneTags.h"
#include "game/UI/Shared/Subjects.h"

namespace {

// One to a line, so that changes of several people keep apart.
// clang-format off
constexpr ScreenRow kScreens[] = {
    {"PointsMap", layer<PointsMap>, {.tag = kTagStageMap, .z = 12}},
    {"PointsNode", node<PointsNode>},          // an island
    {"PointsShipNode", node<PointsShipNode>},  // a check point
    {"PointsFighter", node<PointsFighter>},
    {"PointsLayer", node<PointsLayer>},
    {"CheckPointLayer", node<CheckPointLayer>},
};
// clang-format on

}  // namespace

ScreenRows campaignScreens() { return kScreens; }
