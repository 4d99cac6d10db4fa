#include "game/UI/Campaign/Islands.h"

#include <algorithm>

#include "game/Gameplayerinfo/GamePlayerInfo.h"

namespace {

char signOf(int checkPoint) {
    return GamePlayerInfo::sharedGamePlayerInfo()->playerCheckPoints.getCheckPointStatus(checkPoint);
}

}  // namespace

int islandReached(int islands) {
    int reached = 0;
    while (reached < islands * kPointsOfIsland && signOf(reached + 1) != 'A') ++reached;
    return std::max(reached - 1, 0) / kPointsOfIsland + 1;
}

int starsOfIsland(int island) {
    int stars = 0;
    for (int point = 1; point <= kPointsOfIsland; ++point)
        if (const char sign = signOf(kPointsOfIsland * (island - 1) + point); sign >= '1' && sign <= '3')
            stars += sign - '0';
    return stars;
}

int checkPointStatus(int checkPoint, int before) {
    const char sign = signOf(checkPoint);
    if (sign == 'A') return kLocked;
    return sign >= '0' && sign <= '3' ? sign - '0' : before;
}
