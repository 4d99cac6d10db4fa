#pragma once

#include <string_view>

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/input/TouchDispatcher.h"
#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"

// The wait lock: keeps every tap while a request is in flight, a screen is being built or a payment runs.
// After a second it shows that it waits; after twenty it gives up, unless told not to.
class LockLayer : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void onEnter() override;
    void onExit() override;

    void showIcon(float elapsed);
    void QuitGame(float elapsed);
    void showNotice(std::string_view text);  // why it takes long, over a darker screen
    void onBackButton1(Node* sender, int event);
    void onClearLayer(float elapsed);

    bool m_bQuitGame = true;  // gives up

private:
    Member<ControlButton> _backButton;
    Member<Sprite> _icon, _icons[3];
    Ref<Label> m_lblNotice;
    TouchDispatcher::Tap _tap;  // by which the player has asked for what it waits for
};
