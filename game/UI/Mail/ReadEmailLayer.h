#pragma once

#include <string>

#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/Shared/ReplyListener.h"
#include "game/UI/Shared/TextPage.h"

// Shows a letter, over the mail box. One that somebody has written to the player can be answered.
class ReadEmailLayer : public GameBaseUINode, public ReplyListener {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void replyArrived(const ServerReply& reply) override;
    void requestRefused(const ServerReply& reply) override;

    void read(int kind, const std::string& id);  // the kind is one of MailLine's
    void RefreshEmail(const std::string& letter);

    void WriteEmailButton(Node* sender, int event);
    void ClearEmailButton(Node* sender, int event);
    void CloseButton(Node* sender, int event);

private:
    void askForLetter(float elapsed);
    void centreDelete();

    int _kind = 1;
    std::string _id;
    Ref<TextPage> _text;
    Member<Label> _partyCaption, _party, _title, _time;
    Member<ControlButton> _answer, _delete;
};
