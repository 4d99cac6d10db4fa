#include "game/launch/GameCCBIConfig.h"

#include "game/UI/Shared/Subjects.h"

void GameCCBIConfig::setCCBIConfig() {
    // One to a line, so that changes of several people keep apart.
    // clang-format off
    for (auto screens : {
             sharedScreens,
             startScreens,
             settingsScreens,
             mainScreens,
             productionScreens,
             itemScreens,
             commanderScreens,
             taskScreens,
             fleetScreens,
             campaignScreens,
             communicationScreens,
             mailScreens,
             noticeScreens,
             worldScreens,
             battleScreens,
             allianceScreens,
             arenaScreens,
             laterScreens,
         })
        registerScreens(screens());
    for (auto questions : {
             sharedQuestions,
             startQuestions,
             mainQuestions,
             productionQuestions,
             itemQuestions,
             commanderQuestions,
             taskQuestions,
             fleetQuestions,
             worldQuestions,
             communicationQuestions,
             allianceQuestions,
             arenaQuestions,
         })
        registerQuestions(questions());
    // clang-format on
}
