/*
 * Runs the login screen. init subscribes to the home notifications and clears what the last player
 * left; once the scene has opened, the server list is requested. Signing in and choosing an
 * account first pass the agreement gate, which remembers the tapped button in pendingAction and
 * repeats it in goOn. Replies and errors come back as notifications: those about the server list
 * lift the wait lock and may resume a login kept in _waitingLogin, while other replies lead on to
 * the loading scene.
 */
#include "game/UI/Start/HomeLayer.h"

#include <utility>

#include "engine/scene/Director.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameLoadingScene.h"
#include "game/Gameplayerinfo/GamePlayerArena.h"
#include "game/UI/Shared/LockLayer.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/SelectLayer.h"
#include "game/UI/Shared/ServerList.h"
#include "game/UI/Start/ServiceListLayer.h"
#include "game/UI/Start/StartScreens.h"
#include "game/core/GameBaseSound.h"
#include "game/core/GameChannelPayment_ChannelSDK.h"
#include "game/core/GameLockNotifyPool.h"
#include "game/core/GameQenHelper.h"
#include "game/core/Notifications.h"
#include "game/net/GameSysChatLogic.h"
#include "game/net/GameSysMsgInfo.h"

namespace {

constexpr int kTagStars = 1002, kTagTitle = 1000;
// The buttons that SetButtonState switches together, in the form that setButtonEnabled takes.
constexpr const char* kButtonTags = "10003|10004|10005|10006|10009";
constexpr const char* kVersion = "1.17";

// ShowLockLayer takes the lock away on a text other than "1" and "2", so "0" lifts it.
void removeWaitLock() {
    GameLockNotifyPool::sharedGameLockNotifyPool()->addNotifyMsg(notification::homeLock, "0");
}

// Both replies belong to fetching the servers, so neither may lead on to the loading scene.
bool isServerListReply(std::string_view id) { return id == "01" || id == "02"; }

}  // namespace

// --- Coming and going

Ref<Scene> HomeLayer::scene() { return loginScene(); }

// A notification sent later would reach a layer that no longer exists. Where a reply has led into
// the game, this is the second call.
HomeLayer::~HomeLayer() { stopObserving(); }

bool HomeLayer::init() {
    if (!GameBaseUILayer::init()) return false;
    // Subscribes before resetGame opens the socket, so that an early reply or error finds its
    // listener.
    NotificationCentre* centre = NotificationCentre::sharedNotificationCentre();
    centre->addObserver(this, &HomeLayer::netReturnNotifyToHomeLayer, notification::homeReply);
    centre->addObserver(this, &HomeLayer::netReturnErrorHomeLayer, notification::homeError);
    centre->addObserver(this, &HomeLayer::serversArrived, notification::serverList);
    centre->addObserver(this, &HomeLayer::ShowLockLayer, notification::homeLock);

    GameBaseSound* sound = GameBaseSound::sharedGameBaseSound();
    const bool music = facade().m_strMusicFlag == "1";
    if (music) HelperX::gameCCLog("音乐开启");
    // Both switches are set before the track is asked for, so that the sound class knows the
    // player's choice by then.
    sound->setPlayMusicEnabled(music);
    sound->setPlaySoundEnabled(facade().m_strSoundFlag == "1");
    sound->gamePlaySoundWithSoundKey("UserLogin.mp3", true, false);
    resetGame();
    return true;
}

