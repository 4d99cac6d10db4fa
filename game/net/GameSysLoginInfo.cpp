/*
 * Carries requests to the game server one at a time and hands on what comes back, besides keeping
 * the stored settings and hearing the phone and the channel SDK. sendRequest() checks and packs
 * the fields, and shortSend() then refuses the message, parks it in _next or gives it to the
 * socket thread. The socket's notifications end in netShortRetSuccess() or netShortRetFail(): both
 * free the line, bring back the arguments the request was sent with, and let sendNext() start what
 * was parked. The constructor registers for the notifications, while init() fills the prefixes and
 * settings that requests read.
 */
#include "game/net/GameSysLoginInfo.h"

#include <array>

#include "engine/base/Clock.h"
#include "engine/service/Store.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/core/GameChannelPayment_ChannelSDK.h"
#include "game/core/GameChannelSDKHelper.h"
#include "game/core/GameLockNotifyPool.h"
#include "game/core/GameQenHelper.h"
#include "game/core/HelperX.h"
#include "game/core/Languages.h"
#include "game/core/NetMsgHead.h"
#include "game/core/Notifications.h"
#include "game/core/OneOf.h"
#include "game/core/RecordCutter.h"
#include "game/net/GameSysChatLogic.h"
#include "game/net/GameSysMsgInfo.h"
#include "game/net/transport/GameShortSocket.h"
#include "game/net/transport/GameSysNotifyPool.h"
#include "game/net/transport/SocketThread.h"

namespace {

// The store names the plain help file.
std::string withChannelHelp(const std::string& textSet) {
    // Everything up to the last underscore stays, and the language's help name replaces the rest:
    // a set "x_y_z.plist" with the help name "h" becomes "x_y_h.plist". Without an underscore
    // rfind() gives npos, which plus 1 is 0, so the help name stands alone.
    for (const Language& language : kLanguages)
        if (textSet == language.textSet)
            return textSet.substr(0, textSet.rfind('_') + 1) + language.help + ".plist";
    return textSet;
}

// Ties a key of the store to its first value and to the member that mirrors it. Because field is a
// pointer to member, one table serves both loops of init(), the one that writes and the one that
// reads.
struct Setting {
    const char* key;
    const char* fallback;
    std::string GameSysLoginInfo::*field;
};
// All of these are kept as text, flags and numbers too. A new setting needs no more than a row
// here: init() passes the fallback again when it reads, since the block for the first run is not
// entered again on a device that has passed it.
const Setting kSettings[] = {
    {"serverIP", "", &GameSysLoginInfo::m_szServerIP},
    {"serverPort", "", &GameSysLoginInfo::m_szServerPort},
    {"serverIPLong", "", &GameSysLoginInfo::m_szServerIPLong},
    {"serverPortLong", "", &GameSysLoginInfo::m_szServerPortLong},
    {"lastServerName", "", &GameSysLoginInfo::m_szLastServerName},
    {"playerLoginName", "", &GameSysLoginInfo::m_szLoginName},
    {"serverType", "0", &GameSysLoginInfo::m_szServerType},
    {"playerType", "0", &GameSysLoginInfo::m_szPlayerType},
    {"gameDefTextList", kLanguages[0].textSet, &GameSysLoginInfo::m_strTextSetList},
    {"musicFlag", "1", &GameSysLoginInfo::m_strMusicFlag},
    {"soundFlag", "1", &GameSysLoginInfo::m_strSoundFlag},
    {"stopTime", "0", &GameSysLoginInfo::m_strStopTime},
    {"serverChooseType", "1", &GameSysLoginInfo::m_strServerChooseType},
    {"serverChooseIndex", "0", &GameSysLoginInfo::m_strServerChooseIndex},
    {"ServerID", "101", &GameSysLoginInfo::m_strServerID},
    {"NoticeVer", "0", &GameSysLoginInfo::m_strNoticeVer},
};
// Loaded in ways of their own.
constexpr std::pair<const char*, const char*> kFurtherSettings[] = {
    {"readFlag", "0"}, {"playerLoginPassword", ""}, {"serverUsedAry", ""}};

// Flushes for every single change, whereas init() writes its whole batch before one flush.
void save(std::string_view key, std::string_view text) {
    store::setText(key, text);
    store::flush();
}

// The server has started or ended a job: the player record is fetched again, or finished work settled.
void queueRefresh(std::string_view id, int chainStep) {
    GameSysMsgInfo* jobs = GameSysMsgInfo::sharedGameSysMsgInfo();
    // Fleets asked for while entering or after an alarm are one step of a longer chain, so "80"
    // does not fetch the record there; with step 0 or 3 it does. The delay falls from 5 to 0 while
    // the player waits to hear of an order, because it is the next record that settles it.
    if (isOneOf(id, {"30", "40", "50", "60", "64", "65", "A2", "B6", "C1", "E5", "ED"}) ||
        (id == "80" && chainStep != kFollowEntering && chainStep != kFollowAlarm))
        jobs->addSysMsg(jobId::fetchPlayer, "1", "", facade().isOrderAwaited() ? 0 : 5);
    // No id stands in both lists, so a reply queues at most one of the two jobs.
    if (isOneOf(id, {"B1", "B2", "B7", "41", "51", "D2", "82", "85"}))
        jobs->addSysMsg(jobId::settleShips, "", "", 5);
}

// Automatic connecting goes off before the notice is queued. The "970" has the form of a reply, so
// the scene takes it the same way, though no request was sent.
void leaveForOtherAccount() {
    GameSysChatLogic::sharedGameSysChatLogic()->setAutoConnect(false);
    queueNotification(notification::mainReply, Dict{{"_Net_TransType", "970"}});
}

// Relies on m_strTransType still naming the request that was lost, so it has to run before another
// one is sent.
void refreshAfterLoss(bool wasPlayers) {
    if (facade().m_bInGame)
        GameSysMsgInfo::sharedGameSysMsgInfo()->fetchAfterLoss(facade().m_strTransType, wasPlayers);
}

}  // namespace

