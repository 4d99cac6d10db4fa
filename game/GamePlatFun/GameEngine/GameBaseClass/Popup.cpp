/*
 * Shared steps for opening and closing popups, filling labels and buttons, and shifting or fading
 * groups of tagged children. Popups run through GameUILogic for their transitions. The functions
 * keep no state of their own, the nodes carry it all.
 */
#include "game/GamePlatFun/GameEngine/GameBaseClass/Popup.h"

#include <limits>

#include "engine/scene/Director.h"
#include "game/core/GameBaseSound.h"
#include "game/core/HelperX.h"

void openPopup(Node* popup, Node* parent, const PopupPlace& place) {
    if (!popup || !parent) return;
    const Size window = Director::sharedDirector()->windowSize();
    popup->setAnchor(0.5f, 0.5f);
    // Converted into the parent's space, so the popup is centred on the window wherever the parent
    // stands. It must be set before nodeSwitch, which reads the position for its moves.
    popup->setPosition(parent->toNodeSpace({window.width / 2, window.height / 2}));
    popup->setScale(place.scale);
    GameUILogic::sharedGameUILogic()->nodeSwitch(popup, place.after, place.transition);
    parent->addChild(popup, place.z, place.tag);
}

void shieldFromTaps(Node* leaving) {
    Ref<ControlButton> shield = ControlButton::create();
    shield->setPreferredSize({2000, 3000});
    // The lowest possible number puts the shield ahead of other controls. As a child of the
    // leaving node it goes away with it.
    shield->setTouchPriority(std::numeric_limits<int>::min());
    leaving->addChild(shield);
}

void closePopup(Node* popup) {
    shieldFromTaps(popup);
    GameUILogic::sharedGameUILogic()->nodeSwitch(popup, kActCallBack_Clean, kNodeSwitch_PopBig);
}

void setFittedText(Label* label, std::string_view text) {
    constexpr float kSmallest = 16;
    if (!label) return;
    const Size box = label->dimensions();
    label->setText(text);
    // A height of 0 lets the label grow with its lines, so that its real height can be compared
    // with the box.
    label->setDimensions({box.width, 0});
    // Text that never fits goes from 20 to 18 to 16 and stops there. The size is not set back, so
    // a later short text would stay small.
    while (label->size().height > box.height && label->fontSize() > kSmallest)
        label->setFontSize(label->fontSize() - 2);
    label->setDimensions(box);
}

void setCaption(ControlButton* button, std::string_view text) {
    if (button)
        button->setTitle(text, ControlButton::Normal | ControlButton::Highlighted | ControlButton::Disabled);
}

void showWhen(bool visible, std::initializer_list<Node*> nodes) {
    for (Node* node : nodes)
        if (node) node->setVisible(visible);
}

void tapped(std::string_view handlerName) {
    HelperX::gameCCLog("%s ok", handlerName);
    playClick();
}

void playClick() {
    GameBaseSound::sharedGameBaseSound()->gamePlaySoundWithSoundKey("click.mp3", false, true, false);
}

bool isShortWindow() {
    const Size window = Director::sharedDirector()->windowSize();
    // 960 / 640 is 1.5 and counts as short, 1136 / 640 is 1.775 and does not.
    return window.height / window.width < 1.7f;
}

namespace {

// Both end tags are included, and only direct children are looked at. The result is a list of its
// own, so callers can change the children while they walk it.
std::vector<Ref<Node>> tagged(const Node& parent, int firstTag, int lastTag) {
    std::vector<Ref<Node>> found;
    for (const Ref<Node>& child : parent.children())
        if (child->tag() >= firstTag && child->tag() <= lastTag) found.push_back(child);
    return found;
}

}  // namespace

void moveTagged(Node& parent, int firstTag, int lastTag, float dy) {
    // The shift is relative, so a second call moves them again.
    for (const Ref<Node>& child : tagged(parent, firstTag, lastTag))
        child->setPosition(child->position() + Point{0, dy});
}

void fadeInTagged(Node& parent, int firstTag, int lastTag, float after, float seconds) {
    // The opacity is not set here: the children must already be transparent, or they stay visible
    // during the delay.
    for (const Ref<Node>& child : tagged(parent, firstTag, lastTag))
        child->runAction(sequence({delay(after), fadeIn(seconds)}));
}
