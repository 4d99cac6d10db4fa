#pragma once

#include <string>
#include <string_view>

#include "engine/draw/Sprite.h"
#include "engine/service/NotificationCentre.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/Shared/ReplyListener.h"
#include "game/UI/Shared/TextPage.h"

// Where the two texts of an alliance are written: what it declares to everybody, and what members alone read.
// A tap on either opens the phone's own text input.
class AllianceSet : public GameBaseUILayer, public ReplyListener {
public:
    enum Text { Declaration = 1, Notice = 2 };

    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void Refresh(std::string_view declaration, std::string_view notice);
    void replyArrived(const ServerReply& reply) override;

    bool onTouchBegan(Touch* touch) override;
    void onTouchEnded(Touch* touch) override;
    void Game_Input_BackKey1(const Payload& text);
    void Game_Input_BackKey2(const Payload& text);

    void SetButton1(Node* sender, int event);
    void SetButton2(Node* sender, int event);
    void CloseButton(Node* sender, int event);

private:
    struct Box {
        Member<NineSlice> paper;
        Ref<TextPage> text;
        bool savesTyped = false;  // as soon as the phone has told what was typed
    };
    Box& box(int text) { return _boxes[text - 1]; }
    void typed(int text, const std::string& value);
    void saveTapped(int text);
    void save(int text);

    Box _boxes[2];
    int _typing = 0;  // the text that the phone's input is open for
    Member<Sprite> _cursor;
};
