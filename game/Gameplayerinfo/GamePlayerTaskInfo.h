#pragma once

#include <array>
#include <string>
#include <string_view>

// How far the player's tasks have come: the step that each task line has reached, whether that step is
// complete, and the daily tasks on offer.
class GamePlayerTaskInfo {
public:
    // A line of tasks that the player does one after the other.
    struct Line {
        int step = 0;
        bool complete = false;  // the current task's reward can be collected
        bool visible = false;   // worked out by CheckTaskVisiable
        bool operator==(const Line&) const = default;
    };
    static constexpr int kFirstDailyType = 17, kLastDailyType = 21;  // the daily slots
    static constexpr int kDailyTasksADay = 5;                        // in each round
    // The others, in the order in which checks walk them.
    static constexpr std::array<int, 17> kLines = {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 22};

    void cleanSharedTaskInfo() { *this = {}; }
    int getTaskInfoFromNetString(std::string_view record);
    int getTaskInfoFromNetStringNew(std::string_view record, int variant);

    // Nothing for a number that is no task line.
    Line* line(int number);
    const Line* line(int number) const;

    // The daily tasks. Adders answer 1, or 0 when the day's limit is reached.
    void DailyWork();  // a new day begins
    int AddtaskCompletCount();
    int AddtaskCompletRound();
    int setTaskMaxRound(int vipLevel);
    int refreshTaskList(int kind);  // 1: after a task was done; answers 0 when there are new tasks
    double getRandom(double low, double high) const;
    bool isRoundDone() const { return completedToday >= kDailyTasksADay; }
    bool isRoundLeft() const { return refreshRounds < maximumRounds; }  // today, after this one

    // While a line of a low count rank is open, the player sees only those of that rank. Ships go with any.
    int countRankOfLine(int number) const;
    bool deservesAttention(int number) const;
    int nextLimit() const;  // that comes with the next task, once few lines are open; 0: the old one
    std::string getMainMapTaskIcon() const;  // of the task that deserves attention first
    bool selectCompleteFlag1() const;        // a task of a line can be collected
    bool selectCompleteFlag2() const;        // the daily task can be collected

    std::array<int, 5> dailyTasks{};  // number, 0 to 34, of the task in each daily slot
    int dailySlot = 0;                // the slot whose task runs, 1 to 5; 0 none
    int spareDailyFlag = 0;
    int dailyCount = 0;      // progress of the running daily task
    int dailyMaximum = 0;    // that completes it
    int completedToday = 0;  // daily tasks
    int refreshRounds = 0;   // how often the daily tasks were drawn anew today
    int limit = 0;           // tasks with a higher number wait

    // Worked out after every change, see GamePlayerInfo::Calculated_on_basic_data.
    int countRank = 0;  // 1 to 5: the lowest "schedule_count_" kind among the visible lines; 0 none
    bool fewLinesOpen = false;
    int maximumRounds = 1;

    bool operator==(const GamePlayerTaskInfo&) const = default;

private:
    void offerNewTasks();
    std::string dailyIcon(int slot) const;

    std::array<Line, kLines.size()> _lines;
};
