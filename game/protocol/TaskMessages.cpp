// Tasks and check points: ids "A0" to "A3", "D1", "D2".
#include "game/GameplayerOne/GameFightOne.h"
#include "game/GameplayerOne/GamePlayerTaskOne.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/Gameplayerinfo/SectionWidths.h"
#include "game/core/GameQenHelper.h"
#include "game/core/HelperX.h"
#include "game/net/GameSysLoginInfo.h"
#include "game/net/GameSysMsgInfo.h"
#include "game/protocol/RecordSections.h"
#include "game/protocol/RequestChecks.h"
#include "game/rules/Prices.h"
#include "game/rules/Rewards.h"

// --- Requests

namespace {

constexpr int kFirstDailyType = GamePlayerTaskInfo::kFirstDailyType;
constexpr int kLastTaskType = 22;
constexpr int kLastCheckPoint = 256;

const GamePlayerTaskInfo& tasks() { return GamePlayerInfo::sharedGamePlayerInfo()->playerTaskInfo; }

// Kind 1 draws others in place of the present tasks, kind 2 a further round.
int priceOfTasks(int kind) { return kind == 1 ? price::kOtherTasks : price::kFurtherTasks; }

}  // namespace

int GameSysLoginInfo::TaskInfoGet() { return sendRequest("A0", {playerId()}); }

// Answers 2 for a type that can't be completed or paid for and 3 for missing crystals; how many
// are missing is not passed on.
int GameSysLoginInfo::TaskComplete(int taskType, int pay) {
    // Gets the type as the caller gave it, before the daily types are folded into one, and runs
    // even if the request is then refused.
    GamePlayerTaskOne::sharedGamePlayerTaskOne2()->getOneTaskInfobyTaskType(taskType);
    if (int refused = requestRefusal()) return refused;
    // All daily types go to the server as the first one, so the test for paying below has to
    // compare with that one alone.
    if (taskType >= kFirstDailyType && taskType <= GamePlayerTaskInfo::kLastDailyType)
        taskType = kFirstDailyType;
    if (taskType < 0 || taskType > kLastTaskType) return 2;
    if (pay == 1) {
        if (taskType != kFirstDailyType) return 2;
        if (crystalRefusal(price::finishTask(tasks().dailyMaximum))) return 3;
    }
    return sendRequest("A1", {playerId(), std::to_string(taskType), std::to_string(pay),
                              GameQenHelper::getStrFromIntForLen(tasks().nextLimit(), 5)});
}

// The kind is kept with the request because taskListDrawn needs it to find the price again.
int GameSysLoginInfo::TaskRefresh(int kind) {
    if (int refused = requestRefusal()) return refused;
    if (kind != 1 && kind != 2) return 2;
    if (kind == 2 && !tasks().isRoundLeft()) return 4;
    if (crystalRefusal(priceOfTasks(kind))) return 3;
    return sendRequest("A2", {playerId(), std::to_string(kind)}, keeping(kind));
}

// Kind 1 needs an empty daily slot and kind 2 a filled one. With kind 1 and slot 3 both sides of
// the comparison are true, with kind 2 and slot 0 both are false, and either way the answer is 5.
int GameSysLoginInfo::TaskDaily(int taskNo, int kind) {
    if (int refused = requestRefusal()) return refused;
    if (kind != 1 && kind != 2) return 2;
    if ((kind == 1) == (tasks().dailySlot != 0)) return 5;
    if (kind == 1 && tasks().isRoundDone()) return 4;
    return sendRequest("A3", {playerId(), std::to_string(kind), std::to_string(taskNo)});
}

int GameSysLoginInfo::CheckPointInfoGet() { return sendRequest("D1", {playerId()}); }

// The fleet must not be null, as it is asked for its living ships without a test. The check point
// is kept for checkPointFought, which finds the item and the fight by it.
int GameSysLoginInfo::CheckPointFight(const GamePlayerFleet* fleet, int checkPoint) {
    if (int refused = requestRefusal()) return refused;
    if (checkPoint < 1 || checkPoint > kLastCheckPoint) return 2;
    if (fleet->isShipAliveQuantity() < 1) return 3;
    if (GamePlayerInfo::sharedGamePlayerInfo()->playerCommanderInfo.energy < 1) return 4;
    return sendRequest("D2", {playerId(), fleet->getQenStringFleetInfo(), std::to_string(checkPoint)},
                       keeping(checkPoint));
}

// --- Replies

