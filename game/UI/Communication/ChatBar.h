#pragma once

#include <string>

#include "engine/draw/Label.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/Communication/ChatLine.h"
#include "game/UI/Shared/ReplyListener.h"

// A strip with the way into the chat.
class ChatMainMap : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void ChatButton1(Node* sender, int event);

protected:
    Member<Label> _line;
};

// The one over the port's menu: it shows the newest line of the chat, and leads to the friends too.
class ChatBar : public ChatMainMap, public ReplyListener {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void playerChanged(const ServerReply& reply) override;
    void replyArrived(const ServerReply& reply) override;

    void refreshChatBar();
    void setChatInfo(const std::string& line);
    void ChatButton2(Node* sender, int event);

private:
    void show(const ChatLine::Record& record);
};
