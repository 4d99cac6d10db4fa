/*
 * Ties the names of the alliance's layouts to the classes that are built for them, and hands the
 * table out as one list. Each row gives a name, a maker, which is either node or layer for the
 * class, and, for those opened as screens of their own, the tag and depth to place them with. Rows
 * without such settings are pages, pieces and panels that other code places itself, as the hall
 * does with its three pages. The depths put the boss layer at 20, just above the boss map at 19,
 * from which a single stage is seen.
 */
#include "game/UI/Alliance/AlliaceInformation.h"
#include "game/UI/Alliance/AllianceBossLayer.h"
#include "game/UI/Alliance/AllianceBossMap.h"
#include "game/UI/Alliance/AllianceDonateLayer.h"
#include "game/UI/Alliance/AllianceGrowLayer.h"
#include "game/UI/Alliance/AllianceHomeLayer.h"
#include "game/UI/Alliance/AllianceListScene.h"
#include "game/UI/Alliance/AllianceMemberSetting.h"
#include "game/UI/Alliance/AllianceMembersLayer.h"
#include "game/UI/Alliance/AllianceOtherInfo.h"
#include "game/UI/Alliance/AllianceSceneLayer.h"
#include "game/UI/Alliance/AllianceSearch.h"
#include "game/UI/Alliance/AllianceSet.h"
#include "game/UI/Shared/Subjects.h"

namespace {

// One to a line, so that changes of several people keep apart.
// clang-format off
constexpr ScreenRow kScreens[] = {
    {"AllianceSceneLayer", node<AllianceSceneLayer>, {.tag = AllianceSceneLayer::kTag, .z = 4, .frame = 4, .title = "alliance_list_scene_name", .order = {41, 41, 0, 40}, .viewsHiddenAfter = 0.1f}},
    {"AllianceListScene", layer<AllianceListScene>},
    {"AllianceListSceneCopy", layer<AllianceListSceneCopy>},
    {"AlliancePiece", layer<AlliancePiece>},
    {"AllianceSearch", node<AllianceSearch>},
    {"AllianceCreate", node<AllianceCreate>},
    {"AlliaceInformation", layer<AlliaceInformation>},
    {"AllianceHomeLayer", layer<AllianceHomeLayer>},
    {"AllianceSet", layer<AllianceSet>, {.tag = 992, .z = 14}},  // the alliance's texts
    {"AllianceMembersLayer", layer<AllianceMembersLayer>},
    {"AllianceMemberPiece", layer<AllianceMemberPiece>},
    {"AllianceApplicationPiece", layer<AllianceApplicationPiece>},
    {"AllianceMemberSetting", node<AllianceMemberSetting>},
    {"AllianceOtherInfo", layer<AllianceOtherInfo>},
    {"AllianceEventPiece", node<AllianceEventPiece>},
    {"AllianceGrowLayer", layer<AllianceGrowLayer>, {.tag = 991}},  // the technologies
    {"AllianceGrowPiece", layer<AllianceGrowPiece>},
    {"AllianceDonateLayer", node<AllianceDonateLayer>},
    {"AllianceDonatPiece", node<AllianceDonatPiece>},
    {"AllianceBossMap", node<AllianceBossMap>, {.tag = AllianceBossMap::kTag, .z = 19}},  // the elite challenge
    {"AllianceShipNode", node<AllianceShipNode>},
    {"AllianceBossLayer", layer<AllianceBossLayer>, {.tag = AllianceBossLayer::kTag, .z = 20}},  // one stage of it
    {"AllianceBossInformation", node<AllianceBossInformation>},
    {"BossInfoPiece", layer<BossInfoPiece>},
};
// clang-format on

}  // namespace

// The table is a constant that lasts as long as the program, so the rows can be read at any time.
ScreenRows allianceScreens() { return kScreens; }
