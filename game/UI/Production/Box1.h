#pragma once

#include "game/UI/Shared/Cards.h"

// A ship in a shipyard's list of orders.
class Box1 : public UnfoldingRow {
public:
    void bind(LayoutBinder& layout) override;

    void refreshBox1();
    void BoxquitButton(Node* sender, int event);
    void BoxAcceleratedateButton(Node* sender, int event);

    int shipNumber = 1;      // its place in the production lists
    int buildingNumber = 0;  // the shipyard

protected:
    Ref<Node> makeCard() override;

private:
    RowFace _face;
    Member<Label> _ownedCaption, _levelNeeded;
    Member<Sprite> _clock, _progress;
    Member<ControlButton> _list, _quit, _accelerate;
};
