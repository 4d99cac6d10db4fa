// The native methods of the app's Java classes, see java/. Java calls them on whatever thread it likes.

#include "engine/device/InputLine.h"
#include "engine/device/JavaBridge.h"
#include "game/core/GameChannelPayment_ChannelSDK.h"
#include "game/core/GameChannelSDKAnalyticsHelper.h"
#include "game/core/GameChannelSDKHelper.h"
#include "game/core/GameChannelSDKPushHelper.h"
#include "game/core/HelperX.h"
#include "game/core/MainThreadPost.h"
#include "game/core/Notifications.h"

namespace {

using Text = const std::string&;

// Both texts serve the log alone in the handlers that end with this call.
void logCall(Text first, Text second) { HelperX::gameCCLog("Android , [%s|%s]", first, second); }

// Hands the result over to the main thread, since Java may call from another one. The texts "a"
// and "b" reach the listener as "a|b".
void channelCallback(Text first, Text second) {
    HelperX::gameCCLog("Android Callback Start, [%s|%s]", first, second);
    postOnMainThread(notification::channelCallback, first + "|" + second);
    // Tells that the notification has been queued, not that a listener has handled it.
    HelperX::gameCCLog("Android Callback Over, [%s|%s]", first, second);
}

// Runs on Java's calling thread, as do the handlers below that call a helper directly. The record
// is written before the SDK is called; the handlers below write theirs after their call has
// returned.
void closeGame(Text first, Text second) {
    HelperX::gameCCLog("Android Callback Start, [%s|%s]", first, second);
    GameChannelPayment_ChannelSDK::sharedGameChannelPayment_ChannelSDK()->channelSDK_CloseGame();
}

void closePush(Text first, Text second) {
    GameChannelSDKPushHelper::sharedGameChannelSDKPushHelper()->closePush();
    logCall(first, second);
}

void startSession(Text first, Text second) {
    GameChannelSDKAnalyticsHelper::sharedGameChannelSDKAnalyticsHelper()->startSession();
    logCall(first, second);
}

void stopSession(Text first, Text second) {
    GameChannelSDKAnalyticsHelper::sharedGameChannelSDKAnalyticsHelper()->stopSession();
    logCall(first, second);
}

// Loading, unloading and destroying all go to the same shared helper. The order of these calls is
// up to the Java side; nothing here checks it.
void loadPlugins(Text first, Text second) {
    GameChannelSDKHelper::sharedGameChannelSDKHelper()->initPlugins();
    logCall(first, second);
}

void destroySDK(Text first, Text second) {
    GameChannelSDKHelper::sharedGameChannelSDKHelper()->destroySDK();
    logCall(first, second);
}

void unloadPlugins(Text first, Text second) {
    GameChannelSDKHelper::sharedGameChannelSDKHelper()->unloadPlugins();
    logCall(first, second);
}

// The second text is what the player has typed, behind the id of the input: the log has its length only.
void inputDone(Text first, Text second) {
    // The text goes out whole, id included, because the listener needs the id to tell which input
    // was meant.
    postOnMainThread(notification::inputTyped, second);
    HelperX::gameCCLog("Android Return Input, [%s|%d]", first, second.size());
}

// Without a Java side the input is a line over the scene.
const bool hasInputLine = [] {
    // Registered during static initialisation; the constant exists to run this. The name and the
    // signature, two strings in and one out, have to match those of the call that it stands in
    // for.
    java::setStandIn("showInput", "(Ljava/lang/String;Ljava/lang/String;)Ljava/lang/String;",
                     [](const std::vector<std::string>& arguments) {
                         // The first argument goes to the input line, the second is the id of the
                         // input. The callback keeps its own copy of the id, so it does not depend
                         // on the argument list when the typing ends.
                         InputLine::open(arguments[0], [id = arguments[1]](const std::string& typed) {
                             // Rebuilds the form that Java sends: id "0012" and typed "hello"
                             // become "0012hello".
                             inputDone("", id + typed);
                         });
                         // The answer is empty and does not wait for the player; the text follows
                         // later through inputDone.
                         return java::Answer{};
                     });
    return true;
}();

}  // namespace

using java::answerNative;

extern "C" {

// Java finds these functions by name, built from package, class and method, so they need C
// linkage, and a rename on either side must be made on the other. The unnamed parameter is the
// class or object that JNI passes; the two after it are the method's own arguments. Each function
// only picks the handler that answerNative is given.
void* Java_com_tovi_GameVelmora_GameCore_GameNotifyCenter_androidNotify(void* java, void*, void* first,
                                                                        void* second) {
    return answerNative(java, first, second, channelCallback);
}
void* Java_com_tovi_GameVelmora_GameCore_GameVelmora_closeGameSDK(void* java, void*, void* first,
                                                                  void* second) {
    return answerNative(java, first, second, closeGame);
}
void* Java_com_tovi_GameVelmora_GameCore_GameVelmora_closePushSDK(void* java, void*, void* first,
                                                                  void* second) {
    return answerNative(java, first, second, closePush);
}
void* Java_com_tovi_GameVelmora_GameCore_GameVelmora_nativeStartSession(void* java, void*, void* first,
                                                                        void* second) {
    return answerNative(java, first, second, startSession);
}
void* Java_com_tovi_GameVelmora_GameCore_GameVelmora_nativeStopSession(void* java, void*, void* first,
                                                                       void* second) {
    return answerNative(java, first, second, stopSession);
}
void* Java_com_tovi_GameVelmora_GameCore_GameVelmora_loadChannelSDKPlugins(void* java, void*, void* first,
                                                                           void* second) {
    return answerNative(java, first, second, loadPlugins);
}
// The spelling of the method is part of the name that Java looks up, so it has to stay equal to
// the Java declaration.
void* Java_com_tovi_GameVelmora_GameCore_GameVelmora_destorySDK(void* java, void*, void* first,
                                                                void* second) {
    return answerNative(java, first, second, destroySDK);
}
void* Java_com_tovi_GameVelmora_GameCore_GameVelmora_unloadChannelSDKPlugins(void* java, void*, void* first,
                                                                             void* second) {
    return answerNative(java, first, second, unloadPlugins);
}
// Shares its method name with the channel's callback, but belongs to another package and class,
// and so leads to the typed text instead.
void* Java_com_tovi_mulolive_InputViewActivity_androidNotify(void* java, void*, void* first, void* second) {
    return answerNative(java, first, second, inputDone);
}

}  // extern "C"
