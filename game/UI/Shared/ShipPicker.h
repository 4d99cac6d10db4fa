#pragma once

#include <functional>

#include "engine/scene/Node.h"

// Where the player chooses the ships for one place of the shared fleet. It stands over the screen on which
// that fleet is set up.
class ShipPicker {
public:
    virtual ~ShipPicker() = default;
    // `chosen` runs when the ships are in the fleet. Until then its place stays as it was.
    virtual void AddShipNode(int slot, std::function<void()> chosen) = 0;
};

// Opens it over the host.
void pickShips(Node* host, int slot, std::function<void()> chosen);
