/*
 * Checks how a reply or a failed connection finds its way from the network facade to the scenes. A
 * test sets the awaited request id, hands in a reply or a failure, lets the notification pool run
 * and compares which scenes heard what, in order. Tables of cases then check what a refusal
 * changes in the player's data before it is told. The awaited id has to be set anew before each
 * reply, since handling one can change it.
 */
#include <algorithm>
#include <functional>
#include <set>

#include "game/Gameplayerinfo/GamePlayerArena.h"
#include "game/core/OneOf.h"
#include "game/net/GameSysMsgInfo.h"
#include "tests/support/SampleReplies.h"
#include "tests/support/SentMessages.h"

// The way of every reply: whose it is, what a refusal still tells, and which scene hears of it.

namespace {

using namespace notification;

class Dispatch : public SentMessagesTest {
protected:
    // A reply of one id while another is awaited.
    void reply(std::string_view id, const std::string& body, std::string_view code = "00") {
        // The head repeats the body's length and carries the result code, while the id is also
        // given by itself. Nothing here sets the awaited id; that is left to the caller, so that a
        // test can let the two differ.
        heard.clear();
        facade.netReturnNotifyToLogingScene(
            {{"_Net_TransType", std::string(id)},
             {"_Net_Ret_HeadContent", formatText("113%04d20270115080000%s%s", body.size(), id, code)},
             {"_Net_Ret_BodyContent", body}});
        GameSysNotifyPool::sharedGameSysNotifyPool()->msgSendscheduleUpdate(0);
    }
    // "id code" for each scene that hears of an error, "id" for a reply, a text as it is.
    std::vector<std::string> scenes() const {
        // Keeps the order in which the notifications came, so comparing two lists also compares
        // their order. The server list's error comes as a bare code, without the request's id.
        std::vector<std::string> found;
        for (const auto& [name, payload] : heard) {
            std::string said = payload.isText() ? payload.text() : payload.dict().get("_Net_TransType");
            if (payload.dict().contains("_Net_RetCode")) said += " " + payload.dict().get("_Net_RetCode");
            found.push_back(name + " " + said);
        }
        return found;
    }
    static std::string at(const char* scene, std::string_view said) {
        return formatText("%s %s", scene, said);
    }
};

using Scenes = std::vector<std::string>;

TEST_F(Dispatch, KnowsEveryReplyOnce) {
    std::set<std::string> known;
    // insert() reports false for an id that is already in the set, which is how a second row
    // shows.
    for (const std::string& id : registeredIds())
        EXPECT_TRUE(known.insert(id).second) << id << " has two rows";
}

TEST_F(Dispatch, ALoginTakesOnlyItsOwnReply) {
    // The login awaits 11 and gets 20. The error names the awaited id, not the one received, and
    // the player's data stays as it was.
    facade.m_strTransType = "11";
    reply("20", "anything");
    EXPECT_EQ(scenes(), Scenes{at(homeError, "11 B1")});
    EXPECT_EQ(player.m_strPlayerID, "A123456789");

    // Request 22 is no such login: a 24 that comes instead is handled as a 24, and the awaited id
    // changes with it.
    facade.m_strTransType = "22";
    player.m_bMailNotice = false;
    reply("24", "1|0|0");
    EXPECT_EQ(scenes(), Scenes{at(mainReply, "24")});
    EXPECT_EQ(facade.m_strTransType, "24");
    EXPECT_TRUE(player.m_bMailNotice);
}

TEST_F(Dispatch, WithoutAHandlerTheScreensGetTheReply) {
    // Set to zero first, so that a value above zero can only come from the calculation that
    // follows the reply.
    player.m_iMetalMax = 0;
    facade.m_strTransType = "27";
    reply("27", "x");
    EXPECT_EQ(scenes(), Scenes{at(mainReply, "27")});
    EXPECT_GT(player.m_iMetalMax, 0);  // worked out anew
}

// Every code that the game knows, of every request.
TEST_F(Dispatch, EveryCodeReachesItsScene) {
    const std::string codes =
        "01 03 06 07 11 12 13 23 25 26 27 28 29 30 31 32 35 36 37 38 39 40 70 96 A0 A1 A2 B1 C6 CK CL CM D1 "
        "D2 "
        "D6 EA G1 G2 G5 G6 G7 H1 H2 xx";
    for (const std::string& id : registeredIds()) {
        for (const std::string& code : splitText(codes, " ")) {
            const std::string said = id + " " + code;
            // Built in the order the scenes are told. D6 goes to both scenes before the usual way
            // begins, so 01 with D6 makes five entries: main, home, server list, main, home.
            Scenes expected;
            if (code == "D6") expected = {at(mainError, said), at(homeError, said)};
            if (id == "01") expected.push_back(at(serverListError, code));
            if (!isLogin(id)) expected.push_back(at(mainError, said));
            if (isLogin(id) || id == "01" || id == "02") expected.push_back(at(homeError, said));
            facade.m_strTransType = id;
            // With this argument a refused list reaches the scenes at the first refusal. Otherwise
            // it may be asked for a second time first, as ARefusedListIsAskedForOnceMoreByName
            // shows.
            facade.m_strTransArg2 = "DNS";
            reply(id, "", code);
            EXPECT_EQ(scenes(), expected);
        }
    }
}

TEST_F(Dispatch, ARefusedListIsAskedForOnceMoreByName) {
    for (bool isServers : {true, false}) {
        ASSERT_EQ(isServers ? facade.ServergetServerList("1", true) : facade.ServergetPayList("1"), 0);
        const std::string asked = sent();
        // The first refusal is kept from the screens and the same request goes out again. The
        // second one is told and sends nothing more, so a server that keeps refusing causes no
        // endless loop.
        EXPECT_EQ(answer("", "A0"), "");
        EXPECT_EQ(sent(), asked);
        EXPECT_EQ(answer("", "A0"), "A0");
        EXPECT_EQ(sent(), "");
    }
}

TEST_F(Dispatch, AFailedConnectionReachesItsScene) {
    for (const std::string& id : registeredIds()) {
        // Later lines add to this or replace it. Requests 22 and 27 end as an ordinary 27 for the
        // main scene, without an error code, and the ids that begin with 7 tell only the world
        // scene, with the bare code.
        Scenes expected = {at(isLogin(id) ? homeError : mainError, id + " 3")};
        if (id == "01") expected.insert(expected.begin(), at(serverListError, "3"));
        if (id == "01" || id == "02") expected.push_back(at(homeError, id + " 3"));
        if (id == "22" || id == "27") expected = {at(mainReply, "27")};
        if (isOneOf(id, {"70", "71", "72", "73", "74", "75", "76", "77", "7B"}))
            expected = {at(worldError, "3")};
        facade.m_strTransType = id;
        facade.m_strTransArg2 = "DNS";
        heard.clear();
        facade.netReturnErrorLogingScene("3");
        GameSysNotifyPool::sharedGameSysNotifyPool()->msgSendscheduleUpdate(0);
        EXPECT_EQ(scenes(), expected);
    }
}

TEST_F(Dispatch, ALoginWithoutARoleKeepsWhatIsThere) {
    struct Case {
        std::string_view id, code;
        bool forgetsPrompts = false, forgetsPlayer = false;
    };
    // The first element names its type so that the type of the list can be deduced; bare braces
    // alone would not do. Flags left out are false: only 10 with A1 forgets the player, and only
    // 10 and 20 with A1 drop the prompts.
    for (const Case& test : {Case{"10", "A1", true, true},
                             {"11", "C6"},
                             {"20", "A1", true},
                             {"20", "C6"},
                             {"21", "A1"},
                             {"22", "A1"}}) {
        SCOPED_TRACE(test.id);
        // Filled again for every case, since the one before may have emptied them.
        facade.m_pPendingPrompts = {"prompt"};
        player.m_strPlayerID = "A123456789";
        facade.m_strTransType = test.id;
        reply(test.id, "", test.code);
        EXPECT_EQ(facade.m_pPendingPrompts.empty(), test.forgetsPrompts);
        EXPECT_EQ(player.m_strPlayerID.empty(), test.forgetsPlayer);
    }
}

TEST_F(Dispatch, TheServersOwnWordsReachTheScreens) {
    facade.m_strTransType = "E1";
    reply("E1", "The harbour is closed.", "D6");
    // Main and home for the D6 itself, then the request's usual scene once more.
    ASSERT_EQ(heard.size(), 3u);
    for (const auto& [name, payload] : heard)
        EXPECT_EQ(payload.dict().get("retData"), "The harbour is closed.") << name;
}

// What a refusal brings is applied before the screens hear of it; only the first rule that fits counts.
TEST_F(Dispatch, RefusalsStillTellSomething) {
    const PlayerRecord other = grownPlayer();
    const PlayerRecordWriter write(other, true);
    const std::string record = write.record(), resources = write.resources(), membership = write.membership();
    GamePlayerArena& arena = *GamePlayerArena::sharedGamePlayerArena();
    auto wholeRecord = [&] { return player.m_strNickName == other.m_strNickName; };
    // The name must still differ while the amounts agree. This tells a reply that brought
    // resources alone from one that brought the whole record.
    auto onlyResources = [&] {
        return player.m_strNickName != other.m_strNickName &&
               player.playerResourcesInfo.amounts == other.playerResourcesInfo.amounts;
    };
    auto nothing = [&] {
        return player.m_strNickName != other.m_strNickName &&
               player.playerResourcesInfo.amounts != other.playerResourcesInfo.amounts;
    };
    // The argument is put in place before the reply, holds() is asked after it, and forScreen is
    // what the screens must find as retData.
    struct Case {
        std::string_view id, code;
        std::string body;
        std::function<bool()> holds;
        int argument = 0;
        std::string forScreen = {};
    };
    // Neighbouring rows differ in one thing to show where a rule ends. Code 13 applies the record
    // for request 35 and code 14 does not; a record short of its first character changes nothing.
    // For C1 the argument chooses: 1 gives one free draw, 2 gives five paid ones, 3 gives none.
    // For EF, 379 characters after the membership are not passed on, 380 are.
    const Case cases[] = {
        {"A1", "26", record, wholeRecord},
        {"D2", "31", record, wholeRecord},
        {"40", "01", record, wholeRecord},
        {"35", "13", record, wholeRecord},
        {"35", "14", record, nothing},
        {"40", "01", record.substr(1), nothing},
        {"B1", "12", resources, onlyResources},
        {"BA", "D1", "5",
         [&] { return player.m_iAnnounceState == 5 && player.playerGiftInfo.get_getPopularityCount() == 1; }},
        {"C1", "37", "", [&] { return player.playerGiftInfo.freeDraws == 1; }, 1},
        {"C1", "37", "", [&] { return player.playerGiftInfo.paidDraws == 5; }, 2},
        {"C1", "37", "",
         [&] { return player.playerGiftInfo.freeDraws + player.playerGiftInfo.paidDraws == 0; }, 3},
        {"C4", "D1", "", [&] { return player.m_strFirstRecharge == "9"; }},
        {"C4", "D2", "", [&] { return player.m_strFirstRecharge == "0"; }},
        {"C6", "CK", "7|2|2|x|", [&] { return player.m_C_NoticeInfo.m_bNewNotice; }},
        {"C7", "D1", "7|5|3|x|", [&] { return player.m_C_NoticeInfo.m_iRewardCount == 5; }},
        {"G4", "G5", "", [&] { return !arena.rewardWaiting && arena.hasReward; }},
        {"G4", "G6", "", [&] { return arena.rewardWaiting && !arena.hasReward; }},
        {"83", "99", "", [&] { return sent().starts_with("80"); }},
        {"G2", "38", "", [&] { return sent().starts_with("80"); }},
        {"EF", "38", "", [&] { return sent().starts_with("80"); }},
        {"EH", "EA", "Ann", nothing, 0, "Ann"},
        {"EF", "EA", write.items() + "|" + membership + "|" + std::string(379, '1'),
         [&] { return player.m_C_PlayerUnionInfo.isInUnion(); }},
        {"EF", "EA", write.items() + "|" + membership + "|" + std::string(380, '1'),
         [&] { return player.m_C_PlayerUnionInfo.isInUnion(); }, 0, std::string(380, '1')},
        {"ED", "EA", membership + "|box", [&] { return player.m_C_PlayerUnionInfo.isInUnion(); }, 0, "box"},
    };
    for (const Case& test : cases) {
        SCOPED_TRACE(formatText("%s %s %s", test.id, test.code, test.body.substr(0, 20)));
        // Every case starts from an empty player without open requests or jobs. Otherwise what an
        // earlier case applied could make a later check pass.
        free();
        player.cleanSharedPlayerInfo();
        player.playerGiftInfo.cleanSharedGiftInfo();
        GameSysMsgInfo::sharedGameSysMsgInfo()->cleanGameSysMsgInfo();
        // Both start as true, so the G5 and G6 rows can show that exactly one of them is cleared.
        arena.rewardWaiting = arena.hasReward = true;
        facade.m_strTransType = test.id;
        facade.m_iTransArg1 = test.argument;
        reply(test.id, test.body, test.code);
        EXPECT_TRUE(test.holds());
        ASSERT_EQ(scenes(), Scenes{at(mainError, formatText("%s %s", test.id, test.code))});
        EXPECT_EQ(heard[0].second.dict().get("retData"), test.forScreen);
    }
}

TEST_F(Dispatch, ARefusedPurchaseBringsTheLimitedShop) {
    // Five characters for each entry: 20105, 20225 and 20075.
    const std::string entries = "201052022520075";
    facade.m_strTransType = "H2";
    reply("H2", entries, "H1");
    EXPECT_EQ(player.m_arrShop1, (Scenes{"20105", "20225", "20075"}));
    // Each of the three entries is also sorted into one of the other lists, which hold three
    // between them.
    EXPECT_EQ(player.m_arrShop2.size() + player.m_arrShop3.size() + player.m_arrShop4.size(), 3u);
    // The entries sent next are the same, so only this mark explains why 20105 is gone from the
    // list.
    player.m_c_PlayerConters.addContersByPos(21);  // the one-time offer, the first entry, is taken
    reply("H2", entries, "H2");
    EXPECT_EQ(player.m_arrShop1, (Scenes{"20225", "20075"}));
}

}  // namespace
