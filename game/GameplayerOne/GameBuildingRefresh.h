#pragma once

#include "game/GameplayerOne/GamePlayerBuildingOne.h"

// A building for screens that refresh or inform, so that they do not disturb the one that the player opened.
class GameBuildingRefresh : public GamePlayerBuildingOne {
public:
    static GameBuildingRefresh* sharedGameBuildingRefresh() { return shared<GameBuildingRefresh>(); }

    // The same answers, without a line in the log. An empty plot has no picture here and no job.
    int getOneBuildingInfobyNumber(int number) { return showBuilding(player(), number); }
    int getOneBuildingInfobyType(int number, int type) { return showPlot(player(), number, type); }
};
