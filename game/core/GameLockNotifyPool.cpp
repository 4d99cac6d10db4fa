/*
 * Collects named commands from any thread and posts them to the notification centre when the main
 * thread pumps. Each pump takes the whole queue at once; what is added meanwhile waits for the
 * next one.
 */
#include "game/core/GameLockNotifyPool.h"

#include "engine/service/NotificationCentre.h"
#include "game/core/HelperX.h"

void GameLockNotifyPool::addNotifyMsg(std::string_view name, std::string_view payload) {
    _commands.add({std::string(name), std::string(payload)});
}

void GameLockNotifyPool::msgSendscheduleUpdate(float) {
    // A handler may run the pump itself. If A and B are being posted and A's handler adds C, the
    // inner call returns here and the order stays A, B, C.
    if (_isPosting) return;  // a handler's own commands come after those that are being posted
    _isPosting = true;
    for (const Command& command : _commands.take()) {
        HelperX::gameCCLog("NotifyLockID[%s]", command.name);
        if (command.name.empty())
            HelperX::gameCCLog("NotifyID->length() !> 0");
        else if (command.payload.empty())
            HelperX::gameCCLog("NotifyData->length() !> 0");
        else
            NotificationCentre::sharedNotificationCentre()->postNotification(command.name, command.payload);
    }
    _isPosting = false;
}

void GameLockNotifyPool::cleanGameLockNotifyPool() {
    // Drops what is still queued; commands that a running pump has already taken are posted
    // nonetheless.
    _commands.take();
    HelperX::gameCCLog("cleanGameLockNotifyPool->removeAllObjects");
}
