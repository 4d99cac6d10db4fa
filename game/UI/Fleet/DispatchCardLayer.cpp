#include "game/UI/Fleet/DispatchCardLayer.h"

#include <algorithm>

#include "engine/scene/Director.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/UIhelper.h"
#include "game/GamePlatFun/GameProgressBar/GameProgressBar.h"
#include "game/UI/Shared/Screen.h"
#include "game/core/GameQenHelper.h"
#include "game/net/GameSysMsgInfo.h"
#include "game/rules/Holds.h"
#include "game/rules/Prices.h"
#include "game/rules/Voyages.h"
#include "game/tables/Catalogue.h"

namespace {

constexpr float kBelow = 55, kAbove = 260, kRow = 105;
constexpr int kTagFleets = 4001, kTagRows = 4100;
constexpr int kNoticeFleets = 839;

// How a fleet's card tells what it does, by its mission from 1.
struct MissionLook {
    const char* picture;
    const char* bar;  // the format of its countdown, or of its cargo
    const char* state;
    bool namesLevel;
};
constexpr MissionLook kMissions[] = {
    {"fleet_scene_6.png", "attckarrivade", "state1", false},
    {"fleet_scene_6.png", "attckarrivade", "state1", true},
    {"fleet_scene_9.png", "stayForResource", "state2", true},
    {"fleet_scene_3.png", "returnarrivade", "state3", false},
    {"fleet_scene_3.png", "returnarrivade", "state3", true},
    {"fleet_scene_3.png", "returnarrivade", "state3", false},
};

const GamePlayerFleet* fleetAt(int position) {
    std::span<const GamePlayerFleet> fleets = std::as_const(player().m_C_PlayerShipInfoPK).fleets();
    return position >= 1 && position <= static_cast<int>(fleets.size()) ? &fleets[position - 1] : nullptr;
}

int positionOf(const std::string& id) { return player().m_C_PlayerShipInfoPK.FindFleetIndexByFleetID(id); }

const MissionLook* missionOf(const GamePlayerFleet& fleet) {
    const int type = fleet.m_iPKType;
    return type >= 1 && type <= static_cast<int>(std::size(kMissions)) ? &kMissions[type - 1] : nullptr;
}

// Wild land has its name on the chart, unless a player lives there; the fleet's own record keeps the language
// in which it set out.
std::string targetOf(const GamePlayerFleet& fleet, bool namesLevel) {
    std::string name = fleet.get_strDesc(), level = fleet.get_strLevel();
    const bool isPlayers = fleet.m_iPKType == ToPlayer || fleet.m_iPKType == HomeFromPlayer;
    if (const int island = wildLandAt(fleet.iEndPOS_X, fleet.iEndPOS_Y); island > 0 && !isPlayers) {
        name = gameText(
            WorldIslandLib.text(WorldIslandLib.row(island / 100, island % 100), WorldIslandLib.nameKey));
        level = std::to_string(island % 100);
    }
    if (namesLevel && !level.empty()) name += " LV." + level;
    return name + formatText(" (%03d,%03d)", fleet.iEndPOS_X, fleet.iEndPOS_Y);
}

Hold holdNow(const GamePlayerFleet& fleet) { return holdOf(fleet, serverNow()); }

}  // namespace

// --- The list

void DispatchCardLayer::bind(LayoutBinder& layout) { layout.member("fleetInMission", _count); }

void DispatchCardLayer::onNodeLoaded() {
    const float height = Director::sharedDirector()->windowSize().height;
    _fleets = RowList::create({{5, kBelow}, {630, height - kBelow - kAbove}}, kRow, kTagRows);
    addChild(_fleets, 2, kTagFleets);
    AddNode();
}

void DispatchCardLayer::AddNode() {
    const GamePlayerShipInfoPK& fleets = player().m_C_PlayerShipInfoPK;
    _count->setText(
        formatText("%s%d/%d", gameText("fleetInMission"), fleets.m_iFleetCount, fleets.m_iMaxFleets));
    _fleets->sayWhenEmpty(fleets.isKnown ? "noFleetAtSea" : "");
    _fleets->refill(fleets.m_iFleetCount, [&](int index) {
        const int tag = RowList::tagOf(fleets.fleets()[index].get_FleetID());
        if (auto* row = _fleets->add<DispatchCardPiece>("DispatchCardPiece.ccbi", index, tag))
            row->RefreshNode(index + 1);
    });
}

// --- One fleet

void DispatchCardPiece::bind(LayoutBinder& layout) {
    _face.bind(layout, {.picture = "BoxImg", .title = "BoxUame", .button = "BoxUpdate"});
    _voyage.bind(layout, {.waiting = "", .finish = "BoxUpdate", .quit = ""});
    layout.handler("BoxUpdateButton", &DispatchCardPiece::BoxUpdateButton);
    layout.handler("BoxInfoButton", &DispatchCardPiece::BoxInfoButton);
}

// While a finger rests on a row, the list waits, and the fleet may arrive.
const GamePlayerFleet* DispatchCardPiece::fleet() const {
    const GamePlayerFleet* found = fleetAt(positionOf(_fleetId));
    return found && found->m_iPKType == _mission ? found : nullptr;
}

void DispatchCardPiece::RefreshNode(int position) {
    const GamePlayerFleet* shown = fleetAt(position);
    if (shown) _fleetId = shown->get_FleetID(), _mission = shown->m_iPKType;
    const MissionLook* mission = shown ? missionOf(*shown) : nullptr;
    if (!mission) return;
    _face.picture->setFrame(mission->picture);
    _face.title->setText(targetOf(*shown, mission->namesLevel));
    if (shown->m_iPKType != Collects) return showVoyage(*shown);
    _face.offer("recallFleet");
    showHold(0);
    schedule(&DispatchCardPiece::showHold, 1);
}

