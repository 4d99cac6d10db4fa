#include <gtest/gtest.h>

#include <set>

#include "app/Highlights.h"
#include "engine/service/Files.h"
#include "game/GameFightShow/FightHost.h"
#include "game/core/Notifications.h"
#include "tests/support/PlayedGame.h"

// The guide, played by somebody who reads nothing and taps wherever it points.

namespace {

class Guide : public PlayedGame {
protected:
    // Until this holds for the step that the guide has come to.
    int follow(const std::function<bool(int step)>& until) {
        int step = -1;
        while (waitFor([&] {
            if (port() && guideStepOf(*port()) != step) return true;
            if (const std::optional<Point> spot = port() ? highlight(*port()) : std::nullopt)
                stage.tap(*spot);
            return false;
        }))
            if (until(step = guideStepOf(*port()))) return step;
        ADD_FAILURE() << "the guide stays at " << step;
        return guide::kOver;
    }
    void startAnew() {
        port()->backToLogin();
        ASSERT_TRUE(waitFor(home));
        settle();
        ASSERT_NO_FATAL_FAILURE(signIn());
        ASSERT_TRUE(waitFor(port));
    }

    // The server knows how far he has come.
    bool isStepStored() const {
        const auto record = files::readPath(server.folder() / (player().m_strPlayerID + ".player"));
        const std::string stored = formatText("\nguideStep %d\n", facade().m_iGuideStep);
        return record && record->find(stored) != std::string::npos;
    }

    // What the guide brings: nobody pays for it, and nobody gets less than others.
    void expectAll() {
        const GamePlayerInfo& one = player();
        EXPECT_TRUE(waitFor([&] { return one.playerTaskInfo.line(1)->complete; }));
        EXPECT_GE(one.playerResourcesInfo.getdiamondNumber(), 300);
        EXPECT_EQ(one.playerBuildingInfo.levelOf(GamePlayerBuildingInfo::kShipyard), 1);
        EXPECT_GE(one.playerShipInfo.getShipQuantity(1), 11);
        EXPECT_EQ(one.playerCheckPoints.getCheckPointStatus(1), '3');
        EXPECT_EQ(one.playerCommanderInfo.leadershipLevel, 1);
        EXPECT_EQ(one.playerCommanderInfo.get_commanderSkillLevel(1), 1);
    }
};

}  // namespace

TEST_F(Guide, LeadsToItsEnd) {
    ASSERT_NO_FATAL_FAILURE(signIn("Nelson"));
    ASSERT_TRUE(waitFor(port));
    std::set<int> steps;
    follow([&](int step) { return steps.insert(step), step == guide::kOver; });
    EXPECT_EQ(steps.size(), 52u);  // the card, 50 words of the adjutant, the end
    EXPECT_TRUE(waitFor([this] { return shows(gameText("newGift")); })) << "for the newcomer";
    settle();
    expectAll();
    for (int plot : {16, 17, 18})
        EXPECT_GT(player().playerBuildingInfo.getBuilding_Int_Type_By_BuildingNO(plot), 0);
    startAnew();
    EXPECT_EQ(guideStepOf(*port()), guide::kOver);
}

TEST_F(Guide, GoesOnAfterABreakAtEveryStep) {
    ASSERT_NO_FATAL_FAILURE(signIn("Nelson"));
    ASSERT_TRUE(waitFor(port));
    std::set<int> steps;
    while (follow([&](int step) { return step == guide::kOver || steps.insert(step).second; }) !=
           guide::kOver) {
        ASSERT_TRUE(waitFor([this] { return isStepStored(); }));
        ASSERT_NO_FATAL_FAILURE(startAnew());
    }
    EXPECT_GE(steps.size(), 39u);
    settle();
    expectAll();
    EXPECT_EQ(player().playerShipInfo.getShipQuantity(1), 11) << "one was ordered";
}

TEST_F(Guide, GetsOverLostAndSpoiltReplies) {
    ASSERT_NO_FATAL_FAILURE(signIn("Nelson"));
    ASSERT_TRUE(waitFor(port));
    server.stop();
    server.start({"--cut", "6", "--garble", "7"});
    follow([](int step) { return step == guide::kOver; });
    settle();
    expectAll();
}

// Only what the player has asked for may have worked all the same.
TEST_F(Guide, GoesOnPointingWhenAQuestionOfTheGamesOwnFails) {
    ASSERT_NO_FATAL_FAILURE(signIn("Nelson"));
    ASSERT_TRUE(waitFor(port));
    follow([](int step) { return step == 1; });
    auto isPointing = [this] { return highlight(*port()).has_value(); };
    ASSERT_TRUE(waitFor(isPointing));
    settle();
    NotificationCentre::sharedNotificationCentre()->postNotification(notification::mainError,
                                                                     requestError("26", "99", {}, true));
    stage.step();
    EXPECT_TRUE(isPointing());
}

// The record tells of the victory before the fight is shown.
TEST_F(Guide, ShowsTheSpoilsOfAFightThatItTookForDone) {
    ASSERT_NO_FATAL_FAILURE(signIn("Nelson"));
    ASSERT_TRUE(waitFor(port));
    follow([](int step) { return step == guide::kFirstFight; });
    ASSERT_TRUE(waitFor([this] {
        if (const std::optional<Point> spot = highlight(*port())) stage.tap(*spot);
        return port()->getChildByTag(kTagFight) != nullptr;
    }));
    port()->childByTag<Guide2>(kTagGuide2)->goTo(17);
    EXPECT_EQ(follow([](int step) { return step != 17; }), 16);
    follow([](int step) { return step == 19; });
}

TEST_F(Guide, IsSkipped) {
    ASSERT_NO_FATAL_FAILURE(signIn("Nelson"));
    ASSERT_TRUE(waitFor(port));
    follow([](int step) { return step == 17; });
    ASSERT_TRUE(waitFor([] { return highlight(*port()).has_value(); }));
    settle();  // her plate has come to its place
    tap("guide_skip");
    tap("confirm");
    EXPECT_EQ(guideStepOf(*port()), guide::kClosingCard);
    follow([](int step) { return step == guide::kOver; });
    EXPECT_TRUE(waitFor([] { return player().playerTaskInfo.line(1)->complete; }));
    startAnew();
    EXPECT_EQ(guideStepOf(*port()), guide::kOver);
}
