#include "game/UI/Campaign/PointsMap.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

#include "engine/scene/Director.h"
#include "engine/service/NotificationCentre.h"
#include "game/UI/Campaign/DovUIhelper.h"
#include "game/UI/Campaign/PointsFighter.h"
#include "game/UI/Campaign/PointsNode.h"
#include "game/UI/Campaign/PointsShipNode.h"
#include "game/UI/Shared/FightShow.h"
#include "game/UI/Shared/FleetHub.h"
#include "game/UI/Shared/Screen.h"
#include "game/core/Notifications.h"
#include "game/tables/Catalogue.h"

namespace {

constexpr struct {
    const char* name;
    float pace;  // of what the finger moves
} kMapLayers[] = {{"lyMap1", 0.1f}, {"lyMap2", 0.4f}, {"lyMap3", 0.7f}, {"lyMap4", 1}, {"lyMapPoint", 1}};

constexpr float kWindowWidth = 640, kLastPage = -1260;
constexpr float kScrollSpeed = 1200, kFlightSpeed = 1000;  // points per second
constexpr float kTurnSeconds = 0.2f, kHeadingRight = 90;
constexpr int kMapPriority = -3;  // before the nodes' buttons, which hear the same touch
constexpr int kTagIsland = 700, kTagPoint = 800, kTagFighter = 100'000;
constexpr int kRouteOrder = 2;  // over the chart, below the islands

float withinCircle(float degrees) { return degrees - 360 * std::floor(degrees / 360); }

// The further up the window, the further away.
float scaleAt(float height) {
    const int steps = static_cast<int>(std::ceil(std::abs(height) / 200));
    return std::clamp(1.1f - 0.1f * static_cast<float>(steps), 0.5f, 1.0f);
}

}  // namespace

bool PointsMap::init() {
    if (!GameBaseUILayer::init()) return false;
    setTouchEnabled(true);
    return true;
}

void PointsMap::bind(LayoutBinder& layout) {
    static_assert(std::size(kMapLayers) == kLayers);
    for (int i = 0; i < kLayers; ++i) layout.member(kMapLayers[i].name, _layers[i]);
    for (int i = 0; i < kIslands; ++i) layout.member(formatText("sprCP%d", i + 1), _islandMarks[i]);
    layout.member("fxStar", fxStar);
    layout.member("_seaFloor", _seaFloor);
    layout.member("_title", _title);
    layout.member("_starsWon", _starsWon);
}

void PointsMap::onNodeLoaded() {
    getNodeNowOpen();
    _islandRoute = SeaRoute::create();
    addChild(_islandRoute, kRouteOrder);
    _pointRoute = SeaRoute::create();
    _layers[Points]->addChild(_pointRoute);
    _fighter = loadLayout<PointsFighter>("PointsFighter.ccbi", this);
    if (_fighter) {
        _fighter->setRotation(kHeadingRight);
        _layers[Points]->addChild(_fighter, kTagFighter, kTagFighter);
    }
    AddNode();
    scrollTo(reachedPage(), true);
    showLevel(Level::Islands);
}

// --- The islands

void PointsMap::AddNode() {
    for (int island = 1; island <= kIslands; ++island) {
        Ref<PointsNode> node = loadLayout<PointsNode>("PointsNode.ccbi", this);
        if (!node) continue;
        RefreshNode(island);
        node->setPosition(getPointspoint(island));
        layerOf(island)->addChild(node, island + 2, kTagIsland + island);
        node->island = island;
        node->stars = _stars;
        node->isOpen = island <= _reached;
        node->hasArrow = island == _reached;
        node->createGrayBG();
        node->RefreshNode(island);
    }
    drawIslandRoute();
}

void PointsMap::RefreshNodeAll() {
    getNodeNowOpen();
    for (int island = 1; island <= kIslands; ++island) {
        PointsNode* node = islandNode(island);
        if (!node) continue;
        RefreshNode(island);
        node->stars = _stars;
        node->hasArrow = island == _reached;
        node->RefreshNodeNew(island, island <= _reached);
    }
    drawIslandRoute();
    showTitle();
}

void PointsMap::RefreshNode(int island) {
    _stars = starsOfIsland(island);
    HelperX::gameCCLog("%d号关卡拥有 %d 个星星", island, _stars);
}

int PointsMap::getNodeNowOpen() { return _reached = islandReached(); }

Point PointsMap::getPointspoint(int island) const {
    constexpr int kOtherNumbers = 11;
    return _islandMarks[(island >= 1 && island <= kIslands ? island : kOtherNumbers) - 1]->position();
}

PointsNode* PointsMap::islandNode(int island) const {
    return layerOf(island)->childByTag<PointsNode>(kTagIsland + island);
}

void PointsMap::drawIslandRoute() {
    std::vector<SeaRoute::Stop> stops;
    for (int island = 1; island <= kIslands; ++island)
        if (PointsNode* node = islandNode(island))
            stops.push_back({node, island < _reached    ? SeaRoute::Leg::Sailed
                                   : island == _reached ? SeaRoute::Leg::Ahead
                                                        : SeaRoute::Leg::Later});
    _islandRoute->setStops(std::move(stops));
}

