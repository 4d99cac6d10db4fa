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
    // Whoever keeps the server waiting for longer has to go.
    struct Patience {
        Pause hearing = std::chrono::seconds(30);  // the first whole message
        Pause telling = std::chrono::seconds(10);  // while the other side takes nothing
    };

    // Port 0 takes any free one.
    explicit MessageServer(Handler handler, int port, Ended ended, Patience patience);
    explicit MessageServer(
        Handler handler, int port = 0, Ended ended = [](int) {})
        : MessageServer(std::move(handler), port, std::move(ended), Patience()) {}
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
        // Who is to be closed is heard no more, who reads too slowly not before he has read.
        bool isHeard() const { return !isEnding && !isBlocked; }

        int descriptor = -1;
        std::string received;
        std::size_t message = 0;  // the length of the whole one that this begins with
        std::deque<Step> steps;
        Clock::time_point due;  // of the first step
        bool isEnding = false;
        bool isBlocked = false;  // the other side reads too slowly
        bool hasSpoken = false;
        Clock::time_point patience;  // ends then, while he has not spoken or reads nothing
    };

    void ask(Step step);
    void run();
    int untilNextStep() const;
    void takeOrders();
    void accept();
    void closeLongestSilent();
    bool receive(Connection& connection);
    void hear(int number, Connection& connection);
    bool proceed(Connection& connection);

    const Handler _handler;
    const Ended _tellEnd;
    const Patience _patience;
    int _listener = -1;
    int _port = 0;
    int _wake = -1;
    PumpQueue<Step> _orders;
    std::map<int, Connection> _connections;  // in the order in which they came
    int _lastNumber = 0;
    std::atomic<bool> _ended{false};
    std::thread _thread;
};
