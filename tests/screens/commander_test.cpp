/*
 * Plays the commander screen with simulated taps and checks the request that goes out, the notice
 * or question that opens and the words that stand on the bars. A test changes the player's record
 * directly, so it then has to refresh the header, show the page or announce the change before it
 * looks at the screen. Reading sent() also uses the message up, which is why a later check can
 * expect "" after an earlier order. free() stands between two orders of one test, so that the
 * second is not held up by the first.
 */
#include <gmock/gmock.h>

#include "app/Words.h"
#include "game/GameCCBI/GameCCBIHelper.h"
#include "game/GameplayerOne/GamePlayerBuildingOne.h"
#include "game/GameplayerOne/GamePlayerSkillOne.h"
#include "game/UI/Commander/BuildingBar.h"
#include "game/UI/Commander/CharacterInfo.h"
#include "game/UI/Commander/CharacterLayer.h"
#include "game/UI/Commander/CommanderBars.h"
#include "game/UI/Commander/HonoursLayer.h"
#include "game/UI/Commander/SkillBar.h"
#include "game/UI/Shared/SelectLayer.h"
#include "game/UI/Shared/ShowNotice.h"
#include "game/launch/GameCCBIConfig.h"
#include "tests/support/SamplePlayer.h"
#include "tests/support/SentMessages.h"

using testing::StartsWith;

namespace {

// Holds a loaded screen over a rich player; what a test needs to be short of, it takes away
// itself.
class CommanderTest : public SentMessagesTest {
protected:
    CommanderTest() {
        GameCCBIConfig::sharedGameCCBIConfig()->setCCBIConfig();
        facade.ServerchangeDefTextList(3);
        // The cast assigns the record part alone and leaves the rest of the player object as it
        // is.
        static_cast<PlayerRecord&>(player) = grownPlayer();
        // Set after the assignment above, which would overwrite it; the expected messages carry
        // this ID.
        player.m_strPlayerID = "A123456789";
        // So much of everything that no order fails for want of resources unless a test empties
        // them.
        player.playerResourcesInfo.amounts.fill(900'000'000);
        screen = stage.add(loadLayout<CharacterLayer>("CharacterLayer.ccbi", stage.scene())).get();
        header = screen->childByTag<CharacterInfo>(CharacterLayer::kTagHeader);
    }
    // The bars hang under the header, not under the screen, so a tag is looked up there.
    template <class Bar>
    Bar* bar(int tag) {
        return header->childByTag<Bar>(tag);
    }
    // Sets the count rather than adding to it: own(2022, 0) takes the item away.
    void own(int item, int count) { player.playerPropInfo.setPropQuantity_By_PropID(item, count); }
    // Presses "yes" in the question that has opened.
    bool confirm() {
        // The pointer is only compared with null after the tap, so it does no harm if the answer
        // has already removed the dialog.
        auto* question = screen->childByTag<SelectLayer>(7000);
        if (question) stage.tapOn(question, "ConfirmButton");
        return question;
    }

