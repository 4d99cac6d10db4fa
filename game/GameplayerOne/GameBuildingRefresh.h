#pragma once

#include "game/GameplayerOne/GamePlayerBuildingOne.h"

// A building for screens that refresh or inform, so that they do not disturb the one that the player opened.
class GameBuildingRefresh : public GamePlayerBuildingOne {
public:
    static GameBuildingRefresh* sharedGameBuildingRefresh() { return shared<GameBuildingRefresh>(); }
};
