#pragma once

#include "game/GamePlatFun/GameEngine/GameBaseClass/Tags.h"

// Where things stand under the root of the game scene. A full screen's tag stands in its row (Screens.cpp of
// its subject) and here only when others look for the screen.
constexpr int kTagPortZoom = 9101;    // the home port
constexpr int kTagPlanetZoom = 9102;  // the island with its lots
constexpr int kTagWorldMap = 9110;
constexpr int kTagBarLayer = 9103;  // holds the bars
constexpr int kTagShortcutHolder = 9333;
constexpr int kTagCoordHolder = 9111;
constexpr int kTagStageScroll = 9222, kTagStageContainer = 8222;
constexpr int kTagStageMap = 222;
constexpr int kTagStageClose = 9223;
constexpr int kTagPromptHolder = 9104;
constexpr int kTagErrNotice = 9999103;  // the one error notice; further errors go to the notice strip
constexpr int kTagMembershipNotice = 9999104;
constexpr int kTagAnnouncement = 3010;
constexpr int kTagBuildingScreen = 500;  // and the building's number
constexpr int kTagSharedScreen = 5555;   // several full screens that never show together: test the class
constexpr int kTagCommander = 300, kTagIslandState = 200;
constexpr int kTagFleetHub = 601, kTagMailBox = 613, kTagItemScreen = 952, kTagEliteScreen = 798;
constexpr int kTagEliteFleetHub = 701;
constexpr int kTagTaskScreen = 951, kTagStoryTasks = 4001, kTagDailyTasks = 4002;  // the lists are its own
constexpr int kTagArenaReports = 1002, kTagBookmarks = 7701;
constexpr int kTagSettings = 600, kTagGameSettings = 557, kTagInviterScreen = 672;
constexpr int kTagServerListInGame = 556;
constexpr int kTagShipDetails = 9901;
constexpr int kTagShipPicker = 5555;  // on the screen that sets up the fleet
constexpr int kTagTargetPopup = 755, kTagScoutReport = 600;
constexpr int kTagGuide1 = 888880, kTagGuide2 = 888881;

// The bars and backgrounds of the five frames in which full screens stand.
constexpr int kFrameTags[] = {0, 19900, 19800, 19700, 19600, 19500};
constexpr int kTagSettingsTitle = kFrameTags[4] + 1;

// In the port's and the island's picture.
constexpr int kTagPortMap = 101, kTagPlanetMap = 102, kTagCityButton = 101;
// In the holders.
constexpr int kTagCharacterBar = 103, kTagChatBar = 104, kTagMenuBar = 105;
constexpr int kTagShortcutLayer = 333, kTagCoordinateBar = 111, kTagPromptLayer = 106;
// In the menu bar: scroll view, container, function menu.
constexpr int kTagMenuScroll = 300, kTagMenuContainer = 3, kTagFunctionMenu = 12;
