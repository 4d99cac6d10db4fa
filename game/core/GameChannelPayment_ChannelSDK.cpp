/*
 * Passes the game's channel requests on to the shared SDK helper, or to static Java methods of the
 * activity. Sign-in, payment and exit go through the helper, whose results come back later as
 * notifications; the Java calls all run through callActivity, which logs whether the method was
 * found. The class keeps no state of its own. Where a channel may lack a function, the code asks
 * for it first and picks another way.
 */
#include "game/core/GameChannelPayment_ChannelSDK.h"

#include <algorithm>

#include "engine/service/NotificationCentre.h"
#include "game/core/ActivityCall.h"
#include "game/core/BuildSettings.h"
#include "game/core/GameChannelSDKHelper.h"
#include "game/core/HelperX.h"
#include "game/core/Notifications.h"
#include "game/tables/Products.h"

namespace {

GameChannelSDKHelper& sdk() { return *GameChannelSDKHelper::sharedGameChannelSDKHelper(); }

struct SupportFlag {
    std::string_view flag, function;
};
// Flags of the game beside the plug-in's names for the same functions. A flag has to match as a
// whole; a new one needs only a row here.
constexpr SupportFlag kSupportFlags[] = {{"_GameChannelSDK_FlagType_Logout", "logout"},
                                         {"_GameChannelSDK_FlagType_UserCenter", "enterPlatform"},
                                         {"_GameChannelSDK_FlagType_ExitGame", "exit"}};

// The address comes from a server and is opened by the phone.
bool isTrustedDownload(std::string_view address) {
    constexpr std::string_view scheme = "https://";
    if (!address.starts_with(scheme)) return false;
    address.remove_prefix(scheme.size());
    // The host ends at the first "/", "?" or "#", so "host/file" gives "host". A port or a user
    // name stays in this part and makes the comparison fail unless the list has it in just that
    // form.
    const std::string_view host = address.substr(0, address.find_first_of("/?#"));
    const auto& hosts = buildSettings().downloadHosts;
    return std::find(hosts.begin(), hosts.end(), host) != hosts.end();
}

}  // namespace

// The signature is in JNI notation and has to fit the Java method exactly: "()V" takes and returns
// nothing, "(Ljava/lang/String;)Z" takes a string and returns a boolean. The caller's name serves
// the log only. An empty answer means that the method could not be called.
std::optional<java::Answer> callActivity(std::string_view caller, std::string_view method,
                                         std::string_view signature,
                                         const std::vector<std::string>& arguments) {
    auto* channel = GameChannelPayment_ChannelSDK::sharedGameChannelPayment_ChannelSDK();
    auto answer = java::callStatic(channel->channelSDK_GetJNIPath(), method, signature, arguments);
    HelperX::gameCCLog(answer ? "JNI:此函数%s存在" : "JNI:此函数%s不存在", caller);
    return answer;
}

bool GameChannelPayment_ChannelSDK::init() {
    sdk();
    return true;
}

std::string GameChannelPayment_ChannelSDK::channelSDK_GetChannelID() {
    HelperX::gameCCLog("ChannelSDK GetChannelID");
    // An agent's id of "12" becomes "812"; the product ids contain this longer form.
    return "8" + sdk().getGameChannelID();
}

std::string GameChannelPayment_ChannelSDK::channelSDK_GetProductList() {
    HelperX::gameCCLog("ChannelSDK GetProductList");
    const std::string channel = channelSDK_GetChannelID();
    std::string list;
    int number = 0;
    // The number in a product id is the row's place in kProducts, from "p01" on. Moving or
    // inserting a row therefore changes the ids of the products behind it.
    for (const Product& product : kProducts)
        list += formatText("vlmr.%s.p%02d,%d个水晶,￥%d.00,%d,*", channel, ++number, product.crystals,
                           product.price, product.bonus);
    return list;
}

