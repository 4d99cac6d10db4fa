#include "game/net/transport/GameNetMsgLong.h"

#include "engine/service/NotificationCentre.h"
#include "game/core/HelperX.h"

void GameNetMsgLong::addSysMsg(std::string_view name, std::string_view data,
                               std::shared_ptr<const NetSource> source) {
    // The data may be a private line of a player: only its length is logged.
    HelperX::gameCCLog("add long msg pool msgID[%s]data[%d]", name, data.size());
    _results.add({std::string(name), std::string(data), std::move(source)});
}

void GameNetMsgLong::msgSendscheduleUpdate(float) {
    for (const NetMsg& result : _results.take()) {
        if (!result.wanted()) continue;
        HelperX::gameCCLog(result.data.empty() ? "Long Send Notify2" : "Long Send Notify1");
        NotificationCentre::sharedNotificationCentre()->postNotification(result.name, result.data);
    }
}

void GameNetMsgLong::cleanGameNetMsgLong() {
    _results.take();
    HelperX::gameCCLog("GameNetMsgLong:recvdata memset[0x00]");
}
