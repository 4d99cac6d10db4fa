#include "game/UI/Notices/AnnouncementLayer.h"

#include "engine/scene/Director.h"
#include "game/UI/Shared/BusyLine.h"
#include "game/UI/Shared/Screen.h"

namespace {

constexpr int kTagTop = ScreenFrame{}.titleTag;

}  // namespace

void AnnouncementLayer::onNodeLoaded() {
    NoticeScreen::onNodeLoaded();
    _activities = addList(kTagActivities, 9001);
    _announcements = addList(kTagNotices, 9002);
    showList(_activities.get());
    if (Ref<AnnouncementTop> top = loadLayout<AnnouncementTop>("AnnouncementTop.ccbi", this))
        addChild(top, 41, kTagTop);
    addScreenFrame(this, "");
}

void AnnouncementLayer::ShowAni(float elapsed) {
    NoticeScreen::ShowAni(elapsed);
    if (auto* top = childByTag<AnnouncementTop>(kTagTop)) top->onTopActivity(nullptr, 0);
}

// --- Lists

void AnnouncementLayer::button01() { choose(Notice::Announcement); }
void AnnouncementLayer::button02() { choose(Notice::Activity); }

void AnnouncementLayer::choose(Notice::Type type) {
    _chosen = type;
    showList(type == Notice::Activity ? _activities.get() : _announcements.get());
    sendC5(0);
}

// Until the list has come.
void AnnouncementLayer::sendC5(float) {
    if (!_isBuilt[_chosen]) askOnceFree<&AnnouncementLayer::sendC5>(*this, askForList());
}

int AnnouncementLayer::askForList() { return facade().GiftC5(_chosen); }

void AnnouncementLayer::replyArrived(const ServerReply& reply) {
    if (reply.id != "C5") return;
    if (auto* top = childByTag<AnnouncementTop>(kTagTop)) top->refreshNotice();
    const int type = readNumber(reply.text);
    if (type == Notice::Activity || type == Notice::Announcement) build(static_cast<Notice::Type>(type));
}

void AnnouncementLayer::AddNode() { build(_chosen); }

void AnnouncementLayer::build(Notice::Type type) {
    _isBuilt[type] = true;
    const bool isActivities = type == Notice::Activity;
    fill<AnnouncementPiece>(isActivities ? *_activities : *_announcements, "AnnouncementPiece.ccbi", type,
                            isActivities ? "activity_none" : "announcement_none");
}

void AnnouncementLayer::addNodeDetaile(const Notice& notice) {
    NoticeScreen::addNodeDetaile(notice);
    auto* top = childByTag<AnnouncementTop>(kTagTop);
    if (top) notice.isActivity() ? top->onActivityTo() : top->onAnnouncementTo();
}

void AnnouncementLayer::closeDetails() {
    NoticeScreen::closeDetails();
    auto* top = childByTag<AnnouncementTop>(kTagTop);
    if (!top) return;
    _chosen == Notice::Activity ? top->onActivityBack() : top->onAnnouncementBack();
    top->refreshNotice();
}

// --- The title bar

void AnnouncementTop::bind(LayoutBinder& layout) {
    layout.member("lblActivity", _activities);
    layout.member("lblAnnouncement", _announcements);
    layout.member("sp_btn", _chosen);
    layout.member("btn_Activity", _activityTab);
    layout.member("btn_Announcement", _announcementTab);
    layout.member("btnLeft", _board);
    layout.member("FleetNews", _news);
    layout.member("s_baoxiang", _chest);
    layout.member("arrow", _arrow);
    layout.handler("onTopActivity", &AnnouncementTop::onTopActivity);
    layout.handler("onTopAnnouncement", &AnnouncementTop::onTopAnnouncement);
    layout.handler("onButtonLeft", &AnnouncementTop::onButtonLeft);
    layout.callback("changeTitle", &AnnouncementTop::changeTitle);
    layout.callback("changeAniOver", &AnnouncementTop::changeAniOver);
}

void AnnouncementTop::onNodeLoaded() {
    mark(true);
    refreshNotice();
}

