/*
 * Sets the stage for measuring: a window to draw into, then a player whose port is full.
 * openGameWindow() prepares folders, texts and configuration, and makePlayer() fills the one
 * shared player that the game's screens read.
 */
#pragma once

#include <ctime>
#include <filesystem>
#include <memory>

#include "engine/device/Application.h"
#include "engine/service/Files.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/launch/GameCCBIConfig.h"
#include "game/net/GameSysLoginInfo.h"
#include "tests/support/SamplePlayer.h"

// Offscreen and in English; nothing where no graphics driver works.
inline std::unique_ptr<Window> openGameWindow() {
    // Both folders are named before the window opens; what gets written goes to the system's
    // temporary folder.
    files::setAssetFolder(ASSET_FOLDER);
    files::setWritableFolder(std::filesystem::temp_directory_path().string() + "/");
    auto window = Window::open({{640, 1136}, true, "bench"});
    if (!window) return nullptr;
    GameSysLoginInfo::sharedGameSysLoginInfo()->ServerchangeDefTextList(3);
    GameCCBIConfig::sharedGameCCBIConfig()->setCCBIConfig();
    return window;
}

// Signs a player in who owns everything and has jobs everywhere.
inline void makePlayer() {
    auto* player = GamePlayerInfo::sharedGamePlayerInfo();
    // The cast assigns only the PlayerRecord part; the player's other members keep what they had
    // and are set below where needed.
    static_cast<PlayerRecord&>(*player) = grownPlayer();
    GamePlayerBuildingInfo& buildings = player->playerBuildingInfo;
    // Buildings are numbered from 1, so the last number is included, whereas the jobs below are
    // stored from 0: place 0 holds building 1.
    for (int number = 1; number <= buildings.kBuildings; ++number) {
        buildings.setLevel(number, 12);
        buildings.setBuildingType(number, 3);
    }
    player->m_lParseTime = time(nullptr);
    for (int i = 0; i < 7; ++i) player->playerWorkingInfo.buildings[i] = {i + 1, 0, 3000};
    for (auto& line : player->playerWorkingInfo.shipLines) line[0] = {5, 10, 3000};
    player->m_strMsgBuffer.clear();
    // Comes last, after the levels and jobs it may count on.
    player->Calculated_on_basic_data();
}
