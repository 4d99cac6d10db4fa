#include "game/UI/Fleet/AEFFightingLayer.h"
#include "game/UI/Fleet/DispatchCardLayer.h"
#include "game/UI/Fleet/RepairFleetLayer.h"
#include "game/UI/Fleet/SetFleetLayer.h"
#include "game/UI/Fleet/SetFleetSelectShip.h"
#include "game/UI/Shared/SceneTags.h"
#include "game/UI/Shared/Subjects.h"

namespace {

// One to a line, so that changes of several people keep apart.
// clang-format off
constexpr ScreenRow kScreens[] = {
    {"AEFFightingLayer", node<AEFFightingLayer>, {.tag = kTagFleetHub, .frame = 1, .title = "defenceSetting"}},  // the fleet hub
    {"SetFleetLayer", node<SetFleetLayer>},
    {"SetFleetSelectShip", layer<SetFleetSelectShip>},
    {"SetFleetSelectNode", node<SetFleetSelectNode>},
    {"DispatchCardLayer", layer<DispatchCardLayer>},  // the fleets at sea
    {"DispatchCardPiece", layer<DispatchCardPiece>},
    {"DispatchCardInfo", node<DispatchCardInfo>},
    {"RepairFleetLayer", layer<RepairFleetLayer>},
    {"RepairFleetPiece", layer<RepairFleetPiece>},
};
// clang-format on

}  // namespace

ScreenRows fleetScreens() { return kScreens; }
