/*
 * Draws one line of a mail list and, when tapped, opens what belongs to its kind: the reader, a
 * battle report or the scout screen. Whoever creates a row must set its line before calling
 * RefreshEmail or MoveAni, because everything shown and opened comes from it. The last row of an
 * unfinished list is served here too and asks the server for its next page.
 */
#include "game/UI/Mail/EmailPiece.h"

#include <algorithm>

#include "engine/scene/Director.h"
#include "game/UI/Mail/ReadEmailLayer.h"
#include "game/UI/Shared/Letters.h"
#include "game/UI/Shared/RowList.h"
#include "game/UI/Shared/Screen.h"
#include "game/rules/Pages.h"

void EmailPiece::bind(LayoutBinder& layout) {
    layout.member("email_from1", _title);
    layout.member("email_from", _party);
    layout.member("email_time", _time);
    layout.member("email_bg", _unreadMark);
    layout.member("email_icon", _icon);
    layout.handler("EmailButton", &EmailPiece::EmailButton);
}

void EmailPiece::RefreshEmail() {
    _title->setText(line.title);
    setText(_party, line.kind == MailLine::Sent ? "email_to" : "email_from", line.party);
    _time->setText(mailTime(line.time));
    _unreadMark->setVisible(line.isUnread);
    _icon->setFrame(line.isUnread ? "ty_83.png" : "ty_84.png");
}

void EmailPiece::MoveAni() {
    RefreshEmail();
    const float width = Director::sharedDirector()->windowSize().width;
    // Starts one window width to the right and moves back by the same width, so the row ends where
    // the list had put it. With a width of 640, x goes from 0 to 640 and back to 0.
    setPosition(position() + Point{width, 0});
    runAction(moveBy(0.3f, {-width, 0}));
}

void EmailPiece::EmailButton(Node*, int) {
    playClick();
    Node* box = RowList::screenOf(this);
    switch (line.kind) {
        case MailLine::Received:
        case MailLine::Sent:
            if (auto* reader = openScreen<ReadEmailLayer>("ReadEmailLayer", {.over = box}))
                reader->read(line.kind, line.id);
            return;
        case MailLine::Battle:
        case MailLine::Arena:
            openBattleReport({.id = line.id, .title = line.title, .list = line.kind}, box);
            return;
        case MailLine::Scout: {
            const std::vector<std::string>& kept = player().m_arrScoutReport;
            // The id of a scout's report is its whole record, so it is found by comparing text. Of
            // two equal records the first is taken.
            const auto report = std::find(kept.begin(), kept.end(), line.id);
            // The report may have been deleted since the row was made; the tap then opens nothing.
            if (report == kept.end()) return;
            // Pages count from 1, so the first record kept is page 1.
            openScreen("ScoutTitleLayer", {.page = static_cast<int>(report - kept.begin()) + 1, .over = box});
        }
    }
}

void emailShowMore::bind(LayoutBinder& layout) {
    layout.handler("ShowMoreRankButton", &emailShowMore::ShowMoreRankButton);
}

void emailShowMore::ShowMoreRankButton(Node*, int) {
    playClick();
    GameSysLoginInfo::sharedGameSysLoginInfo()->MailTopF2(kind, std::min(page, kMostPages));
}
