#pragma once

#include <array>
#include <string>
#include <string_view>

// The levels of the player's buildings, which are known by their number: 1 to 15 stand in the home port, 16
// to 45 are the island's plots, 46 to 50 its uranium factories.
//
// Levels 1 to 60 are built; 0 can be built, -1 and -2 wait for the command centre.
class GamePlayerBuildingInfo {
public:
    static constexpr int kFirstPlot = 16;
    static constexpr int kLastPlot = 45;
    static constexpr int kBuildings = 50;
    // Those of the port that rules ask for.
    static constexpr int kCommandCentre = 1, kResearchCentre = 3, kWorkshop = 6, kRefitYard = 7,
                         kShipyard = 11, kSecondShipyard = 12, kStrengtheningWorkshop = 13;
    // What stands there: of the types below, those that rules ask for.
    enum Type { MetalFactory = 1, UraniumFactory = 4, Warehouse = 10 };

    GamePlayerBuildingInfo() { cleanSharedBuildingInfo(); }
    int init() { return 1; }
    void cleanSharedBuildingInfo();

    int getBuildingInfoFromNetString(std::string_view record);

    std::string getBuildingLevel(int number) const;  // two characters
    int levelOf(int number) const;                   // 0 for a number that no building has
    void setLevel(int number, int level);

    // 1 metal, 2 oil, 3 silicon, 4 uranium factory, 5 mint, 6 shipyard, 7 command centre, 8 research centre,
    // 9 workshop, 10 warehouse, 11 bombers, 12 missile vehicles, 13 coastal guns, 14 refit yard, 15
    // strengthening workshop; 0 for an empty plot, -1 for a number that no building has.
    int getBuilding_Int_Type_By_BuildingNO(int number) const;
    std::string getBuildingType(int number) const;  // of plots and uranium factories only, else "ERR"
    int setBuildingType(int number, int type);
    int resetBuildingLevel(int number);  // the place is empty again
    // The last places of the island take uranium factories alone.
    static constexpr bool isMine(int number) { return number > kLastPlot && number <= kBuildings; }

    static std::string int2str(int number) { return std::to_string(number); }
    static int str2int(std::string_view text);

    bool operator==(const GamePlayerBuildingInfo&) const = default;

private:
    static bool isPlot(int number) { return number >= kFirstPlot && number <= kLastPlot; }

    std::array<int, kBuildings> _levels;
    std::array<int, kLastPlot - kFirstPlot + 1> _plotTypes;
};
