#include "game/UI/Shared/SceneTags.h"
#include "game/UI/Shared/Subjects.h"
#include "game/UI/Tasks/TaskLayer.h"
#include "game/UI/Tasks/TaskPiece.h"
#include "game/UI/Tasks/VIPLayer.h"

namespace {

// One to a line, so that changes of several people keep apart.
// clang-format off
constexpr ScreenRow kScreens[] = {
    {"TaskLayer", layer<TaskLayer>, {.tag = kTagTaskScreen, .frame = 1, .title = "task"}},
    {"TaskBar", node<TaskBar>},
    {"TaskPiece", node<TaskPiece>},
    {"TaskInformationLayer", node<TaskInformationLayer>},
    {"VIPLayer", layer<VIPLayer>, {.tag = kTagSharedScreen, .z = 30}},
    {"VIPPiece", node<VIPPiece>},
};
// clang-format on

}  // namespace

ScreenRows taskScreens() { return kScreens; }
