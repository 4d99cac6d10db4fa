/*
 * Checks the orders a player gives and how the replies change the player's record. The first half
 * runs tables of cases: each may set up a state, calls a request on the facade and compares both
 * the result and the text sent, which stays empty when the request is refused. The second half
 * hands replies to answer() and looks at the record afterwards, often against a grown player whose
 * sections a PlayerRecordWriter writes as the server would. Cases keep the state of those before
 * them, so they cannot be reordered freely.
 */
#include <climits>
#include <functional>

#include "game/GameplayerOne/GamePlayerBuildingOne.h"
#include "game/GameplayerOne/GamePlayerServiceOne.h"
#include "game/GameplayerOne/GamePlayerShipOne.h"
#include "game/GameplayerOne/GamePlayerTechnologyOne.h"
#include "game/net/GameSysMsgInfo.h"
#include "game/rules/Contents.h"
#include "game/tables/Catalogue.h"
#include "localserver/PlayerRecordWriter.h"
#include "tests/support/SamplePlayer.h"
#include "tests/support/SentMessages.h"

// Buildings, research, ships, items and the commander.

namespace {

class ProductionMessagesTest : public SentMessagesTest {
protected:
    // The common ground for the refusals: many cases go just beyond one of these values, such as
    // level 10 of building 1 or the 100 crystals.
    ProductionMessagesTest() {
        crystals(100);
        commander.level = commander.popularityLevel = 20;
        setLevel(1, 10);
        setLevel(3, 8);
        setLevel(11, 5);
        player.playerWorkingInfo.m_strBuildingSlots = "3";
        player.playerWorkingInfo.m_iMaxBuildingSlots = 5;
    }

    void crystals(int number) { player.playerResourcesInfo.setdiamondNumber(number); }
    int crystals() const { return player.playerResourcesInfo.getdiamondNumber(); }
    void money(int number) { player.playerResourcesInfo.setmoneyNumber(number); }
    void items(int id, int number) { player.playerPropInfo.setPropQuantity_By_PropID(id, number); }
    int items(int id) const { return player.playerPropInfo.getPropQuantity_By_PropID(id); }
    void setLevel(int building, int level) { player.playerBuildingInfo.setLevel(building, level); }
    static int positionOf(int item) {
        // Positions count from 1. Only a match ends the loop, so the item must be one that
        // propIdAt() lists.
        int position = 1;
        while (GamePlayerPropInfo::propIdAt(position) != item) ++position;
        return position;
    }

    struct Case {
        int line;
        std::function<void()> given;  // stays for the cases after it
        std::function<int()> call;
        int result;
        std::string sent;  // without the player's id
    };
    // given runs only when it is set, as calling an empty std::function throws. The busy flag is
    // dropped after each case, or the next request would be refused as busy.
    void check(const std::vector<Case>& cases) {
        for (const Case& test : cases) {
            SCOPED_TRACE(test.line);
            if (test.given) test.given();
            EXPECT_EQ(test.call(), test.result);
            std::string expected = test.sent;
            // The id belongs after the two characters of the message name: 30|16|1|101 becomes
            // 30|A123456789|16|1|101, and 35 becomes 35|A123456789.
            if (!expected.empty()) expected.insert(2, "|A123456789");
            EXPECT_EQ(sent(), expected);
            facade.m_bNetBusy = false;
        }
    }

    // References into player, so a case that writes to them changes what the facade checks.
    GamePlayerWorkingInfo& jobs = player.playerWorkingInfo;
    GamePlayerCommanderInfo& commander = player.playerCommanderInfo;
    // These shared objects hold the subject of a request, such as its number and level;
    // BuildingUpDate() has no arguments and depends on what was set here.
    GamePlayerBuildingOne& building = *GamePlayerBuildingOne::sharedGamePlayerBuildingOne();
    GamePlayerTechnologyOne& technology = *GamePlayerTechnologyOne::sharedGamePlayerTechnologyOne();
    GamePlayerShipOne& ship = *GamePlayerShipOne::sharedGamePlayerShipOne();
    GamePlayerServiceOne& service = *GamePlayerServiceOne::sharedGamePlayerServiceOne();

    const PlayerRecord other = grownPlayer();  // as the server knows the player
    // Declared after other, since members are initialised in that order. true writes the wide
    // records, false the narrow ones that old servers send.
    const PlayerRecordWriter write{other, true};
};

}  // namespace

