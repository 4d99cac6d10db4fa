/*
 * Shows received letters, battle and scout reports, and sent letters in three lists, of which the
 * chosen tab's is visible. Choosing a tab asks the server for its first page; the reply updates
 * that tab's entry in _totals and then refreshes the visible list from the player's data. The
 * first refresh lets the rows come in one by one, later ones rebuild them at once. Most methods
 * work on whatever tab _tabs holds as chosen, so it matters whether they run before or after a
 * change of tab.
 */
#include "game/UI/Mail/EmailLayer.h"

#include <algorithm>
#include <utility>

#include "engine/scene/Director.h"
#include "game/UI/Mail/EmailPiece.h"
#include "game/UI/Shared/BusyLine.h"
#include "game/UI/Shared/Letters.h"
#include "game/UI/Shared/LostReply.h"
#include "game/UI/Shared/Screen.h"
#include "game/core/OneOf.h"
#include "game/core/RecordCutter.h"
#include "game/net/GameSysMsgInfo.h"
#include "game/rules/Pages.h"

namespace {

// By the number of the tab, which is also that of the letters that it lists.
struct Tab {
    // A pointer to a member, applied to player() when needed, so the same code serves the three
    // tabs and reads the current rows.
    GamePlayerInfo::Rows GamePlayerInfo::*letters;
    std::string_view clearCode, clearKey, emptyKey;
};
// The order has to follow the tab numbers, because tab n takes entry n - 1 here as well as in
// _lists and _totals.
constexpr Tab kTabList[EmailLayer::kTabs] = {
    {&GamePlayerInfo::m_arrMail, "F51", "email_clear_confirm", "email_none"},
    {&GamePlayerInfo::m_arrReport, "F52", "report_clear_confirm", "report_none"},
    {&GamePlayerInfo::m_arrSentMail, "F53", "send_clear_confirm", "send_none"},
};
// The number must lie between 1 and kTabs; nothing here checks it.
const Tab& tabAt(int number) { return kTabList[number - 1]; }
int lettersAt(int tab) { return static_cast<int>((player().*tabAt(tab).letters).size()); }

}  // namespace

void EmailLayer::bind(LayoutBinder& layout) {
    _tabs.bind(layout, {{"_Box4Button1", "lbl_buttonNo1_name"},
                        {"_Box4Button2", "lbl_buttonNo2_name"},
                        {"_Box4Button3", "lbl_buttonNo3_name"}});
    layout.member("MailNews1", _mailNews);
    layout.member("MailNews2", _reportNews);
    layout.member("lbl_info01", _count);
    layout.member("lbl_info02", _unread);
    layout.member("clear_button", _clear);
    layout.handler("Box4Button1", &EmailLayer::Box4Button1);
    layout.handler("Box4Button2", &EmailLayer::Box4Button2);
    layout.handler("Box4Button3", &EmailLayer::Box4Button3);
    layout.handler("WriteEmailButton", &EmailLayer::WriteEmailButton);
    layout.handler("ClearEmailButton", &EmailLayer::ClearEmailButton);
    layout.handler("CloseButton", &EmailLayer::CloseButton);
}

void EmailLayer::onNodeLoaded() {
    addScreenFrame(this, gameText("email_title"));
    const float height = Director::sharedDirector()->windowSize().height;
    for (int tab = 1; tab <= kTabs; ++tab) {
        Ref<RowList>& list = _lists[tab - 1];
        // The list starts 150 above the bottom and leaves 226 free at the top: a window 960 high
        // gives a list 584 high.
        list = RowList::create({{0, 150}, {640, height - 376}}, 105, kTagRows);
        list->sayWhenEmpty(tabAt(tab).emptyKey);
        list->setVisible(tab == 1);
        addChild(list, 2, kTagList + tab - 1);
    }
    _tabs.choose(1);
    showNews();
    showCounts();
    fadeInTagged(*this, 20000, 20007, 0.3f, 0.3f);
}

// A scout's report that lay over it may have been deleted.
void EmailLayer::setVisible(bool visible) {
    // This has to be worked out before the base class changes the visibility, or the change from
    // hidden to shown could not be seen. While nothing has been shown yet, the first reply does
    // the filling.
    const bool comesBack = visible && !isVisible() && !_isFresh;
    GameBaseUILayer::setVisible(visible);
    if (comesBack) refreshEmailLayer(0);
}

