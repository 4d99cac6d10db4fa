#pragma once

#include <atomic>
#include <chrono>
#include <deque>
#include <functional>
#include <map>
#include <string>
#include <thread>

#include "engine/base/PumpQueue.h"

// The server's side of short and long connections, on one thread of its own. It gathers whole messages and
// sends what it is told: an answer whole and at once, or as badly as a phone's network delivers it, since
// every piece can have its pause, and the end may come anywhere.
class MessageServer {
public:
    using Pause = std::chrono::milliseconds;
    // Called on the server's thread with the number of the connection, which is never used again, and the
    // message from its head to its signature.
    using Handler = std::function<void(int connection, const std::string& message)>;
    // The same for a connection that has ended, from whichever side.
    using Ended = std::function<void(int connection)>;

    // Port 0 takes any free one. Whoever has sent no whole message after the patience has to go.
    explicit MessageServer(
        Handler handler, int port = 0, Ended ended = [](int) {}, Pause patience = std::chrono::seconds(30));
    ~MessageServer();
    int port() const { return _port; }

    // Any thread. Each step of a connection follows on the one before, after its pause; a connection that has
    // gone ignores them.
    void send(int connection, std::string text, Pause pause = {});
    void close(int connection, Pause pause = {});
    void reset(int connection, Pause pause = {});  // as if the network had broken

private:
    using Clock = std::chrono::steady_clock;
    enum class Ending { None, Close, Reset };
    struct Step {
        int connection;
        std::string text;
        Pause pause;
        Ending ending;
    };
    struct Connection {
        int descriptor = -1;
        std::string received;
        std::deque<Step> steps;
        Clock::time_point due;  // of the first step
        bool blocked = false;   // the other side reads too slowly
        bool hasSpoken = false;
        Clock::time_point patience;  // ends then
    };

    void ask(Step step);
    void run();
    int untilNextStep() const;
    void takeOrders();
    void accept();
    bool receive(int number, Connection& connection);
    bool proceed(Connection& connection);

    const Handler _handler;
    const Ended _tellEnd;
    const Pause _patience;
    int _listener = -1;
    int _port = 0;
    int _wake = -1;
    PumpQueue<Step> _orders;
    std::map<int, Connection> _connections;
    int _lastNumber = 0;
    std::atomic<bool> _ended{false};
    std::thread _thread;
};
