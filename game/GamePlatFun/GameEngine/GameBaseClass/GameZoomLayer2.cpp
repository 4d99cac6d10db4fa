/*
 * Drags and zooms one picture so that it keeps covering its window. One finger goes straight from
 * onTouchesMoved to setContentOffsetPos, which applies the limits. Two fingers are reduced to a
 * middle and a distance, compared with the last pinch that counted, filtered, and passed to
 * zoomBy. initLayerWithFile must run before the other methods, since they use the picture it
 * creates.
 */
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameZoomLayer2.h"

#include <algorithm>
#include <cmath>

#include "engine/input/TouchDispatcher.h"
#include "engine/scene/Director.h"
#include "game/core/HelperX.h"

namespace {
constexpr float kSmallestSpread = 3;   // points between the fingers that count; smaller ones add up
constexpr float kLargestZoom = 0.05f;  // of one move; a larger one is a finger that has jumped
constexpr float kFollow = 0.4f;        // how far a zoom follows the fingers' middle
}  // namespace

void GameZoomLayer2::initLayerWithFile(std::string_view picture, Rect viewRect, float minZoom, float maxZoom,
                                       int touchPriority) {
    // The smallest zoom must not exceed the largest, as std::clamp in zoomBy requires.
    _view = viewRect;
    _minZoom = minZoom;
    _maxZoom = maxZoom;
    setTouchRole({.priority = touchPriority, .allFingers = true, .drags = true});

    Ref<ClippingNode> window = ClippingNode::create();
    window->setSize(size());
    window->setRectangle(viewRect);
    addChild(window, 1, 1);
    _content = Sprite::create();
    // The frame comes first, because the position below is worked out from the picture's size.
    _content->setFrame(picture);
    _content->setPosition(_content->size().width / 2, _content->size().height / 2);
    window->addChild(_content);
}

// --- Places

Point GameZoomLayer2::getContentOffsetPos() const { return _content->position(); }
void GameZoomLayer2::setContentOffsetPos(Point position) {
    _content->setPosition(getContentMovePos(position));
}
// Sets the scale alone, without limits for it or for the position. zoomBy takes care of both.
void GameZoomLayer2::ctZoom(float scale) { _content->setScale(scale); }

Point GameZoomLayer2::getContentMovePos(Point position) const {
    // When the picture is smaller than the window, the lower limit lies above the upper one.
    auto within = [](float place, float low, float high) {
        // std::clamp is undefined when the limits are crossed, this form is not. In a window from
        // 0 to 640, a picture 1000 wide with its anchor at 0.5 has the limits 140 and 500, so 600
        // becomes 500 and 100 becomes 140.
        return place > high ? high : std::max(place, low);
    };
    const Size size = _content->boundingBox().size;
    const Point anchor = _content->anchor();
    return {
        within(position.x, _view.right() - (1 - anchor.x) * size.width, _view.left() + anchor.x * size.width),
        within(position.y, _view.top() - (1 - anchor.y) * size.height,
               _view.bottom() + anchor.y * size.height)};
}

Point GameZoomLayer2::getCTLayerOffsetPos(Point position, Rect box, Point offset) const {
    auto place = [](float at, float low, float high, float border, float follow) {
        // With a border of 640, a box ending at 600 moves a place of 300 to 340. A box starting at
        // 20 moves it to 280. Only a box that covers both borders follows the fingers.
        if (high < border) return at + border - high;
        return low > 0 ? at - low : at + follow;
    };
    const Size screen = Director::sharedDirector()->windowSize();
    return {place(position.x, box.left(), box.right(), screen.width, offset.x),
            place(position.y, box.bottom(), box.top(), screen.height, offset.y)};
}

Point GameZoomLayer2::getFiltering(Point point, bool subtract) {
    // A quarter of the new value and three quarters of the last result: steps of 10 from rest give
    // 2.5, then 4.375.
    Point smooth = point * 0.25f + _filtered * 0.75f;
    _filtered = subtract ? smooth - _filtered : smooth;
    return _filtered;
}

