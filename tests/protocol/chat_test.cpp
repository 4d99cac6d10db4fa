/*
 * Tests of the chat connection and of the prompts the game shows by itself. Some cases talk to a
 * message server on the loopback address, where bind() has to succeed before the game sends chat
 * lines; others hand a finished message straight to the chat logic with push() and need no
 * connection. In both, results are read from what the notifications carry, from the player's
 * fields and from the list of timed jobs. The game's objects are shared instances, so values set
 * in a test are seen by whatever code it calls next.
 */
#include <chrono>
#include <functional>
#include <random>
#include <thread>

#include "engine/base/PumpQueue.h"
#include "engine/service/Store.h"
#include "game/GameplayerOne/GamePlayerTaskOne.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/core/GameQenHelper.h"
#include "game/net/GameSysChatLogic.h"
#include "game/net/GameSysMsgInfo.h"
#include "game/net/transport/GameLongSocket.h"
#include "game/net/transport/GameNetMsgLong.h"
#include "localserver/PlayerRecordWriter.h"
#include "localserver/transport/MessageServer.h"
#include "tests/support/SamplePlayer.h"
#include "tests/support/SentMessages.h"

namespace {

// The chat server, which outlives the game's side of the connection.
struct ChatServer {
    // The connection number is kept beside the text because a reply or a close has to name the
    // connection it is meant for.
    struct Message {
        int connection;
        std::string text;
    };
    // Declared before the server, whose callback writes into it: members are built in this order
    // and destroyed in reverse, so the queue exists for as long as the callback can run.
    PumpQueue<Message> received;
    MessageServer sockets{[this](int connection, const std::string& message) {
        received.add({connection, message});
    }};
};

// Builds the 13 fields of a chat line, parted by "|". Tests below count on three places: field 3
// is the channel, field 5 the speaker ("Wolf") and field 12 the text. A "|" inside the text would
// add a field.
std::string line(std::string_view text, std::string_view channel = "1") {
    return formatText("B000000001|FFFF|101|%s|1|Wolf|1|25|03|00|0001234|1700000000|%s", channel, text);
}

// The server is the first base, so it is listening before the rest of the fixture is built and
// goes down after it. Swapping the bases would turn that round.
class Chat : protected ChatServer, public SentMessagesTest {
protected:
    // The port is known only once the server base has been built, which has happened by the time
    // this body runs.
    Chat() {
        GameLongSocket::sharedGameLongSocket()->setIP("127.0.0.1");
        GameLongSocket::sharedGameLongSocket()->setport(sockets.port());
        GameLongSocket::sharedGameLongSocket()->limits.slice = std::chrono::milliseconds(10);
    }

