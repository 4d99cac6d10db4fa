#include "game/UI/Arena/RankLayer.h"

#include "game/UI/Shared/BusyLine.h"
#include "game/UI/Shared/LostReply.h"
#include "game/UI/Shared/Screen.h"

void RankLayer::bind(LayoutBinder& layout) {
    _tabs.bind(layout, {{"rank_button01", "lbl_power_title"},
                        {"rank_button02", "lbl_star_title"},
                        {"rank_button03", "lbl_honor_title"}});
    layout.member("lbl_power", _value);
    layout.handler("RankButton01", &RankLayer::RankButton01);
    layout.handler("RankButton02", &RankLayer::RankButton02);
    layout.handler("RankButton03", &RankLayer::RankButton03);
    layout.handler("CloseButton", &RankLayer::CloseButton);
}

void RankLayer::onNodeLoaded() {
    constexpr float kBelow = 45, kFromTop = 214;
    addScreenFrame(this, gameText("rank"));
    for (int list = 1; list <= kLists; ++list)
        _rankings[list - 1].build(*this, static_cast<Ranking::List>(list), kBelow, kFromTop, 8000 + list);
    choose(1);
}

void RankLayer::choose(int list) {
    _tabs.choose(list);
    _value->setText(_tabs[list].caption->text());
    for (int each = 1; each <= kLists; ++each) _rankings[each - 1].setVisible(each == list);
    sendF1(0);
}

void RankLayer::sendF1(float) {
    if (!_rankings[_tabs.chosen() - 1].isEmpty()) return;
    const int result = facade().MailTopF1(_tabs.chosen(), 1);
    if (askOnceFree<&RankLayer::sendF1>(*this, result)) return;
    showResult(this, result, {{kOtherResult, "cannotConnect"}}, kNoticePlain, 101);
}

void RankLayer::requestRefused(const ServerReply& reply) {
    if (reply.id == "F1") askAfterLoss<&RankLayer::sendF1>(*this, reply);
}

void RankLayer::replyArrived(const ServerReply& reply) {
    const int list = readNumber(reply.values.get("retDataType"));
    if (reply.id != "F1" || list < 1 || list > kLists) return;
    _rankings[list - 1].take(reply.text, reply.asked.m_iTransArg2);
}

void RankLayer::RankButton01(Node*, int) {
    playClick();
    choose(1);
}
void RankLayer::RankButton02(Node*, int) {
    playClick();
    choose(2);
}
void RankLayer::RankButton03(Node*, int) {
    playClick();
    choose(3);
}

void RankLayer::CloseButton(Node*, int) {
    tapped("CloseButton");
    closeScreen(this);
}
