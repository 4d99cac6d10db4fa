#pragma once

#include <string>
#include <string_view>
#include <utility>

#include "engine/base/Object.h"
#include "engine/base/PumpQueue.h"
#include "engine/base/Shared.h"
#include "engine/service/NotificationCentre.h"

// Notifications for the screens that go out with the next run of the main thread's pump.
class GameSysNotifyPool : public Object {
public:
    static GameSysNotifyPool* sharedGameSysNotifyPool() { return shared<GameSysNotifyPool>(); }

    // Any thread. The payload is a text or a dictionary, or nothing. It arrives as it was given, but for:
    //  - nothing, an empty text or an empty dictionary arrives as the text "0";
    //  - pairs with an empty key or value are left out; a dictionary that loses all its pairs is not posted.
    void addNotifyMsg(std::string_view name, Payload payload);
    void msgSendscheduleUpdate(float);
    void cleanGameSysNotifyPool();

private:
    struct Notification {
        std::string name;
        Payload payload;
    };
    PumpQueue<Notification> _notifications;
};

inline void queueNotification(std::string_view name, Payload payload) {
    GameSysNotifyPool::sharedGameSysNotifyPool()->addNotifyMsg(name, std::move(payload));
}
