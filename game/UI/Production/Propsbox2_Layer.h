#pragma once

#include "game/UI/Shared/Cards.h"

// Orders items in the workshop.
class Propsbox2_Layer : public OrderDialog {
public:
    void bind(LayoutBinder& layout) override;
    void PropsBuildButton(Node* sender, int event);

    int serviceNumber = 1;

protected:
    Order order(int count) const override;
};
