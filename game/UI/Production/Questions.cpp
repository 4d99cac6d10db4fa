#include "game/GameplayerOne/GamePlayerBuildingOne.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/UI/Shared/Question.h"
#include "game/UI/Shared/Subjects.h"
#include "game/core/HelperX.h"
#include "game/net/GameSysLoginInfo.h"

namespace {

// The dialog's own tag tells the place of the queue.
constexpr int kQueueRow = 7000;
int place(const SelectLayer& dialog) { return dialog.tag() - kQueueRow; }

// The four ship lines belong to buildings.
using Finish = int (GameSysLoginInfo::*)();
using Cancel = int (GameSysLoginInfo::*)(int);
struct ShipLine {
    int building;
    const char* log;
    Finish finish;
    Cancel cancel;
};
constexpr ShipLine kShipLines[] = {
    {GamePlayerBuildingInfo::kShipyard, "船厂1", &GameSysLoginInfo::ShipCompleteWorking,
     &GameSysLoginInfo::ShipCancelWorking},
    {GamePlayerBuildingInfo::kSecondShipyard, "船厂2", &GameSysLoginInfo::Ship2CompleteWorking,
     &GameSysLoginInfo::Ship2CancelWorking},
    {GamePlayerBuildingInfo::kRefitYard, "改船厂1", &GameSysLoginInfo::RefitShipCompleteWorking,
     &GameSysLoginInfo::RefitShipCancelWorking},
    {GamePlayerBuildingInfo::kStrengtheningWorkshop, "强化厂1", &GameSysLoginInfo::UpdateShipCompleteWorking,
     &GameSysLoginInfo::UpdateShipCancelWorking},
};

template <class Send>
int sendToShipLine(SelectLayer& dialog, const Send& send) {
    const int building = GamePlayerBuildingOne::sharedGamePlayerBuildingOne()->number;
    for (const ShipLine& line : kShipLines) {
        if (line.building != building) continue;
        HelperX::gameCCLog(line.log);
        return dialog.m_iLastResult = send(line);
    }
    return 0;
}

int finishShips(SelectLayer& dialog) {
    return sendToShipLine(dialog, [](const ShipLine& line) { return (facade().*line.finish)(); });
}
int cancelShips(SelectLayer& dialog) {
    return sendToShipLine(dialog,
                          [&](const ShipLine& line) { return (facade().*line.cancel)(place(dialog)); });
}

const Question kQuestions[] = {
    {.number = 31,
     .yes = Question::Pays,
     .send = [](SelectLayer&) { return facade().BuildingCompleteWorking(); },
     .answers = {answer::kTooLate, answer::kSellMissing}},
    {.number = 32,
     .yes = Question::Ends,
     .send = [](SelectLayer&) { return facade().BuildingCancelWorking(); },
     .answers = {answer::kTooLate}},
    {.number = 33,
     .yes = Question::Ends,
     .send = [](SelectLayer&) { return facade().BuildingDestroy(); },
     .answers = {{8, Answer::Tell, "can not delete this build"}, {9, Answer::Tell, "netretcode_14"}}},
    {.number = 41,
     .yes = Question::Pays,
     .send = [](SelectLayer&) { return facade().TechnologyCompleteWorking(); },
     .answers = {answer::kTooLate, answer::kTellMissing},
     .noticeType = 41},
    {.number = 42,
     .yes = Question::Ends,
     .send = [](SelectLayer&) { return facade().TechnologyCancelWorking(); },
     .answers = {answer::kTooLate},
     .noticeType = 41,
     .noticeSteps = 2},
    {.number = 51,
     .yes = Question::Pays,
     .send = finishShips,
     .answers = {answer::kTooLate, answer::kTellMissing},
     .noticeSteps = 2},
    {.number = 52,
     .yes = Question::Ends,
     .send = cancelShips,
     .answers = {answer::kTooLate},
     .noticeSteps = 2},
    {.number = 61,
     .yes = Question::Pays,
     .send = [](SelectLayer&) { return facade().PropCompleteWorking(); },
     .answers = {answer::kTooLate, answer::kTellMissing},
     .noticeType = 61},
    {.number = 62,
     .yes = Question::Ends,
     .send = [](SelectLayer& dialog) { return facade().PropCancelWorking(place(dialog)); },
     .answers = {answer::kTooLate},
     .noticeType = 62,
     .noticeSteps = 2},
};

}  // namespace

Questions productionQuestions() { return kQuestions; }
