#pragma once

#include <string_view>

#include "engine/base/Object.h"
#include "engine/base/PumpQueue.h"
#include "engine/base/Shared.h"
#include "game/net/transport/NetMsg.h"

// Messages and failures of the long connection on their way to the main thread.
class GameNetMsgLong : public Object {
public:
    static GameNetMsgLong* sharedGameNetMsgLong() { return shared<GameNetMsgLong>(); }

    // Any thread.
    void addSysMsg(std::string_view name, std::string_view data,
                   std::shared_ptr<const NetSource> source = nullptr);
    void msgSendscheduleUpdate(float);
    void cleanGameNetMsgLong();

private:
    PumpQueue<NetMsg> _results;
};
