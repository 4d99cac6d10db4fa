/*
 * Puts the screen of a factory plot and the rows of the research list on a stage and checks which
 * panels appear and which message a tap leaves in sent(). The tests write levels, jobs and amounts
 * into the shared player's record. GamePlayerBuildingOne then has to read the plot before a screen
 * is opened or refreshed, because neither step is told the plot's number. Where a test taps for a
 * further message, free() comes in between.
 */
#include <gmock/gmock.h>

#include "app/Words.h"
#include "game/GameCCBI/GameCCBIHelper.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Tags.h"
#include "game/GameplayerOne/GamePlayerBuildingOne.h"
#include "game/UI/Production/IslandBuild.h"
#include "game/UI/Production/Resourceslayer.h"
#include "game/UI/Production/YjyBox1.h"
#include "game/UI/Shared/SelectLayer.h"
#include "game/launch/GameCCBIConfig.h"
#include "tests/support/SamplePlayer.h"
#include "tests/support/SentMessages.h"

namespace {

// The plot numbers return as the third field of the expected messages. The fixture raises the
// buildings to kBuilt, so a test that wants an empty plot must clear its level first.
constexpr int kPlot = 20, kUraniumPlot = 47, kBuilt = 24;

// Factories of the island, and the research centre's list.
class PlotsTest : public SentMessagesTest {
protected:
    PlotsTest() {
        GameCCBIConfig::sharedGameCCBIConfig()->setCCBIConfig();
        facade.ServerchangeDefTextList(3);
        // Assigns just the PlayerRecord part of the shared player. The adjustments below must
        // follow it, or the sample would overwrite them.
        static_cast<PlayerRecord&>(player) = grownPlayer();
        player.m_strPlayerID = "A123456789";
        for (int number = 1; number <= GamePlayerBuildingInfo::kBuildings; ++number)
            player.playerBuildingInfo.setLevel(number, kBuilt);
        // Has to come after the loop, which has just set the command centre to 24 as well; it ends
        // at 30.
        player.playerBuildingInfo.setLevel(GamePlayerBuildingInfo::kCommandCentre, kBuilt + 6);
        // The sample's own jobs go, so that a test meets no job but those it sets.
        player.playerWorkingInfo.buildings = {};
        player.playerWorkingInfo.research = {};
        player.playerResourcesInfo.amounts.fill(900'000'000);
    }
    // Reading the plot comes first, since loadLayout() gets no number. The result is a bare
    // pointer that the tests go on using, so the screen must stay owned by the stage.
    IslandBuild* open(int plot) {
        GamePlayerBuildingOne::sharedGamePlayerBuildingOne()->getOneBuildingInfobyNumber(plot);
        return stage.add(loadLayout<IslandBuild>("IslandBuild.ccbi", stage.scene())).get();
    }
    // A row's tag is 1000 plus its kind, so kind 2 is row 1002. Null means either that the row is
    // missing or that the screen has no list of choices at all.
    static Resourcesbuild* kind(IslandBuild* screen, int type) {
        auto* list = screen->childByTag<RowList>(IslandBuild::kTagList);
        return list ? list->container()->childByTag<Resourcesbuild>(1000 + type) : nullptr;
    }
    // Makes one research row in a new list, without a building's screen around it. The tag is 1001
    // for whatever technology; show() decides which one the row stands for.
    YjyBox1* technology(int number) {
        auto list = stage.add(RowList::create({{0, 0}, {640, 800}}, 105));
        list->makeRoom(105);
        auto* row = list->add<YjyBox1>("YjyBox1.ccbi", 0, 1001);
        row->show(number);
        return row;
    }
};

// Kind 1 is unfolded last but the tap goes to the card of kind 2, so the message must carry plot
// 20 and kind 2, not the kind that was opened most recently.
TEST_F(PlotsTest, EachOpenPanelBuildsItsOwnKind) {
    player.playerBuildingInfo.resetBuildingLevel(kPlot);
    IslandBuild* screen = open(kPlot);
    for (int type : {2, 1}) kind(screen, type)->unfold();
    stage.tapOn(kind(screen, 2)->card(), "Box3BuildButton");
    EXPECT_EQ(sent(), "30|A123456789|20|2|101");
}

// Its time is over, and the server has not said so yet; or it stands before the player has chosen.
TEST_F(PlotsTest, AFactoryThatHasJustBeenBuiltIsNoChoice) {
    player.playerBuildingInfo.setLevel(kPlot, 0);
    IslandBuild* choice = open(kPlot);
    EXPECT_TRUE(kind(choice, 1));
    // A job for the plot with 0 seconds left, while its level is still 0: the entry among the jobs
    // alone must make the screen show the panel.
    player.playerWorkingInfo.buildings[0] = {kPlot, 0, 0};
    IslandBuild* finished = open(kPlot);
    EXPECT_FALSE(kind(finished, 1));
    EXPECT_TRUE(finished->getChildByTag(IslandBuild::kTagPanel));

    player.playerWorkingInfo.buildings[0] = {};
    player.playerBuildingInfo.setLevel(kPlot, 1);
    GamePlayerBuildingOne::sharedGamePlayerBuildingOne()->getOneBuildingInfobyNumber(kPlot);
    // This screen was opened while the plot was empty. It has to replace its choice by the factory
    // once the plot stands at level 1 and has been read again.
    choice->BuildRefresh();
    EXPECT_FALSE(kind(choice, 1));
    EXPECT_TRUE(choice->getChildByTag(IslandBuild::kTagFactory));
}

// As when the reply to "remove" was lost.
TEST_F(PlotsTest, APlotWhoseFactoryIsGoneOffersTheChoice) {
    IslandBuild* screen = open(kPlot);
    player.playerBuildingInfo.resetBuildingLevel(kPlot);
    // The plot is read as kind 1 although its level is already gone. The refreshed screen must
    // still offer the choice and drop the panel it was opened with.
    GamePlayerBuildingOne::sharedGamePlayerBuildingOne()->getOneBuildingInfobyType(kPlot, 1);
    screen->BuildRefresh();
    EXPECT_TRUE(kind(screen, 3));
    EXPECT_FALSE(screen->getChildByTag(IslandBuild::kTagPanel));
}

TEST_F(PlotsTest, AUraniumPlotTakesNothingElse) {
    player.playerBuildingInfo.setLevel(kUraniumPlot, 0);
    IslandBuild* screen = open(kUraniumPlot);
    EXPECT_FALSE(kind(screen, 1));
    ASSERT_TRUE(kind(screen, 4));
    // The kind tapped, 4, follows plot 47 in the message.
    stage.tapOn(kind(screen, 4)->card(), "Box3BuildButton");
    EXPECT_EQ(sent(), "30|A123456789|47|4|101");
}

TEST_F(PlotsTest, AFactoryIsRaisedAndRemoved) {
    IslandBuild* screen = open(kPlot);
    auto* panel = screen->childByTag<Resourceslayer>(IslandBuild::kTagPanel);
    ASSERT_TRUE(panel);
    stage.tapOn(panel, "Box3UpgradeButton");
    EXPECT_THAT(sent(), testing::StartsWith("30|A123456789|20|"));
    free();
    // Removing asks first: message 33 goes out after the question is confirmed, whereas the
    // upgrade above was sent by its own button.
    stage.tapOn(panel, "Box3RemoveButton");
    auto* question = screen->childByTag<SelectLayer>(kTagNotice);
    ASSERT_TRUE(question);
    stage.tapOn(question, "ConfirmButton");
    EXPECT_EQ(sent(), "33|A123456789|20|101");
}

// The uranium factory has its place for ever, and what an upgrade has cost is not short while it runs.
TEST_F(PlotsTest, APanelOffersWhatCanBeDone) {
    // The odd amount makes the player's stock easy to find on the screen as the text "17".
    player.playerResourcesInfo.amounts.fill(17);
    const std::string upgrade = gameText("upgradeBuild"), remove = gameText("removeBuild");
    for (const auto& [plot, canGo] : {std::pair(kPlot, true), {kUraniumPlot, false}}) {
        player.playerWorkingInfo.buildings = {};
        IslandBuild* screen = open(plot);
        // Short means that the stock is written in pure red. When no node shows 17 the answer is
        // also false.
        auto isShort = [screen] {
            const Node* owned = nodeWithWords(*screen, "17");
            return owned && owned->color() == Color{255, 0, 0};
        };
        EXPECT_TRUE(isShort() && nodeWithWords(*screen, upgrade));
        EXPECT_EQ(nodeWithWords(*screen, remove) != nullptr, canGo);
        // With 500 seconds to run, the same screen must lose both the red amount and the upgrade
        // button. The plot is read again before the refresh, as in open().
        player.playerWorkingInfo.buildings[0] = {plot, 0, 500};
        GamePlayerBuildingOne::sharedGamePlayerBuildingOne()->getOneBuildingInfobyNumber(plot);
        screen->BuildRefresh();
        EXPECT_FALSE(isShort() || nodeWithWords(*screen, upgrade));
        // Takes the screen away before the next plot's screen is opened on the same scene.
        screen->removeFromParent();
    }
}

// Only the running job is asked for before it ends.
TEST_F(PlotsTest, ResearchBeginsWaitsAndIsGivenUp) {
    technology(2)->unfold();
    YjyBox1* idle = technology(2);
    idle->unfold();
    stage.tapOn(idle->card(), "TechBuildButton");
    // The technology's number is sent with two digits, 2 as "02".
    EXPECT_THAT(sent(), testing::StartsWith("40|A123456789|02|"));
    free();
    // Technology 1 runs with 5000 seconds left and technology 2 waits behind it with none counted.
    // Giving up the waiting one sends message 42 at once; the same button on the running one must
    // send nothing yet.
    player.playerWorkingInfo.research[0] = {1, 0, 5000};
    player.playerWorkingInfo.research[1] = {2, 0, 0};
    stage.tapOn(technology(2), "BoxquitButton");
    EXPECT_THAT(sent(), testing::StartsWith("42|A123456789|02|"));
    free();
    stage.tapOn(technology(1), "BoxquitButton");
    EXPECT_EQ(sent(), "");
}

}  // namespace
