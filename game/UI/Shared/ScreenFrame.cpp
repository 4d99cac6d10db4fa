/*
 * Puts title bar, bottom bar and cover on a full screen, and moves between screens. The three
 * parts are found again only by tags counted from the title's, so each later call must get the
 * titleTag that the frame was added with. Closing runs in order: the bars slide out, taps are
 * shielded, and after a delay the screen is handed to the game scene.
 */
#include "game/UI/Shared/ScreenFrame.h"

#include "engine/draw/Sprite.h"
#include "game/GameCCBI/GameCCBIHelper.h"
#include "game/UI/Shared/GameScene.h"
#include "game/UI/Shared/SceneTags.h"
#include "game/UI/Shared/SettingsMenu.h"
#include "game/UI/Shared/SubMenuBottom.h"
#include "game/UI/Shared/SubMenuTop.h"
#include "game/core/GameBaseTextLoader.h"

void addScreenFrame(Node* parent, std::string_view title, const ScreenFrame& frame) {
    // With the usual 29900 the bottom bar has 29901 and the cover 29902. Each part is checked and
    // loaded by itself, so one that fails does not keep the others away.
    const int bottomTag = frame.titleTag + 1, coverTag = frame.titleTag + 2;
    if (!parent->getChildByTag(frame.titleTag)) {
        if (Ref<SubMenuTop> bar = loadLayout<SubMenuTop>("SubMenuTop.ccbi", parent)) {
            bar->setTitle(title);
            parent->addChild(bar, frame.titleZ, frame.titleTag);
        }
    }
    if (!parent->getChildByTag(bottomTag))
        if (Ref<SubMenuBottom> bar = loadLayout<SubMenuBottom>("SubMenuBottom.ccbi", parent))
            parent->addChild(bar, frame.bottomZ, bottomTag);
    if (parent->getChildByTag(coverTag)) return;
    Ref<Sprite> cover = Sprite::create("ccbResources/subMenuBG.png");
    if (!cover) return;
    cover->setAnchor(0, 0);
    // Gone after 0.4 seconds, but it stays as a child with no opacity, ready for coverScreen().
    cover->runAction(sequence({delay(0.2f), fadeOut(0.2f)}));
    parent->addChild(cover, frame.coverZ, coverTag);
}

void changeScreenTitle(Node* parent, const std::string& title, int titleTag) {
    auto* bar = parent ? parent->childByTag<SubMenuTop>(titleTag) : nullptr;
    if (!bar) return;
    bar->changeStr(title);
    bar->stopAllActions();
    bar->runCCBAnimationWithAniKey("changeLayerAni", "G9");
}

void coverScreen(Node* parent, int titleTag, float seconds) {
    Node* cover = parent ? parent->getChildByTag(titleTag + 2) : nullptr;
    if (!cover) return;
    // The last fade left it transparent, so it must be made opaque before it can fade again.
    cover->setOpacity(255);
    cover->runAction(fadeOut(seconds));
}

void slideFrameAway(Node* parent, int titleTag, float seconds) {
    auto slide = [&](int tag, float way) {
        Node* bar = parent->getChildByTag(tag);
        if (!bar) return;
        bar->stopAllActions();
        bar->runAction(moveBy(seconds, {0, way}));
    };
    slide(titleTag, 120);
    slide(titleTag + 1, -70);
}

Node* openInPlaceOf(Node* screen, std::string_view layout, int z, int tag) {
    // The new screen becomes a sibling, so the old one needs a parent. It is hidden only once the
    // other has loaded.
    Ref<Node> other = screen->parent() ? loadLayout<Node>(layout, screen) : nullptr;
    if (!other) return nullptr;
    screen->parent()->addChild(other, z, tag);
    screen->setVisible(false);
    return other;
}

void returnToSettings(Node* gameScene) {
    if (!gameScene) return;
    changeScreenTitle(gameScene, gameText("options"), kTagSettingsTitle);
    coverScreen(gameScene, kTagSettingsTitle, 0.3f);
    Node* menu = gameScene->getChildByTag(kTagSettings);
    if (!menu) return;
    menu->setVisible(true);
    // Brought up to date because the page that stood in its place may have changed what it shows.
    if (auto* settings = dynamic_cast<SettingsMenu*>(menu)) settings->syssetRefresh();
}

void leaveScreen(Node* screen) {
    if (GameScene* game = gameScene()) return game->leaveScreen(screen);
    screen->removeFromParent();
}

// The lock keeps taps from a screen that is closing: nothing opens from it any more.
void leaveFourthFrame() {
    GameScene* game = gameScene();
    if (!game) return;
    // Locked before the removal, so that no tap gets in between.
    game->lockUntilViews();
    game->removeTop(4);
}

void closeScreen(Node* screen, float seconds) {
    slideFrameAway(screen, ScreenFrame{}.titleTag, seconds);
    shieldFromTaps(screen);
    // Must come before the new sequence, which it would otherwise stop as well. The bars go on
    // sliding, since their actions are their own.
    screen->stopAllActions();
    screen->runAction(sequence({delay(seconds), call(leaveScreen)}));
}
