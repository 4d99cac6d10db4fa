/*
 * Tests the fleet hub and its pages without a real voyage. The tests write into the player's
 * record and the shared fleet, open the hub for one purpose, tap its buttons by name, and then
 * look at the request that was sent, the places of the fleet and whether the hub is still there.
 * News from the server is handed over by the tests themselves, through playerChanged, replyArrived
 * or requestRefused. A change to the record reaches an open screen only after such a call, and
 * several tests rely on that gap.
 */
#include <gmock/gmock.h>

#include "game/UI/Fleet/AEFFightingLayer.h"
#include "game/UI/Fleet/DispatchCardLayer.h"
#include "game/UI/Fleet/RepairFleetLayer.h"
#include "game/UI/Fleet/SetFleetLayer.h"
#include "game/UI/Fleet/SetFleetSelectShip.h"
#include "game/UI/Shared/SelectLayer.h"
#include "game/rules/Holds.h"
#include "game/rules/Refusals.h"
#include "tests/support/Notices.h"
#include "tests/support/OpenGame.h"

using testing::ElementsAre;
using testing::StartsWith;

namespace {

// The game scene of a grown player, who owns ten ships of index 1, twenty of index 2 and so on.
class FleetTest : public OpenGameTest {
protected:
    // Room for three fleets, and a target for the hubs that attack.
    FleetTest() {
        player.m_C_PlayerShipInfoPK.m_iMaxFleets = 3;
        fleet.iEndPOS_X = 130;
        fleet.iEndPOS_Y = 50;
    }
    void open(FleetHubMode mode, int stageNumber = 0, int page = FleetHub::SetUp, int items = 0) {
        hub = dynamic_cast<AEFFightingLayer*>(openFleetHub(mode, stageNumber, page, items));
        ASSERT_TRUE(hub);
        free();
        stage.step(0.5f);
    }
    // The hub of the elite stages hangs in the scene under a tag of its own, so both must be gone
    // before it counts as closed.
    bool isOpen() const {
        return game->getChildByTag(kTagFleetHub) || game->getChildByTag(kTagEliteFleetHub);
    }
    SetFleetLayer* setUp() const { return hub->childByTag<SetFleetLayer>(hub->kTagSetUp); }
    // Writes each place as ship index and quantity, "4x40" for forty ships of index 4 and "0x0"
    // for an empty place. Slots count from 1, so places()[0] is slot 1.
    std::vector<std::string> places() const {
        std::vector<std::string> all;
        for (int slot = 1; slot <= fleet.kSlots; ++slot)
            all.push_back(
                formatText("%dx%d", fleet.getDiverErurIndex(slot), fleet.getDiverErurQuantity(slot)));
        return all;
    }

    // Null until open() has run, and replaced by each further open(). Once the hub has closed it
    // must not be followed.
    AEFFightingLayer* hub = nullptr;
    // The very object that the hub edits, so places() shows the effect of a tap without any reply.
    GamePlayerFleet& fleet = *GamePlayerFleet::sharedGamePlayerFleet();
};

}  // namespace

TEST_F(FleetTest, TheFormationIsSavedHoweverBusyTheLineIs) {
    open(FleetHubMode::Defence);
    stage.tapOn(hub, "CloseButton");
    EXPECT_FALSE(isOpen());
    EXPECT_EQ(sent(), "") << "nothing has changed";

    open(FleetHubMode::Defence);
    // Indexes 4 and 8 sail with all that the player owns. From the third place on the stock is not
    // the limit: of index 12 there are 120, yet 103 are taken.
    EXPECT_THAT(places(), ElementsAre("4x40", "8x80", "12x103", "16x104", "20x105", "24x106"));
    // A tap on a filled place empties it, which gives the hub something to save.
    stage.tapOn(setUp(), "ShipNo1Button");
    // While another request is under way the formation cannot go out. The hub has to stay for that
    // whole second and close by itself once the line is free, or the change would be lost.
    facade.m_bNetBusy = true;
    stage.tapOn(hub, "CloseButton");
    stage.step(1);
    EXPECT_TRUE(isOpen());
    facade.m_bNetBusy = false;
    stage.step(0.5f);
    EXPECT_FALSE(isOpen());
    EXPECT_EQ(sent(), "84|A123456789|" + fleet.getQenStringFleetInfo());
    EXPECT_EQ(fleet.getDiverErurIndex(1), 0);
    EXPECT_FALSE(facade.m_bDefenceFleetEdited);
}

