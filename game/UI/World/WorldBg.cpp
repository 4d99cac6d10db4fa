#include "game/UI/World/WorldBg.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/Director.h"
#include "game/UI/Shared/LockLayer.h"
#include "game/UI/Shared/Marks.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/World/CoordinateBar.h"
#include "game/core/GameLockNotifyPool.h"
#include "game/core/Notifications.h"
#include "game/core/OneOf.h"
#include "game/rules/Prices.h"
#include "game/tables/ItemIds.h"

namespace {

constexpr float kPixels = kWorldCellPixels;
constexpr float kAskInterval = 0.1f, kAfterFailure = 3;
constexpr float kMenuHeight = 140;

int cellAt(float pixel) { return static_cast<int>(pixel / kPixels) + 1; }
Point middleOf(int x, int y) { return {(x - 0.5f) * kPixels, (y - 0.5f) * kPixels}; }
int homePlace() { return player().m_iWorldPosX * 1000 + player().m_iWorldPosY; }

// Covered by whoever waits for an answer: a reply in the background leaves his lock alone.
void unlock() {
    if (!facade().isPlayerWaiting())
        GameLockNotifyPool::sharedGameLockNotifyPool()->addNotifyMsg(notification::mainLock, "0");
}

}  // namespace

bool WorldBg::init() {
    if (!GameBaseUILayer::init()) return false;
    setTouchEnabled(true);
    setAccelerometerEnabled(true);
    auto* centre = NotificationCentre::sharedNotificationCentre();
    centre->addObserver(this, &WorldBg::netReturnNotifyToWorldMap, notification::worldReply);
    centre->addObserver(this, &WorldBg::netReturnErrorToWorldMap, notification::worldError);
    return true;
}

void WorldBg::bind(LayoutBinder& layout) {
    layout.member("sea", _sea);
    layout.member("afloat", _afloat);
    layout.member("islands", _islands);
    layout.member("XY_bg", _placePlate);
    layout.member("lbl_x_title", _xTitle);
    layout.member("lbl_x", _x);
    layout.member("lbl_y_title", _yTitle);
    layout.member("lbl_y", _y);
}

void WorldBg::onNodeLoaded() {
    showPlace(false);
    _home = homePlace();
    look(middleOf(player().m_iWorldPosX, player().m_iWorldPosY));
    schedule(&WorldBg::ask, kAskInterval);
}

void WorldBg::cleanNotify() { NotificationCentre::sharedNotificationCentre()->removeAllObservers(this); }

CoordinateBar* WorldBg::coordinateBar() const {
    Node* holder = parent() ? parent()->getChildByTag(kTagCoordHolder) : nullptr;
    return holder ? holder->childByTag<CoordinateBar>(kTagCoordinateBar) : nullptr;
}

// --- Where the view stands

void WorldBg::enter() {
    _home = homePlace();
    look(middleOf(player().m_iWorldPosX, player().m_iWorldPosY));
    if (CoordinateBar* bar = coordinateBar()) bar->RefreshPosition();
}

void WorldBg::showCell(int x, int y) {
    look(middleOf(x, y));
    if (CoordinateBar* bar = coordinateBar()) bar->showCell(x, y);
}

// The world ends, the sea does not.
void WorldBg::look(Point centre) {
    constexpr float kEdge = kPixels / 2, kFarEdge = kWorldCells * kPixels - kEdge;
    _islands->look({std::clamp(centre.x, kEdge, kFarEdge), std::clamp(centre.y, kEdge, kFarEdge)});
    _x->setText(std::to_string(cellAt(_islands->centre().x)));
    _y->setText(std::to_string(cellAt(_islands->centre().y)));
}

void WorldBg::RefreshChildrenState(int mode) {
    if (mode != 1 && mode != 2) return;
    if (mode == 2) enter();
    _islands->refresh();
    _asked = 0;
}

void WorldBg::setVisible(bool visible) {
    if (visible && !isVisible()) RefreshChildrenState(1);  // others may have moved meanwhile
    if (!visible && isVisible()) {
        unschedule(&WorldBg::offerToMove);
        closeHeldPopup();
    }
    GameBaseUILayer::setVisible(visible);
}

// A screen that a hasty finger has opened beneath an island's popup would take its taps.
void WorldBg::closeHeldPopup() {
    GameScene* game = gameScene();
    const Node* screen = game ? game->screenInFront() : nullptr;
    Node* popup = game ? game->root()->getChildByTag(kTagTargetPopup) : nullptr;
    if (popup && screen && screen->zOrder() <= popup->zOrder()) popup->removeFromParent();
}

