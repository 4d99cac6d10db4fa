#pragma once

#include "game/UI/Shared/ScreenRow.h"

// What each subject brings to the whole: its Screens.cpp defines the table, and the launch joins them all.
ScreenRows sharedScreens();
ScreenRows startScreens();
ScreenRows settingsScreens();
ScreenRows mainScreens();
ScreenRows productionScreens();
ScreenRows itemScreens();
ScreenRows commanderScreens();
ScreenRows taskScreens();
ScreenRows fleetScreens();
ScreenRows fightScreens();
ScreenRows laterScreens();  // without a class yet