void PointsMap::initM1Position() { scrollTo(reachedPage()); }

float PointsMap::reachedPage() const {
    if (_reached <= 4) return 0;
    return _reached >= 10 && _reached <= 13 ? kLastPage : -588;
}

// --- The check points of an island

void PointsMap::openIsland(int island) {
    _chosen = island;
    showLevel(Level::Points);
    showPoints(true);
    initM2Position();
}

void PointsMap::showPoints(bool reset) {
    if (_chosen == 0) return;
    if (reset && _fighter) {
        _fighter->stopAllActions();
        _fighter->setPosition(100, 100);
        _fighter->setScale(1);
        _fighter->setRotation(kHeadingRight);
    }
    if (!_hasPoints) addPoints();
    _seaFloor->setFrame(PointsNode::PointsPNG(_chosen));
    for (int point = 1; point <= kPointsOfIsland; ++point) {
        const int checkPoint = kPointsOfIsland * (_chosen - 1) + point;
        _statuses[point] = checkPointStatus(checkPoint, _statuses[point]);
        PointsShipNode* node = pointNode(point);
        if (!node) continue;
        node->setPosition(placeOfPoint(point));
        node->checkPoint = checkPoint;
        node->status = _statuses[point];
        node->isCurrent = node->status == 0;
        node->RefreshLayer();
    }
    drawPointRoute();
    showTitle();
}

// The same sixteen check points serve every island.
void PointsMap::addPoints() {
    _hasPoints = true;
    for (int point = 1; point <= kPointsOfIsland; ++point)
        if (Ref<PointsShipNode> node = loadLayout<PointsShipNode>("PointsShipNode.ccbi", _layers[Points]))
            _layers[Points]->addChild(node, point + 3, kTagPoint + point);
}

PointsShipNode* PointsMap::pointNode(int point) const {
    return _layers[Points]->childByTag<PointsShipNode>(kTagPoint + point);
}

// The table is made for the tall window; in the short one all move together, below the title.
Point PointsMap::placeOfPoint(int point) const {
    constexpr float kTall = 1136;
    const PositionTable& places = CheckPointPositionTable;
    const int row = kPointsOfIsland * (_chosen - 1) + point - 1;
    const float share = Director::sharedDirector()->windowSize().height / kTall;
    return {static_cast<float>(places.number(row, places.x)),
            static_cast<float>(places.number(row, places.y)) * std::min(share, 1.0f)};
}

void PointsMap::drawPointRoute() {
    std::vector<SeaRoute::Stop> stops;
    for (int point = 1; point <= kPointsOfIsland; ++point)
        if (PointsShipNode* node = pointNode(point))
            stops.push_back({node, node->status == kLocked ? SeaRoute::Leg::Later
                                   : node->status == 0     ? SeaRoute::Leg::Ahead
                                                           : SeaRoute::Leg::Sailed});
    _pointRoute->setStops(std::move(stops));
}

// 0 when all are won.
int PointsMap::openPoint() const {
    const auto open = std::find(_statuses.begin() + 1, _statuses.end(), 0);
    return open == _statuses.end() ? 0 : static_cast<int>(open - _statuses.begin());
}

void PointsMap::initM2Position() {
    const Point next = placeOfPoint(std::max(1, openPoint()));
    const float left = std::clamp(next.x - kWindowWidth / 2, 0.0f, -kLastPage);
    scrollTo(-left);
    if (_fighter) _fighter->setPosition(left + 100, _fighter->position().y);
}

void PointsMap::openFleets() {
    DovUIhelper* fighter = DovUIhelper::sharedDovUIhelper();
    if (openFleetHub(FleetHubMode::Campaign, fighter->chosenCheckPoint)) fighter->fighterMayMove = false;
}

// --- The fighter

void PointsMap::moveFighter(Point target, int) {
    if (!_fighter) return;
    _fighter->stopAllActions();
    _fighter->runCCBAnimationWithAniKey("moveAni", "");
    const float heading = withinCircle(_fighter->rotation());
    _fighter->setRotation(heading);

    // A fighter that was left behind comes from just outside the window.
    constexpr float kOutside = 150;
    const float left = -page();
    Point from = _fighter->position();
    if (from.x + kOutside < left)
        from.x = left - kOutside;
    else if (from.x - kOutside > left + kWindowWidth)
        from.x = left + kWindowWidth + kOutside;
    _fighter->setPosition(from);

    const Point to{target.x + left, target.y};
    const float newHeading = getAngle(from, to);
    HelperX::gameCCLog("Angle old: %f, new: %f", heading, newHeading);
    const float turn = withinCircle(newHeading - heading + 180) - 180;  // the shorter way
    const float seconds = distance(from, to) / kFlightSpeed;
    _fighter->runAction(sequence({rotateBy(kTurnSeconds, turn),
                                  together({scaleTo(seconds, scaleAt(target.y)), moveTo(seconds, to)}),
                                  call(this, &PointsMap::aniCallBack)}));
}

