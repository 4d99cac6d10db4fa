/*
 * Shows a single task, as a row with one button and as a popup with its awards. A row works out
 * from the task and the daily round what its button offers and stores that in _offer; a later tap
 * acts on the stored value. Row and popup keep only the type of their task and look the rest up
 * anew on each refresh. Results of requests become notices on the surrounding screen, and paying
 * crystals is asked about first.
 */
#include "game/UI/Tasks/TaskPiece.h"

#include "game/GameplayerOne/GamePlayerTaskOne.h"
#include "game/UI/Shared/Screen.h"
#include "game/rules/Prices.h"

namespace {

const GamePlayerTaskInfo& tasks() { return GamePlayerInfo::sharedGamePlayerInfo()->playerTaskInfo; }

GamePlayerTaskOne taskOf(int type) {
    GamePlayerTaskOne task;
    task.getOneTaskInfobyTaskType(type);
    return task;
}

bool isDaily(int type) {
    return type >= GamePlayerTaskInfo::kFirstDailyType && type <= GamePlayerTaskInfo::kLastDailyType;
}

}  // namespace

bool isRoundLeft(Node* screen) {
    if (tasks().isRoundLeft()) return true;
    showNotice(screen, gameText("energy today times limite"), kNoticeTasks);
    return false;
}

void TaskPiece::bind(LayoutBinder& layout) {
    _face.bind(layout, {.picture = "task_icon",
                        .title = "task_intent",
                        .number = "task_number",
                        .note = "task_progressRate",
                        .button = "task_award"});
    layout.member("star_quantity", _stars);
    layout.member("star_icon", _star);
    layout.handler("TaskAwardButton", &TaskPiece::TaskAwardButton);
    layout.handler("TaskInfoButton", &TaskPiece::TaskInfoButton);
}

void TaskPiece::RefreshTaskPiece() {
    const GamePlayerTaskOne task = taskOf(type);
    HelperX::gameCCLog("RefreshTaskPiece ok :%s", task.name);
    showWhen(isDaily(type), {_stars, _star});
    if (!isDaily(type)) {
        _face.show(task, task.done ? gameText("hadCompleted") : task.progress);
        // A story task knows two states: done can be collected, anything else leaves the row
        // without a button.
        return offer(task.done ? Collect : Nothing);
    }
    _stars->setText(std::to_string(task.dailyStep));
    // For a daily task, done marks the one that is taken up, and counts only while a daily slot is
    // in use. Whether the goal is reached is told by dailyCount below.
    const bool isAnyRunning = tasks().dailySlot > 0, isThisRunning = isAnyRunning && task.done;
    _face.show(task, isThisRunning ? task.progress : task.description);
    if (!isAnyRunning) return offer(Accept);
    if (!isThisRunning) return offer(Nothing);
    // At 3 of 5 the player may pay to end the task; at 5 of 5 the reward can be collected.
    offer(tasks().dailyCount < tasks().dailyMaximum ? Pay : Collect);
}

void TaskPiece::offer(Offer offered) {
    _offer = offered;
    _face.button->setVisible(offered != Nothing);
    if (offered == Accept) _face.offer("acceptTask");
    // In a done round a tap does not take the task up, but leads to a question or a notice.
    if (offered == Accept && tasks().isRoundDone()) paint(_face.button, ButtonLook::Waits);
    if (offered == Collect) _face.offer("collectTask");
    // TaskAwardButton works out the same price again for its question; the two must stay alike, or
    // the player would be asked for another sum than the button shows.
    if (offered == Pay) _face.offerFor(price::finishTask(tasks().dailyMaximum), "accelerateBuild");
}

void TaskPiece::TaskAwardButton(Node*, int) {
    playClick();
    GameSysLoginInfo& facade = *GameSysLoginInfo::sharedGameSysLoginInfo();
    Node* screen = screenAround(this);
    auto tell = [&](int result) {
        showResult(screen, result, {{2, "netretcode_25"}, {kOtherResult, "netretcode_Other"}}, kNoticeTasks);
    };
    if (_offer == Accept && !tasks().isRoundDone()) {
        // Daily tasks are sent by their place in the day, counted from 1: type 17 goes out as 1,
        // type 21 as 5.
        tell(facade.TaskDaily(type - GamePlayerTaskInfo::kFirstDailyType + 1, 1));
    } else if (_offer == Accept && isRoundLeft(screen)) {
        // Reached only when a further round is left. Otherwise isRoundLeft has shown its notice,
        // and as _offer is still Accept, no later branch applies.
        askQuestion(screen, "A2c", gameText("dailyTaskLimit"), {.z = 98, .tag = 99});
    } else if (_offer == Collect) {
        tell(facade.TaskComplete(type, 0));
    } else if (_offer == Pay) {
        const int crystals = price::finishTask(tasks().dailyMaximum);
        // Nothing is paid here; the type goes along with the question to tell which task is meant.
        askQuestion(screen, "A1", gameText("gemNoCompleted", crystals), {.z = 99, .tag = 99},
                    {.m_iSelectArg = type});
    }
}

void TaskPiece::TaskInfoButton(Node*, int) {
    playClick();
    if (auto* all = openPopup<TaskInformationLayer>("TaskInformationLayer.ccbi", screenAround(this),
                                                    {.z = 90, .tag = 900}))
        all->RefreshTaskInformation(type);
}

// --- All about it

void TaskInformationLayer::bind(LayoutBinder& layout) {
    layout.member("lblTaskTitle", _title);
    layout.member("lblTaskProgressRate", _progress);
    for (int i = 0; i < 4; ++i) {
        // The layout counts from 1, so the first award is awardNo1_icon, awardNo1_description and
        // awardNo1_quantity.
        const std::string name = formatText("awardNo%d_", i + 1);
        layout.member(name + "icon", _awards[i].icon);
        layout.member(name + "description", _awards[i].name);
        layout.member(name + "quantity", _awards[i].amount);
    }
    layout.handler("onBackButton1", &TaskInformationLayer::onBackButton1);
}

// Behind the last task of a line stands none.
void TaskInformationLayer::playerChanged(const ServerReply&) {
    // For a type without a task the popup keeps its last text instead of going blank.
    if (!taskOf(_type).description.empty()) RefreshTaskInformation(_type);
}

void TaskInformationLayer::RefreshTaskInformation(int type) {
    // Kept for playerChanged, which draws the same task again after a reply.
    _type = type;
    const GamePlayerTaskOne task = taskOf(type);
    _title->setText(task.description);
    // A daily task shows its progress even with done set, since there it means taken up, not
    // completed.
    _progress->setText(task.done && !isDaily(type) ? gameText("hadCompleted") : task.progress);
    for (int i = 0; i < 4; ++i) {
        const GamePlayerTaskOne::Reward& reward = task.rewards[i];
        Award& award = _awards[i];
        showWhen(reward.kind != 0, {award.icon, award.name, award.amount});
        // An unused slot is skipped rather than ending the loop, so awards behind a gap still
        // show.
        if (reward.kind == 0) {
            HelperX::gameCCLog("无此奖励");
            continue;
        }
        award.icon->setFrame(reward.icon);
        award.name->setText(reward.name);
        award.amount->setText(std::to_string(reward.amount));
    }
}

void TaskInformationLayer::onBackButton1(Node*, int) {
    playClick();
    closePopup(this);
}