TEST_F(FleetTest, EveryPurposeSendsItsOwnRequestAndClosesWhenItIsAccepted) {
    struct Case {
        FleetHubMode mode;
        int stage, items;
        std::string before, after;  // the fleet in the request
    };
    // The request is before, the fleet's own text and after, joined. The campaign puts its stage
    // behind the fleet, the elite fight puts it in front.
    const Case cases[] = {
        {FleetHubMode::Attack, 0, 0, "81|A123456789|", ""},
        {FleetHubMode::Campaign, 7, 0, "D2|A123456789|", "|7"},
        {FleetHubMode::Elite, 3, 2, "EF|A123456789|A007|3|", "|0|1"},
    };
    for (const auto& [mode, number, items, before, after] : cases) {
        SCOPED_TRACE(before);
        fleet.set_m_iPKType(2);
        open(mode, number, FleetHub::SetUp, items);
        // The places are empty here in every round, although the round before filled them: a hub
        // that attacks starts afresh. An empty fleet must bring the notice and send nothing.
        stage.tapOn(setUp(), "AttackButton");
        ASSERT_TRUE(noticeOn(setUp()));
        EXPECT_EQ(noticeOn(setUp())->notice(), gameText("needFleet"));
        EXPECT_EQ(sent(), "");
        stage.tapOn(noticeOn(setUp()), "ErrButton1");

        stage.tapOn(setUp(), "AutoMaxPowerButton");
        stage.tapOn(setUp(), "AttackButton");
        EXPECT_EQ(sent(), before + fleet.getQenStringFleetInfo() + after);
        // The first two characters of the request name its kind, "81" for an attack, and the hub
        // recognises its reply by them. The same reply is told twice, first as a refusal, which
        // leaves the hub open, then as accepted, which closes it.
        const Dict reply{{"_Net_TransType", before.substr(0, 2)}, {"_Net_RetCode", "31"}};
        ReplyListener::tell(*game, &ReplyListener::requestRefused, ServerReply(reply));
        EXPECT_TRUE(isOpen());
        ReplyListener::tell(*game, &ReplyListener::replyArrived, ServerReply(reply));
        EXPECT_FALSE(isOpen());
        free();
    }
}

TEST_F(FleetTest, WhereNobodyIsLeftToFightItCloses) {
    struct Case {
        FleetHubMode mode;
        const char *id, *code;
        bool staysOpen;
    };
    // The hub closes when the target can no longer be fought or the fight has already taken place.
    // It stays when another choice of ships may still succeed, as after kShips or kLeadership, or
    // when the lost order was not carried out.
    const Case cases[] = {
        {FleetHubMode::Attack, "81", refusal::kMovedAway, false},
        {FleetHubMode::Attack, "81", refusal::kAlly, false},
        {FleetHubMode::Attack, "81", refusal::kAtPeace, false},
        {FleetHubMode::Attack, "81", refusal::kShips, true},
        {FleetHubMode::Attack, "81", lostOrder::done, false},
        {FleetHubMode::Attack, "81", lostOrder::notDone, true},
        {FleetHubMode::Elite, "EF", refusal::kStageBeaten, false},
        {FleetHubMode::Elite, "EF", refusal::kFightsOver, false},
        {FleetHubMode::Elite, "EF", refusal::kNoItem, false},
        {FleetHubMode::Elite, "EF", refusal::kLeadership, true},
        {FleetHubMode::Campaign, "D2", lostOrder::done, false},
    };
    for (const auto& [mode, id, code, staysOpen] : cases) {
        open(mode, 7);
        const Dict refused{{"_Net_TransType", id}, {"_Net_RetCode", code}};
        ReplyListener::tell(*game, &ReplyListener::requestRefused, ServerReply(refused));
        EXPECT_EQ(isOpen(), staysOpen) << id << " " << code;
        // A hub left open would still be found by isOpen() in the next round.
        if (isOpen()) stage.tapOn(hub, "CloseButton");
    }
}

