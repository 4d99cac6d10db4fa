/*
 * Lists the layouts of the main screens, each with the factory for its class, and hands the list
 * out through mainScreens. The names are those of the layouts without the .ccbi ending, as in
 * loadLayout for Menu0Bar and ShortcutNode. MenuBar and MainMapLayer_all go through layer<>, the
 * others through node<>; the ship rows name no class.
 */
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameElementNode.h"
#include "game/UI/Main/CharacterBar.h"
#include "game/UI/Main/Guide1.h"
#include "game/UI/Main/Guide2.h"
#include "game/UI/Main/IslandMap.h"
#include "game/UI/Main/MainMap.h"
#include "game/UI/Main/MainMapLayer_all.h"
#include "game/UI/Main/Menu0Bar.h"
#include "game/UI/Main/MenuBar.h"
#include "game/UI/Main/PromptLayer.h"
#include "game/UI/Main/ShortcutLayer.h"
#include "game/UI/Shared/Subjects.h"

namespace {

// One to a line, so that changes of several people keep apart.
// clang-format off
constexpr ScreenRow kScreens[] = {
    {"GameElement", node<GameElementNode>},
    {"MainMap", node<MainMap>},
    {"CharacterBar", node<CharacterBar>},
    {"MenuBar", layer<MenuBar>},
    {"IslandMap", node<IslandMap>},
    {"MainMapLayer_all", layer<MainMapLayer_all>},
    {"Menu0Bar", node<Menu0Bar>},
    {"PromptLayer", node<PromptLayer>},
    {"ShortcutLayer", node<ShortcutLayer>},
    {"ShortcutNode", node<ShortcutNode>},
    {"Guide1", node<Guide1>},
    {"Guide2", node<Guide2>},
    {"shipflying", node<>},
    {"ShipflyNode1", node<>},
    {"ShipflyNode2", node<>},
    {"ShipflyNode3", node<>},
    {"ShipflyNode4", node<>},
};
// clang-format on

}  // namespace

// The table has static storage, so it lives as long as the program.
ScreenRows mainScreens() { return kScreens; }
