/*
 * Follows requests and replies of the map, the fleets, the bookmarks and the social list through
 * the facade into the shared player. Tables of Request check what goes out or why a call is
 * refused, and the other tests hand replies to answer(), which without an id answers the last
 * request. Many replies lead to a next request, so sent() is read after them as well. lose() lets
 * a request fail, by which the tests show that unsaved lists outlive a dead line. Timed work runs
 * only when a test calls msgSendscheduleUpdate().
 */
#include <gmock/gmock.h>

#include <functional>

#include "engine/service/Store.h"
#include "game/Gameplayerinfo/GameWorldDetailedOne.h"
#include "game/Gameplayerinfo/GameWorldSimpleOne.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/core/RecordCutter.h"
#include "game/net/GameSysMsgInfo.h"
#include "localserver/PlayerRecordWriter.h"
#include "tests/support/SamplePlayer.h"
#include "tests/support/SentMessages.h"

// Messages of the world map, of fleets and of the social lists.

using testing::Contains;
using testing::Not;

namespace {

// Map calls such as World71() take pixels, but the messages name cells counted from 1: (0,
// kPixels) goes out as 001002.
constexpr int kPixels = kWorldCellPixels;

// The fleet set out 1000 seconds ago and sails for 1000 + secondsLeft, so just secondsLeft remain;
// a negative number makes it overdue. Its target is written as 012345 in a message.
GamePlayerFleet fleetOf(int mission, int secondsLeft) {
    GamePlayerFleet fleet;
    fleet.set_FleetID("77");
    fleet.set_m_iPKType(mission);
    fleet.setDiverErurQuantity(1, 5, 30);
    fleet.set_iEndPOS_X(12);
    fleet.set_iEndPOS_Y(345);
    fleet.set_lStartTime(clock::now() - 1000);
    fleet.set_m_iSailingTime(1000 + secondsLeft);
    return fleet;
}

// The reply to 71 as well as to 7A: both are read into the same GameWorldSimpleOne. The names
// stand in slots of fixed width.
std::string summary(std::string_view name) {
    return "012345633" + nameSlot(name, 30) + "041234567" + nameSlot("Sharks", 20) + "12";
}

class WorldMessagesTest : public SentMessagesTest {
protected:
    WorldMessagesTest() { GameBaseTextLoader::sharedGameBaseTextLoaderWithSetList("translation_en.plist"); }

    // A row without a message expects that nothing is sent, and one without a state runs on the
    // cleaned player.
    struct Request {
        const char* what;
        std::function<int()> call;
        int result;
        std::string message = "";
        std::function<void()> state = [] {};
    };
    // Each row starts from a cleaned player and a free line, so the rows do not depend on each
    // other. The state has to be set after the cleaning and before the call. The fleets are
    // cleaned by a call of their own.
    void expectRequests(const std::vector<Request>& requests) {
        for (const Request& request : requests) {
            SCOPED_TRACE(request.what);
            player.cleanSharedPlayerInfo();
            player.m_C_PlayerShipInfoPK.cleanSharedShipInfoPK();
            player.m_strPlayerID = "A123456789";
            player.m_lParseTime = clock::now();
            player.setUpdateTime(clock::now());
            facade.m_bNetBusy = false;
            request.state();
            EXPECT_EQ(request.call(), request.result);
            EXPECT_EQ(sent(), request.message);
        }
    }
    // Gives back a setter that a row runs later; hence the number is caught by value. To set it at
    // once, call the result too, as in crystals(0)().
    auto crystals(int number) {
        return [=, this] { player.playerResourcesInfo.setdiamondNumber(number); };
    }
    // The crystals are what finishing the voyage is paid with. A failed ASSERT_EQ leaves only this
    // setter, so the row still goes on to its call.
    auto atSea(int mission, int secondsLeft, int crystals) {
        return [=, this] {
            player.playerResourcesInfo.setdiamondNumber(crystals);
            ASSERT_EQ(player.m_C_PlayerShipInfoPK.addOneFleet(fleetOf(mission, secondsLeft)), 0);
        };
    }

    // What the server would write of a player far into the game.
    const PlayerRecord other = grownPlayer();
    // Members are initialised from top to bottom, so these have to stay below `other`, from which
    // they are written.
    const std::string fleets = PlayerRecordWriter(other, true).fleets(grownFleets());
    const std::string ships = PlayerRecordWriter(other, true).ships();
    const std::string resources = PlayerRecordWriter(other, true).resources();
    const std::string time = "1800000000";
};

}  // namespace

