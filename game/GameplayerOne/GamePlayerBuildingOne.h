#pragma once

#include <array>
#include <string>

#include "engine/base/Shared.h"
#include "game/GameplayerOne/Thing.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/rules/Needs.h"

// One building as a screen shows it: of the home port, numbers 1 to 15, or of the island, 16 to 50. The
// shared one is the building that the player opened last.
class GamePlayerBuildingOne : public Thing {
public:
    static GamePlayerBuildingOne* sharedGamePlayerBuildingOne() { return shared<GamePlayerBuildingOne>(); }
    int init() { return 1; }
    void cleanSharedBuildingInfo() { *this = {}; }

    // -1 when no building stands there: only its number and type are known then.
    int getOneBuildingInfobyNumber(int number, const GamePlayerInfo& player = ::player());
    // What an empty plot would hold with a factory of type 1 to 3; -1 for other types.
    int getOneBuildingInfobyType(int number, int type, const GamePlayerInfo& player = ::player());

    int number = 0;
    int type = 0;  // as in GamePlayerBuildingInfo
    std::string picture;
    int level = 0;
    int maximumLevel = 0;
    int unlockLevel = 0;          // of the command centre; 0 on the island
    bool isDemolishable = false;  // the factories of types 1 to 3
    bool isBusy = false;          // a job runs
    bool isIdle = true;           // the server has no job of it: one that is over may not be settled yet
    int secondsLeft = 0;          // of that job

    // Of the next level, 0 at the highest one.
    Needs needs;  // the command centre's level, then resources
    Costs costs{};
    std::array<int, 2> furtherCosts{};  // nothing asks for them yet
    int upgradeSeconds = 0;
    int ninth = 0;  // as in BuildingCostTable

protected:
    int showBuilding(const GamePlayerInfo& player, int building);
    int showPlot(const GamePlayerInfo& player, int plot, int factory);

private:
    void describe(const GamePlayerInfo& player);
    void showPictures();
    void showNextLevel(const GamePlayerInfo& player);
    void findJob(const GamePlayerInfo& player);
};
