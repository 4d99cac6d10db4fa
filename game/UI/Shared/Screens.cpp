/*
 * Pairs the layouts of the shared bars, effects and reward views with the functions that make
 * their nodes. The table is only data: sharedScreens() hands it out in the form that
 * registerScreens() takes. No row sets a place, so placeOf() gives the default values for them.
 */
#include "game/UI/Shared/Cards.h"
#include "game/UI/Shared/Dimmer.h"
#include "game/UI/Shared/Err1Bar.h"
#include "game/UI/Shared/LockLayer.h"
#include "game/UI/Shared/Marks.h"
#include "game/UI/Shared/RewardViews.h"
#include "game/UI/Shared/SelectLayer.h"
#include "game/UI/Shared/SubMenuBG.h"
#include "game/UI/Shared/SubMenuBottom.h"
#include "game/UI/Shared/SubMenuTop.h"
#include "game/UI/Shared/SubSecondStage.h"
#include "game/UI/Shared/Subjects.h"

namespace {

// One to a line, so that changes of several people keep apart.
// clang-format off
constexpr ScreenRow kScreens[] = {
    {"Err1Bar", node<Err1Bar>},
    {"SelectLayer", node<SelectLayer>},
    {"ArrowAnimation", node<ArrowAnimation>},
    {"LockLayer", node<LockLayer>},
    {"FrameAni", node<FrameAni>},
    {"Loading_Ani", node<>},
    {"SubMenuTop", node<SubMenuTop>},
    {"SubMenuBG", node<SubMenuBG>},
    {"SubMenuBottom", node<SubMenuBottom>},
    {"SubSecondStage", node<SubSecondStage>},
    {"Dimmer", node<Dimmer>},
    {"BarShade", node<BarShade>},
    {"ThingInfo", node<ThingInfo>},
    {"RewardButton", node<RewardButton>},
    {"RewardNode", node<RewardNode>},
    {"LotteryBar", node<LotteryBar>},
    {"LotteryResults", node<LotteryResults>},
    {"LotteryResultsList", node<LotteryResultsList>},
};
// clang-format on

}  // namespace

// The span points into the constant table, which lives as long as the program, as
// registerScreens() requires.
ScreenRows sharedScreens() { return kScreens; }