GameSysLoginInfo* GameSysLoginInfo::sharedGameSysLoginInfo() { return shared<GameSysLoginInfo>(); }

GameSysLoginInfo::GameSysLoginInfo() {
    auto* centre = NotificationCentre::sharedNotificationCentre();
    using namespace notification;
    centre->addObserver(this, &GameSysLoginInfo::netShortRetSuccess, shortSuccess);
    centre->addObserver(this, &GameSysLoginInfo::netShortRetFail, shortFailure);
    centre->addObserver(this, &GameSysLoginInfo::Game_Androind_BackKey, backKey);
    centre->addObserver(this, &GameSysLoginInfo::Game_Input_BackKey, inputValue);
    centre->addObserver(this, &GameSysLoginInfo::ChannelSDK_Notify_Payment, channelPayment);
    centre->addObserver(this, &GameSysLoginInfo::ChannelSDK_Notify_ActionResult, channelAction);
    centre->addObserver(this, &GameSysLoginInfo::Game_Android_ChannelSDK_Callback, channelCallback);
    HelperX::gameCCLog("ChannelSDK Add Notify");
}

GameSysLoginInfo::~GameSysLoginInfo() = default;

int GameSysLoginInfo::init() {
    auto* channel = GameChannelPayment_ChannelSDK::sharedGameChannelPayment_ChannelSDK();
    setPaymentType(channel->channelSDK_GetChannelID());
    m_strProductList = channel->channelSDK_GetProductList();
    m_strLoginPrefix = "117";
    m_strMsgPrefix = "101";
    setDataVersion("");

    // The mark keeps the fallbacks from being written over the player's own settings at the next
    // start.
    if (!store::getBool("_IsSaveData")) {
        store::setBool("_IsSaveData", true);
        for (const Setting& setting : kSettings) store::setText(setting.key, setting.fallback);
        for (const auto& [key, fallback] : kFurtherSettings) store::setText(key, fallback);
        store::flush();
    }
    for (const Setting& setting : kSettings)
        this->*setting.field = store::getText(setting.key, setting.fallback);
    // The name has no key of its own: it starts as that of the last server.
    m_szServerName = m_szLastServerName;
    // The store holds the password in protected form, the member in plain form, so it must not go
    // back into the store or into a log as it is.
    m_szLoginPassword = store::unprotect(store::getText("playerLoginPassword"));
    // Must follow the loop above, which has just filled the member with the plain name. The store
    // keeps that plain name, and the channel's help file is put in anew at each start.
    m_strTextSetList = withChannelHelp(m_strTextSetList);
    m_bReadFlag = store::getText("readFlag") == "1";
    loadUsedAccounts();
    readProducts(m_strProductList);
    return 1;
}

