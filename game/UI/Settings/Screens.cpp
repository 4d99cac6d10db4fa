#include "game/UI/Settings/ContactLayer.h"
#include "game/UI/Settings/FAQlayer.h"
#include "game/UI/Settings/SetGameParameter.h"
#include "game/UI/Settings/SetInvitation.h"
#include "game/UI/Settings/SetlanguageLayer.h"
#include "game/UI/Settings/SyssetLayer.h"
#include "game/UI/Shared/SceneTags.h"
#include "game/UI/Shared/Subjects.h"

namespace {

// One to a line, so that changes of several people keep apart.
// clang-format off
constexpr ScreenRow kScreens[] = {
    {"SyssetLayer", layer<SyssetLayer>, {.tag = kTagSettings, .z = 4, .frame = 4, .title = "options", .order = {41, 41, 0, 40}}},
    {"SetlanguageLayer", node<SetlanguageLayer>},
    {"ContactLayer", node<ContactLayer>},
    {"SetGameParameter", node<SetGameParameter>},
    {"FAQlayer", layer<FAQlayer>, {.tag = 1101}},
    {"SetInvitation", node<SetInvitation>},
};
// clang-format on

}  // namespace

ScreenRows settingsScreens() { return kScreens; }
