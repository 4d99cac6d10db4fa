#include "localserver/transport/MessageServer.h"

#include <arpa/inet.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/resource.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <cstdlib>
#include <vector>

#include "game/core/GameQenHelper.h"
#include "game/core/NetMsgHead.h"

namespace {

// The server list, the pay list and everything on long connections.
bool isUnsigned(std::string_view id) { return id == "01" || id == "02" || id.starts_with('9'); }

// The length of the message that the text begins with, 0 as long as something is missing.
std::size_t wholeMessage(std::string_view text) {
    if (text.size() < NetMsgHead::size) return 0;
    NetMsgHead head(text);
    std::size_t length = NetMsgHead::size + std::max(0, head.bodyLength);
    if (text.size() < length) return 0;
    if (!isUnsigned(head.id)) {
        std::string_view body = text.substr(NetMsgHead::size, length - NetMsgHead::size);
        length += GameQenHelper::signature(head.dateTime, body).size();
    }
    return text.size() < length ? 0 : length;
}

// The other half of the files that a process may open is for the players' own, which are to be saved.
std::size_t mostConnections() {
    constexpr rlim_t kEnough = 1000;
    rlimit files{};
    ::getrlimit(RLIMIT_NOFILE, &files);
    return std::min(kEnough, files.rlim_cur / 2);
}

[[noreturn]] void giveUp(const char* what) {
    std::perror(what);
    std::exit(1);
}

}  // namespace

MessageServer::MessageServer(Handler handler, int port, Ended ended, Patience patience)
    : _handler(std::move(handler)), _tellEnd(std::move(ended)), _patience(patience) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(static_cast<std::uint16_t>(port));
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    const int yes = 1;
    _wake = ::eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC);
    _listener = ::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    ::setsockopt(_listener, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    auto* general = reinterpret_cast<sockaddr*>(&address);
    if (::bind(_listener, general, size) != 0 || ::listen(_listener, SOMAXCONN) != 0)
        giveUp(("port " + std::to_string(port)).c_str());
    ::getsockname(_listener, general, &size);
    _port = ntohs(address.sin_port);
    _thread = std::thread(&MessageServer::run, this);
}

MessageServer::~MessageServer() {
    _ended = true;
    ::eventfd_write(_wake, 1);
    _thread.join();
    for (auto& [number, connection] : _connections) ::close(connection.descriptor);
    ::close(_listener);
    ::close(_wake);
}

void MessageServer::send(int connection, std::string text, Pause pause) {
    ask({connection, std::move(text), pause, Ending::None});
}
void MessageServer::close(int connection, Pause pause) { ask({connection, {}, pause, Ending::Close}); }
void MessageServer::reset(int connection, Pause pause) { ask({connection, {}, pause, Ending::Reset}); }

void MessageServer::ask(Step step) {
    _orders.add(std::move(step));
    ::eventfd_write(_wake, 1);
}

void MessageServer::run() {
    std::vector<pollfd> watched;
    std::vector<int> numbers;
    while (!_ended) {
        watched = {{_wake, POLLIN, 0}, {_listener, POLLIN, 0}};
        numbers.clear();
        for (const auto& [number, connection] : _connections) {
            const bool hasRoom = connection.isHeard() && connection.message == 0;
            const int events = (hasRoom ? POLLIN : 0) | (connection.isBlocked ? POLLOUT : 0);
            watched.push_back({connection.descriptor, static_cast<short>(events), 0});
            numbers.push_back(number);
        }
        if (::poll(watched.data(), watched.size(), untilNextStep()) < 0 && errno != EINTR) giveUp("poll");

        eventfd_t woken;
        ::eventfd_read(_wake, &woken);
        for (std::size_t i = 0; i < numbers.size(); ++i) {
            Connection& connection = _connections[numbers[i]];
            if (!(watched[i + 2].revents & ~POLLOUT) || receive(connection)) {
                hear(numbers[i], connection);
                continue;
            }
            _connections.erase(numbers[i]);
            _tellEnd(numbers[i]);
        }
        if (watched[1].revents) accept();
        takeOrders();
        for (auto next = _connections.begin(); next != _connections.end();) {
            const auto [number, hasEnded] = std::pair(next->first, !proceed(next->second));
            next = hasEnded ? _connections.erase(next) : std::next(next);
            if (hasEnded) _tellEnd(number);
        }
    }
}

