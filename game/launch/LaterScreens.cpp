#include "game/UI/Shared/SceneTags.h"
#include "game/UI/Shared/Subjects.h"

namespace {

// Layouts that have no class of their own yet: what they hold shows, and nothing answers. Whoever writes the
// class moves the row to his subject's Screens.cpp: this list only shrinks.
// One to a line, so that changes of several people keep apart.
// clang-format off
constexpr ScreenRow kScreens[] = {
    {"MainMapLayer", node<>},
    {"Box0", node<>},
    {"CharacterInfo0", node<>},
    {"Setplayeraccount", node<>},
    {"Setpasswd", node<>},
    {"TransfromSequence", node<>},
    {"AllianceSceneLayer", node<>, {.tag = kTagBuildingScreen + 15, .z = 4, .frame = 4, .title = "alliance_list_scene_name", .order = {41, 41, 0, 40}, .viewsHiddenAfter = 0.1f}},
    {"AllianceListScene", layer<>},
    {"AlliancePiece", layer<>},
    {"AllianceSearch", node<>},
    {"AlliaceInformation", layer<>},
    {"AllianceCreate", node<>},
    {"AllianceHomeLayer", layer<>},
    {"AllianceMembersLayer", layer<>},
    {"AllianceMemberPiece", layer<>},
    {"AllianceMemberSetting", node<>},
    {"AllianceOtherInfo", layer<>},
    {"AllianceListSceneCopy", layer<>},
    {"AllianceGrowLayer", layer<>},
    {"AllianceGrowPiece", layer<>},
    {"AllianceDonateLayer", node<>},
    {"AllianceDonatPiece", node<>},
    {"AllianceBossMap", node<>},
    {"AllianceBossLayer", layer<>},
    {"AllianceBossInformation", node<>},
    {"BossInfoPiece", layer<>},
    {"RankLayer", layer<>, {.tag = 614}},
    {"RankPiece", node<>},
    {"RankShowMore", node<>},
    {"IslandStatePropsBar", layer<>},
    {"AllianceEventPiece", node<>},
    {"AllianceApplicationPiece", layer<>},
    {"AllianceShipNode", node<>},
    {"AllianceSet", layer<>},
    {"Arena_Layer", layer<>, {.tag = kTagBuildingScreen + 51, .z = 4, .frame = 4, .title = "Arena_Layer_Title", .order = {21, 21, 0, 20}}},
    {"Arena_Info", layer<>},
    {"Arena_challenge_piece", layer<>},
    {"Arena_Rank", layer<>},
    {"Arena_Email_Layer", layer<>},
    {"Arena_SetFleet", node<>},
    {"Guide1", node<>},
    {"Guide2", node<>},
    {"ArenaNoticeNode", layer<>},
    {"ArenaNoticeInfo2", node<>},
};
// clang-format on

}  // namespace

ScreenRows laterScreens() { return kScreens; }