void DispatchCardPiece::showVoyage(const GamePlayerFleet& fleet) {
    int left = secondsLeft(fleet) + kSettled;
    if (left <= 0) {
        GameSysMsgInfo::sharedGameSysMsgInfo()->addSysMsg(jobId::fetchFleets, "", "", 2);
        left = 1;
    }
    _voyage.format = gameText(missionOf(fleet)->bar);
    _voyage.unpaid = kSettled;
    _voyage.show(true, fleet.m_iSailingTime, left);
}

void DispatchCardPiece::showHold(float) {
    const GamePlayerFleet* shown = fleet();
    if (!shown) return;
    const Hold hold = holdNow(*shown);
    const std::string format = gameText(missionOf(*shown)->bar);
    if (!_hold) {
        _hold = GameResProgressBar::create("bar_good.png", "", hold.filled, 1, hold.capacity, true, false,
                                           format, "Helvetica-Bold", 20);
        _hold->setPosition(_voyage.bar->position());
        addChild(_hold, 100, GameProgressBar::kTagCountdown);
    }
    _hold->refreshProgress(hold.filled, 1, hold.capacity, true, false, format);
}

// The list is one of its pages; what opens over all of it covers the button that closes it, too.
Node* DispatchCardPiece::hub() { return screenAround(this)->parent(); }

void DispatchCardPiece::BoxUpdateButton(Node*, int) {
    tapped("BoxUpdateButton");
    const GamePlayerFleet* shown = fleet();
    if (!shown) return;
    if (shown->m_iPKType == Collects) return recall(*shown);
    HelperX::gameCCLog("加速到达");
    const int price = price::finishNow(secondsLeft(*shown));
    askQuestion(hub(), "82", gameText("speedUp", price), {.z = 99, .tag = 99},
                {.m_strFleetId = shown->get_FleetID()});
}

// Nearly full, it comes home without a question.
void DispatchCardPiece::recall(const GamePlayerFleet& fleet) {
    constexpr int kNearlyFull = 95;
    HelperX::gameCCLog("采矿返航");
    const Hold hold = holdNow(fleet);
    if (hold.percent() >= kNearlyFull) {
        showResult(hub(), facade().ShipPK83(fleet.get_FleetID()),
                   {{kRequestNoServer, ""}, {4, "haveNoActionFleet"}, {kOtherResult, "net is wrong"}},
                   kNoticeFleets, 999);
        return;
    }
    askQuestion(hub(), "83", gameText("fleetStaying"), {.z = 99, .tag = 99},
                {.m_strFleetId = fleet.get_FleetID()});
}

void DispatchCardPiece::BoxInfoButton(Node*, int) {
    tapped("BoxInfoButton");
    GameScene* game = gameScene();
    const int position = positionOf(_fleetId);
    if (!game || position < 1) return;
    if (auto* all =
            openPopup<DispatchCardInfo>("DispatchCardInfo.ccbi", game->root(), {.z = 40, .tag = kTagNotice}))
        all->RefreshNode(position);
}

// --- All about it

void DispatchCardInfo::bind(LayoutBinder& layout) {
    layout.member("lbl_fleetState", _state);
    layout.member("lbl_fleetTime", _time);
    layout.member("lbl_limitLoad", _load);
    for (std::size_t i = 0; i < _stacks.size(); ++i) {
        const std::string name = formatText("shipNo%d_", i + 1);
        _stacks[i].ships.bind(layout, name + "Icon", name + "Tier", name + "Count");
        layout.member(name + "Info", _stacks[i].name);
    }
    layout.handler("CloseButton", &DispatchCardInfo::CloseButton);
}

void DispatchCardInfo::playerChanged(const ServerReply& reply) {
    if (!reply.changed(Part::Fleets)) return;
    const int position = positionOf(_fleetId);
    position < 1 ? removeFromParent() : RefreshNode(position);
}

void DispatchCardInfo::RefreshNode(int position) {
    const GamePlayerFleet* fleet = fleetAt(position);
    if (!fleet) return;
    _fleetId = fleet->get_FleetID();
    const MissionLook* mission = missionOf(*fleet);
    setText(_state, mission ? mission->state : "state3");
    showTime(0);
    schedule(&DispatchCardInfo::showTime, 1);
    setText(_load, "limitLoad", GameQenHelper::getUINumber(capacityOfShips(*fleet)));
    for (int slot = 1; slot <= GamePlayerFleet::kSlots; ++slot) {
        const int ships = fleet->getDiverErurQuantity(slot),
                  index = ships > 0 ? fleet->getDiverErurIndex(slot) : 0;
        Stack& stack = _stacks[slot - 1];
        stack.ships.show(index, ships);
        showWhen(index != 0, {stack.name});
        if (index != 0) stack.name->setText(ShipCell::nameOf(index));
    }
}

void DispatchCardInfo::showTime(float) {
    const GamePlayerFleet* fleet = fleetAt(positionOf(_fleetId));
    if (!fleet) return;
    const UIhelper& times = *UIhelper::sharedUIhelper();
    if (fleet->m_iPKType != Collects)
        return setText(_time, "costTime2", times.getUitime(std::max(1, secondsLeft(*fleet) + kSettled)));
    const int left = holdNow(*fleet).secondsToFull();
    left > 0 ? setText(_time, "costTime1", times.getUitime(left)) : setText(_time, "holdIsFull");
}

void DispatchCardInfo::CloseButton(Node*, int) {
    tapped("CloseButton");
    removeFromParent();
}
