#include "game/net/transport/GameInputUILogic.h"

#include "engine/device/JavaBridge.h"
#include "game/core/GameChannelPayment_ChannelSDK.h"
#include "game/core/HelperX.h"
#include "game/core/Notifications.h"
#include "game/net/transport/GameNetMsgInfo.h"

bool GameInputUILogic::init() {
    NotificationCentre::sharedNotificationCentre()->addObserver(this, &GameInputUILogic::inputCallback,
                                                                notification::inputTyped);
    return true;
}

void GameInputUILogic::showOSInputView(Rect, std::string_view id, std::string_view text, bool) {
    auto* channel = GameChannelPayment_ChannelSDK::sharedGameChannelPayment_ChannelSDK();
    auto answer = java::callStatic(channel->channelSDK_GetJNIPath(), "showInput",
                                   "(Ljava/lang/String;Ljava/lang/String;)Ljava/lang/String;",
                                   {std::string(text), std::string(id)});
    HelperX::gameCCLog(answer ? "JNI:此函数存在I" : "JNI:此函数不存在");
}

void GameInputUILogic::inputCallback(const Payload& typed) {
    GameNetMsgInfo::sharedGameNetMsgInfo()->addSysMsg(notification::inputValue, typed.text());
}
