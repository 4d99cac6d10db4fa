#pragma once

#include "game/UI/Production/ShipClass.h"
#include "game/UI/Shared/Rows.h"

// The card under a ship of a list: its strength, a way to all about it, and the dialog in which it is
// ordered.
class Box2 : public GameBaseUINode, public ShipClass {
public:
    void bind(LayoutBinder& layout) override;

    void RefreshNode();  // from the shared ship
    void ShipInfoButton(Node* sender, int event);

    int shipNumber = 1;  // its place in the production lists

private:
    Member<Label> _attack, _life, _attacktype, _description;
    Member<Sprite> shipLogo, attacktype;
    Member<ControlButton> ShipInfo;
};
