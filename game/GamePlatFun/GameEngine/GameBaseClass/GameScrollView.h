#pragma once

#include <vector>

#include "engine/widget/ControlButton.h"
#include "engine/widget/ScrollView.h"

// A scroll view over large tap areas: controls registered with it rest while a finger is down, so that a drag
// over them never presses them, and a tap that did not move is passed on to them afterwards. It claims every
// touch early and takes it from nobody.
class GameScrollView : public ScrollView {
public:
    static Ref<GameScrollView> create() { return engine::create<GameScrollView>(); }
    static Ref<GameScrollView> create(Size viewSize, Node* container);

    // Kinds: "_GameScrollView_SupportControl_GameElementNode" and
    // "_GameScrollView_SupportControl_ControlButton"; any other does nothing.
    void addTouchObj(Node* object, std::string_view kind);
    bool isTouchInside(const Touch* touch) const;

    void registerWithTouchDispatcher() override;
    bool onTouchBegan(Touch* touch) override;
    void onTouchMoved(Touch* touch) override;
    void onTouchEnded(Touch* touch) override;
    void onTouchCancelled(Touch* touch) override;
    void updateControlTouchEnded(float elapsed);

private:
    void setControlsAwake(bool awake);
    void press(const std::vector<Weak<Node>>& controls);

    std::vector<Weak<Node>> _elementNodes, _controlButtons;
    Ref<Touch> _tap;                            // as it is passed on
    std::vector<Weak<ControlButton>> _pressed;  // by it
    bool _moved = false;
};
