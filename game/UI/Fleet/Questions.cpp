#include "game/UI/Shared/Question.h"
#include "game/UI/Shared/Subjects.h"
#include "game/net/GameSysLoginInfo.h"

namespace {

const Question kQuestions[] = {
    {.code = "82",
     .yes = Question::Pays,
     .send = [](SelectLayer& dialog) { return facade().ShipPK82(dialog.m_strFleetId); },
     .answers = {{7, Answer::Tell, "netretcode_17"},
                 {8, Answer::Tell, "Fleet_waiting"},
                 answer::kSellMissing,
                 answer::kClose1,
                 answer::kNetWrong},
     .noticeType = 839,
     .noticeZ = 999},
    {.code = "83",
     .send = [](SelectLayer& dialog) { return facade().ShipPK83(dialog.m_strFleetId); },
     .answers = {{4, Answer::Tell, "haveNoActionFleet", 0, "舰队不在采矿状态"},
                 answer::kClose1,
                 answer::kNetWrong},
     .noticeType = 839,
     .noticeZ = 999},
};

}  // namespace

Questions fleetQuestions() { return kQuestions; }
