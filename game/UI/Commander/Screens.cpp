/*
 * Ties the names of the commander's screens and their parts to the classes that stand behind them,
 * as one table handed out by commanderScreens. Classes built on GameBaseUILayer, such as
 * HonoursLayer, go through layer; those built on GameBaseUINode, such as SkillBar, go through
 * node. Only the CharacterLayer row adds a tag and a depth.
 */
#include "game/UI/Commander/BuildingBar.h"
#include "game/UI/Commander/CharacterInfo.h"
#include "game/UI/Commander/CharacterLayer.h"
#include "game/UI/Commander/CommanderBars.h"
#include "game/UI/Commander/HonoursLayer.h"
#include "game/UI/Commander/InformationLayer.h"
#include "game/UI/Commander/SkillBar.h"
#include "game/UI/Shared/SceneTags.h"
#include "game/UI/Shared/Subjects.h"

namespace {

// One to a line, so that changes of several people keep apart.
// clang-format off
constexpr ScreenRow kScreens[] = {
    {"CharacterLayer", layer<CharacterLayer>, {.tag = kTagCommander, .z = 23}},  // the commander
    {"CharacterInfo", node<CharacterInfo>},
    {"RankBar", node<RankBar>},
    {"CommandingForceBar", node<CommandingForceBar>},
    {"FameBar", node<FameBar>},
    {"DefendBar", node<DefendBar>},
    {"SkillBar", node<SkillBar>},
    {"BuildingBar", node<BuildingBar>},
    {"InformationLayer", node<InformationLayer>},
    {"HonoursLayer", layer<HonoursLayer>},
    {"HonoursPiece", node<HonoursPiece>},
};
// clang-format on

}  // namespace

ScreenRows commanderScreens() { return kScreens; }
