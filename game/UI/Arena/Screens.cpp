#include "game/UI/Arena/ArenaNoticeNode.h"
#include "game/UI/Arena/Arena_Info.h"
#include "game/UI/Arena/Arena_Layer.h"
#include "game/UI/Arena/Arena_SetFleet.h"
#include "game/UI/Arena/RankLayer.h"
#include "game/UI/Shared/Subjects.h"

namespace {

// One to a line, so that changes of several people keep apart.
// clang-format off
constexpr ScreenRow kScreens[] = {
    {"Arena_Layer", layer<Arena_Layer>, {.tag = Arena_Layer::kTag, .z = 4, .frame = 4, .title = "Arena_Layer_Title", .order = {21, 21, 0, 20}}},
    {"Arena_Info", layer<Arena_Info>},
    {"Arena_challenge_piece", layer<Arena_challenge_piece>},
    {"Arena_Rank", layer<Arena_Rank>},
    {"Arena_SetFleet", node<Arena_SetFleet>},
    {"RedemptionCodeReward", node<RedemptionCodeReward>},  // what a rank has brought
    {"ArenaNoticeNode", layer<ArenaNoticeNode>},  // the rules
    {"ArenaNoticeInfo2", node<ArenaNoticeInfo2>},
    {"RankLayer", layer<RankLayer>, {.tag = 614}},  // all players
    {"RankPiece", node<RankPiece>},
    {"RankShowMore", node<RankShowMore>},
};
// clang-format on

}  // namespace

ScreenRows arenaScreens() { return kScreens; }