// Puts the game back to where it stands before a login: chat closed, records emptied, flags and
// unsaved texts cleared, socket open. The chat's automatic connection goes off before the chat
// closes, since it could otherwise come back at once.
void HomeLayer::resetGame() {
    GameSysChatLogic* chat = GameSysChatLogic::sharedGameSysChatLogic();
    chat->setAutoConnect(false);
    chat->chatSysClose();
    GamePlayerInfo* player = GamePlayerInfo::sharedGamePlayerInfo();
    player->cleanSharedPlayerInfo();
    GameSysMsgInfo::sharedGameSysMsgInfo()->cleanGameSysMsgInfo();
    facade().m_bInGame = facade().m_bCollectListChanged = facade().m_bSocialListChanged = false;
    facade().m_strDefenceToSave = facade().m_strOptionsToSave = "";
    facade().openSocket();
    // The next player's record says nothing of these, and he would see them until their replies have come.
    player->m_C_PlayerShipInfoPK.cleanSharedShipInfoPK();
    player->m_C_NoticeInfo.cleanSharedGameNoticeInfo();
    GamePlayerArena::sharedGamePlayerArena()->cleanSharedGamePlayerArena();
}

void HomeLayer::stopObserving() { NotificationCentre::sharedNotificationCentre()->removeAllObservers(this); }

void HomeLayer::bind(LayoutBinder& layout) {
    layout.member("service_notice", _serviceNotice);
    layout.member("service_id", _serviceId);
    layout.member("welcome", _welcome);
    layout.member("nike_name", _nikeName);
    layout.member("Version", _version);
    layout.member("login", _loginLabel);
    layout.member("set", _setLabel);
    layout.member("login_button", _loginButton);
    layout.member("list_button", _listButton);
    layout.member("set_button", _setButton);
    layout.member("service_pic", _servicePic);
    layout.member("service_pic_2", _servicePic2);
    layout.member("setPlayerId_pic", _setPlayerIdPic);
    layout.member("setPlayerId_pic_2", _setPlayerIdPic2);
    layout.member("login_pic", _loginPic);
    layout.member("national_flag", _nationalFlag);
    layout.member("login_light", _loginLight);
    layout.member("home_zhuangshi05", _movingLight);
    layout.handler("LoginButton", &HomeLayer::LoginButton);
    layout.handler("SetButton", &HomeLayer::SetButton);
    layout.handler("ServerListButton", &HomeLayer::ServerListButton);
    layout.handler("ContactButton", &HomeLayer::ContactButton);
    layout.handler("UserAgreementButton", &HomeLayer::UserAgreementButton);
}

void HomeLayer::onNodeLoaded() {
    setTag(kTagHomeLayer);
    if (Ref<Node> stars = loadLayout("HomeStar.ccbi", this)) addChild(stars, 1, kTagStars);
    Refresh(0);
    Refresh(1);

    _version->setText(kVersion);
    // DragExit is among the events because a finger that slides off a button must end the press
    // too, or the button would stay dimmed.
    for (const Member<ControlButton>& button : {_listButton, _setButton, _loginButton})
        button->addTarget(this, &HomeLayer::showPress,
                          ControlEvent::TouchDown | ControlEvent::DragExit | ControlEvent::TouchUpInside);
    startIdleAnimations();
}

void HomeLayer::onEnterTransitionDidFinish() {
    GameBaseUILayer::onEnterTransitionDidFinish();
    facade().ServergetServerList(facade().m_strServerChooseType, true);
    if (facade().m_bSdkReLogin)
        GameChannelPayment_ChannelSDK::sharedGameChannelPayment_ChannelSDK()->channelSDK_Logout();
}

// --- What it shows

void HomeLayer::Refresh(int what) {
    // 0 writes the chosen server, 1 and 2 the greeting; other numbers change nothing.
    if (what == 0) {
        ShowState(true);
        const std::string& type = facade().m_szServerType;
        // Only types "1" and "2" have a server to name. Otherwise the label shows the text of
        // "serverListOpt", and the notice is emptied.
        if (type == "1" || type == "2") {
            _serviceId->setText(chosenServerName());
        } else {
            setText(_serviceId, "serverListOpt");
            _serviceNotice->setText("");
        }
    } else if (what == 1 || what == 2) {
        // With server type "0" the greeting is the text of "gust" alone. Otherwise two spaces
        // follow and then the login name, or 安卓用户 while the player type is "0".
        std::string who = gameText("gust");
        if (facade().m_szServerType != "0") {
            const bool named = facade().m_szPlayerType != "0";
            who += "  " + (named ? facade().m_szLoginName : gameText("安卓用户"));
            if (named) HelperX::gameCCLog("欢迎你:%s", facade().m_szLoginName);
        }
        _nikeName->setText(who);
    }
}

