#pragma once

#include <string>
#include <string_view>

#include "engine/scene/Node.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Popup.h"

// The dressing of a full screen: a title bar at the upper edge, a bottom bar at the lower one, and a cover
// that hides the screen while it builds itself and then fades away. A screen may bring its own, or stand in
// one of the game scene's.
//
//     addScreenFrame(this, gameText("rank"));  // in init()
//     closeScreen(this);                       // in CloseButton()
struct ScreenFrame {
    int titleTag = 29900;  // the bottom bar and the cover have the next two numbers
    int titleZ = 41, bottomZ = 41, coverZ = 40;
};
// What stands there already stays as it is.
void addScreenFrame(Node* parent, std::string_view title, const ScreenFrame& frame = {});

// Another page: the title turns, and the cover hides what changes meanwhile.
void changeScreenTitle(Node* parent, const std::string& title, int titleTag = ScreenFrame{}.titleTag);
void coverScreen(Node* parent, int titleTag = ScreenFrame{}.titleTag, float seconds = 0.1f);

// Another screen beside this one, which waits hidden until it is shown again. Nothing changes when there is
// no such layout.
Node* openInPlaceOf(Node* screen, std::string_view layout, int z, int tag);

// A page that took the menu's place has done its work: title and menu come back.
void returnToSettings(Node* gameScene);

// The bars leave.
void slideFrameAway(Node* parent, int titleTag, float seconds);
// The screen goes, and the views that it has covered are back.
void leaveScreen(Node* screen);
// The bars leave, then the screen.
void closeScreen(Node* screen, float seconds = 0.1f);
// The bars leave, and then the screen clears itself away.
template <class Screen>
void closeScreen(Screen* screen, void (Screen::*clear)()) {
    constexpr float kSeconds = 0.1f;
    slideFrameAway(screen, ScreenFrame{}.titleTag, kSeconds);
    shieldFromTaps(screen);
    screen->stopAllActions();
    screen->runAction(sequence({delay(kSeconds), call(screen, clear)}));
}
// The same for the settings, the alliance hall and the arena, which stand in the game scene's fourth frame.
void leaveFourthFrame();
template <class Screen>
void closeInFourthFrame(Screen* screen, void (Screen::*clear)()) {
    leaveFourthFrame();
    screen->stopAllActions();
    screen->runAction(sequence({scaleTo(0.15f, 0.98f), call(screen, clear)}));
}
