#pragma once

#include <string>
#include <string_view>

#include "engine/draw/Label.h"
#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Tags.h"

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
    void onNodeLoaded() override;
    void setNotice(std::string_view text);
    const std::string& notice() const;
    void ErrButton1(Node* sender, int event);
    void onBackButton1(Node* sender, int event);

    int errType = 99999;

private:
    void act();
    void backToSettings();

    Ref<Label> _notice, _title, _closeCaption;
    Ref<ControlButton> _backButton, _okButton;
};

// Opens it over a screen.
Err1Bar* showNotice(Node* parent, const std::string& text, int errType = kNoticePlain, int z = 99,
                    int tag = kTagNotice);
