#include "game/GameplayerOne/GamePlayerBuildingOne.h"
#include "game/Gameplayerinfo/ServerTime.h"
#include "game/UI/Production/ShipLines.h"
#include "game/UI/Production/YjyBox1.h"
#include "game/UI/Shared/Question.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/Subjects.h"
#include "game/rules/Work.h"

namespace {

// --- What they are about

// A job that ends within a moment may be over where the server is, and the next one have begun.
Standing standingOf(const ProductionQueueSlot& job, bool isRunning) {
    constexpr int kMoment = 1;
    const int left = player().secondsLeft(job.seconds);
    if (!job.isBusy() || (isRunning && left <= kMoment)) return {};
    return {.thing = formatText("%d %d", job.number, job.count),
            .endsAt = isRunning ? serverNow() + left : 0};
}

Standing buildingJob(const SelectLayer& dialog) {
    for (const ProductionQueueSlot& job : player().playerWorkingInfo.buildings)
        if (job.number == dialog.m_iSelectArg) return standingOf(job, true);
    return {};
}

Standing building(const SelectLayer& dialog) {
    GamePlayerBuildingOne building;
    building.getOneBuildingInfobyNumber(dialog.m_iSelectArg);
    return {.thing = std::to_string(building.type)};
}

Standing researchJob(const SelectLayer& dialog) {
    const GamePlayerWorkingInfo::Queue& queue = player().playerWorkingInfo.research;
    for (const ProductionQueueSlot& job : queue)
        if (job.number == dialog.m_iSelectArg) return standingOf(job, &job == &queue.front());
    return {};
}

// The first job of a queue is the one that can be finished. To give one up, the dialog's own tag tells which.
constexpr int kFinishShips = 51, kFinishItems = 61;
int placeOf(const SelectLayer& dialog) {
    constexpr int kQueueRow = 7000;
    const bool finishes = dialog.selectNo == kFinishShips || dialog.selectNo == kFinishItems;
    return finishes ? 1 : dialog.tag() - kQueueRow;
}

Standing jobIn(const GamePlayerWorkingInfo::Queue& queue, const SelectLayer& dialog) {
    const int place = placeOf(dialog);
    if (!GamePlayerWorkingInfo::isBusy(queue, place)) return {};
    const Standing job = standingOf(queue[place - 1], place == 1);
    const bool isOver = job.thing.empty();
    return !isOver && isNearlyDone(player(), queue) ? Standing{.reason = "order_nearly_done"} : job;
}

Standing shipJob(const SelectLayer& dialog) {
    const ShipLine* line = shipLineOf(dialog.m_iSelectArg);
    return line ? jobIn(shipQueue(*line), dialog) : Standing();
}

Standing itemJob(const SelectLayer& dialog) { return jobIn(player().playerWorkingInfo.items, dialog); }

// --- What "yes" sends. Requests about buildings and research act on the shared model.

template <int (GameSysLoginInfo::*request)()>
int forBuilding(SelectLayer& dialog) {
    GamePlayerBuildingOne::sharedGamePlayerBuildingOne()->getOneBuildingInfobyNumber(dialog.m_iSelectArg);
    return (facade().*request)();
}

template <int (GameSysLoginInfo::*request)()>
int forTechnology(SelectLayer& dialog) {
    chooseTechnology(dialog.m_iSelectArg);
    return (facade().*request)();
}

int finishShips(SelectLayer& dialog) {
    const ShipLine* line = shipLineOf(dialog.m_iSelectArg);
    if (!line) return 0;
    HelperX::gameCCLog(line->finishLog);
    return dialog.m_iLastResult = (facade().*line->finish)();
}

int cancelShips(SelectLayer& dialog) {
    const ShipLine* line = shipLineOf(dialog.m_iSelectArg);
    if (!line) return 0;
    HelperX::gameCCLog(line->cancelLog);
    return dialog.m_iLastResult = (facade().*line->cancel)(placeOf(dialog));
}

const Question kQuestions[] = {
    {.number = 31,
     .yes = Question::Pays,
     .about = buildingJob,
     .send = forBuilding<&GameSysLoginInfo::BuildingCompleteWorking>,
     .answers = {answer::kTooLate, answer::kSellMissing}},
    {.number = 32,
     .yes = Question::Ends,
     .about = buildingJob,
     .send = forBuilding<&GameSysLoginInfo::BuildingCancelWorking>,
     .answers = {answer::kTooLate}},
    {.number = 33,
     .yes = Question::Ends,
     .about = building,
     .send = forBuilding<&GameSysLoginInfo::BuildingDestroy>,
     .answers = {{8, Answer::Tell, "can not delete this build"}, {9, Answer::Tell, "netretcode_14"}}},
    {.number = 41,
     .yes = Question::Pays,
     .about = researchJob,
     .send = forTechnology<&GameSysLoginInfo::TechnologyCompleteWorking>,
     .answers = {answer::kTooLate, answer::kTellMissing},
     .noticeType = 41},
    {.number = 42,
     .yes = Question::Ends,
     .about = researchJob,
     .send = forTechnology<&GameSysLoginInfo::TechnologyCancelWorking>,
     .answers = {answer::kTooLate},
     .noticeType = 41,
     .noticeSteps = 2},
    {.number = kFinishShips,
     .yes = Question::Pays,
     .about = shipJob,
     .send = finishShips,
     .answers = {answer::kTooLate, answer::kTellMissing},
     .noticeSteps = 2},
    {.number = 52,
     .yes = Question::Ends,
     .about = shipJob,
     .send = cancelShips,
     .answers = {answer::kTooLate},
     .noticeSteps = 2},
    {.number = kFinishItems,
     .yes = Question::Pays,
     .about = itemJob,
     .send = [](SelectLayer&) { return facade().PropCompleteWorking(); },
     .answers = {answer::kTooLate, answer::kTellMissing},
     .noticeType = 61},
    {.number = 62,
     .yes = Question::Ends,
     .about = itemJob,
     .send = [](SelectLayer& dialog) { return facade().PropCancelWorking(placeOf(dialog)); },
     .answers = {answer::kTooLate},
     .noticeType = 62,
     .noticeSteps = 2},
};

}  // namespace

Questions productionQuestions() { return kQuestions; }
