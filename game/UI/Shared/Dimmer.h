#pragma once

#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"

// Marks the dark ground of a popup (layouts/Parts/Dimmer), which is its parent.
class Dimmer : public GameBaseUINode {
public:
    void onEnter() override;
    void onExit() override;
};

// The bars of a full screen may stand in front of its popups. This lies over such a bar, its parent, and is as
// dark as the grounds behind the bar make their screen.
class BarShade : public GameBaseUINode {
public:
    void visit(Renderer& renderer) override;
};