// The reply was lost: the player's record tells whether there has been a fight.
TEST_F(FleetTest, WhoHasFoughtLeavesEvenUnheard) {
    for (FleetHubMode mode : {FleetHubMode::Campaign, FleetHubMode::Elite}) {
        // Both records start from a known state: no stage beaten and three challenges used. The
        // hub must compare with what it found on opening, for the first news below changes neither
        // and may not close it.
        player.playerCheckPoints.cleanCheckPoints();
        player.m_C_PlayerUnionInfo.set_m_iChallengingTimes(3);
        open(mode, 7);
        hub->playerChanged(allChanged());
        EXPECT_TRUE(isOpen());
        if (mode == FleetHubMode::Campaign)
            player.playerCheckPoints.getCheckPointsFromStringNew("0000002" + std::string(249, '0'), 0);
        else
            player.m_C_PlayerUnionInfo.add_m_iChallengingTimes();
        // The campaign is recognised by its beaten stage, the elite fight by the count that went
        // from 3 to 4. No reply to the attack itself has been told.
        hub->playerChanged(allChanged());
        EXPECT_FALSE(isOpen());
    }
}

// What the player has chosen loses the ships that he has lost. Other places of the same ship share the rest.
TEST_F(FleetTest, LostShipsLeaveTheFleetThatIsSetUp) {
    for (FleetHubMode mode : {FleetHubMode::Attack, FleetHubMode::Defence}) {
        open(mode);
        // Makes the formation the player's own. Untouched places of the defence fill up again from
        // the ships at home, which would spoil the empty places expected below.
        stage.tapOn(setUp(), "AutoMaxPowerButton");
        for (int slot = 1; slot <= fleet.kSlots; ++slot) fleet.setDiverErurQuantity(slot, 0, 0);
        fleet.setDiverErurQuantity(1, 24, 30);
        fleet.setDiverErurQuantity(2, 24, 20);
        fleet.setDiverErurQuantity(3, 19, 10);
        // Places 1 and 2 use 50 of these 100, so nothing may change.
        player.playerShipInfo.setShipQuantity(24, 100);
        setUp()->playerChanged(allChanged());
        EXPECT_THAT(places(), ElementsAre("24x30", "24x20", "19x10", "0x0", "0x0", "0x0"));
        // Served in the order of the places: the first keeps its 30, and the second gets 35 - 30 =
        // 5.
        player.playerShipInfo.setShipQuantity(24, 35);
        setUp()->playerChanged(allChanged());
        EXPECT_THAT(places(), ElementsAre("24x30", "24x5", "19x10", "0x0", "0x0", "0x0"));
        // Asks what place 1 may hold, which is 35 owned less the 5 in place 2.
        EXPECT_EQ(fleet.getShipQuantityByShiptype(24, 1), 30) << "the other place leaves so many";
        // A place that loses its last ship loses the index too, "0x0" and not "24x0".
        player.playerShipInfo.setShipQuantity(24, 0);
        setUp()->playerChanged(allChanged());
        EXPECT_THAT(places(), ElementsAre("0x0", "0x0", "19x10", "0x0", "0x0", "0x0"));
        stage.tapOn(hub, "CloseButton");
        free();
    }
}

TEST_F(FleetTest, WhoLosesShipsWhileHeChoosesThemIsTold) {
    open(FleetHubMode::Campaign, 1);
    stage.tapOn(setUp(), "AutoMaxPowerButton");
    ServerReply record({{"_Net_TransType", "22"}});
    // Marks everything as changed, though no ship is missing yet. News alone must not bring the
    // message; only a place that really shrinks does.
    record.changes.set();
    setUp()->playerChanged(record);
    EXPECT_EQ(prompt(), "");
    player.playerShipInfo.setShipQuantity(fleet.getDiverErurIndex(1), 0);
    setUp()->playerChanged(record);
    EXPECT_EQ(prompt(), gameText("netretcode_38"));
}

TEST_F(FleetTest, PlacesOfTheDefenceThatNobodyTouchesFillWhenTheirShipsComeHome) {
    const int atHome = player.playerShipInfo.getShipQuantity(24);
    // With index 24 away the sixth place opens empty, though nobody has emptied it.
    player.playerShipInfo.setShipQuantity(24, 0);
    open(FleetHubMode::Defence);
    EXPECT_THAT(places(), ElementsAre("4x40", "8x80", "12x103", "16x104", "20x105", "0x0"));
    // Now two places are empty for different reasons. When the ships are back, the sixth fills
    // again with 106, while the first stays as the player left it.
    stage.tapOn(setUp(), "ShipNo1Button");
    player.playerShipInfo.setShipQuantity(24, atHome);
    setUp()->playerChanged(allChanged());
    EXPECT_THAT(places(), ElementsAre("0x0", "8x80", "12x103", "16x104", "20x105", "24x106"));
}