// --- What the server says. Whoever opens the mail box has asked for the first page of letters.

void EmailLayer::replyArrived(const ServerReply& reply) {
    if (reply.id == "94") return lookForNews(0);
    const int kind = reply.asked.m_iTransArg1;
    // The kind becomes an index into _totals below, so replies about arena reports or other kinds
    // outside the tabs must stop here.
    if (!isOneOf(reply.id, {"F2", "F3", "F5"}) || kind < 1 || kind > kTabs) return;
    int& total = _totals[kind - 1];
    if (reply.id == "F2") {
        // An empty F2 reply tells no total, so both the old total and the rows stay.
        if (reply.text.empty()) return;
        total = readNumber(reply.text);
    }
    // An argument of "0" means that the whole list was cleared; any other means that one letter
    // went. With a total of 12 that gives 0 or 11.
    if (reply.id == "F5") total = reply.asked.m_strTransArg == "0" ? 0 : std::max(0, total - 1);
    refreshEmailLayer(0);
}

// Whether letters that were to be deleted are still there, only the server knows then.
void EmailLayer::requestRefused(const ServerReply& reply) {
    if (isOneOf(reply.id, {"F2", "F5"})) askAfterLoss<&EmailLayer::lookForNews>(*this, reply);
}

void EmailLayer::playerChanged(const ServerReply& reply) {
    if (reply.changed(Part::Mail)) showNews();
}

void EmailLayer::showNews() {
    showWhen(player().m_bUnreadMail, {_mailNews});
    showWhen(player().m_bUnreadReport, {_reportNews});
}

void EmailLayer::choose(int tab) {
    playClick();
    // Must come before the new tab is chosen, since list() returns the list of the chosen tab.
    // Otherwise the old list would go on filling, and its rows would be added to the new one.
    list().stopFilling();
    _tabs.choose(tab);
    for (int i = 1; i <= kTabs; ++i) _lists[i - 1]->setVisible(i == tab);
    // The figures still belong to the old tab. Once the first showing is over, a refresh brings
    // back the unread line alone, and not on the tab of sent letters.
    showWhen(false, {_count, _unread});
    askForLetters(0);
}

void EmailLayer::askForLetters(float) {
    askOnceFree<&EmailLayer::askForLetters>(*this, facade().MailTopF2(_tabs.chosen(), 1));
}

// A letter has come while the player looks at them.
void EmailLayer::lookForNews(float) {
    const int result = facade().inBackground([this] { return facade().MailTopF2(_tabs.chosen(), 1); });
    askOnceFree<&EmailLayer::lookForNews>(*this, result);
}

// --- The list

void EmailLayer::refreshEmailLayer(float) {
    // The exchange reads the flag and clears it in one step, so the slow entrance happens once in
    // the life of the layer.
    if (std::exchange(_isFresh, false))
        RefreshEmailLayerFrist();
    else
        RefreshEmailLayerAgain();
}

// The rows come in one after the other.
void EmailLayer::RefreshEmailLayerFrist() {
    const std::vector<MailLine> lines = linesOfTab();
    const int count = static_cast<int>(lines.size());
    // The lines are captured by copy because the rows are added at intervals of 0.05, when this
    // method has already returned. A reference to the local vector would then dangle.
    auto add = [this, lines, count](int index) {
        if (index < count) addRow(lines[index], index, &EmailPiece::MoveAni);
    };
    list().fill(count + hasMore(), add, 0.05f);
    // The place at index count was reserved by hasMore() in the fill above, and the callback skips
    // it. This row therefore does not wait for the others.
    if (hasMore()) addShowMore(count);
    showCounts();
    showWhen(true, {_count, _unread});
}

// Later on all are there at once. The total is told until another tab is chosen.
void EmailLayer::RefreshEmailLayerAgain() {
    const std::vector<MailLine> lines = linesOfTab();
    const int count = static_cast<int>(lines.size());
    // The lambda refers to local variables, so it may run only while refill itself is running.
    list().refill(count + hasMore(), [&](int index) {
        if (index < count) addRow(lines[index], index, &EmailPiece::RefreshEmail);
    });
    if (hasMore()) addShowMore(count);
    showCounts();
    _unread->setVisible(_tabs.chosen() != MailLine::Sent);
}

