#include "game/net/transport/GameSysNotifyPool.h"

#include "game/core/HelperX.h"

void GameSysNotifyPool::addNotifyMsg(std::string_view name, Payload payload) {
    _notifications.add({std::string(name), std::move(payload)});
}

void GameSysNotifyPool::msgSendscheduleUpdate(float) {
    auto* centre = NotificationCentre::sharedNotificationCentre();
    for (const auto& [name, payload] : _notifications.take()) {
        if (name.empty()) continue;
        if (payload.dict().empty() && payload.text().empty()) {
            HelperX::gameCCLog("NotifyDataStr no Data");
            centre->postNotification(name, "0");
        } else if (payload.isText()) {
            centre->postNotification(name, payload);
        } else {
            Dict filled;
            for (const auto& [key, value] : payload.dict())
                if (!key.empty() && !value.empty()) filled.set(key, value);
            if (!filled.empty()) centre->postNotification(name, filled);
        }
    }
}

void GameSysNotifyPool::cleanGameSysNotifyPool() {
    _notifications.take();
    HelperX::gameCCLog("cleanGameSysNotifyPool->removeAllObjects");
}