// The centre of the area is pushed inwards until all of it lies on the map of 600 by 600 cells. It
// reaches 3 cells to each side and 4 up and down, so the corner (0, 0) becomes 004005 and the far
// one 597596. A single cell is not moved like this: -100 pixels still counts as cell 1, -480 is
// refused.
TEST_F(WorldMessagesTest, AsksForTheWorld) {
    auto hold = [&](int item) {
        return [=, this] { player.playerPropInfo.setPropQuantity_By_PropID(item, 1); };
    };
    // Scouting costs 20 for each unit of the third argument: with 2 the player needs 40, and 39
    // are refused.
    auto money = [&](int number) { return [=, this] { player.playerResourcesInfo.setmoneyNumber(number); }; };
    expectRequests({
        {"area at the corner", [&] { return facade.World70(0, 0); }, 0, "70|A123456789|004005|FFFF"},
        {"area at the far corner", [&] { return facade.World70(599 * kPixels + 7, 599 * kPixels); }, 0,
         "70|A123456789|597596|FFFF"},
        {"area and bookmarks", [&] { return facade.World7B(9 * kPixels, 10 * kPixels); }, 0,
         "7B|A123456789|010011|FFFF|3#4#Isle#1**5#6#A B C#0",
         [&] {
             // The second row has too few fields and leaves an empty place between two stars. Star
             // and hash part rows and fields in the message, so in a name they become blanks:
             // A*B#C goes out as A B C.
             player.m_arrBookmark = {{"3", "4", "Isle", "1"}, {"1", "2"}, {"5", "6", "A*B#C", "0"}};
         }},
        {"cell left of the first", [&] { return facade.World71(-100, 50, 1); }, 0, "71|A123456789|001001|1"},
        {"cell outside", [&] { return facade.World71(-480, 0, 1); }, 2},
        {"scout", [&] { return facade.World72(0, kPixels, 2, 3); }, 0, "72|A123456789|001002|3", money(40)},
        {"scout too dear", [&] { return facade.World72(0, 0, 2, 3); }, 3, "", money(39)},
        {"bookmarks", [&] { return facade.World73(); }, 0, "73|A123456789"},
        {"unchanged bookmarks", [&] { return facade.World74(); }, 0},
        {"somewhere without the item", [&] { return facade.World76(); }, 4},
        {"somewhere", [&] { return facade.World76(); }, 0, "76|A123456789", hold(1005)},
        {"there without the item", [&] { return facade.World77(1, 2, 0); }, 4, "", hold(1005)},
        {"there", [&] { return facade.World77(1, 2, 0); }, 0, "77|A123456789|001002|0", hold(1006)},
        {"there for crystals", [&] { return facade.World77(1, 2, 1); }, 0, "77|A123456789|001002|1",
         crystals(98)},
        {"there without crystals", [&] { return facade.World77(1, 2, 1); }, 5, "", crystals(97)},
        {"outside", [&] { return facade.World77(601, 2, 1); }, 2},
    });

    // The refused second request must not move the map away from the area whose reply is still to
    // come.
    ASSERT_EQ(facade.World70(9 * kPixels, 0), 0);
    EXPECT_EQ(facade.World70(320, 0), kRequestBusy);
    EXPECT_EQ(player.m_C_PlayerWorldInfo.pixelX, 9 * kPixels) << "the place that was asked for";
}

TEST_F(WorldMessagesTest, AnswersFromTheSeaChart) {
    // Without a server the game makes the reply itself. It is not there when World71() returns,
    // but is handed out by the next run of the notify pool.
    facade.m_szServerType = "0";
    EXPECT_EQ(facade.World71(kPixels, 4 * kPixels, 0), 0);
    GameSysNotifyPool::sharedGameSysNotifyPool()->msgSendscheduleUpdate(0);
    ASSERT_EQ(heard.size(), 1u);
    EXPECT_EQ(heard[0].first, notification::worldReply);
    EXPECT_EQ(heard[0].second.dict().get("_Net_TransType"), "71");
    EXPECT_EQ(GameWorldSimpleOne::sharedGameWorldSimpleOne()->level, 32);
    EXPECT_EQ(facade.World71(-kPixels, 0, 0), 2) << "no such cell";
    EXPECT_EQ(facade.World74(), 0);
    EXPECT_EQ(facade.World79Send(), 0) << "nothing to save, no server needed";
}