// A new list replaces the old one. Rows need at least four fields, so "a,b,6,1*c,d" leaves one
// row; whoever reads m_pProductRows may use the indices 0 to 3 without a check.
void GameSysLoginInfo::readProducts(std::string_view list) {
    m_pProductRows.clear();
    for (const std::string& product : splitText(list, "*")) {
        std::vector<std::string> fields = splitText(product, ",");
        if (fields.size() > 3) m_pProductRows.push_back(std::move(fields));
    }
}

// Gives a reference into the player record and not a copy, so it shows whatever id the record
// holds at the time of reading.
const std::string& GameSysLoginInfo::playerId() const {
    return GamePlayerInfo::sharedGamePlayerInfo()->m_strPlayerID;
}

void GameSysLoginInfo::setMusicFlag(bool on) {
    m_strMusicFlag = on ? "1" : "0";
    save("musicFlag", m_strMusicFlag);
}

void GameSysLoginInfo::setSoundFlag(bool on) {
    m_strSoundFlag = on ? "1" : "0";
    save("soundFlag", m_strSoundFlag);
}

// This flag is a bool and therefore has no row in kSettings, whose fields are strings; init() and
// this method turn it into "1" or "0" and back themselves.
void GameSysLoginInfo::setreadFlag(bool read) {
    m_bReadFlag = read;
    save("readFlag", read ? "1" : "0");
}

// Languages count from 1: 2 picks kLanguages[1]. A number outside the table answers -1 before
// anything is saved. The plain name goes to the store and the one with the channel's help to the
// member and the text loader, the same split as in init().
int GameSysLoginInfo::ServerchangeDefTextList(int language) {
    if (language < 1 || language > static_cast<int>(std::size(kLanguages))) return -1;
    const char* textSet = kLanguages[language - 1].textSet;
    save("gameDefTextList", textSet);
    m_strTextSetList = withChannelHelp(textSet);
    GameBaseTextLoader::sharedGameBaseTextLoaderWithSetList(m_strTextSetList);
    return 0;
}

// The member holds the converted name, so each row is converted too before they are compared. The
// result counts from 1 and can go back into ServerchangeDefTextList(), except for 0, which that
// refuses.
int GameSysLoginInfo::language() const {
    for (std::size_t i = 0; i < std::size(kLanguages); ++i)
        if (m_strTextSetList == withChannelHelp(kLanguages[i].textSet)) return static_cast<int>(i) + 1;
    return 0;
}

void GameSysLoginInfo::setPaymentType(const std::string& channelId) {
    m_strChannelID = channelId;
    HelperX::gameCCLog("Payment Set: %s", channelId);
}

// --- The send gate.

int GameSysLoginInfo::requestRefusal() const {
    // Stands before the test for a busy line, so without a server the answer is kRequestNoServer
    // even while a request is in flight.
    if (readNumber(m_szServerType) == 0) {
        HelperX::gameCCLog("serverType error");
        return kRequestNoServer;
    }
    // A background request gives way to anything in flight or parked. The player's own is refused
    // only when the line is busy and mayFollow() denies it the place behind a background request;
    // otherwise the answer is 0, and shortSend() decides between sending and parking.
    const bool isTaken = _asksInBackground ? m_bNetBusy || _next : m_bNetBusy && !mayFollow();
    return isTaken ? kRequestBusy : 0;
}