namespace {

void taskInfo(Reply& reply) {
    if (reply.player.playerTaskInfo.getTaskInfoFromNetString(reply.body) != 0) reply.unreadable();
}

// The body is the result digit, then tasks, commander and items, then resources and ships parted
// by "*".
void taskRewarded(Reply& reply) {
    static constexpr DigitCode kCodes[] = {{'1', "A0"}, {'2', "25"}, {'3', "26"}, {'4', "27"}, {'5', "12"}};
    if (!acceptResultDigit(reply, kCodes)) return;
    GamePlayerInfo& player = reply.player;
    // Has to be read before readSections takes in the new commander record, or no rise in level
    // could be seen.
    int levelBefore = player.playerCommanderInfo.level;
    auto rest = readSections(reply, std::string_view(reply.body).substr(1),
                             {RecordSection::Tasks, RecordSection::Commander, RecordSection::Items});
    if (!rest) return;
    std::vector<std::string> parts = splitText(*rest, "*");
    // The parts are read from left to right and the first failure stops the rest. Parts after the
    // second are ignored.
    if (parts.size() < 2 || player.playerResourcesInfo.getResourcesInfoFromNetString(parts[0]) != 0 ||
        player.playerShipInfo.getShipInfoFromNetString(parts[1]) != 0)
        return reply.unreadable();

    int level = player.playerCommanderInfo.level;
    bool hasRisen = level > levelBefore;
    // The message carries the new level after a rise, else 0: from level 7 to 8 it gets 8, from 8
    // to 8 it gets 0.
    reply.facade.addMsgByNo(hasRisen ? level : 0, "11010");
    if (hasRisen) GameSysMsgInfo::sharedGameSysMsgInfo()->addSysMsg(jobId::settleShips, "", "", 5);
}

// The reply doesn't bring what is left of the crystals.
void taskListDrawn(Reply& reply) {
    // So the price is taken off here, by the kind that TaskRefresh kept, and only once the new
    // tasks have been applied.
    if (applySections(reply, {{'1', "A0"}, {'2', "28"}, {'3', "12"}}, {RecordSection::Tasks}))
        reply.player.playerResourcesInfo.subtractingDiamond(priceOfTasks(reply.asked.m_iTransArg1));
}

void dailyTaskChanged(Reply& reply) { applySections(reply, {{'1', "A0"}}, {RecordSection::Tasks}); }

void checkPointInfo(Reply& reply) {
    if (reply.player.playerCheckPoints.getCheckPointsFromString(reply.body) != 0) reply.unreadable();
}

// How many items a fight has brought, told by two digits. Old servers know a single one.
int fightReward(std::string_view flag) {
    // "11" is one item under either layout. "13" gives '3' - '0' = 3 with the new layouts and 0
    // with the old; any other flag gives 0.
    if (flag == "11") return 1;
    return hasNewLayouts() && (flag == "12" || flag == "13") ? flag[1] - '0' : 0;
}

// The body is the battle at its fixed length, two digits for the reward, check points, commander,
// and then ships, the PK ships and the experience parted by "@".
void checkPointFought(Reply& reply) {
    constexpr std::size_t kBattle = GameFightOne::kBattleLength;
    constexpr std::size_t kFlag = 2;
    std::string_view body = reply.body;
    // At least one character must follow the fixed parts. The test also keeps the cuts below
    // within the body.
    if (body.size() <= kBattle + kFlag + width::kCheckPoints.current() + width::kCommander.current())
        return reply.unreadable();
    std::string_view flag = body.substr(kBattle, kFlag);
    auto rest = readSections(reply, body.substr(kBattle + kFlag),
                             {RecordSection::CheckPoints, RecordSection::Commander});
    if (!rest) return;

    GamePlayerInfo& player = reply.player;
    GameFightOne& fight = *GameFightOne::sharedGameFightOne();
    int checkPoint = reply.asked.m_iTransArg1;
    int reward = fightReward(flag);
    HelperX::gameCCLog("rewardFlag = [%s]", flag);
    if (reward > 0) player.playerPropInfo.addPropQuantity_By_PropID(checkPointItem(checkPoint), reward);
    // Only noted here; the result is judged together with the parts behind the sections.
    bool isFight = fight.getCheckPointFight(body.substr(0, kBattle), reward, checkPoint) == 0;

    std::vector<std::string> parts = splitText(*rest, "@");
    if (parts.size() < 3 || player.playerShipInfo.getShipInfoFromNetString(parts[0]) != 0 ||
        player.m_C_PlayerShipInfoPK.getShipInfoPKFromNetString(parts[1], player.getMaxActionFleets()) != 0 ||
        !isFight)
        return reply.unreadable();
    // Comes after getCheckPointFight has filled the same fight, and only when every part could be
    // read.
    fight.experience = readNumber(parts[2]);
}

constexpr ReplyRow kRows[] = {
    {"A0", taskInfo, Nothing},       {"A1", taskRewarded, Task},
    {"A2", taskListDrawn, Crystals}, {"A3", dailyTaskChanged, Task},
    {"D1", checkPointInfo, Nothing}, {"D2", checkPointFought, Energy, kShowsMore},
};

}  // namespace

// The rows live as long as the program, so the span stays valid for whoever holds it.
std::span<const ReplyRow> taskReplies() { return kRows; }
