#include "game/net/GameAndroidMsg.h"

#include "engine/device/JavaBridge.h"
#include "game/core/GameChannelPayment_ChannelSDK.h"
#include "game/core/HelperX.h"

namespace {

void call(std::string_view method, std::string_view text) {
    auto* channel = GameChannelPayment_ChannelSDK::sharedGameChannelPayment_ChannelSDK();
    const auto answer = java::callStatic(channel->channelSDK_GetJNIPath(), method,
                                         "(Ljava/lang/String;)Ljava/lang/String;", {std::string(text)});
    if (answer)
        HelperX::gameCCLog(true, "%s: [%s]", method, answer->text);
    else
        HelperX::gameCCLog(true, "%s does not exist", method);
}

}  // namespace

void GameAndroidMsg::createLocalNotifyWithInfo(std::string_view title, std::string_view text, int id,
                                               long long seconds) {
    const std::string notice = formatText("%s|%s|%d|%ld", title, text, id, seconds);
    HelperX::gameCCLog(true, "Local Notify Msg: %s", notice);
    call("addLocalMsg", notice);
}

void GameAndroidMsg::removeLocalNotifyWithIdx(std::string_view ids) { call("delLocalMsg", ids); }

void GameAndroidMsg::setPushTagsAndAlias(std::string_view text) { call("setTagAndAlias", text); }