// One request of the player's may wait for the end of what goes on in the background.
bool GameSysLoginInfo::mayFollow() const { return _isInBackground && !_next && !_asksInBackground; }

int GameSysLoginInfo::sendRequest(std::string_view id, const std::vector<std::string>& fields) {
    // Passes the RequestArguments part of this object, as it stands now.
    return sendRequest(id, fields, *this);
}

int GameSysLoginInfo::sendRequest(std::string_view id, const std::vector<std::string>& fields,
                                  const RequestArguments& arguments) {
    // Both refusals come before shortSend() touches any state, so after one of them the request in
    // flight and its arguments are as they were.
    if (int refused = requestRefusal()) return refused;
    const std::string body = messageBody(fields);
    if (body.size() > NetMsgHead::longestBody) return kRequestTooLong;
    return shortSend(GameQenHelper::getSendNetMsg(m_strMsgPrefix, id, body), id, arguments);
}

int GameSysLoginInfo::sendRequestAt(long long time, std::string_view id,
                                    const std::vector<std::string>& fields) {
    // With a time of 130, a call at 130 or later goes out like any other request, and one at 100
    // is parked until then.
    if (clock::now() >= time) return sendRequest(id, fields);
    if (int refused = requestRefusal()) return refused;
    // requestRefusal() lets the player's request pass while the line is free, even if _next is
    // taken. Parking a second one would overwrite the first, hence this further test.
    if (_next || isOrderAwaited()) return kRequestBusy;
    // The arguments are copied now because readReply() writes those of another request over the
    // members before this one goes out. The id is copied into a string for a like reason: the view
    // may not outlive the call.
    const RequestArguments arguments = *this;
    return sendLater([=, this, id = std::string(id)] { sendRequest(id, fields, arguments); }, time);
}

int GameSysLoginInfo::shortSend(const std::string& message, std::string_view id) {
    return shortSend(message, id, *this);
}

int GameSysLoginInfo::shortSend(const std::string& message, std::string_view id,
                                const RequestArguments& arguments) {
    // A silent request may not follow a background one, since the single place in _next is meant
    // for what the player asks.
    if (m_bNetBusy && (!mayFollow() || isSilent(id))) return kRequestBusy;
    // Comes before the test for a busy line, because an order may have to wait even when the line
    // is free. The stored call enters shortSend() again, so all tests are made anew when its turn
    // comes.
    if (isHeldBack(id))
        return orderAfterLost([=, this, id = std::string(id)] { shortSend(message, id, arguments); });
    // Reached when a background request is in flight and _next is empty. m_strTransType stays
    // untouched here, as the failure of the one in flight is still judged by it.
    if (m_bNetBusy) return sendLater([=, this, id = std::string(id)] { shortSend(message, id, arguments); });
    // The log tells of heads alone: bodies name players and hold their letters.
    HelperX::gameCCLog("send[%s][%s]", id, message.substr(0, NetMsgHead::size));
    m_strTransType = id;
    m_bNetBusy = true;
    // Settled once and kept for the life of the request: inBackground() has reset
    // _asksInBackground long before a reply or a failure asks who was waiting.
    _isInBackground = _asksInBackground || isSilent(id) ||
                      isOrderAwaited();  // while the player waits for that, only screens ask
    rememberOrder(id, arguments);
    if (!_isInBackground) showWaitLock();
    // The message is put in place before the thread is started and let go.
    GameShortSocket::sharedGameShortSocket()->setsenddata(message, arguments);
    SocketThread::sharedSocketThread()->threadStart();
    SocketThread::sharedSocketThread()->unlock();
    return kRequestSent;
}

// The first scene and the game's have a lock each: the one that is there shows it at once, since the next tap
// may come in this very frame.
void GameSysLoginInfo::showWaitLock() {
    GameLockNotifyPool* locks = GameLockNotifyPool::sharedGameLockNotifyPool();
    for (const char* lock : {notification::mainLock, notification::homeLock}) locks->addNotifyMsg(lock, "1");
    locks->msgSendscheduleUpdate(0);
}

