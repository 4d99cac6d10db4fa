#include "game/Gameplayerinfo/GamePlayerArena.h"
#include "game/UI/Shared/Question.h"
#include "game/UI/Shared/Subjects.h"
#include "game/core/HelperX.h"
#include "game/net/GameSysLoginInfo.h"

namespace {

int fight(SelectLayer& dialog) {
    const int rank = GamePlayerArena::sharedGamePlayerArena()->entries[0].rank;
    HelperX::gameCCLog("确认挑战玩家,当前排名[%d]", rank);
    facade().m_iTransArg1 = rank;
    return facade().ArenaG3(dialog.m_iArenaArg, dialog.m_strOpponentId);
}

const Question kQuestions[] = {
    {.code = "G3", .send = fight, .answers = {answer::kClose1, answer::kNetWrong}},
    {.code = "G5",
     .yes = Question::Pays,
     .log = "刷新竞技场次数",
     .send = [](SelectLayer&) { return facade().ArenaG5(); },
     .answers = {answer::kClose1, answer::kNetWrong}},
};

}  // namespace

Questions arenaQuestions() { return kQuestions; }
