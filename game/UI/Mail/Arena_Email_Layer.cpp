/*
 * Shows the arena reports held in the player's data, together with the total that the server
 * gives. Opening the layer asks for the first page. A matching reply first corrects _total and
 * then has RefreshArenaEmail rebuild the rows, the captions and the clear button from _total and
 * m_arrArenaMail. A "94" reply, or a refusal of F2 or F5, leads back to a request for page one.
 */
#include "game/UI/Mail/Arena_Email_Layer.h"

#include <algorithm>

#include "engine/scene/Director.h"
#include "game/UI/Mail/EmailPiece.h"
#include "game/UI/Shared/BusyLine.h"
#include "game/UI/Shared/LostReply.h"
#include "game/UI/Shared/Screen.h"
#include "game/core/OneOf.h"
#include "game/rules/Pages.h"

void Arena_Email_Layer::bind(LayoutBinder& layout) {
    layout.member("lbl_info01", _count);
    layout.member("lbl_info02", _unread);
    layout.member("clear_button", _clear);
    layout.handler("ClearEmailButton", &Arena_Email_Layer::ClearEmailButton);
    layout.handler("CloseButton", &Arena_Email_Layer::CloseButton);
}

void Arena_Email_Layer::onNodeLoaded() {
    constexpr float kBelow = 150, kAbove = 150;
    addScreenFrame(this, gameText("fight_content_challenged_info"));
    const float height = Director::sharedDirector()->windowSize().height - kBelow - kAbove;
    _list = RowList::create({{0, kBelow}, {640, height}}, 105);
    _list->sayWhenEmpty("arena_no_reports");
    addChild(_list, 1, 8001);
    askFirst(0);
}

void Arena_Email_Layer::askFirst(float) {
    askOnceFree<&Arena_Email_Layer::askFirst>(*this, facade().MailTopF2(MailLine::Arena, 1));
}

// Somebody has challenged the player while he looks at them.
void Arena_Email_Layer::lookForNews(float) {
    const int result = facade().inBackground([] { return facade().MailTopF2(MailLine::Arena, 1); });
    askOnceFree<&Arena_Email_Layer::lookForNews>(*this, result);
}

void Arena_Email_Layer::replyArrived(const ServerReply& reply) {
    if (reply.id == "94") return lookForNews(0);
    // The mail box uses the same reply codes, so the kind in the request decides whether the reply
    // belongs here. F3 changes no total but still redraws the rows.
    if (!isOneOf(reply.id, {"F2", "F3", "F5"}) || reply.asked.m_iTransArg1 != MailLine::Arena) return;
    if (reply.id == "F2" && !reply.text.empty()) _total = readNumber(reply.text);
    // An argument of "0" stands for the whole list and empties the total. Any other takes one
    // away, never going below zero.
    if (reply.id == "F5") _total = reply.asked.m_strTransArg == "0" ? 0 : std::max(0, _total - 1);
    RefreshArenaEmail();
}

void Arena_Email_Layer::requestRefused(const ServerReply& reply) {
    if (isOneOf(reply.id, {"F2", "F5"})) askAfterLoss<&Arena_Email_Layer::lookForNews>(*this, reply);
}

void Arena_Email_Layer::RefreshArenaEmail() {
    constexpr int kTagShowMore = 992;
    const GamePlayerInfo::Rows& reports = player().m_arrArenaMail;
    const int count = static_cast<int>(reports.size());
    int unread = 0;
    // One row is added while the server has more: 20 reports of 45 make 21 rows, and index 20
    // becomes the row that asks for more.
    _list->refill(count + (count < _total), [&](int index) {
        if (index == count) {
            auto* more = _list->add<emailShowMore>("emailShowMore.ccbi", index, kTagShowMore);
            if (!more) return;
            more->kind = MailLine::Arena;
            // The division drops a remainder, so a last page that is partly filled is asked for
            // again instead of being skipped.
            more->page = count / kRowsOfPage + 1;
            return;
        }
        const MailLine line = mailLine(MailLine::Arena, reports[index]);
        auto* row = _list->add<EmailPiece>("EmailPiece.ccbi", index, RowList::tagOf(line.id));
        if (!row) return;
        row->line = line;
        row->RefreshEmail();
        unread += row->line.isUnread;
    });
    setText(_count, "email_total_num", _total);
    // The unread count grows inside the callback of refill, so this has to come after it.
    _unread->setText(unreadWords(unread, count < _total));
    showWhen(count > 0, {_clear});
}

void Arena_Email_Layer::ClearEmailButton(Node*, int) {
    playClick();
    askQuestion(parent(), "F54", gameText("report_clear_confirm", _total), {.z = 90, .tag = 99103});
}

void Arena_Email_Layer::CloseButton(Node*, int) {
    tapped("CloseButton");
    closeScreen(this);
}
