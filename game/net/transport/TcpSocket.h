#pragma once

#include <chrono>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>

// A TCP connection of one thread. Every wait ends at its deadline, or at once when another thread interrupts
// it; only the owner closes.
class TcpSocket {
public:
    using Clock = std::chrono::steady_clock;
    using Deadline = Clock::time_point;
    enum class Outcome { Done, TimedOut, Closed, Failed };

    TcpSocket() = default;
    TcpSocket(const TcpSocket&) = delete;
    TcpSocket& operator=(const TcpSocket&) = delete;
    ~TcpSocket() { close(); }

    // The addresses of a number or a name; false when there is none.
    bool lookUp(const std::string& host, int port, Deadline deadline);
    // Tries them in turn. Failed when the system gives no socket.
    Outcome connect(Deadline deadline);
    Outcome sendAll(std::string_view text, Deadline deadline);
    // Until something can be read, or the other side has closed.
    Outcome waitForData(Deadline deadline);
    // Appends until the text has this size, however the network cuts it.
    Outcome receive(std::string& text, std::size_t size, Deadline deadline);
    void close();
    // What the other side has not received yet never reaches it.
    void abort();

    // Any thread: ends the present wait and all that follow.
    void interrupt();

private:
    struct Lookup;
    struct Address;

    Outcome connectTo(const Address& address, Deadline deadline);
    Outcome wait(short events, Deadline deadline);

    std::mutex _mutex;  // guards what interrupt() touches
    int _descriptor = -1;
    bool _interrupted = false;
    std::shared_ptr<Lookup> _lookup;
};
