#include <gmock/gmock.h>

#include <random>

#include "game/launch/GameApplication.h"
#include "game/net/GameSysChatLogic.h"
#include "game/net/GameSysMsgInfo.h"
#include "tests/support/SampleReplies.h"
#include "tests/support/SentMessages.h"

// Requests of the player, timed jobs, pushes, lost replies and the background, all at once.

namespace {

class Interplay : public SentMessagesTest {
protected:
    Interplay() {
        PlayerRecord fresh;
        fresh.m_strNickName = "Admiral";
        fresh.m_lUpdateTime = clock::now();
        const PlayerRecordWriter write(fresh, true);
        for (const char* id : {"22", "30", "34", "36", "40", "77"}) replies[id] = write.record();
        const std::string time = "1800000000", fleets = write.fleets({});
        replies["80"] = time + fleets + "**" + write.ships();
        replies["83"] = "0" + time + fleets;
        replies["26"] = time + "00";
        replies["24"] = "0|0|1";
        replies["C5"] = "1|0|1||";
        replies["78"] = "Ann#1";
        player.m_strNickName = "Admiral";
    }

    // A second passes; what is in flight then is answered, or its reply lost.
    void pass(bool lost = false) {
        clock::advance(1);
        GameSysMsgInfo::sharedGameSysMsgInfo()->msgSendscheduleUpdate(0);
        const std::string request = sent();
        if (request.empty() || !facade.m_bNetBusy) return;
        const std::string id = request.substr(0, 2);
        log += id + (lost ? "! " : " ");
        if (lost)
            lose();
        else
            answer(replies[id]);
    }

    std::map<std::string, std::string> replies;
    std::string log;
    std::mt19937 random{7};
};

}  // namespace

// Two minutes later everything has been fetched, and nothing but the player record is asked for.
TEST_F(Interplay, ComesToRest) {
    GameApplication game;
    GameSysChatLogic& chat = *GameSysChatLogic::sharedGameSysChatLogic();
    for (int round = 0; round < 500; ++round) {
        log.clear();
        for (int i = 0; i < 20; ++i) {
            switch (random() % 9) {
                case 0:
                    if (facade.m_bNetBusy) break;
                    facade.m_iFollowStep = 3;
                    facade.GiftC5(1);
                    log += "(enter) ";
                    break;
                case 1:
                    facade.newMsgFromSoketLong("95", "alarm 123456789");
                    log += "(alarm) ";
                    break;
                case 2:
                    game.applicationDidEnterBackground();
                    clock::advance(random() % 100);
                    game.applicationWillEnterForeground();
                    log += "(rest) ";
                    break;
                case 3:
                    facade.sendRequest("30", {});
                    break;
                case 4:
                    facade.openSocket();
                    log += "(give up) ";
                    break;
                case 5:
                    facade.sendRequest("77", {});
                    break;
                case 6:
                    chat.chatSysClose();
                    chat.netReadSuccess("113000020270115080000" + std::string("9000"));
                    log += "(chat) ";
                    break;
                default:
                    break;
            }
            pass(random() % 4 == 0);
        }
        for (int second = 0; second < 120; ++second) pass();
        log += "| ";
        const std::size_t settled = log.size();
        for (int second = 0; second < 30; ++second) pass();
        ASSERT_THAT(log.substr(settled), testing::AnyOf("", "22 ")) << log;
        ASSERT_EQ(facade.m_iFollowStep, 0) << log;
        ASSERT_FALSE(facade.m_bNetBusy) << log;
    }
}
