#include "game/UI/Main/MainMapLayer_all.h"
#include "game/UI/Main/PromptLayer.h"
#include "game/UI/Shared/Screen.h"

namespace {

constexpr Color kNotice{255, 255, 255}, kAlarm{255, 0, 0};
constexpr float kNoticeSeconds = 2, kAlarmSeconds = 3, kQueueSeconds = 0.5f;
// An alarm is announced by this word, and ten digits follow that nobody wants to read.
constexpr std::string_view kAlarmWord = "alarm";
constexpr std::size_t kAlarmText = 15;

}  // namespace

void MainMapLayer_all::showNotice(std::string_view text, Color color, float seconds) {
    Node* holder = getChildByTag(kTagPromptHolder);
    auto* strip = holder ? holder->childByTag<PromptLayer>(kTagPromptLayer) : nullptr;
    if (!strip) return;
    strip->show(text, color);
    strip->startSchedule(seconds);
}

// Ordinary notices take turns; the strip clears the flag when one ends.
void MainMapLayer_all::netReturnMsgToMainMapAll(const Payload& text) {
    HelperX::gameCCLog("显示层收到消息:msgString[%s]", text.text());
    if (facade().m_bPromptShowing) {
        facade().addMsgAry(text.text());
        schedule(&MainMapLayer_all::msgSendschedule, kQueueSeconds);
        return;
    }
    facade().m_bPromptShowing = true;
    showNotice(text.text(), kNotice, kNoticeSeconds);
}

void MainMapLayer_all::msgSendschedule(float) {
    if (facade().m_bPromptShowing) return;
    if (facade().m_pPendingPrompts.empty()) return unschedule(&MainMapLayer_all::msgSendschedule);
    facade().m_bPromptShowing = true;
    showNotice(facade().m_pPendingPrompts.front(), kNotice, kNoticeSeconds);
    facade().removeMsgAry();
}

// An urgent notice takes the strip from whatever it shows.
void MainMapLayer_all::netReturnMsgToMainMapAllNow(const Payload& payload) {
    std::string_view text = payload.text();
    HelperX::gameCCLog("显示层收到实时消息:msgString[%s]", text);
    if (text.size() > kAlarmWord.size() && text.starts_with(kAlarmWord))
        showNotice(text.size() > kAlarmText ? text.substr(kAlarmText) : "", kAlarm, kAlarmSeconds);
    else
        showNotice(text, kNotice, kNoticeSeconds);
}
