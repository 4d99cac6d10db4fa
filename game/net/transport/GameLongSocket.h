#pragma once

#include <atomic>
#include <chrono>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>

#include "engine/base/Object.h"
#include "engine/base/Shared.h"

class GameNetMsgLong;
struct LongConnection;

// The long connection, which carries chat and the server's pushes. Connections are numbered; a new one takes
// the place of the former, from which nothing more is heard. The main thread is told when a connection
// stands, of every message, whole, and once for each connection that ends (game/core/Notifications.h).
//
// To connect:       setsenddata(first message), then LongSocketThread's LongthreadStart()
// To send:          setsenddata(message), then its unlocksend()
class GameLongSocket : public Object {
public:
    struct Limits {
        std::chrono::milliseconds connect{10'000};
        std::chrono::milliseconds send{5'000};
        std::chrono::milliseconds slice{5'000};  // between two looks at the silence
        std::chrono::milliseconds silence{50'000};
        std::chrono::milliseconds part{5'000};  // for a head, for the beginning of a body, and for its rest
    };

    static GameLongSocket* sharedGameLongSocket() { return shared<GameLongSocket>(); }
    GameLongSocket();
    ~GameLongSocket() override;
    virtual void init();

    // --- Main thread. Address and limits count for the next connection.
    void setIP(std::string_view host);
    void setport(int port);
    void settimeout(int sendSeconds, int unused);
    void setsenddata(std::string_view message);
    int socket() const;  // the number of the connection, 0 when there is none
    void close();        // reported like any other end of a connection
    void longStop();     // closes and forgets the address
    Limits limits;

    // --- Any thread.
    // While it is on, a connection that has been silent for too long counts as failed.
    void setAutoConnect(bool on) { _autoConnect = on; }
    // The present wait gives up at its next look, as if nothing had come for long.
    void clearLastActivity();

    // --- For LongSocketThread.
    void open();      // main thread: a new connection, still to be made, with the message as its first
    void handOver();  // main thread: the message goes out with the next longSend()
    void giveUp();    // main thread: nothing more is heard of the present connection
    int connect();    // 0, -1
    int longSend();   // everything handed over: 0 sent, 4 timed out, -5 failed
    int longRecv();   // one message: 0 received, 3 failed, 4 silence

private:
    using Connection = std::shared_ptr<LongConnection>;
    Connection current() const;
    int fail(const Connection& connection, const char* code, int result);
    int receiveMessage(LongConnection& connection, std::string& message);  // 0, 3 or 4
    void noteActivity();
    bool silentFor(std::chrono::milliseconds limit) const;

    GameNetMsgLong* const _results;
    std::string _host;
    int _port = 0;
    std::string _message;
    int _lastNumber = 0;
    std::atomic<bool> _autoConnect{true};
    std::atomic<std::chrono::steady_clock::time_point> _lastActivity;
    mutable std::mutex _mutex;  // guards _connection
    Connection _connection;
};
