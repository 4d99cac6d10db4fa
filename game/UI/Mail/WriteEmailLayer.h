#pragma once

#include <string>

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/service/NotificationCentre.h"
#include "engine/widget/ControlButton.h"
#include "engine/widget/EditBox.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/Shared/Letters.h"
#include "game/UI/Shared/ReplyListener.h"
#include "game/UI/Shared/TextPage.h"

// Where letters are written. A tap on the paper opens the phone's own text input. Whatever was typed stays
// here until the server has taken the letter.
class WriteEmailLayer : public GameBaseUILayer, public LetterPaper, public ReplyListener {
public:
    enum Tag { kTagReceiver = 100, kTagTitle = 101, kTagText = 305 };

    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void address(std::string_view receiver, std::string_view title) override;
    void removeRect1() override;
    void replyArrived(const ServerReply& reply) override;

    bool onTouchBegan(Touch* touch) override;
    void onTouchEnded(Touch* touch) override;
    void Game_Input_BackKey(const Payload& text);
    void SendEmailButton(Node* sender, int event);
    void CloseButton(Node* sender, int event);

private:
    Ref<EditBox> addLine(const Label& caption, int mostCharacters, int tag);
    void send(float elapsed);

    Ref<EditBox> _receiver, _title;
    Ref<TextPage> _text;
    Member<Label> _receiverCaption, _titleCaption, _hint;
    Member<NineSlice> _paper;
    Member<Sprite> _cursor;
    Member<ControlButton> _send;
    bool _isToAlliance = false;
    bool _isTyping = false;    // the phone has not told yet what was typed
    bool _sendsTyped = false;  // as soon as it has
};
