#pragma once

#include <string>

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/ControlButton.h"
#include "engine/widget/EditBox.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"

// The player's own code for friends to name, and the box for the code of the one who invited the player,
// once.
class SetInvitation : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void InviterRefresh();
    void setInputBoxVisible(bool visible);
    void BindingButton(Node* sender, int event);
    void CloseButton(Node* sender, int event);
    // The server has taken the code: says so on the game scene, and the settings come back.
    static void codeAccepted(Node* gameScene);

private:
    void refuse(const std::string& text);

    Ref<EditBox> _code;
    Member<Label> _inviter, _notice1;
    Member<Sprite> _codePlace;
    Member<ControlButton> _bindButton;
    Member<NineSlice> _background;
};
