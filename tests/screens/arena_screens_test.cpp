/*
 * Takes the player through the arena and the rankings, with the tests speaking for the server.
 * standing writes how he is placed, and enter opens the arena with that as the reply to G1; after
 * that a test taps, reads the request with sent and answers it. Several tests lose a reply or let
 * it come late, when screen and server may no longer agree, and check what the game asks to catch
 * up.
 */
#include <gmock/gmock.h>

#include "game/Gameplayerinfo/GamePlayerArena.h"
#include "game/UI/Arena/Arena_Layer.h"
#include "game/UI/Arena/RankLayer.h"
#include "localserver/PlayerRecordWriter.h"
#include "tests/support/OpenGame.h"

using testing::StartsWith;

namespace {

constexpr const char* kFormation = "010120000006028000000000000000";
constexpr const char* kOpponents = "&141*Bob*17";

class ArenaScreensTest : public OpenGameTest {
protected:
    // How the player stands: rank, fights of the day, seconds of rest that are left, and whether the reward of
    // the last day's rank has been taken.
    static std::string standing(int rank, int fights = 0, int rest = 0, int lastRank = 30, int taken = 0) {
        const long long now = clock::now();
        // The reply has another order than the arguments: rest goes last, as the moment at which
        // it began. A rest of 130 is sent as now + 130 - kRest, which leaves 130 seconds to wait;
        // without a rest it is 0.
        return formatText("%d|%d|%d|%d|%d|%s|%d", now, rank, fights, lastRank, taken, kFormation,
                          rest ? now + rest - GamePlayerArena::kRest : 0);
    }
    void enter(const std::string& state) {
        openScreen("Arena_Layer");
        reply("G1", state + kOpponents + "&0&Ann");
    }
    Node* arena() { return game->getChildByTag(Arena_Layer::kTag); }
};

// So many players from this rank on, behind the own row.
std::string page(int first, int players) {
    // The own row comes first on each page, whatever its ranks. page(21, 20) goes on with ranks 21
    // to 40 and 979 down to 960 points.
    std::string rows = "45|海狼Wolf|61|7123456*";
    for (int rank = first; rank < first + players; ++rank)
        rows += formatText("%d|Player %d|10|%d*", rank, rank, 1000 - rank);
    return rows;
}

TEST_F(ArenaScreensTest, BeginsWithAFormation) {
    openScreen("Arena_Layer");
    // EEEE answers a player who has no formation yet. The opponents stay shut, and an empty
    // formation is refused without asking the server.
    reply("G1", "EEEE");
    EXPECT_TRUE(isTold("netretcode_CH"));
    EXPECT_FALSE(shows(gameText("challenge_scene_opponent")));
    tap("challenge_scene_save_setting");
    EXPECT_TRUE(isTold("netretcode_G4"));
    EXPECT_EQ(sent(), "");

    tap("autoMaxPower");
    const GamePlayerFleet& fleet = *GamePlayerFleet::sharedGamePlayerFleet();
    tap("challenge_scene_save_setting");
    reply("G2", "", "38");
    EXPECT_TRUE(isTold("netretcode_38"));
    PlayerRecord left = player;
    // The slot has to be read now, while it still names its ship. After the reply to 80 it is 0,
    // which fleet shows, being a reference to the shared fleet and not a copy.
    left.playerShipInfo.setShipQuantity(fleet.getDiverErurIndex(1), 0);
    const PlayerRecordWriter write(left, true);
    reply("80", std::string(10, '0') + write.fleets({}) + "**" + write.ships());
    EXPECT_EQ(fleet.getDiverErurIndex(1), 0) << "they were sunk meanwhile";
    EXPECT_GT(fleet.isShipAliveQuantity(), 0);

    tap("challenge_scene_save_setting");
    EXPECT_TRUE(shows(gameText("challenge_scene_cancel_setting"))) << "until the server has it";
    reply("G2", standing(62) + kOpponents);
    EXPECT_TRUE(shows(gameText("challenge_scene_start_setting")));
    tap("challenge_scene_opponent");
    EXPECT_TRUE(shows("Bob"));
}

TEST_F(ArenaScreensTest, AChallengeThatHasToWaitSaysWhy) {
    const int all = GamePlayerArena::fightsADay(9);
    // When both reasons hold, the number of fights is told: after 600 seconds of waiting he still
    // could not fight that day.
    const struct {
        int fights, rest;
        const char* reason;  // none when he may fight
    } kCases[] = {{0, 0, nullptr},
                  {1, 600, "arena_crews_rest"},
                  {all, 0, "no_arena_battle_count"},
                  {all, 600, "no_arena_battle_count"}};
    for (const auto& each : kCases) {
        SCOPED_TRACE(formatText("%d fights, %d seconds", each.fights, each.rest));
        enter(standing(45, each.fights, each.rest));
        tap("arena_challenge");
        if (each.reason) {
            EXPECT_TRUE(isTold(each.reason));
        } else {
            EXPECT_TRUE(shows(gameText("sure_challenge_player", "Bob")));
            tap("cancel");
        }
        // Even when he may fight nothing is sent yet, for the question comes first and is
        // cancelled.
        EXPECT_EQ(sent(), "");
        game->leaveScreen(arena());
    }
}

// A minute for a crystal, one at least; when the time is over the challenges come back by themselves.
TEST_F(ArenaScreensTest, TheRestCanBeBoughtOff) {
    enter(standing(45, 1, 130));
    // 130 seconds less 10 leave two minutes, hence the 2 that is pressed below.
    clock::advance(10);
    stage.step(1.1f);
    press("2");
    EXPECT_TRUE(shows(gameText("speedUp", 2)));
    tap("ok");
    // What is left to the player, not what he has paid.
    reply("G5", "64");
    EXPECT_EQ(player.playerResourcesInfo.getdiamondNumber(), 64);
    EXPECT_TRUE(shows(gameText("challenge_scene_challenge_count", 1, GamePlayerArena::fightsADay(9))));
    tap("arena_challenge");
    EXPECT_TRUE(shows(gameText("sure_challenge_player", "Bob")));
}

TEST_F(ArenaScreensTest, WhoWinsStandsInTheLosersPlace) {
    enter(standing(45));
    tap("arena_challenge");
    tap("ok");
    EXPECT_THAT(sent(), StartsWith("G3|A123456789|7123456|41|1|Bob"));
    // The reply already has the new rank, 41 in place of 45, but the fight has still to be shown.
    answer(standing(41, 1, 600) + "|1|2021|Bob" + kOpponents + '&' + std::string(223, '1') + "&Ann");
    EXPECT_FALSE(arena()->isVisible()) << "its buttons lie under the fight";
    // Called directly, in place of watching the fight to its end.
    dynamic_cast<Arena_Layer&>(*arena()).fightIsOver();
    EXPECT_TRUE(arena()->isVisible());
    EXPECT_TRUE(shows("41"));
}

// The fight may have taken place.
TEST_F(ArenaScreensTest, AfterALostReplyItAsksHowThePlayerStands) {
    enter(standing(45));
    tap("arena_challenge");
    tap("ok");
    EXPECT_THAT(sent(), StartsWith("G3"));
    // A second G3 might fight a second time, so it is G1 that has to follow.
    lose();
    EXPECT_THAT(sent(), StartsWith("G1"));
}

// The formation may be stored: the first one opens the other pages then.
TEST_F(ArenaScreensTest, ALostReplyToTheFirstFormationKeepsNothingShut) {
    openScreen("Arena_Layer");
    reply("G1", "EEEE");
    EXPECT_TRUE(isTold("netretcode_CH"));
    tap("autoMaxPower");
    tap("challenge_scene_save_setting");
    EXPECT_THAT(sent(), StartsWith("G2"));
    lose();
    // A standing in place of EEEE: the formation was stored after all, and the opponents open
    // without another G2.
    reply("G1", standing(62) + kOpponents + "&0&Ann");
    tap("ok");
    tap("challenge_scene_opponent");
    EXPECT_TRUE(shows("Bob"));
}

TEST_F(ArenaScreensTest, NothingStaysEmptyAfterALostReply) {
    for (const char* screen : {"Arena_Layer", "RankLayer", "Arena_Email_Layer"}) {
        SCOPED_TRACE(screen);
        free();
        openScreen(screen);
        stage.step(1);
        const std::string request = sent();
        EXPECT_NE(request, "");
        // Twice, because a request that was repeated can be lost as well and has to be repeated
        // again.
        for (int again = 0; again < 2; ++again) loseOnce(request);
        game->leaveScreen(game->screenInFront());
    }
}

TEST_F(ArenaScreensTest, ANewDayBringsItsFightsAtOnce) {
    const int all = GamePlayerArena::fightsADay(9);
    enter(standing(45, all));
    EXPECT_TRUE(shows(gameText("challenge_scene_challenge_count", all, all)));
    answer(PlayerRecordWriter(player, true).record(), "00", "22");
    EXPECT_EQ(sent(), "") << "of the same day everything is known";
    today = "20270116";
    // The same player's record as before; the new day alone makes the arena ask G1.
    answer(PlayerRecordWriter(player, true).record(), "00", "22");
    reply("G1", standing(45) + kOpponents + "&0&Ann");
    EXPECT_TRUE(shows(gameText("challenge_scene_challenge_count", 0, all)));
}

// A wait lock that comes by itself would take the player's taps.
TEST_F(ArenaScreensTest, NewsThatHaveToWaitForTheLineStayQuiet) {
    enter(standing(45));
    // This request holds the line, so the question that playerChanged raises has to wait for its
    // reply. Although it goes out later, it still has to count as one that the game asks by
    // itself.
    facade.inBackground([this] { return facade.ArenaG6(1); });
    dynamic_cast<Arena_Layer&>(*arena()).playerChanged(allChanged());
    reply("G6", page(1, 3));
    EXPECT_THAT(sent(), StartsWith("G1"));
    EXPECT_TRUE(facade.isAskingByItself());
}

TEST_F(ArenaScreensTest, TheRewardIsCollectedOnce) {
    enter(standing(45, 0, 0, 101));
    EXPECT_FALSE(shows("x10")) << "the hundredth rank is the last that brings anything";
    game->leaveScreen(arena());

    enter(standing(45));
    EXPECT_TRUE(shows("x10"));
    tap("daily_scene_get");
    reply("G4", "30|507|110");
    EXPECT_TRUE(shows("110"));
    tap("ok");
    EXPECT_TRUE(shows(gameText("arena_collected")));
    tap("arena_collected");
    EXPECT_EQ(sent(), "");
}

// Twenty to a page, five pages; the place that the player looks at stays.
TEST_F(ArenaScreensTest, RankingsComePageByPage) {
    enter(standing(45));
    tap("challenge_scene_rank_sort");
    reply("G6", page(1, 20));
    RowList* list = arena()->getChildByTag(Arena_Layer::kTagRank)->childByTag<RowList>(8001);
    for (int next = 2; next <= 5; ++next) {
        const std::vector<Ref<RankShowMore>> more = list->rows<RankShowMore>();
        ASSERT_EQ(more.size(), 1u);
        list->showFromTop(more[0]);
        // Noted before the tap. The row that takes the button's place, rank 21 on the second page,
        // has to stand at this height.
        const Point place = centreOf(more[0]);
        stage.tapOn(more[0], "ShowMoreRankButton");
        const std::string rows = page(20 * next - 19, 20);
        reply("G6", rows);
        const Node* first = nodeWithWords(*list, formatText("Player %d", 20 * next - 19));
        ASSERT_TRUE(first);
        EXPECT_NEAR(centreOf(first).y, place.y, 1) << "it stands where the player has tapped";
        // The same page a second time must add nothing: after page 2 there are 40 rows, and the
        // own row at its head is not one of them.
        answer(rows, "00", "G6");  // once more
        EXPECT_EQ(list->rows<RankPiece>().size(), 20u * next);
    }
    EXPECT_TRUE(list->rows<RankShowMore>().empty());
}

// Each list gets its own page, whichever the player looks at when it comes.
TEST_F(ArenaScreensTest, TheRankingOfAllPlayersHasThreeLists) {
    ASSERT_TRUE(openScreen("RankLayer"));
    stage.step(1);
    const std::string first = sent();
    EXPECT_THAT(first, StartsWith("F1|A123456789|1|1"));
    loseOnce(first);
    tap("ok");
    tap("RankScene_star_num");
    // Belongs to the first list, though the second is in front by now. The second then asks for
    // itself and gets the ranks 7 and 8.
    answer(page(1, 3));
    stage.step(1);
    reply("F1", page(7, 2));
    EXPECT_TRUE(shows("Player 7"));
    EXPECT_FALSE(shows("Player 1"));
    tap("RankScene_power");
    EXPECT_TRUE(shows("Player 1"));
    // The first list was filled while it was hidden, so going back to it needs no request.
    EXPECT_EQ(sent(), "");
}

}  // namespace