    // The main thread goes on until this holds, for five seconds at most.
    bool until(const std::function<bool()>& holds) {
        // The condition is tested before the first update, so something that already holds costs
        // no wait and moves no message. Each round then runs one update of the chat connection on
        // this thread; without it, what the server sends would not be taken in while a test waits.
        for (int i = 0; i < 5000; ++i) {
            if (holds()) return true;
            GameNetMsgLong::sharedGameNetMsgLong()->msgSendscheduleUpdate(0);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return false;
    }
    // The next message that reaches the server: id, then body.
    std::string atServer() {
        // A time-out gives "0 messages" and two that arrive together give "2 messages", so a
        // failed comparison shows what happened instead of crashing on a missing element. The
        // connection is remembered for bind() and for tests that close it, and the head is cut off
        // since only its id matters here.
        std::vector<Message> messages;
        until([&] { return !(messages = received.take()).empty(); });
        if (messages.size() != 1) return formatText("%d messages", messages.size());
        connection = messages[0].connection;
        return NetMsgHead(messages[0].text).id + " " + messages[0].text.substr(NetMsgHead::size);
    }
    // The handshake: the game sends 90 with the player's id and his alliance, the server answers
    // with an empty 90, and the game then counts as bound. The reply goes to the connection that
    // atServer() has just noted, so the order matters. A failed ASSERT leaves only this helper,
    // and the calling test runs on.
    void bind() {
        chat.chatSysStart();
        ASSERT_EQ(atServer(), "90 A123456789|" + player.m_C_PlayerUnionInfo.get_UnionID() + "|101");
        sockets.send(connection, GameQenHelper::getSendNetMsgLong("113", 90, ""));
        ASSERT_TRUE(until([&] { return chat.getNetBingState(); }));
    }
    // The timed jobs that wait, by their ids.
    std::string waiting() const {
        std::vector<std::string> ids;
        for (const SysMsgJob& job : jobs) ids.push_back(job.msgID);
        return joinText(ids, " ");
    }

    // Head, then body: "113", the body's length in four digits, a 14-digit time, the id and the
    // result. With ids and results of two characters the head is 25 long, and the length begins at
    // offset 3, which the tests of broken messages overwrite.
    static std::string message(std::string_view id, std::string_view body, std::string_view result = "00") {
        return formatText("113%04d20270115080000%s%s%s", body.size(), id, result, body);
    }
    // What the screens hear of a message: the notifications as "key=value ...", without the names.
    std::string push(std::string_view id, std::string_view body, std::string_view result = "00") {
        // Notifications reach the listeners when the pool is updated, not while the message is
        // read, hence the update before looking. An empty result means that nothing with words or
        // entries was heard; the message may still have changed the player or the jobs.
        heard.clear();
        chat.netReadSuccess(message(id, body, result));
        GameSysNotifyPool::sharedGameSysNotifyPool()->msgSendscheduleUpdate(0);
        std::vector<std::string> texts;
        for (const auto& [name, payload] : heard) {
            if (payload.isText()) texts.push_back(payload.text());
            for (const auto& [key, value] : payload.dict()) texts.push_back(key + "=" + value);
        }
        return joinText(texts, " ");
    }

    GameSysChatLogic& chat = *GameSysChatLogic::sharedGameSysChatLogic();
    // A reference to the live list, not a copy, so it shows jobs added or removed after the
    // fixture was built.
    const std::vector<SysMsgJob>& jobs = GameSysMsgInfo::sharedGameSysMsgInfo()->m_pJobs;
    int connection = 0;
};

TEST_F(Chat, SendsLinesOnceTheServerKnowsThePlayer) {
    player.m_strNickName = "Admiral";
    player.m_strProfession = "2";
    player.m_strVipLevel = "3";
    player.playerCommanderInfo.level = 25;
    player.playerCommanderInfo.rank = 4;
    player.playerCommanderInfo.maximumBattle = 1234;
    player.m_C_PlayerUnionInfo.Join_The_Union("A007", "06Sharks000000000000");
    const Dict world{{"_ChatContent", "Hello"}, {"_ChatChannel", "1"}};
    const Dict alliance{{"_ChatContent", "17*Victory"}, {"_ChatChannel", "2"}};

    // Before that nothing leaves the game, and the player is told.
    for (const std::function<void()>& send :
         {std::function<void()>([&] { chat.chat_92_SendPrivateMsg(world); }),
          std::function<void()>([&] { chat.chat_93_SendWorldMsg(world); }),
          std::function<void()>([&] { chat.chat_96_SendUnionMsg(world); }),
          std::function<void()>([&] { EXPECT_EQ(chat.chat_93_SendWorldMsg_Battle(alliance), -1); }),
          std::function<void()>([&] { EXPECT_EQ(chat.chat_96_SendUnionMsg_Battle(alliance), -1); })}) {
        // Earlier prompts are dropped first, so that every one of the five ways to send has to
        // produce its own.
        heard.clear();
        send();
        EXPECT_EQ(prompt(), gameText("netretcode_Long"));
    }

    bind();
    // How the player set up above looks in a line: rank 4 becomes "04", strength 1234 becomes
    // "0001234", and VIP level 3 follows the level as "25 V3". The last number is the test clock's
    // time. The private line further down carries a plain "25", which is why it is spelled out
    // there.
    const std::string sender = "|Admiral|2|25 V3|04|06Sharks000000000000|0001234|1800000000|";
    chat.chat_93_SendWorldMsg(world);
    EXPECT_EQ(atServer(), "93 A123456789|A007|101|1|1" + sender + "Hello");
    chat.chat_96_SendUnionMsg_Battle(alliance);
    EXPECT_EQ(atServer(), "96 A123456789|A007|101|2|2" + sender + "17*Victory");
    // Typed separators make no fields.
    chat.chat_92_SendPrivateMsg({{"_ChatPlayerID", "Wolf|0000"}, {"_ChatContent", "a|b"}});
    EXPECT_EQ(atServer(),
              "92 Wolf0000|A007|101|3|1|Admiral|2|25|04|06Sharks000000000000|0001234|1800000000|ab");
}

// What the server has pushed since the login, when nobody listened yet, is fetched.
TEST_F(Chat, TheFirstConnectionMissesNothing) {
    bind();
    // No push came in between: the accepted bind alone causes this request.
    EXPECT_EQ(sent(), "22|A123456789|101");
    EXPECT_EQ(facade.m_iFollowStep, kFollowAlarm) << "fleets, attacks and mail come next";
}

TEST_F(Chat, ConnectsAgainAfterAFailure) {
    bind();
    sockets.close(connection);
    ASSERT_TRUE(until([&] { return !chat.getNetBingState(); }));
    // A lost connection is not opened again at once; a timed job with id 90 stands for the next
    // attempt.
    EXPECT_EQ(waiting(), "90");
    // Moves the test clock, not real time, past the moment the job is due. The update after it
    // runs the job, and a new 90 reaches the server.
    clock::advance(6);
    GameSysMsgInfo::sharedGameSysMsgInfo()->msgSendscheduleUpdate(0);
    EXPECT_EQ(atServer(), "90 A123456789|FFFF|101");

    // Whoever was signed out elsewhere stays away.
    EXPECT_EQ(push("97", ""), "_Net_TransType=97");
    // The same kind of loss as above, but after a 97 it leaves no job behind.
    chat.netReadFail(NetFailure::receiveFailed);
    EXPECT_TRUE(jobs.empty());
    const int present = GameLongSocket::sharedGameLongSocket()->socket();
    // The game was in the background.
    GameSysMsgInfo::sharedGameSysMsgInfo()->addSysMsg(jobId::connectChatAnew, "", "", 5);
    clock::advance(6);
    GameSysMsgInfo::sharedGameSysMsgInfo()->msgSendscheduleUpdate(0);
    EXPECT_EQ(GameLongSocket::sharedGameLongSocket()->socket(), present);
}

TEST_F(Chat, ReadsOnlyWhatIsWhole) {
    // Refused in turn: an empty text, a head of 24 characters where 25 are needed, a length of 1
    // with no body, a negative length, and a whole message whose result is not "00".
    for (const std::string& text :
         {std::string(), std::string("113000020270115080000900"), message("90", "").replace(3, 4, "0001"),
          message("90", "").replace(3, 4, "-001"), message("90", "", "01")}) {
        SCOPED_TRACE(text);
        chat.netReadSuccess(text);
        EXPECT_FALSE(chat.getNetBingState());
    }
    // The opposite case: the length says 0, so the bytes after the head are ignored and the
    // message counts. An id of 91 binds as 90 does.
    chat.netReadSuccess(message("91", "") + "rest");
    EXPECT_TRUE(chat.getNetBingState());

    // A line needs exactly its 13 fields: "|more" makes 14 and a bare "Hi" is one. Both are
    // dropped without a notification.
    for (const char* id : {"92", "93", "96"}) {
        EXPECT_EQ(push(id, line("Hi") + "|more"), "");
        EXPECT_EQ(push(id, "Hi"), "");
    }
    for (const char* id : {"90", "93", "94", "95", "97", "9B", "9C", "9D", "A0"})
        EXPECT_EQ(push(id, line("Hi"), "01"), "") << id;
    // One field short: a payment has four and an alliance message six, as the later tests show.
    EXPECT_EQ(push("9B", "A123456789|5|5"), "");
    EXPECT_EQ(push("9C", "A123456789|1|1|1|Hi"), "");
    EXPECT_EQ(push("92", "", "C9"), gameText("whisper_not_exist1"));
    EXPECT_EQ(push("92", "", "C8"), gameText("whisper_not_exist2"));
    EXPECT_EQ(push("92", "", "C7"), "");
    EXPECT_TRUE(player.m_arrAllChat.empty());
}

TEST_F(Chat, KeepsTheNewestLines) {
    EXPECT_EQ(push("93", line("Hi")), "_Net_TransType=93 _Net_Ret_BodyContent=" + line("Hi"));
    EXPECT_EQ(push("93", line("Hi")), "");  // told once
    EXPECT_EQ(player.m_arrAllChat.size(), 1u);
    // Field 5, the speaker's name, is what the blacklist is compared with; the "2" marks the entry
    // as blacklisted.
    const std::vector<std::string> speaker = splitText(line("Hi"), "|");
    player.m_arrSocial = {{speaker[5], "2"}};
    EXPECT_EQ(push("93", line("Boo")), "") << "he is on the blacklist";
    EXPECT_EQ(player.m_arrAllChat.size(), 1u);
    player.m_arrSocial.clear();
    // With the first "Hi" that makes 61 lines. The world list keeps 31 of them and the list of all
    // channels 52, with the newest at index 0.
    for (int i = 1; i <= 60; ++i) push("93", line(formatText("world %d", i)));
    EXPECT_EQ(player.m_arrWorldChat.size(), 31u);
    EXPECT_EQ(player.m_arrWorldChat[0][12], "world 60");
    EXPECT_EQ(player.m_arrAllChat.size(), 52u);
    // Private and alliance lines take turns, so the list of all channels ends with "alliance 25"
    // in front and "private 25" behind it. Of 25 each, 20 private and 21 alliance lines remain.
    for (int i = 1; i <= 25; ++i) {
        push("92", line(formatText("private %d", i), "3"));
        push("96", line(formatText("alliance %d", i), "2"));
    }
    EXPECT_EQ(player.m_arrPrivateChat.size(), 20u);
    EXPECT_EQ(player.m_arrUnionChat.size(), 21u);
    EXPECT_EQ(player.m_arrAllChat[0][12], "alliance 25");
    EXPECT_EQ(player.m_arrAllChat[1][12], "private 25");
}

TEST_F(Chat, PaymentsAreCreditedToTheirPlayer) {
    player.playerResourcesInfo.setdiamondNumber(10);
    player.m_strVipValue = "000100";
    player.m_strFirstRecharge = "0";
    // Meant for another player: no notification, and this player's balance stays at 10, as the sum
    // below proves.
    EXPECT_EQ(push("9B", "B000000001|500|500|4"), "");
    // A first amount of 0 is reported as P2 and changes nothing, not even the VIP level, although
    // the message names level 4.
    EXPECT_EQ(push("9B", "A123456789|0|500|4"), "_Net_TransType=9B _Net_RetCode=P2");
    EXPECT_EQ(player.m_strVipLevel, "0");
    EXPECT_EQ(push("9B", "A123456789|500|500|4"), "_Net_TransType=9B _RetStr=A123456789|500|500|4");
    // 10 held and 500 bought make 510. The VIP value is added as a number, so "000100" and 500
    // give "600" without leading zeros.
    EXPECT_EQ(player.playerResourcesInfo.getdiamondNumber(), 510);
    EXPECT_EQ(player.m_strVipValue, "600");
    EXPECT_EQ(player.m_strVipLevel, "4");
    EXPECT_EQ(player.m_strFirstRecharge, "1");
}

TEST_F(Chat, AnAllianceTakesItsNewMember) {
    bind();
    free();
    EXPECT_EQ(push("9C", "B000000001|0|1|1|Welcome|A007"), "");
    // The third field decides: with 0 the words are only passed on and the connection stays bound,
    // with 1 the player becomes a member of the alliance named last.
    EXPECT_EQ(push("9C", "A123456789|0|0|1|News|A007"), "_Net_TransType=9C _RetStr=News");
    EXPECT_TRUE(chat.getNetBingState());
    player.m_C_PlayerUnionInfo.set_oilDonateTimes(3);  // earlier today, to another alliance
    EXPECT_EQ(push("9C", "A123456789|0|1|1|Welcome|A007"), "_Net_TransType=9C _RetStr=Welcome _Membership=1");
    EXPECT_EQ(player.m_C_PlayerUnionInfo.get_UnionID(), "A007");
    // The 90 message carries the alliance's id, so a change of alliance ends the present bind and
    // a new one has to follow.
    EXPECT_FALSE(chat.getNetBingState());
    EXPECT_EQ(player.m_C_PlayerUnionInfo.get_oilDonateTimes(), 3) << "the next gift's price follows";
    EXPECT_EQ(sent(), "E8|A123456789|A007") << "its technologies help his ships at once";
    EXPECT_TRUE(until([&] { return waiting() == "22 90"; })) << waiting();
    // The job at the back is the 90, due within a second.
    EXPECT_LE(jobs.back().time, clock::now() + 1) << "he misses little of what its members say";

    // The same alliance once more: the count of donations must not start again at zero.
    push("9C", "A123456789|0|1|1|Promoted|A007");
    EXPECT_EQ(player.m_C_PlayerUnionInfo.get_oilDonateTimes(), 3);
}

TEST_F(Chat, AnAlarmFetchesFleetsAndAttacks) {
    GameSysMsgInfo* timed = GameSysMsgInfo::sharedGameSysMsgInfo();
    // Stands for an argument of the player's own request. The fetches that an alarm starts must
    // leave it alone, which is checked further down.
    facade.m_iTransArg1 = 7;
    timed->addSysMsg(jobId::fetchPlayer, "1", "", 5);
    EXPECT_EQ(push("95", "Wolf|attack"), "alarmWolf|attack");
    EXPECT_EQ(sent().substr(0, 2), "80");
    EXPECT_EQ(facade.m_iFollowStep, 2);
    EXPECT_EQ(jobs.size(), 1u) << "what an order has changed is still fetched";
    // Ten characters give no words to show, but fleets are fetched all the same. As request 80 is
    // still unanswered, the fetch becomes a job behind the first one.
    EXPECT_EQ(push("95", "0123456789"), "");  // too short to be told; the line is busy now
    ASSERT_EQ(jobs.size(), 2u);
    EXPECT_EQ(jobs[1].msgID, jobId::fetchFleets);
    EXPECT_EQ(facade.m_iTransArg1, 7);  // still the player's

    // While the player enters the game, what is fetched next stays as it was.
    timed->cleanGameSysMsgInfo();
    facade.m_iFollowStep = 1;
    push("95", "Wolf|attack");
    EXPECT_EQ(facade.m_iFollowStep, 1);
    ASSERT_EQ(jobs.size(), 1u);
    EXPECT_EQ(jobs[0].msgID, jobId::fetchAlarms);

    // One that arrives as he leaves keeps nobody waiting at the login.
    facade.openSocket();
    // Takes away the requests noted so far, so that the last check sees only what the push causes.
    // With the player's data cleared, the push neither tells nor sends anything.
    sent();
    player.cleanSharedPlayerInfo();
    EXPECT_EQ(push("95", "Wolf|attack"), "");
    EXPECT_EQ(sent(), "");
}

// After a plunder, and when a new day begins: all that may have changed is fetched, the marks of mail too.
TEST_F(Chat, APushWithoutWordsFetchesThePlayerHimself) {
    const PlayerRecord grown = grownPlayer();
    const PlayerRecordWriter write(grown, true);
    EXPECT_EQ(push("95", ""), "");
    EXPECT_EQ(sent(), "");
    std::string asked;
    // Twenty seconds of test time, one by one, so that jobs run in the order they fall due. The
    // inner loop answers until no request is left, because an answer can lead to the next request
    // at once.
    for (int second = 0; second < 20; ++second) {
        clock::advance(1);
        GameSysMsgInfo::sharedGameSysMsgInfo()->msgSendscheduleUpdate(0);
        for (std::string request = sent(); !request.empty(); request = sent()) {
            const std::string id = request.substr(0, 2);
            asked += id + ' ';
            answer(id == "22"   ? write.record()
                   : id == "80" ? "1800000000" + write.fleets({}) + "**" + write.ships()
                   : id == "26" ? "180000000000"
                                : "0|1|0");
        }
    }
    // Three characters for each request, so 12 cover the first four. Later ones may follow and are
    // not checked. The mark of mail comes from the "0|1|0" that answers 24.
    EXPECT_EQ(asked.substr(0, 12), "22 80 26 24 ");
    EXPECT_TRUE(player.m_bMailNotice);
}

TEST_F(Chat, ASilencedPlayerStaysSilentAfterANewStart) {
    // Without a number of seconds the screens hear of the message but get no _RetStr; with 600 the
    // end is the clock's 1800000000 plus 600.
    EXPECT_EQ(push("9D", "A123456789"), "_Net_TransType=9D");
    EXPECT_EQ(push("9D", "B000000001|600"), "");
    EXPECT_EQ(push("9D", "A123456789|600"), "_Net_TransType=9D _RetStr=600");
    EXPECT_EQ(facade.m_strStopTime, "1800000600");
    // Reads the store afresh, so the value must have been saved and not merely be held in memory.
    store::reload();
    EXPECT_EQ(store::getText("stopTime"), "1800000600");
}

TEST_F(Chat, MessagesAtRandomDoNoHarm) {
    // A fixed seed makes the generator give the same numbers in each run, so a failure can be
    // repeated.
    std::mt19937 random(1);
    const std::string samples[] = {message("93", line("Hi")), message("9B", "A123456789|500|500|4"),
                                   message("9C", "A123456789|0|1|1|Welcome|A007"),
                                   message("9D", "A123456789|600"), message("95", "07Attack 1234")};
    // Each of the five samples gets 4,000 rounds; the 5 has to follow the length of the array.
    // Nothing is expected of a single message, only that the player's data can still be worked
    // out, shown and asked about afterwards.
    for (int i = 0; i < 20'000; ++i) chat.netReadSuccess(changedAtRandom(samples[i % 5], random));
    player.Calculated_on_basic_data();
    EXPECT_LE(player.m_arrAllChat.size(), 60u);
    EXPECT_GT(askEverything(player), 0u);
}

// --- Prompts that the game shows by itself.

using Prompts = SentMessagesTest;

TEST_F(Prompts, SpeakOfWhatWasAskedFor) {
    // The level that the prompt for skill 12 has to name; skill 13 gets none and stays without a
    // prompt.
    player.playerCommanderInfo.set_commanderSkillLevel(12, 7);
    const struct {
        const char* code;
        int argument;
        std::string text;
    } cases[] = {
        {"17900", 0, gameText("friend_scene_save_ok")},
        {"1096", 0, gameText("AllianceDBAccess loadBysql valid, db error")},
        {"16300", 16, gameText("use_prop_success", gameText("sample_prop_name_16"))},
        {"16300", 3001, ""},
        {"16400", 3001, gameText("buyPropPrompt", gameText("sample_prop_name_3001"))},
        {"11110", 12, gameText("promptSkillLevelUp", gameText("sample_skill_name_112"), 7)},
        {"11110", 13, ""},
        {"11130", 4, gameText("reputation_prompt_success", 1000)},
        {"11130", 5, ""},
        {"EB00", 0, gameText("donateSuccess2")},
        {"8123", 0, ""},
        {"17", 0, ""},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.code);
        heard.clear();
        facade.m_iTransArg1 = each.argument;
        facade.addMsgByNo(2, each.code);
        EXPECT_EQ(prompt(), each.text);
    }
    // These prompts are shown at once, so none of them may be left in the waiting list.
    EXPECT_TRUE(facade.m_pPendingPrompts.empty());
}

TEST_F(Prompts, FinishedWorkWaitsForItsTurn) {
    const int level = player.playerBuildingInfo.levelOf(11);
    const std::string shipyard = gameText("sample_build_name_06");
    // Finished work goes into the waiting list in order of arrival. "511" and "711" both name the
    // building at place 11, the first with its present level, the second with the level after it.
    for (const char* code : {"511", "711", "106", "426", "601"}) facade.addMsgByNo(0, code);
    EXPECT_EQ(facade.m_pPendingPrompts, (std::vector<std::string>{
                                            gameText("promptBuildFinish", shipyard, level),
                                            gameText("promptBuildFinish", shipyard, level + 1),
                                            gameText("promptProduceFinish", gameText("sample_ship_name_b1")),
                                            gameText("promptResearchFinish", gameText("sample_tech_name_26")),
                                            gameText("promptProduceFinish", gameText("sample_prop_name_501")),
                                        }));
    EXPECT_EQ(prompt(), "");
    // A prompt that already waits is not added twice, so the count stays at 5.
    facade.addMsgAry(facade.m_pPendingPrompts[0]);
    EXPECT_EQ(facade.m_pPendingPrompts.size(), 5u);
    // One removal more than there are prompts: on an empty list it must do nothing.
    for (int i = 0; i < 6; ++i) facade.removeMsgAry();
    EXPECT_TRUE(facade.m_pPendingPrompts.empty());
}

TEST_F(Prompts, ANewCommanderLevelIsToldToTheWorld) {
    // Sets the first reward to a known one, so that the prompt ends in "Gold:500 ".
    GamePlayerTaskOne::sharedGamePlayerTaskOne2()->rewards[0] = {"", "Gold", 500, 0};
    const std::string level = gameText("promptBuildFinish", gameText("congratulations"), 3) + " !!!     ";
    // With this code the first argument is the new level, told before the reward. Only that part
    // goes into the world chat, on channel 4. With 0, as below, there is no new level and the
    // world hears nothing.
    facade.addMsgByNo(3, "11010");
    EXPECT_EQ(prompt(), level + gameText("promptTaskFinish") + "Gold:500 ");
    ASSERT_EQ(player.m_arrWorldChat.size(), 1u);
    EXPECT_EQ(player.m_arrWorldChat[0][12], level);
    EXPECT_EQ(player.m_arrWorldChat[0][3], "4");
    heard.clear();
    facade.addMsgByNo(0, "11010");
    EXPECT_EQ(prompt(), gameText("promptTaskFinish") + "Gold:500 ");
    EXPECT_EQ(player.m_arrWorldChat.size(), 1u);
}

}  // namespace
