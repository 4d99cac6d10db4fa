/*
 * Lists the questions put to the player before he leaves an alliance or changes a member's
 * standing, with what each does on yes. Each row names the alliance it is about, so that a change
 * of membership can be told from the id.
 */
#include "game/UI/Shared/Question.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/Subjects.h"

namespace {

// The player's own: he may have been dismissed, and have joined another.
Standing alliance(const SelectLayer&) {
    const GamePlayerUnionInfo& membership = player().m_C_PlayerUnionInfo;
    // Without an alliance the id is empty, and so differs from that of any real one.
    return {.thing = membership.isInUnion() ? membership.get_UnionID() : ""};
}

void logRefusal(int result) {
    if (result == 0) return;
    HelperX::gameCCLog(result == 1 ? "选择服务器" : result == -1 ? "网络繁忙" : "其他错误");
}

void leaveAlliance(SelectLayer& dialog) {
    logRefusal(facade().UnionE6());
    dialog.removeFromParent();
}

void changeMember(SelectLayer& dialog) {
    // The last character of the code is the action: "EA3" gives '3' - '0' = 3. Codes in the table
    // must therefore end in their digit.
    const int action = dialog.TransType.back() - '0';
    logRefusal(facade().UnionEA(dialog.m_strMemberId, action, dialog.m_iMemberValue));
    // Takes away the node that holds the dialog, and the dialog with it.
    if (dialog.parent()) dialog.parent()->removeFromParent();
}

constexpr const char* kNoMember = "netretcode_17";

const Question kQuestions[] = {
    {.code = "E6",
     .yes = Question::Ends,
     .log = "退出联盟",
     .about = alliance,
     .changed = kNoMember,
     .act = leaveAlliance},
    {.code = "EA1", .log = "设置成员 会长", .about = alliance, .changed = kNoMember, .act = changeMember},
    {.code = "EA2", .log = "设置成员 副会长", .about = alliance, .changed = kNoMember, .act = changeMember},
    {.code = "EA3", .log = "设置成员 成员", .about = alliance, .changed = kNoMember, .act = changeMember},
    {.code = "EA4",
     .yes = Question::Ends,
     .log = "设置成员 移除",
     .about = alliance,
     .changed = kNoMember,
     .act = changeMember},
};

}  // namespace

Questions allianceQuestions() { return kQuestions; }
