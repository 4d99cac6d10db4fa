#include "app/shots/Walker.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/UI/Main/MainMap.h"
#include "game/UI/Production/BuildingLayer.h"
#include "game/UI/Production/ShipmxLayer.h"
#include "game/UI/Shared/Cards.h"
#include "game/UI/Shared/SceneTags.h"

namespace {

using Buildings = GamePlayerBuildingInfo;

// The screen of a building, in place of the one that stands.
BuildingLayer* screenOf(int building) {
    return Walker::game()->childByTag<BuildingLayer>(kTagBuildingScreen + building);
}
bool open(int building, int page = 1) {
    for (int other = 1; other <= Buildings::kStrengtheningWorkshop; ++other)
        if (BuildingLayer* screen = screenOf(other)) Walker::game()->leaveScreen(screen);
    Walker::game()->portMap()->getBuildInfo(building);
    if (!screenOf(building)) return false;
    screenOf(building)->showPage(page);
    return true;
}
bool unfold(int building, int number) {
    auto* list = screenOf(building)->childByTag<RowList>(BuildingLayer::kTagOrders);
    auto* row = list->container()->childByTag<UnfoldingRow>(1000 + number);
    if (row) row->unfold();
    return row;
}

}  // namespace

// The buildings of the port, and what they make.
Chapter productionChapter() {
    return {"production",
            true,
            {
                {"command-centre", [] { return Walker::enterPort() && open(Buildings::kCommandCentre); }},
                {"command-centre-about", [] { return open(Buildings::kCommandCentre, 2); }},
                {"mint", [] { return open(2); }},
                {"shipyard", [] { return open(Buildings::kShipyard); }},
                {"shipyard-at-work",
                 [] {
                     GamePlayerInfo& player = *GamePlayerInfo::sharedGamePlayerInfo();
                     player.playerWorkingInfo.buildings[1] = {Buildings::kShipyard, 0, 9'000};
                     return open(Buildings::kShipyard);
                 }},
                {"highest-level",
                 [] {
                     GamePlayerInfo::sharedGamePlayerInfo()->playerBuildingInfo.setLevel(4, 60);
                     return open(4);
                 }},
                {"shipyard-orders", [] { return open(Buildings::kShipyard, 2); }},
                {"shipyard-card", [] { return unfold(Buildings::kShipyard, 9); }},
                {"ship-details",
                 [] {
                     BuildingLayer* yard = screenOf(Buildings::kShipyard);
                     return ShipmxLayer::open(yard, yard, 28, 60), true;
                 }},
                {"shipyard-queue", [] { return open(Buildings::kShipyard, 3); }},
                {"shipyard-no-queue", [] { return open(Buildings::kSecondShipyard, 3); }},
                {"refit-yard", [] { return open(Buildings::kRefitYard, 2); }},
                {"refit-card", [] { return unfold(Buildings::kRefitYard, 5); }},
                {"strengthening-card",
                 [] {
                     GamePlayerInfo& player =
                         *GamePlayerInfo::sharedGamePlayerInfo();  // opens at the very end
                     player.playerBuildingInfo.setLevel(Buildings::kStrengtheningWorkshop, 8);
                     player.playerShipInfo.setShipQuantity(5, 40);
                     return open(Buildings::kStrengtheningWorkshop, 2) &&
                            unfold(Buildings::kStrengtheningWorkshop, 21);
                 }},
                {"workshop", [] { return open(Buildings::kWorkshop, 2); }},
                {"workshop-card", [] { return unfold(Buildings::kWorkshop, 3); }},
                {"workshop-queue", [] { return open(Buildings::kWorkshop, 3); }},
            }};
}
