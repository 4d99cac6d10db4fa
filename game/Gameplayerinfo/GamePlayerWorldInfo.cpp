/*
 * Empties the centre and the cells; pixelX and pixelY keep their values.
 */
#include "game/Gameplayerinfo/GamePlayerWorldInfo.h"

void GamePlayerWorldInfo::cleanSharedPlayerWorldInfo() {
    centreX = centreY = 0;
    cells.fill({});
}
