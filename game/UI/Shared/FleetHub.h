#pragma once

// What the fleet is for that the player sets up in the hub.
enum class FleetHubMode {
    Attack = 1,    // the shared fleet knows the place: end cell, mission type, name and level
    Defence = 3,   // of the home island
    Campaign = 4,  // a check point
    Elite = 6,     // a stage of the alliance's challenge
};

// Its screen, as others know it. It closes by itself once the fleet is under way or has fought.
class FleetHub {
public:
    enum Page { SetUp = 1, Missions = 2, Repair = 3 };

    virtual ~FleetHub() = default;
    // Stages count from 1. Items of an elite fight: 1 the first, 2 the second, 3 both.
    virtual void open(FleetHubMode mode, int stage, int page, int items) = 0;
};

// Opens it, from wherever it is called, over the screen in front: that one comes back afterwards, else the
// view that was there. Nothing when it cannot be opened.
FleetHub* openFleetHub(FleetHubMode mode, int stage = 0, int page = FleetHub::SetUp, int items = 0);