// --- Touches

GameZoomLayer2::Pinch GameZoomLayer2::pinchOf(const Touches& touches) {
    // Needs at least two touches, and further ones are ignored.
    const Point one = touches[0]->location, other = touches[1]->location;
    return {(one + other) * 0.5f, distance(one, other)};
}

void GameZoomLayer2::onTouchesBegan(const Touches& touches) {
    _fingers = touches.size();
    if (touches.size() < 2) {
        _firstStep = _lastStep = 0;
        return;
    }
    for (const Ref<Touch>& touch : touches)  // neither finger taps what lies on the map
        TouchDispatcher::sharedTouchDispatcher()->cancelInside(_content, touch);
    _last = pinchOf(touches);
    // While this is set, a move that reports a single finger does not drag the picture.
    _pinched = true;
    HelperX::gameCCLog("Begin MidPos (%f, %f)", _last.middle.x, _last.middle.y);
}

void GameZoomLayer2::onTouchesMoved(const Touches& touches) {
    if (touches.size() < 2) {
        if (!_pinched) setContentOffsetPos(getContentOffsetPos() + touches[0]->delta());
        return;
    }
    const Pinch pinch = pinchOf(touches);
    const Point step = pinch.middle - _last.middle;
    const bool skipped = leavesOut(step.x);
    // Stored after leavesOut has compared with the old value, and for skipped steps too.
    _lastStep = step.x;
    if (!skipped) {
        Point follow = getFiltering(step, false) * kFollow;
        // Returns without touching _last, so small changes add up: from 100, a distance of 102 is
        // ignored, and 104 then zooms by 1.04. A skipped step does replace _last, so its change is
        // dropped for good.
        if (std::abs(pinch.distance - _last.distance) < kSmallestSpread) return;
        zoomBy(pinch.distance / _last.distance, follow);
    }
    _last = pinch;
}

void GameZoomLayer2::onTouchesEnded(const Touches& touches) {
    // The count is unsigned, and the smaller number keeps it from wrapping below zero.
    _fingers -= std::min(_fingers, touches.size());
    _pinched = false;
    _turn = Turn::Undecided;
    _firstStep = 0;
}

// Fingers that pinch tremble sideways. Once their middle has taken a way, a step that goes further along it
// than the last one is left out.
bool GameZoomLayer2::leavesOut(float step) {
    // The first step other than 0 is remembered and the next one decides. Steps of 2, 1, 1.5 and
    // 0.5 turn to Falling at 1. That step is left out, 1.5 counts, and 0.5 is left out again.
    if (_turn == Turn::Undecided) {
        if (_firstStep == 0)
            _firstStep = step;
        else
            _turn = step < _firstStep ? Turn::Falling : Turn::Rising;
    }
    return (_turn == Turn::Falling && step < _lastStep) || (_turn == Turn::Rising && step > _lastStep);
}

void GameZoomLayer2::zoomBy(float factor, Point follow) {
    const float scale = _content->scale();
    if (scale <= _minZoom && factor <= 1) return;
    const float wanted = std::clamp(scale * factor, _minZoom, _maxZoom);
    // A jump is ignored, not shortened: at scale 1 a factor of 1.04 passes and 1.08 does nothing.
    // The limits apply first, so a large factor close to one of them can still pass.
    if (std::abs(scale - wanted) > kLargestZoom) return;
    const Point before = getContentOffsetPos();
    // Must precede the call below, which needs the bounding box at the new scale.
    ctZoom(wanted);
    const Point after = getCTLayerOffsetPos(before, _content->boundingBox(), follow);
    HelperX::gameCCLog("CurPos: (%f, %f), NewPos: (%f, %f)", before.x, before.y, after.x, after.y);
    setContentOffsetPos(after);
    _pinched = true;
}
