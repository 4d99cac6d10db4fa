/*
 * Drives the channel agent and its user and payment plug-ins, and translates their numeric results
 * into notifications. loadPlugins starts the agent, and initPlugins then attaches the listeners,
 * without which no result arrives here. Requests go out through the plug-ins; answers come back
 * through onActionResult and onPayResult, which look the code up in a table and post its text on
 * the main thread. Two atomic flags record whether the listeners were set and whether the plug-ins
 * have to be loaded again.
 */
#include "game/core/GameChannelSDKHelper.h"

#include "game/core/BuildSettings.h"
#include "game/core/GameChannelSDKAnalyticsHelper.h"
#include "game/core/HelperX.h"
#include "game/core/MainThreadPost.h"
#include "game/core/Notifications.h"

namespace {

channel::Agent& agent() { return *channel::Agent::sharedAgent(); }
channel::UserPlugin* userPlugin() { return agent().userPlugin(); }

GameChannelSDKAnalyticsHelper& analytics() {
    return *GameChannelSDKAnalyticsHelper::sharedGameChannelSDKAnalyticsHelper();
}

// Copies the listed keys only, so other entries of the caller's dictionary do not reach the
// plug-in.
Dict picked(const Dict& from, std::initializer_list<std::string_view> keys) {
    Dict result;
    for (std::string_view key : keys) result.set(key, from.get(key));
    return result;
}

// What a result means in the log, and what the facade hears of it.
struct Result {
    int code;
    std::string_view log;
    std::string_view posted;
};

// The posted number does not follow from the code: 2 gives A03 and 5 gives A06, but 6 gives A05
// and 7 gives A07. Code 4 has no row, so it appears only in the log line of onActionResult.
constexpr Result kActionResults[] = {
    {0, "初始化SDK成功回调", "CHANNELSDK_A01"}, {1, "初始化SDK失败回调", "CHANNELSDK_A02"},
    {2, "登陆成功回调", "CHANNELSDK_A03"},      {3, "登陆失败回调", "CHANNELSDK_A04"},
    {5, "登陆失败回调", "CHANNELSDK_A06"},      {6, "登陆取消回调", "CHANNELSDK_A05"},
    {7, "登出成功回调", "CHANNELSDK_A07"},      {8, "登出失败回调", "CHANNELSDK_A08"},
    {9, "平台中心进入回调", "CHANNELSDK_A09"},  {10, "平台中心退出回调", "CHANNELSDK_A10"},
    {11, "暂停界面回调", "CHANNELSDK_A11"},     {12, "退出游戏回调", "CHANNELSDK_A12"},
    {13, "防沉迷查询回调", "CHANNELSDK_A13"},   {14, "实名注册回调", "CHANNELSDK_A14"},
    {15, "切换账号成功回调", "CHANNELSDK_A15"}, {16, "切换账号成功回调", "CHANNELSDK_A16"},
};

// Codes 5 and 6 have no row; nothing is logged or posted for them.
constexpr Result kPayResults[] = {
    {0, "支付成功", "CHANNELSDK_P01"},  {1, "支付失败", "CHANNELSDK_P02"},
    {2, "支付取消", "CHANNELSDK_P03"},  {3, "支付超时1", "CHANNELSDK_P04"},
    {4, "支付超时2", "CHANNELSDK_P05"}, {7, "正在支付中", "CHANNELSDK_P06"},
};

// The array is taken by reference so that Count is deduced and tables of different lengths fit. A
// code occurs once in each table, so at most one notification goes out.
template <std::size_t Count>
void announce(const Result (&results)[Count], int code, const char* notification) {
    for (const Result& result : results) {
        if (result.code != code) continue;
        HelperX::gameCCLog(result.log);
        // Plug-ins may report on any thread, while the observers are to run on the main one. The
        // text is handed over as a string of its own.
        postOnMainThread(notification, std::string(result.posted));
    }
}

}  // namespace

// --- The agent and its plug-ins

bool GameChannelSDKHelper::init() {
    loadPlugins();
    return true;
}

void GameChannelSDKHelper::loadPlugins() {
    HelperX::gameCCLog("Channel SDK...loadPlugins");
    const BuildSettings& settings = buildSettings();
    // The agent gets its keys before it loads anything. The four values are matched by position,
    // so their order counts.
    agent().start({settings.channelKey, settings.channelSecret, settings.channelPrivateKey,
                   settings.loginVerificationAddress});
    agent().loadPlugins();
}

