#include "game/UI/Notices/Podium.h"

#include "game/UI/Shared/RewardViews.h"
#include "game/UI/Shared/Screen.h"

void Podium::onNodeLoaded() {
    NoticeScreen::onNodeLoaded();
    _prizes = addList(kTagNotices, 9002);
    showList(_prizes.get());
    addScreenFrame(this, gameText("award"));
}

void Podium::replyArrived(const ServerReply& reply) {
    if (reply.id == "C7" || (reply.id == "C5" && readNumber(reply.text) == Notice::Prize)) AddNode();
}

int Podium::askForList() { return facade().GiftC5(Notice::Prize); }

void Podium::AddNode() { fill<PodiumPiece>(*_prizes, "PodiumPiece.ccbi", Notice::Prize, "award_none"); }

void PodiumPiece::bind(LayoutBinder& layout) {
    layout.member("BoxUame", _title);
    layout.member("more", _more);
    layout.handler("Boxlist", &PodiumPiece::Boxlist);
}

void PodiumPiece::show(const Notice& notice) {
    constexpr std::size_t kShown = 3;
    constexpr float kFirst = 76, kPitch = 108, kMiddle = 58;
    _notice = notice;
    _title->setText(notice.title);
    const Rewards gifts = giftsOf(notice.gifts);
    for (std::size_t i = 0; i < std::min(gifts.size(), kShown); ++i) {
        Ref<RewardButton> cell = loadLayout<RewardButton>("RewardButton.ccbi", this);
        if (!cell) return;
        cell->show(gifts[i]);
        cell->setPosition(kFirst + kPitch * static_cast<float>(i), kMiddle);
        addChild(cell, 10);
    }
    _more->setVisible(gifts.size() > kShown);
}

void PodiumPiece::Boxlist(Node*, int) {
    playClick();
    if (auto* screen = RowList::screenOf<NoticeScreen>(this)) screen->addNodeDetaile(_notice);
}
