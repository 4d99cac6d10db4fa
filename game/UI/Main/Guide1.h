#pragma once

#include "engine/draw/Label.h"
#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"

// The guide's first card. It leads into a battle that cannot be won, by itself when nobody taps.
class Guide1 : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void schedule_onBackButton1(float elapsed);
    void onBackButton1(Node* sender, int event);

private:
    Member<Label> _title;
    Member<ControlButton> _backButton;
};
