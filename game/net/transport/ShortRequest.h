#pragma once

#include <chrono>
#include <string>

#include "game/net/transport/NetMsg.h"
#include "game/net/transport/RequestArguments.h"
#include "game/net/transport/TcpSocket.h"

// One request on a connection of its own: connect, send the message, read one reply, close. The worker sends
// it once and only once.
class ShortRequest : public NetSource {
public:
    ShortRequest(int number, std::string host, int port, std::string message, RequestArguments arguments,
                 std::chrono::milliseconds limit);

    const std::string host;
    const int port;
    const std::string message;
    const RequestArguments arguments;
    const std::string& reply() const { return _reply; }  // head and body, once the result has been posted

    // The worker's three steps, all within one limit, and their sum: "0" or the code of the failure.
    const char* run();
    int connect();    // 0, -1 when it failed
    int shortSend();  // 0, -1
    int shortRecv();  // the length of the reply, -1

    // Any thread: ends the work at once; its result reaches nobody.
    void giveUp();

private:
    int receiveFailed(const char* reason);

    const std::chrono::milliseconds _limit;
    TcpSocket::Deadline _deadline;
    TcpSocket _socket;
    std::string _reply;
};
