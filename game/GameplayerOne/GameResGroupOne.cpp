/*
 * Sorts the building places open to one resource into those its factories hold and the first free
 * one. An unsuitable type gives 0 and an empty list.
 */
#include "game/GameplayerOne/GameResGroupOne.h"

#include "game/Gameplayerinfo/GamePlayerInfo.h"

int GameResGroupOne::getGameResGroupOnebyTpye(int type) {
    const GamePlayerInfo& player = *GamePlayerInfo::sharedGamePlayerInfo();
    const GamePlayerBuildingInfo& buildings = player.playerBuildingInfo;
    *this = {};
    if (type < buildings.MetalFactory || type > buildings.UraniumFactory) return 0;
    const bool isUranium = type == buildings.UraniumFactory;
    // Uranium factories have the places after kLastPlot to themselves; the other three types share
    // the ordinary plots.
    const int first = isUranium ? buildings.kLastPlot + 1 : buildings.kFirstPlot;
    const int last = isUranium ? buildings.kBuildings : buildings.kLastPlot;
    for (int number = first; number <= last; ++number) {
        int level = buildings.levelOf(number);
        bool isBusy = player.playerWorkingInfo.checkBuildingWorking(number) == 1;
        // A place at level 0 with work going on is taken: it is listed under its type and never
        // offered as free.
        bool isTaken = level > 0 || isBusy;
        if (isTaken && buildings.getBuilding_Int_Type_By_BuildingNO(number) == type) plots.push_back(number);
        if (freePlot == 0 && level == 0 && !isBusy) freePlot = number;
    }
    return freePlot;
}
