/*
 * Declares the header of the commander screen, which draws the commander's values and refreshes
 * the bars beneath it.
 */
#pragma once

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"

// The commander's head, experience and energy, and the four things that he raises.
class CharacterInfo : public GameBaseUINode {
public:
    // The values run from 101 to 104 in this order, and the bars are found by them; a new tag
    // belongs at the end.
    enum Tag { kTagRank = 101, kTagLeadership, kTagFame, kTagDefence };

    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;

    void RefreshCharacterInfo();
    void RefreshCharacterInfo_EnergyUpdateButton();
    void EnergyUpdateButton(Node* sender, int event);

private:
    void showEnergy(float elapsed);

    Member<Label> _name, _level, _honour, _experience, _energy;
    Member<Sprite> _head, _experienceBar, _energyBar;
    Member<ControlButton> _buyEnergy;
};
