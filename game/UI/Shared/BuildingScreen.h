#pragma once

// A screen of one building, under kTagBuildingScreen and the building's number.
class BuildingScreen {
public:
    virtual ~BuildingScreen() = default;
    virtual void BuildRefresh() = 0;  // an order that was given here has been taken
    // The player has changed otherwise: nothing moves from its place.
    virtual void catchUp() { BuildRefresh(); }
};
