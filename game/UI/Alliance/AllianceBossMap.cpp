#include "game/UI/Alliance/AllianceBossMap.h"

#include <algorithm>
#include <numeric>

#include "engine/scene/Director.h"
#include "engine/service/NotificationCentre.h"
#include "game/UI/Alliance/AllianceBossLayer.h"
#include "game/UI/Alliance/AlliancePage.h"
#include "game/UI/Shared/BusyLine.h"
#include "game/UI/Shared/Screen.h"
#include "game/core/Notifications.h"
#include "game/core/OneOf.h"
#include "game/core/RecordCutter.h"
#include "game/rules/Alliance.h"
#include "game/tables/Catalogue.h"
#include "game/tables/ItemIds.h"

using alliance::kStages;

namespace {

constexpr Size kSea{1460, 1136};
constexpr int kTagStage = 1000;
constexpr float kBetweenNews = 10;

int shipsOf(int stage) {
    int ships = 0;
    for (int stack = 0; stack < 6; ++stack)
        ships += BossLib.number(stage - 1, BossLib.count + stack * BossLib.slotColumns);
    return ships;
}

}  // namespace

AllianceStageStatus::AllianceStageStatus(std::string_view text) {
    RecordCutter cut(text);
    isBeaten = cut.view(1) == "1";
    for (int& stack : ships) stack = cut.digits(3);
}

int AllianceStageStatus::left() const { return std::accumulate(ships.begin(), ships.end(), 0); }

// --- The sea

void AllianceBossMap::bind(LayoutBinder& layout) {
    layout.member("fights", _fights);
    layout.handler("CloseButton", &AllianceBossMap::CloseButton);
}

void AllianceBossMap::onNodeLoaded() {
    _sea = Layer::create();
    _sea->setSize(kSea);
    _view = ScrollView::create(Director::sharedDirector()->windowSize(), _sea);
    _view->setDirection(ScrollView::Direction::Both);
    addChild(_view, -1, 8222);
    CreateMap();
    showFightsToday();
}

void AllianceBossMap::CreateMap() {
    // The campaign's sea and, beyond its moon, the same once more as in a mirror.
    for (bool isMirrored : {false, true})
        if (Ref<Sprite> water = Sprite::create("campaign_sea.png")) {
            water->setAnchor(0, 0);
            water->setScale(2);
            water->setFlippedX(isMirrored);
            if (isMirrored) water->setPosition(2 * water->size().width, 0);
            _sea->addChild(water, 0);
        }
    _route = SeaRoute::create();
    _sea->addChild(_route, 1);
    for (int stage = 1; stage <= kStages; ++stage) {
        Ref<AllianceShipNode> node = loadLayout<AllianceShipNode>("AllianceShipNode.ccbi", this);
        if (!node) return;
        node->setPosition(getshipPosition(stage));
        node->setVisible(false);  // until the server has told how it stands
        _sea->addChild(node, 2, kTagStage + stage);
    }
}

std::string AllianceBossMap::shipPNG(int stage) {
    return std::string(BossLib.text(stage - 1, BossLib.picture));
}

Point AllianceBossMap::getshipPosition(int stage) {
    return Point{BossLib.number(stage - 1, BossLib.x) + 150.0f,
                 BossLib.number(stage - 1, BossLib.y) + 100.0f};
}

// --- What the server says

void AllianceBossMap::onEnter() {
    GameBaseUINode::onEnter();
    ask(0);
    scheduleOnce(&AllianceBossMap::lookForNews, kBetweenNews);
}

void AllianceBossMap::setVisible(bool visible) {
    const bool comesBack = visible && !isVisible() && _hasShown;
    GameBaseUINode::setVisible(visible);
    if (comesBack) lookForNews(0);
}

void AllianceBossMap::ask(float) { askOnceFree<&AllianceBossMap::ask>(*this, facade().UnionEC()); }

void AllianceBossMap::lookForNews(float) {
    const int result = isShown() ? facade().inBackground([] { return facade().UnionEC(); }) : 0;
    if (!askOnceFree<&AllianceBossMap::lookForNews>(*this, result))
        scheduleOnce(&AllianceBossMap::lookForNews, kBetweenNews);
}

void AllianceBossMap::playerChanged(const ServerReply& reply) {
    if (reply.changed(Part::Alliance)) showFightsToday();
    if (reply.changed(Part::Day)) lookForNews(0);  // all stages begin anew
}

void AllianceBossMap::replyArrived(const ServerReply& reply) {
    if (isOneOf(reply.id, {"EC", "ED", "EF"})) RefreshInfo(reply.text);
    if (reply.id != "ED") return;
    const int medals = BossLib.number(std::clamp(reply.asked.m_iTransArg1, 1, kStages) - 1, BossLib.boxItems);
    const std::string prize = formatText("%s*%d", gameText("sample_prop_name_2021"), medals);
    NotificationCentre::sharedNotificationCentre()->postNotification(
        notification::mainPromptNow, gameText("alliance_challenge_get_award", prize));
}

