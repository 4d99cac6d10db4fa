#pragma once

#include <string_view>

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/Control.h"

namespace engine {

// On or off, with a caption for each. Setting it by code reports a change too.
class ControlSwitch : public Control {
public:
    static Ref<ControlSwitch> create(std::string_view mask, std::string_view on, std::string_view off,
                                     std::string_view thumb, Label* onLabel, Label* offLabel);

    void setOn(bool on);
    bool isOn() const { return on_; }
    void draw(Renderer& renderer) override;
    bool onTouchBegan(Touch* touch) override;
    void onTouchMoved(Touch* touch) override;
    void onTouchEnded(Touch* touch) override;
    void onTouchCancelled(Touch* touch) override;

private:
    Ref<Frame> mask_, onFrame_, offFrame_;
    Ref<Sprite> thumb_;
    Ref<Label> onLabel_, offLabel_;
    bool on_ = true;
};

}  // namespace engine
