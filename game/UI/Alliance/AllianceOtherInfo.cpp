/*
 * Shows the alliance's events and the other alliances under two tabs, and starts leaving the
 * alliance. Each tab has its own Pages, so its page is remembered while the other is shown; events
 * come with E7, alliances with E1. Leaving takes two steps: the button sets _isLeaving and asks
 * for E8, and that reply, not the tap, raises the question. The E8 reply may also arrive for other
 * reasons, which the flag tells apart.
 */
#include "game/UI/Alliance/AllianceOtherInfo.h"

#include <algorithm>
#include <utility>

#include "game/UI/Alliance/AllianceHomeLayer.h"
#include "game/UI/Shared/Letters.h"
#include "game/UI/Shared/Screen.h"

namespace {

int askForEvents(int page) { return facade().UnionE7(page); }
int askForAlliances(int page) { return facade().UnionE1(page); }

// "text|seconds" for each, between "*". What has no time is left out.
std::vector<AllianceOtherInfo::Event> eventsIn(std::string_view text) {
    // For example, "A|100*B" gives one event, A at 100, as B has a single field. Fields after the
    // second are ignored.
    std::vector<AllianceOtherInfo::Event> events;
    for (const std::string& entry : splitText(text, "*")) {
        const std::vector<std::string> fields = splitText(entry, "|");
        if (fields.size() >= 2) events.push_back({fields[0], readLong(fields[1])});
    }
    return events;
}

}  // namespace

void AllianceOtherInfo::bind(LayoutBinder& layout) {
    _tabs.bind(layout, {{"alliance_event_button", "lbl_alliance_event_title"},
                        {"othier_alliance_title_button", "lbl_other_alliance_title"}});
    _eventPages.bind(layout);
    _otherPages.bind(layout);
    layout.member("captions", _captions);
    layout.handler("AllianceEventButton", &AllianceOtherInfo::AllianceEventButton);
    layout.handler("OtherAllianceButton", &AllianceOtherInfo::OtherAllianceButton);
    layout.handler("QuitAllianceButton", &AllianceOtherInfo::QuitAllianceButton);
    layout.handler("LeftPageButton", &AllianceOtherInfo::LeftPageButton);
    layout.handler("RightPageButton", &AllianceOtherInfo::RightPageButton);
}

void AllianceOtherInfo::onNodeLoaded() {
    _events = createAllianceList(252, AlliancePiece::kHeight);
    _events->sayWhenEmpty("alliance_event_none");
    addChild(_events, 1, 801);
    // The layout may fail to load, so _others can be null; RefreshPage and the line below test for
    // it.
    _others = loadLayout<AllianceListSceneCopy>("AllianceListSceneCopy.ccbi", this);
    if (_others) addChild(_others, 1, 802);
    // Starts with page 1 and no next page; the first E7 reply decides whether there is one.
    _eventPages.showOpenEnd(1, false);
    _otherPages.show(1, 1);
    choose(Events);
}

int AllianceOtherInfo::askForNews() {
    return _tabs.chosen() == Events ? askForEvents(_eventPages.page()) : askForAlliances(_otherPages.page());
}

// Both Pages are bound to the same layout, so the one not wanted is hidden first and the wanted
// one shown last; the other way round, hiding could take away arrows just shown.
void AllianceOtherInfo::choose(Mode mode) {
    _tabs.choose(mode);
    showWhen(mode == Events, {_events});
    showWhen(mode == Others, {_others, _captions});
    (mode == Events ? _otherPages : _eventPages).setVisible(false);
    (mode == Events ? _eventPages : _otherPages).setVisible(true);
}

// --- What the server says

void AllianceOtherInfo::replyArrived(const ServerReply& reply) {
    // exchange() reads the flag and clears it in one step, so one tap on the quit button leads to
    // one question, and an E8 reply nobody asked for in order to leave passes by.
    if (reply.id == "E8" && std::exchange(_isLeaving, false)) askWhetherToLeave(reply.text);
    if (reply.id == "E7") showAllEvent(eventsIn(reply.text), reply.asked.m_iTransArg1);
    if (reply.id == "E1")
        RefreshPage(reply.text.empty() ? std::vector<std::string>() : splitText(reply.text, "|"),
                    readNumber(reply.values.get("retDataType")),
                    pagesFor(readNumber(reply.values.get("retDataType2"))));
}

