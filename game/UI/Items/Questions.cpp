#include "game/UI/Items/PropsSceneLayer.h"
#include "game/UI/Shared/Question.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/Subjects.h"

namespace {

// Who wants to take an item into an elite battle finds his screen again behind the shop; all others want the
// chart that moves their island.
void openItemShop(SelectLayer& dialog) {
    if (GameScene* game = gameScene()) {
        Node* battle = game->root()->getChildByTag(kTagEliteScreen);
        openScreen("PropsSceneLayer",
                   {.frame = 3,
                    .page = battle ? PropsSceneLayer::Shop : PropsSceneLayer::ShopWithFrame,
                    .over = battle});
    }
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
    {.code = "EC1", .log = "精英使用道具", .act = openItemShop},
};

}  // namespace

Questions itemQuestions() { return kQuestions; }
