#include "game/UI/Notices/AnnouncementDetails.h"
#include "game/UI/Notices/AnnouncementLayer.h"
#include "game/UI/Notices/AnnouncementNode.h"
#include "game/UI/Notices/Podium.h"
#include "game/UI/Shared/SceneTags.h"
#include "game/UI/Shared/Subjects.h"

namespace {

// One to a line, so that changes of several people keep apart.
// clang-format off
constexpr ScreenRow kScreens[] = {
    {"AnnouncementLayer", layer<AnnouncementLayer>, {.tag = kTagAnnouncement}},
    {"AnnouncementTop", node<AnnouncementTop>},
    {"AnnouncementPiece", layer<AnnouncementPiece>},
    {"AnnouncementDetails", layer<AnnouncementDetails>},
    {"AnnouncementNode", node<AnnouncementNode>},  // its icon
    {"Podium", layer<Podium>, {.tag = 653}},       // the reward board
    {"PodiumPiece", layer<PodiumPiece>},
};
// clang-format on

}  // namespace

ScreenRows noticeScreens() { return kScreens; }
