#pragma once

#include <memory>
#include <mutex>

#include "localserver/Realm.h"
#include "localserver/Talk.h"
#include "localserver/transport/MessageServer.h"

// What goes wrong on purpose: with every so many short replies, 0 never.
struct Faults {
    int cut = 0;                   // only the first half arrives
    int garble = 0;                // some bytes of the body are others
    MessageServer::Pause delay{};  // of every reply
};

// List service and game server on one port: short requests, and the long connections of chat and pushes.
class GameServer {
public:
    struct Options {
        std::string folder;  // of the players
        int port = 0;        // 0 takes any free one
        int speed = 1;       // jobs and voyages take this part of their time
        int days = 0;        // that pass at once
        Faults faults;
    };

    explicit GameServer(const Options& options);
    int port() const { return _sockets->port(); }
    // What is due happens, whether somebody asks or not. To be called every second.
    void passTime();

private:
    void receive(int connection, const std::string& message);
    std::string answer(const std::string& message);
    void reply(int connection, std::string text);
    void pushNews();

    const Faults _faults;
    int _replies = 0;
    std::mutex _mutex;  // guards everything: one request at a time
    Realm _realm;
    Talk _talk;
    std::unique_ptr<MessageServer> _sockets;
};