void AllianceOtherInfo::requestRefused(const ServerReply& reply) {
    AlliancePage::requestRefused(reply);
    // Without this, a later E8 reply asked for something else would raise the question of leaving.
    if (reply.id == "E8") _isLeaving = false;
}

// A full page has a next one, up to the tenth; nobody tells how many there are.
void AllianceOtherInfo::showAllEvent(const std::vector<Event>& events, int page) {
    constexpr int kLastPage = 10;
    constexpr float kBetween = 15;
    // A full page 9 offers a next one, a full page 10 does not, and neither does a page that is
    // not full. If the last events just fill a page, the next one turns out empty.
    const bool hasNext = page < kLastPage && events.size() >= kRowsOfPage;
    const RowList::Shows shows = _eventPages.showOpenEnd(page, hasNext);
    leaveRoomForPages(*_events, page > 1 || hasNext);
    // Rows differ in height with their text, so they are all loaded and filled first: makeRoom()
    // needs the total before the first row can be placed.
    std::vector<Ref<AllianceEventPiece>> rows;
    float height = 0;
    for (const Event& event : events) {
        Ref<AllianceEventPiece> row =
            loadLayout<AllianceEventPiece>("AllianceEventPiece.ccbi", _events.get());
        if (!row) return;
        row->show(event);
        height += row->height() + kBetween;
        rows.push_back(row);
    }
    _events->makeRoom(height, shows);
    // Goes down by each row's height plus the gap and hands place() the sum so far. Rows of 20 and
    // 40 are placed at 35 and 90, and 90 is also the height made room for.
    float fromTop = 0;
    int tag = 1000;
    for (const Ref<AllianceEventPiece>& row : rows)
        _events->place(row, fromTop += row->height() + kBetween, tag++);
}

void AllianceOtherInfo::RefreshPage(const std::vector<std::string>& rows, int page, int pageCount) {
    const RowList::Shows shows = _otherPages.show(page, pageCount);
    if (_others) _others->RefreshList(rows, page, pageCount, shows);
}

// --- Buttons

void AllianceOtherInfo::AllianceEventButton(Node*, int) {
    playClick();
    choose(Events);
    show();
}

void AllianceOtherInfo::OtherAllianceButton(Node*, int) {
    playClick();
    choose(Others);
    // Starts from page 1 again, whichever page was shown before; askForNews, by contrast, repeats
    // the current one.
    ask([] { return askForAlliances(1); });
}

// Others may have left meanwhile: who is the last one, the home page knows.
void AllianceOtherInfo::QuitAllianceButton(Node*, int) {
    playClick();
    // Set before asking, so that the reply finds it.
    _isLeaving = true;
    ask([] { return facade().UnionE8(); });
}

void AllianceOtherInfo::askWhetherToLeave(std::string_view home) {
    // With one member left that member is the player, so the question has its own text for the
    // last one.
    const bool isLast = AllianceHomeLayer::membersIn(home) == 1;
    askQuestion(parent(), "E6", gameText(isLast ? "alliance_scene_quit_last_tip" : "alliance_scene_quit_tip"),
                {.z = 90, .tag = kTagNotice});
}

void AllianceOtherInfo::LeftPageButton(Node*, int) { turn(-1); }
void AllianceOtherInfo::RightPageButton(Node*, int) { turn(1); }

// One pair of handlers serves both tabs; the chosen tab decides which Pages moves and which
// request goes out.
void AllianceOtherInfo::turn(int step) {
    if (_tabs.chosen() == Events)
        _eventPages.turn(step, askForEvents);
    else
        _otherPages.turn(step, askForAlliances);
}

// --- An event

void AllianceEventPiece::bind(LayoutBinder& layout) {
    layout.member("eventText", _text);
    layout.member("eventTime", _time);
}

void AllianceEventPiece::show(const AllianceOtherInfo::Event& event) {
    _text->setText(event.text);
    _time->setText(mailTime(event.time));
    // Done after setText, since height() is that of the text label and depends on what it holds.
    // Both labels get the same y, so the time stays level with the text however long that is.
    for (Label* label : {_text.get(), _time.get()})
        if (label) label->setPosition(label->position().x, height());
}

// Valid once show() has set the text; showAllEvent calls them in that order.
float AllianceEventPiece::height() const { return _text->size().height; }
