#pragma once

#include <array>

#include "game/Gameplayerinfo/GameWorldListOne.h"

// The area of the world around the centre of the world map.
class GamePlayerWorldInfo {
public:
    void cleanSharedPlayerWorldInfo();

    int centreX = 0;  // cell
    int centreY = 0;
    int pixelX = 0;  // the place that was asked for last
    int pixelY = 0;
    std::array<GameWorldListOne, 63> cells;  // 7 columns of 9, from west to east and south to north
};
