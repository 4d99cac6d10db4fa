#include "game/UI/Alliance/AllianceBossLayer.h"

#include <algorithm>

#include "engine/scene/Director.h"
#include "game/UI/Shared/FleetHub.h"
#include "game/UI/Shared/Screen.h"
#include "game/core/GameQenHelper.h"
#include "game/core/OneOf.h"
#include "game/rules/Alliance.h"
#include "game/rules/Refusals.h"
#include "game/tables/Catalogue.h"
#include "game/tables/Levels.h"

void AllianceBossLayer::bind(LayoutBinder& layout) {
    layout.member("boss_times", _fights);
    layout.member("attack_button", _attack);
    layout.handler("AccackButton", &AllianceBossLayer::AccackButton);
    layout.handler("CloseButton", &AllianceBossLayer::CloseButton);
}

void AllianceBossLayer::onNodeLoaded() {
    constexpr float kBelow = 130, kAbove = 88;
    const float height = Director::sharedDirector()->windowSize().height - kBelow - kAbove;
    _information = loadLayout<AllianceBossInformation>("AllianceBossInformation.ccbi", this);
    if (!_information) return;
    _view = ScrollView::create({640, height}, _information);
    _view->setPosition(0, kBelow);
    _view->setContentOffset({0, height - _information->size().height});
    addChild(_view, 2, 9102);
}

void AllianceBossLayer::AddInfo(const AllianceStageStatus& status, int stage) {
    _stage = stage;
    addScreenFrame(this, gameText(BossLib.text(stage - 1, BossLib.nameKey)));
    if (_information) _information->RefreshBossInformation(status, stage);
    showFightsToday();
}

void AllianceBossLayer::showFightsToday() {
    _fought = player().m_C_PlayerUnionInfo.get_m_iChallengingTimes();
    const bool mayFight = _fought < alliance::kFightsADay;
    _fights->setText(mayFight ? gameText("alliance_challenge_fight_num", _fought, alliance::kFightsADay)
                              : gameText("no_arena_battle_count"));
    _attack->setEnabled(mayFight);
}

void AllianceBossLayer::AccackButton(Node*, int) {
    tapped("AccackButton");
    openFleetHub(FleetHubMode::Elite, _stage, FleetHub::SetUp,
                 _information ? _information->pickedItems() : 0);
}

void AllianceBossLayer::CloseButton(Node*, int) {
    tapped("CloseButton");
    closeScreen(this);
}

// --- What the server says

void AllianceBossLayer::playerChanged(const ServerReply& reply) {
    if (reply.changed(Part::Items) && _information) _information->RefreshPropsValue();
    if (!reply.changed(Part::Alliance)) return;
    const int before = _fought;
    showFightsToday();
    if (_fought > before) leaveScreen(this);  // this may be all that is heard of a fight
}

// Midnight may have begun the count anew.
void AllianceBossLayer::replyArrived(const ServerReply& reply) {
    if (reply.id == "EF") leaveScreen(this);
}

// The stage has fallen to somebody else meanwhile, or this player's fights or items are used up.
void AllianceBossLayer::requestRefused(const ServerReply& reply) {
    if (reply.id == "EF" &&
        isOneOf(reply.code, {refusal::kFightsOver, refusal::kStageBeaten, refusal::kNoItem, lostOrder::done}))
        leaveScreen(this);
}

// --- The stage

void AllianceBossInformation::bind(LayoutBinder& layout) {
    layout.member("lbl_kill_credit_info1", _experience);
    layout.member("lbl_kill_credit_info2", _box);
}

void AllianceBossInformation::RefreshBossInformation(const AllianceStageStatus& status, int stage) {
    const int row = stage - 1;
    for (int position : {1, 2})
        if (EliteItem* each = item(position)) each->RefreshAlliancePropsInfo(position);
    setText(_experience, "alliance_challenge_exp", BossLib.number(row, BossLib.experience));
    setText(_box, "alliance_challenge_box", BossLib.number(row, BossLib.boxItems));
    for (int stack = 0; stack < 6; ++stack) {
        auto* piece = childByTag<BossInfoPiece>(kTagStack + stack);
        if (!piece) continue;
        const int column = stack * BossLib.slotColumns;
        const int ship = GameQenHelper::getShipIndexByID(BossLib.number(row, BossLib.ship + column));
        piece->RefreshBossInfoPiece(ShipLib.text(ship, ShipLib.icon), ShipLib.text(ship, ShipLib.nameKey),
                                    status.ships[stack], BossLib.number(row, BossLib.count + column),
                                    BossLib.number(row, BossLib.life + column),
                                    BossLib.number(row, BossLib.attack + column));
    }
}

void AllianceBossInformation::RefreshPropsValue() {
    for (int position : {1, 2})
        if (EliteItem* each = item(position)) each->RefreshAlliancepropsValue(position);
}

int AllianceBossInformation::pickedItems() const {
    int items = 0;
    for (int position : {1, 2})
        if (const EliteItem* each = item(position); each && each->isPicked()) items += position;
    return items;
}

void BossInfoPiece::bind(LayoutBinder& layout) {
    layout.member("shipNo1_Icon", _icon);
    layout.member("shipNo1_Info", _name);
    layout.member("lbl_shipNo1_quantity", _quantity);
    layout.member("lbl_shipNo1_life", _life);
    layout.member("lbl_shipNo1_power", _power);
    layout.member("ships_left", _bar);
}

void BossInfoPiece::RefreshBossInfoPiece(std::string_view icon, std::string_view nameKey, int left, int all,
                                         int life, int power) {
    constexpr Color kSunk{96, 130, 156};
    _icon->setFrame(icon);
    _icon->setColor(left > 0 ? Color{} : kSunk);
    setText(_name, nameKey);
    setText(_quantity, "scheduleChapter", left, all);
    _bar->setScaleX(std::clamp(static_cast<float>(left) / static_cast<float>(std::max(1, all)), 0.0f, 1.0f));
    _life->setText(std::to_string(life));
    _power->setText(std::to_string(power));
}
