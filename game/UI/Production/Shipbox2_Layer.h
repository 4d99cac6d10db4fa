#pragma once

#include "game/UI/Shared/Cards.h"

// Tells why ships were not ordered.
void showOrderResult(Node* inside, int result);

// Orders ships in one of the two shipyards.
class Shipbox2_Layer : public OrderDialog {
public:
    void bind(LayoutBinder& layout) override;
    void ShipBuildButton(Node* sender, int event);

    int shipNumber = 1;      // its place in the production lists
    int buildingNumber = 0;  // the shipyard
    int lastOrderResult = 0;

protected:
    Order order(int count) const override;
};
