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
    {"IslandStatePropsBar", layer<>},
};
// clang-format on

}  // namespace

ScreenRows laterScreens() { return kScreens; }
