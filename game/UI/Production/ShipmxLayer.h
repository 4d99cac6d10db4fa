#pragma once

#include <array>

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/Production/ShipClass.h"

// All about the shared ship: its values, and in green what technologies, the commander and the alliance add.
class ShipmxLayer : public GameBaseUINode, public ShipClass {
public:
    // For the ship at this place of the production lists.
    static void open(Node* screen, Node* owner, int shipNumber, int level);

    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void Refresh();
    void Fullbutton(Node* sender, int event);
    void onClearNode() { removeFromParent(); }

private:
    Member<Label> _shipName, l_title, _number, _attacktype, _description;
    Member<Label> _attack, _accuracy, _crit, _life, _leida, _defense;
    Member<Sprite> shipLogo, attacktype;
    Member<ControlButton> Full_button;
    std::array<Ref<Label>, 6> _bonuses;
};
