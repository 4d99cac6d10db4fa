#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/base/Shared.h"
#include "engine/service/Files.h"
#include "game/GameplayerOne/GamePlayerTaskOne.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/core/RecordCutter.h"
#include "game/tables/Catalogue.h"
#include "tests/support/SamplePlayer.h"

namespace {

// A record with every line at the step of its own number and the odd lines complete.
std::string taskRecord(bool isNew) {
    std::string steps, complete;
    for (int line = 1; line <= 16; ++line) {
        if (isNew && line == 16) steps += "022";
        steps += zeroPadded(line, 3);
        complete += line % 2 ? "1" : "0";
    }
    return steps + complete + (isNew ? "1" : "") + "0409183400" + "20134A" + "01234";
}

class TasksTest : public testing::Test {
protected:
    TasksTest() {
        resetShared();
        setDataVersion("113");
    }
    ~TasksTest() override { resetShared(); }

    static GamePlayerInfo& player() { return *GamePlayerInfo::sharedGamePlayerInfo(); }
    static GamePlayerTaskInfo& tasks() { return player().playerTaskInfo; }
    static GamePlayerTaskInfo::Line& line(int number) { return *tasks().line(number); }

    static std::string iconOf(int number) {
        return std::string(TaskLib.text(TaskLib.row(number, line(number).step), TaskLib.icon));
    }
    static std::string dailyIcon(int task) {
        return std::string(TaskLib.text(TaskLib.dailyRow(task), TaskLib.icon));
    }
};

}  // namespace

TEST_F(TasksTest, ReadsBothLayouts) {
    EXPECT_EQ(tasks().getTaskInfoFromNetString(taskRecord(false)), -1);
    ASSERT_EQ(tasks().getTaskInfoFromNetString(taskRecord(true)), 0);
    for (int number : GamePlayerTaskInfo::kLines) {
        EXPECT_EQ(line(number).step, number);
        EXPECT_EQ(line(number).complete, number % 2 == 1 || number == 22);
    }
    EXPECT_EQ(tasks().dailyTasks, (std::array{4, 9, 18, 34, 0}));
    EXPECT_EQ(tasks().dailySlot, 2);
    EXPECT_EQ(tasks().dailyCount, 1);
    EXPECT_EQ(tasks().dailyMaximum, 3);
    EXPECT_EQ(tasks().completedToday, 4);
    EXPECT_EQ(tasks().refreshRounds, 10);
    EXPECT_EQ(tasks().limit, 1234);

    setDataVersion("112");
    line(22).step = 5;
    EXPECT_EQ(tasks().getTaskInfoFromNetString(taskRecord(true)), -1);
    ASSERT_EQ(tasks().getTaskInfoFromNetString(taskRecord(false)), 0);
    EXPECT_EQ(line(16).step, 16);
    EXPECT_EQ(line(22).step, 5) << "old records know no line 22";
    EXPECT_EQ(tasks().refreshRounds, 10);
    EXPECT_EQ(tasks().limit, 1234);
}

TEST_F(TasksTest, LimitsTheDailyTasks) {
    for (auto [vip, rounds] : {std::pair(0, 1), {9, 10}, {10, 1}, {-1, 1}})
        EXPECT_EQ(tasks().setTaskMaxRound(vip), rounds) << vip;
    EXPECT_EQ(tasks().AddtaskCompletRound(), 1);
    EXPECT_EQ(tasks().AddtaskCompletRound(), 0);
    for (int task = 0; task < 5; ++task) EXPECT_EQ(tasks().AddtaskCompletCount(), 1);
    EXPECT_EQ(tasks().AddtaskCompletCount(), 0);
    tasks().dailySlot = 3;
    EXPECT_EQ(tasks().refreshTaskList(1), 1) << "neither tasks nor rounds are left";
    EXPECT_EQ(tasks().dailySlot, 3);
    tasks().DailyWork();
    EXPECT_EQ(tasks().refreshTaskList(1), 0);
    EXPECT_EQ(tasks().dailySlot, 0);
    EXPECT_EQ(tasks().completedToday, 1);
}

TEST_F(TasksTest, TheMainMapShowsTheMostUrgentTask) {
    tasks().dailyTasks = {5, 10, 15, 20, 59};
    line(3).complete = true;
    EXPECT_EQ(tasks().getMainMapTaskIcon(), dailyIcon(5)) << "no line is visible";
    EXPECT_FALSE(tasks().selectCompleteFlag1());

    line(6).visible = line(8).visible = line(16).visible = true;
    EXPECT_EQ(tasks().getMainMapTaskIcon(), iconOf(6)) << "nothing can be collected";
    line(16).complete = true;
    EXPECT_EQ(tasks().getMainMapTaskIcon(), iconOf(16));
    EXPECT_TRUE(tasks().selectCompleteFlag1());

    // The first metal factory is a task of count rank 1. Ships stand beside it in the list.
    tasks().countRank = 1;
    EXPECT_EQ(tasks().getMainMapTaskIcon(), iconOf(8));
    EXPECT_FALSE(tasks().selectCompleteFlag1());
    line(15).visible = line(15).complete = true;
    EXPECT_TRUE(tasks().selectCompleteFlag1());
    line(15).visible = false;
    tasks().dailySlot = 2;
    tasks().dailyMaximum = 2;
    EXPECT_EQ(tasks().getMainMapTaskIcon(), iconOf(8));
    EXPECT_FALSE(tasks().selectCompleteFlag2());
    tasks().dailyCount = 2;
    EXPECT_EQ(tasks().getMainMapTaskIcon(), dailyIcon(10))
        << "a daily task that is done goes before open ones";
    EXPECT_TRUE(tasks().selectCompleteFlag2());
    line(8).complete = true;
    EXPECT_EQ(tasks().getMainMapTaskIcon(), iconOf(8));

    tasks().countRank = 3;
    EXPECT_EQ(tasks().getMainMapTaskIcon(), dailyIcon(10));
    tasks().dailySlot = 7;
    EXPECT_EQ(tasks().getMainMapTaskIcon(), dailyIcon(5));
    tasks().dailySlot = 5;
    EXPECT_EQ(tasks().getMainMapTaskIcon(), dailyIcon(34)) << "there are 35 daily tasks";
}

