#pragma once

#include <thread>

#include "engine/base/Object.h"
#include "engine/base/Shared.h"
#include "game/net/transport/Gate.h"

class GameLongSocket;

// The threads of the long connection: one that sends and one that receives for as long as the game runs, and
// one for each connection that is being made.
class LongSocketThread : public Object {
public:
    static LongSocketThread* sharedLongSocketThread() { return shared<LongSocketThread>(); }
    LongSocketThread();
    ~LongSocketThread() override;

    void LongthreadSend();  // start the two lasting threads, the first time only
    void LongthreadRecv();
    void LongthreadStart();  // a new connection, every time
    void longStop();         // closes the connection when there is one

    void unlocksend();  // sends the message of GameLongSocket, once
    bool locksend();
    void unlockrecv();
    bool lockrecv();

private:
    GameLongSocket* const _socket;
    Gate _sendGate, _recvGate;
    std::thread _sender, _receiver, _connector;
};
