#pragma once

#include <memory>
#include <thread>

#include "engine/base/Object.h"
#include "engine/base/PumpQueue.h"
#include "engine/base/Shared.h"
#include "game/net/transport/Gate.h"
#include "game/net/transport/ShortRequest.h"

class GameNetMsgInfo;
class GameShortSocket;

// The worker of the short connections: one thread for as long as the game runs, one request at a time.
class SocketThread : public Object {
public:
    static SocketThread* sharedSocketThread() { return shared<SocketThread>(); }
    SocketThread();
    ~SocketThread() override;

    void threadStart();  // the first time only
    void unlock();       // lets the worker do the present request of GameShortSocket, once
    bool lock();         // the worker's wait for its next request; false when the game ends
    void stop() {}       // the worker waits for the next request anyway

private:
    void work();

    GameShortSocket* const _socket;
    GameNetMsgInfo* const _results;
    Gate _gate;
    PumpQueue<std::shared_ptr<ShortRequest>> _requests;
    std::shared_ptr<ShortRequest> _latest;
    std::thread _worker;
};
