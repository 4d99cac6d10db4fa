#include "engine/base/Clock.h"
#include "game/Gameplayerinfo/ServerTime.h"
#include "game/UI/Shared/Question.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/Subjects.h"
#include "game/rules/Voyages.h"

namespace {

// A fleet that has arrived goes on under its number, with other orders.
const GamePlayerFleet* fleetOf(const SelectLayer& dialog) {
    const GamePlayerShipInfoPK& atSea = player().m_C_PlayerShipInfoPK;
    const int position = atSea.FindFleetIndexByFleetID(dialog.m_strFleetId);
    return position < 1 ? nullptr : &atSea.fleets()[position - 1];
}

Standing voyage(const SelectLayer& dialog) {
    const GamePlayerFleet* fleet = fleetOf(dialog);
    if (!fleet) return {};
    return {.thing = std::to_string(fleet->m_iPKType), .endsAt = serverNow() + secondsLeft(*fleet)};
}

// Whoever defends the island that it collects on begins anew, and still can come home.
Standing collecting(const SelectLayer& dialog) {
    const GamePlayerFleet* fleet = fleetOf(dialog);
    if (!fleet) return {};
    return {.thing = std::to_string(fleet->m_iPKType)};
}

const Question kQuestions[] = {
    {.code = "82",
     .yes = Question::Pays,
     .about = voyage,
     .changed = "netretcode_35",
     .send = [](SelectLayer& dialog) { return facade().ShipPK82(dialog.m_strFleetId); },
     .answers = {{7, Answer::Tell, "netretcode_17"},
                 {8, Answer::Tell, "Fleet_waiting"},
                 answer::kSellMissing,
                 answer::kClose1,
                 answer::kNetWrong},
     .noticeType = 839,
     .noticeZ = 999},
    {.code = "83",
     .about = collecting,
     .changed = "haveNoActionFleet",
     .send = [](SelectLayer& dialog) { return facade().ShipPK83(dialog.m_strFleetId); },
     .answers = {{4, Answer::Tell, "haveNoActionFleet", 0, "舰队不在采矿状态"},
                 answer::kClose1,
                 answer::kNetWrong},
     .noticeType = 839,
     .noticeZ = 999},
};

}  // namespace

Questions fleetQuestions() { return kQuestions; }
