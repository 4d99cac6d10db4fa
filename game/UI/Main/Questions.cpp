/*
 * Offers the main screens' questions as a table that pairs a number with an action; its one action
 * tells the guide, if a game scene exists, before it empties the dialog.
 */
#include "game/UI/Shared/Question.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/Subjects.h"

namespace {

void skipGuide(SelectLayer& dialog) {
    if (GameScene* game = gameScene()) game->tellGuide(GuideEvent::Skipped);
    dialog.removeAllChildren();
}

const Question kQuestions[] = {
    {.number = 888880, .act = skipGuide},
};

}  // namespace

Questions mainQuestions() { return kQuestions; }
