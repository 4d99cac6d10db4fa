#pragma once

#include <chrono>
#include <memory>
#include <string>
#include <string_view>

#include "engine/base/Shared.h"
#include "game/net/transport/ShortRequest.h"

// The short connections, seen from the main thread: where they lead, and the one request in flight.
//
//     socket->setsenddata(message, arguments);  // a new request
//     SocketThread::threadStart();
//     SocketThread::unlock();                   // the worker takes it
//
// When the result is posted, request() holds the reply and what was kept for it.
class GameShortSocket {
public:
    static GameShortSocket* sharedGameShortSocket() { return shared<GameShortSocket>(); }

    // The next requests go to the game server, or to the service that lists the servers: whichever was named
    // last.
    void setIP(std::string_view host);
    void setport(int port);
    void setIPGetServer(std::string_view host);
    void setportGetServer(int port);

    // A request that is still in flight is given up.
    void setsenddata(std::string_view message, const RequestArguments& arguments = {});
    std::shared_ptr<ShortRequest> request() const { return _request; }
    void giveUp();

    // For a whole request, from its connecting to the last byte of the reply.
    std::chrono::milliseconds limit{10'000};

private:
    struct Target {
        std::string host;
        int port = 0;
    };
    Target _gameServer, _listService;
    bool _toListService = false;
    int _lastNumber = 0;
    std::shared_ptr<ShortRequest> _request;
};
