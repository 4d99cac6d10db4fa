#pragma once

#include <string>

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/ControlButton.h"
#include "engine/widget/EditBox.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/Shared/ReplyListener.h"

// The player's own code for friends to name, and the box for the code of the one who invited the player,
// once.
class SetInvitation : public GameBaseUINode, public ReplyListener {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void InviterRefresh();
    void setInputBoxVisible(bool visible);
    void BindingButton(Node* sender, int event);
    void CloseButton(Node* sender, int event);
    void replyArrived(const ServerReply& reply) override;

private:
    void refuse(const std::string& text);

    Ref<EditBox> _code;
    Member<Label> _inviter, _notice1;
    Member<Sprite> _codePlace;
    Member<ControlButton> _bindButton;
    Member<NineSlice> _background;
};
