/*
 * Checks the task screen: what the button of a daily task sends in each state of the day, when a
 * refresh or a cancellation is refused, and whether the VIP texts agree with the rules. Tests
 * write the state straight into the player's task data, tap a button and compare the message or
 * the question that follows. Questions carry the tag 99 and are confirmed in a second step, so the
 * state may change in between.
 */
#include <gmock/gmock.h>

#include <functional>

#include "app/Words.h"
#include "game/GameCCBI/GameCCBIHelper.h"
#include "game/GameplayerOne/GamePlayerTaskOne.h"
#include "game/UI/Shared/Err1Bar.h"
#include "game/UI/Shared/SceneTags.h"
#include "game/UI/Shared/SelectLayer.h"
#include "game/UI/Tasks/TaskLayer.h"
#include "game/UI/Tasks/TaskPiece.h"
#include "game/launch/GameCCBIConfig.h"
#include "game/tables/Levels.h"
#include "tests/support/SamplePlayer.h"
#include "tests/support/SentMessages.h"

using testing::StartsWith;

namespace {

class TaskScreenTest : public SentMessagesTest {
protected:
    // The sample record is laid over the player first, so that the ID, the resources and the day's
    // count set after it are not replaced. Derived values are calculated last, before the screen
    // is loaded and reads them.
    TaskScreenTest() {
        GameCCBIConfig::sharedGameCCBIConfig()->setCCBIConfig();
        facade.ServerchangeDefTextList(3);
        static_cast<PlayerRecord&>(player) = grownPlayer();
        player.m_strPlayerID = "A123456789";
        player.playerResourcesInfo.amounts.fill(900'000'000);
        player.playerTaskInfo.completedToday = 0;
        player.Calculated_on_basic_data();
        screen = stage.add(loadLayout<TaskLayer>("TaskLayer.ccbi", stage.scene())).get();
    }
    TaskPiece* daily(int slot) {
        // Slots count from 1, so slot 2 has the tag 4242. The page is shown again on each call,
        // and the piece is fetched afterwards so that it belongs to the present state.
        screen->showPage(2);
        auto* list = screen->childByTag<RowList>(kTagDailyTasks);
        return list->container()->childByTag<TaskPiece>(4240 + slot);
    }
    static std::string taskProgressOf(int slot) {
        GamePlayerTaskOne task;
        // Builds the progress text from the player's data independently of the screen, so that it
        // can serve as the expected value.
        task.getOneTaskInfobyTaskType(GamePlayerTaskInfo::kFirstDailyType + slot - 1);
        return task.progress;
    }
    void run(int slot, int count, int goal) {
        // Slot 0 means that no daily task is running. A task is finished when count reaches goal:
        // 3 of 3 can be collected, 1 of 3 cannot. The screen is not told about the change.
        player.playerTaskInfo.dailySlot = slot;
        player.playerTaskInfo.dailyCount = count;
        player.playerTaskInfo.dailyMaximum = goal;
    }

