#include "game/net/transport/GameLongSocket.h"

#include <cerrno>
#include <cstring>
#include <utility>

#include "engine/base/PumpQueue.h"
#include "game/core/HelperX.h"
#include "game/core/NetMsgHead.h"
#include "game/core/Notifications.h"
#include "game/net/transport/GameNetMsgLong.h"
#include "game/net/transport/TcpSocket.h"

using Outcome = TcpSocket::Outcome;
using Clock = std::chrono::steady_clock;

struct LongConnection : NetSource {
    LongConnection(int number, std::string host, int port, const GameLongSocket::Limits& limits)
        : NetSource(number), host(std::move(host)), port(port), limits(limits) {}

    const std::string host;
    const int port;
    const GameLongSocket::Limits limits;
    TcpSocket socket;
    std::atomic<bool> connected{false};
    std::atomic<bool> ended{false};

    std::mutex sending;  // one message after the other; whoever holds it may use the socket for sending
    PumpQueue<std::string> messages;
};

// Made before this object, so that it outlives the threads.
GameLongSocket::GameLongSocket() : _results(GameNetMsgLong::sharedGameNetMsgLong()) {}

GameLongSocket::~GameLongSocket() = default;

void GameLongSocket::init() {
    _host.clear();
    _message.clear();
    noteActivity();
}

void GameLongSocket::setIP(std::string_view host) { _host = host; }
void GameLongSocket::setport(int port) { _port = port; }
void GameLongSocket::settimeout(int sendSeconds, int) { limits.send = std::chrono::seconds(sendSeconds); }
void GameLongSocket::setsenddata(std::string_view message) { _message = message; }

int GameLongSocket::socket() const {
    Connection connection = current();
    return connection && !connection->ended ? connection->number : 0;
}

void GameLongSocket::close() {
    if (Connection connection = current()) fail(connection, NetFailure::receiveFailed, 0);
}

void GameLongSocket::longStop() {
    close();
    init();
    HelperX::gameCCLog("long socket stop ok");
}

void GameLongSocket::clearLastActivity() { _lastActivity = Clock::time_point::min(); }
void GameLongSocket::noteActivity() { _lastActivity = Clock::now(); }

bool GameLongSocket::silentFor(std::chrono::milliseconds limit) const {
    return _lastActivity.load() <= Clock::now() - limit;
}

void GameLongSocket::open() {
    auto connection = std::make_shared<LongConnection>(++_lastNumber, _host, _port, limits);
    connection->messages.add(std::exchange(_message, {}));
    std::lock_guard lock(_mutex);
    _connection = std::move(connection);
}

void GameLongSocket::handOver() {
    if (socket() == 0)
        _results->addSysMsg(notification::longFailure, NetFailure::sendFailed);
    else
        current()->messages.add(std::exchange(_message, {}));
}

void GameLongSocket::giveUp() {
    Connection connection = current();
    if (!connection) return;
    connection->givenUp = connection->ended = true;
    connection->socket.interrupt();
}

GameLongSocket::Connection GameLongSocket::current() const {
    std::lock_guard lock(_mutex);
    return _connection;
}

// The first to find out reports it; the others find the connection ended.
int GameLongSocket::fail(const Connection& connection, const char* code, int result) {
    if (!connection->ended.exchange(true)) _results->addSysMsg(notification::longFailure, code, connection);
    connection->socket.interrupt();
    return result;
}

int GameLongSocket::connect() {
    Connection connection = current();
    TcpSocket& socket = connection->socket;
    auto deadline = Clock::now() + connection->limits.connect;
    if (!socket.lookUp(connection->host, connection->port, deadline))
        return fail(connection, NetFailure::connectFailed, -1);
    Outcome outcome = socket.connect(deadline);
    if (outcome != Outcome::Done) {
        HelperX::gameCCLog(outcome == Outcome::Failed ? "failed to create long socket\n"
                                                      : "failed to connect long socket\n");
        socket.close();
        return fail(connection, NetFailure::connectFailed, -1);
    }
    _results->addSysMsg(notification::longConnected, "0", connection);
    connection->connected = true;
    return 0;
}

int GameLongSocket::longSend() {
    Connection connection = current();
    if (!connection || !connection->connected || connection->ended) return -5;
    std::lock_guard lock(connection->sending);
    for (const std::string& message : connection->messages.take()) {
        Outcome outcome = connection->socket.sendAll(message, Clock::now() + connection->limits.send);
        if (outcome == Outcome::TimedOut) return fail(connection, NetFailure::nothing, 4);
        if (outcome != Outcome::Done) {
            HelperX::gameCCLog("send Socket error: %s(errno: %d)\n", std::strerror(errno), errno);
            return fail(connection, NetFailure::sendFailed, -5);
        }
        HelperX::gameCCLog("LongSendString[%s]", message.substr(0, NetMsgHead::size));
    }
    return 0;
}

int GameLongSocket::longRecv() {
    Connection connection = current();
    if (!connection || !connection->connected) return 3;
    std::string message;
    int result = receiveMessage(*connection, message);
    noteActivity();
    if (result == 0 && !connection->ended) {
        _results->addSysMsg(notification::longMessage, message, connection);
        return 0;
    }
    fail(connection, result == 4 ? NetFailure::nothing : NetFailure::receiveFailed, result);
    std::lock_guard lock(connection->sending);
    connection->socket.close();
    return result == 0 ? 3 : result;
}

int GameLongSocket::receiveMessage(LongConnection& connection, std::string& message) {
    const Limits& limits = connection.limits;
    TcpSocket& socket = connection.socket;
    auto gather = [&](std::size_t size) {
        return socket.receive(message, size, Clock::now() + limits.part) == Outcome::Done;
    };

    noteActivity();
    Outcome waited;
    while ((waited = socket.waitForData(Clock::now() + limits.slice)) == Outcome::TimedOut)
        if (_autoConnect && silentFor(limits.silence)) return 4;
    if (waited != Outcome::Done || !gather(NetMsgHead::size)) return 3;

    int bodyLength = NetMsgHead(message).bodyLength;
    if (bodyLength <= 0) return 0;
    if (socket.waitForData(Clock::now() + limits.part) != Outcome::Done) return 3;
    if (!gather(NetMsgHead::size + bodyLength) || message[NetMsgHead::size] == '\0') return 3;
    return 0;
}
