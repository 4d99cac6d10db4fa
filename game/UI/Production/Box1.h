#pragma once

#include "game/UI/Production/ShipRow.h"

// A ship in a shipyard's list of orders.
class Box1 : public ShipRow {
public:
    void bind(LayoutBinder& layout) override;
    void refreshBox1();

    int buildingNumber = 0;  // the shipyard

protected:
    Ref<Node> makeCard() override;
};
