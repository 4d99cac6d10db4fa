#include "game/net/transport/LongSocketThread.h"

#include "game/core/HelperX.h"
#include "game/net/transport/GameLongSocket.h"

// Made before this object and so outlives its threads, which must not ask for it by themselves.
LongSocketThread::LongSocketThread() : _socket(GameLongSocket::sharedGameLongSocket()) {}

LongSocketThread::~LongSocketThread() {
    _socket->giveUp();
    _sendGate.end();
    _recvGate.end();
    for (std::thread* thread : {&_sender, &_receiver, &_connector})
        if (thread->joinable()) thread->join();
}

void LongSocketThread::LongthreadSend() {
    if (_sender.joinable()) return;
    _sender = std::thread([this] {
        while (locksend()) _socket->longSend();
    });
    HelperX::gameCCLog("pthread_create netLong ok!");
}

void LongSocketThread::LongthreadRecv() {
    if (_receiver.joinable()) return;
    _receiver = std::thread([this] {
        while (lockrecv())
            if (_socket->longRecv() == 0) unlockrecv();
    });
    HelperX::gameCCLog("pthread_create netLong ok!");
}

void LongSocketThread::LongthreadStart() {
    _socket->giveUp();
    if (_connector.joinable()) _connector.join();  // its waits have just ended
    _socket->open();
    _connector = std::thread([this] {
        if (_socket->connect() != 0) return;
        unlockrecv();
        _socket->longSend();
    });
}

void LongSocketThread::longStop() { _socket->close(); }

void LongSocketThread::unlocksend() {
    _socket->handOver();
    _sendGate.open();
}

bool LongSocketThread::locksend() { return _sendGate.pass(); }
void LongSocketThread::unlockrecv() { _recvGate.open(); }
bool LongSocketThread::lockrecv() { return _recvGate.pass(); }