    TaskLayer* screen = nullptr;
};

// What the button of a daily task does, by how far the day is.
TEST_F(TaskScreenTest, ADailyTaskIsTakenUpCollectedOrPaidFor) {
    run(0, 0, 0);
    stage.tapOn(daily(2), "TaskAwardButton");
    EXPECT_EQ(sent(), "A3|A123456789|1|2");
    free();
    run(2, 3, 3);
    stage.tapOn(daily(2), "TaskAwardButton");
    EXPECT_THAT(sent(), StartsWith("A1|A123456789|17|0"));
    free();
    // At 1 of 3 the same button offers to finish for a price. It asks first, and the last field
    // becomes 1, where collecting a finished task sent 0.
    run(2, 1, 3);
    EXPECT_FALSE(Control::byTapName(*daily(1), "TaskAwardButton")) << "another one runs";
    stage.tapOn(daily(2), "TaskAwardButton");
    // The question may hang on the scene or on the task screen, so both are tried.
    auto* question = stage.scene()->getChildByTag(99) ? stage.scene()->childByTag<SelectLayer>(99)
                                                      : screen->childByTag<SelectLayer>(99);
    ASSERT_TRUE(question);
    stage.tapOn(question, "ConfirmButton");
    EXPECT_THAT(sent(), StartsWith("A1|A123456789|17|1"));
}

TEST_F(TaskScreenTest, AnOpenTaskTellsHowFarItIs) {
    run(2, 1, 3);
    stage.tapOn(daily(2), "TaskInfoButton");
    auto* card = screen->childByTag<TaskInformationLayer>(900);
    ASSERT_TRUE(card);
    const std::string before = taskProgressOf(2);
    EXPECT_TRUE(nodeWithWords(*card, before));
    run(2, 2, 3);
    ReplyListener::tell(*stage.scene(), &ReplyListener::playerChanged, allChanged());
    // Makes sure that the text has really changed, or the next check would pass with a card that
    // was not refreshed. The same card is asked again, so it has to be updated in place.
    EXPECT_NE(taskProgressOf(2), before);
    EXPECT_TRUE(nodeWithWords(*card, taskProgressOf(2)));
}

TEST_F(TaskScreenTest, OthersWaitUntilAFinishedTaskIsCollected) {
    for (const bool refresh : {true, false}) {
        run(2, 3, 3);
        screen->showPage(2);
        if (refresh)
            stage.tapOn(screen, "TaskRefreshButton");
        else
            stage.tapOn(screen, "TaskCancelButton");
        EXPECT_EQ(sent(), "");
        EXPECT_FALSE(screen->childByTag<SelectLayer>(99));
        auto* notice = screen->childByTag<Err1Bar>(kTagNotice);
        ASSERT_TRUE(notice);
        EXPECT_EQ(notice->notice(), gameText("dailyTaskWaits"));
        // Removed so that the second round cannot pass on the notice of the first.
        screen->removeChildByTag(kTagNotice);
    }
    run(2, 2, 3);
    stage.tapOn(screen, "TaskRefreshButton");
    auto* question = screen->childByTag<SelectLayer>(99);
    ASSERT_TRUE(question);
    EXPECT_EQ(question->getTransType(), "A2");
}

// A finished task is not given up, and what a new day has brought is not paid for.
TEST_F(TaskScreenTest, YesMeansTheTasksThatWereOffered) {
    // With one task done the message ends in 1, with all five done it ends in 2 for a new round.
    // In the other rows the task is finished, the tasks are exchanged or a new day begins while
    // the question is open, and the old yes must send nothing.
    const struct {
        int doneToday;
        std::function<void()> meanwhile;
        const char* sent;
    } cases[] = {
        {1, [] {}, "A2|A123456789|1"},
        {5, [] {}, "A2|A123456789|2"},
        {1, [&] { run(2, 3, 3); }, ""},
        {1,
         [&] {
             player.playerTaskInfo.dailyTasks = {9, 14, 19, 24, 29};
         },
         ""},
        {5, [&] { player.playerTaskInfo.DailyWork(); }, ""},
    };
    stage.tapOn(screen, "Box4Button3");
    for (const auto& each : cases) {
        free();
        run(2, 2, 3);
        player.playerTaskInfo.dailyTasks = {1, 6, 11, 16, 21};
        player.playerTaskInfo.completedToday = each.doneToday;
        stage.tapOn(screen, "TaskRefreshButton");
        auto* question = screen->childByTag<SelectLayer>(99);
        ASSERT_TRUE(question);
        // Has to run after the question is open and before it is confirmed, since that gap is what
        // is tested.
        each.meanwhile();
        stage.tapOn(question, "ConfirmButton");
        EXPECT_EQ(sent(), each.sent);
        screen->removeChildByTag(99);
        screen->removeChildByTag(kTagNotice);
    }
}

TEST_F(TaskScreenTest, AFinishedRoundOffersANewOne) {
    run(0, 0, 0);
    player.playerTaskInfo.completedToday = 5;
    stage.tapOn(daily(1), "TaskAwardButton");
    EXPECT_EQ(sent(), "");
    screen->removeChildByTag(99);
    stage.scene()->removeChildByTag(99);
    stage.tapOn(screen, "TaskRefreshButton");
    auto* question = screen->childByTag<SelectLayer>(99);
    ASSERT_TRUE(question);
    EXPECT_EQ(question->getTransType(), "A2b");
    screen->removeChildByTag(99);

    // With the day's rounds used up, the refresh must tell the limit instead of asking.
    player.playerTaskInfo.refreshRounds = player.playerTaskInfo.maximumRounds;
    stage.tapOn(screen, "TaskRefreshButton");
    EXPECT_FALSE(screen->getChildByTag(99)) << "nobody asks for what the day does not allow";
    EXPECT_TRUE(nodeWithWords(*screen, gameText("energy today times limite")));
}

TEST_F(TaskScreenTest, VipCardsPromiseWhatTheLevelBrings) {
    for (int level = 0; level <= 9; ++level) {
        player.m_strVipLevel = std::to_string(level);
        player.Calculated_on_basic_data();
        const GamePlayerTaskInfo& tasks = player.playerTaskInfo;
        // Each VIP text has six parts, in the order of the array below. The first number in a part
        // is compared with the rule: at level 3 the last one must say 5 + 3 = 8.
        const std::vector<std::string> lines = splitText(gameText(formatText("VIP%d", level)), "|");
        const int promised[] = {level,
                                QueueSizeTable[level],
                                EnergyBuyLimitTable[level],
                                player.getMaxActionFleets(),
                                1 + tasks.maximumRounds,
                                5 + level};
        // Guards the index into promised, should a text have more parts than rules.
        ASSERT_EQ(lines.size(), std::size(promised));
        for (std::size_t i = 0; i < lines.size(); ++i)
            EXPECT_EQ(readNumber(lines[i].substr(lines[i].find_first_of("0123456789"))), promised[i])
                << lines[i];
    }
}

}  // namespace
