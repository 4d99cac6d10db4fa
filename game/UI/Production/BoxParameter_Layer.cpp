#include "game/UI/Production/BoxParameter_Layer.h"

#include "game/GameplayerOne/GamePlayerBuildingOne.h"

void BoxParameter_Layer::bind(LayoutBinder& layout) {
    _needs.bind(layout, {"sort1", "metal", "oil", "silicon"});
}

void BoxParameter_Layer::refreshParameter() {
    const GamePlayerBuildingOne& building = *GamePlayerBuildingOne::sharedGamePlayerBuildingOne();
    setVisible(building.level < building.maximumLevel);
    Needs needs = building.needs;
    // Nothing stands above the command centre: its own line stays free.
    if (needs.empty() || needs[0].key != "commandCenter") needs.insert(needs.begin(), Need{});
    _needs.show(needs, building.isBusy);
}
