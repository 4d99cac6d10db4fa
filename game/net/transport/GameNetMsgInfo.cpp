#include "game/net/transport/GameNetMsgInfo.h"

#include "engine/service/NotificationCentre.h"
#include "game/core/HelperX.h"

void GameNetMsgInfo::addSysMsg(std::string_view name, std::string_view data,
                               std::shared_ptr<const NetSource> source) {
    // The data may be what a player has typed: only its length is logged.
    HelperX::gameCCLog("add short msg pool msgID[%s]data[%d]", name, data.size());
    _results.add({std::string(name), std::string(data), std::move(source)});
}

void GameNetMsgInfo::msgSendscheduleUpdate(float) {
    for (const NetMsg& result : _results.take())
        if (result.wanted())
            NotificationCentre::sharedNotificationCentre()->postNotification(result.name, result.data);
}

void GameNetMsgInfo::cleanGameNetMsgInfo() {
    _results.take();
    HelperX::gameCCLog("GameNetMsgInfo:recvdata memset[0x00]");
}
