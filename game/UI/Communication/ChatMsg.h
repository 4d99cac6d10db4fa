#pragma once

#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Popup.h"

// A row that a layout may hold: it opens a card that names nobody.
class ChatMsg : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override { layout.handler("ChatButton1", &ChatMsg::ChatButton1); }
    void ChatButton1(Node*, int) {
        playClick();
        if (Node* screen = ancestor(3)) openPopup("ChatPlayerInfo.ccbi", screen, {.z = 4, .tag = 770});
    }
};