void HomeLayer::ShowState(bool) { showWhen(false, {_setLabel, _setButton}); }

// The login button dims itself, the other two dim the picture that belongs to them. TouchDown
// dims, and the other two events bring back 255.
void HomeLayer::showPress(Node* sender, int event) {
    const bool pressed = event == ControlEvent::TouchDown;
    if (sender == _loginButton.get())
        sender->setOpacity(pressed ? 200 : 255);
    else if (Sprite* picture = sender == _listButton.get() ? _servicePic.get() : _setPlayerIdPic.get())
        picture->setOpacity(pressed ? 120 : 255);
}

void HomeLayer::startIdleAnimations() {
    _loginButton->runAction(repeatForever(sequence({fadeTo(2, 100), fadeTo(2, 255)})));
    const Size window = Director::sharedDirector()->windowSize();
    const float y = 0.164f * window.height;
    // Moving and fading are two endless actions side by side on the same light. Each round takes
    // four seconds, 2 + 2 and 1 + 1 + 1 + 1, so they stay in step.
    _movingLight->runAction(repeatForever(
        sequence({moveTo(2, {0.76f * window.width, y}), moveTo(2, {0.25f * window.width, y})})));
    _movingLight->runAction(
        repeatForever(sequence({fadeTo(1, 255), fadeTo(1, 200), fadeTo(1, 255), fadeTo(1, 150)})));
}

// Enables or disables the buttons and slides the controls to match. Callers ask _buttonsShown
// first, because a second call with the same value would slide everything a further step.
void HomeLayer::SetButtonState(bool enabled) {
    setButtonEnabled(this, enabled ? kButtonTags : "", enabled ? "" : kButtonTags);
    AnimationType(enabled ? 2 : 1);
}

// Type 1 slides the controls away, type 2 brings them back. The moves are relative, so the two
// types must alternate: _welcome goes by -320 with type 1 and by +320 with type 2, which ends
// where it began. Other types are ignored and leave _buttonsShown as it was.
void HomeLayer::AnimationType(int type) {
    if (type != 1 && type != 2) return;
    HelperX::gameCCLog(type == 1 ? "切换 隐藏" : "切换 显现");
    _buttonsShown = type == 2;
    auto slide = [&](std::initializer_list<Node*> nodes, Point way, float seconds) {
        for (Node* node : nodes)
            if (node) node->runAction(moveBy(seconds, type == 1 ? way : way * -1));
    };
    slide({getChildByTag(kTagTitle)}, {0, 1000}, 0.4f);
    slide({_welcome, _nikeName, _setButton, _setPlayerIdPic, _setPlayerIdPic2}, {-320, 0}, 0.3f);
    slide({_serviceId, _listButton, _servicePic, _servicePic2, _version, _nationalFlag}, {320, 0}, 0.3f);
    slide({_loginLabel, _loginButton, _loginPic, _loginLight}, {0, -500}, 0.4f);
}

// Brings the controls back only if they are away. The login box and the page for a new role send
// them off, while the server list leaves them in place.
void HomeLayer::popupClosed() {
    ShowState(true);
    if (!_buttonsShown) SetButtonState(true);
}

// --- Buttons

void HomeLayer::LoginButton(Node*, int) {
    if (!facade().m_bReadFlag) return askAgreement(kPendingLogin);
    // 0 means that the request is on its way and its outcome comes as a notification. If no server
    // is chosen and no names are known yet, the login waits for the list and then tries again; if
    // names are known, the player is told to choose.
    const int result = facade().ServerloginWithLast();
    if (result == 0) return;
    if (result == kRequestNoServer && facade().m_pServerNames.empty())
        return fetchServers([this] { LoginButton(_loginButton, 0); });
    // These two stand for refusals without a text of their own. The key's text goes to the player,
    // the reason only to the log.
    const char *key = "netretcode_Other", *reason = "未知错误";
    if (result == kRequestNoServer) key = "netretcode_60", reason = "请先选择服务器";
    if (result == kRequestBusy) key = "netretcode_2", reason = "网络繁忙";
    HelperX::gameCCLog(reason);
    showNotice(this, gameText(key), 3);
}

