/*
 * Passes requests to one worker thread and their results back. unlock() queues the present request
 * and opens the gate; the worker wakes in lock(), takes what has gathered, runs one request after
 * another and posts each code together with its request.
 */
#include "game/net/transport/SocketThread.h"

#include <string_view>

#include "game/core/Notifications.h"
#include "game/net/transport/GameNetMsgInfo.h"
#include "game/net/transport/GameShortSocket.h"

// Both are made before this object and so outlive its thread, which must not ask for them by itself.
SocketThread::SocketThread()
    : _socket(GameShortSocket::sharedGameShortSocket()), _results(GameNetMsgInfo::sharedGameNetMsgInfo()) {}

SocketThread::~SocketThread() {
    _socket->giveUp();
    _gate.end();
    // The worker uses members of this object, so it must have ended before they are destroyed.
    if (_worker.joinable()) _worker.join();
}

void SocketThread::threadStart() {
    if (!_worker.joinable()) _worker = std::thread(&SocketThread::work, this);
}

void SocketThread::unlock() {
    std::shared_ptr<ShortRequest> request = _socket->request();
    // _latest keeps a request from being queued twice when unlock() is called again for it.
    if (!request || request == _latest) return;
    _latest = request;
    _requests.add(std::move(request));
    _gate.open();
}

bool SocketThread::lock() { return _gate.pass(); }

void SocketThread::work() {
    while (lock()) {
        for (const std::shared_ptr<ShortRequest>& request : _requests.take()) {
            // Given up while it waited in the queue: no connection is made.
            if (request->givenUp) continue;
            std::string_view code = request->run();
            _results->addSysMsg(code == "0" ? notification::shortSuccess : notification::shortFailure, code,
                                request);
        }
    }
}
