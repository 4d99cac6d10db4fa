/*
 * Lists the paid questions about daily tasks as a table: what each is about, what it sends and how
 * results are answered. The functions above the table describe the present state as a Standing,
 * from the player's data at the time of the call. Code A2c sends nothing itself but replaces its
 * dialog with the question A2b.
 */
#include "game/UI/Shared/Question.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/Subjects.h"
#include "game/rules/Prices.h"

namespace {

// The running daily task. Once it is done there is nothing left to pay for.
Standing runningTask(const SelectLayer&) {
    const GamePlayerTaskInfo& tasks = player().playerTaskInfo;
    // Without a running task, or with its count full, the empty Standing says that nothing is on
    // offer.
    if (tasks.dailySlot == 0 || tasks.dailyCount >= tasks.dailyMaximum) return {};
    return {.thing = std::to_string(tasks.dailySlot), .price = price::finishTask(tasks.dailyMaximum)};
}

// The daily tasks as the player has seen them: a new day has others, and a finished one is collected first.
Standing offeredTasks(const SelectLayer&) {
    const GamePlayerTaskInfo& tasks = player().playerTaskInfo;
    if (tasks.selectCompleteFlag2()) return {};
    // Two tasks done and the offers 11, 12 and 13 give "2 11 12 13", so another finished task or a
    // different list yields a different text.
    std::string offer = std::to_string(tasks.completedToday);
    for (int task : tasks.dailyTasks) offer += ' ' + std::to_string(task);
    return {.thing = offer};
}

// A new list takes touches again at once.
int refreshTasks(SelectLayer& dialog) {
    const int result = facade().TaskRefresh(1);
    // Both lists are unlocked, but only on result 0 and while the dialog still has a parent. The
    // result is returned in either case.
    for (int list : {kTagStoryTasks, kTagDailyTasks})
        if (Node* tasks = result == 0 && dialog.parent() ? dialog.parent()->getChildByTag(list) : nullptr)
            tasks->setTouchEnabled(true);
    return result;
}

void askForReset(SelectLayer& dialog) {
    // Asked before the dialog is removed, because the new question needs its parent.
    askQuestion(dialog.parent(), "A2b", gameText("dailyTaskResetRemind", price::kFurtherTasks),
                {.z = 98, .tag = 99});
    dialog.removeFromParent();
}

// The designated initialisers must follow the order in which Question declares its fields.
const Question kQuestions[] = {
    {.code = "A1",
     .yes = Question::Pays,
     .about = runningTask,
     .changed = "netretcode_25",
     .send = [](SelectLayer& dialog) { return facade().TaskComplete(dialog.m_iSelectArg, 1); },
     .answers = {{2, Answer::Tell, "netretcode_17"}, answer::kSell3},
     .noticeType = 129},
    {.code = "A2",
     .yes = Question::Pays,
     .about = offeredTasks,
     .changed = "netretcode_25",
     .send = refreshTasks,
     .answers = {answer::kSell3, answer::kClose1, answer::kNetWrong},
     .noticeType = 129,
     .noticeZ = 999},
    {.code = "A2b",
     .yes = Question::Pays,
     .about = offeredTasks,
     .changed = "netretcode_25",
     .send = [](SelectLayer&) { return facade().TaskRefresh(2); },
     .answers = {{4, Answer::Tell, "energy today times limite", 0, answer::kDayLimitLog},
                 answer::kSell3,
                 answer::kClose1,
                 answer::kNetWrong},
     .noticeType = 129,
     .noticeZ = 999},
    {.code = "A2c", .yes = Question::Pays, .act = askForReset},
};

}  // namespace

// The table is static, so it outlives every dialog.
Questions taskQuestions() { return kQuestions; }
