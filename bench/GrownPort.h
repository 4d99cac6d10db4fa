#pragma once

#include <ctime>

#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "tests/support/SamplePlayer.h"

// Signs a player in who owns everything and has jobs everywhere.
inline void makePlayer() {
    auto* player = GamePlayerInfo::sharedGamePlayerInfo();
    static_cast<PlayerRecord&>(*player) = grownPlayer();
    GamePlayerBuildingInfo& buildings = player->playerBuildingInfo;
    for (int number = 1; number <= buildings.kBuildings; ++number) {
        buildings.setLevel(number, 12);
        buildings.setBuildingType(number, 3);
    }
    player->m_lParseTime = time(nullptr);
    for (int i = 0; i < 7; ++i) player->playerWorkingInfo.buildings[i] = {i + 1, 0, 3000};
    for (auto& line : player->playerWorkingInfo.shipLines) line[0] = {5, 10, 3000};
    player->m_strMsgBuffer.clear();
    player->Calculated_on_basic_data();
}
