#pragma once

#include "engine/base/Shared.h"
#include "engine/widget/ControlButton.h"

// A button on a map that can be dragged and pinched. It leaves every touch to the map too, and a step of more
// than 5 points between two moves, or a finger that has strayed, makes the press a drag: no tap is reported
// then. While one such button is held by a finger that has not moved yet, the others refuse touches.
class ControlButtonEx : public ControlButton {
public:
    static Ref<ControlButtonEx> create() { return engine::create<ControlButtonEx>(); }
    static Ref<ControlButtonEx> create(std::string_view title, std::string_view fontName, float fontSize);

    // Takes taps only where this picture is drawn, not all over the rectangle around it.
    void setShape(Frame* picture) { _shape = picture; }

    bool reaches(Point worldPoint) const override;
    void registerWithTouchDispatcher() override;
    bool onTouchBegan(Touch* touch) override;
    void onTouchMoved(Touch* touch) override;
    void onTouchEnded(Touch* touch) override;

private:
    Ref<Frame> _shape;
};

// Knows the one button that is held by a finger that has not moved yet.
class ControlButtonExDispatcher : public Object {
public:
    static ControlButtonExDispatcher* sharedControlButtonExDispatcher() {
        return shared<ControlButtonExDispatcher>();
    }

    bool isPressed() const;
    void setPressed(ControlButtonEx* button) { _pressed = button; }

private:
    Weak<ControlButtonEx> _pressed;
};