// --- The players around it

// One question at a time, for the place where the view stands when the line is free.
void WorldBg::ask(float) {
    if (!isShown() || facade().m_bNetBusy) return;
    const Point centre = _islands->centre();
    const int place = cellAt(centre.x) * 1000 + cellAt(centre.y);
    if (place != _asked) {
        const int result = facade().inBackground(
            [&] { return facade().World70(static_cast<int>(centre.x), static_cast<int>(centre.y)); });
        if (result == kRequestSent) _asked = place;
    } else if (!_hasBookmarks) {
        _hasBookmarks = facade().inBackground([] { return facade().World73(); }) == kRequestSent;
    }
}

void WorldBg::askAgain(float) {
    _asked = 0;
    _hasBookmarks = false;
    schedule(&WorldBg::ask, kAskInterval);
}

void WorldBg::RefreshWorldInfo() { _islands->learn(player().m_C_PlayerWorldInfo.cells); }

void WorldBg::netReturnNotifyToWorldMap(const Payload& payload) {
    ServerReply reply(payload.dict());
    unlock();
    if (GameScene* game = gameScene()) game->showChanges(reply);
    if (isOneOf(reply.id, {"70", "7B"})) RefreshWorldInfo();
    if (reply.id == "71") showTarget(reply);
    if (reply.id == "72") showReport();
    if (reply.id == "73") showBookmarks(reply);
}

// A hasty finger may have opened another screen meanwhile.
void WorldBg::showBookmarks(const ServerReply& reply) {
    constexpr int kOpensList = 2;
    GameScene* game = gameScene();
    if (game && !game->screenInFront() && reply.asked.m_iTransArg2 == kOpensList) openScreen("CollectLayer");
}

// Over the map, or over the report that leads to it. A hasty finger may have opened another screen meanwhile:
// it would hold what lies over it.
void WorldBg::showTarget(const ServerReply& reply) {
    GameScene* game = gameScene();
    if (!game || (game->screenInFront() && reply.asked.m_iTransArg2 == 0)) return;
    game->root()->removeChildByTag(kTagTargetPopup);  // of the island that was tapped just before
    openPopup("WorldTargetInfo.ccbi", game->root(), {.z = 30, .tag = kTagTargetPopup});
}

// The newest one, over whatever has asked for it.
void WorldBg::showReport() {
    GameScene* game = gameScene();
    if (!game) return;
    openScreen("ScoutTitleLayer",
               {.page = static_cast<int>(player().m_arrScoutReport.size()), .over = game->screenInFront()});
}

// What was asked in vain is asked again, but not at once.
void WorldBg::netReturnErrorToWorldMap(const Payload& code) {
    unlock();
    HelperX::gameCCLog("世界地图收到网络错误返回:errorcode[%s]",
                       code.isText() ? code.text() : code.dict().get("_Net_RetCode"));
    unschedule(&WorldBg::ask);
    scheduleOnce(&WorldBg::askAgain, kAfterFailure);
}

// Fleets that sail or come home, a peace shield, allies: the islands tell of them. The view follows the player's
// own, also when he hears only later that it has moved.
void WorldBg::playerChanged(const ServerReply& reply) {
    if (homePlace() != _home)
        RefreshChildrenState(2);
    else if (reply.changed(Part::Fleets, Part::Boosts, Part::Alliance))
        RefreshChildrenState(1);
}

// Somebody has moved away, has peace now or has taken the free place: the islands here are not as they show.
void WorldBg::requestRefused(const ServerReply& reply) {
    if (isOneOf(reply.id, {"71", "72", "77"})) RefreshChildrenState(1);
}

// --- The finger

void WorldBg::registerWithTouchDispatcher() {
    setTouchRole({.priority = 0, .drags = true});
    GameBaseUILayer::registerWithTouchDispatcher();
}

bool WorldBg::onTouchBegan(Touch* touch) {
    unschedule(&WorldBg::offerToMove);  // another tap means something else
    if (_finger.alive()) return false;
    const CoordinateBar* bar = coordinateBar();
    const bool isOnBar =
        touch->location.y < kMenuHeight || (bar && bar->isShown() && bar->covers(touch->location));
    _moving = isOnBar;
    if (isOnBar) return false;
    _finger = touch;
    showPlace(true);
    return true;
}

