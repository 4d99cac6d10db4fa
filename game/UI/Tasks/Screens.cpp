#include "game/UI/Shared/SceneTags.h"
#include "game/UI/Shared/Subjects.h"
#include "game/UI/Tasks/DailyBaiLeHui.h"
#include "game/UI/Tasks/DailyLotto.h"
#include "game/UI/Tasks/DailyRewardLayer2.h"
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
    {"DailyBaiLeHui", layer<DailyBaiLeHui>, {.tag = kTagSharedScreen}},  // what the day gives
    {"DailyLotto", node<DailyLotto>},
    {"DailyTaskPiece", node<DailyTaskPiece>},
    {"DailyRewardLayer2", node<DailyRewardLayer2>},
    {"RedemptionCodeLayer", node<RedemptionCodeLayer>},
    {"VIPLayer", layer<VIPLayer>, {.tag = kTagSharedScreen, .z = 30}},
    {"VIPPiece", node<VIPPiece>},
};
// clang-format on

}  // namespace

ScreenRows taskScreens() { return kScreens; }
