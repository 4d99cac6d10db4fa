#pragma once

#include <string_view>

#include "engine/draw/Label.h"
#include "engine/widget/ControlButton.h"
#include "game/GameCCBI/GameCCBIHelper.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameUILogic.h"
#include "game/core/GameBaseTextLoader.h"

// The small steps that every screen repeats. Members that a layout lacks are nothing here: each step skips
// them.

// Where and how a popup stands: centred on the window, scaled, opened with its transition.
struct PopupPlace {
    int z = 98;
    int tag = -1;
    float scale = 0.98f;  // the opening ends at 1
    ActCallbackTypes after = kActCallBack_None;
    NodeSwitchTypes transition = kNodeSwitch_Pop;
};
void openPopup(Node* popup, Node* parent, const PopupPlace& place);
// A new one from its layout; nothing when there is none.
template <class Popup = Node>
Popup* openPopup(std::string_view layout, Node* parent, const PopupPlace& place) {
    Ref<Popup> popup = parent ? loadLayout<Popup>(layout, parent) : nullptr;
    openPopup(popup.get(), parent, place);
    return popup;
}
// Takes every tap until the node has gone: a second one neither acts again nor reaches what lies behind.
void shieldFromTaps(Node* leaving);
// It grows a little and goes.
void closePopup(Node* popup);

// The text under a key, its placeholders filled.
template <class... Values>
void setText(Label* label, std::string_view key, const Values&... values) {
    if (label) label->setText(gameText(key, values...));
}
// For names that a list has to tell apart: in smaller letters, and more lines, when they do not fit the
// label's box. Once for each label.
void setFittedText(Label* label, std::string_view text);
// A button's caption, for its normal, highlighted and disabled state alike.
void setCaption(ControlButton* button, std::string_view text);

void showWhen(bool visible, std::initializer_list<Node*> nodes);

// A button handler's first step: its line in the log and the click.
void tapped(std::string_view handlerName);
void playClick();

// Short windows (640 x 960) want some nodes at other heights.
bool isShortWindow();
// Moves the children with these tags by so many points.
void moveTagged(Node& parent, int firstTag, int lastTag, float dy);
// They start transparent; so many seconds later they fade in.
void fadeInTagged(Node& parent, int firstTag, int lastTag, float after, float seconds);
