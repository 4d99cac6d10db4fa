#include "game/net/GameAndroidMsg.h"

#include "game/core/ActivityCall.h"
#include "game/core/HelperX.h"

namespace {

void tellPhone(std::string_view method, std::string_view text) {
    const auto answer =
        callActivity(method, method, "(Ljava/lang/String;)Ljava/lang/String;", {std::string(text)});
    if (answer) HelperX::gameCCLog("%s: [%s]", method, answer->text);
}

}  // namespace

void GameAndroidMsg::createLocalNotifyWithInfo(std::string_view title, std::string_view text, int id,
                                               long long seconds) {
    const std::string notice = formatText("%s|%s|%d|%ld", title, text, id, seconds);
    HelperX::gameCCLog("Local Notify Msg: %s", notice);
    tellPhone("addLocalMsg", notice);
}

void GameAndroidMsg::removeLocalNotifyWithIdx(std::string_view ids) { tellPhone("delLocalMsg", ids); }

void GameAndroidMsg::setPushTagsAndAlias(std::string_view text) { tellPhone("setTagAndAlias", text); }