TEST_F(FleetTest, AnEmptyDefenceTellsThatItsShipsComeBack) {
    open(FleetHubMode::Defence);
    EXPECT_TRUE(shows(gameText("showDefenceFleetText")));
    // With no ship at home the hint about the defence gives way to the words that its ships are
    // away.
    for (int index = 1; index <= 28; ++index) player.playerShipInfo.setShipQuantity(index, 0);
    setUp()->playerChanged(allChanged());
    EXPECT_TRUE(shows(gameText("defenceIsAway")));
}

TEST_F(FleetTest, AFleetStaysOnWildIslandsAlone) {
    player.m_C_PlayerConfigInfo.set_m_iAutoStayHere_For_Open_Mining(1);
    for (const auto& [mission, stays] : {std::pair(ToPlayer, "0"), {ToWildLand, "1"}}) {
        // Has to be set before the hub opens, because the flag is read right after opening. The
        // player's wish to stay is on in both rounds, yet only the voyage to wild land gets "1".
        fleet.set_m_iPKType(mission);
        open(FleetHubMode::Attack);
        EXPECT_EQ(fleet.get_AutoReturnFlag(), stays);
        stage.tapOn(hub, "CloseButton");
        free();
    }
}

TEST_F(FleetTest, TheScreenInFrontWaitsUntilItCloses) {
    Node* report = openScreen("IslandStateLayer");
    stage.step(0.5f);
    open(FleetHubMode::Attack);
    EXPECT_FALSE(report->isVisible());
    stage.tapOn(hub, "CloseButton");
    // The report comes back into view, and as it still covers the port, the port stays hidden.
    EXPECT_TRUE(report->isVisible());
    EXPECT_FALSE(game->isPortVisible());
}

TEST_F(FleetTest, WithoutEnergyItOffersSome) {
    player.playerCommanderInfo.energy = 0;
    player.playerCommanderInfo.energyPurchases = 2;
    open(FleetHubMode::Attack);
    // An empty fleet would be stopped by the notice that asks for ships, before energy came into
    // it.
    stage.tapOn(setUp(), "AutoMaxPowerButton");
    fleet.set_m_iPKType(1);
    stage.tapOn(setUp(), "AttackButton");
    auto* question = hub->childByTag<SelectLayer>(7000);
    ASSERT_TRUE(question);
    EXPECT_EQ(question->getTransType(), "B6");
    EXPECT_EQ(question->notice(), gameText("energy is 0") + gameText("buyEnergy", 15, 5));
}

TEST_F(FleetTest, ThePickerOffersWhatOtherPlacesLeave) {
    for (int index = 1; index <= 28; ++index) player.playerShipInfo.setShipQuantity(index, 0);
    for (auto [index, ships] : {std::pair(1, 2000), {24, 30}, {19, 50}})
        player.playerShipInfo.setShipQuantity(index, ships);
    open(FleetHubMode::Attack);
    // Written after opening, since opening for an attack empties the places. Place 2 takes all 30
    // of index 24, so the picker does not list it; place 3 leaves 50 - 20 = 30 of index 19.
    fleet.setDiverErurQuantity(2, 24, 30);
    fleet.setDiverErurQuantity(3, 19, 20);
    stage.tapOn(setUp(), "ShipNo1Button");
    auto* picker = setUp()->childByTag<SetFleetSelectShip>(kTagShipPicker);
    ASSERT_TRUE(picker);
    const auto cells = picker->childByTag<RowList>(401)->rows<SetFleetSelectNode>();
    ASSERT_EQ(cells.size(), 2u);
    EXPECT_EQ(cells[0]->shipIndex, 19) << "the better ones first";
    EXPECT_EQ(cells[0]->pickedCount, 30);
    EXPECT_EQ(cells[1]->pickedCount, 0);

    // Of the 2000 ships of index 1 only as many fit as leadership allows, so this and not the
    // stock is the most that one place takes.
    const int most = player.playerCommanderInfo.getleadershipNumber();
    // Only one ship can be picked at a time: choosing this row sets the other back to 0.
    stage.tapOn(cells[1], "ShipButton");
    EXPECT_EQ(cells[0]->pickedCount, 0);
    EXPECT_EQ(cells[1]->pickedCount, most);
    // One less than the most. The second tap on a row that is already picked must take this number
    // as it stands, not fill it up again.
    stage.tapOn(picker, "fewer");
    stage.tapOn(cells[1], "ShipButton");  // again: taken
    EXPECT_FALSE(setUp()->getChildByTag(kTagShipPicker));
    EXPECT_EQ(places()[0], formatText("1x%d", most - 1));
    // The place is filled now, so the tap empties it and does not open the picker.
    stage.tapOn(setUp(), "ShipNo1Button");
    EXPECT_EQ(places()[0], "0x0");
}

