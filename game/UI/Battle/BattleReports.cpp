#include "game/UI/Battle/BattleReports.h"

#include "engine/base/Clock.h"
#include "engine/scene/Director.h"
#include "game/UI/Battle/BattleReportDetails.h"
#include "game/UI/Shared/BusyLine.h"
#include "game/UI/Shared/FightShow.h"
#include "game/UI/Shared/Letters.h"
#include "game/UI/Shared/Screen.h"
#include "game/core/Notifications.h"
#include "game/net/GameSysChatLogic.h"

namespace {

constexpr float kBelow = 153, kAbove = 140;  // points that the body leaves to buttons and title
constexpr int kTagView = 8001, kTagBody = 1000;
constexpr float kShowsAfter = 0.5f;

constexpr Color kLost{255, 59, 48};

void prompt(const std::string& text) {
    NotificationCentre::sharedNotificationCentre()->postNotification(notification::mainPromptNow, text);
}

}  // namespace

void BattleReports::bind(LayoutBinder& layout) {
    layout.member("outcome", _outcome);
    layout.member("replay_button", _replay);
    layout.member("write_button", _write);
    layout.member("send_to_all_button", _share);
    layout.member("clear_button", _delete);
    layout.member("attack_button", _attack);
    layout.member("world_button", _shareWithWorld);
    layout.member("alliance_button", _shareWithAlliance);
    layout.member("cancel_button", _endChoice);
    layout.handler("ReplayButton", &BattleReports::ReplayButton);
    layout.handler("WriteEmailButton", &BattleReports::WriteEmailButton);
    layout.handler("SendToAllButton", &BattleReports::SendToAllButton);
    layout.handler("ClearEmailButton", &BattleReports::ClearEmailButton);
    layout.handler("AttackButton", &BattleReports::AttackButton);
    layout.handler("CloseButton", &BattleReports::CloseButton);
    layout.handler("SendToWorld", &BattleReports::SendToWorld);
    layout.handler("SendToAlliance", &BattleReports::SendToAlliance);
    layout.handler("AllButton", &BattleReports::AllButton);
}

void BattleReports::onNodeLoaded() {
    addScreenFrame(this, gameText("fight_content_fight_title"));
    const float height = Director::sharedDirector()->windowSize().height - kBelow - kAbove;
    _view = RowList::create({{0, kBelow}, {640, height}}, height);
    addChild(_view, 1, kTagView);
}

// --- The letter

void BattleReports::read(const ReportLink& link, Node* list) {
    _link = link;
    _list = list;
    askAgain(0);
}

void BattleReports::askAgain(float) {
    const int result = facade().MailTopF3(_link.id, _link.list);
    if (!askOnceFree<&BattleReports::askAgain>(*this, result)) showResult(this, result);
}

void BattleReports::replyArrived(const ServerReply& reply) {
    if (reply.id != "F3" || reply.asked.m_strTransArg != _link.id) return;
    enum { Type, Title, Recipient, Time, Text, Fields };
    const std::vector<std::string> fields = splitText(reply.text, "|");
    const int type = readNumber(fields[Type]);
    if (fields.size() < Fields || (type != ReportLink::Battles && type != ReportLink::Arena)) return;
    _report = readBattleReport(fields[Text]);
    if (_report) scheduleOnce(&BattleReports::scheduleShow, kShowsAfter);
}

// It has been deleted, or somebody has shared what is none.
void BattleReports::requestRefused(const ServerReply& reply) {
    if (reply.id == "F3" && reply.asked.m_strTransArg == _link.id) leaveScreen(this);
}

void BattleReports::scheduleShow(float) {
    AddNode();
    showButtons();
}

void BattleReports::AddNode() {
    Ref<BattleReportDetails> body = loadLayout<BattleReportDetails>("BattleReportDetails.ccbi", this);
    if (!body) return;
    body->RefreshLayer(*_report, _link.isShared);
    _view->makeRoom(body->size().height);
    _view->place(body, body->size().height, kTagBody);
    if (_report->side() == 0) return;
    if (_link.isShared) {
        const bool attackerWon = _report->attackerWon;
        return setText(_outcome, "report_told_winner",
                       attackerWon ? _report->attacker.name : _report->defenderName());
    }
    setText(_outcome, _report->isWon() ? "fight_won" : "fight_lost");
    if (!_report->isWon()) _outcome->setColor(kLost);
}

