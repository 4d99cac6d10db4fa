/*
 * Shows a switch whose whole look follows from place_, between 0 for off and 1 for on, while on_
 * holds the state that counts. A dragging finger sets place_ directly; otherwise frame updates
 * bring it to on_ and then switch themselves off. Touches end in endDrag, which starts that slide
 * and passes a changed state to setOn, where listeners are told.
 */
#include "engine/widget/ControlSwitch.h"

#include <algorithm>

#include "engine/draw/Renderer.h"

namespace engine {

namespace {
constexpr float kSlideSeconds = 0.12f;
constexpr float kTapReach = 6;  // points that a finger may move and still tap
constexpr float kCaptionMargin = 10;
}  // namespace

Ref<ControlSwitch> ControlSwitch::create(std::string_view mask, std::string_view on, std::string_view off,
                                         std::string_view thumb, Label* onLabel, Label* offLabel) {
    auto made = make<ControlSwitch>();
    made->setPassesOpacity(true);
    made->onFrame_ = findFrame(on);
    made->offFrame_ = findFrame(off);
    if (Ref<Frame> shape = findFrame(mask)) made->setSize(shape->size);
    made->thumb_ = Sprite::create();
    made->thumb_->setFrame(thumb);
    made->onLabel_ = onLabel;
    made->offLabel_ = offLabel;
    made->addCaption(onLabel, 0);
    made->addCaption(offLabel, made->thumb_->size().width);
    made->addChild(made->thumb_, 1);
    made->showThumb(1);
    return made;
}

// In the part that the thumb leaves free, smaller when it would not fit.
void ControlSwitch::addCaption(Label* label, float left) {
    if (!label) return;
    float room = size().width - thumb_->size().width;
    // At 100 wide with a thumb of 40, room is 60 and a caption gets 50, so one of 80 is scaled by
    // 0.625. The floor of 1 keeps the scale above zero.
    float widest = std::max(1.0f, room - kCaptionMargin);
    if (label->size().width > widest) label->setScale(widest / label->size().width);
    label->setAnchor(0.5f, 0.5f);
    label->setPosition(left + room / 2, size().height / 2);
    addChild(label);
}

void ControlSwitch::showThumb(float place) {
    place_ = std::clamp(place, 0.0f, 1.0f);
    Size thumb = thumb_->size();
    thumb_->setPosition(thumb.width / 2 + place_ * (size().width - thumb.width), size().height / 2);
    int share = static_cast<int>(place_ * 255);
    if (onLabel_) onLabel_->setOpacity(share);
    if (offLabel_) offLabel_->setOpacity(255 - share);
}

void ControlSwitch::draw(Renderer& renderer) {
    auto picture = [&](Frame* frame, int opacity) {
        if (frame) renderer.frame(renderer.transform, {{}, size()}, *frame, color(), opacity);
    };
    // The on picture fades in over the off one: at place 0.25 and opacity 200 it is drawn with 50.
    if (place_ < 1) picture(offFrame_, drawnOpacity());
    picture(onFrame_, static_cast<int>(static_cast<float>(drawnOpacity()) * place_));
}

void ControlSwitch::setOn(bool on) {
    on_ = on;
    if (isRunning())
        setFrameUpdates(true);
    else
        showThumb(on ? 1 : 0);
    send(ControlEvent::ValueChanged);
}

void ControlSwitch::onFrame(float elapsed) {
    if (finger_.alive() && dragged_) return;
    float way = elapsed / kSlideSeconds, goal = on_ ? 1 : 0;
    // A frame of 0.03 s covers a quarter of the way. The step is cut to what is left, so that
    // place_ meets the goal and the updates can stop.
    showThumb(place_ + std::clamp(goal - place_, -way, way));
    if (place_ == goal) setFrameUpdates(false);
}

bool ControlSwitch::onTouchBegan(Touch* touch) {
    if (!canTake(*touch)) return false;
    // A second finger is accepted but moves nothing, as the other handlers compare with finger_.
    if (!finger_.alive()) {
        finger_ = touch;
        dragged_ = false;
    }
    return true;
}

void ControlSwitch::onTouchMoved(Touch* touch) {
    if (!finger_.is(touch) || !isEnabled()) return;
    dragged_ = dragged_ || distance(touch->location, touch->start) > kTapReach;
    float way = size().width - thumb_->size().width;
    if (dragged_ && way > 0) showThumb((toNodeSpace(touch->location).x - thumb_->size().width / 2) / way);
}

void ControlSwitch::onTouchEnded(Touch* touch) {
    if (!finger_.is(touch)) return;
    bool counts = isEnabled() && isShown();
    // A drag goes to the nearer side, the exact middle to off; a switch disabled or hidden
    // meanwhile keeps its state.
    endDrag(!counts ? on_ : dragged_ ? place_ > 0.5f : !on_);
}

void ControlSwitch::onTouchCancelled(Touch* touch) {
    if (finger_.is(touch)) endDrag(on_);
}

void ControlSwitch::endDrag(bool on) {
    finger_ = {};
    // Needed even when the state stays: a thumb dragged part of the way has to slide back.
    setFrameUpdates(true);
    if (on != on_) setOn(on);
}

}  // namespace engine
