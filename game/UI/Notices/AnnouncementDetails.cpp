#include "game/UI/Notices/AnnouncementDetails.h"

#include "engine/scene/Director.h"
#include "game/UI/Notices/NoticeScreen.h"
#include "game/UI/Shared/BusyLine.h"
#include "game/UI/Shared/LostReply.h"
#include "game/UI/Shared/RewardViews.h"
#include "game/UI/Shared/Screen.h"

void AnnouncementDetails::bind(LayoutBinder& layout) {
    layout.member("lbl_title_1", _title);
    layout.member("BoxTimeTitle", _timeCaption);
    layout.member("BoxTime", _time);
    layout.member("time_bar", _bar);
    layout.member("take_button", _take);
    layout.handler("PortButton1", &AnnouncementDetails::PortButton1);
}

void AnnouncementDetails::onNodeLoaded() {
    const float height = Director::sharedDirector()->windowSize().height;
    _text = TextPage::create({{50, 118}, {540, height - 448}});
    addChild(_text, 31, kTagText);
}

// Its frame unfolds first.
void AnnouncementDetails::show(const Notice& notice) {
    _notice = notice;
    scheduleOnce(&AnnouncementDetails::RefreshDetail, 0.3f);
}

void AnnouncementDetails::RefreshDetail(float) {
    _title->setText(_notice.title);
    if (_notice.type == Notice::Announcement) {
        setText(_timeCaption, "announcement_time_title");
        _time->setText(_notice.from);
        beside(_time.get(), _timeCaption.get(), 5);
    }
    if (_notice.isActivity()) {
        schedule(&AnnouncementDetails::refreshTime, 1);
        refreshTime(0);
    }
    setC6Info(0);
}

void AnnouncementDetails::refreshTime(float) { showSpan(_notice, *_timeCaption, *_bar, true); }

void AnnouncementDetails::setC6Info(float) {
    askOnceFree<&AnnouncementDetails::setC6Info>(*this, facade().GiftC6(_notice.type, _notice.id));
}

void AnnouncementDetails::requestRefused(const ServerReply& reply) {
    if (reply.id == "C6") askAfterLoss<&AnnouncementDetails::setC6Info>(*this, reply);
}

void AnnouncementDetails::replyArrived(const ServerReply& reply) {
    if (reply.id == "C6" && reply.asked.m_strTransArg == _notice.id)
        addInfo(reply.values.get("_Net_Ret_BodyContent"));
}

void AnnouncementDetails::addInfo(const std::string& text) {
    const std::vector<std::string> fields = splitText(text, "|");
    const bool isPrize = readNumber(fields[0]) == Notice::Prize;
    const std::size_t title = isPrize ? 2 : 1, gifts = 5;
    if (fields.size() <= (_notice.type == Notice::Announcement ? 3 : gifts)) return;
    _title->setText(fields[title]);
    _text->show(fields[title + 1]);
    _take->setVisible(isPrize);
    if (isPrize) showGifts(fields[gifts]);
}

void AnnouncementDetails::showGifts(const std::string& gifts) {
    constexpr float kCell = 110, kHeight = 120;
    const Rewards rewards = giftsOf(gifts);
    Ref<ScrollView> strip = ScrollView::create({540, kHeight}, Layer::create());
    strip->setDirection(ScrollView::Direction::Horizontal);
    strip->setPosition(50, Director::sharedDirector()->windowSize().height - 320);
    strip->container()->setSize(kCell * static_cast<float>(rewards.size()), kHeight);
    addChild(strip, 31, kTagGifts);
    Point place{45, kHeight / 2};  // below the first letter of the title
    for (const Reward& reward : rewards) {
        Ref<RewardButton> cell = loadLayout<RewardButton>("RewardButton.ccbi", this);
        if (!cell) return;
        cell->show(reward);
        cell->setPosition(place);
        strip->container()->addChild(cell);
        place.x += kCell;
    }
}

void AnnouncementDetails::PortButton1(Node*, int) {
    playClick();
    if (!showResult(this, facade().GiftC7(_notice.id))) return;
    if (auto* screen = ancestorAs<NoticeScreen>(2)) screen->closeDetails();
}