// Ships are built, lost and come home while the player makes up his mind.
TEST_F(FleetTest, AnOpenPickerKeepsUpWithTheShips) {
    for (int index = 1; index <= 28; ++index) player.playerShipInfo.setShipQuantity(index, 0);
    for (auto [index, ships] : {std::pair(1, 2000), {19, 50}})
        player.playerShipInfo.setShipQuantity(index, ships);
    open(FleetHubMode::Attack);
    stage.tapOn(setUp(), "ShipNo1Button");
    auto* picker = setUp()->childByTag<SetFleetSelectShip>(kTagShipPicker);
    ASSERT_TRUE(picker);
    // Looks up the rows anew each time, because news may add or remove some. -1 means that the
    // ship has no row, 0 that it is offered but not picked.
    auto pickedOf = [&](int ship) {
        for (const auto& cell : picker->childByTag<RowList>(401)->rows<SetFleetSelectNode>())
            if (cell->shipIndex == ship) return cell->pickedCount;
        return -1;
    };
    // Index 19 stands first as the better ship, so row 1 is index 1.
    stage.tapOn(picker->childByTag<RowList>(401)->rows<SetFleetSelectNode>()[1], "ShipButton");
    // Moves the choice off the most possible; otherwise a picker that started afresh on each piece
    // of news would pass unnoticed.
    stage.tapOn(picker, "fewer");
    const int chosen = pickedOf(1);
    auto own = [&](int index, int ships) {
        player.playerShipInfo.setShipQuantity(index, ships);
        ReplyListener::tell(*game, &ReplyListener::playerChanged, allChanged());
    };
    // A better ship arrives. It gets a row, but the player's choice is not moved to it.
    own(24, 30);
    EXPECT_EQ(pickedOf(24), 0) << "it is there";
    EXPECT_EQ(pickedOf(1), chosen);
    // Fewer ships than were chosen: the choice shrinks to what is left.
    own(1, 7);
    EXPECT_EQ(pickedOf(1), 7);
    // The chosen ship has gone altogether, so its row goes and the choice passes to another one,
    // which the confirmation then puts into the place.
    own(1, 0);
    EXPECT_EQ(pickedOf(1), -1);
    stage.tapOn(picker, "ConfirmButton");
    EXPECT_NE(places()[0], "0x0") << "one of the others";
}

TEST_F(FleetTest, TheOpenHubTellsHowManyShipsAPlaceTakes) {
    open(FleetHubMode::Defence);
    // Changed while the hub is open, so the words must be written again on the news and not only
    // when the page is built.
    player.playerCommanderInfo.leadershipLevel = 3;
    ReplyListener::tell(*game, &ReplyListener::playerChanged, allChanged());
    const GamePlayerCommanderInfo& commander = player.playerCommanderInfo;
    EXPECT_TRUE(shows(gameText("leadership") +
                      formatText("%d+%d", commander.leadershipBase(), commander.leadershipBonus())));
}