// Somebody has been faster: the stages have come anew.
void AllianceBossMap::requestRefused(const ServerReply& reply) {
    if (isOneOf(reply.id, {"ED", "EF"})) RefreshInfo(reply.text);
    if (reply.id == "EC" && isLost(reply)) scheduleOnce(&AllianceBossMap::lookForNews, kAfterLoss);
}

void AllianceBossMap::RefreshInfo(std::string_view status) {
    if (status.size() < kStages * AllianceStageStatus::kWidth) return;
    std::vector<SeaRoute::Stop> stops;
    int next = 0;  // the first stage that stands
    for (int stage = 1; stage <= kStages; ++stage) {
        auto* node = _sea->childByTag<AllianceShipNode>(kTagStage + stage);
        if (!node) return;
        node->RefreshLayer(AllianceStageStatus(status.substr((stage - 1) * AllianceStageStatus::kWidth,
                                                             AllianceStageStatus::kWidth)),
                           stage);
        node->setVisible(true);
        const bool stands = node->state() == AllianceShipNode::Stands;
        stops.push_back({node, !stands ? SeaRoute::Leg::Sailed
                               : next  ? SeaRoute::Leg::Later
                                       : SeaRoute::Leg::Ahead});
        if (stands && !next) next = stage;
    }
    _route->setStops(std::move(stops));
    if (!std::exchange(_hasShown, true)) lookAt(next ? next : kStages);
}

void AllianceBossMap::lookAt(int stage) {
    const Size window = _view->viewSize();
    const Point place = getshipPosition(stage);
    _view->setContentOffset({std::clamp(window.width / 2 - place.x, window.width - kSea.width, 0.0f),
                             std::clamp(window.height / 2 - place.y, window.height - kSea.height, 0.0f)});
}

void AllianceBossMap::showFightsToday() {
    setText(_fights, "alliance_challenge_fight_num", player().m_C_PlayerUnionInfo.get_m_iChallengingTimes(),
            alliance::kFightsADay);
}

void AllianceBossMap::CloseButton(Node*, int) {
    tapped("CloseButton");
    leaveScreen(this);
}

// --- A stage

void AllianceShipNode::bind(LayoutBinder& layout) {
    layout.member("button", _button);
    layout.member("pointsLogo", _picture);
    layout.member("glow", _glow);
    layout.member("start_value_bg", _bar);
    layout.member("enemies", _left);
    layout.member("start_value", _number);
    layout.member("stage_name", _name);
    layout.member("name_plate", _plate);
    layout.handler("ShipButton", &AllianceShipNode::ShipButton);
}

void AllianceShipNode::RefreshLayer(const AllianceStageStatus& status, int stage) {
    constexpr Size kShip{196, 120}, kBox{150, 126};
    _status = status;
    _stage = stage;
    _state = !status.isBeaten                                             ? Stands
             : player().m_C_PlayerUnionInfo.get_EliteGiftFlag(stage) == 0 ? Shut
                                                                          : Opened;
    _picture->setFrame(_state == Stands ? AllianceBossMap::shipPNG(stage)
                       : _state == Shut ? "item_award_box_close.png"
                                        : "item_award_box_open.png");
    const Size room = _state == Stands ? kShip : kBox, drawn = _picture->size();
    if (drawn.width > 0) _picture->setScale(std::min(room.width / drawn.width, room.height / drawn.height));
    showWhen(_state == Stands, {_bar, _glow});
    _left->setScaleX(
        std::clamp(static_cast<float>(status.left()) / static_cast<float>(shipsOf(stage)), 0.0f, 1.0f));
    _number->setText(std::to_string(stage));
    setText(_name, BossLib.text(stage - 1, BossLib.nameKey));
    _plate->setSize({std::max(160.0f, _name->size().width + 20), _plate->size().height});
}

void AllianceShipNode::ShipButton(Node*, int) {
    tapped("ShipButton");
    Node* map = ancestor(3);
    GameScene* game = gameScene();
    if (!map || !game) return;
    if (_state == Stands) {
        if (auto* screen = openScreen<AllianceBossLayer>("AllianceBossLayer", {.over = map}))
            screen->AddInfo(_status, _stage);
        return;
    }
    if (_state == Opened) return HelperX::gameCCLog("the box of stage %d is open", _stage);
    const int needed = alliance::pointsForBox(_stage);
    if (player().m_C_PlayerUnionInfo.m_iDonatePoints >= needed)
        facade().UnionED(_stage);
    else
        showNotice(game->root(), gameText("alliance_need_more_donate", needed), 1);
}
