/*
 * Drives a non-blocking TCP socket with a deadline for each step. lookUp() has to come first,
 * because connect() takes its addresses from the look-up kept there; sendAll() and receive() then
 * move bytes and call wait() only when the system can take or give none at present. The mutex
 * covers what the owner shares with interrupt(), which may come from another thread.
 */
#include "game/net/transport/TcpSocket.h"

#include <netdb.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <condition_variable>
#include <cstring>
#include <thread>
#include <utility>
#include <vector>

struct TcpSocket::Address {
    sockaddr_storage data{};
    socklen_t length = 0;
};

// The system's look-up of a name has no limit of its own that we could set, so it runs on a thread of its own
// and may be left behind there.
struct TcpSocket::Lookup {
    std::mutex mutex;
    std::condition_variable ended;
    bool done = false;
    std::vector<Address> addresses;

    bool run(const std::string& host, int port, int flags);
    void end(std::vector<Address> found);
    std::vector<Address> wait(Deadline deadline);
};

bool TcpSocket::Lookup::run(const std::string& host, int port, int flags) {
    addrinfo wanted{}, *first = nullptr;
    wanted.ai_flags = flags;
    wanted.ai_socktype = SOCK_STREAM;
    // A failure does not call end(): the look-up stays open, and lookUp() can try the same text
    // again as a name.
    if (::getaddrinfo(host.c_str(), std::to_string(port).c_str(), &wanted, &first) != 0) return false;
    std::vector<Address> found;
    for (const addrinfo* one = first; one; one = one->ai_next) {
        Address address;
        address.length = one->ai_addrlen;
        std::memcpy(&address.data, one->ai_addr, one->ai_addrlen);
        found.push_back(address);
    }
    ::freeaddrinfo(first);
    end(std::move(found));
    return true;
}

void TcpSocket::Lookup::end(std::vector<Address> found) {
    std::lock_guard lock(mutex);
    // The first to end it wins. After an interruption the list stays empty, even if the name is
    // resolved later.
    if (std::exchange(done, true)) return;
    addresses = std::move(found);
    ended.notify_all();
}

std::vector<TcpSocket::Address> TcpSocket::Lookup::wait(Deadline deadline) {
    std::unique_lock lock(mutex);
    // Returns at once when the look-up has ended, even past the deadline, so connect() gets the
    // list that lookUp() has waited for.
    ended.wait_until(lock, deadline, [this] { return done; });
    return addresses;
}

bool TcpSocket::lookUp(const std::string& host, int port, Deadline deadline) {
    auto lookup = std::make_shared<Lookup>();
    {
        std::lock_guard lock(_mutex);
        // An interruption before this lock is seen here; a later one finds _lookup and ends it.
        if (_interrupted) return false;
        _lookup = lookup;
    }
    // A numeric address is read right here, and only a name needs the thread. That thread holds
    // the look-up and copies of host and port, so it may outlive this socket.
    if (!lookup->run(host, port, AI_NUMERICHOST)) {
        std::thread([lookup, host, port] {
            if (!lookup->run(host, port, 0)) lookup->end({});
        }).detach();
    }
    return !lookup->wait(deadline).empty();
}

TcpSocket::Outcome TcpSocket::connect(Deadline deadline) {
    std::vector<Address> addresses = _lookup->wait(deadline);
    auto left = static_cast<int>(addresses.size());
    Outcome outcome = Outcome::Failed;
    for (const Address& address : addresses) {
        auto now = Clock::now();  // an address that does not answer leaves time for those behind it
        // With 9 seconds left and three addresses the first gets 3. If it fails at once, the
        // second gets 9 / 2 = 4.5.
        outcome = connectTo(address, now + std::max(Clock::duration(0), deadline - now) / left--);
        if (outcome == Outcome::Done) break;
    }
    return outcome;
}

