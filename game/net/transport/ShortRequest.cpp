/*
 * Carries one request from the address look-up to the last byte of its reply. run() fixes a single
 * deadline and goes through connect(), shortSend() and shortRecv() in this order; each has the
 * time that the steps before it have left, and the first failure decides the code. The reply
 * gathers in _reply, the head first and then as much body as the head announces. giveUp() may come
 * from another thread meanwhile.
 */
#include "game/net/transport/ShortRequest.h"

#include <cerrno>
#include <cstdio>
#include <cstring>
#include <utility>

#include "game/core/HelperX.h"
#include "game/core/NetMsgHead.h"

using Outcome = TcpSocket::Outcome;

ShortRequest::ShortRequest(int number, std::string host, int port, std::string message,
                           RequestArguments arguments, std::chrono::milliseconds limit)
    : NetSource(number),
      host(std::move(host)),
      port(port),
      message(std::move(message)),
      arguments(std::move(arguments)),
      _limit(limit) {}

const char* ShortRequest::run() {
    _deadline = TcpSocket::Clock::now() + _limit;
    // The chain stops at the first step that fails. _reply[0] is looked at only after shortRecv()
    // has succeeded.
    const char* code = connect() != 0      ? NetFailure::connectFailed
                       : shortSend() != 0  ? NetFailure::sendFailed
                       : shortRecv() < 0   ? NetFailure::receiveFailed
                       : _reply[0] == '\0' ? NetFailure::nothing
                                           : "0";
    // The phone would go on sending a request that the game has given up.
    std::string_view(code) == "0" ? _socket.close() : _socket.abort();
    return code;
}

int ShortRequest::connect() {
    if (!_socket.lookUp(host, port, _deadline)) return -1;
    Outcome outcome = _socket.connect(_deadline);
    if (outcome == Outcome::Done) return 0;
    std::puts(outcome == Outcome::Failed ? "failed to create short socket"
                                         : "failed to connect short socket");
    return -1;
}

int ShortRequest::shortSend() {
    HelperX::gameCCLog("send Socket to server: [%s]", message.substr(0, NetMsgHead::size));
    if (_socket.sendAll(message, _deadline) == Outcome::Done) return 0;
    std::printf("send Socket error: %s(errno: %d)\n", std::strerror(errno), errno);
    return -1;
}

int ShortRequest::shortRecv() {
    Outcome head = _socket.receive(_reply, NetMsgHead::size, _deadline);
    if (head != Outcome::Done)
        return receiveFailed(head == Outcome::TimedOut ? "recv byteHead Time Out" : "byteHead <= 0");
    int bodyLength = NetMsgHead(_reply).bodyLength;
    if (bodyLength <= 0) return static_cast<int>(_reply.size());
    // The size counts from the start of _reply, which already holds the head: for a body of 100
    // bytes this call appends just those 100.
    Outcome body = _socket.receive(_reply, NetMsgHead::size + bodyLength, _deadline);
    if (body != Outcome::Done)
        return receiveFailed(body == Outcome::TimedOut ? "recv body Time Out" : "recv body2 too short");
    if (_reply[NetMsgHead::size] == '\0') return receiveFailed("strlen(recvdata) <= 0");
    return static_cast<int>(_reply.size());
}

int ShortRequest::receiveFailed(const char* reason) {
    HelperX::gameCCLog("%s", reason);
    return -1;
}

void ShortRequest::giveUp() {
    // Set before the interruption, so that the failure it causes is already marked as given up.
    givenUp = true;
    _socket.interrupt();
}