void AnnouncementTop::refreshNotice() {
    const GameNoticeInfo& notices = player().m_C_NoticeInfo;
    const bool hasPrizes = notices.m_iRewardCount > 0;
    _news->setVisible(notices.m_bNewNotice && buttonState == Lists);
    _arrow->setVisible(hasPrizes);
    _chest->setColor(hasPrizes ? Color{255, 255, 255} : Color{166, 166, 166});
    _board->setEnabled(hasPrizes);
}

// The mark lies under the right half for the activities, mirrored under the left one for the announcements.
void AnnouncementTop::mark(bool activities) {
    constexpr Color kChosen{255, 127, 0}, kOther{255, 216, 80};
    _chosen->setAnchor(activities ? 0 : 1, _chosen->anchor().y);
    _chosen->setFlippedX(!activities);
    _activities->setColor(activities ? kChosen : kOther);
    _announcements->setColor(activities ? kOther : kChosen);
}

void AnnouncementTop::onTopActivity(Node*, int) {
    mark(true);
    if (auto* screen = ancestorAs<AnnouncementLayer>(1)) screen->button02();
}

void AnnouncementTop::onTopAnnouncement(Node*, int) {
    mark(false);
    if (auto* screen = ancestorAs<AnnouncementLayer>(1)) screen->button01();
}

// The reward board takes the screen's place.
void AnnouncementTop::onButtonLeft(Node*, int) {
    playClick();
    Node* screen = parent();
    if (showResult(screen, facade().GiftC5(Notice::Prize)) && openScreen("Podium"))
        screen->removeFromParent();
}

void AnnouncementTop::turn(State state) {
    buttonState = state;
    stopAllActions();
    runCCBAnimationWithAniKey("changeLayerAni", "G9");
}

// While the details of a notice are open, the name of its list stands alone in the middle.
void AnnouncementTop::changeTitle(Node*) {
    constexpr float kMiddle = 320, kLeft = 250, kRight = 390;
    auto place = [](Label& name, float x) { name.setPosition(x, name.position().y); };
    place(*_activities, buttonState == Activity ? kMiddle : kRight);
    place(*_announcements, buttonState == Announcement ? kMiddle : kLeft);
    showWhen(buttonState == Lists, {_activityTab, _announcementTab, _chosen});
    showWhen(buttonState != Announcement, {_activities});
    showWhen(buttonState != Activity, {_announcements});
    refreshNotice();
}

void AnnouncementTop::changeAniOver(Node*) {
    constexpr const char* kWaiting[] = {"menuAni", "menuAni_1", "menuAni_2"};
    setPosition(position().x, Director::sharedDirector()->windowSize().height);
    runCCBAnimationWithAniKey(kWaiting[buttonState], "G9");
}

// --- Rows

void AnnouncementPiece::bind(LayoutBinder& layout) {
    layout.member("BoxUame", _title);
    layout.member("BoxTimeTitle", _timeCaption);
    layout.member("BoxTime", _time);
    layout.member("notice_bg", _plate);
    layout.member("time_bar", _bar);
    layout.handler("Boxlist", &AnnouncementPiece::Boxlist);
}

void AnnouncementPiece::show(const Notice& notice) {
    _notice = notice;
    _title->setText(notice.title);
    if (notice.type == Notice::Announcement) {
        _plate->setFrame("notice_bg2.png");
        setText(_timeCaption, "announcement_time_title");
        _time->setText(notice.from);
        beside(_time.get(), _timeCaption.get(), 5);
    }
    if (!notice.isActivity()) return;
    schedule(&AnnouncementPiece::refreshTime, 1);
    refreshTime(0);
}

void AnnouncementPiece::refreshTime(float) {
    const bool isToCome = _notice.type == Notice::Upcoming && spanOf(_notice).when == Span::Before;
    _plate->setFrame(isToCome ? "notice_bg4.png" : "notice_bg1.png");
    showSpan(_notice, *_timeCaption, *_bar, false);
}

void AnnouncementPiece::Boxlist(Node*, int) {
    playClick();
    auto* screen = RowList::screenOf<NoticeScreen>(this);
    if (screen && (_notice.isActivity() || _notice.type == Notice::Announcement))
        screen->addNodeDetaile(_notice);
}