TcpSocket::Outcome TcpSocket::connectTo(const Address& address, Deadline deadline) {
    // Has to stand outside the lock below, as close() takes the same mutex.
    close();
    {
        std::lock_guard lock(_mutex);
        if (_interrupted) return Outcome::Closed;
        _descriptor = ::socket(address.data.ss_family, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
        if (_descriptor < 0) return Outcome::Failed;
        if (::connect(_descriptor, reinterpret_cast<const sockaddr*>(&address.data), address.length) == 0)
            return Outcome::Done;
        if (errno != EINPROGRESS) return Outcome::Closed;
    }
    if (Outcome waited = wait(POLLOUT, deadline); waited != Outcome::Done) return waited;
    // poll() also reports a failed connection as ready; SO_ERROR tells the two apart.
    int error = 0;
    socklen_t size = sizeof error;
    ::getsockopt(_descriptor, SOL_SOCKET, SO_ERROR, &error, &size);
    return error == 0 ? Outcome::Done : Outcome::Closed;
}

TcpSocket::Outcome TcpSocket::sendAll(std::string_view text, Deadline deadline) {
    while (!text.empty()) {
        ssize_t sent = ::send(_descriptor, text.data(), text.size(), MSG_NOSIGNAL);
        if (sent >= 0)
            text.remove_prefix(static_cast<std::size_t>(sent));
        else if (errno == EAGAIN || errno == EWOULDBLOCK) {
            if (Outcome waited = wait(POLLOUT, deadline); waited != Outcome::Done) return waited;
        } else if (errno != EINTR)
            return Outcome::Failed;
    }
    return Outcome::Done;
}

TcpSocket::Outcome TcpSocket::waitForData(Deadline deadline) { return wait(POLLIN, deadline); }

TcpSocket::Outcome TcpSocket::receive(std::string& text, std::size_t size, Deadline deadline) {
    char piece[4096];
    while (text.size() < size) {
        // Asks for no more than is missing, so later bytes stay with the system for the next call.
        ssize_t got = ::recv(_descriptor, piece, std::min(sizeof piece, size - text.size()), 0);
        if (got > 0)
            text.append(piece, static_cast<std::size_t>(got));
        else if (got == 0)
            return Outcome::Closed;
        else if (errno == EAGAIN || errno == EWOULDBLOCK) {
            if (Outcome waited = wait(POLLIN, deadline); waited != Outcome::Done) return waited;
        } else if (errno != EINTR)
            return Outcome::Failed;
    }
    return Outcome::Done;
}

TcpSocket::Outcome TcpSocket::wait(short events, Deadline deadline) {
    using std::chrono::ceil, std::chrono::milliseconds;
    if (_descriptor < 0) return Outcome::Failed;  // the system would wait for nothing
    for (;;) {
        // Rounded up, since 0.4 ms cut to 0 would time out too early. A negative number would make
        // poll() wait without end, hence the 0 below.
        auto left = ceil<milliseconds>(deadline - Clock::now()).count();
        pollfd waiting{_descriptor, events, 0};
        int ready = ::poll(&waiting, 1, static_cast<int>(std::max<long long>(left, 0)));
        if (ready > 0) return Outcome::Done;  // also when it has broken: the next step finds out how
        if (ready == 0) return Outcome::TimedOut;
        if (errno != EINTR) return Outcome::Failed;
    }
}

void TcpSocket::close() {
    std::lock_guard lock(_mutex);
    if (_descriptor >= 0) ::close(_descriptor);
    _descriptor = -1;
}

void TcpSocket::abort() {
    // With a linger time of 0, close() throws away unsent data and resets the connection.
    const linger atOnce{.l_onoff = 1, .l_linger = 0};
    if (_descriptor >= 0) ::setsockopt(_descriptor, SOL_SOCKET, SO_LINGER, &atOnce, sizeof atOnce);
    close();
}

void TcpSocket::interrupt() {
    std::lock_guard lock(_mutex);
    _interrupted = true;
    if (_lookup) _lookup->end({});
    // Wakes the owner's poll() but keeps the number taken. If it were closed here, the system
    // could give the same number to another file while the owner still uses it.
    if (_descriptor >= 0) ::shutdown(_descriptor, SHUT_RDWR);
}
