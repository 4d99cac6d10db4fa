#pragma once

#include <string_view>

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/Control.h"

namespace engine {

// On or off, with a caption for each. A tap turns it over, a drag takes the thumb along. Setting it by code
// reports a change too.
class ControlSwitch : public Control {
public:
    // The mask's picture gives the size; the captions may be missing.
    static Ref<ControlSwitch> create(std::string_view mask, std::string_view on, std::string_view off,
                                     std::string_view thumb, Label* onLabel, Label* offLabel);

    void setOn(bool on);
    bool isOn() const { return on_; }
    void draw(Renderer& renderer) override;
    void onFrame(float elapsed) override;
    bool onTouchBegan(Touch* touch) override;
    void onTouchMoved(Touch* touch) override;
    void onTouchEnded(Touch* touch) override;
    void onTouchCancelled(Touch* touch) override;

private:
    void addCaption(Label* label, float left);
    void showThumb(float place);
    void endDrag(bool on);

    Ref<Frame> onFrame_, offFrame_;
    Ref<Sprite> thumb_;
    Ref<Label> onLabel_, offLabel_;
    Weak<Touch> finger_;
    bool on_ = true, dragged_ = false;
    float place_ = 1;  // of the thumb: 0 off, 1 on
};

}  // namespace engine