TEST_F(WorldMessagesTest, EditsBookmarks) {
    // Operation 1 adds, 2 changes and 3 removes the entry at the index; 4 is none and gives 5.
    auto mark = [&](int x, int operation, int index) {
        facade.m_bNetBusy = false;
        return facade.World75(x, 7, "Isle", operation, 5, index);
    };
    EXPECT_EQ(mark(601, 1, 0), 2);
    EXPECT_EQ(mark(1, 1, 0), 0);
    EXPECT_EQ(sent(), "75|A123456789|1#7#Isle#5");
    // After the loss the same bookmark can be sent again without standing in the list twice. Only
    // once the server has confirmed it is a further try refused with 6.
    lose();
    EXPECT_EQ(mark(1, 1, 0), 0) << "it has never arrived";
    EXPECT_EQ(sent(), "75|A123456789|1#7#Isle#5");
    EXPECT_EQ(player.m_arrBookmark.size(), 1u);
    EXPECT_EQ(answer(""), "00");
    EXPECT_NE(prompt(), "");
    EXPECT_EQ(mark(1, 1, 0), 6);
    // Together with the first one this makes 39, so index 39 lies just behind the end. One more
    // fills the list to 40, and cell 41 finds no room.
    for (int x = 2; x <= 39; ++x) ASSERT_EQ(mark(x, 1, 0), 0);
    EXPECT_EQ(mark(2, 3, 39), 4);
    EXPECT_EQ(mark(2, 3, -1), 4);
    EXPECT_EQ(mark(40, 1, 0), 0);
    EXPECT_EQ(mark(41, 1, 0), 3);
    sent();
    // The last entry is moved to cell 50, then the first is removed: 39 stay and 50 is still at
    // the end.
    EXPECT_EQ(mark(50, 2, 39), 0);
    EXPECT_EQ(mark(2, 3, 0), 0);
    EXPECT_EQ(mark(2, 4, 0), 5);
    EXPECT_EQ(sent(), "") << "changes are saved later";
    EXPECT_EQ(player.m_arrBookmark.size(), 39u);
    EXPECT_EQ(player.m_arrBookmark.back()[0], "50");
}

TEST_F(WorldMessagesTest, FillsTheArea) {
    auto island = [](std::string_view key, std::string_view name) {
        return "|" + std::string(key) + "00" + nameSlot(name, 30) + "7";
    };
    auto& cells = player.m_C_PlayerWorldInfo.cells;
    // The centre is cell 10, 10, so the area runs from 7 to 13 across and from 6 to 14 down. Its
    // 63 cells are stored column by column: cells[9] is 8, 6 and cells[62] is 13, 14. A place code
    // is the column times 1000 plus the row, so 7006 stands for 7, 6.
    ASSERT_EQ(facade.World70(9 * kPixels, 9 * kPixels), 0);
    EXPECT_EQ(answer("0" + island("007006", "Ann") + island("013014", "Bob") + island("007006", "Cleo")),
              "00");
    EXPECT_EQ(cells[0].name, "Ann") << "the first record of a cell counts";
    EXPECT_EQ(cells[62].name, "Bob");
    EXPECT_EQ(cells[9].placeCode, 8006);
    // The record for 007007 breaks off and ends the filling. The cell before it has its code,
    // while the last one, where Bob was, has none.
    EXPECT_EQ(answer("0|007007"), "96");
    EXPECT_EQ(cells[0].placeCode, 7006);
    EXPECT_EQ(cells[62].placeCode, 0) << "what stands before the unreadable record stays";

    ASSERT_EQ(facade.World7B(9 * kPixels, 9 * kPixels), 0);
    // A reply without any island is a good one: the cells get their place codes all the same.
    EXPECT_EQ(answer("0"), "00");
    EXPECT_NE(prompt(), "");
    EXPECT_EQ(cells[62].placeCode, 13014);
}

TEST_F(WorldMessagesTest, ReadsWhatLiesThere) {
    ASSERT_EQ(facade.World71(0, 0, 1), 0);
    EXPECT_EQ(answer(summary("Bob")), "00");
    // Too short to be read, so the name from the reply before stays.
    EXPECT_EQ(answer("12"), "96");
    EXPECT_EQ(GameWorldSimpleOne::sharedGameWorldSimpleOne()->name, "Bob");

    // The price of 20 is taken with the reply and not with the request. The second answer to the
    // same request is unreadable but costs as much, so 100 become 80 and then 60.
    player.playerResourcesInfo.setmoneyNumber(100);
    facade.m_bNetBusy = false;
    ASSERT_EQ(facade.World72(0, 0, 1, 0), 0);
    EXPECT_EQ(answer("01234561700000000" + nameSlot("Ann", 30) +
                     "10|20|30|40|50|01005|00000|06010|00000|00000|00000|9|06Sharks|44"),
              "00");
    EXPECT_EQ(GameWorldDetailedOne::sharedGameWorldDetailedOne()->level, 44);
    EXPECT_EQ(player.playerResourcesInfo.getmoneyNumber(), 80);
    EXPECT_EQ(answer("?"), "96");
    EXPECT_EQ(player.playerResourcesInfo.getmoneyNumber(), 60) << "the server has taken its price";
}

