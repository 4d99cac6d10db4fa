#pragma once

#include <string>

#include "game/Gameplayerinfo/GamePlayerArena.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/Gameplayerinfo/PlayerParts.h"

// The player as the screens have heard of him. What differs from him has changed since, whoever wrote it: no
// reader of a record and no request has to say what it touches.
class ShownPlayer {
public:
    // The parts that have changed since the last time. The day is the server's, when somebody has told it.
    PlayerParts catchUp(const std::string& day = {});
    // Since then, without a word from the server.
    bool hasBoostEnded() const;

private:
    static int runningBoosts();

    GamePlayerInfo _player = player();
    GamePlayerArena _arena = *GamePlayerArena::sharedGamePlayerArena();
    int _boosts = runningBoosts();
    std::string _day;
};
