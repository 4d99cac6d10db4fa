#include "game/UI/Fleet/AEFFightingLayer.h"

#include <utility>

#include "game/UI/Fleet/SetFleetLayer.h"
#include "game/UI/Shared/FightShow.h"
#include "game/UI/Shared/Screen.h"
#include "game/core/OneOf.h"
#include "game/rules/Refusals.h"

namespace {

// The reply that tells that the fleet has gone.
const char* sentBy(FleetHubMode mode) {
    switch (mode) {
        case FleetHubMode::Attack:
            return "81";
        case FleetHubMode::Campaign:
            return "D2";
        case FleetHubMode::Elite:
            return "EF";
        case FleetHubMode::Defence:
            break;
    }
    return "";
}

}  // namespace

void AEFFightingLayer::bind(LayoutBinder& layout) {
    _tabs.bind(layout,
               {{"_Box4Button1", "fleetCard"}, {"_Box4Button2", "dispatchCard"}, {"_Box4Button3", "repair"}});
    layout.member("FleetNews1", _missionsNews);
    layout.member("FleetNews2", _repairNews);
    layout.handler("Box4Button1", &AEFFightingLayer::Box4Button1);
    layout.handler("Box4Button2", &AEFFightingLayer::Box4Button2);
    layout.handler("Box4Button3", &AEFFightingLayer::Box4Button3);
    layout.handler("CloseButton", &AEFFightingLayer::CloseButton);
}

void AEFFightingLayer::onNodeLoaded() {
    _tabs.choose(currentTab);
    RefreshNew();
}

void AEFFightingLayer::open(FleetHubMode mode, int stage, int page, int items) {
    hubMode = mode;
    stageIndex = stage - 1;
    _fought = fought();
    currentTab = page;
    if (mode == FleetHubMode::Elite) return RefreshAllianceAEFighting(items & 1, items & 2, stage);
    facade().m_bDefenceFleetEdited = false;
    RefreshAEFighting();
    if (mode == FleetHubMode::Defence) facade().ShipPK80();  // fleets may have come home meanwhile
}

void AEFFightingLayer::RefreshAllianceAEFighting(bool flagA, bool flagB, int stage) {
    _eliteFlagA = flagA;
    _eliteFlagB = flagB;
    _eliteStage = stage;
    RefreshAEFighting();
}

void AEFFightingLayer::RefreshAEFighting() {
    _tabs.choose(currentTab);
    if (!getChildByTag(kTagSetUp)) SetFleet();
    showPage(SetUp, kTagSetUp, "SetFleetLayer.ccbi");
    showPage(Missions, kTagMissions, "DispatchCardLayer.ccbi");
    showPage(Repair, kTagRepair, "RepairFleetLayer.ccbi");
}

void AEFFightingLayer::SetFleet() {
    Ref<SetFleetLayer> setUp = loadLayout<SetFleetLayer>("SetFleetLayer.ccbi", this);
    if (!setUp) return;
    addChild(setUp, 11, kTagSetUp);
    setUp->hubMode = hubMode;
    setUp->stageIndex = stageIndex;
    if (hubMode == FleetHubMode::Elite)
        setUp->RefreshAllianceFleet(_eliteFlagA, _eliteFlagB, _eliteStage);
    else
        setUp->RefreshSetFleet();
}

void AEFFightingLayer::showPage(int page, int tag, std::string_view layout) {
    if (page == currentTab && !getChildByTag(tag))
        if (Ref<Node> made = loadLayout(layout, this)) addChild(made, 11, tag);
    showWhen(page == currentTab, {getChildByTag(tag)});
}

void AEFFightingLayer::choose(int page) {
    tapped(formatText("Box4Button%d", page));
    currentTab = page;
    RefreshAEFighting();
}

void AEFFightingLayer::RefreshNew() {
    showWhen(player().m_bFleetOut, {_missionsNews});
    showWhen(player().m_bRepairNeeded, {_repairNews});
}

void AEFFightingLayer::playerChanged(const ServerReply&) {
    RefreshNew();
    const int before = std::exchange(_fought, fought());
    if (_fought > before) leave();  // this may be all that is heard of a fight
}

int AEFFightingLayer::fought() const {
    if (hubMode == FleetHubMode::Elite) return player().m_C_PlayerUnionInfo.get_m_iChallengingTimes();
    return hubMode == FleetHubMode::Campaign ? player().playerCheckPoints.getCheckPointStatus(stageIndex + 1)
                                             : 0;
}

void AEFFightingLayer::replyArrived(const ServerReply& reply) {
    if (reply.id == sentBy(hubMode)) leave();
}

// An elite stage has fallen to somebody else meanwhile, or the day's fights or the items are used up; or nobody
// is there to attack. Of a fight whose report was lost nothing more is heard than that it took place.
void AEFFightingLayer::requestRefused(const ServerReply& reply) {
    const bool isOver =
        (reply.id == "EF" &&
         isOneOf(reply.code, {refusal::kFightsOver, refusal::kStageBeaten, refusal::kNoItem})) ||
        (reply.id == "81" && isOneOf(reply.code, {refusal::kMovedAway, refusal::kAlly, refusal::kAtPeace}));
    if (isOver || (reply.id == sentBy(hubMode) && reply.code == lostOrder::done)) leave();
}

void AEFFightingLayer::CloseButton(Node*, int) {
    tapped("CloseButton");
    saveAndLeave(0);
}

void AEFFightingLayer::saveAndLeave(float) {
    constexpr float kBusyLine = 0.2f;
    bool& isEdited = facade().m_bDefenceFleetEdited;
    if (hubMode == FleetHubMode::Defence && isEdited) {
        if (facade().ShipPK84(GamePlayerFleet::sharedGamePlayerFleet()) == kRequestBusy)
            return scheduleOnce(&AEFFightingLayer::saveAndLeave, kBusyLine);
        isEdited = false;
    }
    leave();
}

void AEFFightingLayer::leave(float) {
    if (isFightComing()) return scheduleOnce(&AEFFightingLayer::leave, 0);
    if (GameScene* game = gameScene()) game->leaveScreen(this);
}
