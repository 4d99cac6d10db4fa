#pragma once

// A screen of one building, under kTagBuildingScreen and the building's number.
class BuildingScreen {
public:
    virtual ~BuildingScreen() = default;
    virtual void BuildRefresh() = 0;  // an order that was given here has been taken
    virtual void catchUp() {
        BuildRefresh();
    }  // the player has changed otherwise: nothing moves from its place
};