bool GameChannelPayment_ChannelSDK::channelSDK_GetSupportFunctionFlag(std::string_view flag) {
    // A known flag still gives false when there is no user plug-in, because the helper then
    // supports nothing.
    for (const SupportFlag& known : kSupportFlags)
        if (known.flag == flag) return sdk().isSupportFunction(known.function);
    return false;
}

void GameChannelPayment_ChannelSDK::channelSDK_Login() {
    HelperX::gameCCLog("ChannelSDK Game Login");
    sdk().login();
}

void GameChannelPayment_ChannelSDK::channelSDK_Logout() {
    HelperX::gameCCLog("ChannelSDK Game Logout");
    sdk().logout();
}

void GameChannelPayment_ChannelSDK::channelSDK_ReLogin() {
    HelperX::gameCCLog("ChannelSDK Game ReLogin");
    // Without a user plug-in isLogined is false as well, so this branch is taken, and login then
    // only writes its log line and event.
    if (!sdk().isLogined()) {
        HelperX::gameCCLog("ChannelSDK Game ReLogin --- Login");
        sdk().login();
    } else if (sdk().isSupportFunction("accountSwitch")) {
        HelperX::gameCCLog("ChannelSDK Game ReLogin --- AccountSwitch");
        sdk().accountSwitch();
    } else {
        HelperX::gameCCLog("重登陆自动完成回调");
        // This is the text that the helper posts for a successful sign-in, so observers need no
        // case of their own. No plug-in is asked here, hence no result would arrive by itself.
        NotificationCentre::sharedNotificationCentre()->postNotification(notification::channelAction,
                                                                         "CHANNELSDK_A03");
    }
}

void GameChannelPayment_ChannelSDK::channelSDK_UserCenter() {
    HelperX::gameCCLog("ChannelSDK UserCenter");
    sdk().enterPlatform();
}

void GameChannelPayment_ChannelSDK::channelSDK_PayProduct(const Dict& product) {
    HelperX::gameCCLog("ChannelSDK Pay Product Start");
    sdk().buyProduct(product);
}

void GameChannelPayment_ChannelSDK::channelSDK_CloseGame() {
    HelperX::gameCCLog("Close Game");
    // Destroying is a call on the user plug-in, so it has to come before the plug-ins are
    // unloaded; afterwards there might be none to take it.
    sdk().destroySDK();
    sdk().unloadPlugins();
}

void GameChannelPayment_ChannelSDK::channelSDK_ExitGame() {
    HelperX::gameCCLog("ChannelSDK Game Exit");
    // Support is asked for first because exitSDK merely logs a missing function, and the game
    // would then stay open.
    if (sdk().isSupportFunction("exit"))
        sdk().exitSDK();
    else
        callActivity("channelSDK_ExitGame", "gameExit", "()V");
}

std::string GameChannelPayment_ChannelSDK::channelSDK_GetJNIPath() {
    HelperX::gameCCLog("ChannelSDK JNI GetJNIPath");
    // JNI writes class names with slashes instead of points. The path has to follow the Java class
    // when that is moved or renamed.
    return "com/tovi/GameVelmora/GameCore/GameVelmora";
}

void GameChannelPayment_ChannelSDK::channelSDK_JNI_CloseChannelSDK() {
    HelperX::gameCCLog("ChannelSDK JNI CloseChannelSDK");
    callActivity("channelSDK_JNI_CloseChannelSDK", "channelSDKClose", "()Z");
}

void GameChannelPayment_ChannelSDK::channelSDK_JNI_Download(const Dict& download) {
    HelperX::gameCCLog("ChannelSDK JNI Download");
    const std::string& address = download.get("_DownloadURL");
    if (isTrustedDownload(address))
        callActivity("channelSDK_JNI_Download", "download", "(Ljava/lang/String;)Z", {address});
    else
        HelperX::gameCCLog("not opened, no download host of this build: %s", address);
}
