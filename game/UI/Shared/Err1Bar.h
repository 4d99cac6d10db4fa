#pragma once

#include <string>
#include <string_view>

#include "engine/draw/Label.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/Shared/DialogText.h"
#include "game/UI/Shared/ShowNotice.h"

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
