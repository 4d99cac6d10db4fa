#pragma once

#include "engine/scene/Node.h"
#include "game/UI/Communication/ChatLine.h"

// A line in the chat window, as high as its text. A tap on it opens the card of who speaks, one on the words
// of a shared battle report opens the report.
class ChatBarCustomNode : public Node {
public:
    static constexpr float kWidth = 560, kFontSize = 28;
    static Ref<ChatBarCustomNode> create(const ChatLine::Record& record);

    void ChatButton1(Node* sender, int event);
    void ShowButtonReport(Node* sender, int event);

private:
    using Handler = void (ChatBarCustomNode::*)(Node* sender, int event);
    void addButton(Rect area, Handler tapped);
    void showButtonReportButton(const ChatLine& line);

    ChatLine::Record _record;
    std::string _report;  // its id
};
