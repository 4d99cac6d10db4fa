#pragma once

#include "game/UI/Shared/Question.h"
#include "game/UI/Shared/ScreenRow.h"

// What each subject brings to the whole: its Screens.cpp and its Questions.cpp define the tables, and the
// launch joins them all.
ScreenRows sharedScreens();
ScreenRows startScreens();
ScreenRows settingsScreens();
ScreenRows mainScreens();
ScreenRows productionScreens();
ScreenRows itemScreens();
ScreenRows commanderScreens();
ScreenRows taskScreens();
ScreenRows fleetScreens();
ScreenRows campaignScreens();
ScreenRows communicationScreens();
ScreenRows mailScreens();
ScreenRows noticeScreens();
ScreenRows worldScreens();
ScreenRows battleScreens();
ScreenRows allianceScreens();
ScreenRows arenaScreens();
ScreenRows laterScreens();  // without a class yet

Questions sharedQuestions();
Questions startQuestions();
Questions mainQuestions();
Questions productionQuestions();
Questions itemQuestions();
Questions commanderQuestions();
Questions taskQuestions();
Questions fleetQuestions();
Questions worldQuestions();
Questions communicationQuestions();
Questions allianceQuestions();
Questions arenaQuestions();