TEST_F(FleetTest, AFleetIsPutTogetherShipByShip) {
    for (FleetHubMode mode : {FleetHubMode::Attack, FleetHubMode::Defence}) {
        open(mode);
        // The defence opens filled, and a tap on a filled place would empty it without showing the
        // picker.
        for (int slot = 1; slot <= fleet.kSlots; ++slot) fleet.setDiverErurQuantity(slot, 0, 0);
        stage.tapOn(setUp(), "ShipNo1Button");
        auto* picker = setUp()->childByTag<SetFleetSelectShip>(kTagShipPicker);
        ASSERT_TRUE(picker);
        // Held by a Ref because the confirmation closes the picker with its rows, and the row is
        // still read afterwards.
        const Ref<SetFleetSelectNode> second =
            picker->childByTag<RowList>(401)->rows<SetFleetSelectNode>()[1];
        stage.tapOn(second, "ShipButton");
        EXPECT_GT(second->pickedCount, 0);
        stage.tapOn(picker, "ConfirmButton");
        EXPECT_EQ(places()[0], formatText("%dx%d", second->shipIndex, second->pickedCount));
        stage.tapOn(hub, "CloseButton");
        free();
        stage.step(1);
    }
}

// Servers may pad the ids of fleets, or count beyond any int.
TEST_F(FleetTest, FleetsAtSeaAreHurriedAndRecalledByTheirOwnId) {
    GamePlayerFleet at;
    at.setDiverErurQuantity(1, 28, 900);
    at.iEndPOS_X = at.iEndPOS_Y = 100;
    // 100 of 700 seconds have passed. The 600 that remain cost 11, as the questions below say.
    at.lStartTime = clock::now() - 100;
    at.m_iSailingTime = 700;
    const int capacity = capacityOfShips(at);
    struct Case {
        const char* id;
        int mission, cargo;
        std::string question, request;
    };
    // Missions 1 and 5 are under way and can be hurried with request 82; mission 3 is recalled
    // with 83 and its position, 100 and 100 in three digits each. Half a cargo brings the question
    // whether to leave, full holds bring none. The ids must go out as they came: zeros in front
    // are kept, and 3000000000 is more than a 32-bit int holds.
    const Case cases[] = {
        {"0000000001", 1, 0, gameText("speedUp", 11), "82|A123456789|0000000001|1"},
        {"3000000000", 5, 0, gameText("speedUp", 11), "82|A123456789|3000000000|5"},
        {"0000000007", 3, capacity / 2, gameText("fleetStaying"), "83|A123456789|0000000007|100100"},
        {"0000000007", 3, capacity, "", "83|A123456789|0000000007|100100"},
    };
    for (const auto& [id, mission, cargo, words, request] : cases) {
        SCOPED_TRACE(request);
        player.m_C_PlayerShipInfoPK.cleanSharedShipInfoPK();
        at.set_FleetID(std::string_view(id));
        at.m_iPKType = mission;
        at.m_iMetalQuantity = cargo;
        player.m_C_PlayerShipInfoPK.addOneFleet(at);
        open(FleetHubMode::Defence, 0, FleetHub::Missions);
        Node* page = hub->getChildByTag(hub->kTagMissions);
        const auto rows = page->childByTag<RowList>(4001)->rows<DispatchCardPiece>();
        ASSERT_EQ(rows.size(), 1u);
        stage.tapOn(rows[0], "BoxUpdateButton");
        if (!words.empty()) {
            SelectLayer* question = nullptr;
            // Depending on the mission the question hangs on the page or on the hub, so both are
            // searched.
            for (Node* screen : {page, static_cast<Node*>(hub)})
                if (auto* found = screen->childByTag<SelectLayer>(99)) question = found;
            ASSERT_TRUE(question);
            EXPECT_EQ(question->notice(), words);
            EXPECT_EQ(sent(), "");
            // Meanwhile it has defended the island.
            if (mission == Collects) player.m_C_PlayerShipInfoPK.fleets()[0].lStartTime += 60;
            stage.tapOn(question, "ConfirmButton");
        }
        EXPECT_EQ(sent(), request);
        free();
        stage.tapOn(hub, "CloseButton");
    }
}

// Where the chart shows wild land a player may live.
TEST_F(FleetTest, AFleetIsNamedAfterWhoeverItSailsTo) {
    GamePlayerFleet at;
    at.setDiverErurQuantity(1, 28, 9);
    at.set_FleetID("0000000001");
    at.set_strDesc("Bob");
    at.iEndPOS_X = 2;
    at.iEndPOS_Y = 5;
    // The target is the same cell each time, and the mission decides the name. To or from a player
    // it is his name, even though the chart has an island there; on the way to wild land it is the
    // island with its level, and after a recall the island alone.
    for (const auto& [mission, name] : {std::pair{ToPlayer, "Bob (002,005)"},
                                        {HomeFromPlayer, "Bob (002,005)"},
                                        {ToWildLand, "Uranium Island LV.32 (002,005)"},
                                        {Recalled, "Uranium Island (002,005)"}}) {
        at.m_iPKType = mission;
        player.m_C_PlayerShipInfoPK.cleanSharedShipInfoPK();
        player.m_C_PlayerShipInfoPK.addOneFleet(at);
        open(FleetHubMode::Defence, 0, FleetHub::Missions);
        EXPECT_TRUE(shows(name)) << name;
        free();
        stage.tapOn(hub, "CloseButton");
    }
}

