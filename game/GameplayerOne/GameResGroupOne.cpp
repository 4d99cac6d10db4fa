#include "game/GameplayerOne/GameResGroupOne.h"

#include "game/Gameplayerinfo/GamePlayerInfo.h"

int GameResGroupOne::getGameResGroupOnebyTpye(int type) {
    constexpr int kUranium = 4;
    const GamePlayerInfo& player = *GamePlayerInfo::sharedGamePlayerInfo();
    const GamePlayerBuildingInfo& buildings = player.playerBuildingInfo;
    *this = {};
    if (type < 1 || type > kUranium) return 0;
    int first = type == kUranium ? buildings.kLastPlot + 1 : buildings.kFirstPlot;
    int last = type == kUranium ? buildings.kBuildings : buildings.kLastPlot;
    for (int number = first; number <= last; ++number) {
        int level = buildings.levelOf(number);
        bool isBusy = player.playerWorkingInfo.checkBuildingWorking(number) == 1;
        bool isTaken = level > 0 || isBusy;
        if (isTaken && buildings.getBuilding_Int_Type_By_BuildingNO(number) == type) plots.push_back(number);
        if (freePlot == 0 && level == 0 && !isBusy) freePlot = number;
    }
    return freePlot;
}
