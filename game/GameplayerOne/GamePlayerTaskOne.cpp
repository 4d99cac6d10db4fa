/*
 * Turns the current task of a line or of a daily slot into what a screen shows.
 * getOneTaskInfobyTaskType empties the object and picks the branch. Both branches find a row of
 * TaskLib, let describe fill the common fields and the rewards, then add progress and marks.
 * Whether a line's task is visible or complete is read from the player's task record, so that
 * record has to be brought up to date first.
 */
#include "game/GameplayerOne/GamePlayerTaskOne.h"

#include <algorithm>
#include <utility>

#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/Gameplayerinfo/TaskProgress.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/core/HelperX.h"
#include "game/rules/Rewards.h"
#include "game/tables/Catalogue.h"
#include "game/tables/ItemIds.h"

namespace {

constexpr int kFirstDailyType = GamePlayerTaskInfo::kFirstDailyType;

// Ships keep their id as the kind, up to 20. The others are numbered on from there by their place
// in kOthers: Experience at place 0 gives 21, the medal at place 7 gives 28. Reordering that list
// changes the numbers that callers see.
int rewardKind(std::string_view key) {
    constexpr int kLastShip = 20;
    constexpr Reward kOthers[] = {{RewardKind::Experience},
                                  {RewardKind::Reputation},
                                  {RewardKind::Metal},
                                  {RewardKind::Oil},
                                  {RewardKind::Silicon},
                                  {RewardKind::Uranium},
                                  {RewardKind::Money},
                                  {RewardKind::Item, itemId::kMedal},
                                  {RewardKind::Item, itemId::kCommandOrder}};
    const Reward reward = rewardNamed(key, 0);
    if (reward.kind == RewardKind::Ship) return reward.id <= kLastShip ? reward.id : 0;
    // The two item entries carry an id, so an item that is neither of them ends up as 0.
    const auto found = std::find(std::begin(kOthers), std::end(kOthers), reward);
    return found == std::end(kOthers) ? 0 : kLastShip + 1 + static_cast<int>(found - std::begin(kOthers));
}

}  // namespace

GamePlayerTaskOne* GamePlayerTaskOne::sharedGamePlayerTaskOne2() {
    // The local type exists so that shared has a second type to serve, and with it an object apart
    // from the usual one.
    struct Second : GamePlayerTaskOne {};
    return shared<Second>();
}

void GamePlayerTaskOne::cleanGamePlayerTaskOne() { *this = {}; }

int GamePlayerTaskOne::getOneTaskInfobyTaskType(int type) {
    cleanGamePlayerTaskOne();
    if (type >= kFirstDailyType && type <= GamePlayerTaskInfo::kLastDailyType) {
        // Slots count from 1: the first daily type becomes slot 1, and showDailyTask takes 1 off
        // again for the array.
        showDailyTask(type - kFirstDailyType + 1);
        return 0;
    }
    // An unknown type is refused after the cleaning, so the caller is left with an empty task.
    if (!GamePlayerInfo::sharedGamePlayerInfo()->playerTaskInfo.line(type)) return -1;
    showLineTask(type);
    return 0;
}

void GamePlayerTaskOne::showLineTask(int line) {
    const GamePlayerInfo& player = *GamePlayerInfo::sharedGamePlayerInfo();
    const GamePlayerTaskInfo::Line& held = *player.playerTaskInfo.line(line);
    int row = TaskLib.row(line, held.step);
    // For a finished line id is 0 and shown and done stay false, as the cleaning left them.
    if (!describe(row)) return;
    // The level of a building that cannot be built yet is below 0.
    std::string_view kind = TaskLib.text(row, TaskLib.progressKind);
    progress = line <= 5 ? gameText(kind) : gameText(kind, std::max(0, taskProgress(player, line)));
    countRank = player.playerTaskInfo.countRankOfLine(line);
    // The server's knowledge of the step is asked here as well, because the held marks alone do
    // not decide what is shown.
    shown = held.visible && isTaskKnownToServer(line, held.step);
    done = held.complete && isTaskKnownToServer(line, held.step);
}

void GamePlayerTaskOne::showDailyTask(int slot) {
    const GamePlayerTaskInfo& tasks = GamePlayerInfo::sharedGamePlayerInfo()->playerTaskInfo;
    int row = TaskLib.dailyRow(tasks.dailyTasks[slot - 1]);
    if (!describe(row)) return;
    progress = gameText(TaskLib.text(row, TaskLib.progressKind), tasks.dailyCount);
    dailyStep = TaskLib.number(row, TaskLib.dailyStep);
    shown = true;
    done = tasks.dailySlot == slot;
}

// False for the row that ends a line.
bool GamePlayerTaskOne::describe(int row) {
    id = TaskLib.number(row, TaskLib.id);
    if (id == 0) return false;
    name = gameText(TaskLib.text(row, TaskLib.nameKey));
    icon = TaskLib.text(row, TaskLib.icon);
    description = gameText(TaskLib.text(row, TaskLib.descriptionKey));
    getRewardInfo(TaskLib.text(row, TaskLib.rewards), 0);
    return true;
}

// Name key, amount and icon of each reward, all joined by "|".
int GamePlayerTaskOne::getRewardInfo(std::string_view list, int) {
    std::vector<std::string> fields = HelperX::splitString(list, "|");
    // Three fields make one reward and at most four rewards are read. With 5 fields the second
    // reward gets its name and kind, then the loop logs and stops; with 4 fields the lone last one
    // is ignored. Rewards beyond the list are not cleared here, so the object must be cleaned
    // beforehand.
    for (std::size_t at = 0; at / 3 < rewards.size() && at + 1 < fields.size(); at += 3) {
        GamePlayerTaskOne::Reward& reward = rewards[at / 3];
        reward.name = gameText(fields[at]);
        reward.kind = rewardKind(fields[at]);
        if (at + 2 == fields.size()) {
            HelperX::gameCCLog("%s rewardStr unPack error", "getRewardInfo");
            break;
        }
        reward.amount = readNumber(fields[at + 1]);
        reward.icon = fields[at + 2];
    }
    return 0;
}
