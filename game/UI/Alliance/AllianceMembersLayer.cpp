/*
 * Shows two lists under two tabs: the members, page by page with E9, and the applications with EG.
 * Replies come in through replyArrived and go to RefreshList or RefreshAppcationLish, which
 * rebuild the rows. The player's duty in m_iUnionDuty is shared state: RefreshList updates it from
 * his own row, and choose() reads it to decide whether the applications may be seen. That is why
 * choose() is called again after replies that could have changed the duty, with the tab already
 * chosen.
 */
#include "game/UI/Alliance/AllianceMembersLayer.h"

#include <algorithm>

#include "game/Gameplayerinfo/ServerTime.h"
#include "game/UI/Alliance/AllianceMemberSetting.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/TextColors.h"
#include "game/core/GameQenHelper.h"
#include "game/core/OneOf.h"
#include "game/core/RecordCutter.h"
#include "game/rules/Alliance.h"

namespace {

int askForPage(int page) { return facade().UnionE9(page); }

}  // namespace

void AllianceMembersLayer::bind(LayoutBinder& layout) {
    // The tabs are given in the order of Mode, which starts at 1: Members first, then
    // Applications.
    _tabs.bind(layout, {{"button01", "button01_name"}, {"button02", "button02_name"}});
    _pages.bind(layout);
    layout.member("lbl_alliance_member", _count);
    layout.handler("Button01", &AllianceMembersLayer::Button01);
    layout.handler("Button02", &AllianceMembersLayer::Button02);
    layout.handler("LeftPageButton", &AllianceMembersLayer::LeftPageButton);
    layout.handler("RightPageButton", &AllianceMembersLayer::RightPageButton);
}

void AllianceMembersLayer::onNodeLoaded() {
    auto add = [&](int tag) {
        Ref<RowList> list = createAllianceList(246, AllianceMemberPiece::kHeight);
        addChild(list, 1, tag);
        return list;
    };
    _members = add(8001);
    _applications = add(8002);
    _applications->sayWhenEmpty("alliance_application_none");
    _pages.show(1, 1);
    // Comes last because choose() touches both lists and the page arrows.
    choose(Members);
}

int AllianceMembersLayer::askForNews() {
    return _tabs.chosen() == Members ? askForPage(_pages.page()) : facade().UnionEG();
}

// Who leads no more is back among the members.
void AllianceMembersLayer::choose(Mode mode) {
    // The duty is read at each call, so a player who has lost it while looking at the applications
    // lands on Members at the next reply. The second tab's button and caption are shown or hidden
    // by the same test.
    const bool leads = alliance::mayLead(facade().m_iUnionDuty);
    if (!leads) mode = Members;
    _tabs.choose(mode);
    _members->setVisible(mode == Members);
    _applications->setVisible(mode == Applications);
    _pages.setVisible(mode == Members);
    showWhen(leads, {_tabs[Applications].button, _tabs[Applications].caption});
}

// --- What the server says

void AllianceMembersLayer::replyArrived(const ServerReply& reply) {
    const std::vector<std::string> fields = splitText(reply.text, "|");
    // Keeps the chosen tab, but lets choose() test the duty again.
    if (reply.id == "E8") choose(static_cast<Mode>(_tabs.chosen()));
    // An E9 text is "count|members": the count gives the number of pages. The page is taken from
    // the request's own argument.
    if (reply.id == "E9" && fields.size() >= 2)
        RefreshList(fields[1], reply.asked.m_iTransArg1, pagesFor(readNumber(fields[0])));
    // Here the whole text is the member list, with no count before it; 0 keeps the page count
    // known so far, and the view goes back to page 1.
    if (reply.id == "EA") RefreshList(reply.text, 1, 0);
    if (isOneOf(reply.id, {"EG", "EH"})) RefreshAppcationLish(reply.text);
}

// Somebody else has answered the application: the list has come anew. Or the member has left.
void AllianceMembersLayer::requestRefused(const ServerReply& reply) {
    AlliancePage::requestRefused(reply);
    // A refused change may mean the list shown is out of date, so the page in view is asked for
    // again. The page is captured by value and stays the same even if the arrows move on before
    // the request is made.
    if (reply.id == "EA") ask([page = _pages.page()] { return askForPage(page); });
    // "EA" is compared with the refusal's code here, not with a request's id; with that code the
    // refusal brings the current applications in its text.
    if (reply.id == "EH" && reply.code == "EA") RefreshAppcationLish(reply.text);
}

void AllianceMembersLayer::RefreshList(std::string_view members, int page, int pageCount) {
    // 0 leaves _pageCount alone. With 3 pages known, a call with 0 still shows 3.
    if (pageCount) _pageCount = pageCount;
    const RowList::Shows shows = _pages.show(page, _pageCount);
    const std::vector<AllianceMemberRecord> rows = AllianceMemberRecord::list(members);
    // Must come before choose() below, which decides by this duty. It takes effect only when the
    // player himself is on the page that came.
    for (const AllianceMemberRecord& member : rows)  // nobody else tells him of a new duty
        if (nameFromSlot(member.name) == player().m_strNickName) facade().m_iUnionDuty = member.duty - '0';
    choose(static_cast<Mode>(_tabs.chosen()));
    leaveRoomForPages(*_members, _pageCount > 1);
    _members->fill(shows, static_cast<int>(rows.size()), [&](int index) {
        // The tag is made from the name as sent, before nameFromSlot() changes it.
        const int tag = RowList::tagOf(rows[index].name);
        if (auto* row = _members->add<AllianceMemberPiece>("AllianceMemberPiece.ccbi", index, tag))
            row->RefreshAllianceMemberPiece(rows[index]);
    });
}

