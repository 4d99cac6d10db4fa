/*
 * Keeps the pages of the alliance hall up to date and lays out the foot and height of their paged
 * lists. A timer and the hall both end in show(), which turns askForNews() into a stored request
 * and sends it through askAgain(). Pages takes the page number and what follows it from the reply,
 * while a tap on an arrow merely asks for another page.
 */
#include "game/UI/Alliance/AlliancePage.h"

#include <algorithm>
#include <utility>

#include "engine/scene/Director.h"
#include "game/UI/Shared/BusyLine.h"
#include "game/UI/Shared/Screen.h"

void AlliancePage::onEnter() {
    constexpr float kBetweenNews = 30;
    GameBaseUILayer::onEnter();
    schedule(&AlliancePage::lookForNews, kBetweenNews);
}

void AlliancePage::lookForNews(float) {
    if (isShown()) show();
}

void AlliancePage::show() {
    // The flag is set before anything is sent: the first call finds false and asks in front, and
    // later calls find true and ask in the background.
    if (!std::exchange(_hasAsked, true)) return ask([this] { return askForNews(); });
    ask([this] { return facade().inBackground([this] { return askForNews(); }); });
}

void AlliancePage::requestRefused(const ServerReply& reply) {
    // Must come before the retry is arranged, because showAfterLoss() goes on only while the flag
    // is false. If show() has run in between, the flag is true again and no second request
    // follows.
    if (isLost(reply)) _hasAsked = false;
    askAfterLoss<&AlliancePage::showAfterLoss>(*this, reply);
}

void AlliancePage::showAfterLoss(float) {
    if (!_hasAsked && isShown()) show();
}

void AlliancePage::ask(std::function<int()> request) {
    // Kept as a member so that askAgain() can repeat it; a newer request replaces one that still
    // waits.
    _request = std::move(request);
    askAgain(0);
}

void AlliancePage::askAgain(float) { askOnceFree<&AlliancePage::askAgain>(*this, _request()); }

void Pages::bind(LayoutBinder& layout) {
    layout.member("left_page_button", _left);
    layout.member("right_page_button", _right);
    layout.member("scheduleChapter", _caption);
}

RowList::Shows Pages::show(int page, int count) {
    // With page 3 and count 2 the caption gives 3 as the total, so the page never exceeds it.
    return turnTo(page, page < std::min(count, kMostPages),
                  gameText("scheduleChapter", page, std::max(page, count)));
}

RowList::Shows Pages::showOpenEnd(int page, bool hasNext) {
    return turnTo(page, hasNext, std::to_string(page));
}

RowList::Shows Pages::turnTo(int page, bool hasNext, const std::string& text) {
    // The exchange yields the page shown before. As _page starts at 1, a first reply for page 1
    // counts as the same place.
    const bool isSame = std::exchange(_page, page) == page;
    _hasNext = hasNext;
    _text = text;
    refresh();
    return isSame ? RowList::Shows::SamePlace : RowList::Shows::Top;
}

void Pages::setVisible(bool visible) {
    _isVisible = visible;
    refresh();
}

void Pages::refresh() {
    constexpr int kDim = 70;
    // The arrows are hidden even when this foot is the invisible one, so where two share them,
    // hide the old foot before showing the new one.
    showWhen(_isVisible && (_page > 1 || _hasNext), {_left, _right, _caption});
    if (!_isVisible) return;
    _caption->setText(_text);
    _left->setOpacity(_page > 1 ? 255 : kDim);
    _right->setOpacity(_hasNext ? 255 : kDim);
}

void Pages::turn(int step, int (*request)(int page)) {
    playClick();
    // _page stays as it is here; it moves when the answer reaches turnTo().
    const bool isThere = step > 0 ? _hasNext : _page > 1;
    if (isThere) request(_page + step);
}

Ref<RowList> createAllianceList(float fromTop, float rowHeight) {
    const float height = Director::sharedDirector()->windowSize().height - fromTop;
    Ref<RowList> list = RowList::create({{0, 0}, {640, height}}, rowHeight);
    leaveRoomForPages(*list, false);
    return list;
}

void leaveRoomForPages(RowList& list, bool areThere) {
    constexpr float kArrows = 130, kFoot = 45;
    const float below = areThere ? kArrows : kFoot, top = list.boundingBox().top();
    // Must be worked out before the view is resized. With the top at 800 and arrows appearing, the
    // height goes from 755 to 670, so grown is -85 and the offset moves down by as much.
    const float grown = top - below - list.viewSize().height;
    list.setPosition(0, below);
    list.setViewSize({640, top - below});
    list.setContentOffset(list.contentOffset() + Point{0, grown});  // what stands at the top stays there
}