// Keeps the login for later and asks for the servers. serversKnown runs it after the reply or the
// error with id "02"; an error with id "01" drops it, and so does opening the server list.
void HomeLayer::fetchServers(std::function<void()> login) {
    _waitingLogin = std::move(login);
    facade().ServergetServerList(facade().m_strServerChooseType, true);
}

void HomeLayer::serversKnown() {
    // exchange empties _waitingLogin before the call, because the login may come back to
    // fetchServers and store a new one, which clearing afterwards would wipe out. With no login
    // waiting nothing happens.
    if (const std::function<void()> login = std::exchange(_waitingLogin, nullptr)) login();
}

void HomeLayer::SetButton(Node* sender, int) {
    // Without remembered accounts there is no list to show, so the login box opens directly. This
    // may come before the agreement check, since SetButton1 makes its own.
    if (facade().m_pUsedAccounts.empty()) return SetButton1(sender);
    if (!facade().m_bReadFlag) return askAgreement(kPendingAccount);
    HelperX::gameCCLog("显示历史保存玩家账号");
    openListCurtain(this);
    scheduleOnce(&HomeLayer::scheduleUserListLayer, kListDelay);
}

void HomeLayer::scheduleUserListLayer(float) { openAccountList(this); }

// Opens the login box, for SetButton when no account is remembered and for the account list's
// AddButton.
void HomeLayer::SetButton1(Node*) {
    if (!facade().m_bReadFlag) return askAgreement(kPendingAccount);
    Ref<Node> box = loadLayout("SetIdLayer.ccbi", this);
    // Leaves before the controls slide away; otherwise a layout that doesn't load would leave the
    // screen without box and buttons.
    if (!box) return;
    if (_buttonsShown) SetButtonState(false);
    box->setPosition(0, 0);
    addChild(box, 18, kTagLoginBox);
}

void HomeLayer::ServerListButton(Node*, int) {
    // The player now chooses for himself. A login still waiting would otherwise start behind the
    // open list when the replies come.
    _waitingLogin = nullptr;
    openListCurtain(this);
    scheduleOnce(&HomeLayer::scheduleServiceLayer, kListDelay);
}

void HomeLayer::scheduleServiceLayer(float) { openServerList(this, kTagServerList); }

void HomeLayer::ContactButton(Node*, int) {
    tapped("ContactButton");
    openPopup("ContactLayer.ccbi", this,
              {.z = 99, .tag = kTagNotice, .scale = 0.8f, .after = kActCallBack_Show});
}

void HomeLayer::UserAgreementButton(Node*, int) {
    HelperX::gameCCLog("UserAgreementButton ok");
    // Opened from its own button the agreement interrupts nothing, so goOn has no tap to repeat.
    askAgreement(kPendingNothing);
}

// --- The agreement gate

void HomeLayer::askAgreement(PendingAction then) {
    pendingAction = then;
    askQuestion(this, SelectLayer::kAgreement, gameText("read_agree"),
                {.z = 15, .tag = kTagAgreementQuestion});
}

// Starts the interrupted tap again from its beginning. m_bReadFlag must be set by then, or the
// same question opens again. SetButton1 also stores kPendingAccount, so its tap resumes in
// SetButton, which chooses anew between list and login box.
void HomeLayer::goOn() {
    if (pendingAction == kPendingLogin) LoginButton(_loginButton, 0);
    if (pendingAction == kPendingAccount) SetButton(_setButton, 0);
}

// --- Keys, replies, errors and the wait lock