// Replaces whatever _next holds, so callers make sure that it is empty. Here kRequestSent means
// that the request was accepted, not that it has left. A time of 0 waits for the line alone.
int GameSysLoginInfo::sendLater(std::function<void()> request, long long time) {
    _next = std::move(request);
    _nextTime = time;
    showWaitLock();
    return kRequestSent;
}

// What follows the game's own request does nothing: it keeps the wait lock until then.
void GameSysLoginInfo::awaitNews() {
    // The empty request fills _next, which makes isPlayerWaiting() true until sendNext() runs it
    // after the reply. One that is parked already has the same effect.
    if (isAskingByItself() && !_next) sendLater([] {});
    awaitOrder();
}

void GameSysLoginInfo::sendNext() {
    waitForLostOrder();
    // Runs after every reply and failure, but a parked request whose time has not come then
    // depends on the pump to call again.
    if (m_bNetBusy || !_next || clock::now() < _nextTime) return;
    // _next is emptied before the call and not after it: the request passes through shortSend(),
    // which may park it again, and clearing afterwards would lose it.
    std::exchange(_next, nullptr)();
}

// giveUpRequest() leaves the order alone; dropping it here means that no later record is searched
// for its outcome.
void GameSysLoginInfo::openSocket() {
    giveUpRequest();
    _order = nullptr;
}

void GameSysLoginInfo::giveUpRequest() {
    GameShortSocket::sharedGameShortSocket()->giveUp();
    // Must precede the reset of m_bNetBusy, which tells whether anything was lost at all. What was
    // parked in _next never left, so it is dropped without a refresh.
    if (m_bNetBusy) refreshAfterLoss(!_isInBackground);
    m_bNetBusy = false;
    _next = nullptr;
}

// --- Replies and failures.

void GameSysLoginInfo::netShortRetSuccess(const Payload&) {
    const std::shared_ptr<ShortRequest> request = GameShortSocket::sharedGameShortSocket()->request();
    // The line is freed before the reply is read, so that whatever the reply leads to can send at
    // once. sendNext() comes last and finds the line busy if that has happened; the parked request
    // then waits for another round.
    m_bNetBusy = false;
    if (request) readReply(*request);
    sendNext();
}

void GameSysLoginInfo::readReply(const ShortRequest& request) {
    // The members may have changed since the request left, and those who handle the reply read
    // them as the arguments it was sent with.
    static_cast<RequestArguments&>(*this) = request.arguments;
    const std::string& text = request.reply();
    const NetMsgHead head(text);
    // Has to come before the test of the body: the sizes are unsigned, and a text shorter than the
    // head would make the difference wrap to a huge number.
    if (text.size() < NetMsgHead::size) {
        HelperX::gameCCLog("ret Head to short");
        return requestFailed(NetFailure::tooShort);
    }
    // With 10 bytes after the head, an announced length of 12 fails as too short, while 8 passes
    // and the last 2 bytes are cut off below.
    if (head.bodyLength < 0 || text.size() - NetMsgHead::size < static_cast<std::size_t>(head.bodyLength)) {
        HelperX::gameCCLog("ret body too short");
        return requestFailed(NetFailure::tooShort);
    }
    HelperX::gameCCLog("Short Ret RcvData: [%s]", text.substr(0, NetMsgHead::size));
    setDataVersion(head.prefix);
    // Runs before the reply is handed on, so it sees the follow step under which the reply came
    // and not the next one.
    queueRefresh(head.id, m_iFollowStep);
    netReturnNotifyToLogingScene({{"_Net_TransType", head.id},
                                  {"_Net_Ret_HeadContent", text.substr(0, NetMsgHead::size)},
                                  {"_Net_Ret_BodyContent", text.substr(NetMsgHead::size, head.bodyLength)}});
}

void GameSysLoginInfo::netShortRetFail(const Payload& payload) {
    // A failure without a code counts as "-1".
    const std::string code = payload.text().empty() ? "-1" : payload.text();
    m_bNetBusy = false;
    if (auto request = GameShortSocket::sharedGameShortSocket()->request())
        static_cast<RequestArguments&>(*this) = request->arguments;
    HelperX::gameCCLog("Short Ret ErrCode: %s", code);
    requestFailed(code);
    sendNext();
}

