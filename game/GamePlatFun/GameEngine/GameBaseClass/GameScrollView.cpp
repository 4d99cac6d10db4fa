/*
 * Holds registered controls back while a finger is down and replays a tap to them once it has
 * lifted. onTouchBegan puts them to sleep, onTouchMoved marks a drag, and onTouchEnded wakes them
 * and hands an unmoved tap to press(). The release follows 0.2 seconds later in
 * updateControlTouchEnded. The lists hold weak references, so a control may vanish without being
 * taken out first.
 */
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameScrollView.h"

#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseTouchState.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameElementNode.h"
#include "game/core/HelperX.h"

namespace {

constexpr int kPriority = -59;
constexpr float kStillness = 5;        // points that a finger trembles
constexpr float kPressSeconds = 0.2f;  // how long a tap that is passed on shows the control pressed

// An element node stands for its tap button, any other node must be a button itself. Null comes
// back for a control that has gone, so callers test the result.
ControlButton* buttonOf(Node* node) {
    auto* element = dynamic_cast<GameElementNode*>(node);
    return element ? element->tapButton() : dynamic_cast<ControlButton*>(node);
}

}  // namespace

Ref<GameScrollView> GameScrollView::create(Size viewSize, Node* container) {
    Ref<GameScrollView> view = create();
    view->setViewSize(viewSize);
    view->setContainer(container);
    return view;
}

void GameScrollView::addTouchObj(Node* object, std::string_view kind) {
    if (kind == "_GameScrollView_SupportControl_GameElementNode")
        _elementNodes.emplace_back(object);
    else if (kind == "_GameScrollView_SupportControl_ControlButton")
        _controlButtons.emplace_back(object);
}

bool GameScrollView::isTouchInside(const Touch* touch) const {
    return Rect{{}, viewSize()}.contains(toNodeSpace(touch->location));
}

void GameScrollView::registerWithTouchDispatcher() {
    setTouchPriority(kPriority);
    ScrollView::registerWithTouchDispatcher();
}

// The screens' own switch stays as it is: what they have disabled takes no tap here either.
void GameScrollView::setControlsAwake(bool awake) {
    for (auto* controls : {&_elementNodes, &_controlButtons}) {
        std::erase_if(*controls, [](const Weak<Node>& control) { return !control.alive(); });
        // Walks a copy, so that a list changed during the calls does not break the loop.
        for (const Weak<Node>& control : std::vector(*controls))
            if (Ref<ControlButton> button = buttonOf(control.lock())) button->setTouchEnabled(awake);
    }
}

bool GameScrollView::onTouchBegan(Touch* touch) {
    _moved = isSliding();  // a tap that stops it is no tap
    ScrollView::onTouchBegan(touch);
    // A new touch within the 0.2 seconds drops the release still waiting from the tap before.
    unschedule(&GameScrollView::updateControlTouchEnded);
    _pressed.clear();
    setControlsAwake(false);
    return true;
}

void GameScrollView::onTouchMoved(Touch* touch) {
    // Measured from the start of the touch and never taken back: 3 points across and 4 up make 5,
    // still a tap, but a finger that went 6 points and returned is a drag.
    if (distance(touch->start, touch->location) > kStillness) _moved = true;
    ScrollView::onTouchMoved(touch);
}

void GameScrollView::onTouchEnded(Touch* touch) {
    GameBaseTouchState* state = GameBaseTouchState::sharedGameBaseTouchState();
    // Comes before press(), so that the tap is offered to controls that are switched on again.
    setControlsAwake(true);
    if (!_moved && isTouchInside(touch) && !state->getHasTouched()) {
        _tap = touch;
        press(_elementNodes);
        press(_controlButtons);
        scheduleOnce(&GameScrollView::updateControlTouchEnded, kPressSeconds);
    }
    // Cleared after a drag too, so the flag holds back no later tap.
    state->setHasTouched(false);
    ScrollView::onTouchEnded(touch);
}

void GameScrollView::onTouchCancelled(Touch* touch) {
    HelperX::gameCCLog("scorllview touch cancelled");
    setControlsAwake(true);
    ScrollView::onTouchCancelled(touch);
}

// The first one under the finger.
void GameScrollView::press(const std::vector<Weak<Node>>& controls) {
    for (const Weak<Node>& control : std::vector(controls)) {
        Ref<ControlButton> button = buttonOf(control.lock());
        // A control off stage or one that refuses the touch is passed over. At most one control of
        // each list is pressed.
        if (!button || !button->isRunning() || !button->onTouchBegan(_tap)) continue;
        _pressed.emplace_back(button);
        return;
    }
}

void GameScrollView::updateControlTouchEnded(float) {
    // The list is emptied before the handlers run, so a handler that leads back here finds nothing
    // to release twice.
    for (const Weak<ControlButton>& pressed : std::exchange(_pressed, {}))
        if (Ref<ControlButton> button = pressed.lock()) button->onTouchEnded(_tap);
}