// Up is 0, right 90.
float PointsMap::getAngle(Point from, Point to) {
    return withinCircle(std::atan2(to.x - from.x, to.y - from.y) * 180 / std::numbers::pi_v<float>);
}

void PointsMap::aniCallBack(Node*) {
    _fighter->stopAllActions();
    _fighter->runCCBAnimationWithAniKey("fighterAni", "");
    const int checkPoint = DovUIhelper::sharedDovUIhelper()->chosenCheckPoint;
    HelperX::gameCCLog("fighter landed: %d", checkPoint);
    if (checkPoint == 0) return;
    playClick();
    openFleets();
}

// --- The scene around it

void PointsMap::showLevel(Level level) {
    _level = level;
    showWhen(level == Level::Islands, {_layers[EvenIslands], _layers[OddIslands], _islandRoute});
    showWhen(level == Level::Points, {_layers[Points]});
    showTitle();
}

void PointsMap::showTitle() {
    const bool isSea = _level == Level::Points;
    int stars = 0;
    for (int island = 1; island <= kIslands; ++island)
        if (!isSea || island == _chosen) stars += starsOfIsland(island);
    setText(_title, isSea ? formatText("sea_%d", _chosen) : "mainCheckPoint");
    _starsWon->setText(formatText("%d/%d", stars, isSea ? kStarsOfIsland : kIslands * kStarsOfIsland));
}

// The map is back from behind the fleets or a fight: the next check point is in sight, and so is the one
// before it.
void PointsMap::setVisible(bool visible) {
    const bool returns = visible && !isVisible();
    GameBaseUILayer::setVisible(visible);
    if (!returns) return;
    DovUIhelper::sharedDovUIhelper()->fighterMayMove = true;
    if (_level != Level::Points || openPoint() == 0) return;
    const float next = placeOfPoint(openPoint()).x + page();
    constexpr float kMargin = 60;
    if (next < kMargin || next > kWindowWidth - kMargin) initM2Position();
}

bool PointsMap::backToIslands() {
    if (_level == Level::Islands) return false;
    DovUIhelper::sharedDovUIhelper()->chosenCheckPoint = 0;  // a fighter under way lands for nothing
    showLevel(Level::Islands);
    initM1Position();
    return true;
}

void PointsMap::playerChanged(const ServerReply& reply) {
    if (!reply.changed(Part::CheckPoints)) return;
    const std::array before = _statuses;
    const int reached = _reached;
    RefreshNodeAll();
    showPoints(false);
    for (int point = 1; point <= kPointsOfIsland; ++point)
        if (const int stars = _statuses[point]; stars != before[point] && stars > 0 && stars != kLocked)
            _won = point;
    if (_reached > reached) _opened = _reached;
    if (_won > 0) schedule(&PointsMap::showNewStars, 0);
}

// The stars that a fight has won come once nothing of it stands before them.
void PointsMap::showNewStars(float) {
    GameScene* game = gameScene();
    if (!game || game->root()->getChildByTag(kTagFight)) return;
    unschedule(&PointsMap::showNewStars);
    if (PointsShipNode* node = pointNode(_won)) node->starsArrive();
    _won = 0;
    if (const int island = std::exchange(_opened, 0); island > 0)
        NotificationCentre::sharedNotificationCentre()->postNotification(
            notification::mainPrompt, gameText("seaOpened", gameText(formatText("sea_%d", island))));
}

void PointsMap::scrollTo(float page, bool atOnce) {
    const float seconds = atOnce ? 0 : std::abs(page - this->page()) / kScrollSpeed;
    for (int i = 0; i < kLayers; ++i) {
        const Point there{page * kMapLayers[i].pace, _layers[i]->position().y};
        _layers[i]->stopAllActions();
        if (atOnce)
            _layers[i]->setPosition(there);
        else
            _layers[i]->runAction(moveTo(seconds, there));
    }
}

void PointsMap::registerWithTouchDispatcher() {
    setTouchRole({.priority = kMapPriority, .drags = true});
    GameBaseUILayer::registerWithTouchDispatcher();
}

bool PointsMap::onTouchBegan(Touch*) {
    _isMoved = false;
    return true;
}

void PointsMap::onTouchMoved(Touch* touch) {
    if (!_isMoved && !touch->hasStrayed()) return;
    _isMoved = true;
    fxStar->stop();
    const float way = touch->delta().x;
    if (const float next = _layers[OddIslands]->position().x + way; next < kLastPage || next > 0) return;
    for (int i = 0; i < kLayers; ++i) {
        _layers[i]->stopAllActions();
        _layers[i]->setPosition(_layers[i]->position() + Point{way * kMapLayers[i].pace, 0});
    }
}

void PointsMap::onTouchEnded(Touch* touch) {
    playClick();
    fxStar->start();
    DovUIhelper* fighter = DovUIhelper::sharedDovUIhelper();
    if (_level != Level::Points || _isMoved) return;
    fighter->chosenCheckPoint = 0;  // unless a check point's button, which hears of this tap next, sets it
    if (fighter->fighterMayMove) moveFighter(touch->location);
}
