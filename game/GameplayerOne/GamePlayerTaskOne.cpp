#include "game/GameplayerOne/GamePlayerTaskOne.h"

#include <algorithm>
#include <utility>

#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/Gameplayerinfo/TaskProgress.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/core/HelperX.h"
#include "game/tables/Catalogue.h"

namespace {

constexpr int kFirstDailyType = GamePlayerTaskInfo::kFirstDailyType;

int rewardKind(std::string_view key) {
    constexpr std::string_view kShip = "sample_ship_name_";
    if (key.size() == kShip.size() + 2 && key.starts_with(kShip)) {
        int shipClass = key[kShip.size()] - 'a';
        int tier = key[kShip.size() + 1] - '0';
        return shipClass >= 0 && shipClass < 4 && tier >= 1 && tier <= 5 ? 5 * shipClass + tier : 0;
    }
    constexpr std::pair<std::string_view, int> kKinds[] = {
        {"sample_general_exp", 21},   {"sample_general_reputation", 22}, {"sample_general_metal", 23},
        {"sample_general_oil", 24},   {"sample_general_silicon", 25},    {"sample_general_uranium", 26},
        {"sample_general_money", 27}, {"sample_prop_name_2021", 28},     {"sample_prop_name_2022", 29},
    };
    for (auto [name, kind] : kKinds)
        if (name == key) return kind;
    return 0;
}

}  // namespace

GamePlayerTaskOne* GamePlayerTaskOne::sharedGamePlayerTaskOne2() {
    struct Second : GamePlayerTaskOne {};
    return shared<Second>();
}

void GamePlayerTaskOne::cleanGamePlayerTaskOne() { *this = {}; }

int GamePlayerTaskOne::getOneTaskInfobyTaskType(int type) {
    cleanGamePlayerTaskOne();
    if (type >= kFirstDailyType && type <= GamePlayerTaskInfo::kLastDailyType) {
        showDailyTask(type - kFirstDailyType + 1);
        return 0;
    }
    if (!GamePlayerInfo::sharedGamePlayerInfo()->playerTaskInfo.line(type)) return -1;
    showLineTask(type);
    return 0;
}

void GamePlayerTaskOne::showLineTask(int line) {
    const GamePlayerInfo& player = *GamePlayerInfo::sharedGamePlayerInfo();
    const GamePlayerTaskInfo::Line& held = *player.playerTaskInfo.line(line);
    int row = TaskLib.row(line, held.step);
    if (!describe(row)) return;
    // The level of a building that cannot be built yet is below 0.
    std::string_view kind = TaskLib.text(row, TaskLib.progressKind);
    progress = line <= 5 ? gameText(kind) : gameText(kind, std::max(0, taskProgress(player, line)));
    if (line >= 8 && line <= 11) countRank = countRankOf(kind);
    if (line == 15) countRank = player.playerTaskInfo.countRank;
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
    for (std::size_t at = 0; at / 3 < rewards.size() && at + 1 < fields.size(); at += 3) {
        Reward& reward = rewards[at / 3];
        reward.name = gameText(fields[at]);
        reward.kind = rewardKind(fields[at]);
        if (at + 2 == fields.size()) {
            HelperX::gameCCLog(true, "%s rewardStr unPack error", "getRewardInfo");
            break;
        }
        reward.amount = readNumber(fields[at + 1]);
        reward.icon = fields[at + 2];
    }
    return 0;
}