// They have cost gold, and no server has them.
TEST_F(WorldMessagesTest, ScoutReportsStandOnTheDeviceForEachPlayer) {
    // Cleans the player and lets a sign-in reply fill him again, so any report he has afterwards
    // comes from the store. Name and server together decide whose reports these are; the player id
    // is the same for all.
    auto signIn = [&](const char* name, const char* server = "101") {
        player.cleanSharedPlayerInfo();
        player.m_strPlayerID = "A123456789";
        facade.m_strServerID = server;
        PlayerRecord who = other;
        who.m_strNickName = name;
        ASSERT_EQ(answer(PlayerRecordWriter(who, true).record() + "&99&0&0&1", "00", "20"), "00");
    };
    // Scouts once and keeps a report that differs from the others only by its level.
    auto scout = [&](int level) {
        facade.m_bNetBusy = false;
        ASSERT_EQ(facade.World72(0, 0, 1, 0), 0);
        answer("01234561700000000" + nameSlot("Cleo", 30) +
               "10|20|30|40|50|01005|00000|06010|00000|00000|00000|9|06Sharks|" + std::to_string(level));
    };
    auto reports = [&] { return player.m_arrScoutReport.size(); };
    signIn("Ann");
    scout(11);
    scout(12);
    const std::vector<std::string> anns = player.m_arrScoutReport;
    ASSERT_EQ(anns.size(), 2u);
    signIn("Bob");
    EXPECT_EQ(reports(), 0u);
    scout(13);
    // The same name on another server is another player.
    signIn("Ann", "102");
    EXPECT_EQ(reports(), 0u);
    store::reload();  // the game starts anew
    signIn("Ann");
    EXPECT_EQ(player.m_arrScoutReport, anns);

    facade.m_bNetBusy = false;
    // This removes the reports of the player who is signed in, also from the store; Bob's single
    // one stays.
    ASSERT_EQ(facade.MailTopF5("0", 2), 0);
    answer("");
    signIn("Ann");
    EXPECT_EQ(reports(), 0u) << "all are deleted";
    signIn("Bob");
    EXPECT_EQ(reports(), 1u);

    // What is no report any more is left out, and the oldest ones make room.
    player.m_arrScoutReport = {"", "0123", anns[0], "x\ny"};
    // The list is stored as it stands in memory, and the next sign-in sorts it out: of the four
    // entries only the real report comes back.
    facade.keepScoutReports();
    signIn("Bob");
    EXPECT_EQ(player.m_arrScoutReport, std::vector{anns[0]});
    // One and 99 make 100, which is the most that is kept. The next report pushes out the first,
    // and 100 equal ones remain.
    player.m_arrScoutReport.insert(player.m_arrScoutReport.end(), 99, anns[1]);
    scout(12);
    signIn("Bob");
    EXPECT_EQ(player.m_arrScoutReport, std::vector(100, anns[1]));
}

TEST_F(WorldMessagesTest, ReadsTheBookmarks) {
    ASSERT_EQ(facade.World73(2), 0);
    EXPECT_EQ(arguments().m_iTransArg2, 2);
    // A row with three fields is left out, and so is the empty one behind the last star. An empty
    // reply is a valid list and removes all bookmarks.
    EXPECT_EQ(answer("1#2#Isle#0*3#4#x*"), "00");
    EXPECT_EQ(player.m_arrBookmark, (GamePlayerInfo::Rows{{"1", "2", "Isle", "0"}}));
    EXPECT_EQ(answer(""), "00");
    EXPECT_TRUE(player.m_arrBookmark.empty());
}

// A deleted one does not come back with the next list, and a lost save goes out again by itself.
TEST_F(WorldMessagesTest, BookmarksThatWereNotSavedStillHold) {
    GameSysMsgInfo* timed = GameSysMsgInfo::sharedGameSysMsgInfo();
    const std::string record = PlayerRecordWriter(player, true).record(), old = "1#2#Isle#0*3#4#Rock#1";
    ASSERT_EQ(answer(old, "00", "73"), "00");
    // Removes the first entry, so only Rock is left to be saved.
    ASSERT_EQ(facade.World75(3, 4, "", 3, 0, 0), 0);
    facade.m_bCollectListChanged = true;
    EXPECT_EQ(facade.World74(), 0);
    EXPECT_EQ(sent(), "74|A123456789|3#4#Rock#1");
    lose();
    EXPECT_EQ(answer(old, "00", "73"), "00");
    // With an unsaved change waiting, the addition does not go out alone as a 75: the whole list
    // is sent as a 74, or the removal would be lost.
    EXPECT_EQ(facade.World75(5, 6, "Reef", 1, 1, 0), 0);
    EXPECT_EQ(sent(), "74|A123456789|3#4#Rock#1*5#6#Reef#1") << "both changes";
    lose();
    // Drops the jobs planned so far. The one that sends the list a second later must then come
    // from the reply to 22.
    timed->cleanGameSysMsgInfo();
    answer(record, "00", "22");
    clock::advance(1);
    timed->msgSendscheduleUpdate(0);
    EXPECT_EQ(sent(), "74|A123456789|3#4#Rock#1*5#6#Reef#1");
    // Only a confirmed save ends the repeating; World74() then finds nothing to send.
    EXPECT_EQ(answer(""), "00");
    EXPECT_EQ(facade.World74(), 0);
    EXPECT_EQ(sent(), "") << "the server has them";
}

