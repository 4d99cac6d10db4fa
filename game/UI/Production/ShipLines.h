#pragma once

#include "game/Gameplayerinfo/GamePlayerWorkingInfo.h"
#include "game/net/GameSysLoginInfo.h"

// The four queues in which ships are built, refitted or strengthened: each belongs to a building.
struct ShipLine {
    int building;
    int index;  // among the player's queues
    int kind;   // 1 builds, 2 refits, 3 strengthens
    const char* finishLog;
    int (GameSysLoginInfo::*finish)();
    const char* cancelLog;
    int (GameSysLoginInfo::*cancel)(int place);
};

const ShipLine* shipLineOf(int building);  // nothing for a building that makes no ships
const GamePlayerWorkingInfo::Queue& shipQueue(const ShipLine& line);