// The list waits while a finger rests on it; meanwhile the fleets before that one have come home.
TEST_F(FleetTest, ARowStaysWithItsFleet) {
    GamePlayerShipInfoPK& fleets = player.m_C_PlayerShipInfoPK;
    fleets.cleanSharedShipInfoPK();
    GamePlayerFleet at;
    at.setDiverErurQuantity(1, 28, 9);
    at.m_iPKType = HomeFromWildLand;
    at.lStartTime = clock::now();
    at.m_iSailingTime = 700;
    for (const char* id : {"0000000001", "0000000002"}) {
        at.set_FleetID(std::string_view(id));
        fleets.addOneFleet(at);
    }
    open(FleetHubMode::Defence, 0, FleetHub::Missions);
    const auto rows =
        hub->getChildByTag(hub->kTagMissions)->childByTag<RowList>(4001)->rows<DispatchCardPiece>();
    ASSERT_EQ(rows.size(), 2u);
    // Takes the first fleet out without telling any screen, so two rows now stand over a list of
    // one.
    fleets.deleteOneFleet(1);
    // The fleet of this row is gone. Going by position it would reach the second fleet, which has
    // moved up; it must do nothing instead.
    for (const char* button : {"BoxUpdateButton", "BoxInfoButton"}) stage.tapOn(rows[0], button);
    EXPECT_FALSE(hub->childByTag<SelectLayer>(99) || game->getChildByTag(kTagNotice));
    // This row still finds its own fleet by the id, though that is now the first in the list.
    stage.tapOn(rows[1], "BoxUpdateButton");
    ASSERT_TRUE(hub->childByTag<SelectLayer>(99));
    stage.tapOn(hub->childByTag<SelectLayer>(99), "ConfirmButton");
    EXPECT_EQ(sent(), "82|A123456789|0000000002|5");
}

TEST_F(FleetTest, WithNoShipFreeThePickerCloses) {
    for (int index = 1; index <= 28; ++index) player.playerShipInfo.setShipQuantity(index, 0);
    open(FleetHubMode::Attack);
    // With nothing to pick, confirming has to close the picker just as quitting does.
    for (const char* button : {"ConfirmButton", "QuitButton"}) {
        stage.tapOn(setUp(), "ShipNo1Button");
        stage.step(0.5f);
        ASSERT_TRUE(shows(gameText("noShipLeft")));
        stage.tapOn(setUp()->getChildByTag(kTagShipPicker), button);
        EXPECT_FALSE(setUp()->getChildByTag(kTagShipPicker)) << button;
    }
}

TEST_F(FleetTest, WithNoShipFreeTheButtonsSayWhy) {
    for (int index = 1; index <= 28; ++index) player.playerShipInfo.setShipQuantity(index, 0);
    open(FleetHubMode::Campaign);
    for (const char* button : {"AutoMaxPowerButton", "AttackButton"}) {
        stage.tapOn(setUp(), button);
        ASSERT_TRUE(noticeOn(setUp())) << button;
        EXPECT_EQ(noticeOn(setUp())->notice(), gameText("noShipLeft"));
        // The notice has to go before the next button is tried, or that round would find the old
        // one.
        stage.tapOn(noticeOn(setUp()), "ErrButton1");
    }
}

