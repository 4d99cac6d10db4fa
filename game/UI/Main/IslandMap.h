#pragma once

#include <string>

#include "engine/service/NotificationCentre.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"

class GameBuildingRefresh;
class GameElementNode;

// The island's land: its plots, empty, under construction or with a factory on them.
class IslandMap : public GameBaseUINode {
public:
    enum Tag { kTagPlot = 400 };  // and the plot's number

    void fristAddNode();
    void RefreshIslandBulidingAll();
    void RefreshIslandBuliding(int number);
    void getislandBuildInfo(int number);  // opens the plot's screen
    void onBuildingTap(const Payload& element);
    void onBuildingFinished(const Payload&) {}
    void cleanButtonNotify();

    Point getislandpoint(int number) const;
    std::string islandbuildingPNG(int code) const;

private:
    void showFactory(GameElementNode& element, int number, const GameBuildingRefresh& building);
};