// Reports of battles and of scouts stand in one list, the newest first.
std::vector<MailLine> EmailLayer::linesOfTab() const {
    const int tab = _tabs.chosen();
    std::vector<MailLine> lines;
    for (const auto& letter : player().*tabAt(tab).letters)
        lines.push_back(mailLine(static_cast<MailLine::Kind>(tab), letter));
    // Scouts' reports join the battle tab alone. The other tabs keep the order in which the
    // player's data holds their letters.
    if (tab != MailLine::Battle) return lines;
    for (const std::string& report : player().m_arrScoutReport) lines.push_back(scoutLine(report));
    // Reports with equal times keep their order, so a battle comes before a scout's report of the
    // same moment. The comparison must stay strict, as the sort requires.
    std::stable_sort(lines.begin(), lines.end(),
                     [](const MailLine& one, const MailLine& other) { return one.time > other.time; });
    return lines;
}

// Adds one row and draws it with the given method, which is MoveAni on the first showing and
// RefreshEmail later. The line has to be set before that call, because both methods read it. The
// counts are renewed here because on the first showing the rows arrive after
// RefreshEmailLayerFrist has returned.
void EmailLayer::addRow(const MailLine& line, int index, void (EmailPiece::*show)()) {
    auto* row = list().add<EmailPiece>("EmailPiece.ccbi", index, RowList::tagOf(line.id));
    if (!row) return;
    row->line = line;
    (row->*show)();
    showCounts();
}

// Compares letters with letters: scouts' reports are left out, as the server's total does not
// include them. With 20 letters here and a total of 45 there is more.
bool EmailLayer::hasMore() const { return lettersAt(_tabs.chosen()) < _totals[_tabs.chosen() - 1]; }

void EmailLayer::addShowMore(int index) {
    auto* row = list().add<emailShowMore>("emailShowMore.ccbi", index, kTagShowMore);
    if (!row) return;
    row->kind = _tabs.chosen();
    // Counts letters and not rows, since scouts' reports in the list would push the page number
    // too far. A partly filled last page is asked for again.
    row->page = lettersAt(_tabs.chosen()) / kRowsOfPage + 1;
}

void EmailLayer::showCounts() {
    const std::vector<Ref<EmailPiece>> rows = list().rows<EmailPiece>();
    // Counts the rows that exist now, so the number climbs while the list is still filling.
    const auto unread =
        std::count_if(rows.begin(), rows.end(), [](const auto& row) { return row->line.isUnread; });
    setText(_count, "email_total_num", countAll());
    _unread->setText(unreadWords(static_cast<int>(unread), hasMore()));
    showWhen(countAll() > 0, {_clear});
}

// On the server, too, whose later pages have not come. Scouts' reports are kept here alone.
int EmailLayer::countAll() const {
    // The total is 0 until the first reply, when letters may already be held, so the larger number
    // counts. A total of 12 with 10 letters here and 3 scouts' reports gives 15 on the battle tab.
    const int tab = _tabs.chosen(), letters = std::max(_totals[tab - 1], lettersAt(tab));
    return tab == MailLine::Battle ? boundedSum(letters, player().m_arrScoutReport.size()) : letters;
}

// --- Buttons

void EmailLayer::Box4Button1(Node*, int) { choose(MailLine::Received); }
void EmailLayer::Box4Button2(Node*, int) { choose(MailLine::Battle); }
void EmailLayer::Box4Button3(Node*, int) { choose(MailLine::Sent); }

void EmailLayer::WriteEmailButton(Node*, int) {
    playClick();
    writeLetter("", this);
}

void EmailLayer::ClearEmailButton(Node*, int) {
    playClick();
    const Tab& tab = tabAt(_tabs.chosen());
    askQuestion(parent(), tab.clearCode, gameText(tab.clearKey, countAll()), {.tag = 99103});
}

// Whether something unread is left, the server knows: not every page has been looked at.
void EmailLayer::CloseButton(Node*, int) {
    playClick();
    GameSysMsgInfo::sharedGameSysMsgInfo()->ask(jobId::fetchNews);
    closeScreen(this);
}
