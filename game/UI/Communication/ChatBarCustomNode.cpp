/*
 * Builds one row of the chat list: a wrapped text with buttons laid over it. A tap on a player's
 * line opens that player's details; where there is a battle report, the text beyond the name opens
 * it instead.
 */
#include "game/UI/Communication/ChatBarCustomNode.h"

#include <algorithm>

#include "game/UI/Communication/ChatPlayerInfo.h"
#include "game/UI/Shared/Reports.h"
#include "game/UI/Shared/RowList.h"
#include "game/UI/Shared/Screen.h"

namespace {
constexpr const char* kFont = "Helvetica";
}

Ref<ChatBarCustomNode> ChatBarCustomNode::create(const ChatLine::Record& record) {
    const ChatLine line(record);
    Ref<ChatBarCustomNode> row = engine::create<ChatBarCustomNode>();
    row->_record = record;
    row->_report = line.report;
    Ref<Label> text = Label::create("", kFont, kFontSize);
    text->setAnchor(0, 0);
    // Height 0 lets the text grow with its lines, so it is measured only after line.show has
    // filled it.
    text->setDimensions({kWidth, 0});
    line.show(text);
    row->addChild(text);
    row->setSize(kWidth, text->size().height + 1);
    if (line.isByPlayer) row->addButton({{}, text->size()}, &ChatBarCustomNode::ChatButton1);
    // Added last, the report's buttons lie over the player's button and leave it the name.
    if (!line.report.empty()) row->showButtonReportButton(line);
    return row;
}

void ChatBarCustomNode::addButton(Rect area, Handler tapped) {
    Ref<ControlButton> button = ControlButton::create();
    button->setAnchor(0, 0);
    button->setPosition(area.origin);
    button->setPreferredSize(area.size);
    button->setZoomOnTouch(false);
    button->addTarget(this, tapped, ControlEvent::TouchUpInside);
    addChild(button);
}

// The first line behind the name, and all further ones.
void ChatBarCustomNode::showButtonReportButton(const ChatLine& line) {
    const Size name = Label::create(line.mark.text + line.speaker.text, kFont, kFontSize)->size();
    // Takes off the 1 that create added. With a text 54 high and 400 wide and a name 120 by 18,
    // the buttons are 280 by 18 at (120, 36) and 400 by 36 at (0, 0).
    const float height = size().height - 1, below = height - name.height;
    // A name wider than the row would otherwise give a negative width.
    const float from = std::min(name.width, kWidth);
    addButton({{from, below}, {kWidth - from, name.height}}, &ChatBarCustomNode::ShowButtonReport);
    if (below > 0) addButton({{0, 0}, {kWidth, below}}, &ChatBarCustomNode::ShowButtonReport);
}

void ChatBarCustomNode::ChatButton1(Node*, int) {
    playClick();
    if (Node* window = RowList::screenOf(this)) ChatPlayerInfo::open(window, _record);
}

void ChatBarCustomNode::ShowButtonReport(Node*, int) {
    playClick();
    openBattleReport({.id = _report, .isShared = true}, RowList::screenOf(this));
}
