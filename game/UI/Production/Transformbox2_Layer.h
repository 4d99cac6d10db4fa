#pragma once

#include "game/UI/Shared/Cards.h"

// Orders refits, and strengthened ships: each takes an old ship, resources and, when it is strengthened,
// items.
class Transformbox2_Layer : public OrderDialog {
public:
    void bind(LayoutBinder& layout) override;
    void refreshParameter() override;
    void ShipBuildButton(Node* sender, int event);

    int shipNumber = 1;  // its place in the production lists
    int lastOrderResult = 0;

protected:
    Order order(int count) const override;

private:
    Member<Sprite> _pictures[4], _shipPicture;
};
