#include "game/UI/Shared/Question.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/Subjects.h"

namespace {

// The elite battle's screen waits behind the items.
void openItems(SelectLayer& dialog) {
    if (GameScene* game = gameScene())
        openScreen("PropsSceneLayer", {.frame = 3, .over = game->root()->getChildByTag(kTagEliteScreen)});
    dialog.removeFromParent();
}

const Question kQuestions[] = {
    {.number = 123457,
     .send = [](SelectLayer& dialog) { return facade().PayGetOrderTrace(dialog.m_strProductId, 1); },
     .noticeType = 1,
     .noticeZ = 999},
    {.code = "653",
     .yes = Question::Pays,
     .log = "VipButton  ok",
     .act = [](SelectLayer& dialog) { dialog.openShop(); }},
    {.code = "EC1", .log = "精英使用道具", .act = openItems},
};

}  // namespace

Questions itemQuestions() { return kQuestions; }