#define CALL(request) [&] { return facade.request; }
// Variadic because a setup may hold commas outside parentheses, as in jobs.research[0] = {1, 0,
// 60}, which would otherwise split it into several arguments.
#define GIVEN(...) [&] { __VA_ARGS__; }

TEST_F(ProductionMessagesTest, BuildsOrRefuses) {
    building.number = 16;
    building.type = 1;
    building.level = 9;
    // Reads building.number when it is called, so the job belongs to whichever building the table
    // has reached.
    const auto working = [&](int seconds) { jobs.buildings[0] = {building.number, 0, seconds}; };
    // Building 16 may not pass level 10 of building 1, while building 1 itself may. unlockLevel is
    // still 11 when the costs are raised, and the answer changes from 4 to 3, so costs are looked
    // at first. A job of 119 seconds takes 2 crystals and one of 120 takes 3; moving m_lParseTime
    // back by one second brings 120 down to 119. A lack of crystals for an area comes back as a
    // number: 80 crystals give 30, and INT_MIN gives INT_MAX instead of overflowing.
    check({
        {__LINE__, {}, CALL(BuildingUpDate()), 0, "30|16|1|101"},
        {__LINE__, GIVEN(building.level = 10), CALL(BuildingUpDate()), 4, ""},
        {__LINE__, GIVEN(building.number = 1), CALL(BuildingUpDate()), 0, "30|01|1|101"},
        {__LINE__, GIVEN(building.number = 5, building.level = 1, building.unlockLevel = 11),
         CALL(BuildingUpDate()), 4, ""},
        {__LINE__, GIVEN(building.costs = {1'000'000}), CALL(BuildingUpDate()), 3, ""},
        {__LINE__, {}, CALL(BuildingCompleteWorking()), 2, ""},
        {__LINE__, {}, CALL(BuildingCancelWorking()), 2, ""},
        // A crystal for each minute that has begun.
        {__LINE__, GIVEN(working(119); crystals(2)), CALL(BuildingCompleteWorking()), 0, "31|05|101"},
        {__LINE__, GIVEN(working(120)), CALL(BuildingCompleteWorking()), 11, ""},
        {__LINE__, GIVEN(player.m_lParseTime -= 1), CALL(BuildingCompleteWorking()), 0, "31|05|101"},
        {__LINE__, GIVEN(player.m_lParseTime += 1; working(30); crystals(0)), CALL(BuildingCompleteWorking()),
         11, ""},
        {__LINE__, {}, CALL(BuildingCancelWorking()), 0, "32|05|101"},
        {__LINE__, GIVEN(facade.m_szServerType = "0"), CALL(BuildingUpDate()), 2, ""},
        {__LINE__, {}, CALL(BuildingCancelWorking()), 1, ""},
        {__LINE__, GIVEN(facade.m_szServerType = "1"), CALL(BuildingDestroy()), 8, ""},
        {__LINE__, GIVEN(building.isDemolishable = true), CALL(BuildingDestroy()), 0, "33|05|101"},
        {__LINE__, GIVEN(building.isBusy = true), CALL(BuildingDestroy()), 9, ""},
        {__LINE__, GIVEN(crystals(80)), CALL(BuildingAreaBuy()), 30, ""},
        {__LINE__, GIVEN(crystals(INT_MIN)), CALL(BuildingAreaBuy()), INT_MAX, ""},
        {__LINE__, GIVEN(crystals(100)), CALL(BuildingAreaBuy()), 0, "35"},
        {__LINE__, GIVEN(jobs.m_iMaxBuildingSlots = 3), CALL(BuildingAreaBuy()), 10, ""},
    });
}

