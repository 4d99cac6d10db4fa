#include "game/UI/Communication/ChatBar.h"

#include "engine/base/Text.h"
#include "game/UI/Communication/ChatLayer.h"
#include "game/UI/Shared/Screen.h"
#include "game/core/OneOf.h"

// --- The way into the chat

void ChatMainMap::bind(LayoutBinder& layout) {
    layout.member("line", _line);
    layout.handler("ChatButton1", &ChatMainMap::ChatButton1);
}

void ChatMainMap::onNodeLoaded() {
    const std::string mark = gameText("chat_system_icon"), welcome = gameText("welcome_to_divererur");
    _line->setRuns({{mark, {255, 255, 0}}, {welcome, {255, 255, 255}}});
}

void ChatMainMap::ChatButton1(Node*, int) {
    playClick();
    ChatLayer::open();
}

// --- The newest line

void ChatBar::bind(LayoutBinder& layout) {
    ChatMainMap::bind(layout);
    layout.handler("ChatButton2", &ChatBar::ChatButton2);
}

void ChatBar::onNodeLoaded() {
    ChatMainMap::onNodeLoaded();
    refreshChatBar();
}

void ChatBar::refreshChatBar() {
    if (!player().m_arrAllChat.empty()) show(player().m_arrAllChat.front());
}

void ChatBar::replyArrived(const ServerReply& reply) {
    if (isOneOf(reply.id, {"92", "93", "96"})) setChatInfo(reply.values.get("_Net_Ret_BodyContent"));
}

void ChatBar::setChatInfo(const std::string& line) { show(splitText(line, "|")); }

void ChatBar::show(const ChatLine::Record& record) {
    if (!isHeard(record)) return;
    const ChatLine line(record, ChatLine::Strip);
    line.text().empty() ? ChatMainMap::onNodeLoaded() : line.show(_line);
}

// The reply opens the friends' screen.
void ChatBar::ChatButton2(Node*, int) {
    tapped("SocialButton");
    facade().m_iTransArg2 = 2;
    facade().World78();
}
