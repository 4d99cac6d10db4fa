#pragma once

#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"

// The bar at the lower edge of full screens, the title bar's counterpart.
class SubMenuBottom : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void onInAniComplete(Node* node);
    void HideTop(bool show);
    void RemoveAndClearBottom();
};