void WorldBg::onTouchMoved(Touch* touch) {
    if (!_moving && touch->hasStrayed()) {
        _moving = true;
        unschedule(&WorldBg::AddTouchButton);
        unschedule(&WorldBg::offerToMove);
        showBars(false);
    }
    const Point before = _islands->centre();
    look(before - touch->delta());
    _sea->move(before - _islands->centre());
}

void WorldBg::onTouchEnded(Touch*) {
    _finger = nullptr;
    if (_moving)
        scheduleOnce(&WorldBg::AddTouchButton, 0.4f);
    else
        showPlace(false);
}

void WorldBg::AddTouchButton(float) {
    showPlace(false);
    if (!isVisible()) return;  // a screen has opened meanwhile
    showBars(true);
    if (CoordinateBar* bar = coordinateBar())
        bar->showCell(cellAt(_islands->centre().x), cellAt(_islands->centre().y));
}

void WorldBg::showPlace(bool shown) { showWhen(shown, {_placePlate, _xTitle, _x, _yTitle, _y}); }

void WorldBg::showBars(bool shown) {
    Node* scene = parent();
    if (!scene) return;
    Node* bars = scene->getChildByTag(kTagBarLayer);
    showWhen(shown, {scene->getChildByTag(kTagShortcutHolder), scene->getChildByTag(kTagCoordHolder),
                     bars ? bars->getChildByTag(kTagChatBar) : nullptr,
                     bars ? bars->getChildByTag(kTagMenuBar) : nullptr});
}

// What is nearer follows the device further.
void WorldBg::didAccelerate(double x, double y) {
    if (std::abs(x) >= 1 || std::abs(y) >= 1) return;
    const Point before = _tilt;
    _tilt = Point{static_cast<float>(x), static_cast<float>(y)} * 0.3f + before * 0.7f;
    const Point turn = _tilt - before;
    _sea->tilt(turn);
    _afloat->runAction(moveBy(0.1f, turn * 50));
    runAction(moveBy(0.1f, turn * -100));
}

// --- Taps

void WorldBg::open(const IslandsNode& tile) {
    if (_moving) return HelperX::gameCCLog("主层正在移动 岛屿不可点击");
    playClick();
    const GameWorldListOne& place = tile.place();
    if (place.kind != GameWorldListOne::kSea) {
        if (facade().World71(place.pixelX, place.pixelY, place.kind) == kRequestBusy)
            HelperX::gameCCLog("网络繁忙");
        return;
    }
    GameScene* game = gameScene();
    if (!game) return;
    constexpr float kMarkSeconds = 0.4f;
    _wanted = place.placeCode;
    _islands->removeChildByTag(kTagHighlight);
    highlight(_islands, tile.position() + Point{kPixels / 2, kPixels / 2}, {150, 150}, kMarkSeconds);
    scheduleOnce(&WorldBg::offerToMove, kMarkSeconds);
}

bool tellsOfFleetOut(Node* scene) {
    if (player().m_C_PlayerShipInfoPK.fleets().empty()) return false;
    showNotice(scene, gameText("ship is out side"));
    return true;
}

// With the item that moves an island, or with crystals; or some crystals first.
void WorldBg::offerToMove(float) {
    const PopupPlace place{.z = 90, .tag = 176};
    Node* scene = gameScene() ? gameScene()->root() : nullptr;
    // A hasty finger has opened a screen, or asked whether to drift away.
    if (!scene || gameScene()->screenInFront() || scene->getChildByTag(place.tag)) return;
    if (tellsOfFleetOut(scene)) return;
    const int x = _wanted / 1000, y = _wanted % 1000,
              crystals = player().playerResourcesInfo.getdiamondNumber();
    const QuestionArguments there{.m_iSelectArg = _wanted};
    if (player().playerPropInfo.getPropQuantity_By_PropID(itemId::kNavigatorsChart) > 0)
        askQuestion(scene, 771, gameText("move_island_tip1", gameText("sample_prop_name_1006"), x, y), place,
                    there);
    else if (crystals >= price::kMoveIsland)
        askQuestion(scene, 772, gameText("move_island_tip2", price::kMoveIsland, x, y), place, there);
    else
        askQuestion(scene, 773, gameText("move_island_alert", price::kMoveIsland - crystals), place, there);
}
