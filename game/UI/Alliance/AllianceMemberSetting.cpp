/*
 * A card for one member that offers what the duties of both sides permit. RefreshLayer keeps a
 * copy of the record and sets buttons and badges by alliance::may(); the duty and removal buttons
 * then go through askFor(), which checks again and puts a question carrying the request code and
 * the member's name. Letter and whisper skip that check and open in the card's parent.
 * RefreshLayer has to come before the buttons are of use, as they all work on _member.
 */
#include "game/UI/Alliance/AllianceMemberSetting.h"

#include "game/UI/Shared/Letters.h"
#include "game/UI/Shared/People.h"
#include "game/UI/Shared/Screen.h"
#include "game/rules/Alliance.h"

namespace {

// Both tables are indexed by action - 1, so their order must follow MakeLeader, MakeDeputy,
// MakeMember.
constexpr const char* kBadges[] = {"ty_98.png", "ty_96.png", "ty_100.png"};      // leader, deputy, member
constexpr const char* kGreyBadges[] = {"ty_97.png", "ty_95.png", "ty_99.png"};  // the same

}  // namespace

void AllianceMemberSetting::bind(LayoutBinder& layout) {
    layout.member("lbl_member_name", _name);
    layout.member("lbl_member_donate", _given);
    layout.member("set_button1", _duties[0]);
    layout.member("set_button2", _duties[1]);
    layout.member("set_button3", _duties[2]);
    layout.member("post_logo1", _badges[0]);
    layout.member("post_logo2", _badges[1]);
    layout.member("post_logo3", _badges[2]);
    layout.member("fire_button", _fire);
    layout.member("email_button", _letter);
    layout.member("scout_button", _whisper);
    layout.handler("onBackButton1", &AllianceMemberSetting::onBackButton1);
    layout.handler("MemberSetButton1", &AllianceMemberSetting::MemberSetButton1);
    layout.handler("MemberSetButton2", &AllianceMemberSetting::MemberSetButton2);
    layout.handler("MemberSetButton3", &AllianceMemberSetting::MemberSetButton3);
    layout.handler("FireButton", &AllianceMemberSetting::FireButton);
    layout.handler("EmailButton", &AllianceMemberSetting::EmailButton);
    layout.handler("ScoutButton", &AllianceMemberSetting::ScoutButton);
    layout.handler("CloseButton", &AllianceMemberSetting::CloseButton);
}

// The name must already have gone through nameFromSlot(), as AllianceMemberPiece sees to, or the
// comparison with the player's nickname fails. Can be called again while the card is open, to show
// a changed record.
void AllianceMemberSetting::RefreshLayer(const AllianceMemberRecord& member) {
    _member = member;
    setText(_name, "alliance_member_setting_name", member.name);
    setText(_given, "alliance_member_setting_donate", member.donation);

    const bool isHimself = member.name == player().m_strNickName;
    // Duties arrive as a digit character, so '2' - '0' gives 2. On the player's own card 0 stands
    // in for his duty, so may() does not judge by the rank he really holds.
    const int own = isHimself ? 0 : facade().m_iUnionDuty, duty = member.duty - '0';
    // The three actions count from 1 and the arrays from 0, hence action - 1.
    for (int action : {alliance::MakeLeader, alliance::MakeDeputy, alliance::MakeMember}) {
        const bool isAllowed = alliance::may(own, duty, action);
        _duties[action - 1]->setEnabled(isAllowed);
        _badges[action - 1]->setFrame((isAllowed ? kBadges : kGreyBadges)[action - 1]);
    }
    _fire->setEnabled(alliance::may(own, duty, alliance::Remove));
    _letter->setEnabled(!isHimself);
    _whisper->setEnabled(!isHimself);
}

// --- What one can do

void AllianceMemberSetting::askFor(int action, std::string_view code, std::string_view questionKey) {
    // The player's duty may have changed since RefreshLayer set the buttons, because a new member
    // list updates m_iUnionDuty; so it is read afresh here. The request itself is not sent here:
    // its code goes along with the question.
    if (!alliance::may(facade().m_iUnionDuty, _member.duty - '0', action)) return;
    askQuestion(this, code, gameText(questionKey, _member.name), {.z = 90, .tag = kTagNotice},
                {.m_strMemberId = _member.name});
}

void AllianceMemberSetting::MemberSetButton1(Node*, int) {
    askFor(alliance::MakeLeader, "EA1", "alliance_member_setting_set_tip_1");
}
void AllianceMemberSetting::MemberSetButton2(Node*, int) {
    askFor(alliance::MakeDeputy, "EA2", "alliance_member_setting_set_tip_2");
}
void AllianceMemberSetting::MemberSetButton3(Node*, int) {
    askFor(alliance::MakeMember, "EA3", "alliance_member_setting_set_tip_3");
}
void AllianceMemberSetting::FireButton(Node*, int) {
    askFor(alliance::Remove, "EA4", "alliance_member_setting_remove_tip");
}

void AllianceMemberSetting::EmailButton(Node*, int) {
    playClick();
    // Hung on the parent and not on this card, so the letter does not depend on the card staying
    // open.
    writeLetter(_member.name, parent());
}

void AllianceMemberSetting::ScoutButton(Node*, int) {
    playClick();
    whisperTo(_member.name, parent());
}

void AllianceMemberSetting::onBackButton1(Node*, int) {
    HelperX::gameCCLog("AllianceMemberSetting::onBackButton1 ok");
}

void AllianceMemberSetting::CloseButton(Node*, int) {
    tapped("CloseButton");
    closePopup(this);
}
