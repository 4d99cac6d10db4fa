/*
 * Ties each layout name of the world screens to the class that is built for it, in one constant
 * table. Two rows also carry a tag and a z: the bookmark list and the scout report. The tag of the
 * first matters elsewhere, as deleting a bookmark finds the open list by kTagBookmarks.
 */
#include "game/UI/Shared/SceneTags.h"
#include "game/UI/Shared/Subjects.h"
#include "game/UI/World/AttackedWarning.h"
#include "game/UI/World/CollectBorderLayer.h"
#include "game/UI/World/CollectLayer.h"
#include "game/UI/World/CoordinateBar.h"
#include "game/UI/World/ScoutInformationLayer.h"
#include "game/UI/World/ScoutTitleLayer.h"
#include "game/UI/World/WorldBg.h"
#include "game/UI/World/WorldTargetInfo.h"

namespace {

// One to a line, so that changes of several people keep apart.
// clang-format off
constexpr ScreenRow kScreens[] = {
    {"WorldBg", layer<WorldBg>},  // the third view
    {"WorldMap", layer<WorldMap>},
    {"WorldIslandsLayer", node<WorldIslandsLayer>},
    {"IslandsNode", node<IslandsNode>},
    {"CoordinateBar", node<CoordinateBar>},
    {"WorldTargetInfo", node<WorldTargetInfo>},
    {"CollectLayer", layer<CollectLayer>, {.tag = kTagBookmarks, .z = 13}},
    {"CollectPiece", node<CollectPiece>},
    {"CollectBorderLayer", node<CollectBorderLayer>},
    {"ScoutTitleLayer", node<ScoutTitleLayer>, {.tag = kTagScoutReport, .z = 29}},
    {"ScoutInformationLayer", node<ScoutInformationLayer>},
    {"AttackedWarning", layer<AttackedWarning>},
    {"AttackedWarningPiece", node<AttackedWarningPiece>},
};
// clang-format on

}  // namespace

// The table has static storage, so what is returned here stays valid as long as the program runs.
ScreenRows worldScreens() { return kScreens; }
