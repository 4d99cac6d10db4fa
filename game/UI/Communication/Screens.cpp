#include "game/UI/Communication/ChatBar.h"
#include "game/UI/Communication/ChatLayer.h"
#include "game/UI/Communication/ChatMsg.h"
#include "game/UI/Communication/ChatPlayerInfo.h"
#include "game/UI/Communication/Social_Layer.h"
#include "game/UI/Shared/SceneTags.h"
#include "game/UI/Shared/Subjects.h"

namespace {

// One to a line, so that changes of several people keep apart.
// clang-format off
constexpr ScreenRow kScreens[] = {
    {"ChatLayer", layer<ChatLayer>, {.tag = ChatLayer::kTag, .z = 4, .frame = 5, .title = "chat", .order = {51, 51, 0, 50}, .viewsHiddenAfter = 0.1f}},
    {"ChatBar", node<ChatBar>},
    {"ChatMainMap", node<ChatMainMap>},
    {"ChatMsg", node<ChatMsg>},
    {"ChatPlayerInfo", node<ChatPlayerInfo>},
    {"Social_Layer", layer<Social_Layer>, {.tag = kTagSharedScreen, .z = 20}},
    {"SocialPiece", layer<SocialPiece>},
};
// clang-format on

}  // namespace

ScreenRows communicationScreens() { return kScreens; }