void HomeLayer::keyBackClicked() {
    HelperX::gameCCLog("Android back key clicked!");
    NotificationCentre::sharedNotificationCentre()->postNotification(notification::backKey);
}

void HomeLayer::netReturnNotifyToHomeLayer(const Payload& reply) {
    const std::string id = reply.dict().get("_Net_TransType");
    HelperX::gameCCLog("显示层收到网络返回:transtype[%s]", id);
    if (isServerListReply(id)) {
        removeWaitLock();
        if (id == "02") serversKnown();  // the game asks for it right after the servers
        return;
    }
    // What is no server list reply leads into the game. Unsubscribing first keeps a second reply
    // from replacing the scene again.
    stopObserving();
    Director::sharedDirector()->replaceScene(GameLoadingScene::scene(kGameSceneLogin, kGameSceneMainMap, {}));
}

void HomeLayer::netReturnErrorHomeLayer(const Payload& error) {
    // Comes before the branches, so that each way out, the early returns included, leaves the
    // screen unlocked.
    removeWaitLock();
    const std::string& code = error.dict().get("_Net_RetCode");
    HelperX::gameCCLog("显示层收到网络错误返回:errorcode[%s]", code);
    const std::string id = error.dict().get("_Net_TransType");
    // Without the servers the waiting login can't go on, so it is dropped and the player is told.
    // The id is tested first, so an error of another kind leaves the login waiting. If no login
    // waits, a failed list brings no notice.
    if (id == "01" && std::exchange(_waitingLogin, nullptr))
        showNotice(this, gameText("cannotGetServerAddress"), 3);
    // The servers themselves came before this request, so its failure doesn't hold up the login.
    if (id == "02") serversKnown();
    if (isServerListReply(id)) return;
    // This code asks for a new role, so its page opens in place of a notice.
    if (code == "C6") return openNewRole();

    removeChildByTag(kTagNotice);  // some errors come twice
    // With "D5" the notice's OK opens the page of the next version. At 999 it stands above the
    // login box at 18 and the new role at 20, but below the lock at 9999.
    showNotice(this, GameQenHelper::errorText(error.dict()), code == "D5" ? kNoticeUpdate : 3, 999);
}

// Who has opened the list himself sees what it lacks.
void HomeLayer::serversArrived(const Payload&) {
    Refresh(0);
    if (facade().isServerListed() || getChildByTag(kTagServerList)) return;
    showNotice(this, gameText("serverNotListed", chosenServerName()), 3);
}

void HomeLayer::openNewRole() {
    HelperX::gameCCLog("建立新用户");
    Ref<Node> role = loadLayout("NewplayLayer.ccbi", this);
    // The page is loaded before anything is removed, so a failure leaves the open popups as they
    // are.
    if (!role) return;
    if (_buttonsShown) SetButtonState(false);
    unscheduleAll();  // nor does a list come after it
    // kTagNewRole is among them, so when the error comes twice the second page replaces the first.
    for (int tag : {kTagLoginBox, kTagAccountList, kTagServerList, kTagListCurtain, kTagNewRole})
        removeChildByTag(tag);
    addChild(role, 20, kTagNewRole);
}

// Both "1" and "2" put up the lock, and "1" also sets its m_bQuitGame; other texts take it away. A
// lock that already stands is kept unchanged, so "1" after "2" doesn't alter it, and one removal
// is enough after several requests.
void HomeLayer::ShowLockLayer(const Payload& command) {
    const std::string& text = command.text();
    if (text != "1" && text != "2") {
        HelperX::gameCCLog("解除锁定层");
        return removeChildByTag(kLockTagNet);
    }
    HelperX::gameCCLog("加载锁定层");
    if (getChildByTag(kLockTagNet)) return;
    Ref<LockLayer> lock = loadLayout<LockLayer>("LockLayer.ccbi", this);
    if (!lock) return;
    lock->m_bQuitGame = text == "1";
    addChild(lock, 9999, kLockTagNet);
}
