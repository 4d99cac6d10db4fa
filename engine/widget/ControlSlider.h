#pragma once

#include <string_view>

#include "engine/draw/BarTimer.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/Control.h"

namespace engine {

// A value between a minimum and a maximum, which may be equal. Setting the value by code reports a change,
// also when lowering the maximum lowers the value. While it is dragged, the scroll view around it stands
// still.
class ControlSlider : public Control {
public:
    static Ref<ControlSlider> create(std::string_view track, std::string_view progress,
                                     std::string_view thumb);

    void setMinimumValue(float value);
    void setMaximumValue(float value);
    void setValue(float value);
    float value() const { return value_; }
    void setEnabled(bool enabled) override;
    bool onTouchBegan(Touch* touch) override;
    void onTouchMoved(Touch* touch) override;
    void onTouchEnded(Touch* touch) override;
    void onTouchCancelled(Touch* touch) override;

private:
    float within(float value) const;
    void showValue();
    void follow(const Touch& touch);

    Ref<BarTimer> progress_;
    Ref<Sprite> thumb_;
    Weak<Touch> finger_;
    float minimum_ = 0, maximum_ = 1, value_ = 0;
};

}  // namespace engine
