#include <gtest/gtest.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <filesystem>
#include <functional>
#include <random>
#include <thread>
#include <vector>

#include "engine/service/NotificationCentre.h"
#include "game/core/GameQenHelper.h"
#include "game/core/NetMsgHead.h"
#include "game/net/transport/GameLongSocket.h"
#include "game/net/transport/GameNetMsgInfo.h"
#include "game/net/transport/GameNetMsgLong.h"
#include "game/net/transport/GameShortSocket.h"
#include "game/net/transport/LongSocketThread.h"
#include "game/net/transport/SocketThread.h"
#include "localserver/transport/MessageServer.h"

using namespace std::chrono_literals;

namespace {

// A result in the order it was posted: "+" or "-" and its text; "connected" for a new long connection.
class Listener : public Object {
public:
    Listener() {
        auto* centre = NotificationCentre::sharedNotificationCentre();
        centre->addObserver(this, &Listener::success, "_GameShortSocket_Ret_Success");
        centre->addObserver(this, &Listener::failure, "_GameShortSocket_Ret_Fail");
        centre->addObserver(this, &Listener::connected, "_GameLongSocket_Con_Success");
        centre->addObserver(this, &Listener::success, "_GameLongSocket_Ret_Success");
        centre->addObserver(this, &Listener::failure, "_GameLongSocket_Ret_Fail");
    }
    void success(const Payload& payload) { heard.push_back("+" + payload.text()); }
    void failure(const Payload& payload) { heard.push_back("-" + payload.text()); }
    void connected(const Payload&) { heard.push_back("connected"); }

    std::vector<std::string> heard;
};

std::string reply(std::string_view body, int id = 30) {
    return GameQenHelper::getSendNetMsgLong("113", id, body);
}

std::string bodyOf(const std::string& message) {
    return message.substr(NetMsgHead::size, NetMsgHead(message).bodyLength);
}

int openDescriptors() {
    int count = 0;
    for ([[maybe_unused]] const auto& entry : std::filesystem::directory_iterator("/proc/self/fd")) ++count;
    return count;
}

// Takes connections only into the system's queue: nobody answers, and once the queue is full nobody connects.
class DeafServer {
public:
    explicit DeafServer(int queue) : _descriptor(::socket(AF_INET, SOCK_STREAM, 0)) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        ::bind(_descriptor, reinterpret_cast<sockaddr*>(&address), size);
        ::listen(_descriptor, queue);
        ::getsockname(_descriptor, reinterpret_cast<sockaddr*>(&address), &size);
        port = ntohs(address.sin_port);
    }
    ~DeafServer() { ::close(_descriptor); }
    // How the next connection has ended.
    int takeError() const {
        const int connection = ::accept(_descriptor, nullptr, nullptr);
        char piece[100];
        ssize_t got;
        while ((got = ::recv(connection, piece, sizeof piece, 0)) > 0) {
        }
        const int error = got < 0 ? errno : 0;
        ::close(connection);
        return error;
    }
    int port;

private:
    int _descriptor;
};

class Transport : public testing::Test {
protected:
    Transport() {
        GameNetMsgInfo::sharedGameNetMsgInfo();
        listener = make<Listener>();
    }
    ~Transport() override { resetShared(); }

    void pump() {
        GameNetMsgInfo::sharedGameNetMsgInfo()->msgSendscheduleUpdate(0);
        GameNetMsgLong::sharedGameNetMsgLong()->msgSendscheduleUpdate(0);
    }
    // Whatever was heard since the last call, once there is as much as expected. No test waits this long
    // unless it fails.
    std::vector<std::string> hear(std::size_t count) {
        auto end = std::chrono::steady_clock::now() + 20s;
        for (pump(); listener->heard.size() < count && std::chrono::steady_clock::now() < end; pump())
            std::this_thread::sleep_for(20us);
        return std::exchange(listener->heard, {});
    }

    Ref<Listener> listener;
};

}  // namespace

using Heard = std::vector<std::string>;

// --- Short connections.

