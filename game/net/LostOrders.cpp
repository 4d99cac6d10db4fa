// Orders whose answer is lost. The server may have carried them out all the same, and whoever gives them
// again pays twice: nothing is said until the player's record has come, which tells by its traces what has
// become of them.

#include <utility>

#include "engine/base/Clock.h"
#include "game/Gameplayerinfo/GamePlayerArena.h"
#include "game/Gameplayerinfo/OrderTraces.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/core/HelperX.h"
#include "game/core/Notifications.h"
#include "game/core/OneOf.h"
#include "game/net/GameSysLoginInfo.h"
#include "game/net/GameSysMsgInfo.h"
#include "game/net/transport/GameSysNotifyPool.h"
#include "game/protocol/Reply.h"

struct GameSysLoginInfo::Order {
    std::string id;
    RequestArguments arguments;
    std::string code{};            // why there is no answer; empty while it may still come
    bool isAwaited = false;        // the player waits to hear what has become of it ...
    long long until = 0;           // ... but no longer than this
    bool isDoubted = false;        // he has been told that nobody knows
    std::function<void()> next{};  // the order that he has given since
    OrderTraces before{};
};

namespace {

constexpr int kPatience = 10;  // seconds

constexpr std::string_view kDone = "L1", kNotDone = "L2", kUnknown = "L3", kReportLost = "L4",
                           kDoneAfterAll = "L5", kUnreadable = "96", kNoServer = "1", kNotSent = "2";

// They change nothing, or nothing that costs when it is asked for again.
bool isQuestion(std::string_view id) {
    return isOneOf(id, {"01", "02", "10", "11", "12", "13", "20", "21", "22", "24", "25", "26", "27",
                        "34", "36", "70", "71", "73", "74", "75", "78", "79", "7A", "7B", "80", "84",
                        "90", "A0", "B0", "B9", "C2", "C5", "C6", "D1", "E1", "E2", "E3", "E7", "E8",
                        "E9", "EC", "EG", "EK", "F1", "F2", "F3", "F5", "G1", "G6", "H1", "P0"});
}

// Letters, the alliance's members and texts, the arena's fights: the player's record knows nothing of them.
bool leavesNoTrace(std::string_view id) { return isOneOf(id, {"EA", "EH", "EI", "EJ", "F4", "G2", "G3"}); }

// Their replies show what no record knows: a fight, a prize, what a gift has brought the alliance.
bool showsMore(std::string_view id) {
    return isOneOf(id, {"63", "65", "BA", "C1", "C3", "C4", "C7", "D2", "EB", "ED", "EF", "G4"});
}

void tell(std::string_view id, std::string_view code, const RequestArguments& asked) {
    queueNotification(notification::mainError, requestError(id, code, asked));
}

void tellInStrip(std::string_view code) {
    queueNotification(notification::mainPrompt, gameText("netretcode_" + std::string(code)));
}

bool isMove(std::string_view id) { return isOneOf(id, {"76", "77"}); }

// What the reply would have told beyond the record.
void addWhatRecordLacks(GameSysLoginInfo& facade, const std::string& id, const RequestArguments& asked) {
    if (id == "14") player().m_bInviterBound = true;
    if (id == "C7") noticeRewardTaken(player(), asked.m_strTransArg);
    if (id == "E5") player().m_C_PlayerUnionInfo.m_iUnionLevel = 1;
    if (id == "G5") GamePlayerArena::sharedGamePlayerArena()->CoolingTime = 0;
    if (isMove(id)) facade.fetchFleetsAndAlarms();
    if (id == "83") GameSysMsgInfo::sharedGameSysMsgInfo()->ask("26", "2");
}

// The record has taken the place of the reply: the screens go where that leads.
void replaceReply(const std::string& id, const RequestArguments& asked) {
    Dict reply{{"_Net_TransType", id}};
    addAsked(reply, asked);
    queueNotification(isMove(id) ? notification::worldReply : notification::mainReply, reply);
    tellInStrip(kDone);
}

}  // namespace

// --- From the sending to the loss.

