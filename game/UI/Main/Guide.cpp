// The guide: where it goes on after a pause, and what moves it on while it waits.

#include "game/UI/Shared/Screen.h"

#include "game/UI/Main/MainMap.h"
#include "game/UI/Main/MainMapLayer_all.h"

namespace {

// Some steps are stored anew, since what led there is done again.
struct Resume {
    int saved, step;
    bool stores;
};
constexpr Resume kResumes[] = {{1, 1, true},    {3, 4, true},    {4, 4, true},
                               {10, 10, false}, {19, 19, false}, {31, 31, false},
                               {36, 36, false}, {44, 44, false}, {48, 48, false}};

struct Move {
    GuideEvent event;
    int step;        // at which the guide waits for it
    int next;        // the same where the overlay has moved on already and only hides
    int resume = 0;  // stored on the server: where the guide goes on after a pause
    int beside = 0;  // stored only while this child of the scene stands
};
constexpr Move kMoves[] = {
    {GuideEvent::FightOver, guide::kIntro, guide::kIntro},
    {GuideEvent::BuildingBegun, 2, 3, 3, kTagGuide2},
    {GuideEvent::JobsSettled, 2, 4, 4},
    {GuideEvent::JobsSettled, 3, 4, 4},
    {GuideEvent::ShipsOrdered, 7, 8},
    {GuideEvent::JobsSettled, 8, 9, 10},
    {GuideEvent::FightWon, guide::kFirstFight, guide::kFirstFight, 19},
    {GuideEvent::FactoryBegun, 23, 23, 31},
    {GuideEvent::FactoryBegun, 26, 26, 31},
    {GuideEvent::FactoryBegun, 29, 29, 31},
    {GuideEvent::TaskRewarded, 34, 34, 36, kTagTaskScreen},
    {GuideEvent::TaskRewarded, 35, 35, 36, kTagTaskScreen},
    {GuideEvent::LeadershipRaised, 40, 40, 44},
    {GuideEvent::SkillRaised, 42, 42, 44, kTagCommander},
    {GuideEvent::ItemUsed, 47, 47, 48, kTagGuide2},
};

}  // namespace

void MainMapLayer_all::GuideStep(int step) {
    if (step == guide::kIntro)
        if (Ref<Node> card = loadLayoutIfThere("Guide1.ccbi", this)) addChild(card, 92, kTagGuide1);
    for (const Resume& resume : kResumes) {
        if (resume.saved != step) continue;
        HelperX::gameCCLog("进入引导第 %d 步", resume.step);
        if (resume.stores) facade().UserSetGuideStep(resume.step);
        showGuide(resume.step);
    }
}

void MainMapLayer_all::tellGuide(GuideEvent event) {
    for (const Move& move : kMoves) {
        if (move.event != event || move.step != m_iGuideStep) continue;
        HelperX::gameCCLog("进入引导第 %d 步", move.next);
        m_iGuideStep = move.next;
        if (move.resume && (!move.beside || getChildByTag(move.beside)))
            facade().UserSetGuideStep(move.resume);
        return showWhen(true, {getChildByTag(kTagGuide2)});
    }
}

void MainMapLayer_all::endGuide(int step) {
    m_iGuideStep = step;
    if (MainMap* port = portMap()) port->m_bGuide = false;
}

// --- The overlay

// It points at what comes next, and takes the step over from the scene.
void MainMapLayer_all::showGuide(int) {
    if (getChildByTag(kTagGuide2)) return;
    if (Ref<Node> guide = loadLayoutIfThere("Guide2.ccbi", this)) addChild(guide, 91, kTagGuide2);
}

void MainMapLayer_all::AddGuideNode(const std::string&) { showGuide(0); }

void MainMapLayer_all::showGuideToMainMapAll(const Payload& text) {
    HelperX::gameCCLog("显示层收到提示引导员消息:msgString[%s]", text.text());
    if (facade().m_iGuideStep >= guide::kClosingCard && !text.text().empty()) AddGuideNode(text.text());
}
