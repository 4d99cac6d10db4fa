// Orders whose answer is lost. The server may have carried them out all the same, and whoever gives them
// again pays twice: nothing is said until the player's record has come, which tells by its traces what has
// become of them.

#include <algorithm>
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
    enum State {
        Sent,         // the answer may still come
        Awaited,      // it is lost, and the player waits to hear what has become of the order
        Doubted,      // he has been told that nobody knows
        AwaitedAgain  // by what he has done since
    };

    std::string id;
    RequestArguments arguments;
    State state = Sent;
    bool hasAnswer = false;        // which could not be read
    long long awaitedSince = 0;    // and not for long
    std::function<void()> next{};  // the order that he has given since
    OrderTraces before{};

    const ReplyRow& row() const { return rowOf(id); }
    void await(State how) {
        state = how;
        awaitedSince = clock::now();
    }
};

namespace {

constexpr int kPatience = 10;  // seconds

void tell(std::string_view id, std::string_view code, const RequestArguments& asked) {
    queueNotification(notification::mainError, requestError(id, code, asked));
}

void tellInStrip(std::string_view code) {
    queueNotification(notification::mainPrompt, gameText("netretcode_" + std::string(code)));
}

// What the reply would have told beyond the record.
void addWhatRecordLacks(GameSysLoginInfo& facade, const std::string& id, const RequestArguments& asked) {
    if (id == "14") player().m_bInviterBound = true;
    if (id == "C7") noticeRewardTaken(player(), asked.m_strTransArg);
    if (id == "E5") player().m_C_PlayerUnionInfo.m_iUnionLevel = 1;
    if (id == "H2") endOneTimeOffer(player(), asked.m_iTransArg1);
    if (id == "G5") GamePlayerArena::sharedGamePlayerArena()->CoolingTime = 0;
    if (rowOf(id).leaves == Place) facade.fetchFleetsAndAlarms();
    if (id == "83") GameSysMsgInfo::sharedGameSysMsgInfo()->ask(jobId::fetchAlarms, "2");
}

// The record has taken the place of the reply: the screens go where that leads.
void replaceReply(const std::string& id, const RequestArguments& asked) {
    Dict reply{{"_Net_TransType", id}};
    addAsked(reply, asked);
    queueNotification(rowOf(id).leaves == Place ? notification::worldReply : notification::mainReply, reply);
    tellInStrip(lostOrder::done);
}

}  // namespace

// --- From the sending to the loss.

void GameSysLoginInfo::rememberOrder(std::string_view id, const RequestArguments& arguments) {
    if (isOrderInDoubt()) return;
    const bool isOrder = m_bInGame && !_isInBackground && rowOf(id).leaves != Nothing;
    _order = isOrder ? std::make_shared<Order>(Order{std::string(id), arguments}) : nullptr;
}

// One that never left the phone was not carried out, and its text says so.
bool GameSysLoginInfo::takeOrderAsLost(std::string_view code) {
    if (!_order || isOrderInDoubt() || _order->id != m_strTransType ||
        isOneOf(code, {NetFailure::connectFailed, NetFailure::sendFailed}))
        return false;
    HelperX::gameCCLog("no answer to the order [%s]: [%s]", _order->id, code);
    _isInBackground = true;  // from now on it is the game that asks
    _order->hasAnswer = code == NetFailure::unreadable;
    _order->await(Order::Awaited);
    return true;
}

bool GameSysLoginInfo::isOrderInDoubt() const { return _order && _order->state != Order::Sent; }
bool GameSysLoginInfo::isOrderAwaited() const { return isOrderInDoubt() && _order->state != Order::Doubted; }

// --- From the loss to the outcome.

void GameSysLoginInfo::awaitOrder() {
    if (!isOrderInDoubt() || isOrderAwaited()) return;
    _order->await(Order::AwaitedAgain);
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
    return isOrderInDoubt() && !_asksInBackground && rowOf(id).leaves != Nothing;
}

// No record has come in time. While the game was in the background, it could ask for none.
void GameSysLoginInfo::waitForLostOrder() {
    if (!isOrderAwaited()) return;
    const long long foreground = GameSysMsgInfo::sharedGameSysMsgInfo()->m_lForegroundTime;
    const bool isKnownToNone = _order->row().leaves == Unseen;
    if (!isKnownToNone && clock::now() < std::max(_order->awaitedSince, foreground) + kPatience) return;
    tell(_order->id, _order->state == Order::Awaited ? lostOrder::unknown : NetFailure::connectFailed,
         _order->arguments);
    leaveInDoubt();
}

void GameSysLoginInfo::leaveInDoubt() {
    _order->state = Order::Doubted;
    _order->next = nullptr;
    if (_order->row().leaves == Unseen) _order = nullptr;
}

bool GameSysLoginInfo::giveUpWaiting() {
    if (m_bNetBusy) takeOrderAsLost(NetFailure::receiveFailed);
    giveUpRequest();
    if (!isOrderInDoubt()) return false;
    const bool isNews = _order->state == Order::Awaited;
    leaveInDoubt();
    return isNews;
}

void GameSysLoginInfo::settleLostOrder() {
    if (!isOrderInDoubt()) return;
    const ReplyRow& row = _order->row();
    if (row.leaves == Fleets && GameSysMsgInfo::sharedGameSysMsgInfo()->isComing(jobId::fetchFleets)) return;
    const std::shared_ptr<Order> order = std::exchange(_order, nullptr);
    const bool isDone = order->before.found(row.leaves);
    HelperX::gameCCLog("the order [%s] was carried out: [%d]", order->id, isDone);
    if (isDone) addWhatRecordLacks(*this, order->id, order->arguments);
    const bool mayBeDone = !isDone && order->before.mayHide(row.leaves);
    const std::string_view done = order->id == "72" ? lostOrder::reportLost : lostOrder::done;
    if (order->state != Order::Awaited) {
        // He was told to look, and may have given another order since. Now there is something new to see, but of
        // what never shows.
        const bool isToBeSeen = isDone || (mayBeDone && !OrderTraces::alwaysMayHide(row.leaves));
        if (isToBeSeen && order->next)
            tell(order->id, isDone ? lostOrder::doneAfterAll : lostOrder::unknownStill, order->arguments);
        else if (isToBeSeen)
            tellInStrip(isDone ? done : lostOrder::unknown);
        else if (order->next)
            sendLater(order->next);
        return;
    }
    if (isDone && !row.showsMore) return replaceReply(order->id, order->arguments);
    const std::string_view notDone = mayBeDone          ? lostOrder::unknown
                                     : order->hasAnswer ? NetFailure::unreadable
                                                        : lostOrder::notDone;
    tell(order->id, isDone ? done : notDone, order->arguments);
}