class TaskViewTest : public TasksTest {
protected:
    TaskViewTest() {
        std::filesystem::path folder = std::filesystem::path(testing::TempDir()) / "task_texts";
        std::filesystem::create_directories(folder);
        std::ofstream file(folder / "texts.plist");
        file << "<plist version=\"1.0\"><dict>";
        for (auto [key, text] : {std::pair("schedule_not_finish", "open"),
                                 {"schedule_level", "level %d"},
                                 {"schedule_count_1", "%d of 1"},
                                 {"schedule_count_2", "%d of 2"},
                                 {"schedule_count_5", "%d of 5"},
                                 {"schedule_ship_num", "%d ships"},
                                 {"schedule_resource_produce", "%d an hour"},
                                 {"sample_general_exp", "Experience"},
                                 {"sample_task_name_1001", "Shipwright"}})
            file << "<key>" << key << "</key><string>" << text << "</string>";
        file << "</dict></plist>";
        file.close();
        files::setAssetFolder(folder);
        GameBaseTextLoader::sharedGameBaseTextLoaderWithSetList("texts.plist");
    }

    GamePlayerTaskOne view;
};

TEST_F(TaskViewTest, TellsHowFarALineIs) {
    build(player().playerBuildingInfo,
          {{1, 12}, {2, -1}, {4, 7}, {5, 9}, {11, 3}, {13, 21}, {16, 4}, {17, 6}, {46, 2}, {47, 0}, {48, 1}},
          "1120");
    player().playerShipInfo.setShipQuantity(6, 17);
    player().m_iOilProduce = 50;
    struct Case {
        int line, step;
        const char* progress;
        int rank;
    };
    const Case cases[] = {{1, 0, "open", 0},     {6, 3, "level 12", 0},  {7, 0, "level 0", 0},
                          {8, 0, "2 of 1", 1},   {8, 20, "level 6", 0},  {9, 0, "1 of 1", 1},
                          {10, 0, "0 of 1", 1},  {11, 11, "2 of 2", 2},  {13, 0, "level 9", 0},
                          {14, 0, "level 3", 0}, {15, 4, "17 ships", 2}, {16, 4, "3000 an hour", 0},
                          {22, 0, "level 21", 0}};
    tasks().countRank = 2;
    for (const Case& each : cases) {
        line(each.line) = {each.step, true, true};
        ASSERT_EQ(view.getOneTaskInfobyTaskType(each.line), 0);
        EXPECT_EQ(view.progress, each.progress) << each.line;
        EXPECT_EQ(view.countRank, each.rank) << each.line;
        EXPECT_TRUE(view.shown && view.done) << each.line;
    }
    line(6).step = 999;
    EXPECT_EQ(view.getOneTaskInfobyTaskType(6), 0);
    EXPECT_FALSE(view.shown) << "a finished line";
    EXPECT_EQ(view.id, 0);
    for (int type : {0, 23, -5}) EXPECT_EQ(view.getOneTaskInfobyTaskType(type), -1);

    line(2) = {67, true, true};
    view.getOneTaskInfobyTaskType(2);
    EXPECT_TRUE(view.shown);
    setDataVersion("112");
    view.getOneTaskInfobyTaskType(2);
    EXPECT_FALSE(view.shown || view.done) << "old servers end this line earlier";
}

TEST_F(TaskViewTest, ShowsADailyTask) {
    tasks().dailyTasks = {0, 4, 35, 0, 0};
    tasks().dailySlot = 2;
    tasks().dailyCount = 3;
    view.getOneTaskInfobyTaskType(17);
    EXPECT_EQ(view.name, "Shipwright");
    EXPECT_EQ(view.id, 1001);
    EXPECT_TRUE(view.shown);
    EXPECT_FALSE(view.done);
    view.getOneTaskInfobyTaskType(18);
    EXPECT_EQ(view.progress, "3 of 5");
    EXPECT_EQ(view.dailyStep, 5);
    EXPECT_TRUE(view.done);
    view.getOneTaskInfobyTaskType(19);
    EXPECT_FALSE(view.shown) << "a number that no daily task has";
}

TEST_F(TaskViewTest, ReadsRewards) {
    view.getRewardInfo("sample_general_exp|58|player_exp.png|sample_ship_name_d5|3|ship.png|what|1|x.png", 0);
    EXPECT_EQ(view.rewards[0].name, "Experience");
    EXPECT_EQ(view.rewards[0].amount, 58);
    EXPECT_EQ(view.rewards[0].icon, "player_exp.png");
    const int kinds[] = {21, 20, 0, 0};
    for (int slot = 0; slot < 4; ++slot) EXPECT_EQ(view.rewards[slot].kind, kinds[slot]);

    view.cleanGamePlayerTaskOne();
    view.getRewardInfo("sample_general_exp|58", 0);
    EXPECT_EQ(view.rewards[0].kind, 21);
    EXPECT_EQ(view.rewards[0].amount, 0) << "the list ends within the reward";
}
