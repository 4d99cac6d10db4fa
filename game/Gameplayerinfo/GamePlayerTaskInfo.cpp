/*
 * Reads the state of the task lines and daily tasks, moves the daily rounds on, and picks the icon
 * that the main map shows. The choice of icon rests on values worked out elsewhere after a
 * reading: the visible marks, which a reading clears, and countRank. Until those are set again, no
 * line deserves attention and the icon comes from the daily tasks. Daily progress has two
 * counters, tasks done in the round and rounds used today, and refreshTaskList moves both.
 */
#include "game/Gameplayerinfo/GamePlayerTaskInfo.h"

#include <algorithm>
#include <utility>

#include "game/Gameplayerinfo/SectionWidths.h"
#include "game/Gameplayerinfo/TaskProgress.h"
#include "game/core/GameQenHelper.h"
#include "game/core/RecordCutter.h"
#include "game/tables/Catalogue.h"

int GamePlayerTaskInfo::getTaskInfoFromNetString(std::string_view record) {
    return getTaskInfoFromNetStringNew(record, layoutVariant());
}

int GamePlayerTaskInfo::getTaskInfoFromNetStringNew(std::string_view record, int variant) {
    bool isNew = variant != kOldLayout;
    // The exact length is checked before anything is stored, so a refused record leaves the tasks
    // unchanged and the cuts below need no check of their own.
    if (record.size() != width::kTasks.in(!isNew)) {
        if (isNew) reportRecordLength("Gameplayerinfo/GamePlayerTaskInfo", __func__, __LINE__);
        return -1;
    }
    RecordCutter cut(record);
    for (int number = 1; number <= 16; ++number) {
        if (isNew && number == 16)
            line(22)->step = std::max(0, cut.digits(3));  // line 22 stands before line 16 here
        line(number)->step = std::max(0, cut.digits(3));
    }
    for (int number : kLines) {
        if (number == 22 && !isNew) continue;
        line(number)->complete = cut.digits(1) == 1;
        line(number)->visible = false;
    }
    for (int& task : dailyTasks) task = cut.digits(2);
    for (int* field : {&dailySlot, &spareDailyFlag, &dailyCount, &dailyMaximum, &completedToday})
        *field = cut.digits(1);
    std::string_view rounds = cut.view(1);
    // The field is one character wide, so ten rounds, the most that setTaskMaxRound grants, need a
    // letter.
    refreshRounds = rounds == "A" ? 10 : readNumber(rounds);
    limit = cut.digits(5);
    return 0;
}

const GamePlayerTaskInfo::Line* GamePlayerTaskInfo::line(int number) const {
    auto found = std::find(kLines.begin(), kLines.end(), number);
    return found == kLines.end() ? nullptr : &_lines[found - kLines.begin()];
}

GamePlayerTaskInfo::Line* GamePlayerTaskInfo::line(int number) {
    return const_cast<Line*>(std::as_const(*this).line(number));
}

// --- Daily tasks

void GamePlayerTaskInfo::DailyWork() { completedToday = refreshRounds = 0; }

int GamePlayerTaskInfo::AddtaskCompletCount() {
    if (isRoundDone()) return 0;
    ++completedToday;
    return 1;
}

int GamePlayerTaskInfo::AddtaskCompletRound() {
    if (!isRoundLeft()) return 0;
    ++refreshRounds;
    return 1;
}

// Level 3 allows 4 rounds and level 9 allows 10; a level outside 0 to 9 allows 1.
int GamePlayerTaskInfo::setTaskMaxRound(int vipLevel) {
    return maximumRounds = vipLevel >= 0 && vipLevel <= 9 ? vipLevel + 1 : 1;
}

int GamePlayerTaskInfo::refreshTaskList(int kind) {
    // With 4 tasks done, kind 1 counts the fifth and gets new tasks; the next call finds the round
    // done and goes on to the code below, as any other kind does at once.
    if (kind == 1 && AddtaskCompletCount() == 1) {
        offerNewTasks();
        return 0;
    }
    if (AddtaskCompletRound() == 0) return 1;
    offerNewTasks();
    completedToday = 0;
    // The answer is ignored on purpose of the limit: with 4 rounds allowed, 1 used becomes 3, but
    // 3 used becomes 4 and stops there.
    AddtaskCompletRound();  // a refresh on demand counts twice
    return 0;
}

// Until the server tells which ones it has drawn. There is no task 59: its slot stays empty.
void GamePlayerTaskInfo::offerNewTasks() {
    dailyTasks = {4, 59, 4, 59, 59};
    // Slot 0 keeps selectCompleteFlag2 false, since a progress of 0 out of 0 would otherwise count
    // as complete.
    dailySlot = spareDailyFlag = dailyCount = dailyMaximum = 0;
}

double GamePlayerTaskInfo::getRandom(double low, double high) const {
    return GameQenHelper::getRandom(low, high);
}

// --- What the main map shows

int GamePlayerTaskInfo::countRankOfLine(int number) const {
    constexpr int kShips = 15;
    // Answering countRank itself makes the comparison in deservesAttention hold for this line
    // whatever the rank is.
    if (number == kShips) return countRank;
    return countRankOf(TaskLib.text(TaskLib.row(number, line(number)->step), TaskLib.progressKind));
}

// One that the player works on now. Above rank 2 the daily tasks come first.
bool GamePlayerTaskInfo::deservesAttention(int number) const {
    return line(number)->visible && countRank <= 2 && countRankOfLine(number) == countRank;
}

int GamePlayerTaskInfo::nextLimit() const {
    if (!fewLinesOpen) return 0;
    // The step shrinks once past 200: a limit of 200 becomes 400, and 400 becomes 450.
    return limit > 200 ? limit + 50 : limit + 200;
}

std::string GamePlayerTaskInfo::dailyIcon(int slot) const {
    // Task numbers above 34, such as the 59 from offerNewTasks, take the row of 34. The slot must
    // be 1 to 5.
    int task = std::clamp(dailyTasks[slot - 1], 0, 34);
    return std::string(TaskLib.text(TaskLib.dailyRow(task), TaskLib.icon));
}

// Rewards that can be collected go first: a complete line, then the complete daily task, then an
// unfinished line, and last the running daily task or the one in slot 1. Within the lines the
// order of kLines decides, and an empty icon text counts as no line found.
std::string GamePlayerTaskInfo::getMainMapTaskIcon() const {
    auto lineIcon = [&](bool onlyComplete) -> std::string {
        for (int number : kLines)
            if (deservesAttention(number) && (line(number)->complete || !onlyComplete))
                return std::string(TaskLib.text(TaskLib.row(number, line(number)->step), TaskLib.icon));
        return {};
    };
    bool dailyRuns = dailySlot >= 1 && dailySlot <= 5;
    if (std::string icon = lineIcon(true); !icon.empty()) return icon;
    if (dailyRuns && selectCompleteFlag2()) return dailyIcon(dailySlot);
    if (std::string icon = lineIcon(false); !icon.empty()) return icon;
    return dailyIcon(dailyRuns ? dailySlot : 1);
}

bool GamePlayerTaskInfo::selectCompleteFlag1() const {
    return std::any_of(kLines.begin(), kLines.end(),
                       [&](int number) { return line(number)->complete && deservesAttention(number); });
}

bool GamePlayerTaskInfo::selectCompleteFlag2() const { return dailySlot != 0 && dailyCount >= dailyMaximum; }
