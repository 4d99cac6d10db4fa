/*
 * Shows one check point of an island: its ship, islet, number and stars, or a lock. The owner sets
 * checkPoint, status and isCurrent and then calls RefreshLayer, which reads all three; starsArrive
 * replays the stars just won on top of that. A tap leaves its choice in the shared DovUIhelper,
 * and only one step of the guide opens the fleets from here.
 */
#include "game/UI/Campaign/PointsShipNode.h"

#include <algorithm>

#include "game/UI/Campaign/DovUIhelper.h"
#include "game/UI/Campaign/Islands.h"
#include "game/UI/Campaign/PointsMap.h"
#include "game/UI/Campaign/PointsNode.h"
#include "game/UI/Shared/Screen.h"
#include "game/tables/Catalogue.h"

namespace {

constexpr Color kFarAway{96, 130, 156};

}  // namespace

void PointsShipNode::bind(LayoutBinder& layout) {
    layout.member("checkPoints_button", checkPoints_button);
    layout.member("shipIcon", shipIcon);
    layout.member("lockIcon", lockIcon);
    for (int i = 0; i < kStars; ++i) layout.member(formatText("starIcon0%d", i + 1), _stars[i]);
    layout.member("level_bg", level_bg);
    layout.member("level", level);
    layout.member("_islet", _islet);
    layout.handler("CheckPointButton", &PointsShipNode::CheckPointButton);
}

void PointsShipNode::onNodeLoaded() {
    for (Sprite* picture : {shipIcon.get(), _islet.get()}) checkPoints_button->standsFor(picture);
}

void PointsShipNode::RefreshLayer() {
    HelperX::gameCCLog("PointsShipNode::RefreshLayer ok");
    // Check points are counted on through the islands, but the label counts within one. The last
    // of the first island keeps its number, and the one after it shows 1 again.
    const int number = (checkPoint - 1) % kPointsOfIsland + 1;
    const bool isLocked = status == kLocked;
    // Table rows count from 0, check points from 1.
    shipIcon->setFrame(StageLib.text(checkPoint - 1, StageLib.picture));
    _islet->setFrame(formatText("campaign_islet_%d.png", number));
    showWhen(!isLocked, {checkPoints_button});
    showWhen(isLocked, {lockIcon});
    // The plain colour is set again when a check point is open, or the tint would outlast the
    // lock.
    for (Sprite* picture : {shipIcon.get(), _islet.get()})
        if (picture) picture->setColor(isLocked ? kFarAway : Color{});
    // Status 2 gives two won stars and one empty. The lock is a status too, so it is ruled out
    // before the comparison.
    for (int i = 0; i < kStars; ++i) _stars[i]->setFrame(!isLocked && i < status ? "ty_62.png" : "ty_63.png");
    level->setText(std::to_string(number));
    ArrowAdd();
}

void PointsShipNode::ArrowAdd() {
    pointAt(this, isCurrent, {0, shipIcon->position().y + shipIcon->size().height / 2 + 10}, 0.7f);
}

void PointsShipNode::starsArrive() {
    constexpr float kApart = 0.25f, kFall = 0.2f, kFromAbove = 3;
    // Each star is made large and invisible before its action starts, so nothing shows during its
    // delay. The third waits 0.5 seconds and has landed after 0.7.
    for (int i = 0; i < std::min(status, kStars); ++i) {
        _stars[i]->setScale(kFromAbove);
        _stars[i]->setOpacity(0);
        _stars[i]->runAction(sequence({delay(kApart * static_cast<float>(i)),
                                       together({fadeIn(kFall), scaleTo(kFall, 1)}), call([](Node* star) {
                                           // The sparks belong to the star's parent, so the star's
                                           // position holds for them unchanged.
                                           Node* sparks =
                                               LayoutReader::showOnce("StarSparks.ccbi", star->parent());
                                           if (sparks) sparks->setPosition(star->position());
                                       })}));
    }
}

void PointsShipNode::CheckPointButton(Node*, int) {
    auto* map = ancestorAs<PointsMap>(2);
    const Node* scene = ancestor(3);
    if (!map || !scene || scene->tag() != kTagMainScene || map->isMoved()) return;
    const int step = gameScene() ? gameScene()->guideStep() : 0;
    HelperX::gameCCLog("CheckPointButton %d", step);
    DovUIhelper* fighter = DovUIhelper::sharedDovUIhelper();
    // During that step of the guide check point 1 is taken, whichever was tapped, and the fleets
    // open at once.
    if (step != guide::kToFirstFight) {
        fighter->chosenCheckPoint = checkPoint;  // the fighter is on its way already
        return;
    }
    fighter->chosenCheckPoint = 1;
    map->openFleets();
}
