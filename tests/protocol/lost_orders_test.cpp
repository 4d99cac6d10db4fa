#include "game/core/GameBaseTextLoader.h"
#include "game/core/OneOf.h"
#include "localserver/PlayerRecordWriter.h"
#include "tests/support/SampleReplies.h"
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
    // The server's next record comes, with this change; or with so many crystals.
    void recordComes(const std::function<void(PlayerRecord&)>& change) {
        PlayerRecord now = player;
        change(now);
        answer(PlayerRecordWriter(now, true).record(), "00", "22");
    }
    void recordComes(int crystals) {
        recordComes([&](PlayerRecord& now) { now.playerResourcesInfo.setdiamondNumber(crystals); });
    }
    // What has become of requests since the last call: ids with codes. "~" stands before what the player does
    // not hear.
    Texts told() {
        Texts texts;
        for (const auto& [name, payload] : heard) {
            const Dict& said = payload.dict();
            const std::string id = said.get("_Net_TransType"), code = said.get("_Net_RetCode");
            if (!isOneOf(id, {"22", "27", "93", "B0"}))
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

// Enemies, friends, yards and time change him, too.
TEST_F(LostOrders, OnlyWhatTheOrderLeavesTellsOfIt) {
    using Change = std::function<void(PlayerRecord&)>;
    const Change isRaided = [](PlayerRecord& now) {
        for (int resource : {GamePlayerResourcesInfo::Metal, GamePlayerResourcesInfo::Money})
            now.playerResourcesInfo.amounts[resource] /= 2;
    };
    const Change hasNewShips = [](PlayerRecord& now) { now.playerShipInfo.setShipQuantity(5, 99); };
    const Change hasMoreCrystals = [](PlayerRecord& now) { now.playerResourcesInfo.addDiamond(50); };
    struct Case {
        const char *name, *id;
        Change change;
        const char* told;
    };
    const Case cases[] = {
        {"a purchase and a raid", "64", isRaided, "L2"},
        {"a purchase and crystals that were paid for", "64", hasMoreCrystals, "L3"},
        {"a draw and crystals that were paid for", "C1", hasMoreCrystals, "L3"},
        {"an item of which the workshop makes more", "63",
         [](PlayerRecord& now) { now.playerPropInfo.addPropQuantity_By_PropID(501, 4); }, "L3"},
        {"a campaign fight and a raid", "D2", isRaided, "L2"},
        {"a campaign fight whose energy is back", "D2", [](PlayerRecord&) { clock::advance(1800); }, "L3"},
        {"scouts and a raid", "72", isRaided, "L3"},
        {"scouts", "72", [](PlayerRecord& now) { now.playerResourcesInfo.addMoney(-9); }, "L4"},
        {"an alliance accepts him", "64",
         [](PlayerRecord& now) { now.m_C_PlayerUnionInfo.Join_The_Union("A001", "08Lanterns0000000000"); },
         "L2"},
        {"a yard delivers", "64", hasNewShips, "L2"},
        {"ships that nobody builds", "50", [](PlayerRecord&) {}, "L2"},
        {"ships that are ready at once", "50", hasNewShips, "L3"},
        {"a prize of ships", "C7", hasNewShips, "L3"},
        {"a prize of crystals", "C7", hasMoreCrystals, "L1"},
    };
    for (const Case& test : cases) {
        SCOPED_TRACE(test.name);
        const PlayerRecord before = player;
        ASSERT_EQ(facade.sendRequest(test.id, {player.m_strPlayerID}), kRequestSent);
        lose();
        recordComes(test.change);
        EXPECT_EQ(told(), Texts{formatText("%s %s", test.id, test.told)});
        static_cast<PlayerRecord&>(player) = before;
        free();
    }
}

// Their list may come later than the player's order, and a point of energy may come back meanwhile.
TEST_F(LostOrders, AFleetThatHasSailedIsKnownByItsEnergy) {
    player.m_C_PlayerShipInfoPK.cleanSharedShipInfoPK();
    for (auto [secondsToNext, energy, outcome] :
         {std::tuple{900, 10, "81 L2"}, {900, 9, "81 "}, {1, 11, "81 L2"}, {1, 10, "81 "}}) {
        SCOPED_TRACE(formatText("%d points, the next in %d s", energy, secondsToNext));
        player.playerCommanderInfo.energy = 10;
        player.playerCommanderInfo.setCommanderEnergyTime(secondsToNext);
        ASSERT_EQ(facade.sendRequest("81", {player.m_strPlayerID}), kRequestSent);
        sent();
        lose();
        pass(1);
        EXPECT_EQ(sent().substr(0, 2), "80");
        answer(sampleReplies(player)["80"]);
        pass(1);
        recordComes([&](PlayerRecord& now) { now.playerCommanderInfo.energy = energy; });
        EXPECT_EQ(told(), Texts{outcome});
        player.m_C_PlayerShipInfoPK.cleanSharedShipInfoPK();
        free();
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
    facade.netShortRetFail(NetFailure::connectFailed);
    pass(1);
    EXPECT_EQ(told(), Texts{"64 1"});
    EXPECT_FALSE(facade.isOrderInDoubt());
}

// Nothing could be asked while the game was away.
TEST_F(LostOrders, PatienceBeginsAnewAfterTheBackground) {
    buy();
    lose();
    told();
    clock::advance(60);
    GameSysMsgInfo::sharedGameSysMsgInfo()->m_lForegroundTime = clock::now();
    pass(9);
    EXPECT_EQ(told(), Texts{});
    recordComes(902);
    EXPECT_EQ(told(), Texts{"64 "});
}

// On a line that is dead for longer than anybody waits.
TEST_F(LostOrders, TheNextOrderWaitsForWhatHasBecomeOfTheLastOne) {
    using Change = std::function<void(PlayerRecord&)>;
    const Change same = [](PlayerRecord&) {};
    const Change pays = [](PlayerRecord& now) { now.playerResourcesInfo.addDiamond(-98); };
    const Change hasNewShips = [](PlayerRecord& now) { now.playerShipInfo.addShipQuantity(5, 9); };
    struct Case {
        const char *name, *id;
        Change change;
        const char *sent, *told;
    };
    const Case cases[] = {
        {"a purchase that was not made", "64", same, "64", ""},
        {"a purchase that was made", "64", pays, "", "64 L5"},
        {"a purchase of which nothing is heard", "64", nullptr, "", "64 1"},
        {"ships that nobody has built", "50", same, "50", ""},
        {"ships that may have been built meanwhile", "50", hasNewShips, "", "50 L6"},
        {"scouts, whose pay always may hide", "72", same, "72", ""},
    };
    for (const Case& test : cases) {
        SCOPED_TRACE(test.name);
        const PlayerRecord before = player;
        auto order = [&] { return facade.sendRequest(test.id, {player.m_strPlayerID}); };
        order();
        lose();
        told();
        for (int second = 0; second < 10; ++second) {
            pass(1);
            if (facade.m_bNetBusy) lose();
        }
        EXPECT_EQ(told(), Texts{formatText("%s L3", test.id)});
        EXPECT_FALSE(facade.isPlayerWaiting());

        sent();
        ASSERT_EQ(order(), kRequestSent);
        EXPECT_TRUE(facade.isPlayerWaiting());
        EXPECT_EQ(order(), kRequestBusy);
        pass(1);
        EXPECT_EQ(sent().substr(0, 2), "22");
        if (test.change)
            recordComes(test.change);
        else
            pass(10);
        facade.sendNext();
        EXPECT_EQ(sent().substr(0, 2), test.sent);
        EXPECT_EQ(told(), *test.told ? Texts{test.told} : Texts{});
        static_cast<PlayerRecord&>(player) = before;
        free();
        told();
    }
}

// He was told to look, and found everything as it had been.
TEST_F(LostOrders, WhatShowsLaterIsTold) {
    struct Strip : Object {
        void hear(const Payload& payload) { text = payload.text(); }
        std::string text;
    };
    const auto strip = make<Strip>();
    NotificationCentre::sharedNotificationCentre()->addObserver(strip.get(), &Strip::hear,
                                                                notification::mainPrompt);
    GameBaseTextLoader::sharedGameBaseTextLoaderWithSetList("translation_en.plist");
    struct Case {
        const char* id;
        std::function<void(PlayerRecord&)> change;
        const char* told;
    };
    const Case cases[] = {
        {"64", [](PlayerRecord& now) { now.playerResourcesInfo.addDiamond(-98); }, "netretcode_L1"},
        {"50", [](PlayerRecord& now) { now.playerShipInfo.addShipQuantity(5, 9); }, "netretcode_L3"},
        {"64", [](PlayerRecord&) {}, ""},
    };
    for (const Case& test : cases) {
        SCOPED_TRACE(test.told);
        ASSERT_EQ(facade.sendRequest(test.id, {player.m_strPlayerID}), kRequestSent);
        lose();
        for (int second = 0; second < 10; ++second) {
            pass(1);
            if (facade.m_bNetBusy) lose();
        }
        told();
        strip->text = "";
        recordComes(test.change);
        EXPECT_EQ(strip->text, *test.told ? gameText(test.told) : "");
        EXPECT_EQ(told(), Texts{});
        free();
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
    facade.UserCheckLine27();
    EXPECT_FALSE(facade.isPlayerWaiting()) << "the game's own";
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
