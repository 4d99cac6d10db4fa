/*
 * Fills a screen of two pages, each with its own row list, and keeps both in step with the
 * player's task record. Once the layout is bound, onNodeLoaded builds the lists and opens page 1.
 * showPage and playerChanged run the same three refreshes, so the hidden page is as current as the
 * one in view. The buttons send a request or put a question, and a finished task that waits to be
 * collected holds back both cancelling and refreshing.
 */
#include "game/UI/Tasks/TaskLayer.h"

#include "engine/scene/Director.h"
#include "game/GameplayerOne/GamePlayerTaskOne.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Tasks/TaskPiece.h"
#include "game/rules/Prices.h"

namespace {

constexpr float kRow = TaskPiece::kHeight, kHead = 50;

// A head is tagged with tag and its rows with tag + type, so new numbers must not meet those of
// another section: the rows of buildTask lie between 4126 and 4142, while militaryTask has its
// head at 4140 and its row at 4156.
struct Section {
    const char* key;
    int tag;
    std::vector<int> types;
};
const Section kSections[] = {
    {"mainTask", 4110, {1, 2, 3, 4, 5}},
    {"buildTask", 4120, {6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 22}},
    {"militaryTask", 4140, {16}},
};

const GamePlayerTaskInfo& tasks() { return player().playerTaskInfo; }

// The tasks of a section that the player works on now.
std::vector<int> openTypes(const Section& section) {
    std::vector<int> open;
    for (int type : section.types) {
        GamePlayerTaskOne task;
        task.getOneTaskInfobyTaskType(type);
        if (task.shown && task.countRank == tasks().countRank) open.push_back(type);
    }
    return open;
}

void addHead(RowList& list, const std::string& text, float fromTop, int tag) {
    Ref<TaskBar> head = loadLayout<TaskBar>("TaskBar.ccbi", &list);
    if (!head) return;
    head->task_type->setText(text);
    list.place(head, fromTop, tag);
}

void addTask(RowList& list, int type, float fromTop, int tag) {
    Ref<TaskPiece> row = loadLayout<TaskPiece>("TaskPiece.ccbi", &list);
    if (!row) return;
    list.place(row, fromTop, tag);
    // The type goes in before RefreshTaskPiece, which looks the task up by it; otherwise the row
    // would show type 1, its default.
    row->type = type;
    row->RefreshTaskPiece();
}

}  // namespace

void TaskLayer::bind(LayoutBinder& layout) {
    _tabs.bind(layout, {{"_Box4Button1", "taskPage"}, {"_Box4Button3", "dailyTaskPage"}});
    layout.member("taskPoint", _storyDot);
    layout.member("dailyTaskPoint", _dailyDot);
    layout.member("task_cancel", _cancel);
    layout.member("task_refresh", _refresh);
    layout.member("dailyTaskCancel", _cancelCaption);
    layout.member("dailyTaskFlush", _refreshCaption);
    layout.member("lbl_resetCount", _resets);
    layout.handler("Box4Button1", &TaskLayer::Box4Button1);
    layout.handler("Box4Button3", &TaskLayer::Box4Button3);
    layout.handler("TaskCancelButton", &TaskLayer::TaskCancelButton);
    layout.handler("TaskRefreshButton", &TaskLayer::TaskRefreshButton);
    layout.handler("CloseButton", &TaskLayer::CloseButton);
}

void TaskLayer::onNodeLoaded() {
    const float height = Director::sharedDirector()->windowSize().height;
    // taken is what the rest of the screen keeps of the window's height: of 960, the story list
    // gets 690 and the daily list 615.
    auto add = [&](float below, float taken, int tag, int rowsTag) {
        Ref<RowList> list = RowList::create({{5, below}, {630, height - taken}}, kRow, rowsTag);
        addChild(list, 2, tag);
        return list;
    };
    _story = add(55, 270, kTagStoryTasks, 4100);
    _daily = add(130, 345, kTagDailyTasks, 4200);
    // Both lists must exist by now, as the refreshes in showPage fill them at once.
    showPage(1);
}

void TaskLayer::showPage(int page) {
    // Chosen first, because isDailyPage reads the tabs and the lines below depend on it.
    _tabs.choose(page == 2 ? 2 : 1);
    showWhen(!isDailyPage(), {_story});
    showWhen(isDailyPage(), {_daily});
    RefreshTaskList(0);
    RefreshDailyTaskList();
    RefreshDailyTaskState();
}

// --- The lists

