#pragma once

#include <gtest/gtest.h>

#include <string>
#include <utility>
#include <vector>

#include "engine/base/Clock.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/GameLockNotifyPool.h"
#include "game/core/NetMsgHead.h"
#include "game/core/Notifications.h"
#include "game/net/GameSysLoginInfo.h"
#include "game/net/GameSysMsgInfo.h"
#include "game/net/ServerReply.h"
#include "game/net/transport/GameShortSocket.h"
#include "game/net/transport/GameSysNotifyPool.h"
#include "tests/support/Stage.h"

// After which every part of the player is new to the screens.
inline ServerReply allChanged() {
    ServerReply reply({});
    reply.changes.set();
    return reply;
}

// A signed-in player whose requests go no further than the send gate, and a server played by hand:
//
//     EXPECT_EQ(facade.PropUse(3), 0);
//     EXPECT_EQ(sent(), "63|A123456789|16|101");  // id, player id, fields
//     EXPECT_EQ(answer("1"), "23");               // the code that the screens get
class SentMessagesTest : public testing::Test {
protected:
    SentMessagesTest() {
        clock::set(1'800'000'000);
        player.m_strPlayerID = "A123456789";
        player.m_lParseTime = clock::now();
        facade.m_szServerType = "1";
        facade.m_strServerID = "101";
        facade.m_bInGame = true;
        setDataVersion("113");
        using namespace notification;
        for (const char* name : {mainReply, mainError, mainPromptNow, worldReply, worldError, homeReply,
                                 homeError, serverList, serverListError}) {
            _ears.push_back(make<Ear>(name, heard));
            NotificationCentre::sharedNotificationCentre()->addObserver(_ears.back().get(), &Ear::hear, name);
        }
    }

    // What was sent since the last call; empty when nothing was.
    std::string sent() {
        std::shared_ptr<ShortRequest> request = GameShortSocket::sharedGameShortSocket()->request();
        if (!request || request == _seen) return "";
        _seen = request;
        NetMsgHead head(request->message);
        return std::string(head.id) + "|" + request->message.substr(NetMsgHead::size, head.bodyLength);
    }
    // No request is in flight, nobody waits for one, and what was sent is forgotten.
    void free() {
        facade.openSocket();
        sent();
        GameLockNotifyPool* locks = GameLockNotifyPool::sharedGameLockNotifyPool();
        for (const char* lock : {notification::mainLock, notification::homeLock})
            locks->addNotifyMsg(lock, "0");
        locks->msgSendscheduleUpdate(0);
    }
    // What the last request keeps for its reply.
    const RequestArguments& arguments() const {
        return GameShortSocket::sharedGameShortSocket()->request()->arguments;
    }

    // The server answers the last request, or one of this id that nobody has sent. Returns "00" when the
    // screens get the reply, else the code that they get instead.
    std::string answer(const std::string& body, std::string_view result = "00", std::string_view id = {}) {
        if (!id.empty()) facade.m_strTransType = id;
        if (id.empty()) static_cast<RequestArguments&>(facade) = arguments();
        facade.m_bNetBusy = false;
        heard.clear();
        facade.netReturnNotifyToLogingScene(
            {{"_Net_TransType", facade.m_strTransType},
             {"_Net_Ret_HeadContent", formatText("%s%04d%s080000%s%s", dataVersion(), body.size(), today,
                                                 facade.m_strTransType, result)},
             {"_Net_Ret_BodyContent", body}});
        post();
        for (const auto& [name, payload] : heard) {
            if (name == notification::mainPromptNow) continue;
            if (name.ends_with("_Ret")) return "00";
            return payload.isText() ? payload.text() : payload.dict().get("_Net_RetCode");
        }
        return "";
    }
    // The last request never reaches the server, or its reply is lost.
    void lose() {
        facade.netShortRetFail(NetFailure::receiveFailed);
        post();
    }
    // What is due meanwhile is done.
    void pass(int seconds) {
        for (int i = 0; i < seconds; ++i) {
            clock::advance(1);
            GameSysMsgInfo::sharedGameSysMsgInfo()->msgSendscheduleUpdate(0);
            GameSysNotifyPool::sharedGameSysNotifyPool()->msgSendscheduleUpdate(0);
        }
    }
    // The text of a prompt that was shown since the last answer.
    std::string prompt() const {
        for (const auto& [name, payload] : heard)
            if (name == notification::mainPromptNow) return payload.text();
        return "";
    }

    std::string today = "20270115";  // by the server's clock

    // Every notification for the screens since the last answer began.
    std::vector<std::pair<std::string, Payload>> heard;

private:
    // What waits for the screens.
    static void post() {
        GameSysNotifyPool::sharedGameSysNotifyPool()->msgSendscheduleUpdate(0);
        GameLockNotifyPool::sharedGameLockNotifyPool()->msgSendscheduleUpdate(0);
    }

    // Notifications do not tell their name, so each name has an ear of its own.
    struct Ear : Object {
        Ear(std::string_view name, std::vector<std::pair<std::string, Payload>>& heard)
            : name(name), heard(heard) {}
        void hear(const Payload& payload) { heard.emplace_back(name, payload); }
        const std::string name;
        std::vector<std::pair<std::string, Payload>>& heard;
    };

protected:
    Stage stage;
    GameSysLoginInfo& facade = *GameSysLoginInfo::sharedGameSysLoginInfo();
    GamePlayerInfo& player = *GamePlayerInfo::sharedGamePlayerInfo();

private:
    std::vector<Ref<Ear>> _ears;
    std::shared_ptr<ShortRequest> _seen;
};
