#include "game/UI/Communication/Social_Layer.h"
#include "game/UI/Shared/Question.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/Subjects.h"

namespace {

void deleteFriend(SelectLayer& dialog) {
    constexpr int kDelete = 3, kGoneAlready = 4;
    Node* screen = dialog.parent();
    const int result = facade().World79(dialog.m_strSocialName, kDelete, 0, dialog.m_iSocialIndex);
    if (result != kGoneAlready)
        showResult(screen, result, {{kRequestNoServer, ""}, {kOtherResult, "net is wrong"}});
    if (auto* people = dynamic_cast<Social_Layer*>(screen)) people->RefreshSocialInfo(0);
    dialog.removeFromParent();
}

// The newest letter of the tab: one that has come since would go unread.
Standing newest(const SelectLayer& dialog) {
    constexpr GamePlayerInfo::Rows GamePlayerInfo::*kTabs[] = {
        &GamePlayerInfo::m_arrMail, &GamePlayerInfo::m_arrReport, &GamePlayerInfo::m_arrSentMail,
        &GamePlayerInfo::m_arrArenaMail};
    const GamePlayerInfo::Rows& letters = player().*kTabs[dialog.TransType.back() - '1'];
    return {.thing = letters.empty() ? "none" : letters.front().front()};
}

// A whole tab.
void clearMail(SelectLayer& dialog) {
    constexpr int kArenaMail = 5;
    const int tab = dialog.TransType.back() - '0';
    Node* box =
        dialog.parent() ? dialog.parent()->getChildByTag(tab == 4 ? kTagArenaReports : kTagMailBox) : nullptr;
    if (box) facade().MailTopF5("0", tab == 4 ? kArenaMail : tab);
    dialog.removeFromParent();
}

constexpr const char* kNewMail = "new mail has come";

const Question kQuestions[] = {
    {.number = 79, .yes = Question::Ends, .log = "好友变更", .act = deleteFriend},
    {.code = "F51", .yes = Question::Ends, .about = newest, .changed = kNewMail, .act = clearMail},
    {.code = "F52", .yes = Question::Ends, .about = newest, .changed = kNewMail, .act = clearMail},
    {.code = "F53", .yes = Question::Ends, .about = newest, .changed = kNewMail, .act = clearMail},
    {.code = "F54", .yes = Question::Ends, .about = newest, .changed = kNewMail, .act = clearMail},
};

}  // namespace

Questions communicationQuestions() { return kQuestions; }
