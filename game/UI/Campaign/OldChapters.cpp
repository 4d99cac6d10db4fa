#include "game/UI/Campaign/OldChapters.h"

#include "game/UI/Campaign/Islands.h"
#include "game/UI/Campaign/PointsNode.h"
#include "game/UI/Campaign/PointsShipNode.h"
#include "game/UI/Shared/Screen.h"

void PointsLayer::bind(LayoutBinder& layout) {
    for (int i = 0; i < kChapters; ++i) layout.member(formatText("pointsNo%d", i + 1), _marks[i]);
}

void PointsLayer::onNodeLoaded() { _reached = islandReached(kChapters); }

void PointsLayer::RefreshNodeAll() {
    _reached = islandReached(kChapters);
    for (int chapter = 1; chapter <= kChapters; ++chapter) {
        auto* node = childByTag<PointsNode>(700 + chapter);
        if (!node) continue;
        node->stars = starsOfIsland(chapter);
        node->hasArrow = chapter == _reached;
        node->RefreshNodeNew(chapter, chapter <= _reached);
    }
}

void CheckPointLayer::bind(LayoutBinder& layout) {
    layout.member("lblTitle", lblTitle);
    layout.member("chapter_title", chapter_title);
    layout.member("scheduleChapter", scheduleChapter);
    layout.member("current_energy", current_energy);
    layout.member("rank_icon", rank_icon);
    layout.member("close_button", close_button);
    layout.member("points_ship01", points_ship01);
    layout.handler("CloseButton", &CheckPointLayer::CloseButton);
}

// Four rows of four.
void CheckPointLayer::onNodeLoaded() {
    setText(lblTitle, "checkPoint");
    for (int i = 0; i < kPointsOfIsland; ++i) {
        Ref<Node> ship = loadLayout("PointsShipNode.ccbi", this);
        if (!ship) return;
        ship->setPosition(points_ship01->position() +
                          Point{146 * static_cast<float>(i % 4), -150 * static_cast<float>(i / 4)});
        addChild(ship, 4 + i, 801 + i);
    }
}

void CheckPointLayer::CloseButton(Node*, int) {
    playClick();
    Node* chapters = parent();
    for (int tag : {kTagStageScroll, kTagStageContainer, kTagStageMap})
        if (chapters) chapters = chapters->getChildByTag(tag);
    if (auto* layer = dynamic_cast<PointsLayer*>(chapters)) layer->RefreshNodeAll();
    if (GameScene* game = gameScene()) game->MainMapRefresh(kMapStage);
    removeFromParent();
}