namespace {

struct Delivery {
    const char* name;
    int share;  // of a thousand requests
    const char* result;
    void (*answer)(MessageServer& server, int connection, const std::string& reply);
    std::chrono::milliseconds limit = 10s;
};

// What a network and a server can do to one reply.
const Delivery kDeliveries[] = {
    {"whole", 546, "+0",
     [](MessageServer& server, int connection, const std::string& reply) {
         server.send(connection, reply);
         server.close(connection);
     }},
    {"in pieces", 20, "+0",
     [](MessageServer& server, int connection, const std::string& reply) {
         server.send(connection, reply.substr(0, 10));
         server.send(connection, reply.substr(10, 16), 1ms);
         server.send(connection, reply.substr(26, 1));
         server.send(connection, reply.substr(27), 1ms);
     }},
    {"followed by a flood", 40, "+0",
     [](MessageServer& server, int connection, const std::string& reply) {
         server.send(connection, reply + std::string(100'000, 'x'));
     }},
    {"closed at once", 100, "-3",
     [](MessageServer& server, int connection, const std::string&) { server.close(connection); }},
    {"broken at once", 50, "-3",
     [](MessageServer& server, int connection, const std::string&) { server.reset(connection); }},
    {"head cut off", 50, "-3",
     [](MessageServer& server, int connection, const std::string& reply) {
         server.send(connection, reply.substr(0, NetMsgHead::size - 1));
         server.close(connection);
     }},
    {"body cut off", 50, "-3",
     [](MessageServer& server, int connection, const std::string& reply) {
         server.send(connection, reply.substr(0, reply.size() - 1));
         server.close(connection);
     }},
    {"zeros", 38, "-4",
     [](MessageServer& server, int connection, const std::string&) {
         server.send(connection, std::string(NetMsgHead::size, '\0'));
     }},
    {"never", 2, "-3", [](MessageServer&, int, const std::string&) {}, 20ms},
    {"stopped in the body", 2, "-3",
     [](MessageServer& server, int connection, const std::string& reply) {
         server.send(connection, reply.substr(0, reply.size() - 1));
     },
     20ms},
    {"too late", 2, "-3",
     [](MessageServer& server, int connection, const std::string& reply) {
         server.send(connection, reply, 400ms);  // a busy machine may wake the client late
     },
     20ms},
    {"nobody there", 100, "-1", nullptr},
};

const Delivery& deliveryOf(int request) {
    int place = request * 7 % 1000;
    const Delivery* delivery = kDeliveries;
    while (place >= delivery->share) place -= delivery++->share;
    return *delivery;
}

}  // namespace

TEST_F(Transport, TenThousandRequestsEndOnceEachWhateverTheNetworkDoes) {
    constexpr int requests = 10'000;
    const int descriptors = openDescriptors();
    std::vector<std::atomic<int>> arrived(requests);
    {
        MessageServer* answering = nullptr;
        MessageServer server([&](int connection, const std::string& message) {
            int request = readNumber(bodyOf(message));
            if (!GameQenHelper::checkMd5Str(message)) return;
            ++arrived[request];
            deliveryOf(request).answer(*answering, connection, reply(bodyOf(message)));
        });
        answering = &server;
        auto* socket = GameShortSocket::sharedGameShortSocket();
        auto* worker = SocketThread::sharedSocketThread();
        std::minstd_rand random(1);

        for (int request = 0; request < requests; ++request) {
            const Delivery& delivery = deliveryOf(request);
            socket->setIP(request % 50 ? "127.0.0.1" : "localhost");
            socket->setport(delivery.answer ? server.port() : 1);
            socket->limit = delivery.limit;
            // Some bodies are as long as a head can say.
            std::string body = std::to_string(request) + "|ok";
            if (request % 16 == 0) body.resize(9'999, 'x');
            RequestArguments arguments;
            arguments.m_iTransArg1 = request;
            socket->setsenddata(GameQenHelper::getSendNetMsg("101", "30", body), arguments);
            worker->threadStart();
            worker->unlock();
            worker->unlock();

            if (request % 10 == 3) {  // given up at any moment; the next request leaves at once
                std::this_thread::sleep_for(std::chrono::microseconds(random() % 300));
                socket->giveUp();
                continue;
            }
            ASSERT_EQ(hear(1), Heard{delivery.result}) << request << ": " << delivery.name;
            ASSERT_EQ(socket->request()->arguments.m_iTransArg1, request);
            if (delivery.result[0] == '+') {
                ASSERT_EQ(bodyOf(socket->request()->reply()), body);
            }
            if (delivery.answer) {
                ASSERT_EQ(arrived[request], 1) << delivery.name;
            }
        }
        std::this_thread::sleep_for(50ms);
        EXPECT_EQ(hear(0), Heard{}) << "a late result was heard";
        for (int request = 0; request < requests; ++request) ASSERT_LE(arrived[request], 1);
    }
    resetShared();
    EXPECT_EQ(openDescriptors(), descriptors);
}

TEST_F(Transport, NoRequestWaitsBeyondItsLimitToConnect) {
    DeafServer full(0);
    auto* socket = GameShortSocket::sharedGameShortSocket();
    socket->limit = 50ms;
    auto result = [&](const char* host, int port) {
        socket->setIPGetServer(host);
        socket->setportGetServer(port);
        socket->setsenddata(GameQenHelper::getSendNetMsgLong("101", 1, "1"));
        SocketThread::sharedSocketThread()->threadStart();
        SocketThread::sharedSocketThread()->unlock();
        return hear(1);
    };
    TcpSocket inQueue[2];
    for (TcpSocket& one : inQueue) {
        auto soon = TcpSocket::Clock::now() + 50ms;
        ASSERT_TRUE(one.lookUp("127.0.0.1", full.port, soon));
        one.connect(soon);
    }
    EXPECT_EQ(result("127.0.0.1", full.port), Heard{"-1"});
    EXPECT_EQ(result("no-such-host.invalid", 80), Heard{"-1"});
    EXPECT_EQ(result("", 80), Heard{"-1"});
}

// Otherwise the phone would send it on as soon as the line is back.
TEST_F(Transport, ARequestThatIsGivenUpIsTakenBack) {
    DeafServer deaf(1);
    auto* socket = GameShortSocket::sharedGameShortSocket();
    socket->limit = 50ms;
    socket->setIP("127.0.0.1");
    socket->setport(deaf.port);
    socket->setsenddata(GameQenHelper::getSendNetMsgLong("101", 64, "1"));
    SocketThread::sharedSocketThread()->threadStart();
    SocketThread::sharedSocketThread()->unlock();
    EXPECT_EQ(hear(1), Heard{"-3"});
    EXPECT_EQ(deaf.takeError(), ECONNRESET);
}

TEST_F(Transport, TheGameEndsWhileARequestWaits) {
    DeafServer deaf(1);
    auto quit = [&] {
        GameShortSocket::sharedGameShortSocket()->setIP("127.0.0.1");
        GameShortSocket::sharedGameShortSocket()->setport(deaf.port);
        GameShortSocket::sharedGameShortSocket()->setsenddata("x");
        SocketThread::sharedSocketThread()->threadStart();
        SocketThread::sharedSocketThread()->unlock();
        LongSocketThread::sharedLongSocketThread()->LongthreadSend();
        std::this_thread::sleep_for(20ms);
        std::exit(7);
    };
    auto start = std::chrono::steady_clock::now();
    EXPECT_EXIT(quit(), testing::ExitedWithCode(7), "");
    EXPECT_LT(std::chrono::steady_clock::now() - start, 5s);
}

// --- The long connection.

namespace {

class TransportLong : public Transport {
protected:
    TransportLong()
        : server([this](int connection, const std::string& message) {
              server.send(connection, reply(bodyOf(message), 90));
              if (onMessage) onMessage(connection);
          }) {
        socket->limits.slice = 10ms;
    }
    ~TransportLong() override { resetShared(); }  // before the server

    void connect(int port, std::string_view first = "first") {
        socket->setIP("127.0.0.1");
        socket->setport(port);
        threads->LongthreadSend();
        threads->LongthreadRecv();
        socket->setsenddata(GameQenHelper::getSendNetMsgLong("101", 90, first));
        threads->LongthreadStart();
    }
    void send(std::string_view body) {
        socket->setsenddata(GameQenHelper::getSendNetMsgLong("101", 93, body));
        threads->unlocksend();
    }
    // With the heads of messages left out.
    Heard bodies(std::size_t count) {
        Heard heard = hear(count);
        for (std::string& one : heard)
            if (one.size() > NetMsgHead::size) one = bodyOf(one.substr(1));
        return heard;
    }

    std::function<void(int connection)> onMessage;  // what the server does besides its echo
    MessageServer server;
    GameLongSocket* socket = GameLongSocket::sharedGameLongSocket();
    LongSocketThread* threads = LongSocketThread::sharedLongSocketThread();
};

}  // namespace

TEST_F(TransportLong, BringsMessagesWholeHoweverTheyAreCut) {
    onMessage = [&](int connection) {
        std::string second = reply("second"), empty = reply(""), last = reply(std::string(9'999, 'z'));
        server.send(connection, second.substr(0, 10));
        server.send(connection, second.substr(10, 17), 2ms);
        server.send(connection, second.substr(27) + empty + last.substr(0, 30), 2ms);
        server.send(connection, last.substr(30), 2ms);
    };
    connect(server.port());
    Heard heard = hear(5);
    ASSERT_EQ(heard.size(), 5u);
    EXPECT_EQ(heard[0], "connected");
    EXPECT_EQ(bodyOf(heard[1].substr(1)), "first");
    EXPECT_EQ(bodyOf(heard[2].substr(1)), "second");
    EXPECT_EQ(heard[3].size(), NetMsgHead::size + 1);
    EXPECT_EQ(bodyOf(heard[4].substr(1)), std::string(9'999, 'z'));

    onMessage = nullptr;
    for (int line = 0; line < 100; ++line) send(std::to_string(line));  // none is lost, none goes twice
    heard = bodies(100);
    ASSERT_EQ(heard.size(), 100u);
    for (int line = 0; line < 100; ++line) EXPECT_EQ(heard[line], std::to_string(line));
}

TEST_F(TransportLong, ReportsEachEndOnceAndNoPartOfAMessage) {
    struct Case {
        const char* name;
        const char* code;
        std::function<void(int)> act;
    };
    const Case cases[] = {
        {"closed", "-3", [&](int connection) { server.close(connection); }},
        {"broken", "-3", [&](int connection) { server.reset(connection); }},
        {"head cut off", "-3",
         [&](int connection) {
             server.send(connection, reply("x").substr(0, 20));
             server.close(connection);
         }},
        {"stopped in the head", "-3",
         [&](int connection) { server.send(connection, reply("x").substr(0, 20)); }},
        {"stopped before the body", "-3",
         [&](int connection) { server.send(connection, reply("x").substr(0, NetMsgHead::size)); }},
        {"stopped in the body", "-3",
         [&](int connection) { server.send(connection, reply("xyz").substr(0, NetMsgHead::size + 2)); }},
    };
    socket->limits.part = 50ms;
    for (const Case& one : cases) {
        onMessage = one.act;
        connect(server.port());
        EXPECT_EQ(bodies(3), (Heard{"connected", "first", one.code})) << one.name;
        EXPECT_EQ(socket->socket(), 0) << one.name;
    }
    connect(1);
    EXPECT_EQ(hear(1), Heard{"-1"});
    send("nobody there");
    EXPECT_EQ(hear(1), Heard{"-2"});
    std::this_thread::sleep_for(60ms);
    EXPECT_EQ(hear(0), Heard{});
}

TEST_F(TransportLong, SilenceCountsOnlyWhileReconnectionIsOn) {
    socket->limits.silence = 30ms;
    socket->setAutoConnect(false);
    connect(server.port());
    EXPECT_EQ(bodies(2), (Heard{"connected", "first"}));
    std::this_thread::sleep_for(80ms);
    EXPECT_EQ(hear(0), Heard{});
    socket->setAutoConnect(true);
    EXPECT_EQ(hear(1), Heard{"-4"});

    socket->limits.silence = 1h;
    connect(server.port());
    EXPECT_EQ(bodies(2), (Heard{"connected", "first"}));
    while (listener->heard.empty()) {  // counts for a wait that has begun
        socket->clearLastActivity();
        std::this_thread::sleep_for(1ms);
        pump();
    }
    EXPECT_EQ(hear(1), Heard{"-4"});
}

TEST_F(TransportLong, APeerThatTakesNothingEndsTheSending) {
    DeafServer deaf(1);
    socket->limits.send = 50ms;
    connect(deaf.port);
    EXPECT_EQ(hear(1), Heard{"connected"});
    send(std::string(32'000'000, 'x'));
    EXPECT_EQ(hear(1), Heard{"-4"});
}

TEST_F(TransportLong, ClosingIsHeardUnlessANewConnectionFollows) {
    connect(server.port());
    EXPECT_EQ(bodies(2), (Heard{"connected", "first"}));
    threads->longStop();
    EXPECT_EQ(socket->socket(), 0);
    threads->longStop();
    EXPECT_EQ(hear(1), Heard{"-3"});

    connect(server.port());
    EXPECT_EQ(bodies(2), (Heard{"connected", "first"}));
    threads->longStop();
    connect(server.port(), "second");
    EXPECT_EQ(bodies(2), (Heard{"connected", "second"}));
}

TEST_F(TransportLong, OnlyTheLastOfManyConnectionsIsHeard) {
    const int descriptors = openDescriptors();
    std::minstd_rand random(1);
    onMessage = [&](int connection) { server.send(connection, reply("push")); };
    for (int round = 0; round < 300; ++round) {
        connect(server.port(), std::to_string(round));
        std::this_thread::sleep_for(std::chrono::microseconds(random() % 300));
    }
    connect(server.port(), "last");
    Heard heard = bodies(3);
    EXPECT_EQ(heard, (Heard{"connected", "last", "push"}));
    threads->longStop();
    EXPECT_EQ(hear(1), Heard{"-3"});
    std::this_thread::sleep_for(20ms);
    EXPECT_EQ(openDescriptors(), descriptors);
}

// --- The server's side.

namespace {

// A client that does as it likes.
class Stranger {
public:
    explicit Stranger(int port) : _descriptor(::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_port = htons(static_cast<std::uint16_t>(port));
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        EXPECT_EQ(::connect(_descriptor, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
    }
    ~Stranger() { ::close(_descriptor); }
    // What the server takes of it at once.
    std::size_t send(const std::string& text) const {
        return static_cast<std::size_t>(
            std::max<ssize_t>(::send(_descriptor, text.data(), text.size(), MSG_NOSIGNAL | MSG_DONTWAIT), 0));
    }
    void awaitEnd() const {
        for (char piece[4096]; ::recv(_descriptor, piece, sizeof piece, 0) > 0;) {
        }
    }

private:
    int _descriptor;
};

std::string manyMessages() {
    std::string text;
    while (text.size() < 1'000'000) text += reply("Ahoy", 93);
    return text;
}

}  // namespace

TEST(MessageServer, WhoConnectsAndSaysNothingHasToGo) {
    std::atomic<int> ended = 0;
    MessageServer server([](int, const std::string&) {}, 0, [&](int) { ++ended; }, {.hearing = 50ms});
    const Stranger silent(server.port());
    EXPECT_GT(silent.send(reply("Ahoy", 30).substr(0, 12)), 0u);
    silent.awaitEnd();
    while (ended == 0) std::this_thread::sleep_for(1ms);
}

TEST(MessageServer, WhoTakesNothingIsHeardNoMoreAndHasToGo) {
    std::atomic<int> heard = 0, ended = 0;
    MessageServer* answering = nullptr;
    MessageServer server(
        [&](int connection, const std::string&) {
            ++heard;
            answering->send(connection, std::string(100'000, 'x'));
        },
        0, [&](int) { ++ended; }, {.telling = 50ms});
    answering = &server;
    const Stranger deaf(server.port());
    deaf.send(manyMessages());
    while (ended == 0) std::this_thread::sleep_for(1ms);
    EXPECT_LT(heard, 1'000) << "answers do not pile up";
}

TEST(MessageServer, WhoIsToBeClosedIsHeardNoMore) {
    std::atomic<int> heard = 0;
    MessageServer* closing = nullptr;
    MessageServer server([&](int connection, const std::string&) {
        ++heard;
        closing->close(connection, 50ms);
    });
    closing = &server;
    const Stranger talkative(server.port());
    talkative.send(manyMessages());
    talkative.awaitEnd();
    EXPECT_EQ(heard, 1);
}
