#include <functional>

#include "engine/base/Log.h"
#include "engine/service/Store.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/core/GameChannelSDKHelper.h"
#include "game/core/GameQenHelper.h"
#include "game/launch/GameApplication.h"
#include "game/net/GameSysMsgInfo.h"
#include "localserver/PlayerRecordWriter.h"
#include "tests/support/SamplePlayer.h"
#include "tests/support/ServedMessages.h"

namespace {

using Texts = std::vector<std::string>;

// Ids and seconds of the jobs that wait.
Texts jobs() {
    Texts found;
    for (const SysMsgJob& job : GameSysMsgInfo::sharedGameSysMsgInfo()->m_pJobs)
        found.push_back(formatText("%s in %ld", job.msgID, job.time - clock::now() - 1));
    return found;
}

class Facade : public SentMessagesTest {
protected:
    void listServers(const Texts& names) {
        facade.m_pServerNames = names;
        facade.m_pServerIPs = facade.m_pServerIPsLong = Texts(names.size(), "127.0.0.1");
        facade.m_pServerPorts = Texts(names.size(), "7000");
        facade.m_pServerPortsLong = Texts(names.size(), "7001");
        facade.m_pServerStates = Texts(names.size(), "1");
        facade.m_pServerIDs.clear();
        for (std::size_t i = 0; i < names.size(); ++i) facade.m_pServerIDs.push_back(std::to_string(101 + i));
    }
};

// --- Settings.

TEST_F(Facade, KeepsItsSettings) {
    EXPECT_TRUE(store::getBool("_IsSaveData"));
    EXPECT_EQ(facade.m_strMusicFlag, "1");
    EXPECT_FALSE(facade.m_bReadFlag);
    EXPECT_TRUE(facade.m_strTextSetList.ends_with("|faq_hans_qd.plist"));
    EXPECT_TRUE(store::getText("gameDefTextList").ends_with("|faq_hans.plist"));

    facade.setMusicFlag(false);
    facade.setreadFlag(true);
    EXPECT_EQ(facade.ServerchangeDefTextList(4), -1);
    EXPECT_EQ(facade.ServerchangeDefTextList(3), 0);
    store::flush();
    store::reload();
    facade.init();
    EXPECT_EQ(facade.m_strMusicFlag, "0");
    EXPECT_TRUE(facade.m_bReadFlag);
    EXPECT_EQ(facade.m_strTextSetList, "config_translation_en.plist|translation_en.plist|faq_en.plist");
}

// --- The road into the game.

TEST_F(Facade, SignsInAndEntersTheGame) {
    listServers({"0Harbour"});
    ASSERT_EQ(facade.ServerchooseServer(0), 0);
    EXPECT_EQ(facade.ServerchooseServer(1), -2);
    ASSERT_EQ(facade.ServerloginWithLoginNamePassWord("Admiral##1", "se**cret"), 0);
    EXPECT_TRUE(sent().starts_with("11|Admiral##1|se**cret|101|"));
    EXPECT_EQ(answer("B123456789"), "");
    EXPECT_EQ(sent(), "20|B123456789|B123456789|101|" + facade.m_strChannelID);
    EXPECT_EQ(player.m_strPlayerID, "B123456789");

    // The account is there after a new start, and its password is nowhere in the clear.
    facade.init();
    ASSERT_EQ(facade.m_pUsedAccounts.size(), 1u);
    EXPECT_EQ(facade.m_pUsedAccounts[0], (UsedAccount{"0Harbour", "Admiral##1", "se**cret", "101", "1"}));
    EXPECT_EQ(facade.m_szLoginPassword, "se**cret");
    EXPECT_EQ(store::getText("playerLoginPassword").find("cret"), std::string::npos);
    EXPECT_EQ(store::getText("serverUsedAry").find("cret"), std::string::npos);
    EXPECT_EQ(joinText(log::take(), " ").find("cret"), std::string::npos);

    // Signing in with it does not remember it again; its server must still be there.
    ASSERT_EQ(facade.ServerloginWithLoginUsedNumber(0), -1) << "the role is being fetched";
    facade.openSocket();
    ASSERT_EQ(facade.ServerloginWithLoginUsedNumber(0), 0);
    EXPECT_EQ(answer("B123456789"), "");
    EXPECT_EQ(facade.m_pUsedAccounts.size(), 1u);
    facade.openSocket();
    facade.m_pServerIDs = {"102"};
    EXPECT_EQ(facade.ServerloginWithLoginUsedNumber(0), -2);
    EXPECT_EQ(facade.ServerDeleteUsedByNumber(1), -2);
    EXPECT_EQ(facade.ServerDeleteUsedByNumber(0), 0);
    EXPECT_EQ(store::getText("serverUsedAry"), "");
}

TEST_F(Facade, AWrongPlayerIdEndsTheLogin) {
    listServers({"0Harbour"});
    facade.ServerchooseServer(0);
    facade.ServerloginWithLoginNamePassWord("Admiral", "secret");
    sent();
    EXPECT_EQ(answer("B1234"), "A2");
    EXPECT_EQ(sent(), "");
    EXPECT_EQ(facade.m_pUsedAccounts.size(), 1u);
}

TEST_F(Facade, LoadsTheRole) {
    const PlayerRecord other = grownPlayer();
    const std::string record = PlayerRecordWriter(other, true).record();
    for (const char* body : {"", "a&b&c", "a&1&2&3"}) {
        EXPECT_EQ(answer(body, "00", "20"), "96") << body;
        EXPECT_NE(player.m_strNickName, other.m_strNickName);
    }
    player.m_iAnnounceState = 3;
    player.m_strArenaInfo = "old";
    EXPECT_EQ(answer(record + "&150&7&" + std::string(61, '1') + "&0", "00", "20"), "00");
    EXPECT_EQ(player.m_strNickName, other.m_strNickName);
    EXPECT_EQ(facade.m_iGuideStep, 99);
    EXPECT_EQ(player.m_C_PlayerUnionInfo.m_iUnionLevel, 7);
    EXPECT_EQ(player.m_C_Union.getUnionSkillLevel(), std::string(60, '1'));
    EXPECT_FALSE(player.m_bInviterBound);
    EXPECT_EQ(player.m_iAnnounceState, 3);
    EXPECT_EQ(player.m_strArenaInfo, "");

    EXPECT_EQ(answer(record + "&5&7&&&4&1&Arena", "00", "21"), "00");
    EXPECT_EQ(facade.m_iGuideStep, 5);
    EXPECT_EQ(player.m_C_PlayerUnionInfo.m_iUnionLevel, 0) << "without skills";
    EXPECT_TRUE(player.m_bInviterBound);
    EXPECT_EQ(player.m_iAnnounceState, 4);
    EXPECT_TRUE(player.m_bShortcutFlag);
    EXPECT_EQ(player.m_strArenaInfo, "Arena");
}

// A device account belongs to a user of the channel.
TEST_F(Facade, ADeviceAccountNeedsTheChannel) {
    facade.m_bInGame = false;
    GameChannelSDKHelper::sharedGameChannelSDKHelper()->initPlugins();
    listServers({"0Harbour"});
    facade.ServerchooseServer(0);
    EXPECT_EQ(facade.ServerloginWithMac(), 0);
    EXPECT_EQ(sent(), "");
    GameSysNotifyPool::sharedGameSysNotifyPool()->msgSendscheduleUpdate(0);
    ASSERT_EQ(heard.size(), 1u);
    EXPECT_EQ(heard[0].first, notification::homeError);
    GameBaseTextLoader::sharedGameBaseTextLoaderWithSetList(facade.m_strTextSetList);
    EXPECT_NE(GameQenHelper::getNetErrorCode(heard[0].second.dict().get("_Net_RetCode")), "");

    EXPECT_EQ(facade.ServerloginWithLast(), 0);  // asks the channel, which signs the player in and reports it
    Director::sharedDirector()->step(1);
    EXPECT_TRUE(sent().starts_with("10|"));
}

TEST_F(Facade, EveryAnswerOfTheChannelEndsALogin) {
    facade.m_bInGame = false;
    listServers({"0Harbour"});
    facade.ServerchooseServer(0);
    channel::localChannel().userId = "12";  // too short for an account
    GameChannelSDKHelper::sharedGameChannelSDKHelper()->initPlugins();
    facade.ServerloginWithLast();
    Director::sharedDirector()->step(1);
    EXPECT_EQ(sent(), "");
    GameSysNotifyPool::sharedGameSysNotifyPool()->msgSendscheduleUpdate(0);
    ASSERT_FALSE(heard.empty());
    EXPECT_EQ(heard[0].second.dict().get("_Net_RetCode"), "1096");

    channel::localChannel().userId = "a-proper-user";
    channel::localChannel().functions.push_back("accountSwitch");
    facade.m_bSdkReLogin = true;
    facade.ServerloginWithLast();
    Director::sharedDirector()->step(1);
    EXPECT_TRUE(sent().starts_with("10|")) << "on the first scene a switched account signs in";
}

TEST_F(Facade, TheChannelAnswersEachLoginOnce) {
    facade.m_bInGame = false;
    channel::localChannel().delayFrames = 3;
    channel::localChannel().functions.push_back("accountSwitch");
    GameChannelSDKHelper::sharedGameChannelSDKHelper()->initPlugins();
    listServers({"0Harbour"});
    facade.ServerchooseServer(0);
    auto sentWithin = [&](int frames) {
        std::string message;
        for (; message.empty() && frames > 0; --frames) {
            Director::sharedDirector()->step(0.01f);
            message = sent();
        }
        return message.substr(0, 2);
    };
    auto setSail = [&] {
        facade.m_bSdkReLogin = true;
        facade.ServerloginWithLast();
    };
    setSail();
    EXPECT_EQ(sentWithin(2), "");
    setSail();
    EXPECT_EQ(sentWithin(4), "10");
    facade.m_bNetBusy = false;  // the server has answered, and the port is being built
    EXPECT_EQ(sentWithin(9), "");

    setSail();
    facade.ServerloginWithLoginNamePassWord("nelson", "secret");
    EXPECT_EQ(sentWithin(1), "11");
    facade.m_bNetBusy = false;
    EXPECT_EQ(sentWithin(9), "") << "he has come in by another account";
}

TEST_F(Facade, RefusesWhatTheServerWould) {
    const std::string shortName(5, 'a'), longName(28, 'a');
    facade.m_szPlayerType = "0";
    player.m_bInviterBound = true;
    struct Case {
        const char* name;
        std::function<int()> request;
        int result;
    };
    const Case cases[] = {
        {"short name", [&] { return facade.UserregisterWithPlayerNo("1", shortName); }, 2},
        {"long name", [&] { return facade.UserregisterWithPlayerNo("1", longName + "a"); }, 2},
        {"device account", [&] { return facade.ServerchangePassWord("old", "new"); }, 2},
        {"second inviter", [&] { return facade.ServerbindInviterID14("A1"); }, 2},
        {"name", [&] { return facade.UserregisterWithPlayerNo("1", longName); }, 0},
        {"busy", [&] { return facade.UserregisterWithPlayerNo("1", longName); }, -1},
        {"busy refresh", [&] { return facade.UsergetPlayerinfo22(1); }, -1},
    };
    for (const Case& test : cases) EXPECT_EQ(test.request(), test.result) << test.name;
    EXPECT_EQ(sent(), formatText("21|A123456789|%s|1|101|A123456789|%s", longName, facade.m_strChannelID));
    facade.openSocket();
    facade.m_szServerType = "0";
    EXPECT_EQ(facade.UserGetAlarm26(), 1);
    player.m_strPlayerID = "A12345678";
    EXPECT_EQ(facade.UserGetMailAndFightFlag(), 0);  // nobody is signed in
    EXPECT_EQ(sent(), "");
}

std::string serverRecord(std::string_view name, int id) {
    return formatText("%s|10.0.0.1|7000|10.0.0.1|7001|1|%d*", name, id);
}

TEST_F(Facade, ChoosesAServerByItself) {
    const std::string four =
        serverRecord("1a", 101) + serverRecord("0b", 102) + serverRecord("0c", 103) + serverRecord("1d", 104);
    struct Case {
        const char *name, *type, *id;
        std::string body;
        std::string chosen;
    };
    const Case cases[] = {
        {"recommended", "0", "101", four, "103"},
        {"none recommended", "0", "101", serverRecord("1a", 101) + serverRecord("1b", 102), "102"},
        {"that of last time", "1", "102", four, "102"},
        {"too few fields", "0", "", serverRecord("1a", 101) + "0b|10.0.0.1|1|2|3*", "101"},
        {"not ended", "0", "", serverRecord("1a", 101) + "0b|10.0.0.1|1|10.0.0.1|2|1|102", "101"},
    };
    for (const Case& test : cases) {
        SCOPED_TRACE(test.name);
        facade.m_szServerType = test.type;
        facade.m_strServerID = test.id;
        ASSERT_EQ(facade.ServergetServerList("2", true), 0);
        EXPECT_EQ(sent(), "01|2" + facade.m_strChannelID + "2");
        answer(test.body);
        EXPECT_EQ(facade.m_strServerID, test.chosen);
        EXPECT_EQ(facade.m_szServerType, "2");
        EXPECT_EQ(store::getText("ServerID"), test.chosen);
        EXPECT_EQ(sent(), "02|1" + facade.m_strChannelID + test.chosen);
        ASSERT_EQ(heard.size(), 1u);
        EXPECT_EQ(heard[0], (std::pair{std::string(notification::serverList), Payload("2")}));
        facade.openSocket();
    }
    // A list without a server changes nothing.
    facade.ServergetServerList("1", true);
    EXPECT_EQ(answer("0b|10.0.0.1|1|2|3*"), "1");
    ASSERT_EQ(heard.size(), 3u);
    EXPECT_EQ(heard[1].second.dict().get("_Net_RetCode"), "96");
    EXPECT_EQ(facade.m_pServerIDs, Texts{"101"});
}

TEST_F(Facade, KeepsAServerThatTheListLacks) {
    facade.m_szServerType = "0";
    facade.ServergetServerList("2", true);
    answer(serverRecord("0b", 102));
    ASSERT_EQ(facade.m_strServerID, "102");
    facade.openSocket();
    facade.ServergetServerList("2", true);
    answer(serverRecord("0a", 101) + serverRecord("0c", 103));
    EXPECT_EQ(facade.m_strServerID, "102");
    EXPECT_EQ(store::getText("ServerID"), "102");
    EXPECT_FALSE(facade.isServerListed());
}

TEST_F(Facade, ShowsProductsOrANotice) {
    struct Case {
        const char* body;
        bool notice;
        std::size_t products;
    };
    for (const Case& test :
         {Case{"2||1,Pearls,6,0*2,Chest,30,5*broken*|", false, 2}, Case{"1|Closed|3,x,1,1*", true, 2},
          Case{"3|Sale|3,x,1,1*|https://localhost/", true, 1}, Case{"4|?|", false, 1}}) {
        EXPECT_EQ(answer(test.body, "00", "02"), "00");
        EXPECT_EQ(facade.m_bPayNoticeMode, test.notice) << test.body;
        EXPECT_EQ(facade.m_pProductRows.size(), test.products) << test.body;
    }
    EXPECT_EQ(facade.m_strPayNotice, "Sale");
    EXPECT_EQ(facade.m_strDownloadURL, "https://localhost/");
}

// --- The player's own record.

TEST_F(Facade, BindsAccountsAndInviters) {
    player.playerResourcesInfo.setdiamondNumber(5);
    facade.ServerbindInviterID14("C1");
    EXPECT_EQ(answer(""), "00");
    EXPECT_TRUE(player.m_bInviterBound);
    EXPECT_EQ(player.playerResourcesInfo.getdiamondNumber(), 25);

    facade.m_strTransArg = "Admiral";
    facade.m_strTransArg2 = "secret";
    EXPECT_EQ(answer("", "00", "12"), "00");
    EXPECT_EQ(player.playerResourcesInfo.getdiamondNumber(), 45);
    EXPECT_EQ(facade.m_szLoginName + facade.m_szPlayerType, "Admiral1");

    ASSERT_EQ(facade.ServerchangePassWord("secret", "new one"), 0);
    EXPECT_EQ(sent(), "13|Admiral|secret|new one");
    EXPECT_EQ(answer(""), "00");
    EXPECT_EQ(store::unprotect(store::getText("playerLoginPassword")), "new one");
}

TEST_F(Facade, OpensABuildingPlace) {
    player.playerResourcesInfo.setdiamondNumber(500);
    player.playerWorkingInfo.m_strBuildingSlots = "3";
    for (auto [body, code] :
         {std::pair{"1", "12"}, {"2", "32"}, {"9", "96"}, {"", "96"}, {"04", "96"}, {"04x", "96"}})
        EXPECT_EQ(answer(body, "00", "35"), code) << body;
    EXPECT_EQ(player.playerWorkingInfo.m_strBuildingSlots, "3");
    EXPECT_EQ(answer("04400", "00", "35"), "00");
    EXPECT_EQ(player.playerWorkingInfo.m_strBuildingSlots, "4");
    EXPECT_EQ(player.playerResourcesInfo.getdiamondNumber(), 400);
}

TEST_F(Facade, FetchesWhatHasCome) {
    facade.m_iFollowStep = 1;
    player.m_bMailNotice = true;
    EXPECT_EQ(answer("0|0|0", "00", "24"), "00");
    EXPECT_FALSE(player.m_bMailNotice);
    EXPECT_EQ(facade.m_iFollowStep, 0);
    EXPECT_EQ(sent(), "");
    EXPECT_EQ(answer("0|1|1", "00", "24"), "00");
    EXPECT_TRUE(player.m_bMailNotice);
    EXPECT_EQ(sent(), "26|A123456789");
}

// After the background, and on a way into the game that a lost reply has broken off.
TEST_F(Facade, ARefreshLeadsOn) {
    const std::string record = PlayerRecordWriter(PlayerRecord(), true).record();
    const std::string fleets = "1800000000" + PlayerRecordWriter(PlayerRecord(), true).fleets({}) + "**" +
                               PlayerRecordWriter(PlayerRecord(), true).ships();
    for (auto [step, next] : {std::pair{0, ""}, {1, "78"}, {2, "26"}, {3, "78"}}) {
        SCOPED_TRACE(step);
        facade.m_iFollowStep = step;
        EXPECT_EQ(answer(record, "00", "22"), "00");
        EXPECT_EQ(sent().substr(0, 2), step ? "80" : "");
        if (step == 0) continue;
        EXPECT_EQ(answer(fleets), "00");
        EXPECT_EQ(sent().substr(0, 2), next);
    }
}

// Who has been plundered hears of it, of the report and of the fleet that has come, in whatever order.
TEST_F(Facade, WhatAFightHasCostIsFetchedWhateverComesBetween) {
    GameSysMsgInfo* timed = GameSysMsgInfo::sharedGameSysMsgInfo();
    timed->cleanGameSysMsgInfo();
    facade.m_iFollowStep = kFollowNothing;
    facade.newMsgFromSoketLong("95", "");
    ASSERT_EQ(jobs(), Texts{"22 in 1"});
    timed->fetchAfterLoss("24", false);
    EXPECT_EQ(jobs(), Texts{"22 in 1"}) << "a lost reply does not put it off";
    EXPECT_EQ(answer("180000000000", "00", "26"), "00");
    clock::advance(2);
    timed->msgSendscheduleUpdate(0);
    EXPECT_EQ(sent().substr(0, 2), "22");
    EXPECT_EQ(answer(PlayerRecordWriter(PlayerRecord(), true).record()), "00");
    EXPECT_EQ(sent().substr(0, 2), "80") << "the record does not know the damaged ships";
}

// What grows by itself, such as metal, the player sees grow. A silent server is not asked more often.
TEST_F(Facade, ThePlayerRecordIsFetchedEveryMinute) {
    GameSysMsgInfo* timed = GameSysMsgInfo::sharedGameSysMsgInfo();
    timed->cleanGameSysMsgInfo();
    facade.m_bInGame = true;
    facade.m_iFollowStep = kFollowNothing;
    const std::string record = PlayerRecordWriter(PlayerRecord(), true).record();
    const auto after = [&](int seconds) {
        clock::advance(seconds);
        timed->msgSendscheduleUpdate(0);
        return sent().substr(0, 2);
    };
    answer(record, "00", "34");  // brings one, too
    timed->cleanGameSysMsgInfo();
    EXPECT_EQ(after(59), "");
    EXPECT_EQ(after(1), "22");
    EXPECT_TRUE(facade.isAskingByItself());
    lose();
    EXPECT_EQ(after(59), "");
    EXPECT_EQ(after(1), "22");
    answer(record);
    EXPECT_EQ(after(59), "");
    EXPECT_EQ(after(1), "22");
}

// --- The phone and the channel.

TEST_F(Facade, PassesTypedTextOn) {
    auto type = [](const char* text) {
        NotificationCentre::sharedNotificationCentre()->postNotification(notification::inputValue,
                                                                         Payload(text));
    };
    type("123");
    EXPECT_EQ(jobs(), Texts{});
    type("0007Hello");
    ASSERT_EQ(jobs(), Texts{"2001 in 0"}) << "the player waits for what he has typed";
    const SysMsgJob& job = GameSysMsgInfo::sharedGameSysMsgInfo()->m_pJobs[0];
    EXPECT_EQ(job.data, "Hello");
    EXPECT_EQ(job.msgContent, "_NetNotify_Input_0007");
}

TEST_F(Facade, AnotherChannelAccountLeavesTheGame) {
    for (const char* result : {"CHANNELSDK_A07", "CHANNELSDK_A15"})
        NotificationCentre::sharedNotificationCentre()->postNotification(notification::channelAction,
                                                                         Payload(result));
    GameSysNotifyPool::sharedGameSysNotifyPool()->msgSendscheduleUpdate(0);
    ASSERT_EQ(heard.size(), 1u);
    EXPECT_EQ(heard[0].first, notification::mainReply);
    EXPECT_EQ(heard[0].second.dict(), (Dict{{"_Net_TransType", "970"}}));
}

// --- The send gate and its replies, through real connections.

using Gateway = ServedMessagesTest;

TEST_F(Gateway, OneRequestAtATimeKeepsItsArguments) {
    facade.m_iTransArg1 = 7;
    ASSERT_EQ(facade.sendRequest("C9", {player.m_strPlayerID}), 0);
    facade.m_iTransArg1 = 8;  // a screen prepares its next request, which is refused
    EXPECT_EQ(facade.sendRequest("25", {"x"}), -1);
    EXPECT_EQ(facade.m_strTransType, "C9");
    EXPECT_EQ(atServer(), "C9");
    serve("");
    ASSERT_EQ(heard.size(), 1u);
    EXPECT_EQ(heard[0].first, notification::mainReply);
    EXPECT_EQ(facade.m_iTransArg1, 7);
    EXPECT_EQ(dataVersion(), "113");
}

// What goes on in the background never keeps the player from what he does.
TEST_F(Gateway, ThePlayersRequestFollowsOneInTheBackground) {
    for (const char* ending : {"answered", "lost"}) {
        SCOPED_TRACE(ending);
        ASSERT_EQ(facade.inBackground([&] { return facade.sendRequest("C8", {}); }), kRequestSent);
        EXPECT_FALSE(facade.isPlayerWaiting());
        EXPECT_EQ(facade.inBackground([&] { return facade.sendRequest("C8", {}); }), kRequestBusy);
        EXPECT_EQ(facade.sendRequest("C9", {"first"}, facade.keeping(5)), kRequestSent);
        EXPECT_TRUE(facade.isPlayerWaiting());
        EXPECT_EQ(facade.sendRequest("25", {"second"}), kRequestBusy);
        EXPECT_EQ(atServer(), "C8");
        if (ending == std::string("lost"))
            server.close(connection);
        else
            serve("");
        EXPECT_EQ(atServer(), "C9");
        EXPECT_TRUE(facade.isPlayerWaiting());
        serve("");
        EXPECT_EQ(facade.m_iTransArg1, 5);
        EXPECT_FALSE(facade.isPlayerWaiting());
    }
}

TEST_F(Gateway, WhatWasGivenUpChangesNothing) {
    ASSERT_EQ(facade.UserGetMailAndFightFlag(), 0);
    EXPECT_EQ(atServer(), "24");
    const int late = connection;
    facade.openSocket();
    ASSERT_EQ(facade.UserCheckLine27(), 0);
    EXPECT_EQ(atServer(), "27");
    server.send(late, formatText("113000520270115080000%s00%s", "24", "1|1|0"));
    serve("");
    EXPECT_FALSE(player.m_bMailNotice);
    EXPECT_EQ(heard.size(), 1u);
}

TEST_F(Gateway, ShowsTheWaitLockForWhatThePlayerAskedFor) {
    struct Lock : Object {
        void hear(const Payload& command) { commands += command.text(); }
        std::string commands;
    };
    auto lock = make<Lock>();
    for (const char* name : {notification::mainLock, notification::homeLock})
        NotificationCentre::sharedNotificationCentre()->addObserver(lock.get(), &Lock::hear, name);
    for (auto [id, commands] : {std::pair{"22", ""}, {"27", ""}, {"25", "11"}}) {
        lock->commands.clear();
        facade.sendRequest(id, {});
        atServer();
        serve("", "99");
        EXPECT_EQ(lock->commands, commands) << id;
    }
}

TEST_F(Gateway, TypedTextStaysInItsField) {
    EXPECT_EQ(facade.sendRequest("F4", {"Ann", "a|b"}), kRequestSent);
    EXPECT_EQ(sent(), "F4|Ann|ab");
    free();
    EXPECT_EQ(facade.sendRequest("F4", {"Ann", std::string(10'000, 'x')}), kRequestTooLong);
    EXPECT_EQ(sent(), "") << "its head could not tell its length";
}

// A refused step of the way into the game comes again, as a lost one does.
TEST_F(Gateway, FetchesWhatFollowsFromAnAction) {
    struct Case {
        const char* id;
        int step;
        Texts jobs;
    };
    for (const Case& test :
         {Case{"30", 0, {"22 in 5"}}, Case{"41", 0, {"36 in 5"}}, Case{"80", 0, {"22 in 5"}},
          Case{"80", 1, {"22 in 10"}}, Case{"80", 2, {"22 in 10"}}, Case{"25", 0, {}}}) {
        GameSysMsgInfo::sharedGameSysMsgInfo()->cleanGameSysMsgInfo();
        facade.m_iFollowStep = test.step;
        facade.sendRequest(test.id, {});
        atServer();
        serve("", "99");
        EXPECT_EQ(jobs(), test.jobs) << test.id << " in step " << test.step;
    }
}

TEST_F(Gateway, FailuresReachTheirScene) {
    using namespace notification;
    struct Case {
        const char* id;
        Texts scenes;
        const char* said;
    };
    const Case cases[] = {
        {"25", {mainError}, "25 3"}, {"7B", {worldError}, "3"},  {"78", {mainError}, "78 3"},
        {"22", {mainReply}, "27 "},  {"27", {mainReply}, "27 "}, {"20", {homeError}, "20 3"},
        {"10", {homeError}, "10 3"},
    };
    for (const Case& test : cases) {
        GameSysMsgInfo::sharedGameSysMsgInfo()->cleanGameSysMsgInfo();
        heard.clear();
        facade.sendRequest(test.id, {});
        atServer();
        server.close(connection);
        ASSERT_TRUE(until([&] { return !heard.empty(); })) << test.id;
        Texts scenes;
        for (const auto& [name, payload] : heard) scenes.push_back(name);
        EXPECT_EQ(scenes, test.scenes) << test.id;
        const Payload& said = heard[0].second;
        EXPECT_EQ(said.isText() ? said.text()
                                : said.dict().get("_Net_TransType") + " " + said.dict().get("_Net_RetCode"),
                  test.said);
        const bool isPlayers = test.scenes != Texts{mainReply};
        EXPECT_EQ(jobs(), isPlayers ? Texts{"22 in 1"} : Texts{}) << test.id;
    }
    EXPECT_EQ(player.m_strPlayerID, "");
}

// The player may have paid: what he sees next tells.
TEST_F(Gateway, FetchesWhatALostOrSpoiltReplyWouldHaveTold) {
    struct Case {
        const char* id;
        Texts lost, spoilt;
    };
    for (const Case& test : {Case{"22", {}, {}}, Case{"77", {"22 in 1"}, {"22 in 1"}},
                             Case{"51", {"22 in 1"}, {"36 in 5", "22 in 1"}},
                             Case{"85", {"80 in 1", "22 in 2"}, {"36 in 5", "80 in 1", "22 in 2"}}}) {
        for (bool isLost : {true, false}) {
            free();
            GameSysMsgInfo::sharedGameSysMsgInfo()->cleanGameSysMsgInfo();
            heard.clear();
            facade.sendRequest(test.id, {});
            atServer();
            isLost ? server.close(connection) : serve("0spoilt", "00");
            ASSERT_TRUE(until([&] { return !heard.empty(); })) << test.id;
            EXPECT_EQ(jobs(), isLost ? test.lost : test.spoilt) << test.id;
        }
    }
}

TEST_F(Gateway, AsksForTheServersOnceMoreByName) {
    facade.ServergetServerList("1", true);
    EXPECT_EQ(atServer(), "01");
    server.close(connection);
    EXPECT_EQ(atServer(), "01");
    EXPECT_TRUE(heard.empty());
    server.close(connection);
    ASSERT_TRUE(until([&] { return heard.size() == 3; }));
    EXPECT_EQ(heard[0], (std::pair{std::string(notification::serverListError), Payload("3")}));
    EXPECT_FALSE(facade.m_bNetBusy);
}

TEST_F(Gateway, AGivenUpListLeavesTheWayToTheGameServer) {
    buildSettings().listServicePort = "1";
    ASSERT_EQ(facade.ServergetPayList("1"), 0);
    facade.openSocket();
    ASSERT_EQ(facade.UserCheckLine27(), 0);
    EXPECT_EQ(atServer(), "27");
}

// --- Launch, background and return.

TEST(Launch, ChoosesTheDesignByTheWindow) {
    for (auto [window, height] : {std::pair{Size{720, 1280}, 1136},
                                  {Size{768, 1024}, 960},
                                  {Size{480, 800}, 960},
                                  {Size{1000, 1700}, 1136}}) {
        Stage stage(window);
        GameApplication game;
        ASSERT_TRUE(game.applicationDidFinishLaunching());
        EXPECT_EQ(Director::sharedDirector()->windowSize(), (Size{640, static_cast<float>(height)}));
        stage.step();
        EXPECT_FALSE(stage.scene()->children().empty());
        EXPECT_NE(gameText("gust"), "");
    }
}

class Lifecycle : public Facade {
protected:
    Lifecycle() { game.applicationDidFinishLaunching(); }
    GameApplication game;
};

TEST_F(Lifecycle, PumpsBringWhatThreadsTell) {
    GameSysNotifyPool::sharedGameSysNotifyPool()->addNotifyMsg(notification::worldError, "1");
    GameSysMsgInfo::sharedGameSysMsgInfo()->addSysMsg(jobId::passTypedText, "typed", notification::worldError,
                                                      -1);
    heard.clear();
    Director::sharedDirector()->step(0.1f);
    // The first scene tells of its own request, too.
    EXPECT_EQ(std::count_if(heard.begin(), heard.end(),
                            [](const auto& each) { return each.first == notification::worldError; }),
              2);
}

TEST_F(Lifecycle, ComesBackUpToDate) {
    player.m_strPlayerID = "A123456789";
    facade.m_bInGame = true;
    facade.openSocket();
    ASSERT_EQ(facade.UserGetMailAndFightFlag(), 0);
    GameSysMsgInfo::sharedGameSysMsgInfo()->cleanGameSysMsgInfo();
    game.applicationDidEnterBackground();
    EXPECT_TRUE(Director::sharedDirector()->isPaused());
    clock::advance(60);
    for (int times = 0; times < 2; ++times) game.applicationWillEnterForeground();
    EXPECT_FALSE(Director::sharedDirector()->isPaused());
    EXPECT_TRUE(facade.m_bNetBusy) << "the request's reply still counts";
    EXPECT_EQ(facade.m_iFollowStep, 2);
    EXPECT_EQ(jobs(), (Texts{"90 in 5", "22 in 1"}));
    EXPECT_EQ(GameSysMsgInfo::sharedGameSysMsgInfo()->m_lForegroundTime, clock::now());
    facade.m_iFollowStep = 3;
    game.applicationWillEnterForeground();
    EXPECT_EQ(facade.m_iFollowStep, 3) << "the way into the game goes on";
}

TEST_F(Lifecycle, ComesBackToTheFirstScene) {
    GameSysMsgInfo::sharedGameSysMsgInfo()->cleanGameSysMsgInfo();
    game.applicationDidEnterBackground();
    game.applicationWillEnterForeground();
    EXPECT_EQ(jobs(), Texts{});
}

}  // namespace
