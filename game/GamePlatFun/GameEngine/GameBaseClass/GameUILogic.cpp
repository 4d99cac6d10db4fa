/*
 * Turns a transition and a call-back number into one action sequence and runs it on the node.
 * transitionOf builds the movement, nodeSwitch appends the step that shows, hides or removes the
 * node. Nothing is kept between calls.
 */
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameUILogic.h"

#include "engine/scene/Director.h"

namespace {

// A transition without a number of its own is none: only the call-back runs.
Ref<Action> transitionOf(const Node& node, NodeSwitchTypes transition) {
    // The position is read now, not when the action starts, so callers place the node first. A
    // move begun while another is halfway aims from the halfway point.
    const Size window = Director::sharedDirector()->windowSize();
    const Point at = node.position();
    const float height = node.size().height;
    switch (transition) {
        case kNodeSwitch_MoveUp:
            return moveTo(0.2f, {at.x, at.y + window.height});
        case kNodeSwitch_MoveDown:
            return moveTo(0.2f, {at.x, at.y - window.height});
        case kNodeSwitch_MoveRight:
            return moveTo(0.2f, {at.x + window.width, at.y});
        case kNodeSwitch_MoveLeft:
            return moveTo(0.2f, {at.x - window.width, at.y});
        case kNodeSwitch_Pop:
            // The end scale is 1 whatever the node had before, so a node meant to keep another
            // scale loses it here.
            return sequence({scaleTo(0.1f, 1.03f), scaleTo(0.05f, 1)});
        case kNodeSwitch_PopBig:
            return sequence({scaleTo(0.1f, 1.05f), scaleTo(0.1f, 1)});
        case kNodeSwitch_FadeIn:
            return fadeIn(0.1f);
        case kNodeSwitch_SlideDown:
            // A node 200 points high at y 300 ends at 300 - 200 - 50 = 50.
            return moveTo(0.1f, {at.x, at.y - height - 50});
        case kNodeSwitch_SlideUp:
            return moveTo(0.1f, {at.x, at.y + height + 50});
        case kNodeSwitch_FadeOut:
            return fadeOut(0.01f);
        case kNodeSwitch_Show:
            return show();
    }
    return nullptr;
}

}  // namespace

void GameUILogic::nodeSwitch(Node* node, ActCallbackTypes callback, NodeSwitchTypes transition) {
    if (!node) return;
    Ref<Action> after;
    switch (callback) {
        case kActCallBack_Show:
            after = call(actCallBack_Show);
            break;
        case kActCallBack_Hide:
            after = call(actCallBack_Hide);
            break;
        case kActCallBack_Clean:
            after = call(actCallBack_Clean);
            break;
        default:
            break;
    }
    // Either part may be null. The call-back stands last because actCallBack_Clean takes the node
    // off its parent, which would cut short a transition still to come.
    node->runAction(sequence({transitionOf(*node, transition), after}));
}

void GameUILogic::actCallBack_Show(Node* node) { node->setVisible(true); }
void GameUILogic::actCallBack_Hide(Node* node) { node->setVisible(false); }
void GameUILogic::actCallBack_Clean(Node* node) { node->removeFromParent(); }