TEST_F(WorldMessagesTest, MovesTheIsland) {
    const std::string record = PlayerRecordWriter(other, true).record();
    // A record that is cut off changes nothing and starts no further request.
    EXPECT_EQ(answer(record.substr(0, 600), "00", "77"), "96");
    EXPECT_EQ(sent(), "");
    EXPECT_EQ(player.m_iWorldPosX, 0);
    // The whole record starts a chain: 77 is followed by 80, that by 26, and the reply to 26 sets
    // the step back to 0.
    EXPECT_EQ(answer(record, "00", "77"), "00");
    EXPECT_EQ(player.m_iWorldPosX, 123);
    EXPECT_EQ(sent(), "80|A123456789");
    EXPECT_EQ(answer(time + fleets + "**" + ships), "00");
    EXPECT_EQ(sent(), "26|A123456789");
    EXPECT_EQ(arguments().m_iTransArg1, 2) << "its reply works out the derived values";
    EXPECT_EQ(answer(time + "00"), "00");
    EXPECT_EQ(facade.m_iFollowStep, 0);
}

TEST_F(WorldMessagesTest, SendsFleets) {
    const std::string text = fleetOf(1, 0).getQenStringFleetInfo();
    auto ships = [&](int owned) { return [=, this] { player.playerShipInfo.setShipQuantity(5, owned); }; };
    // The fleet is built within the call, so the pointer holds for as long as ShipPK81() runs.
    auto send = [&](int mission) {
        return [=, this] {
            GamePlayerFleet fleet = fleetOf(mission, 0);
            return facade.ShipPK81(&fleet);
        };
    };
    // Owned ships are compared with the sum over the three lines: 0 + 30 + 40 = 70 is more than
    // the 60 of the row that uses this.
    auto defend = [&] {
        GamePlayerFleet fleet = fleetOf(1, 0);
        fleet.setDiverErurQuantity(1, 5, 0);
        fleet.setDiverErurQuantity(2, 5, 30);
        fleet.setDiverErurQuantity(3, 5, 40);
        return facade.ShipPK84(&fleet);
    };
    auto finish = [&] { return facade.ShipPK82("77"); };
    auto recall = [&] { return facade.ShipPK83("77"); };
    // Mission 0 would give 4, yet the rows without energy and with no fleet allowed give 3 and 2,
    // so those checks come first. Finishing a voyage with 190 seconds left takes 4 crystals, and 3
    // are too few. For repairs the ship 0 stands for all of them; 28 is accepted, 29 is not.
    expectRequests({
        {"fleets", [&] { return facade.ShipPK80(); }, 0, "80|A123456789"},
        {"out", send(1), 0, "81|A123456789|" + text},
        {"without a mission", send(0), 4},
        {"without energy", send(0), 3, "", [&] { player.playerCommanderInfo.setCommanderEnergy(0); }},
        {"too many", send(0), 2, "", [&] { player.m_C_PlayerShipInfoPK.m_iMaxFleets = 0; }},
        {"without ships",
         [&] {
             GamePlayerFleet empty;
             empty.set_m_iPKType(1);
             return facade.ShipPK81(&empty);
         },
         5},
        {"3:10 left", finish, 0, "82|A123456789|77|1", atSea(1, 190, 4)},
        {"a crystal short", finish, 11, "", atSea(1, 190, 3)},
        {"nearly there", finish, 8, "", atSea(1, 4, 3)},
        {"overdue", finish, 0, "82|A123456789|77|4", atSea(4, -30, 1)},
        {"stays there", finish, 7, "", atSea(3, 100, 9)},
        {"unknown", finish, 6},
        {"by itself", [&] { return facade.ShipPK82Auto("77", 2); }, 0, "82|A123456789|77|2", atSea(2, -1, 0)},
        {"other mission now", [&] { return facade.ShipPK82Auto("77", 2); }, 7, "", atSea(5, 9, 0)},
        {"home", recall, 0, "83|A123456789|77|012345", atSea(3, 0, 0)},
        {"home from its way", recall, 4, "", atSea(1, 99, 0)},
        {"defence of 60 ships", defend, 7, "", ships(60)},
        {"repair", [&] { return facade.ShipPK85(28, 3); }, 0, "85|A123456789|28|3"},
        {"no such ship", [&] { return facade.ShipPK85(29, 1); }, 9},
        {"no such ship", [&] { return facade.ShipPK85(-1, 1); }, 9},
        {"no such payment", [&] { return facade.ShipPK85(0, 3); }, 9},
        {"repair everything", [&] { return facade.ShipPK85(0, 2); }, 0, "85|A123456789|0|2", crystals(0)},
        {"too much to repair", [&] { return facade.ShipPK85(0, 2); }, 8, "",
         [&] {
             // Both in one row: no crystals, and a ship that has to be repaired. Without such a
             // ship the same request costs nothing and goes out.
             crystals(0)();
             player.m_C_PlayerShipInfoPK.setPKShipQuantity(28, 1);
         }},
    });
}

