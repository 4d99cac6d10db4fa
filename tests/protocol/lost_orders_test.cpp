#include "game/core/OneOf.h"
#include "localserver/PlayerRecordWriter.h"
#include "tests/support/SamplePlayer.h"
#include "tests/support/SentMessages.h"

namespace {

using Texts = std::vector<std::string>;

class LostOrders : public SentMessagesTest {
protected:
    LostOrders() {
        GameSysMsgInfo::sharedGameSysMsgInfo()->cleanGameSysMsgInfo();
        static_cast<PlayerRecord&>(player) = grownPlayer();
        player.playerResourcesInfo.setdiamondNumber(1000);
        player.Calculated_on_basic_data();
    }

    int buy() { return facade.sendRequest("64", {player.m_strPlayerID, "13", "101"}); }
    // The server's next record comes, with so many crystals.
    void recordComes(int crystals) {
        PlayerRecord now = player;
        now.playerResourcesInfo.setdiamondNumber(crystals);
        answer(PlayerRecordWriter(now, true).record(), "00", "22");
    }
    // What has become of requests since the last call: ids with codes. "~" stands before what the player does
    // not hear.
    Texts told() {
        Texts texts;
        for (const auto& [name, payload] : heard) {
            const Dict& said = payload.dict();
            const std::string id = said.get("_Net_TransType"), code = said.get("_Net_RetCode");
            if (!isOneOf(id, {"22", "27", "B0"}))
                texts.push_back((said.contains("_Net_InBackground") ? "~" : "") + id + " " + code);
        }
        heard.clear();
        return texts;
    }
};

TEST_F(LostOrders, TheRecordAnswersForALostReply) {
    for (auto [crystals, outcome] : {std::pair{902, "64 "}, {1000, "64 L2"}}) {
        SCOPED_TRACE(outcome);
        player.playerResourcesInfo.setdiamondNumber(1000);
        ASSERT_EQ(buy(), kRequestSent);
        sent();
        lose();
        EXPECT_EQ(told(), Texts{"~64 3"}) << "nobody knows yet";
        EXPECT_TRUE(facade.isPlayerWaiting());
        pass(1);
        EXPECT_EQ(sent().substr(0, 2), "22");
        recordComes(crystals);
        EXPECT_EQ(told(), Texts{outcome});
        EXPECT_FALSE(facade.isPlayerWaiting());
    }
}

// The server may have refused it.
TEST_F(LostOrders, AnUnreadableReplyToWhatWasNotDoneKeepsItsText) {
    buy();
    EXPECT_EQ(answer("?"), "96");
    EXPECT_EQ(told(), Texts{"~64 96"});
    recordComes(1000);
    EXPECT_EQ(told(), Texts{"64 96"});
}

TEST_F(LostOrders, WhatNeverLeftSaysSoAtOnce) {
    buy();
    facade.netShortRetFail("1");
    pass(1);
    EXPECT_EQ(told(), Texts{"64 1"});
    EXPECT_FALSE(facade.isOrderInDoubt());
}

// On a line that is dead for longer than anybody waits.
TEST_F(LostOrders, TheNextOrderWaitsForWhatHasBecomeOfTheLastOne) {
    struct Case {
        int crystals;
        const char *sent, *told;
    };
    for (const Case& test : {Case{1000, "64", ""}, Case{902, "", "64 L5"}, Case{0, "", "64 1"}}) {
        SCOPED_TRACE(test.told);
        player.playerResourcesInfo.setdiamondNumber(1000);
        buy();
        lose();
        told();
        for (int second = 0; second < 10; ++second) {
            pass(1);
            if (facade.m_bNetBusy) lose();
        }
        EXPECT_EQ(told(), Texts{"64 L3"});
        EXPECT_FALSE(facade.isPlayerWaiting());

        sent();
        ASSERT_EQ(buy(), kRequestSent);
        EXPECT_TRUE(facade.isPlayerWaiting());
        EXPECT_EQ(buy(), kRequestBusy);
        pass(1);
        EXPECT_EQ(sent().substr(0, 2), "22");
        if (test.crystals)
            recordComes(test.crystals);
        else
            pass(10);
        facade.sendNext();
        EXPECT_EQ(sent().substr(0, 2), test.sent);
        EXPECT_EQ(told(), *test.told ? Texts{test.told} : Texts{});
        free();
        told();
    }
}

// Whoever has waited for twenty seconds may go on; his order stays in doubt.
TEST_F(LostOrders, TheWaitLockForgetsNoOrder) {
    buy();
    EXPECT_TRUE(facade.giveUpWaiting());
    EXPECT_FALSE(facade.isPlayerWaiting());
    EXPECT_TRUE(facade.isOrderInDoubt());
    facade.UnionE1(1);
    EXPECT_FALSE(facade.giveUpWaiting()) << "a question";
    facade.openSocket();
    EXPECT_FALSE(facade.isOrderInDoubt());
}

TEST_F(LostOrders, WhatNoRecordKnowsIsLeftToThePlayer) {
    facade.MailTopF4("Ann", "Hello", "Ships?");
    lose();
    pass(1);
    EXPECT_EQ(told(), (Texts{"~F4 3", "F4 L3"}));
    EXPECT_FALSE(facade.isOrderInDoubt());
}

// --- What repeating costs nothing goes out again by itself.

TEST_F(LostOrders, SettingsAreSavedInTheEnd) {
    GamePlayerFleet fleet;
    const int ship = 6;
    player.playerShipInfo.setShipQuantity(ship, 50);
    fleet.setDiverErurQuantity(1, ship, 40);
    const GamePlayerInfo old = player;
    struct Case {
        const char* id;
        std::function<int()> save;
        std::function<bool()> holds;
        std::string reply;
    };
    GamePlayerFleet& defence = player.playerShipInfo.m_C_DefendFleet;
    const Case cases[] = {
        {"84", [&] { return facade.ShipPK84(&fleet); },
         [&] { return defence.getDiverErurIndex(1) == ship && defence.getDiverErurQuantity(1) == 40; },
         "0" + fleet.getDefendInfo(1)},
        {"C2", [&] { return facade.GiftC2(1, 0, 1, 1, 0); },
         [&] { return player.m_C_PlayerConfigInfo.get_m_iAutoStayHere_For_Open_Mining() == 1; }, "010110"},
    };
    for (const Case& test : cases) {
        SCOPED_TRACE(test.id);
        ASSERT_EQ(test.save(), kRequestSent);
        const std::string request = sent();
        for (int times = 0; times < 2; ++times) {
            lose();
            EXPECT_EQ(told(), Texts{std::string("~") + test.id + " 3"});
            answer(PlayerRecordWriter(old, true).record(), "00", "22");
            EXPECT_TRUE(test.holds()) << "the record does not know it yet";
            pass(2);
            EXPECT_EQ(sent(), request);
        }
        EXPECT_EQ(answer(test.reply), "00");
        answer(PlayerRecordWriter(player, true).record(), "00", "22");
        GameSysMsgInfo::sharedGameSysMsgInfo()->cleanGameSysMsgInfo();
        pass(5);
        EXPECT_EQ(sent(), "");
        EXPECT_TRUE(test.holds());
        free();
        told();
    }
}

}  // namespace