TEST_F(ProductionMessagesTest, ResearchesOrRefuses) {
    technology.number = 7;
    technology.level = 7;
    technology.levelNeeded = 8;
    // Each setup stays, so the table also shows which refusal wins: 4 over 5 while popularityLevel
    // is still 7, 3 over 4, 6 over 3, and 2 over 6 once isResearching is set. Building 3 has level
    // 8, which rules out a technology already at 8 as well as a levelNeeded of 9. With 100
    // crystals 5999 seconds can be paid (99 full minutes and one begun), but 6000 cannot, as they
    // take 101.
    check({
        {__LINE__, {}, CALL(TechnologyUpDate()), 0, "40|07|101"},
        {__LINE__, GIVEN(commander.popularityLevel = 7), CALL(TechnologyUpDate()), 5, ""},
        {__LINE__, GIVEN(technology.level = 8), CALL(TechnologyUpDate()), 4, ""},
        {__LINE__, GIVEN(technology.level = 1, technology.levelNeeded = 9), CALL(TechnologyUpDate()), 4, ""},
        {__LINE__, GIVEN(technology.costs = {0, 1'000'000}), CALL(TechnologyUpDate()), 3, ""},
        {__LINE__, GIVEN(jobs.research[0] = {1, 0, 60}), CALL(TechnologyUpDate()), 6, ""},
        {__LINE__, {}, CALL(TechnologyCompleteWorking()), 2, ""},
        {__LINE__, {}, CALL(TechnologyCancelWorking()), 2, ""},
        {__LINE__, GIVEN(technology.isResearching = true), CALL(TechnologyUpDate()), 2, ""},
        {__LINE__, GIVEN(jobs.research[0] = {7, 0, 6000}), CALL(TechnologyCompleteWorking()), 11, ""},
        {__LINE__, GIVEN(jobs.research[0].seconds = 5999), CALL(TechnologyCompleteWorking()), 0, "41|07|101"},
        {__LINE__, {}, CALL(TechnologyCancelWorking()), 0, "42|07|101"},
    });
}

TEST_F(ProductionMessagesTest, MakesShipsAndItemsOrRefuses) {
    ship.index = 6;
    ship.unlockLevel = 5;
    ship.buildable = 12;
    ship.refittable = 3;
    service.number = 4;
    service.producible = 10;
    jobs.m_iShipQueueLen = 2;
    // The digit after 50, 51 and 52 is the line, one more than the first index of shipLines, and
    // places in a line are sent counting from 1. A job at the head with 10 seconds left makes its
    // line refuse with 8, whichever place is cancelled; 11 seconds still pass. The other lines are
    // not held up, so Ship2CancelWorking(1) goes out. Items follow the same rule, and 60 seconds
    // there take 2 crystals, not 1.
    check({
        {__LINE__, {}, CALL(ShipProduce(12)), 0, "50|1|06|012|101"},
        {__LINE__, {}, CALL(ShipProduce(13)), 3, ""},
        {__LINE__, {}, CALL(Ship2Produce(12)), 4, ""},
        {__LINE__, GIVEN(setLevel(12, 5)), CALL(Ship2Produce(12)), 0, "50|2|06|012|101"},
        {__LINE__, {}, CALL(RefitShipBeginWork(3)), 4, ""},
        {__LINE__, GIVEN(ship.isRefitYardReady = true), CALL(RefitShipBeginWork(3)), 0, "50|3|06|003|101"},
        {__LINE__, {}, CALL(UpdateShipBeginWork(3)), 0, "50|4|06|003|101"},
        {__LINE__, {}, CALL(UpdateShipBeginWork(4)), 3, ""},
        {__LINE__, {}, CALL(ShipCompleteWorking()), 2, ""},
        {__LINE__, GIVEN(jobs.shipLines[0][0] = {6, 9, 600}), CALL(ShipCompleteWorking()), 0, "51|1|101"},
        {__LINE__, GIVEN(jobs.shipLines[1][0] = {6, 9, 6000}), CALL(Ship2CompleteWorking()), 11, ""},
        {__LINE__, GIVEN(jobs.shipLines[2][0] = {6, 9, 11}), CALL(RefitShipCompleteWorking()), 0, "51|3|101"},
        {__LINE__, GIVEN(jobs.shipLines[3][0] = {6, 9, 11}), CALL(UpdateShipCompleteWorking()), 0,
         "51|4|101"},
        {__LINE__, {}, CALL(ShipCancelWorking(2)), 2, ""},
        {__LINE__, GIVEN(jobs.shipLines[0][1] = {7, 1, 0}), CALL(ShipCancelWorking(2)), 0, "52|1|02|101"},
        // The first one may be over where the server is, and all others have another place.
        {__LINE__, GIVEN(jobs.shipLines[0][0].seconds = 10), CALL(ShipCancelWorking(2)), 8, ""},
        {__LINE__, {}, CALL(ShipCancelWorking(1)), 8, ""},
        {__LINE__, {}, CALL(ShipCompleteWorking()), 8, ""},
        {__LINE__, {}, CALL(Ship2CancelWorking(1)), 0, "52|2|01|101"},
        {__LINE__, {}, CALL(RefitShipCancelWorking(7)), 2, ""},
        {__LINE__, {}, CALL(RefitShipCancelWorking(1)), 0, "52|3|01|101"},
        {__LINE__, {}, CALL(UpdateShipCancelWorking(1)), 0, "52|4|01|101"},

        {__LINE__, {}, CALL(PropProduce(11)), 3, ""},
        {__LINE__, {}, CALL(PropProduce(10)), 0, "60|04|10|101"},
        {__LINE__, {}, CALL(PropCompleteWorking()), 2, ""},
        {__LINE__, {}, CALL(PropCancelWorking(1)), 2, ""},
        {__LINE__, GIVEN(jobs.items[0] = {4, 10, 60}), CALL(PropProduce(10)), 6, ""},
        {__LINE__, GIVEN(crystals(1)), CALL(PropCompleteWorking()), 11, ""},
        {__LINE__, GIVEN(crystals(2)), CALL(PropCompleteWorking()), 0, "61|101"},
        {__LINE__, {}, CALL(PropCancelWorking(1)), 0, "62|01|101"},
        {__LINE__, GIVEN(jobs.items[1] = {5, 1, 0}), CALL(PropCancelWorking(2)), 0, "62|02|101"},
        {__LINE__, GIVEN(jobs.items[0].seconds = 10), CALL(PropCancelWorking(2)), 8, ""},
        {__LINE__, {}, CALL(PropCancelWorking(1)), 8, ""},
        {__LINE__, {}, CALL(PropCompleteWorking()), 8, ""},
    });
}

