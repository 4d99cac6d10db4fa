/*
 * Plays the campaign map, on a stage with a ready player and then against the server. CampaignTest
 * loads the main screen, writes the states of the check points straight into the player's record
 * and looks up islands, points and the fighter by tag on the open map. A test that changes the
 * record while the map is open tells the map afterwards, with RefreshNodeAll or playerChanged.
 * CampaignRoad writes no states by hand: it taps its way from the port through one fight after
 * another until the player loses.
 */
#include <gtest/gtest.h>

#include "game/GameCCBI/GameCCBIHelper.h"
#include "game/UI/Campaign/DovUIhelper.h"
#include "game/UI/Campaign/PointsFighter.h"
#include "game/UI/Campaign/PointsMap.h"
#include "game/UI/Campaign/PointsNode.h"
#include "game/UI/Campaign/PointsShipNode.h"
#include "game/UI/Main/MainMapLayer_all.h"
#include "game/UI/Main/Menu0Bar.h"
#include "game/UI/Shared/FightShow.h"
#include "game/UI/Shared/FleetHub.h"
#include "game/launch/GameCCBIConfig.h"
#include "tests/support/PlayedGame.h"
#include "tests/support/SamplePlayer.h"
#include "tests/support/SentMessages.h"

namespace {

// Islands and points are tagged by base plus number, counted from 1: island 2 is 702, point 3 of
// the open island is 803.
constexpr int kIslandTag = 700, kPointTag = 800, kArrow = 3001;
// The same spot leads back one level at a time, from the points to the islands and from there to
// the port.
constexpr Point kClose{601, 1097};

class CampaignTest : public SentMessagesTest {
protected:
    CampaignTest() {
        GameCCBIConfig::sharedGameCCBIConfig()->setCCBIConfig();
        facade.ServerchangeDefTextList(3);
        facade.m_iGuideStep = 50;
        static_cast<PlayerRecord&>(player) = grownPlayer();
        player.m_strPlayerID = "A123456789";
        auto scene = Scene::create();
        Ref<Node> root = loadLayout("MainMapLayer_all.ccbi", scene);
        scene->addChild(root, 1);
        stage.run(scene);
        game = dynamic_cast<MainMapLayer_all*>(root.get());
        free();
    }
    // The first check points are won with two stars each, the next one is open.
    void win(int count) {
        // One character stands for one check point. The tail is longer than needed and cut at 256,
        // so the length is right for any count: win(18) gives 18 times '2', one '0' and 237 times
        // 'A'.
        std::string states = std::string(count, '2') + '0' + std::string(256, 'A');
        player.playerCheckPoints.getCheckPointsFromStringNew(states.substr(0, 256), 0);
    }
    void openCampaign() {
        stage.tapOn(game->functionMenu(), "GuangqiaButton");
        stage.step(0.5f);
    }
    PointsMap* map() { return game->childByTag<PointsMap>(kTagStageMap); }
    // Anywhere below the map.
    template <class T>
    T* find(int tag) {
        // The nodes hang one level down, in the map's layers. Null means that no such node is
        // there now, which the tests use to tell islands and points apart.
        for (const Ref<Node>& layer : map()->children())
            if (T* node = layer->childByTag<T>(tag)) return node;
        return nullptr;
    }
    PointsNode* island(int number) { return find<PointsNode>(kIslandTag + number); }
    PointsShipNode* point(int number) { return find<PointsShipNode>(kPointTag + number); }
    PointsFighter* fighter() { return find<PointsFighter>(100'000); }
    void tapOn(const Node* node) {
        stage.tap(node->toWorldSpace({}));
        stage.step(1.2f);
    }

    MainMapLayer_all* game = nullptr;
};

TEST_F(CampaignTest, IslandsOpenOneAfterTheOther) {
    // An island has 16 check points, and a '0' is what opens the next one: 16 wins without it
    // still reach only island 1, with it island 2. After 100 wins the '0' is the 101st, and 100 /
    // 16 = 6 full islands make it the seventh. With all 256 won it stays at 15.
    const struct {
        std::string states;
        int reached;
    } cases[] = {{std::string(256, 'A'), 1},
                 {'0' + std::string(255, 'A'), 1},
                 {std::string(16, '1') + std::string(240, 'A'), 1},
                 {std::string(16, '1') + '0' + std::string(239, 'A'), 2},
                 {std::string(100, '3') + '0' + std::string(155, 'A'), 7},
                 {std::string(256, '3'), 15}};
    openCampaign();
    for (const auto& [states, reached] : cases) {
        player.playerCheckPoints.getCheckPointsFromStringNew(states, 0);
        map()->RefreshNodeAll();  // what is there changes
        // The first round looks at nodes that were refreshed in place, the second at those of a
        // map closed and opened again. Both have to agree.
        for (int round = 0; round < 2; ++round) {
            for (int number = 1; number <= kIslands; ++number) {
                EXPECT_EQ(island(number)->isOpen, number <= reached) << states << number;
                EXPECT_EQ(island(number)->getChildByTag(kArrow) != nullptr, number == reached)
                    << states << number;
            }
            stage.tap(kClose);
            openCampaign();  // and is built anew
        }
    }
    // The last case is still in force here: 16 points with 3 stars each.
    EXPECT_EQ(island(15)->stars, 48);
}

TEST_F(CampaignTest, ATapLeadsToACheckPointAndTheCornerBackToThePort) {
    // 18 wins fill island 1 and the first two points of island 2, so its third is the open one.
    win(18);
    openCampaign();
    EXPECT_FALSE(game->isPortVisible());
    const Point second = island(2)->toWorldSpace({});
    // The finger comes down 30 beside the island and lifts right on it, so only the movement tells
    // this from a tap.
    stage.drag(second + Point{30, 0}, second);
    EXPECT_FALSE(point(1)) << "that was no tap";
    tapOn(island(3));
    EXPECT_FALSE(point(1)) << "it is closed";
    tapOn(island(2));
    ASSERT_TRUE(point(1));
    EXPECT_FALSE(island(2)->isShown());
    // Won points carry their stars, the open one 0, and the rest are locked.
    for (int number = 1; number <= kPointsOfIsland; ++number)
        EXPECT_EQ(point(number)->status, number < 3 ? 2 : number == 3 ? 0 : kLocked) << number;

    tapOn(point(4));
    EXPECT_FALSE(game->getChildByTag(kTagFleetHub)) << "a locked one";
    tapOn(point(3));
    // The choice is counted over all islands: 16 of the first and 3 of the second.
    EXPECT_EQ(DovUIhelper::sharedDovUIhelper()->chosenCheckPoint, 19);
    Ref<Node> hub = game->getChildByTag(kTagFleetHub);
    ASSERT_TRUE(hub);
    EXPECT_FALSE(map()->isShown());

    // The fight is won: the next one opens, and the map is back as it was left.
    win(19);
    game->leaveScreen(hub);
    // The points are on show at this moment, so the fourth has to change from locked to open in
    // place.
    map()->playerChanged(allChanged());
    stage.step(1);
    EXPECT_TRUE(point(4)->isShown());
    EXPECT_EQ(point(4)->status, 0);
    EXPECT_TRUE(DovUIhelper::sharedDovUIhelper()->fighterMayMove);

    stage.tap(kClose);
    stage.step(1);
    EXPECT_TRUE(island(2)->isShown());
    stage.tap(kClose);
    stage.step(1);
    EXPECT_FALSE(map());
    EXPECT_TRUE(game->isPortVisible());
}

// The map stays where its stars arrive, and says what they have opened.
TEST_F(CampaignTest, AHastyFingerComesBackFromBothFleets) {
    win(0);
    openCampaign();
    // Counted before the fleets open, so that anything they leave behind on the main screen shows
    // up as a difference.
    const std::size_t parts = game->children().size();
    // No step lies between the two calls, as when a second tap arrives before the first has shown
    // its effect.
    for (int i = 0; i < 2; ++i) openFleetHub(FleetHubMode::Campaign, 1);
    stage.step(1);
    for (int i = 0; i < 2; ++i) {
        // The front screen is asked for anew in each round, since leaving one changes which is in
        // front.
        game->leaveScreen(game->screenInFront());
        stage.step(0.5f);
    }
    EXPECT_TRUE(game->getChildByTag(kTagStageClose)->isVisible());
    EXPECT_EQ(game->children().size(), parts) << "no title stays over it";
}

TEST_F(CampaignTest, TheLastCheckPointOpensTheNextSea) {
    win(15);
    openCampaign();
    tapOn(island(1));
    // The same node is asked again after the news, so the map has to keep it rather than build
    // another.
    const Node* last = point(kPointsOfIsland);
    auto isInSight = [&] {
        const float x = last->toWorldSpace({}).x;
        return x > 0 && x < 640;
    };
    ASSERT_TRUE(isInSight());
    map()->setVisible(false);  // behind the fleets and the fight
    win(16);
    facade.forgetPrompts();
    // The 16th win opens the 17th check point, the first of island 2. The news arrives while the
    // map is hidden, and must neither scroll it away nor get lost.
    map()->playerChanged(allChanged());
    map()->setVisible(true);
    stage.step(1);
    EXPECT_TRUE(isInSight());
    EXPECT_TRUE(nodeWithWords(*game, gameText("seaOpened", gameText("sea_2"))));
}

TEST_F(CampaignTest, TheFighterTurnsTheShorterWayAndFliesThere) {
    // Headings run clockwise from straight up, from 0 to below 360. The start lies off the origin,
    // so only the difference of the two points can give the right result.
    const struct {
        Point to;
        float heading;
    } ways[] = {{{0, 10}, 0},    {{10, 10}, 45},  {{10, 0}, 90},
                {{0, -10}, 180}, {{-10, 0}, 270}, {{-10, 10}, 315}};
    for (const auto& [to, heading] : ways)
        EXPECT_NEAR(PointsMap::getAngle({-5, 3}, Point{-5, 3} + to), heading, 0.01f);

    win(0);
    openCampaign();
    tapOn(island(1));
    fighter()->setPosition(320, 300);
    fighter()->setRotation(350);
    // The way is 100 across and 500 up. From 350 the short turn is 21.3 onwards to 371.3, not
    // 338.7 back, so the rotation may pass 360 and is not wrapped.
    stage.tap({420, 800});  // heading 11.3
    stage.step(0.1f);
    EXPECT_GT(fighter()->rotation(), 350);
    stage.step(1);
    EXPECT_NEAR(distance(fighter()->position(), {420, 800}), 0, 0.1f);
    EXPECT_NEAR(fighter()->rotation(), 371.3f, 0.1f);
    EXPECT_NEAR(fighter()->scale(), 0.7f, 0.001f);

    // One under way when the player goes back to the islands lands for nothing.
    stage.tap(point(1)->toWorldSpace({}));
    // Closes the points while the fighter is still flying. Its arrival must not open the fleets
    // over the islands.
    stage.tap(kClose);
    stage.step(2);
    EXPECT_FALSE(game->getChildByTag(kTagFleetHub));
}

// By taps alone, against the server.
class CampaignRoad : public PlayedGame {
protected:
    CampaignRoad() : PlayedGame("campaigner") {}

    PointsMap* map() const { return port()->childByTag<PointsMap>(kTagStageMap); }
    PointsShipNode* point(int number) const {
        for (const Ref<Node>& layer : map()->children())
            if (auto* node = layer->childByTag<PointsShipNode>(kPointTag + number)) return node;
        return nullptr;
    }
    // With the strongest fleet that the player has. Whatever the fight shows is skipped and closed.
    void attack(int number) {
        // The point must be on the screen, as the tap goes by place. A failed assertion leaves
        // only this method, so the caller has to ask for HasFatalFailure.
        const Point place = point(number)->toWorldSpace({});
        ASSERT_TRUE(place.x > 0 && place.x < 640) << number << " is out of sight";
        stage.tap(place);
        settle();
        tap("autoMaxPower");
        tap("attackGo");
        // Presses whichever of the two buttons is showing, again and again, until the fight has
        // gone from the port.
        EXPECT_TRUE(waitFor([&] {
            for (const char* key : {"skipPlay", "fight_close"})
                if (shows(gameText(key))) press(gameText(key));
            return !port()->getChildByTag(kTagFight);
        }));
        settle();
    }
};

TEST_F(CampaignRoad, ANewPlayerWinsUntilHeIsBeaten) {
    ASSERT_NO_FATAL_FAILURE(enterPort("WandaWave"));
    const Point caption = centreOf(nodeWithWords(*stage.scene(), gameText("mainCheckPoint")));
    // The button has no words of its own to be found by, so the tap goes 53 above its caption.
    stage.tap(caption + Point{0, 53});
    settle();
    tap("sea_1");
    int won = 0;
    for (; won < kPointsOfIsland; ++won) {
        EXPECT_EQ(point(won + 1)->status, 0);
        attack(won + 1);
        // A point that still has status 0 after the attack was lost. The failure is asked for
        // first, so that a broken attack ends the loop at once.
        if (HasFatalFailure() || point(won + 1)->status == 0) break;
        // The record holds characters and the node numbers: 2 stars are '2' there.
        EXPECT_EQ(player().playerCheckPoints.getCheckPointStatus(won + 1), '0' + point(won + 1)->status);
    }
    EXPECT_GE(won, 3);
    EXPECT_LT(won, 10) << "ten ships do not conquer the sea";
    // Point won + 1 is the one he lost at and stays open, so the one behind it must be locked.
    EXPECT_EQ(point(won + 2)->status, kLocked);
    // Every attack costs 1 of the 20, the lost one too: 4 wins leave 20 - 4 - 1 = 15.
    EXPECT_EQ(player().playerCommanderInfo.energy, 20 - won - 1);
}

}  // namespace
