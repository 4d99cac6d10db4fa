#include "game/UI/Shared/FightShow.h"

#include "game/GameCCBI/GameCCBIHelper.h"
#include "game/GameFightShow/CombatBackground.h"
#include "game/UI/Shared/GameScene.h"
#include "game/UI/Shared/ShowNotice.h"
#include "game/core/GameBaseTextLoader.h"

namespace {

// The guide may watch a fight, the views lie behind it, and notices stand on the game scene.
struct GameAround : FightHost {
    bool goesOnAfterWin() override {
        GameScene* game = gameScene();
        if (!game || game->guideStep() != guide::kIntro) return false;
        game->tellGuide(GuideEvent::FightOver);
        return true;
    }
    void victoryShown() override {
        if (GameScene* game = gameScene()) game->tellGuide(GuideEvent::FightWon);
    }
    void restoreViews() override {
        if (GameScene* game = gameScene()) game->MainMapRefresh(kMapRestore);
    }
    void battleRefused() override {
        if (GameScene* game = gameScene()) game->onCreateErrNode(gameText("fight_unreadable"), kNoticePlain);
    }
} gameAround;

}  // namespace

CombatBackground* showFight(const GameFightOne& fight, int tag) {
    GameScene* game = gameScene();
    if (!game) return nullptr;
    Ref<CombatBackground> show = loadLayout<CombatBackground>("CombatBackground.ccbi", game->root());
    if (!show) return nullptr;
    game->root()->addChild(show, tag == kTagGuideFight ? 90 : 80, tag);  // below questions and notices
    show->setInfo(fight, &gameAround);
    if (tag == kTagGuideFight)
        show->Guid_PlayVsAni();
    else
        show->PlayVsAni();
    if (game->guideStep() == guide::kFirstFight) show->unschedule(&CombatBackground::showSkipButton);
    return show;
}

bool isFightComing() {
    GameScene* game = gameScene();
    auto* show = game ? game->root()->childByTag<CombatBackground>(kTagFight) : nullptr;
    return show && !show->hasPictures();
}

void endFight(Node* popup, bool restoresViews) {
    auto* show = popup->ancestorAs<CombatBackground>(1);
    if (!show) return popup->removeFromParent();
    if (restoresViews && show->tag() == kTagFight) gameAround.restoreViews();
    show->showPKReport();
}
