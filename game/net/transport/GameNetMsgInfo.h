#pragma once

#include <string_view>

#include "engine/base/Object.h"
#include "engine/base/PumpQueue.h"
#include "engine/base/Shared.h"
#include "game/net/transport/NetMsg.h"

// Results of short requests, and texts typed into the phone's own input, on their way to the main thread.
class GameNetMsgInfo : public Object {
public:
    static GameNetMsgInfo* sharedGameNetMsgInfo() { return shared<GameNetMsgInfo>(); }

    // Any thread.
    void addSysMsg(std::string_view name, std::string_view data,
                   std::shared_ptr<const NetSource> source = nullptr);
    void msgSendscheduleUpdate(float);
    void cleanGameNetMsgInfo();

private:
    PumpQueue<NetMsg> _results;
};