void GameSysLoginInfo::rememberOrder(std::string_view id, const RequestArguments& arguments) {
    if (isOrderInDoubt()) return;
    const bool isOrder = m_bInGame && !_isInBackground && !isQuestion(id);
    _order = isOrder ? std::make_shared<Order>(Order{std::string(id), arguments}) : nullptr;
}

// One that never left the phone was not carried out, and its text says so.
bool GameSysLoginInfo::orderIsLost(std::string_view code) {
    if (!_order || isOrderInDoubt() || _order->id != m_strTransType || isOneOf(code, {kNoServer, kNotSent}))
        return false;
    HelperX::gameCCLog("no answer to the order [%s]: [%s]", _order->id, code);
    _isInBackground = true;  // from now on it is the game that asks
    _order->code = code;
    _order->isAwaited = true;
    _order->until = clock::now() + (leavesNoTrace(_order->id) ? 0 : kPatience);
    return true;
}

bool GameSysLoginInfo::isOrderInDoubt() const { return _order && !_order->code.empty(); }
bool GameSysLoginInfo::isOrderAwaited() const { return _order && _order->isAwaited; }

// --- From the loss to the outcome.

void GameSysLoginInfo::awaitOrder() {
    if (!isOrderInDoubt() || isOrderAwaited()) return;
    _order->isAwaited = true;
    _order->until = clock::now() + kPatience;
    GameSysMsgInfo::sharedGameSysMsgInfo()->fetchAfterLoss(_order->id, true);
    showWaitLock();
}

int GameSysLoginInfo::orderAfterLost(std::function<void()> next) {
    if (isOrderAwaited()) return kRequestBusy;
    _order->next = std::move(next);
    awaitOrder();
    return kRequestSent;
}

bool GameSysLoginInfo::isHeldBack(std::string_view id) const {
    return isOrderInDoubt() && !_asksInBackground && !isQuestion(id);
}

// No record has come in time.
void GameSysLoginInfo::waitForLostOrder() {
    if (!isOrderAwaited() || clock::now() < _order->until) return;
    tell(_order->id, _order->isDoubted ? kNoServer : kUnknown, _order->arguments);
    leaveInDoubt();
}

void GameSysLoginInfo::leaveInDoubt() {
    _order->isAwaited = false;
    _order->isDoubted = true;
    _order->next = nullptr;
    if (leavesNoTrace(_order->id)) _order = nullptr;
}

bool GameSysLoginInfo::giveUpWaiting() {
    if (m_bNetBusy) orderIsLost("3");
    giveUpRequest();
    if (!isOrderInDoubt()) return false;
    const bool isNews = !_order->isDoubted;
    leaveInDoubt();
    return isNews;
}

void GameSysLoginInfo::settleLostOrder() {
    if (!isOrderInDoubt()) return;
    // Their traces are in the list of fleets.
    if (isOneOf(_order->id, {"81", "83", "85"}) && GameSysMsgInfo::sharedGameSysMsgInfo()->isComing("80"))
        return;
    const std::shared_ptr<Order> order = std::exchange(_order, nullptr);
    const bool isDone = order->before.found();
    HelperX::gameCCLog("the order [%s] was carried out: [%d]", order->id, isDone);
    if (isDone) addWhatRecordLacks(*this, order->id, order->arguments);
    if (order->isDoubted) {
        // He was told to look, and may have given another order since.
        if (isDone && order->next)
            tell(order->id, kDoneAfterAll, order->arguments);
        else if (isDone)
            tellInStrip(order->id == "72" ? kReportLost : kDone);
        else if (order->next)
            _next = order->next, _nextTime = 0;
        return;
    }
    if (order->id == "72") return tell(order->id, isDone ? kReportLost : kUnknown, order->arguments);
    if (!isDone)
        tell(order->id, order->code == kUnreadable ? kUnreadable : kNotDone, order->arguments);
    else if (showsMore(order->id))
        tell(order->id, kDone, order->arguments);
    else
        replaceReply(order->id, order->arguments);
}
