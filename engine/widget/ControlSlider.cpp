/*
 * Joins a track, a filled bar and a thumb into a control that holds one number. A touch passes
 * through follow(), which turns its place into a value, and on to setValue(), which limits, shows
 * and reports it. showValue() goes the other way, from the value to the thumb's place and the
 * bar's length, so the two must use the same geometry.
 */
#include "engine/widget/ControlSlider.h"

#include <algorithm>

#include "engine/widget/ScrollView.h"

namespace engine {

Ref<ControlSlider> ControlSlider::create(std::string_view track, std::string_view progress,
                                         std::string_view thumb) {
    auto slider = make<ControlSlider>();
    slider->setPassesOpacity(true);
    auto groove = Sprite::create();
    groove->setFrame(track);
    slider->progress_ = make<BarTimer>();
    slider->progress_->setFrame(progress);
    slider->thumb_ = Sprite::create();
    slider->thumb_->setFrame(thumb);
    // The touch area holds the thumb too, which is higher than its track.
    slider->setSize(groove->size().width, std::max(groove->size().height, slider->thumb_->size().height));
    Point centre{slider->size().width / 2, slider->size().height / 2};
    int z = 0;
    for (Node* part : {static_cast<Node*>(groove), static_cast<Node*>(slider->progress_),
                       static_cast<Node*>(slider->thumb_)}) {
        part->setPosition(centre);
        slider->addChild(part, z++);
    }
    // Needs the bar and the thumb in place, and the size set, as it reads them all.
    slider->showValue();
    return slider;
}

// A maximum below the minimum leaves the minimum alone.
float ControlSlider::within(float value) const {
    return value > minimum_ ? std::max(minimum_, std::min(value, maximum_)) : minimum_;
}

void ControlSlider::setMinimumValue(float value) {
    minimum_ = value;
    // Drawn even when the value stays, because its share of the range has changed; a change is
    // reported only when the value falls outside the new range.
    showValue();
    if (value_ != within(value_)) setValue(value_);
}

void ControlSlider::setMaximumValue(float value) {
    maximum_ = value;
    showValue();
    if (value_ != within(value_)) setValue(value_);
}

void ControlSlider::setValue(float value) {
    value_ = within(value);
    showValue();
    send(ControlEvent::ValueChanged);
}

// The thumb stays inside the track, the filled part ends under its centre.
void ControlSlider::showValue() {
    float share = maximum_ > minimum_ ? (within(value_) - minimum_) / (maximum_ - minimum_) : 0;
    float width = size().width, thumb = thumb_->size().width;
    // With a track of 200, a thumb of 40 and a share of 0.25, x is 20 + 0.25 * 160 = 60 and the
    // bar fills 30 percent. A share of 0 shows an empty bar.
    float x = thumb / 2 + share * (width - thumb);
    thumb_->setPosition(x, size().height / 2);
    progress_->setPercentage(width > 0 && share > 0 ? 100 * x / width : 0);
}

void ControlSlider::setEnabled(bool enabled) {
    Control::setEnabled(enabled);
    thumb_->setColor(enabled ? Color{} : Color{110, 110, 110});
}

void ControlSlider::follow(const Touch& touch) {
    float way = size().width - thumb_->size().width;
    if (way <= 0 || maximum_ <= minimum_) return;
    // The reverse of showValue(): a touch at x 60 there gives (60 - 20) / 160 = 0.25.
    float share = (toNodeSpace(touch.location).x - thumb_->size().width / 2) / way;
    float value = within(minimum_ + share * (maximum_ - minimum_));
    // setValue() reports on every call, so a finger that moves on beyond the end must not reach
    // it.
    if (value != value_) setValue(value);
}

bool ControlSlider::onTouchBegan(Touch* touch) {
    if (!canTake(*touch)) return false;
    // A second finger is claimed but moves nothing.
    if (finger_.alive()) return true;
    finger_ = touch;
    for (Node* node = parent(); node; node = node->parent())
        if (auto* view = dynamic_cast<ScrollView*>(node)) view->giveUpTouch();
    follow(*touch);
    return true;
}

void ControlSlider::onTouchMoved(Touch* touch) {
    // Reach is not asked again, so the drag goes on when the finger strays off the track.
    if (finger_.is(touch) && isEnabled()) follow(*touch);
}

void ControlSlider::onTouchEnded(Touch* touch) {
    if (finger_.is(touch)) finger_ = {};
}

// A cancelled drag keeps the value it has reached.
void ControlSlider::onTouchCancelled(Touch* touch) { onTouchEnded(touch); }

}  // namespace engine