void TaskLayer::RefreshTaskList(float) {
    showWhen(player().m_bTaskFlag1, {_storyDot});
    showWhen(player().m_bTaskFlag2, {_dailyDot});
    // The height is summed before a row is placed, since makeRoom needs all of it. Two open tasks
    // in one section and one in another take 50 + 220 + 50 + 110 = 430.
    float height = 0;
    std::vector<std::vector<int>> open;
    for (const Section& section : kSections) {
        open.push_back(openTypes(section));
        if (!open.back().empty()) height += kHead + kRow * static_cast<float>(open.back().size());
    }
    _story->change([&] {
        _story->makeRoom(height, RowList::Shows::SamePlace);
        float fromTop = 0;
        for (std::size_t i = 0; i < open.size(); ++i) {
            if (open[i].empty()) continue;
            const Section& section = kSections[i];
            // fromTop is raised before it is passed on, so a piece is placed by its own height
            // plus all that stands above it: the first head at 50, its first row at 160, and the
            // last row at exactly the summed height.
            addHead(*_story, gameText(section.key), fromTop += kHead, section.tag);
            for (int type : open[i]) addTask(*_story, type, fromTop += kRow, section.tag + type);
        }
    });
}

void TaskLayer::RefreshDailyTaskList() {
    // Types 17 to 21 give the row tags 4241 to 4245, right behind the head at 4240.
    constexpr int kTagDailyHead = 4240, kTagDailyRow = 4224;
    const int done = tasks().completedToday, resets = tasks().maximumRounds - tasks().refreshRounds;
    HelperX::gameCCLog("日常任务完成数%d，重置任务次数%d", done, resets);
    _daily->makeRoom(kHead + kRow * GamePlayerTaskInfo::kDailyTasksADay, RowList::Shows::SamePlace);
    float fromTop = kHead;
    addHead(*_daily, gameText("dailyTask", done, GamePlayerTaskInfo::kDailyTasksADay), fromTop,
            kTagDailyHead);
    for (int type = GamePlayerTaskInfo::kFirstDailyType; type <= GamePlayerTaskInfo::kLastDailyType; ++type)
        addTask(*_daily, type, fromTop += kRow, kTagDailyRow + type);
    // Only the text is set here; RefreshDailyTaskState decides whether the label shows.
    setText(_resets, "dailyTaskResetCount", resets);
}

// A round that is done is followed by a new one, as often as the day allows.
void TaskLayer::RefreshDailyTaskState() {
    const bool isRunning = tasks().dailySlot > 0, isRoundDone = tasks().isRoundDone();
    showWhen(isDailyPage() && isRunning, {_cancel, _cancelCaption});
    showWhen(isDailyPage(), {_refresh, _refreshCaption});
    showWhen(isDailyPage() && isRoundDone, {_resets});
    setText(_refreshCaption, isRoundDone ? "dailyTaskReset" : "dailyTaskFlush");
    // Pays stands for both priced cases, other tasks in an open round and a further round; only a
    // done round with none left gets Waits.
    paint(_refresh, isRoundDone && !tasks().isRoundLeft() ? ButtonLook::Waits : ButtonLook::Pays);
}

// The tasks tell how far the player has come.
void TaskLayer::playerChanged(const ServerReply& reply) {
    // A reply that touches none of these parts leaves the lists alone, which saves building the
    // rows again.
    if (!reply.changed(Part::Tasks, Part::Buildings, Part::Resources, Part::Ships, Part::Commander,
                       Part::CheckPoints))
        return;
    RefreshTaskList(0);
    RefreshDailyTaskList();
    RefreshDailyTaskState();
}

// A finished task is collected before others take its place.
bool TaskLayer::isRewardWaiting() {
    // When this returns true the player has already been told, so the callers simply stop.
    if (!tasks().selectCompleteFlag2()) return false;
    showNotice(this, gameText("dailyTaskWaits"), kNoticeTasks);
    return true;
}

// --- Buttons

void TaskLayer::Box4Button1(Node*, int) {
    playClick();
    showPage(1);
}

void TaskLayer::Box4Button3(Node*, int) {
    playClick();
    showPage(2);
}

void TaskLayer::TaskCancelButton(Node*, int) {
    playClick();
    if (isRewardWaiting()) return;
    // The 2 cancels, where TaskPiece sends 1 with the number of a task to take it up; here the
    // number is 0.
    showResult(this, GameSysLoginInfo::sharedGameSysLoginInfo()->TaskDaily(0, 2),
               {{2, "netretcode_25"}, {kOtherResult, "netretcode_Other"}}, kNoticeTasks);
    RefreshDailyTaskState();
}

void TaskLayer::TaskRefreshButton(Node*, int) {
    playClick();
    if (isRewardWaiting()) return;
    const PopupPlace place{.z = 99, .tag = 99};
    // No request goes out from here. An open round is asked about as a change of tasks, a done one
    // as a further round, and isRoundLeft has given its own notice when the day allows no more.
    if (!tasks().isRoundDone())
        askQuestion(this, "A2", gameText("dailyTaskFlushRemind", price::kOtherTasks), place);
    else if (isRoundLeft(this))
        askQuestion(this, "A2b", gameText("dailyTaskResetRemind", price::kFurtherTasks), place);
}

void TaskLayer::CloseButton(Node*, int) {
    playClick();
    if (GameScene* game = gameScene()) game->leaveScreen(this);
}
