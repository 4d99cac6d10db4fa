#include "engine/widget/ScrollView.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/draw/Renderer.h"
#include "engine/input/TouchDispatcher.h"

namespace engine {

namespace {

constexpr float kFriction = 3;       // shares of the speed lost in a second of sliding
constexpr float kBrake = 25;         // the same beyond the end of the content
constexpr float kPull = 12;          // shares of the way back made in a second
constexpr float kSlowest = 15;       // points a second
constexpr float kResistance = 0.5f;  // share of the finger's way that the content follows beyond its end

}  // namespace

// One direction of the offset and between which values it rests.
struct ScrollView::Axis {
    float low = 0, high = 0;

    float rest(float offset) const { return std::clamp(offset, low, high); }

    // The same place lies under the finger again when it comes back from beyond the end.
    float drag(float offset, float way, bool bounces) const {
        float end = rest(offset), pulled = end + (offset - end) / kResistance + way;
        end = rest(pulled);
        return bounces ? end + (pulled - end) * kResistance : end;
    }

    // Slides on, or comes back to the end of the content. At rest the speed is 0 and the offset whole.
    float slide(float offset, float& speed, float elapsed, bool bounces) const {
        offset += speed * elapsed;
        float end = rest(offset);
        if (!bounces && offset != end) speed = 0, offset = end;
        speed *= std::exp(-(offset == end ? kFriction : kBrake) * elapsed);
        if (std::abs(speed) < kSlowest) speed = 0;
        offset = end + (offset - end) * std::exp(-kPull * elapsed);
        if (std::abs(offset - end) > 0.5f) return offset;
        return speed == 0 ? rest(std::round(end)) : end;
    }
};

Ref<ScrollView> ScrollView::create(Size viewSize, Node* container) {
    Ref<ScrollView> view = create();
    view->setViewSize(viewSize);
    view->setContainer(container);
    return view;
}

bool ScrollView::init() {
    if (!Layer::init()) return false;
    setTouchRole({.keepsFromAllFingers = true, .drags = true});
    setTouchEnabled(true);
    return true;
}

// --- What is scrolled

void ScrollView::setContainer(Node* container) {
    if (container == container_) return;
    Ref<Node> former = std::exchange(container_, container);
    if (former) removeChild(former);
    addChild(container);
}

Size ScrollView::contentSize() const {
    if (contentSize_) return *contentSize_;
    return container_ ? container_->size() : Size{};
}

Point ScrollView::contentOffset() const { return container_ ? container_->position() : Point{}; }

void ScrollView::setContentOffset(Point offset, float seconds) {
    velocity_ = {};
    settles_ = false;
    secondsToTarget_ = seconds;
    target_ = offset;
    if (seconds > 0)
        setFrameUpdates(true);
    else
        moveContainer(offset);
}

void ScrollView::shiftContent(Point way) {
    target_ = target_ + way;
    moveContainer(contentOffset() + way);
}

void ScrollView::moveContainer(Point offset) {
    if (!container_ || offset == container_->position()) return;
    container_->setPosition(offset);
    delegate_.tell(&ScrollViewDelegate::scrollViewDidScroll, this);
}

// --- Where it comes to rest: content that is smaller than the window stands at its left and at its top.

ScrollView::Axis ScrollView::horizontal() const {
    return {std::min(0.0f, viewSize().width - std::max(0.0f, contentSize().width)), 0};
}

ScrollView::Axis ScrollView::vertical() const {
    float top = viewSize().height - std::max(0.0f, contentSize().height);
    return {top, std::max(0.0f, top)};
}

void ScrollView::onFrame(float elapsed) {
    if (elapsed <= 0) return;
    if (finger_.alive()) {
        velocity_ = (velocity_ + std::exchange(draggedThisFrame_, {}) * (1 / elapsed)) * 0.5f;
        return;
    }
    Point offset = contentOffset();
    if (secondsToTarget_ > 0) {
        float share = std::min(1.0f, elapsed / secondsToTarget_);
        secondsToTarget_ -= elapsed;
        if (secondsToTarget_ < 0.001f) share = 1, secondsToTarget_ = 0;
        moveContainer(share == 1 ? target_ : offset + (target_ - offset) * share);
        return;
    }
    if (!settles_) return setFrameUpdates(false);
    Point next = offset;
    if (scrollsAlong(Direction::Horizontal))
        next.x = horizontal().slide(offset.x, velocity_.x, elapsed, bounces_);
    if (scrollsAlong(Direction::Vertical))
        next.y = vertical().slide(offset.y, velocity_.y, elapsed, bounces_);
    settles_ = next != offset || velocity_ != Point{};
    moveContainer(next);
}

// --- Touches

bool ScrollView::onTouchBegan(Touch* touch) {
    if (!container_ || !isShown() || !covers(touch->location)) return false;
    if (finger_.alive()) return true;  // a second finger changes nothing
    if (isSliding()) TouchDispatcher::sharedTouchDispatcher()->cancelInside(this, touch);
    finger_ = touch;
    dragged_ = false;
    velocity_ = draggedThisFrame_ = {};
    setFrameUpdates(true);
    return true;
}

void ScrollView::onTouchMoved(Touch* touch) {
    if (!finger_.is(touch)) return;
    const auto along = [this](Point way) {
        return Point{scrollsAlong(Direction::Horizontal) ? way.x : 0,
                     scrollsAlong(Direction::Vertical) ? way.y : 0};
    };
    if (distance({}, along(touch->location - touch->start)) > Touch::kTapRadius)
        TouchDispatcher::sharedTouchDispatcher()->cancelInside(this, touch);
    const Point way = along(toNodeSpace(touch->location) - toNodeSpace(touch->previous));
    if (way == Point{}) return;
    dragged_ = settles_ = true;
    secondsToTarget_ = 0;  // a tap holds an offset on its way up, a drag ends it
    draggedThisFrame_ = draggedThisFrame_ + way;
    Point offset = contentOffset();
    if (way.x != 0) offset.x = horizontal().drag(offset.x, way.x, bounces_);
    if (way.y != 0) offset.y = vertical().drag(offset.y, way.y, bounces_);
    moveContainer(offset);
}

void ScrollView::onTouchEnded(Touch* touch) {
    if (!finger_.is(touch)) return;
    finger_ = {};
    if (!dragged_) giveUpTouch();
}

void ScrollView::onTouchCancelled(Touch* touch) {
    if (finger_.is(touch)) giveUpTouch();
}

void ScrollView::giveUpTouch() {
    finger_ = {};
    velocity_ = {};
}

// --- The window

bool ScrollView::clipsAway(Point worldPoint) const { return !covers(worldPoint); }

void ScrollView::visit(Renderer& renderer) {
    auto [width, height] = viewSize();
    if (!isVisible() || width <= 0 || height <= 0) return;
    const Point corners[] = {{0, 0}, {width, 0}, {width, height}, {0, height}};
    renderer.pushClip(renderer.transform * toParent(), corners);
    Layer::visit(renderer);
    renderer.popClip();
}

}  // namespace engine
