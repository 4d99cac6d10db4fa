#include "game/GameCCBI/GameCCBIHelper.h"
#include "game/UI/Main/MainMap.h"
#include "game/UI/Main/MainMapLayer_all.h"
#include "game/UI/Main/PromptLayer.h"
#include "game/core/HelperX.h"
#include "game/net/GameSysLoginInfo.h"

namespace {

constexpr Color kNotice{255, 255, 255}, kAlarm{255, 0, 0};
constexpr float kNoticeSeconds = 2, kAlarmSeconds = 3, kQueueSeconds = 0.5f;
// An alarm is announced by this word, and ten digits follow that nobody wants to read.
constexpr std::string_view kAlarmWord = "alarm";
constexpr std::size_t kAlarmText = 15;

// Where the guide goes on after a pause. Some steps are stored anew, since what led there is done again.
struct Resume {
    int saved, step;
    bool stores;
};
constexpr Resume kResumes[] = {{1, 1, true},    {3, 4, true},    {4, 4, true},
                               {10, 10, false}, {19, 19, false}, {31, 31, false},
                               {36, 36, false}, {44, 44, false}, {48, 48, false}};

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

void MainMapLayer_all::GuideStep(int step) {
    if (step == 0)
        if (Ref<Node> card = loadLayoutIfThere("Guide1.ccbi", this)) addChild(card.get(), 92, kTagGuide1);
    for (const Resume& resume : kResumes) {
        if (resume.saved != step) continue;
        HelperX::gameCCLog("进入引导第 %d 步", resume.step);
        if (resume.stores) facade().UserSetGuideStep(resume.step);
        showGuide(resume.step);
    }
}

// The overlay with the guide's steps and texts comes with the guide.
void MainMapLayer_all::showGuide(int) {
    if (getChildByTag(kTagGuide2)) return;
    if (Ref<Node> guide = loadLayoutIfThere("Guide2.ccbi", this)) addChild(guide.get(), 91, kTagGuide2);
}

void MainMapLayer_all::AddGuideNode(const std::string&) { showGuide(0); }

void MainMapLayer_all::showGuideToMainMapAll(const Payload& text) {
    HelperX::gameCCLog("显示层收到提示引导员消息:msgString[%s]", text.text());
    if (facade().m_iGuideStep > 97 && !text.text().empty()) AddGuideNode(text.text());
}

// The overlay takes the step over when the guide stands.
void MainMapLayer_all::guideTo(int step) {
    HelperX::gameCCLog("进入引导第 %d 步", step);
    m_iGuideStep = step;
}

// Finished jobs have been settled: a building stands, ships are there.
void MainMapLayer_all::guideAfterJob() {
    if (m_iGuideStep == 2 || m_iGuideStep == 3) {
        guideTo(4);
        facade().UserSetGuideStep(4);
    }
    if (m_iGuideStep == 8) {
        guideTo(9);
        facade().UserSetGuideStep(10);  // where the guide goes on after a pause
    }
}

void MainMapLayer_all::endGuide(int step) {
    m_iGuideStep = step;
    if (MainMap* port = portMap()) port->m_bGuide = false;
}
