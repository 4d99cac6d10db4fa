#include "game/UI/Mail/Arena_Email_Layer.h"
#include "game/UI/Mail/EmailLayer.h"
#include "game/UI/Mail/EmailPiece.h"
#include "game/UI/Mail/ReadEmailLayer.h"
#include "game/UI/Mail/WriteEmailLayer.h"
#include "game/UI/Shared/SceneTags.h"
#include "game/UI/Shared/Subjects.h"

namespace {

// One to a line, so that changes of several people keep apart.
// clang-format off
constexpr ScreenRow kScreens[] = {
    {"EmailLayer", layer<EmailLayer>, {.tag = kTagMailBox}},
    {"EmailPiece", node<EmailPiece>},
    {"Arena_Email_Layer", layer<Arena_Email_Layer>, {.tag = kTagArenaReports, .z = 5}},
    {"emailShowMore", node<emailShowMore>},
    {"ReadEmailLayer", node<ReadEmailLayer>, {.tag = kTagSharedScreen, .z = 29}},
    {"WriteEmailLayer", layer<WriteEmailLayer>, {.tag = 5999, .z = 50}},
};
// clang-format on

}  // namespace

ScreenRows mailScreens() { return kScreens; }