    CharacterLayer* screen = nullptr;
    CharacterInfo* header = nullptr;
};

// With the items in stock a tap sends B7 or BB without a question. Once item 2022 is gone, the
// same leadership button sends nothing until the question is confirmed, and then it sends B8.
TEST_F(CommanderTest, AnOrderRaisesAtOnceAndCrystalsAreAskedForFirst) {
    own(2022, 1);
    own(17, 1);
    stage.tapOn(bar<CommandingForceBar>(CharacterInfo::kTagLeadership), "CommandingForceButton");
    EXPECT_THAT(sent(), StartsWith("B7"));
    free();
    stage.tapOn(bar<DefendBar>(CharacterInfo::kTagDefence), "DefendButton");
    EXPECT_THAT(sent(), StartsWith("BB"));
    free();
    own(2022, 0);
    stage.tapOn(bar<CommandingForceBar>(CharacterInfo::kTagLeadership), "CommandingForceButton");
    EXPECT_EQ(sent(), "");
    ASSERT_TRUE(confirm());
    EXPECT_THAT(sent(), StartsWith("B8"));
}

// Both items are missing, which would otherwise lead to the question about crystals. The level
// limit has to be checked before that, so a notice appears and no question.
TEST_F(CommanderTest, NobodyIsAskedToPayForWhatHisLevelForbids) {
    own(2022, 0);
    own(17, 0);
    // Leadership and defence stand level with the commander at 40, so neither may rise further.
    player.playerCommanderInfo.level = player.playerCommanderInfo.leadershipLevel =
        player.playerCommanderInfo.defenceLevel = 40;
    header->RefreshCharacterInfo();
    for (const char* button : {"CommandingForceButton", "DefendButton"}) {
        stage.tapOn(screen, button);
        EXPECT_FALSE(screen->getChildByTag(7000));
        EXPECT_TRUE(nodeWithWords(*screen, gameText("netretcode_36"))) << button;
        // Without this the second button could pass on the notice that the first one left behind.
        screen->removeChildByTag(kTagNotice);
    }
}

// The amounts follow from the record: rank 8 shows 5.40M, and skill 1 at level 6 shows 7 medals.
TEST_F(CommanderTest, WhatATapTakesStandsOnItsButton) {
    player.playerCommanderInfo.level = 70;
    player.playerCommanderInfo.rank = 8;
    player.playerCommanderInfo.set_commanderSkillLevel(1, 6);
    header->RefreshCharacterInfo();
    EXPECT_TRUE(nodeWithWords(*bar<RankBar>(CharacterInfo::kTagRank), "5.40M"));
    screen->showPage(2);
    auto* skills = screen->childByTag<RowList>(CharacterLayer::kTagSkills);
    // Searched in the first row alone, as a 7 might stand in another one.
    EXPECT_TRUE(nodeWithWords(*skills->rows<SkillBar>()[0], "7")) << "medals";
}

TEST_F(CommanderTest, SkillsRiseWithMedals) {
    player.playerCommanderInfo.level = 70;
    own(2021, 100);
    screen->showPage(2);
    auto* skills = screen->childByTag<RowList>(CharacterLayer::kTagSkills);
    ASSERT_EQ(skills->rows<SkillBar>().size(), 12u);
    // Rows count from 0 and skills from 1, so row 4 sends skill 05.
    stage.tapOn(skills->rows<SkillBar>()[4], "SkillUpdateButton");
    EXPECT_THAT(sent(), StartsWith("B1|A123456789|05"));
    free();
    // One medal is too few for the same skill, and the tap must send nothing.
    own(2021, 1);
    stage.tapOn(skills->rows<SkillBar>()[4], "SkillUpdateButton");
    EXPECT_EQ(sent(), "");
}

TEST_F(CommanderTest, ASkillTellsItsLevel) {
    player.playerCommanderInfo.set_commanderSkillLevel(1, 33);
    screen->showPage(2);
    // A Ref keeps the row alive through the tap, even if the list should let go of it.
    const Ref<SkillBar> row = screen->childByTag<RowList>(CharacterLayer::kTagSkills)->rows<SkillBar>()[0];
    stage.tapOn(row, "SkillInfoButton");
    GamePlayerSkillOne skill;
    skill.getOneskillInfobyNumber(1);
    EXPECT_TRUE(nodeWithWords(*screen, skill.name + "  Level 33"));
    player.playerCommanderInfo.set_commanderSkillLevel(1, 34);
    // The record was changed behind the screen's back. The open popup has to follow from 33 to 34
    // when it is told.
    ReplyListener::tell(*screen, &ReplyListener::playerChanged, allChanged());
    EXPECT_TRUE(nodeWithWords(*screen, skill.name + "  Level 34"));
}

TEST_F(CommanderTest, OneMedalADay) {
    player.playerCommanderInfo.popularityBought = false;
    auto honours = stage.add(loadLayout<HonoursLayer>("HonoursLayer.ccbi", stage.scene()));
    for (const char* offer : {"1,000 gold for +20 reputation", "90 crystals for +1,000 reputation"})
        EXPECT_TRUE(nodeWithWords(*honours, offer)) << offer;
    // The piece with tag 903 is the third offer, hence the 3 at the end of the message.
    stage.tapOn(honours->childByTag<HonoursPiece>(903), "HonoursButton");
    auto* question = honours->childByTag<SelectLayer>(7000);
    ASSERT_TRUE(question);
    stage.tapOn(question, "ConfirmButton");
    EXPECT_THAT(sent(), StartsWith("B3|A123456789|3"));
}

TEST_F(CommanderTest, NobodyPaysForReputationThatCannotRise) {
    player.playerCommanderInfo.popularityBought = false;
    player.playerCommanderInfo.popularityLevel = GamePlayerCommanderInfo::kHighestLevel;
    auto honours = stage.add(loadLayout<HonoursLayer>("HonoursLayer.ccbi", stage.scene()));
    EXPECT_TRUE(nodeWithWords(*honours, gameText("reputation is highest")));
    // Taps the place where the button stands, so that the stage decides who gets the touch.
    stage.tap(centreOf(Control::byTapName(*honours->getChildByTag(903), "HonoursButton")));
    EXPECT_FALSE(honours->getChildByTag(7000));
    // The facade has to refuse as well, not just the button.
    EXPECT_NE(facade.CommerderBuyPopularity(3), kRequestSent);
    EXPECT_EQ(sent(), "");
}

TEST_F(CommanderTest, TheMedalsStayOpenUntilOneIsBought) {
    stage.tapOn(bar<FameBar>(CharacterInfo::kTagFame), "FameUpdateButton");
    stage.step(0.2f);
    ASSERT_TRUE(screen->getChildByTag(CharacterLayer::kTagHonours));
    screen->replyArrived(ServerReply({{"_Net_TransType", "B0"}}));  // a point of energy has returned
    EXPECT_TRUE(screen->getChildByTag(CharacterLayer::kTagHonours));
    // Only the answer to the purchase itself, B3, closes the medals; the B0 before it must not.
    screen->replyArrived(ServerReply({{"_Net_TransType", "B3"}}));
    EXPECT_FALSE(screen->getChildByTag(CharacterLayer::kTagHonours));
}

TEST_F(CommanderTest, ATapOnTheMedalsRefillsNothingBehindThem) {
    // One point short of full, so that there is something to refill.
    player.playerCommanderInfo.defencePoints = player.playerCommanderInfo.defenceLevel - 1;
    header->RefreshCharacterInfo();
    auto* defence = bar<DefendBar>(CharacterInfo::kTagDefence);
    stage.tapOn(bar<FameBar>(CharacterInfo::kTagFame), "FameUpdateButton");
    stage.tap(centreOf(Control::byTapName(*defence, "RefreshButton")));  // before they have come
    const Control* refill = Control::byTapName(*defence, "refillOne");
    // If refillOne were hidden, the empty sent() at the end would prove nothing.
    ASSERT_TRUE(refill->isVisible());
    stage.step(0.2f);
    ASSERT_TRUE(screen->getChildByTag(CharacterLayer::kTagHonours));
    stage.tap(centreOf(refill));
    EXPECT_EQ(sent(), "");
}

// The buildings that are worked on stand above the others, and come back to their place.
TEST_F(CommanderTest, BuildingsUnderWorkStandOnTop) {
    for (int number = 1; number <= 50; ++number) player.playerBuildingInfo.setLevel(number, 5);
    player.playerWorkingInfo.buildings = {};
    screen->showPage(3);
    auto* list = screen->childByTag<RowList>(CharacterLayer::kTagBuildings);
    // The row with the greatest y is the top one, as y grows upwards. Row tags are 1000 plus the
    // building's number, so 1030 gives 30.
    auto top = [&] {
        Node* highest = nullptr;
        for (const Ref<Node>& row : list->container()->children())
            if (!highest || row->position().y > highest->position().y) highest = row.get();
        return highest->tag() - 1000;
    };
    const int first = top();
    // Number, count and seconds: building 30 is at work for another 500 seconds.
    player.playerWorkingInfo.buildings[0] = {30, 0, 500};
    screen->RefreshBuildingState();
    EXPECT_EQ(top(), 30);
    player.playerWorkingInfo.buildings[0] = {};
    screen->RefreshBuildingState();
    EXPECT_EQ(top(), first);
}

// What others stand on stays where it is.
TEST_F(CommanderTest, AFinishedFactoryJoinsTheOpenList) {
    // Building 30 starts at level 0 and is therefore missing from the first list.
    for (int number = 1; number <= 50; ++number)
        player.playerBuildingInfo.setLevel(number, number == 30 ? 0 : 5);
    player.playerWorkingInfo.buildings = {};
    screen->showPage(3);
    // Looks the list up anew at each call and returns the tags in row order, so a moved row shows
    // as well as a missing one.
    auto tags = [&] {
        std::vector<int> all;
        for (const auto& row :
             screen->childByTag<RowList>(CharacterLayer::kTagBuildings)->rows<BuildingBar>())
            all.push_back(row->tag());
        return all;
    };
    std::vector<int> expected = tags();
    // The new row has to come last, so no other row shifts.
    expected.push_back(1030);
    player.playerBuildingInfo.setLevel(30, 1);
    ReplyListener::tell(*stage.scene(), &ReplyListener::playerChanged, allChanged());
    EXPECT_EQ(tags(), expected);
    player.playerBuildingInfo.setLevel(30, 0);
    expected.pop_back();
    ReplyListener::tell(*stage.scene(), &ReplyListener::playerChanged, allChanged());
    EXPECT_EQ(tags(), expected);
}

TEST_F(CommanderTest, ABuildingWaitsNoLongerThanForItsMetal) {
    for (int number = 1; number <= 50; ++number) player.playerBuildingInfo.setLevel(number, 5);
    player.playerWorkingInfo.buildings = {};
    // Emptied before the page opens, so that its rows are built with the reason for waiting.
    player.playerResourcesInfo.amounts.fill(0);
    screen->showPage(3);
    GamePlayerBuildingOne centre;
    centre.getOneBuildingInfobyNumber(1);
    const std::string reason = missing(centre.needs);
    // Makes sure that metal is what is short, or the test would look for another text.
    ASSERT_THAT(reason, StartsWith("Metal"));
    EXPECT_TRUE(nodeWithWords(*screen, reason));
    player.playerResourcesInfo.amounts.fill(900'000'000);
    // An otherwise empty reply that marks just the resources as changed; that alone must clear the
    // reason.
    ServerReply reply({});
    reply.changes.set(static_cast<std::size_t>(Part::Resources));
    screen->playerChanged(reply);
    EXPECT_FALSE(nodeWithWords(*screen, reason));
}

}  // namespace
