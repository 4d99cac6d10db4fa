/*
 * Keeps a single line of chat in a strip, or a welcome when there is none to show. ChatBar
 * searches the stored chat on loading and when friends or alliance change, while lines from
 * replies go straight to show.
 */
#include "game/UI/Communication/ChatBar.h"

#include <algorithm>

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

void ChatBar::onNodeLoaded() { refreshChatBar(); }

void ChatBar::refreshChatBar() {
    const GamePlayerInfo::Rows& lines = player().m_arrAllChat;
    // The search runs from the front and stops at the first line heard, so it counts on the newest
    // standing first.
    const auto newest = std::find_if(lines.begin(), lines.end(), isHeard);
    // The base class is named on purpose: a plain onNodeLoaded would come back here and never end.
    newest == lines.end() ? ChatMainMap::onNodeLoaded() : show(*newest);
}

// What the strip shows may be by somebody whom the player hears no more.
void ChatBar::playerChanged(const ServerReply& reply) {
    if (reply.changed(Part::Friends, Part::Alliance)) refreshChatBar();
}

void ChatBar::replyArrived(const ServerReply& reply) {
    if (isOneOf(reply.id, {"92", "93", "96"})) setChatInfo(reply.values.get("_Net_Ret_BodyContent"));
}

void ChatBar::setChatInfo(const std::string& line) { show(splitText(line, "|")); }

void ChatBar::show(const ChatLine::Record& record) {
    // Lines from replies have not been filtered yet; one that is not heard leaves the strip as it
    // was.
    if (!isHeard(record)) return;
    const ChatLine line(record, ChatLine::Strip);
    line.text().empty() ? ChatMainMap::onNodeLoaded() : line.show(_line);
}

// The reply opens the friends' screen.
void ChatBar::ChatButton2(Node*, int) {
    tapped("SocialButton");
    facade().World78(2);
}
