#include "game/GamePlatFun/GameEngine/GameBaseClass/ControlButtonEx.h"

#include "engine/draw/DrawnShape.h"
#include "game/core/HelperX.h"

namespace {
constexpr int kPriority = 3;
constexpr float kDragStep = 5;  // points between two moves, in the button's own space

ControlButtonExDispatcher& dispatcher() {
    return *ControlButtonExDispatcher::sharedControlButtonExDispatcher();
}
}  // namespace

Ref<ControlButtonEx> ControlButtonEx::create(std::string_view title, std::string_view fontName,
                                             float fontSize) {
    Ref<ControlButtonEx> button = create();
    button->setTitleFont(fontName, fontSize);
    button->setTitle(title);
    return button;
}

// Once it is pressed, the finger may tremble.
bool ControlButtonEx::reaches(Point worldPoint) const {
    if (!_shape || isPushed()) return ControlButton::reaches(worldPoint);
    return covers(worldPoint) && isDrawnAt(*_shape, toNodeSpace(worldPoint));
}

void ControlButtonEx::registerWithTouchDispatcher() {
    setTouchRole({.priority = kPriority});
    ControlButton::registerWithTouchDispatcher();
}

bool ControlButtonEx::onTouchBegan(Touch* touch) {
    if (dispatcher().isPressed() || isPushed()) return false;
    if (!ControlButton::onTouchBegan(touch) || !isPushed()) return false;
    dispatcher().setPressed(this);
    return true;
}

void ControlButtonEx::onTouchMoved(Touch* touch) {
    dispatcher().setPressed(nullptr);
    const float step = distance(toNodeSpace(touch->previous), toNodeSpace(touch->location));
    if (step > kDragStep || touch->hasStrayed())
        dropPress();
    else
        ControlButton::onTouchMoved(touch);
}

void ControlButtonEx::onTouchEnded(Touch* touch) {
    if (isPushed()) HelperX::gameCCLog("-----Touch End -----");
    ControlButton::onTouchEnded(touch);
}

// A press that has ended in any way, also with its button off the stage, holds no other button up.
bool ControlButtonExDispatcher::isPressed() const {
    Ref<ControlButtonEx> button = _pressed.lock();
    return button && button->isPushed();
}