// First the replies that are refused, then the complete ones. The digit in front has its own
// meaning for each id: 3 gives 31 for 81 and 35 for 82, but for 85 it is the success that brings
// new records.
TEST_F(WorldMessagesTest, TakesFleetReplies) {
    const std::string settled = time + resources + "*" + ships + "*" + fleets;
    const struct {
        const char* id;
        std::string body;
        const char* code;
    } kReplies[] = {
        {"81", "1", "A0"},         {"81", "2", "30"},
        {"81", "3", "31"},         {"81", "4", "96"},
        {"81", "5", "38"},         {"81", "007" + time + fleets, "96"},
        {"82", "1", "A0"},         {"82", "3", "35"},
        {"82", "4", "12"},         {"82", "0" + time + resources + "*" + ships, "96"},
        {"83", "1", "A0"},         {"83", "3", "35"},
        {"83", "5", "40"},         {"83", "0" + time + "x", "96"},
        {"84", "1", "96"},         {"84", "", "96"},
        {"85", "1", "A0"},         {"85", "2", "12"},
        {"85", "4", "96"},         {"80", time + fleets, "96"},
        {"80", "123456789", "96"},
    };
    const int energy = player.playerCommanderInfo.getCommanderEnergy();
    for (const auto& reply : kReplies) {
        EXPECT_EQ(answer(reply.body, "00", reply.id), reply.code) << reply.id << " " << reply.body;
        // Whatever the reason, a refused reply must leave fleets, ships and energy alone. This
        // holds also for 81 with a readable energy of 07 and a fleet list but no ships.
        EXPECT_EQ(player.m_C_PlayerShipInfoPK.m_iFleetCount, 0);
        EXPECT_EQ(player.playerShipInfo.getShipQuantity(28), 0);
        EXPECT_EQ(player.playerCommanderInfo.getCommanderEnergy(), energy);
    }

    // The reply is the same both times; how the repair was to be paid decides which code it
    // becomes.
    for (const auto& [payment, missing] : {std::pair{1, "01"}, {2, "12"}}) {  // money, crystals
        facade.m_bNetBusy = false;
        ASSERT_EQ(facade.ShipPK85(28, payment), 0);
        EXPECT_EQ(answer("2"), missing) << "what is missing";
    }

    for (const auto& [id, body] : {std::pair<const char*, std::string>{"80", time + fleets + "**" + ships},
                                   {"81", "007" + time + fleets + "@" + ships},
                                   {"82", "0" + settled},
                                   {"85", "3" + settled}}) {
        // Cleaned for each id, so that the fleets and ships found below can only come from this
        // reply.
        player.cleanSharedPlayerInfo();
        player.m_strPlayerID = "A123456789";
        EXPECT_EQ(answer(body, "00", id), "00") << id;
        EXPECT_EQ(player.m_C_PlayerShipInfoPK.m_iFleetCount, 2) << id;
        EXPECT_EQ(player.playerShipInfo.getShipQuantity(28), 280) << id;
        EXPECT_TRUE(player.m_bFleetOut && player.m_bFleetNotice) << id;
    }
    EXPECT_EQ(player.playerResourcesInfo.getdiamondNumber(), 66);
    EXPECT_EQ(answer("0" + other.playerShipInfo.m_C_DefendFleet.getDefendInfo(1), "00", "84"), "00");
    EXPECT_EQ(player.playerShipInfo.m_C_DefendFleet.getDiverErurQuantity(1), 101);

    // A list without fleets takes both marks back. The reply to 83 then asks for 26 with argument
    // 2, as the move of the island does in the end.
    const std::string noFleets = PlayerRecordWriter(other, true).fleets({});
    EXPECT_EQ(answer("0" + time + noFleets, "00", "83"), "00");
    EXPECT_FALSE(player.m_bFleetOut || player.m_bFleetNotice);
    EXPECT_EQ(sent(), "26|A123456789");
    EXPECT_EQ(arguments().m_iTransArg1, 2);
}

