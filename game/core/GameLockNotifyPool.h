#pragma once

#include <string>
#include <string_view>

#include "engine/base/Object.h"
#include "engine/base/PumpQueue.h"
#include "engine/base/Shared.h"

// Commands for the wait lock of the screens, posted in their order by a pump of the main thread. Who must not
// wait for it runs it.
class GameLockNotifyPool : public Object {
public:
    static GameLockNotifyPool* sharedGameLockNotifyPool() { return shared<GameLockNotifyPool>(); }

    // Any thread. The payload reaches the observers as a text; a command without one is dropped.
    void addNotifyMsg(std::string_view name, std::string_view payload);
    void msgSendscheduleUpdate(float);
    void cleanGameLockNotifyPool();

private:
    struct Command {
        std::string name;
        std::string payload;
    };
    PumpQueue<Command> _commands;
    bool _isPosting = false;
};
