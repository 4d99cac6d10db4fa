#include "game/launch/GameCCBIConfig.h"

#include "game/UI/Shared/Subjects.h"

void GameCCBIConfig::setCCBIConfig() {
    for (auto screens : {sharedScreens, startScreens, settingsScreens, mainScreens, productionScreens,
                         itemScreens, commanderScreens, taskScreens, laterScreens})
        registerScreens(screens());
}
