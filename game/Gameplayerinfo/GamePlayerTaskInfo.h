#pragma once

#include <array>
#include <string>
#include <string_view>

// How far the player's tasks have come: the step that each task line has reached, whether that step is
// complete, and the daily tasks on offer. Texts stand here as the server sent them.
class GamePlayerTaskInfo {
public:
    // A chain of tasks that the player does one after the other.
    struct Line {
        std::string step = "000";
        std::string completion = "0";  // "1": the current task is complete
        bool visible = false;          // worked out by CheckTaskVisiable
    };
    // In the order in which checks walk them. Types 17 to 21 are the daily slots.
    static constexpr std::array<int, 17> kLines = {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 22};

    int getTaskInfoFromNetString(std::string_view record);
    int getTaskInfoFromNetStringNew(std::string_view record, int variant);
    void cleanSharedTaskInfo();

    void DailyWork();
    int AddtaskCompletCount();
    int AddtaskCompletRound();
    int setTaskMaxRound(int vipLevel);
    int refreshTaskList(int kind);
    double getRandom(double low, double high) const;

    std::string getMainMapTaskIcon() const;
    bool selectCompleteFlag1() const;  // a task of a line can be collected
    bool selectCompleteFlag2() const;  // the daily task can be collected

    // Nothing for a number that is no task line.
    Line* line(int number);
    const Line* line(int number) const;
    int stepOf(int number) const;
    // How many times the daily tasks have been drawn anew today: the server writes ten as "A".
    int refreshRounds() const;

    std::array<std::string, 5> dailyTasks;  // the daily task number, 00 to 34, of each slot
    std::string dailySlot;                  // the slot whose task runs, 1 to 5; "0" none
    std::string spareDailyFlag;
    std::string dailyCount;      // progress of the running daily task
    std::string dailyMaximum;    // the count that completes it
    std::string completedToday;  // daily tasks done today
    std::string roundsToday;     // see refreshRounds()
    std::string limit;           // five digits: tasks with a higher number wait

    // Worked out from the lines after every change.
    int countRank = 0;  // 1 to 5: the lowest "schedule_count_" kind among the visible lines; 0 none
    bool fewLinesOpen = false;
    int maximumRounds = 1;

    GamePlayerTaskInfo() { cleanSharedTaskInfo(); }

private:
    void closeDailySlot();
    bool isCollectable(int number) const;

    std::array<Line, kLines.size()> _lines;
};
