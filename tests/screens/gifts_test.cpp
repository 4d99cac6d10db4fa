#include <gmock/gmock.h>

#include "app/Words.h"
#include "game/GameCCBI/GameCCBIHelper.h"
#include "game/UI/Shared/RewardViews.h"
#include "game/UI/Tasks/DailyBaiLeHui.h"
#include "game/UI/Tasks/DailyLotto.h"
#include "game/UI/Tasks/DailyRewardLayer2.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/launch/GameCCBIConfig.h"
#include "tests/support/Notices.h"
#include "tests/support/SamplePlayer.h"
#include "tests/support/SentMessages.h"

using testing::StartsWith;

namespace {

class GiftsTest : public SentMessagesTest {
protected:
    GiftsTest() {
        GameCCBIConfig::sharedGameCCBIConfig()->setCCBIConfig();
        facade.ServerchangeDefTextList(3);
        static_cast<PlayerRecord&>(player) = grownPlayer();
        player.m_strPlayerID = "A123456789";
        player.playerResourcesInfo.amounts.fill(900'000'000);
        player.playerGiftInfo = {};
    }
};

TEST_F(GiftsTest, EachDrawHasItsLimitOfTheDay) {
    auto page = stage.add(loadLayout<DailyLotto>("DailyLotto.ccbi", stage.scene()));
    auto cell = [&](int kind) { return page->childByTag<DailyTaskPiece>(900 + kind); };
    auto isOver = [&](int kind) {
        page->Refresh();
        return !Control::byTapName(*cell(kind), "ExtractButton")->isEnabled();
    };
    auto draw = [&](int kind) {
        page->Refresh();
        stage.tapOn(cell(kind), "ExtractButton");
        const std::string asked = sent();
        free();
        return asked;
    };
    EXPECT_THAT(draw(1), StartsWith("C1|A123456789|1"));
    player.playerGiftInfo.freeDraws = 1;
    EXPECT_TRUE(isOver(1));
    EXPECT_THAT(draw(2), StartsWith("C1|A123456789|2"));
    player.playerGiftInfo.paidDraws = 5;
    EXPECT_TRUE(isOver(2));
    EXPECT_THAT(draw(3), StartsWith("C1|A123456789|3"));
}

TEST_F(GiftsTest, WhatTheGameDoesNotKnowShowsNothing) {
    auto cell = stage.add(loadLayout<RewardButton>("RewardButton.ccbi", stage.scene()));
    auto line = stage.add(loadLayout<LotteryBar>("LotteryBar.ccbi", stage.scene()));
    for (const auto& [reward, isKnown] : {std::pair{Reward{RewardKind::Item, 501, 2}, true},
                                          {Reward{RewardKind::Item, 9998, 2}, false},
                                          {Reward{RewardKind::Ship, 29, 2}, false},
                                          {Reward{RewardKind::Ship, 28, 2}, true}}) {
        cell->show(reward);
        line->show(reward);
        EXPECT_EQ(nodeWithWords(*cell, "x2") != nullptr, isKnown) << reward.id;
        EXPECT_EQ(line->isVisible(), isKnown) << reward.id;
    }
}

// A short text leaves a low card. Nothing behind it can be tapped all the same.
TEST_F(GiftsTest, AThingsCardCoversTheWholeWindow) {
    auto cell = stage.add(loadLayout<RewardButton>("RewardButton.ccbi", stage.scene()));
    cell->setPosition(320, 568);
    cell->show({RewardKind::Item, 501, 2});
    for (Point corner : {Point{606, 1130}, {606, 5}}) {
        stage.tapOn(cell, "NodeButton");
        stage.step(1);
        ASSERT_TRUE(nodeWithWords(*stage.scene(), gameText("sample_prop_name_501"))) << corner.y;
        stage.tap(corner);
        stage.step(1);
        EXPECT_FALSE(nodeWithWords(*stage.scene(), gameText("sample_prop_name_501"))) << corner.y;
    }
}

TEST_F(GiftsTest, WhoHastensAChestStillSeesItsPrize) {
    auto chest = stage.add(loadLayout<LotteryResults>("LotteryResults.ccbi", stage.scene()));
    chest->show({RewardKind::Item, 501, 2}, 1);
    for (bool hasSeen : {false, true}) {
        stage.tap({320, 568});
        stage.step(1);
        EXPECT_EQ(chest->parent() == nullptr, hasSeen);
    }
}

TEST_F(GiftsTest, TodaysRewardIsTakenOnce) {
    auto days = stage.add(loadLayout<DailyRewardLayer2>("DailyRewardLayer2.ccbi", stage.scene()));
    days->setdayth(3);
    stage.tapOn(days, "Icon01Button");
    EXPECT_THAT(sent(), StartsWith("BA"));
    free();
    player.playerGiftInfo.add_getPopularityCount();
    stage.tapOn(days, "Icon01Button");
    EXPECT_EQ(sent(), "");
}

TEST_F(GiftsTest, TodaysRewardShowsInTheShortWindowToo) {
    Director::sharedDirector()->setFrameSize({640, 960});
    Director::sharedDirector()->setDesignResolution({640, 960});
    for (int day : {1, 6, 7}) {
        auto hub = stage.add(loadLayout<DailyBaiLeHui>("DailyBaiLeHui.ccbi", stage.scene()));
        hub->showPage(2);
        player.m_iAnnounceState = day;
        hub->replyArrived(ServerReply({{"_Net_TransType", "B9"}}));
        stage.step(1);
        const Control* take = Control::byTapName(*hub, "Icon01Button");
        for (const Node* around = take->parent(); around; around = around->parent())
            EXPECT_FALSE(around->clipsAway(middleOf(*take))) << day;
        hub->removeFromParent();
        free();
    }
}

TEST_F(GiftsTest, TheDayIsAskedForOnceTheLineIsFree) {
    auto hub = stage.add(loadLayout<DailyBaiLeHui>("DailyBaiLeHui.ccbi", stage.scene()));
    facade.World78();
    hub->showPage(2);
    free();
    stage.step(0.6f);
    EXPECT_THAT(sent(), StartsWith("B9"));
    stage.tapOn(hub, "CloseButton");
    stage.step(0.3f);
    EXPECT_FALSE(hub->parent());
}

// It stays where it was typed, to be mended, until the server has taken it.
TEST_F(GiftsTest, ACodeHasEightToTenLettersAndDigits) {
    auto box = stage.add(loadLayout<RedemptionCodeLayer>("RedemptionCodeLayer.ccbi", stage.scene()));
    for (const auto& [code, request] : {std::pair("ABCD123", ""), {"ABCD 234", ""}, {"ABCD1234", "C3"}}) {
        box->childByTag<EditBox>(10021)->setText(code);
        stage.tapOn(box, "ConfirmButton");
        EXPECT_THAT(sent(), StartsWith(request));
        free();
        stage.step(1);
        EXPECT_TRUE(box->parent()) << code;
        if (Err1Bar* notice = noticeOn(stage.scene())) stage.tapOn(notice, "ErrButton1");
    }
    box->replyArrived(ServerReply({{"_Net_TransType", "C3"}}));
    EXPECT_FALSE(box->parent());
}

// The crystals are what one buys: whoever collects has them.
TEST_F(GiftsTest, TheFirstPurchaseShowsWhatItStillBrings) {
    for (const auto& [state, hasCrystals] : {std::pair("0", true), {"1", false}}) {
        player.m_strFirstRecharge = state;
        auto page = stage.add(loadLayout<DailyLotto>("DailyLotto.ccbi", stage.scene()));
        Node* cell = nullptr;
        for (const Ref<Node>& part : page->children())
            if (Node* found = part->getChildByTag(805)) cell = found;
        ASSERT_TRUE(cell);
        const auto& parts = cell->children();
        EXPECT_EQ(std::any_of(parts.begin(), parts.end(), [](const auto& part) { return part->isVisible(); }),
                  hasCrystals);
    }
}

}  // namespace