TEST_F(FleetTest, TheDetailsOfAFleetFollowItHome) {
    GamePlayerFleet at;
    at.setDiverErurQuantity(1, 28, 900);
    at.set_FleetID(std::string_view("0000000001"));
    at.m_iPKType = ToWildLand;
    at.lStartTime = clock::now();
    at.m_iSailingTime = 700;
    GamePlayerShipInfoPK& fleets = player.m_C_PlayerShipInfoPK;
    fleets.cleanSharedShipInfoPK();
    fleets.addOneFleet(at);
    open(FleetHubMode::Defence, 0, FleetHub::Missions);
    stage.tapOn(hub->getChildByTag(hub->kTagMissions), "BoxInfoButton");
    stage.step(0.5f);
    auto* details = game->childByTag<DispatchCardInfo>(kTagNotice);
    ASSERT_TRUE(details);
    EXPECT_TRUE(nodeWithWords(*details, gameText("state1")));
    // 700 seconds are 11m40s; the page shows three more than the sailing time.
    EXPECT_TRUE(nodeWithWords(*details, gameText("costTime2", "11m43s")));
    clock::advance(60);
    // A little over a second, so that the page, which counts by itself, has written its time
    // again: 703 - 60 = 643 seconds.
    stage.step(1.1f);
    EXPECT_TRUE(nodeWithWords(*details, gameText("costTime2", "10m43s")));

    // The details must follow the id. By position they would now show this fleet, which is still
    // on its way out.
    GamePlayerFleet first = at;  // another one comes before it in the list
    first.set_FleetID(std::string_view("0000000002"));
    at.m_iPKType = HomeFromWildLand;
    fleets.cleanSharedShipInfoPK();
    fleets.addOneFleet(first);
    fleets.addOneFleet(at);
    ReplyListener::tell(*game, &ReplyListener::playerChanged, allChanged());
    EXPECT_TRUE(nodeWithWords(*details, gameText("state3")));
    // Removes the fleet that is being shown; the other one remains, and the details must close
    // rather than turn to it.
    fleets.deleteOneFleet(2);
    ReplyListener::tell(*game, &ReplyListener::playerChanged, allChanged());
    EXPECT_FALSE(game->getChildByTag(kTagNotice)) << "it is home";
}

// The tap was meant for the price that stood there.
TEST_F(FleetTest, NobodyPaysForRepairsWhatARaidHasJustAdded) {
    GamePlayerShipInfoPK& fleets = player.m_C_PlayerShipInfoPK;
    player.playerResourcesInfo.addDiamond(1'000);
    fleets.addPKShipQuantity(3, 10);
    open(FleetHubMode::Defence, 0, FleetHub::Repair);
    for (const auto& [button, pay] :
         {std::pair("AllRepairGoldButton", 1), std::pair("AllRepairGemButton", 2)}) {
        // The damage grows, and with it the price, just before the tap. A tap that follows at once
        // is dropped; after 0.6 seconds the same button pays.
        fleets.addPKShipQuantity(3, 100);
        ReplyListener::tell(*game, &ReplyListener::playerChanged, allChanged());
        // Compared with what was sent before, as an earlier request may still stand there.
        const std::string before = sent();
        stage.tapOn(hub->getChildByTag(hub->kTagRepair), button);
        EXPECT_EQ(sent(), before) << button;
        stage.step(0.6f);
        stage.tapOn(hub->getChildByTag(hub->kTagRepair), button);
        EXPECT_EQ(sent(), formatText("85|A123456789|0|%d", pay));
        free();
        stage.step(0.6f);
    }
}

// Whoever is quick on a bad line opens the hub before its lists have come.
TEST_F(FleetTest, NoFleetAndNoDamageOnlyOnceTheServerHasSaidSo) {
    GamePlayerShipInfoPK& fleets = player.m_C_PlayerShipInfoPK;
    // An empty record in the form the server sends it. Reading it turns "not heard yet" into
    // "heard, and there is nothing", which cleaning the lists does not.
    const std::string nothing = GamePlayerShipInfoPK().getShipInfoPK();
    for (const auto& [page, key] :
         {std::pair(FleetHub::Missions, "noFleetAtSea"), std::pair(FleetHub::Repair, "nothingToRepair")}) {
        fleets.cleanSharedShipInfoPK();
        open(FleetHubMode::Defence, 0, page);
        // The lists are empty, but nobody has said so, and the page must not claim it.
        EXPECT_FALSE(shows(gameText(key)));
        ASSERT_EQ(fleets.getShipInfoPKFromNetString(nothing, 3), 0);
        ReplyListener::tell(*game, &ReplyListener::playerChanged, allChanged());
        EXPECT_TRUE(shows(gameText(key)));
        stage.tapOn(hub, "CloseButton");
    }
}
