#include "game/UI/Fleet/SetFleetLayer.h"

#include "engine/input/TouchDispatcher.h"
#include "engine/service/NotificationCentre.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/UIhelper.h"
#include "game/GameplayerOne/GameBattleship.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/ShipPicker.h"
#include "game/core/GameQenHelper.h"
#include "game/core/Notifications.h"
#include "game/rules/Defence.h"
#include "game/rules/Holds.h"
#include "game/tables/Catalogue.h"

namespace {

constexpr int kNoticeNoFleet = 1;

GamePlayerFleet& fleet() { return *GamePlayerFleet::sharedGamePlayerFleet(); }

void copyPlace(int slot, const GamePlayerFleet& from, GamePlayerFleet& to) {
    to.setDiverErurQuantity(slot, from.getDiverErurIndex(slot), from.getDiverErurQuantity(slot));
    to.setFleetDeadShipQuantity(slot, from.getDefendShipQuantity(slot));
}

}  // namespace

void SetFleetLayer::bind(LayoutBinder& layout) {
    _places.bind(layout);
    layout.member("voyage", _voyage);
    layout.member("points_point", _caption);
    layout.member("costTime2", _time);
    layout.member("fleetload", _load);
    layout.member("lbl_x_position", _x);
    layout.member("lbl_y_position", _y);
    layout.member("lblautoMaxPower", _strongestCaption);
    layout.member("lblattackGo", _attackCaption);
    layout.member("return_information_button", _return);
    layout.member("return_picture", _returnPicture);
    layout.member("autoMaxPower_button", _strongest);
    layout.member("attack_button", _attack);
    layout.handler("ShipNo1Button", &SetFleetLayer::ShipNo1Button);
    layout.handler("ShipNo2Button", &SetFleetLayer::ShipNo2Button);
    layout.handler("ShipNo3Button", &SetFleetLayer::ShipNo3Button);
    layout.handler("ShipNo4Button", &SetFleetLayer::ShipNo4Button);
    layout.handler("ShipNo5Button", &SetFleetLayer::ShipNo5Button);
    layout.handler("ShipNo6Button", &SetFleetLayer::ShipNo6Button);
    layout.handler("ReturnInformationButton", &SetFleetLayer::ReturnInformationButton);
    layout.handler("AutoMaxPowerButton", &SetFleetLayer::AutoMaxPowerButton);
    layout.handler("AttackButton", &SetFleetLayer::AttackButton);
}

void SetFleetLayer::RefreshSetFleet() {
    RefreshShipInfo();
    const bool isVoyage = hubMode == FleetHubMode::Attack, isDefence = hubMode == FleetHubMode::Defence;
    showWhen(isVoyage, {_voyage});
    showWhen(!isVoyage, {_caption});
    if (isVoyage) showVoyage();
    if (hubMode == FleetHubMode::Campaign) setText(_caption, StageLib.text(stageIndex, StageLib.nameKey));
    if (hubMode == FleetHubMode::Elite) setText(_caption, BossLib.text(_eliteStage - 1, BossLib.nameKey));
    if (!isDefence) return;
    _strongest->setPosition(_attack->position());
    _strongestCaption->setPosition(_attackCaption->position());
    showWhen(false, {_attack, _attackCaption});
}

void SetFleetLayer::RefreshAllianceFleet(bool flagA, bool flagB, int stage) {
    _eliteFlagA = flagA;
    _eliteFlagB = flagB;
    _eliteStage = stage;
    RefreshSetFleet();
}

// The defence may change meanwhile: ships come home or are repaired. What the player has chosen himself
// stays, but for ships that he has lost.
void SetFleetLayer::playerChanged(const ServerReply& reply) {
    if (hubMode == FleetHubMode::Attack && reply.changed(Part::Boosts, Part::Technologies)) showTime();
    if (!reply.changed(Part::Ships, Part::Fleets, Part::Commander)) return;
    if (hubMode == FleetHubMode::Defence) ReadFromDefendFleet();
    const int before = fleet().isShipAliveQuantity();
    RefreshShipInfoAll();
    // Not those that set sail just now.
    const bool isRaided = reply.id == "22" && fleet().isShipAliveQuantity() < before;
    if (isRaided && hubMode != FleetHubMode::Defence)
        NotificationCentre::sharedNotificationCentre()->postNotification(notification::mainPromptNow,
                                                                         gameText("netretcode_38"));
}

void SetFleetLayer::ReadFromDefendFleet() {
    const GamePlayerFleet defence = presentDefence(player());
    for (int slot = 1; slot <= GamePlayerFleet::kSlots; ++slot)
        if (!_isChosen[slot - 1]) copyPlace(slot, defence, fleet());
}

void SetFleetLayer::WriteToDefendFleet() {
    for (int slot = 1; slot <= GamePlayerFleet::kSlots; ++slot)
        copyPlace(slot, fleet(), player().playerShipInfo.m_C_DefendFleet);
}

// --- The places

void SetFleetLayer::RefreshShipInfo() {
    fleet().cleanSharedFleetInfo();
    _isChosen = {};
    if (hubMode == FleetHubMode::Defence) ReadFromDefendFleet();
    RefreshShipInfoAll();
}

