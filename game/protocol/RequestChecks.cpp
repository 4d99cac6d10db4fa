#include "game/protocol/RequestChecks.h"

#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/RecordCutter.h"
#include "game/rules/Prices.h"

int crystalRefusal(int price) {
    const int crystals = player().playerResourcesInfo.getdiamondNumber();
    return crystals < price ? boundedSum(price, 10LL - crystals) : 0;
}

// What was over a minute ago is free: the reply tells that it has ended.
int finishNowRefusal(int secondsLeft) {
    return secondsLeft <= -60 ? 0 : crystalRefusal(price::finishNow(secondsLeft));
}
