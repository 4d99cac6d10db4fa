#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

#include "engine/draw/Label.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Tags.h"
#include "game/UI/Shared/DialogText.h"

// What the notice popup's OK does besides closing it. Other numbers only tell the log who asked.
enum NoticeType {
    kNoticePlain = 4,
    kNoticeSettings = 10,    // back to the settings menu
    kNoticeItemList = 21,    // the list behind it takes touches again
    kNoticeKicked = 97,      // back to the login scene
    kNoticePort = 99,        // the port takes touches again
    kNoticeUpdate = 123456,  // opens the page of the game's next version
};

// The one popup with a single OK button: tells the player something.
class Err1Bar : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void setNotice(std::string_view text) { _text.show(*this, _notice, text); }
    const std::string& notice() const { return _notice->text(); }
    void ErrButton1(Node* sender, int event);
    void onBackButton1(Node* sender, int event);

    int errType = 99999;

private:
    void act();
    void backToSettings();

    Member<Label> _notice;
    DialogText _text;
};

// Opens it over a screen.
Err1Bar* showNotice(Node* parent, const std::string& text, int errType = kNoticePlain, int z = 99,
                    int tag = kTagNotice);

// Tells the player why a request was not sent; answers whether it was. A busy line says nothing, no server
// and all other refusals have a text: a caller lists only what it says otherwise.
//
//     showResult(screen, facade.TaskDaily(number, 1), {{2, "netretcode_25"}});
struct ResultText {
    int result;
    std::string_view key;  // empty says nothing
};
constexpr int kOtherResult = 1 << 30;
bool showResult(Node* parent, int result, std::initializer_list<ResultText> texts = {},
                int errType = kNoticePlain, int z = 99);