// What becomes of an order is known later, and until then the player hears nothing.
void GameSysLoginInfo::requestFailed(const std::string& code) {
    takeOrderAsLost(code);
    refreshAfterLoss(!_isInBackground);
    // The defence ("84") and the options ("C2") are to go out again until the server has answered
    // them.
    if (isOneOf(m_strTransType, {"84", "C2"})) saveSettingsLater();
    netReturnErrorLogingScene(code);
}

// A request that never reached the server, or whose reply never came.
void GameSysLoginInfo::netReturnErrorLogingScene(const std::string& code) {
    // A reference and not a copy: as soon as another request is sent it names that one.
    // postFailure() therefore returns right after asking for a list again.
    const std::string& id = m_strTransType;
    HelperX::gameCCLog("逻辑收到网络错误返回:transtype[%s]errorcode[%s]", id, code);
    // Requests about the map fail on the map itself, with the bare code; the three exceptions
    // belong to friends and player cards. This stands before the tests for silent and background
    // requests, so it takes those of the map as well.
    if (id.starts_with('7') && id != "78" && id != "79" && id != "7A")
        return queueNotification(notification::worldError, code);
    // The failure is passed on as if it were an ordinary reply to "27", so no error reaches the
    // player.
    if (isSilent(id)) return queueNotification(notification::mainReply, Dict{{"_Net_TransType", "27"}});
    if (_isInBackground)  // the player hears nothing of it
        return queueNotification(notification::mainError, requestError(id, code, *this, true));
    // After a failed login no record of an earlier player may remain.
    if (isOneOf(id, {"10", "11"})) GamePlayerInfo::sharedGamePlayerInfo()->cleanSharedPlayerInfo();
    if (isLogin(id)) forgetPrompts();
    postFailure(id, code, requestError(id, code, *this));
}

// Where the error of a request goes. The lists of servers and products are asked for once more by the
// service's name.
void GameSysLoginInfo::postFailure(const std::string& id, const std::string& code, const Dict& error) {
    // The error was built from these arguments before the call, so they can be wiped now and no
    // password stays in the members.
    if (carriesPassword(id)) m_strTransArg = m_strTransArg2 = "";
    if (id == "01" || id == "02") {
        // "IP" marks the first try, at the service's number. The player hears nothing of its
        // failure; the third argument still holds the area or type to ask for, and the first
        // whether to choose a server automatically.
        if (m_strTransArg2 == "IP") {
            if (id == "01")
                ServergetServerListDNS(m_strTransArg3, m_iTransArg1 == 1);
            else
                ServergetPayListDNS(m_strTransArg3);
            return;
        }
        // Both scenes are told, as either may have asked for a list; the server list has a
        // listener of its own besides.
        if (id == "01") queueNotification(notification::serverListError, code);
        queueNotification(notification::mainError, error);
        return queueNotification(notification::homeError, error);
    }
    queueNotification(isLogin(id) ? notification::homeError : notification::mainError, error);
}

void GameSysLoginInfo::forgetPrompts() {
    m_bPromptShowing = false;
    m_pPendingPrompts.clear();
}

// Reads the record first, then rebuilds what is timed by it, and settles an order in doubt last,
// when the new state is complete. If the text does not parse it answers false, and none of the
// later steps is taken.
bool GameSysLoginInfo::applyPlayerRecord(std::string_view record) {
    if (GamePlayerInfo::sharedGamePlayerInfo()->initWithNetString(record) != 0) return false;
    keepUnsaved();
    GameSysMsgInfo* jobs = GameSysMsgInfo::sharedGameSysMsgInfo();
    jobs->recordHasCome();
    // A copy, since the next two calls clear the jobs and make them anew; comparing both lists
    // shows which work is gone.
    const std::vector<SysMsgJob> before = jobs->m_pJobs;
    UsercleanAllMassage();
    UsermakeMassage();
    // After these four cancelling requests a job is missing because the player gave it up, not
    // because it was finished, so nothing is announced. m_strTransType can be asked here because
    // it outlasts its request.
    const bool isGivenUp = isOneOf(m_strTransType, {"32", "42", "52", "62"});
    if (!isGivenUp) jobs->announceEnded(before);  // the record may come sooner than their time
    UsercleanPowerMassage();
    UsermakePowerMassage();
    settleLostOrder();
    return true;
}

