#pragma once

// The map of the world, the third view of the game scene.
class WorldView {
public:
    virtual ~WorldView() = default;
    virtual void enter() = 0;  // the player looks out from his island
};
