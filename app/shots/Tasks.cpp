/*
 * Goes through the tasks, the daily tasks, the VIP screen, the draws and the gifts of the first
 * days, with an account that begins far into the game. Each step closes what the last one opened
 * before it taps on, so the order is fixed. Buttons that repeat in a list are picked by row,
 * counted from 0: row 1 is the second from the top.
 */
#include "app/shots/Walker.h"

// What there is to do, and what the day brings.
Chapter tasksChapter() {
    return {
        "tasks",
        true,
        {
            {"tasks", [] { return Walker::enterPort() && Walker::tap("RenwuButton"); }},
            {"task", [] { return Walker::tapRow("TaskInfoButton", 1); }},
            {"task-done", [] { return Walker::tap("onBackButton1") && Walker::tapRow("TaskAwardButton"); }},
            {"daily-tasks", [] { return Walker::tap("Box4Button3"); }},
            {"daily-task", [] { return Walker::tapRow("TaskInfoButton"); }},
            {"daily-task-taken",
             [] { return Walker::tap("onBackButton1") && Walker::tapRow("TaskAwardButton"); }},
            {"daily-tasks-others", [] { return Walker::tap("TaskRefreshButton"); }},
            {"vip",
             [] {
                 return Walker::tap("QuitButton") && Walker::tap("CloseButton") && Walker::tap("VipButton");
             }},
            {"vip-below",
             [] {
                 // Pulls the contents up by 400, from (320, 300) to (320, 700), to show what is
                 // further down. It does so without a check, as a drag answers nothing.
                 return Walker::drag({320, 300}, {0, 400}), true;
             }},
            {"draws",
             [] { return Walker::tap("CloseButton") && openScreen("DailyBaiLeHui") && Walker::settle(); }},
            {"prize", [] { return Walker::tapRow("NodeButton"); }},
            {"first-gifts-taken", [] { return Walker::tap("close") && Walker::tap("Icon01Button"); }},
            {"drawn", [] { return Walker::tap("onBackButton1") && Walker::tapRow("ExtractButton"); }},
            {"gift-code", [] { return Walker::tap("onBackButton1") && Walker::tap("RedemptionButton"); }},
            {"seven-days", [] { return Walker::tap("QuitButton") && Walker::tap("RewadButton"); }},
            {"seven-days-taken", [] { return Walker::tap("Icon01Button"); }},
        }};
}
