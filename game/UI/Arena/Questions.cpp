#include "engine/base/Clock.h"
#include "game/Gameplayerinfo/GamePlayerArena.h"
#include "game/UI/Shared/Question.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/Subjects.h"

namespace {

// Somebody else may stand on his rank by now.
Standing opponent(const SelectLayer& dialog) {
    for (const GamePlayerArena::ArenaEntry& entry : GamePlayerArena::sharedGamePlayerArena()->entries)
        if (entry.name == dialog.m_strOpponentId && entry.rank == dialog.m_iArenaArg)
            return {.thing = formatText("%d %s", entry.rank, entry.name)};
    return {};
}

// Its price goes by the time that is left.
Standing rest(const SelectLayer&) {
    const int left = GamePlayerArena::sharedGamePlayerArena()->coolingSeconds();
    if (left <= 0) return {};
    return {.thing = "rest", .endsAt = clock::now() + left};
}

int fight(SelectLayer& dialog) {
    HelperX::gameCCLog("确认挑战玩家,当前排名[%d]",
                       GamePlayerArena::sharedGamePlayerArena()->entries[0].rank);
    return facade().ArenaG3(dialog.m_iArenaArg, dialog.m_strOpponentId);
}

const Question kQuestions[] = {
    {.code = "G3",
     .about = opponent,
     .changed = "netretcode_G1",
     .send = fight,
     .answers = {answer::kClose1, answer::kNetWrong}},
    {.code = "G5",
     .yes = Question::Pays,
     .log = "刷新竞技场次数",
     .about = rest,
     .changed = "arena_crews_rested",
     .send = [](SelectLayer&) { return facade().ArenaG5(); },
     .answers = {answer::kClose1, answer::kNetWrong}},
};

}  // namespace

Questions arenaQuestions() { return kQuestions; }
