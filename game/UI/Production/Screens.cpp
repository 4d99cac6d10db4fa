#include "game/UI/Production/Box1.h"
#include "game/UI/Production/Box2.h"
#include "game/UI/Production/BoxParameter_Layer.h"
#include "game/UI/Production/IslandBuild.h"
#include "game/UI/Production/PropBuildingSequence.h"
#include "game/UI/Production/Propsbox1.h"
#include "game/UI/Production/Propsbox2_Layer.h"
#include "game/UI/Production/Resourceslayer.h"
#include "game/UI/Production/Shipbox2_Layer.h"
#include "game/UI/Production/ShipbuildingSequence.h"
#include "game/UI/Production/ShipmxLayer.h"
#include "game/UI/Production/Transformbox1.h"
#include "game/UI/Production/Transformbox2_Layer.h"
#include "game/UI/Production/YjyBox1.h"
#include "game/UI/Production/Zhihuizhongxin_Layer.h"
#include "game/UI/Production/Zhihuizhongxin_Layer2.h"
#include "game/UI/Production/ZhzxJianzhu.h"
#include "game/UI/Shared/SceneTags.h"
#include "game/UI/Shared/Subjects.h"

namespace {

// One to a line, so that changes of several people keep apart.
// clang-format off
constexpr ScreenRow kScreens[] = {
    {"Box1", node<Box1>},
    {"Box2", node<Box2>},
    {"BoxParameter_Layer", node<BoxParameter_Layer>},
    {"Zhihuizhongxin_Layer", layer<Zhihuizhongxin_Layer>, {.tag = kTagBuildingScreen, .z = 4}},  // the command centre, the mint, the research centre, the warehouses
    {"Zhihuizhongxin_Layer2", layer<Zhihuizhongxin_Layer2>, {.tag = kTagBuildingScreen, .z = 4}},  // shipyards, refit yard, strengthening workshop, workshop
    {"ZhzxShuoming", node<ZhzxShuoming>},
    {"ZhzxJianzhu", node<ZhzxJianzhu>},
    {"ShipmxLayer", node<ShipmxLayer>},
    {"Shipbox2_Layer", node<Shipbox2_Layer>},
    {"Transformbox1", node<Transformbox1>},
    {"Transformbox2", node<Transformbox2>},
    {"Transformbox2_Layer", node<Transformbox2_Layer>},
    {"Propsbox1", node<Propsbox1>},
    {"Propsbox2", node<Propsbox2>},
    {"Propsbox2_Layer", node<Propsbox2_Layer>},
    {"ShipbuildingSequence", node<ShipbuildingSequence>},
    {"PropBuildingSequence", node<PropBuildingSequence>},
    {"YjyBox1", node<YjyBox1>},  // a technology, its card, and what it takes
    {"YjyBox2", node<YjyBox2>},
    {"Yjybox2_Layer", node<Yjybox2_Layer>},
    {"IslandBuild", layer<IslandBuild>, {.tag = kTagBuildingScreen, .z = 4}},
    {"Resourcesbuild", node<Resourcesbuild>},
    {"Resourceslayer", node<Resourceslayer>},
};
// clang-format on

}  // namespace

ScreenRows productionScreens() { return kScreens; }