// The server's clock may be a second behind: until then the order waits, and the player with it.
TEST_F(ProductionMessagesTest, AJobThatIsOverLeavesItsPlaceToTheNextOrder) {
    building.number = 16;
    building.type = 1;
    technology.number = 7;
    ship.index = 6;
    ship.buildable = service.number = service.producible = 4;
    jobs.m_iShipQueueLen = 2;
    // All three building slots are taken and only the middle job ends soon, so the order must wait
    // for the shortest job, not for the first.
    jobs.buildings = {{{8, 0, 600}, {9, 0, 10}, {11, 0, 600}}};
    jobs.research[0] = {1, 0, 10};
    jobs.items[0] = {1, 1, 10};
    jobs.shipLines[0] = {{{1, 1, 10}, {2, 1, 0}}};
    GameSysMsgInfo* timed = GameSysMsgInfo::sharedGameSysMsgInfo();
    timed->cleanGameSysMsgInfo();
    const std::pair<std::function<int()>, const char*> orders[] = {{CALL(BuildingUpDate()), "30"},
                                                                   {CALL(TechnologyUpDate()), "40"},
                                                                   {CALL(ShipProduce(1)), "50"},
                                                                   {CALL(PropProduce(1)), "60"}};
    for (const auto& [order, id] : orders) {
        SCOPED_TRACE(id);
        EXPECT_EQ(order(), 6);
        // One of the ten seconds is left: the order is now accepted but kept back, where at ten it
        // was refused with 6.
        clock::advance(9);  // the last second is waited for, too
        EXPECT_EQ(order(), kRequestSent);
        EXPECT_EQ(order(), kRequestBusy) << "a second tap orders no second one";
        clock::advance(1);
        // Ten seconds are over and nothing goes out yet; it takes the eleventh.
        timed->msgSendscheduleUpdate(0);
        EXPECT_TRUE(facade.isPlayerWaiting());
        EXPECT_EQ(sent(), "");
        clock::advance(1);
        timed->msgSendscheduleUpdate(0);
        EXPECT_EQ(sent().substr(0, 2), id);
        free();
        EXPECT_EQ(order(), kRequestSent);
        EXPECT_EQ(sent().substr(0, 2), id) << "at once";
        free();
        timed->cleanGameSysMsgInfo();
        // Takes back the 9 + 1 + 1 seconds, so the next order again finds its job with ten left.
        clock::advance(-11);
    }
}