void AllianceMembersLayer::RefreshAppcationLish(std::string_view applications) {
    const std::vector<AllianceApplicationRecord> rows = AllianceApplicationRecord::list(applications);
    _applications->refill(static_cast<int>(rows.size()), [&](int index) {
        const int tag = RowList::tagOf(rows[index].name);
        if (auto* row =
                _applications->add<AllianceApplicationPiece>("AllianceApplicationPiece.ccbi", index, tag))
            row->RefreshApplicationInfo(rows[index]);
    });
}

// Takes the page count from the number of members and shows the current page against it, without
// touching the rows.
void AllianceMembersLayer::RefreshNumber(int members, int mostMembers) {
    _pageCount = pagesFor(members);
    setText(_count, "alliance_scene_alliance_member_num_title", members, mostMembers);
    _pages.show(_pages.page(), _pageCount);
    choose(static_cast<Mode>(_tabs.chosen()));
}

// --- Buttons

void AllianceMembersLayer::Button01(Node*, int) {
    playClick();
    choose(Members);
    ask([page = _pages.page()] { return askForPage(page); });
}

void AllianceMembersLayer::Button02(Node*, int) {
    playClick();
    // Switches the tab before the answer is there, so the list shows what it last held until EG
    // arrives.
    choose(Applications);
    ask([] { return facade().UnionEG(); });
}

void AllianceMembersLayer::LeftPageButton(Node*, int) { _pages.turn(-1, askForPage); }
void AllianceMembersLayer::RightPageButton(Node*, int) { _pages.turn(1, askForPage); }

// --- A member

void AllianceMemberPiece::bind(LayoutBinder& layout) {
    layout.member("member_operate_button", _face);
    layout.member("member_duty_icon", _duty);
    layout.member("lbl_member_name", _name);
    layout.member("lbl_member_level", _level);
    layout.member("lbl_member_loginState", _seen);
    layout.member("lbl_member_given", _given);
    layout.member("lbl_member_power", _power);
    layout.handler("MemberOperateButton", &AllianceMemberPiece::MemberOperateButton);
}

void AllianceMemberPiece::RefreshAllianceMemberPiece(const AllianceMemberRecord& member) {
    constexpr long long kDay = 86'400;
    _member = member;
    // From here on the copy holds the bare name, which is what the nickname, the card and its
    // requests are compared or sent with.
    _member.name = nameFromSlot(member.name);
    if (_member.name == player().m_strNickName) _face->setBackground("row_chosen.png");
    if (member.duty == member.kLeader) _duty->setFrame("ty_98.png");
    if (member.duty == member.kDeputy) _duty->setFrame("ty_96.png");
    if (member.duty == member.kMember) _duty->setFrame("ty_100.png");
    setFittedText(_name, _member.name);
    setText(_level, "alliance_member_level", member.level);
    // Whole days, rounded down: 86,399 seconds give 0 and the text for the last 24 hours, 90,000
    // give 1. A time slightly ahead of the server's also falls under the 24 hours.
    const int days = static_cast<int>((serverNow() - member.time) / kDay);
    _seen->setText(days > 0 ? gameText("alliance_scene_day_away", days) : gameText("alliance_scene_24h"));
    _seen->setColor(days > 0 ? textColor::kQuiet : textColor::kGood);
    _given->setText(std::to_string(member.donation));
    _power->setText(GameQenHelper::getUINumber(member.power));
    // If the card for this same member is open, it gets the new record too, so its buttons follow
    // a changed duty. A card for somebody else is left alone.
    auto* card = hall()->childByTag<AllianceMemberSetting>(AllianceMemberSetting::kTag);
    if (card && card->member() == _member.name) card->RefreshLayer(_member);
}

// Climbs from the row through its list's screen to that screen's parent, so the row must already
// be in its list. The card is opened there and looked up there by its tag.
Node* AllianceMemberPiece::hall() const { return RowList::screenOf(this)->parent(); }

void AllianceMemberPiece::MemberOperateButton(Node*, int) {
    if (!getActivateNodeState()) return;
    playClick();
    auto* card = openPopup<AllianceMemberSetting>("AllianceMemberSetting.ccbi", hall(),
                                                  {.z = 50, .tag = AllianceMemberSetting::kTag});
    if (card) card->RefreshLayer(_member);
}

// --- An applicant

void AllianceApplicationPiece::bind(LayoutBinder& layout) {
    layout.member("lbl_member_name", _name);
    layout.member("lbl_member_level", _level);
    layout.member("lbl_member_power", _power);
    layout.handler("AgreeButton", &AllianceApplicationPiece::AgreeButton);
    layout.handler("Refuse_Button", &AllianceApplicationPiece::Refuse_Button);
}

void AllianceApplicationPiece::RefreshApplicationInfo(const AllianceApplicationRecord& applicant) {
    // Kept because answer() sends this name, not the one in the slot's form.
    _applicant = nameFromSlot(applicant.name);
    setFittedText(_name, _applicant);
    setText(_level, "alliance_member_level", applicant.level);
    _power->setText(GameQenHelper::getUINumber(applicant.power));
}

void AllianceApplicationPiece::AgreeButton(Node*, int) { answer(1); }
void AllianceApplicationPiece::Refuse_Button(Node*, int) { answer(2); }

// 1 accepts and 2 refuses. The result is shown on the scene's root where there is a scene,
// otherwise on the row itself. The list changes when the EH reply reaches AllianceMembersLayer.
void AllianceApplicationPiece::answer(int decision) {
    playClick();
    showResult(gameScene() ? gameScene()->root() : this, facade().UnionEH(_applicant, decision),
               {{kRequestBusy, "netretcode_2"}}, 1, 999);
}
