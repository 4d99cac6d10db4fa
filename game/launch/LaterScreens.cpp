#include "game/UI/Shared/SceneTags.h"
#include "game/UI/Shared/Subjects.h"

namespace {

// Names that the loader knows though no layout of the game has them: what one held would show, and nothing
// would answer.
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