TEST_F(WorldMessagesTest, EnergyReturnsFromTheFirstPointThatIsSpent) {
    auto jobs = [] {
        std::vector<std::string> ids;
        for (const SysMsgJob& job : GameSysMsgInfo::sharedGameSysMsgInfo()->m_pJobs) ids.push_back(job.msgID);
        return ids;
    };
    // In the reply the first digit is the success and the next two are the energy. At 020 the
    // player still has all his 20 and no job is planned; 019 takes the first point and starts job
    // 1101.
    player.playerCommanderInfo.energy = 20;
    EXPECT_EQ(answer("020" + time + fleets + "@" + ships, "00", "81"), "00");
    EXPECT_THAT(jobs(), Not(Contains("1101")));
    EXPECT_EQ(answer("019" + time + fleets + "@" + ships, "00", "81"), "00");
    EXPECT_THAT(jobs(), Contains("1101"));
}

TEST_F(WorldMessagesTest, WhatCanBeReadOfASettlementCounts) {
    // All parts are there but the resources are unreadable. Ships and fleets are taken over
    // nevertheless, while the mark for fleets that are out is not set. A reply that lacks a whole
    // part is refused altogether.
    EXPECT_EQ(answer("0" + time + "12*" + ships + "*" + fleets, "00", "82"), "96");
    EXPECT_EQ(player.playerShipInfo.getShipQuantity(28), 280);
    EXPECT_EQ(player.m_C_PlayerShipInfoPK.m_iFleetCount, 2);
    EXPECT_FALSE(player.m_bFleetOut);
    // The fleet list can be read and sets the mark, though the ships after it make the reply a
    // failure.
    EXPECT_EQ(answer(time + fleets + "**1|", "00", "80"), "96") << "unreadable ships are no success";
    EXPECT_TRUE(player.m_bFleetOut);
}

TEST_F(WorldMessagesTest, TheFleetListLeadsOn) {
    const struct {
        int step, fleetHome;
        const char* next;
    } kChains[] = {{1, 0, "78|A123456789"}, {2, 0, "26|A123456789"}, {0, 1, "36|A123456789|101"}, {0, 0, ""}};
    for (const auto& chain : kChains) {
        // The step says where the chain goes on and is left as it was; the flag for a fleet that
        // came home is used up by the reply.
        facade.m_iFollowStep = chain.step;
        facade.m_iFleetHomeFlag = chain.fleetHome;
        EXPECT_EQ(answer("12345", "00", "80"), "96");
        EXPECT_EQ(sent(), chain.next) << "even when the list is unreadable";
        EXPECT_EQ(facade.m_iFollowStep, chain.step);
        EXPECT_EQ(facade.m_iFleetHomeFlag, 0);
    }
}

TEST_F(WorldMessagesTest, KeepsFriendsAndTheBlacklist) {
    // Relation 1 is a friend and 2 somebody on the blacklist. Adding a known name with the other
    // relation moves it, and with the same one gives 6.
    auto add = [&](const std::string& name, int relation) {
        facade.m_bNetBusy = false;
        return facade.World79(name, 1, relation, 0);
    };
    // Bob has no relation and is left out.
    EXPECT_EQ(answer("Ann#1*Bob*Cleo#2", "00", "78"), "00");
    EXPECT_EQ(player.m_arrSocial, (GamePlayerInfo::Rows{{"Ann", "1"}, {"Cleo", "2"}}));
    EXPECT_EQ(add("Ann", 1), 6);
    // The list is sent as a whole, so a repeated try after a loss gives the same text and no
    // second Ann.
    for (int tries = 0; tries < 2; ++tries) {  // the first one never reaches the server
        EXPECT_EQ(add("Ann", 2), 0);
        EXPECT_EQ(sent(), "79|A123456789|Ann#2*Cleo#2");
        lose();
    }
    EXPECT_EQ(add("Dan", 1), 0);
    EXPECT_EQ(sent(), "79|A123456789|Ann#2*Cleo#2*Dan#1");
    EXPECT_EQ(answer(""), "00");
    EXPECT_NE(prompt(), "");
    EXPECT_EQ(facade.m_iTransArg1, 0);

    // Operation 3 removes. Without a name the index decides: 0 takes Ann away, and 2 lies behind
    // the two who are left.
    EXPECT_EQ(facade.World79("", 3, 0, 0), 0);
    EXPECT_EQ(facade.World79("", 3, 0, 2), 4);
    EXPECT_EQ(facade.World79("", 9, 0, 0), 5);
    EXPECT_EQ(sent(), "");
    EXPECT_EQ(facade.World79Send(), 0);
    EXPECT_EQ(sent(), "79|A123456789|Cleo#2*Dan#1");

    // Each relation has room for 20. Cleo and these 19 fill the blacklist; Dan, Eve and the
    // letters a to r fill the friends.
    for (int i = 1; i < 20; ++i) ASSERT_EQ(add(std::to_string(i), 2), 0);
    EXPECT_EQ(add("Eve", 2), 3) << "the blacklist is full";
    EXPECT_EQ(add("Eve", 1), 0) << "but not that of friends";
    for (char name = 'a'; name <= 'r'; ++name) ASSERT_EQ(add(std::string(1, name), 1), 0);
    EXPECT_EQ(add("Fay", 1), 3);
    EXPECT_EQ(add("1", 1), 3) << "nor does anybody change into a full list";
    facade.World79("1", 3, 0, 0);
    EXPECT_EQ(add("Eve", 2), 0) << "but out of one";
    sent();

    // What has not been saved yet holds against an older list.
    EXPECT_EQ(answer("Ann#1", "00", "78"), "00");
    EXPECT_EQ(player.m_arrSocial.front()[0], "Cleo");
    // Where a name is given it counts more than the index: 0 is Cleo by now, and she stays.
    facade.World79("Dan", 3, 0, 0);  // who was first when he was chosen
    EXPECT_EQ(player.m_arrSocial.front()[0], "Cleo");
    free();
    // After a confirmed save the server's list is believed again, so the empty one below removes
    // everybody.
    EXPECT_EQ(facade.World79Send(), 0);
    EXPECT_EQ(answer(""), "00");

    facade.m_iFollowStep = 1;
    EXPECT_EQ(answer("", "00", "78"), "00");
    EXPECT_EQ(sent(), "24|A123456789");
    EXPECT_TRUE(player.m_arrSocial.empty());
}