void GameChannelSDKHelper::initPlugins() {
    HelperX::gameCCLog("Channel SDK...initPlugins");
    // Reading and clearing the flag is one step, so two threads cannot both load again after one
    // unloading. On the first run it is false, and the plug-ins from loadPlugins are used.
    if (_isUnloaded.exchange(false)) agent().loadPlugins();
    if (channel::UserPlugin* user = userPlugin()) {
        user->setDebugMode(buildSettings().channelDebugMode);
        // The listener keeps this, so the helper must live as long as the plug-in can report. It
        // is set on every run, which also covers plug-ins that have just been loaded again.
        user->setListener([this](int code, const std::string& message) { onActionResult(code, message); });
    }
    for (channel::PaymentPlugin* payment : agent().paymentPlugins()) {
        payment->setDebugMode(buildSettings().channelDebugMode);
        payment->setListener([this](int code, const std::string& message) { onPayResult(code, message); });
    }
    _isInitPlugins = true;

    analytics().setCaptureUncaughtException(true);
    analytics().setSessionContinueMillis(15'000);
    // Only begins the timing; the end has to be logged under the same id once loading is over.
    analytics().logTimedEventBegin("Load");
}

void GameChannelSDKHelper::unloadPlugins() {
    HelperX::gameCCLog("Channel SDK...unloadPlugins");
    agent().unloadPlugins();
    // Set after the unloading, so that initPlugins on another thread does not see the flag and
    // load while plug-ins are still being removed.
    _isUnloaded = true;
}

// --- The account

void GameChannelSDKHelper::callUserPlugin(std::string_view function,
                                          const channel::UserPlugin::Parameter& parameter,
                                          std::string_view operation, std::string_view missing) {
    // Logged before the plug-in is looked up, so the log shows the request even when there is no
    // user plug-in and nothing else follows.
    HelperX::gameCCLog("Channel SDK...%s", operation.empty() ? function : operation);
    channel::UserPlugin* user = userPlugin();
    if (!user) return;
    if (user->isFunctionSupported(function))
        user->callFunction(function, parameter);
    else
        HelperX::gameCCLog("Not found %s", missing.empty() ? function : missing);
}

void GameChannelSDKHelper::logout() { callUserPlugin("logout", {}, "logout", "Logout"); }
void GameChannelSDKHelper::accountSwitch() { callUserPlugin("accountSwitch"); }
void GameChannelSDKHelper::enterPlatform() { callUserPlugin("enterPlatform"); }
void GameChannelSDKHelper::showToolBar(int place) { callUserPlugin("showToolBar", place); }
void GameChannelSDKHelper::hideToolBar() { callUserPlugin("hideToolBar"); }
void GameChannelSDKHelper::pause() { callUserPlugin("pause"); }
void GameChannelSDKHelper::destroySDK() { callUserPlugin("destroy", {}, "destroy", "destory"); }
// Only the first name reaches the plug-in: it is asked for "exit", while both log lines say
// "exitSDK".
void GameChannelSDKHelper::exitSDK() { callUserPlugin("exit", {}, "exitSDK", "exitSDK"); }
void GameChannelSDKHelper::antiAddictionQuery() { callUserPlugin("antiAddictionQuery"); }
void GameChannelSDKHelper::realNameRegister() { callUserPlugin("realNameRegister"); }
void GameChannelSDKHelper::submitLoginGameRole(const Dict& role) {
    callUserPlugin("submitLoginGameRole", picked(role, {"roleId", "roleName", "roleLevel", "zoneId",
                                                        "zoneName", "dataType", "ext"}));
}

void GameChannelSDKHelper::login() {
    HelperX::gameCCLog("Channel SDK...login");
    if (channel::UserPlugin* user = userPlugin()) {
        if (user->isLogined())
            HelperX::gameCCLog("Don't need login");
        else
            user->login();
    }
    // Counts requests, not successful sign-ins: it is also sent when the player was signed in
    // already or no user plug-in exists.
    analytics().logEvent("login");
}

bool GameChannelSDKHelper::isLogined() const {
    channel::UserPlugin* user = userPlugin();
    return user && user->isLogined();
}

bool GameChannelSDKHelper::isSupportFunction(std::string_view name) const {
    channel::UserPlugin* user = userPlugin();
    return user && user->isFunctionSupported(name);
}

std::string GameChannelSDKHelper::getGamePlayerID() const {
    if (channel::UserPlugin* user = userPlugin()) return user->userId();
    HelperX::gameCCLog("Channel SDK...getUserPlugin fail");
    return "";
}

std::string GameChannelSDKHelper::getUserId() const {
    if (channel::UserPlugin* user = userPlugin()) return user->userId();
    HelperX::gameCCLog("Channel SDK...getUserPlugin fail");
    return "FF";
}

std::string GameChannelSDKHelper::getGameChannelID() const {
    HelperX::gameCCLog("Channel SDK...getGamePlayerID");
    return agent().channelId();
}

void GameChannelSDKHelper::onActionResult(int code, const std::string& message) {
    HelperX::gameCCLog("onActionResult: [%d] [%s]", code, message);
    announce(kActionResults, code, notification::channelAction);
    if (code == channel::UserResult::LoginFailed) analytics().logError("login", "fail");
}

// --- Payments

void GameChannelSDKHelper::buyProduct(const Dict& product) {
    HelperX::gameCCLog("Channel SDK...buyProduct");
    // Stored and logged as an event before the plug-ins are counted, so both cover a request that
    // is then not paid.
    _payInfo = picked(product, {"Product_Id", "Product_Name", "Product_Count", "Product_Price", "Role_Id",
                                "Role_Name", "Role_Grade", "Role_Balance", "Server_Id", "EXT"});
    analytics().logEvent("pay", _payInfo);
    const auto payments = agent().paymentPlugins();
    // With no plug-in front() would have nothing to return, and with several there is no rule here
    // for choosing one.
    if (payments.size() != 1) {
        HelperX::gameCCLog("nothing is paid: the channel has %d payment plug-ins", payments.size());
        return;
    }
    payments.front()->setDebugMode(buildSettings().channelDebugMode);
    // The outcome comes later through onPayResult, and only if initPlugins has set the listener.
    payments.front()->payForProduct(_payInfo);
}

void GameChannelSDKHelper::resetPayState() {
    HelperX::gameCCLog("Channel SDK...resetPayState");
    agent().resetPayState();
}

void GameChannelSDKHelper::onPayResult(int code, const std::string&) {
    // The plug-in's message is ignored; the code alone decides what is posted.
    announce(kPayResults, code, notification::channelPayment);
}
