// The scene's end of the guide: where it goes on after a pause, and what the server keeps of it.

#include "game/UI/Main/Guide2.h"
#include "game/UI/Main/MainMapLayer_all.h"
#include "game/UI/Shared/BusyLine.h"
#include "game/UI/Shared/Screen.h"
#include "game/net/GameSysMsgInfo.h"

namespace {

// Some steps are stored anew, since what led there is done again.
struct Resume {
    int saved, step;
    bool stores;
};
constexpr Resume kResumes[] = {{1, 1, true},    {3, 4, true},    {4, 4, true},
                               {10, 10, false}, {19, 19, false}, {31, 31, false},
                               {36, 36, false}, {44, 44, false}, {48, 48, false}};

}  // namespace

void MainMapLayer_all::GuideStep(int step) {
    if (step == guide::kIntro)
        if (Ref<Node> card = loadLayoutIfThere("Guide1.ccbi", this)) addChild(card, 92, kTagGuide1);
    for (const Resume& resume : kResumes) {
        if (resume.saved != step) continue;
        HelperX::gameCCLog("进入引导第 %d 步", resume.step);
        if (resume.stores) storeGuideStep(resume.step);
        showGuide(resume.step);
    }
}

void MainMapLayer_all::tellGuide(GuideEvent event) {
    constexpr struct {
        GuideEvent event;
        int step, next;
    } kMoves[] = {
        {GuideEvent::FightWon, guide::kFirstFight, 16},
        {GuideEvent::FightWon, 17, 16},  // it saw the victory before the fight was shown
        {GuideEvent::TaskRewarded, 32, 34},
        {GuideEvent::TaskRewarded, 34, 35},
        {GuideEvent::ItemUsed, 46, 47},
    };
    auto* overlay = childByTag<Guide2>(kTagGuide2);
    if (!overlay) return;
    if (event == GuideEvent::FightOver) return overlay->battleIsOver();
    if (event == GuideEvent::Skipped) {
        constexpr int kSkipped = 9800;
        storeGuideStep(kSkipped + m_iGuideStep);
        return overlay->goTo(guide::kClosingCard);
    }
    for (const auto& move : kMoves)
        if (move.event == event && move.step == overlay->step) return overlay->goTo(move.next);
}

// Now comes what others get when they come into the game: the notices first, which tell of his gift.
void MainMapLayer_all::endGuide() {
    m_iGuideStep = guide::kOver;
    removeChildByTag(kTagGuide1);
    removeChildByTag(kTagGuide2);
    if (facade().m_iGuideStep < guide::kOver) storeGuideStep(guide::kOver);
    facade().m_iFollowStep = kFollowNotices;
    showFirstViews();
    askForNotices(0);
}

void MainMapLayer_all::askForNotices(float) {
    askOnceFree<&MainMapLayer_all::askForNotices>(*this,
                                                  facade().inBackground([] { return facade().GiftC5(1); }));
}

// --- What the server keeps. It is asked in the background, until it has answered.

void MainMapLayer_all::storeGuideStep(int step) {
    _guideStepToStore = step;
    facade().m_iGuideStep = std::min(step, guide::kOver);
    sendGuideStep(0);
    schedule(&MainMapLayer_all::sendGuideStep, 2);
}

void MainMapLayer_all::sendGuideStep(float) {
    facade().inBackground([this] { return facade().UserSetGuideStep(_guideStepToStore); });
}

void MainMapLayer_all::guideStepStored(const ServerReply& reply) {
    if (reply.asked.m_iTransArg1 != _guideStepToStore) return;
    unschedule(&MainMapLayer_all::sendGuideStep);
    // The guide is the first task: the record tells that it is done.
    if (_guideStepToStore >= guide::kOver)
        GameSysMsgInfo::sharedGameSysMsgInfo()->ask(jobId::fetchPlayer, "1");
}

// --- The overlay

Guide2* MainMapLayer_all::addGuide() {
    if (getChildByTag(kTagGuide2)) return nullptr;
    Ref<Guide2> overlay = loadLayout<Guide2>("Guide2.ccbi", this);
    if (overlay) addChild(overlay, 91, kTagGuide2);
    return overlay;
}

void MainMapLayer_all::showGuide(int step) {
    if (Guide2* overlay = addGuide()) overlay->goTo(step);
}

void MainMapLayer_all::AddGuideNode(const std::string& text) {
    if (Guide2* overlay = addGuide()) overlay->setNotice(text.c_str());
}

void MainMapLayer_all::showGuideToMainMapAll(const Payload& text) {
    HelperX::gameCCLog("显示层收到提示引导员消息:msgString[%s]", text.text());
    if (facade().m_iGuideStep < guide::kClosingCard || text.text().empty()) return;
    if (getChildByTag(kTagGuide2)) return netReturnMsgToMainMapAll(text);  // she is speaking
    AddGuideNode(text.text());
}