TEST_F(ProductionMessagesTest, UsesAndBuysItemsOrRefuses) {
    const int crate = positionOf(2007), medal = positionOf(2021), boost = positionOf(2022);
    crystals(100'000);
    // The calls name a position in the bag, the messages the item id. Item 2022 is full at 999,
    // yet PropBuyAndUse still goes out, as the piece is used at once; 2007 can still be bought at
    // 999. Without crystals the full 2022 is refused with 3, so the price comes before the limit.
    // With 5 as the second argument of PropBuyFromShopH2, half the catalogue price is enough.
    check({
        {__LINE__, GIVEN(items(2007, 0)), CALL(PropUse(crate)), 3, ""},
        {__LINE__, GIVEN(items(2007, 999)), CALL(PropUse(crate)), 0, "63|2007|101"},
        {__LINE__, {}, CALL(PropBuy(crate)), 0, "64|2007|101"},
        {__LINE__, GIVEN(items(2021, 999'999)), CALL(PropBuy(medal)), 4, ""},
        {__LINE__, GIVEN(items(2022, 999)), CALL(PropBuy(boost)), 4, ""},
        {__LINE__, {}, CALL(PropBuyAndUse(boost)), 0, "65|2022|101"},
        {__LINE__, GIVEN(crystals(0)), CALL(PropBuyAndUse(boost)), 3, ""},
        {__LINE__, {}, CALL(PropBuy(boost)), 3, ""},
        {__LINE__, {}, CALL(PropShopListH1()), 0, "H1"},
        {__LINE__, {}, CALL(PropBuyFromShopH2(2022, 5)), 3, ""},
        {__LINE__, GIVEN(crystals(PropLib.number(PropLib.row(2022), PropLib.crystals) / 2)),
         CALL(PropBuyFromShopH2(2022, 5)), 0, "H2|2022"},
    });
}

TEST_F(ProductionMessagesTest, ARefusedRequestKeepsTheArgumentsOfTheOneInFlight) {
    items(2007, 1);
    ASSERT_EQ(facade.PropUse(positionOf(2007)), 0);
    EXPECT_EQ(facade.PropBuyAndUse(positionOf(2022)), -1);
    // The reply is read with the help of these arguments, which item was used and where it lay, so
    // a refused second request must not overwrite them.
    EXPECT_EQ(arguments().m_iTransArg1, 2007);
    EXPECT_EQ(arguments().m_iTransArg3, positionOf(2007));
}

TEST_F(ProductionMessagesTest, RaisesTheCommanderOrRefuses) {
    using Commander = GamePlayerCommanderInfo;
    GamePlayerGiftInfo& gifts = player.playerGiftInfo;
    // Some steps can be paid with these items instead of crystals; without them the crystal
    // amounts below decide.
    for (int id : {17, 2021, 2022}) items(id, 0);
    crystals(28);
    // Crystals are tested right at the edge: 28 pay for CommerderSkillReset and 27 do not, 15 pay
    // for CommerderBuyPower and 14 do not. At 27 skill 3 is already back at 0, and the answer is 4
    // rather than 2, so the price is looked at first. With items 17 and 2022 in the bag, B7 and BB
    // go out in place of B8 and BC, even without crystals. CommerderDefenseRefresh(4) passes with
    // 4 crystals, where 0 needs 5. The last case is busy and gets -1 although its reward is
    // already taken.
    check({
        {__LINE__, {}, CALL(CommerderInfoGet()), 0, "B0"},
        {__LINE__, {}, CALL(CommerderSkillUpdate(3)), 3, ""},
        {__LINE__, GIVEN(items(2021, 1)), CALL(CommerderSkillUpdate(3)), 0, "B1|03"},
        {__LINE__, GIVEN(commander.set_commanderSkillLevel(3, 20)), CALL(CommerderSkillUpdate(3)), 2, ""},
        {__LINE__, {}, CALL(CommerderSkillReset()), 0, "B2"},
        {__LINE__, GIVEN(commander.set_commanderSkillLevel(3, 0)), CALL(CommerderSkillReset()), 2, ""},
        {__LINE__, GIVEN(crystals(27)), CALL(CommerderSkillReset()), 4, ""},

        {__LINE__, GIVEN(money(999)), CALL(CommerderBuyPopularity(1)), 3, ""},
        {__LINE__, GIVEN(money(1000)), CALL(CommerderBuyPopularity(1)), 0, "B3|1"},
        {__LINE__, {}, CALL(CommerderBuyPopularity(2)), 0, "B3|2"},
        {__LINE__, {}, CALL(CommerderBuyPopularity(3)), 4, ""},
        {__LINE__, {}, CALL(CommerderBuyPopularity(5)), -2, ""},
        {__LINE__, GIVEN(commander.popularityBought = true), CALL(CommerderBuyPopularity(5)), 5, ""},

        {__LINE__, GIVEN(money(1999)), CALL(CommerderRandUpdate()), 3, ""},
        {__LINE__, GIVEN(money(2000)), CALL(CommerderRandUpdate()), 0, "B5"},
        {__LINE__, GIVEN(commander.level = 4), CALL(CommerderRandUpdate()), 2, ""},
        {__LINE__, GIVEN(commander.level = Commander::kHighestLevel; commander.rank = 15),
         CALL(CommerderRandUpdate()), 2, ""},

        {__LINE__, GIVEN(commander.energyPurchases = 1), CALL(CommerderBuyPower()), 5, ""},
        {__LINE__, GIVEN(player.setPlayerVipLevel(3); commander.energyPurchases = 2; crystals(14)),
         CALL(CommerderBuyPower()), 4, ""},
        {__LINE__, GIVEN(crystals(15)), CALL(CommerderBuyPower()), 0, "B6"},

        {__LINE__, {}, CALL(CommerderLeadershipUpdate()), 4, ""},
        {__LINE__, {}, CALL(CommerderDefenseUpdate()), 4, ""},
        {__LINE__, GIVEN(crystals(28)), CALL(CommerderLeadershipUpdate()), 0, "B8"},
        {__LINE__, {}, CALL(CommerderDefenseUpdate()), 0, "BC"},
        {__LINE__, GIVEN(items(2022, 1); items(17, 1); crystals(0)), CALL(CommerderLeadershipUpdate()), 0,
         "B7"},
        {__LINE__, {}, CALL(CommerderDefenseUpdate()), 0, "BB"},
        {__LINE__, GIVEN(commander.level = commander.leadershipLevel = commander.defenceLevel = 20),
         CALL(CommerderLeadershipUpdate()), 6, ""},
        {__LINE__, {}, CALL(CommerderDefenseUpdate()), 6, ""},

        {__LINE__, GIVEN(commander.defencePoints = 15; crystals(4)), CALL(CommerderDefenseRefresh(0)), 4, ""},
        {__LINE__, {}, CALL(CommerderDefenseRefresh(4)), 0, "BD|4"},
        {__LINE__, GIVEN(crystals(5)), CALL(CommerderDefenseRefresh(0)), 0, "BD|0"},
        {__LINE__, GIVEN(commander.defencePoints = 16), CALL(CommerderDefenseRefresh(5)), 6, ""},

        {__LINE__, {}, CALL(CommerderGetPopularity()), 0, "B4"},
        {__LINE__, {}, CALL(CommerderGetPopularity_Daily()), 0, "BA"},
        {__LINE__, GIVEN(gifts.loginReward = 1), CALL(CommerderGetPopularity_Daily()), 5, ""},
        {__LINE__, {}, CALL(CommerderGetPopularity()), 5, ""},
        {__LINE__, {}, CALL(CommerderGetPopularity_Day()), 0, "B9"},
        {__LINE__, GIVEN(facade.m_bNetBusy = true), CALL(CommerderGetPopularity()), -1, ""},
    });
}

TEST_F(ProductionMessagesTest, ResultDigitsHaveTheirCodes) {
    const struct {
        const char* id;
        std::vector<const char*> codes;  // of the digits from 1; one more is unreadable
    } kCases[] = {
        {"63", {"23", "23"}},       {"64", {"12", "12"}},
        {"65", {"12", "12"}},       {"H2", {"12", "12"}},
        {"B1", {"23", "36"}},       {"B2", {"12"}},
        {"B3", {"12", "29"}},       {"B4", {"39"}},
        {"B5", {"01", "29"}},       {"B6", {"12", "07", "07", "70"}},
        {"B7", {"07", "23", "96"}}, {"B8", {"07", "23", "96"}},
        {"BB", {"07", "23", "96"}}, {"BC", {"07", "23", "96"}},
        {"BD", {"07", "23"}},
    };
    for (const auto& test : kCases) {
        // The digit is the position in codes, so B6 with 4 must give 70 and with 5, past the end,
        // 96. A 3 alone gives 96 for BB, where it can open a successful reply, because the
        // sections after it are missing.
        for (std::size_t digit = 1; digit <= test.codes.size(); ++digit)
            EXPECT_EQ(answer(std::to_string(digit), "00", test.id), test.codes[digit - 1]) << test.id;
        EXPECT_EQ(answer(std::to_string(test.codes.size() + 1), "00", test.id), "96") << test.id;
    }
    // None of these replies may have touched the level set up by the fixture.
    EXPECT_EQ(commander.level, 20);
}

TEST_F(ProductionMessagesTest, ReadsTheSectionsOfItsReplies) {
    const std::string commanderText = write.commander(), itemsText = write.items(), buffs = write.buffs(),
                      gifts = write.gifts(), resources = write.resources();
    // The flags say which sections a reply carries. B0 has no result digit in front, and BB and BC
    // open with 3 here, which counts as success like 0.
    const struct {
        const char* id;
        std::string body;
        bool hasCommander, hasItems, hasResources;
    } kCases[] = {
        {"63", "0" + itemsText + buffs + resources, false, true, true},
        {"64", "0" + itemsText + resources, false, true, true},
        {"65", "0" + itemsText + buffs + resources, false, true, true},
        {"H2", "0" + itemsText + resources, false, true, true},
        {"B0", commanderText + gifts, true, false, false},
        {"B1", "0" + commanderText + itemsText, true, true, false},
        {"B2", "0" + commanderText + itemsText + resources, true, true, true},
        {"B3", "0" + commanderText + gifts + resources, true, false, true},
        {"B4", "0" + commanderText + gifts + resources, true, false, true},
        {"B5", "0" + commanderText + resources, true, false, true},
        {"B6", "0" + commanderText + resources, true, false, true},
        {"B7", "0" + commanderText + itemsText, true, true, false},
        {"B8", "0" + commanderText + itemsText + resources, true, true, true},
        {"BB", "3" + commanderText + itemsText, true, true, false},
        {"BC", "3" + commanderText + itemsText + resources, true, true, true},
        {"BD", "0" + commanderText + resources, true, false, true},
    };
    for (const auto& test : kCases) {
        SCOPED_TRACE(test.id);
        player.cleanSharedPlayerInfo();
        // One character short must be refused even when all earlier sections are whole.
        EXPECT_EQ(answer(test.body.substr(0, test.body.size() - 1), "00", test.id), "96");
        // Emptied again, or values read from the cut reply could pass for those of the whole one.
        player.cleanSharedPlayerInfo();
        EXPECT_EQ(answer(test.body, "00", test.id), "00");
        // Compared as a yes or no, so a section the reply lacks must also leave the emptied value
        // alone.
        EXPECT_EQ(commander.level == other.playerCommanderInfo.level, test.hasCommander);
        EXPECT_EQ(items(505) == other.playerPropInfo.getPropQuantity_By_PropID(505), test.hasItems);
        EXPECT_EQ(crystals() == 66, test.hasResources);
    }
}

TEST_F(ProductionMessagesTest, WholeRecordsFollowEveryOrder) {
    for (const char* id :
         {"30", "31", "32", "33", "34", "36", "40", "41", "42", "50", "51", "52", "60", "61", "62"}) {
        player.cleanSharedPlayerInfo();
        // 2 is no record, so the emptied player keeps level 1; the whole record must then replace
        // it.
        EXPECT_EQ(answer("2", "00", id), "96") << id;
        EXPECT_EQ(commander.level, 1) << id;
        EXPECT_EQ(answer(write.record(), "00", id), "00") << id;
        EXPECT_EQ(commander.level, other.playerCommanderInfo.level) << id;
    }
}

TEST_F(ProductionMessagesTest, TheBagLosesAnItemWithItsLastPiece) {
    const std::string body = "0" + write.items() + write.buffs() + write.resources();
    const int position = positionOf(505);
    facade.m_iTransArg3 = position;
    EXPECT_EQ(answer(body, "00", "63"), "00");
    EXPECT_EQ(player.playerPropInfo.emptiedPosition, 0);

    // The first reply put item 505 in the bag. The next one lacks it, and the position kept from
    // the request becomes emptiedPosition.
    PlayerRecord without = other;
    without.playerPropInfo.setPropQuantity_By_PropID(505, 0);
    facade.m_iTransArg3 = position;
    EXPECT_EQ(answer("0" + PlayerRecordWriter(without, true).items() + write.buffs() + write.resources(),
                     "00", "63"),
              "00");
    EXPECT_EQ(player.playerPropInfo.emptiedPosition, position);
}

// Factories have worked meanwhile: what grows by itself is not mistaken for it.
TEST_F(ProductionMessagesTest, WhoOpensAChestHearsWhatWasInside) {
    constexpr int kSilverChest = 13;
    const Rewards things = contentsOf(kSilverChest).rewards;
    for (std::size_t place = 0; place < things.size(); ++place) {
        // Only the record part is replaced, so every round starts from the same goods.
        static_cast<PlayerRecord&>(player) = other;
        GamePlayerInfo after;
        static_cast<PlayerRecord&>(after) = other;
        // Every amount grows by 7000 besides the reward, so a reader that takes any growth for the
        // reward would name the wrong one.
        for (int& amount : after.playerResourcesInfo.amounts) amount += 7'000;
        give(after, things[place]);
        const PlayerRecordWriter reply(after, true);
        facade.m_iTransArg1 = kSilverChest;
        EXPECT_EQ(answer("0" + reply.items() + reply.buffs() + reply.resources(), "00", "63"), "00");
        std::string told;
        for (const auto& [name, payload] : heard)
            if (name == notification::mainReply) told = payload.dict().get("retData");
        // The screens get the place of the reward in the chest's list, counted from 0.
        EXPECT_EQ(told, std::to_string(place));
    }
}

TEST_F(ProductionMessagesTest, ABoostLastsItsWholeTimeLongAfterTheLogin) {
    // Four hours lie between login and reply. The boost time in the reply counts from its arrival;
    // counted from the login, secondsLeft() would fall 14400 short.
    clock::advance(4 * 3600);
    EXPECT_EQ(answer("0" + write.items() + write.buffs() + write.resources(), "00", "63"), "00");
    EXPECT_EQ(player.secondsLeft(player.playerBufferInfo.get_metalBufferTime()),
              other.playerBufferInfo.get_metalBufferTime());
}

TEST_F(ProductionMessagesTest, OldServersSendNarrowRecords) {
    const PlayerRecordWriter old(other, false);
    // With this version the reader expects the narrow layout, matching the false given to the
    // writer.
    setDataVersion("112");
    EXPECT_EQ(answer("0" + old.items() + old.buffs() + old.resources(), "00", "65"), "00");
    EXPECT_EQ(crystals(), 66);
    EXPECT_EQ(answer("0" + old.commander() + old.items() + old.resources(), "00", "B2"), "00");
    EXPECT_EQ(commander.level, other.playerCommanderInfo.level);
}

TEST_F(ProductionMessagesTest, TheLoginRewardGrowsWithItsDay) {
    EXPECT_EQ(answer("5", "00", "B9"), "00");
    EXPECT_EQ(player.m_iAnnounceState, 5);

    commander.rank = 3;
    commander.popularity = 0;
    const int boosts = items(2022), ships = player.playerShipInfo.getShipQuantity(19);
    // 7 adds 150 popularity, 10 crystals to the fixture's 100, one item 2022 and two ships 19. The
    // 9 further down adds another 150 popularity, 300 in all, but no crystals.
    EXPECT_EQ(answer("7", "00", "BA"), "00");
    EXPECT_EQ(commander.popularity, 150);
    EXPECT_EQ(crystals(), 110);
    EXPECT_EQ(items(2022), boosts + 1);
    EXPECT_EQ(player.playerShipInfo.getShipQuantity(19), ships + 2);
    EXPECT_EQ(player.playerGiftInfo.get_getPopularityCount(), 1);

    EXPECT_EQ(answer("9", "00", "BA"), "00");
    EXPECT_EQ(crystals(), 110);
    EXPECT_EQ(commander.popularity, 300);
}

TEST_F(ProductionMessagesTest, TheLimitedShopHasAnOfferForOnce) {
    // Three entries of five digits, the first four of each an item id: 2012, 2007 and 2021.
    const std::string entries = "201282007720215";
    EXPECT_EQ(answer(entries, "00", "H1"), "00");
    EXPECT_EQ(player.m_arrShop1.size(), 3u);
    // One text breaks off inside the third entry, the other has a letter in an id; the list read
    // before must survive both.
    for (const char* spoilt : {"2012820077202", "20128200x720215"}) {
        EXPECT_EQ(answer(spoilt, "00", "H1"), "96");
        EXPECT_EQ(player.m_arrShop1.size(), 3u);
    }

    // Item 2014 is not among the offers, so buying it leaves counter 21 alone.
    facade.m_iTransArg1 = 2014;
    answer("0", "00", "H2");
    EXPECT_EQ(player.m_c_PlayerConters.counter(21), '0');
    facade.m_iTransArg1 = 2012;
    EXPECT_EQ(answer("2", "00", "H2"), "12");
    EXPECT_EQ(player.m_c_PlayerConters.counter(21), '0');
    EXPECT_EQ(answer("0", "00", "H2"), "96") << "bought, whatever the rest says";
    // A bare 0 lacks its sections and yields 96, yet the counter is set, so the offer cannot come
    // back.
    EXPECT_EQ(player.m_c_PlayerConters.counter(21), '1');

    // Read twice to see that the lists are rebuilt, not added to: 2012 is missing from m_arrShop1
    // both times.
    for (int round = 0; round < 2; ++round) {
        EXPECT_EQ(answer(entries, "00", "H1"), "00");
        EXPECT_EQ(player.m_arrShop1, (std::vector<std::string>{"20077", "20215"}));
        EXPECT_EQ(player.m_arrShop2.size() + player.m_arrShop3.size() + player.m_arrShop4.size(), 2u);
    }
}