void SetFleetLayer::RefreshShipInfoAll() {
    leaveOutLostShips(player(), fleet());
    _places.show(fleet());
    RefreShfleetload();
    if (hubMode != FleetHubMode::Defence) return;
    const bool isAway = !facade().m_bDefenceFleetEdited && fleet().isShipAliveQuantity() == 0 &&
                        wholeDefence(player()).isShipAliveQuantity() > 0;
    setText(_caption, isAway ? "defenceIsAway" : "showDefenceFleetText");
}

void SetFleetLayer::RefreShfleetload() {
    setText(_load, "limitLoad", GameQenHelper::getUINumber(capacityOfShips(fleet())));
}

void SetFleetLayer::shipsChanged() {
    if (hubMode == FleetHubMode::Defence) facade().m_bDefenceFleetEdited = true;
    RefreshShipInfoAll();
}

void SetFleetLayer::tapSlot(int number) {
    tapped(formatText("ShipNo%dButton", number));
    auto choose = [this, number] {
        _isChosen[number - 1] = true;
        shipsChanged();
    };
    if (fleet().getDiverErurIndex(number) == 0) return pickShips(this, number, choose);
    fleet().setDiverErurQuantity(number, 0, 0);
    choose();
    TouchDispatcher::sharedTouchDispatcher()->passOverSecondTap();  // which would choose other ships
}

void SetFleetLayer::AutoMaxPowerButton(Node*, int) {
    tapped("AutoMaxPowerButton");
    fillWithStrongest(fleet());
    _isChosen.fill(true);
    HelperX::gameCCLog("最大战力数据 %s", fleet().getDefendInfo(1));
    shipsChanged();
    if (hubMode == FleetHubMode::Defence) WriteToDefendFleet();
    if (fleet().isShipAliveQuantity() == 0) askForShips();
}

// Either none has been chosen, or there is none to choose.
void SetFleetLayer::askForShips() {
    GamePlayerFleet strongest;
    fillWithStrongest(strongest);
    const bool areFree = strongest.isShipAliveQuantity() > 0;
    showNotice(this, gameText(areFree ? "needFleet" : "noShipLeft"), kNoticeNoFleet, 999);
}

// --- The voyage

void SetFleetLayer::showVoyage() {
    showTime();
    _x->setText(std::to_string(fleet().iEndPOS_X));
    _y->setText(std::to_string(fleet().iEndPOS_Y));
    const bool isWild = fleet().get_m_iPKType() != ToPlayer;  // nobody stays on another player's island
    _return->setEnabled(isWild);
    _staysThere = isWild && player().m_C_PlayerConfigInfo.get_m_iAutoStayHere_For_Open_Mining() == 1;
    showReturn();
}

// A boost may end, or a technology rise, while the player chooses his ships.
void SetFleetLayer::showTime() {
    const GamePlayerInfo& commander = player();
    const GamePlayerTechnologyInfo& technologies = commander.playerTechnologyInfo;
    fleet().Calculation_sailing_time(commander.m_iWorldPosX, commander.m_iWorldPosY, fleet().iEndPOS_X,
                                     fleet().iEndPOS_Y,
                                     technologies.getTechnologyLevelByTechNO(technologies.kSailing),
                                     commander.secondsLeft(GamePlayerBufferInfo::Speed) > 0);
    setText(_time, "costTime2", UIhelper::sharedUIhelper()->getUitime(fleet().m_iSailingTime));
}

void SetFleetLayer::showReturn() {
    fleet().set_AutoReturnFlag(_staysThere);
    setCaption(_return, gameText(_staysThere ? "fleetStaysThere" : "fleetComesHome"));
    _returnPicture->setFrame(_staysThere ? "fleet_scene_9.png" : "fleet_scene_3.png");
}

void SetFleetLayer::ReturnInformationButton(Node*, int) {
    tapped("ReturnInformationButton");
    _staysThere = !_staysThere;
    showReturn();
    NotificationCentre::sharedNotificationCentre()->postNotification(
        notification::mainPromptNow,
        gameText(_staysThere ? "promptFleetStateAttack" : "promptFleetStateBack"));
}

// --- Off it goes

void SetFleetLayer::AttackButton(Node*, int) {
    tapped("AttackButton");
    if (fleet().isShipAliveQuantity() == 0) return askForShips();
    auto tell = [this](int result, std::initializer_list<ResultText> texts) {
        showResult(this, result, texts, kNoticePlain, 999);
    };
    if (hubMode == FleetHubMode::Attack) {
        const int result = facade().ShipPK81(&fleet());
        if (result == 3) return askForEnergy();
        return tell(result, {{2, "fight deque is full"}, {4, "netretcode_17"}, {5, "needFleet"}});
    }
    fleet().set_m_iPKType(ToPlayer);
    if (hubMode == FleetHubMode::Campaign) {
        const int result = facade().CheckPointFight(&fleet(), stageIndex + 1);
        if (result == 4) return askForEnergy();
        return tell(result, {{2, "现在关卡参数异常"}, {3, "现在关卡参数异常"}, {5, "needFleet"}});
    }
    if (hubMode == FleetHubMode::Elite)
        tell(facade().UnionEF(_eliteStage, _eliteFlagA, _eliteFlagB, &fleet()), {{4, "挑战次数不足"}});
}

void SetFleetLayer::askForEnergy() { offerEnergy(parent(), {.z = 11, .tag = 7000}, gameText("energy is 0")); }
