#include "game/protocol/RequestChecks.h"

#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/tables/Levels.h"

int crystalRefusal(int price) {
    int crystals = GamePlayerInfo::sharedGamePlayerInfo()->playerResourcesInfo.getdiamondNumber();
    return crystals < price ? price - crystals + 10 : 0;
}

int finishNowRefusal(int secondsLeft) { return crystalRefusal(finishNowPrice(secondsLeft)); }