// --- The phone and the channel SDK.

void GameSysLoginInfo::Game_Androind_BackKey(const Payload&) {
    GameChannelPayment_ChannelSDK::sharedGameChannelPayment_ChannelSDK()->channelSDK_ExitGame();
}

// The screen that asked hears of it a second later, when it is on stage again.
void GameSysLoginInfo::Game_Input_BackKey(const Payload& payload) {
    constexpr std::size_t kInputId = 4;
    const std::string& typed = payload.text();
    // The first 4 bytes name the screen and the rest is the text: "0012Hello" sends "Hello" to the
    // notification ending in "0012". Exactly 4 bytes pass on an empty text, fewer are ignored.
    if (typed.size() < kInputId) return;
    // No delay but the second that every job waits: the player looks at an empty paper.
    GameSysMsgInfo::sharedGameSysMsgInfo()->addSysMsg(jobId::passTypedText, typed.substr(kInputId),
                                                      notification::inputPrefix + typed.substr(0, kInputId),
                                                      0);
}

// Writes to the log and changes nothing in the player's record.
void GameSysLoginInfo::ChannelSDK_Notify_Payment(const Payload& payload) {
    HelperX::gameCCLog("ChannelSDK Payment: %s", payload.text());
}

void GameSysLoginInfo::ChannelSDK_Notify_ActionResult(const Payload& payload) {
    const std::string& result = payload.text();
    HelperX::gameCCLog("ChannelSDK ActionResult XX: %s", result);
    if (result == "CHANNELSDK_A03") {
        GameChannelSDKHelper::sharedGameChannelSDKHelper()->showToolBar(3);
        HelperX::gameCCLog("LoginSuccess Any Start");
        channelSignedIn();
    } else if (result == "CHANNELSDK_A15") {
        HelperX::gameCCLog("AccountSwitchSuccess 970 Any Start");
        // In the game a switch leaves at once, without the comparison of accounts that
        // channelSignedIn() makes; on the first scene it counts as a plain sign-in.
        m_bInGame ? leaveForOtherAccount() : channelSignedIn();
    } else if (result == "CHANNELSDK_A07") {
        HelperX::gameCCLog("Logout Success 970 Any Start");
    }
}

// The channel has signed the player in. On the first scene that goes on with the login which has asked for
// it, once: whoever tapped twice gets two answers. In the game the channel has only renewed its own session,
// as a payment may need it; unless it was somebody else who signed in.
void GameSysLoginInfo::channelSignedIn() {
    if (!m_bInGame) {
        if (_awaitsChannel) ServerloginWithMac();
    } else if (m_szPlayerType == "0" && HelperX::getGameID() != m_strChannelAccount) {
        // Reached for device accounts, type "0", whose channel id differs from the one they
        // entered the game with. A renewed session brings the same id and changes nothing, and
        // accounts with name and password are not compared.
        leaveForOtherAccount();
    }
}

void GameSysLoginInfo::Game_Android_ChannelSDK_Callback(const Payload& payload) {
    const std::vector<std::string> fields = splitText(payload.text(), "|");
    HelperX::gameCCLog("ChannelSDK Back : %s", payload.text());
    // The count is tested first, as a text without "|" has no second field. "666|CF" closes the
    // channel SDK; other texts are merely logged.
    if (fields.size() > 1 && readNumber(fields[0]) == 666 && fields[1] == "CF")
        GameChannelPayment_ChannelSDK::sharedGameChannelPayment_ChannelSDK()
            ->channelSDK_JNI_CloseChannelSDK();
}