int MessageServer::untilNextStep() const {
    auto next = Clock::time_point::max();
    for (const auto& [number, connection] : _connections) {
        if (connection.isHeard() && connection.message > 0) return 0;
        if (!connection.steps.empty() && !connection.isBlocked) next = std::min(next, connection.due);
        if (!connection.hasSpoken || connection.isBlocked) next = std::min(next, connection.patience);
    }
    if (next == Clock::time_point::max()) return -1;
    auto left = std::chrono::ceil<Pause>(next - Clock::now()).count();
    return static_cast<int>(std::max<long long>(left, 0));
}

void MessageServer::takeOrders() {
    for (Step& step : _orders.take()) {
        auto found = _connections.find(step.connection);
        if (found == _connections.end()) continue;
        Connection& connection = found->second;
        if (connection.steps.empty()) connection.due = Clock::now() + step.pause;
        connection.isEnding |= step.ending != Ending::None;
        connection.steps.push_back(std::move(step));
    }
}

// One, then it is the others' turn: whoever speaks soon is heard before his place goes to somebody else.
void MessageServer::accept() {
    const int atOnce = 1;  // pieces leave as they are, not gathered by the system
    int descriptor = ::accept4(_listener, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC);
    if (descriptor < 0) return;
    ::setsockopt(descriptor, IPPROTO_TCP, TCP_NODELAY, &atOnce, sizeof atOnce);
    Connection& connection = _connections[++_lastNumber];
    connection.descriptor = descriptor;
    connection.patience = Clock::now() + _patience.hearing;
    if (_connections.size() > mostConnections()) closeLongestSilent();
}

// Where all others have spoken, the oldest goes: whoever has just come wants an answer.
void MessageServer::closeLongestSilent() {
    auto silent = std::find_if(_connections.begin(), _connections.end(),
                               [](const auto& each) { return !each.second.hasSpoken; });
    if (std::next(silent) == _connections.end()) silent = _connections.begin();
    const int number = silent->first;
    ::close(silent->second.descriptor);
    _connections.erase(silent);
    _tellEnd(number);
}

// False once the other side has gone.
bool MessageServer::receive(Connection& connection) {
    char piece[16384];
    ssize_t got = ::recv(connection.descriptor, piece, sizeof piece, 0);
    if (got < 0 && (errno == EAGAIN || errno == EINTR)) return true;
    if (got <= 0) {
        ::close(connection.descriptor);
        return false;
    }
    connection.received.append(piece, static_cast<std::size_t>(got));
    connection.message = wholeMessage(connection.received);
    return true;
}

// One message, then it is the others' turn.
void MessageServer::hear(int number, Connection& connection) {
    if (!connection.isHeard() || connection.message == 0) return;
    connection.hasSpoken = true;
    _handler(number, connection.received.substr(0, connection.message));
    connection.received.erase(0, connection.message);
    connection.message = wholeMessage(connection.received);
}

// Does every step that is due; false once the connection has ended.
bool MessageServer::proceed(Connection& connection) {
    if ((!connection.hasSpoken || connection.isBlocked) && connection.patience <= Clock::now()) {
        ::close(connection.descriptor);
        return false;
    }
    while (!connection.steps.empty() && connection.due <= Clock::now()) {
        Step& step = connection.steps.front();
        ssize_t sent = ::send(connection.descriptor, step.text.data(), step.text.size(), MSG_NOSIGNAL);
        step.text.erase(0, static_cast<std::size_t>(std::max<ssize_t>(sent, 0)));
        if (!connection.isBlocked || sent > 0) connection.patience = Clock::now() + _patience.telling;
        connection.isBlocked = sent >= 0 ? !step.text.empty() : errno == EAGAIN;
        if (connection.isBlocked) return true;
        if (step.ending != Ending::None || sent < 0) {
            const linger atOnce{1, 0};
            if (step.ending == Ending::Reset)
                ::setsockopt(connection.descriptor, SOL_SOCKET, SO_LINGER, &atOnce, sizeof atOnce);
            ::close(connection.descriptor);
            return false;
        }
        connection.steps.pop_front();
        if (!connection.steps.empty()) connection.due = Clock::now() + connection.steps.front().pause;
    }
    return true;
}
