#pragma once

#include "game/GameplayerOne/GamePlayerShipOne.h"
#include "game/UI/Shared/Cards.h"

// A ship that can be ordered, with the card that does it below: what the rows of shipyards and of the refit
// yard have in common.
class ShipRow : public UnfoldingRow {
public:
    void BoxquitButton(Node* sender, int event);
    void BoxAcceleratedateButton(Node* sender, int event);

    int shipNumber = 1;  // its place in the production lists

protected:
    void bindShip(LayoutBinder& layout, std::string_view list, std::string_view arrow);
    // While it is not offered, the text of the key says which level it takes.
    void showShip(const GamePlayerShipOne& ship, int seconds, bool isOffered, std::string_view levelKey);

private:
    RowFace _face;
    Member<Label> _ownedCaption, _levelNeeded;
    Member<Sprite> _clock, _progress;
    Member<ControlButton> _list, _quit, _accelerate;
};
