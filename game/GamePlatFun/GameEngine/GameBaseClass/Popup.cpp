#include "game/GamePlatFun/GameEngine/GameBaseClass/Popup.h"

#include "engine/scene/Director.h"
#include "game/core/GameBaseSound.h"
#include "game/core/HelperX.h"

void openPopup(Node* popup, Node* parent, const PopupPlace& place) {
    if (!popup || !parent) return;
    const Size window = Director::sharedDirector()->windowSize();
    popup->setAnchor(0.5f, 0.5f);
    popup->setPosition(window.width / 2, window.height / 2);
    popup->setScale(place.scale);
    GameUILogic::sharedGameUILogic()->nodeSwitch(popup, place.after, place.transition);
    parent->addChild(popup, place.z, place.tag);
}

void setCaption(ControlButton* button, std::string_view text) {
    if (button)
        button->setTitle(text, ControlButton::Normal | ControlButton::Highlighted | ControlButton::Disabled);
}

void setTouchPriority(int priority, std::initializer_list<Node*> nodes) {
    for (Node* node : nodes)
        if (node) node->setTouchPriority(priority);
}

void tapped(std::string_view handlerName) {
    HelperX::gameCCLog(true, "%s ok", handlerName);
    playClick();
}

void playClick() {
    GameBaseSound::sharedGameBaseSound()->gamePlaySoundWithSoundKey("click.mp3", false, true, false);
}

bool isShortWindow() {
    const Size window = Director::sharedDirector()->windowSize();
    return window.height / window.width < 1.7f;
}

void moveTagged(Node& parent, int firstTag, int lastTag, float dy) {
    for (const Ref<Node>& child : parent.children())
        if (child->tag() >= firstTag && child->tag() <= lastTag)
            child->setPosition(child->position() + Point{0, dy});
}
