#include "game/UI/Shared/Question.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/Subjects.h"

namespace {

void skipGuide(SelectLayer& dialog) {
    constexpr int kSkipped = 9800;
    if (GameScene* game = gameScene()) {
        facade().UserSetGuideStep(kSkipped + game->guideStep());
        game->endGuide(guide::kClosingCard);
    }
    dialog.removeAllChildren();
}

const Question kQuestions[] = {
    {.number = 888880, .act = skipGuide},
};

}  // namespace

Questions mainQuestions() { return kQuestions; }
