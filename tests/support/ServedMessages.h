#pragma once

#include <functional>
#include <thread>

#include "engine/base/PumpQueue.h"
#include "game/core/BuildSettings.h"
#include "game/core/GameLockNotifyPool.h"
#include "game/net/transport/GameNetMsgInfo.h"
#include "localserver/transport/MessageServer.h"
#include "tests/support/SentMessages.h"

// The same player behind real connections, whose other end is played by hand:
//
//     facade.UserCheckLine27();
//     EXPECT_EQ(atServer(), "27");
//     serve("");
class ServedMessagesTest : public SentMessagesTest {
protected:
    ServedMessagesTest() {
        facade.m_szServerIP = "127.0.0.1";
        facade.m_szServerPort = std::to_string(server.port());
        facade.pointAtGameServer();
        buildSettings().listServiceAddress = buildSettings().listServiceName = "127.0.0.1";
        buildSettings().listServicePort = std::to_string(server.port());
    }
    ~ServedMessagesTest() override { buildSettings() = {}; }

    // The main thread goes on until this holds, for five seconds at most.
    bool until(const std::function<bool()>& holds) {
        for (int i = 0; i < 5000; ++i) {
            if (holds()) return true;
            GameNetMsgInfo::sharedGameNetMsgInfo()->msgSendscheduleUpdate(0);
            GameSysNotifyPool::sharedGameSysNotifyPool()->msgSendscheduleUpdate(0);
            GameLockNotifyPool::sharedGameLockNotifyPool()->msgSendscheduleUpdate(0);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return false;
    }
    // The next request that reaches the server; its connection stays open until it is answered.
    std::string atServer() {
        std::vector<std::pair<int, std::string>> messages;
        until([&] { return !(messages = received.take()).empty(); });
        if (messages.size() != 1) return formatText("%d messages", messages.size());
        connection = messages[0].first;
        return NetMsgHead(messages[0].second).id;
    }
    // Answers it, and waits until the game has taken the reply.
    void serve(const std::string& body, std::string_view result = "00") {
        const std::shared_ptr<ShortRequest> request = GameShortSocket::sharedGameShortSocket()->request();
        server.send(connection, formatText("113%04d20270115080000%s%s%s", body.size(), facade.m_strTransType,
                                           result, body));
        server.close(connection);
        EXPECT_TRUE(until([&] {
            return !facade.m_bNetBusy || GameShortSocket::sharedGameShortSocket()->request() != request;
        }));
        GameSysNotifyPool::sharedGameSysNotifyPool()->msgSendscheduleUpdate(0);
    }

    int connection = 0;
    PumpQueue<std::pair<int, std::string>> received;
    MessageServer server{[this](int from, const std::string& message) { received.add({from, message}); }};
};