// --- What one may do about it

void BattleReports::showButtons() {
    const BattleReport& report = *_report;
    const bool isOwn = !_link.isShared, attacked = report.side() == 1;
    // Who has attacked somebody has nothing to write to him; in the arena one may.
    const bool canWrite = report.isArena() || !attacked;
    const bool canAttack = isOwn && !report.isArena() && !attacked && report.cellOf(report.attacker.place);
    showWhen(true, {_replay});
    showWhen(isOwn, {_write, _share, _delete});
    showWhen(canAttack, {_attack});
    _write->setEnabled(canWrite);
    _replay->setEnabled(report.attacker.hasLosses() || report.defender.hasLosses());

    std::vector<Node*> shown;
    for (ControlButton* button : {_replay.get(), _attack.get(), _write.get(), _share.get(), _delete.get()})
        if (button && button->isVisible()) shown.push_back(button);
    const float apart = Director::sharedDirector()->windowSize().width / static_cast<float>(shown.size() + 1);
    for (std::size_t i = 0; i < shown.size(); ++i)
        shown[i]->setPosition(apart * static_cast<float>(i + 1), shown[i]->position().y);
}

void BattleReports::ReplayButton(Node*, int) {
    playClick();
    if (!_report || !_report->battle) return;
    GameFightOne fight;
    if (fight.getPlayerFight(*_report->battle, _report->side(), _report->attacker.name,
                             _report->defenderName()) != 0)
        return prompt(gameText("fight_unreadable"));
    fight.kind = FightType::CheckPoint;
    fight.experience = _report->experience;
    showFight(fight, _link.isShared || _report->isArena() ? kTagFightSeen : kTagFightReplay);
}

// To the other side of the battle. The letter takes the report's place.
void BattleReports::WriteEmailButton(Node*, int) {
    playClick();
    if (!_report) return;
    const std::string receiver = _report->side() == 1 ? _report->defender.name : _report->attacker.name;
    const Ref<Node> held(this), list = _list;
    leaveScreen(this);
    writeLetter(receiver, list);
}

void BattleReports::AttackButton(Node*, int) {
    playClick();
    if (!_report) return;
    if (const auto cell = BattleReport::cellOf(_report->attacker.place))
        showResult(this, facade().askWhoLivesAt(cell->x, cell->y));
}

void BattleReports::ClearEmailButton(Node*, int) {
    playClick();
    if (showResult(this, facade().MailTopF5(_link.id, _link.list))) leaveScreen(this);
}

void BattleReports::CloseButton(Node*, int) {
    playClick();
    closeScreen(this);
}

// --- Telling others

void BattleReports::SendToAllButton(Node*, int) {
    playClick();
    showChoice(true);
}

void BattleReports::AllButton(Node*, int) { showChoice(false); }

void BattleReports::showChoice(bool shown) {
    constexpr float kFirst = 96, kSecond = 161;  // above the button that offers them
    _shareWithWorld->setPosition(_share->position() + Point{0, kFirst});
    _shareWithAlliance->setPosition(_share->position() + Point{0, kSecond});
    showWhen(shown, {_shareWithWorld, _endChoice});
    showWhen(shown && player().m_C_PlayerUnionInfo.isInUnion(), {_shareWithAlliance});
}

void BattleReports::SendToWorld(Node*, int) { share(false); }
void BattleReports::SendToAlliance(Node*, int) { share(true); }

// Everybody may tell of one battle in 20 seconds.
void BattleReports::share(bool withAlliance) {
    constexpr int kApart = 20;
    playClick();
    showChoice(false);
    const int now = static_cast<int>(clock::now()), passed = now - facade().m_iLastShareTime;
    if (passed < kApart) return prompt(gameText("share_fight_report_tip", kApart - passed));
    GameSysChatLogic& chat = *GameSysChatLogic::sharedGameSysChatLogic();
    // The title of a challenge says "you".
    const std::string title = _report && _report->isArena() ? toldHeadline(*_report) : _link.title;
    const Dict line{{"_ChatChannel", withAlliance ? "2" : "1"}, {"_ChatContent", _link.id + '*' + title}};
    if ((withAlliance ? chat.chat_96_SendUnionMsg_Battle(line) : chat.chat_93_SendWorldMsg_Battle(line)) != 0)
        return;
    facade().m_iLastShareTime = now;
    prompt(gameText("sharedSuccess"));
}
