#pragma once

#include "engine/draw/Label.h"
#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"

// How to reach the customer service.
class ContactLayer : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void ErrButton1(Node* sender, int event);  // closes
    void onBackButton1(Node* sender, int event);

private:
    Member<Label> _contacts;
};
