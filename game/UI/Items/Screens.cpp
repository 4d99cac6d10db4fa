#include "game/UI/Items/BuyGemsLayer.h"
#include "game/UI/Items/IslandStateLayer.h"
#include "game/UI/Items/PropsPiece.h"
#include "game/UI/Items/PropsTimeLayer.h"
#include "game/UI/Shared/SceneTags.h"
#include "game/UI/Shared/Subjects.h"

namespace {

// One to a line, so that changes of several people keep apart.
// clang-format off
constexpr ScreenRow kScreens[] = {
    {"PropsSceneLayer", layer<PropsSceneLayer>, {.tag = kTagItemScreen, .frame = 1, .title = "prop"}},
    {"PropsTimeLayer", layer<PropsTimeLayer>, {.tag = 953, .frame = 2, .title = "discount_props_title"}},
    {"PropsPiece", node<PropsPiece>},
    {"IslandStateLayer", layer<IslandStateLayer>, {.tag = kTagIslandState, .z = 23}},
    {"IslandStateGem", node<IslandStateGem>},
    {"IslandStatePiece", node<IslandStatePiece>},
    {"BuyGemsLayer", layer<BuyGemsLayer>},
    {"BuyGemsPiece", node<BuyGemsPiece>},
};
// clang-format on

}  // namespace

ScreenRows itemScreens() { return kScreens; }