// Whom he has blocked stays blocked, whatever becomes of the first request.
TEST_F(WorldMessagesTest, AListThatWasNotSavedGoesOutAgainByItself) {
    GameSysMsgInfo* timed = GameSysMsgInfo::sharedGameSysMsgInfo();
    // Moves the clock, runs the timed messages once and gives back what they have sent.
    auto next = [&](int seconds) {
        clock::advance(seconds);
        timed->msgSendscheduleUpdate(0);
        return sent();
    };
    const std::string record = PlayerRecordWriter(player, true).record();
    EXPECT_EQ(answer("Ann#1*Bob#2", "00", "78"), "00");
    timed->cleanGameSysMsgInfo();
    ASSERT_EQ(facade.World79("Ann", 1, 2, 0), 0);
    sent();
    lose();
    // The line is tried with a 22 before the list is sent. When that is lost too, the next try
    // comes only after a pause: nothing at 55 seconds, another 22 at 60.
    EXPECT_THAT(next(3), testing::StartsWith("22"));
    lose();  // the line is still dead
    EXPECT_EQ(next(55), "");
    EXPECT_THAT(next(5), testing::StartsWith("22"));
    answer(record);
    EXPECT_EQ(next(1), "79|A123456789|Ann#2*Bob#2");
    EXPECT_TRUE(facade.isAskingByItself());

    // The reply that follows confirms the older list. It must not mark this later change as saved,
    // so World79Send() still has something to send.
    facade.World79("Bob", 3, 0, 1);  // while it is on its way
    EXPECT_EQ(answer(""), "00");
    EXPECT_EQ(facade.World79Send(), 0);
    EXPECT_EQ(sent(), "79|A123456789|Ann#2");
    EXPECT_EQ(answer(""), "00");
    answer(record, "00", "22");
    EXPECT_EQ(next(59), "") << "the server has it";
}

// Before the list is there, an addition fetches it first.
TEST_F(WorldMessagesTest, AnAdditionWaitsForTheListOfFriends) {
    // Twenty on the blacklist leave no room for Bob, so his addition ends with 07 and nothing is
    // sent.
    std::string full;
    for (int i = 0; i < 20; ++i) full += formatText("*%d#2", i);
    struct Case {
        std::string list;
        const char *code, *next;
    };
    for (const auto& [list, code, next] :
         {Case{"Ann#1", "00", "79|A123456789|Ann#1*Bob#2"}, Case{"Bob#2", "00", ""}, Case{full, "07", ""}}) {
        free();
        // Puts the list back to not yet fetched. Otherwise the second case would add Bob at once
        // and not ask for 78.
        player.m_bSocialListFetched = facade.m_bSocialListChanged = false;
        ASSERT_EQ(facade.World79("Bob", 1, 2, 0), 0);
        EXPECT_EQ(sent(), "78|A123456789");
        EXPECT_EQ(answer(list), code) << list;
        EXPECT_EQ(sent(), next) << list;
    }
}

TEST_F(WorldMessagesTest, ShowsPlayerCards) {
    ASSERT_EQ(facade.World7A("Bob"), 0);
    EXPECT_EQ(sent(), "7A|A123456789|Bob");
    EXPECT_EQ(answer(summary("Bob")), "00");
    EXPECT_EQ(GameWorldSimpleOne::sharedGameWorldSimpleOne()->name, "Bob");
    // An empty reply is no card and counts as unreadable.
    EXPECT_EQ(answer(""), "96");
}
