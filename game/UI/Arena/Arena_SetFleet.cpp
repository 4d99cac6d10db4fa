#include "game/UI/Arena/Arena_SetFleet.h"

#include "engine/input/TouchDispatcher.h"
#include "game/GameplayerOne/GameBattleship.h"
#include "game/Gameplayerinfo/GamePlayerArena.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/ShipPicker.h"
#include "game/rules/Defence.h"

namespace {

GamePlayerFleet& fleet() { return *GamePlayerFleet::sharedGamePlayerFleet(); }

}  // namespace

void Arena_SetFleet::bind(LayoutBinder& layout) {
    _places.bind(layout);
    layout.member("current_setting", _state);
    layout.member("max_power_button", _strongest);
    layout.member("Arena_set_button", _change);
    layout.member("save_button", _save);
    layout.handler("ShipNo1Button", &Arena_SetFleet::ShipNo1Button);
    layout.handler("ShipNo2Button", &Arena_SetFleet::ShipNo2Button);
    layout.handler("ShipNo3Button", &Arena_SetFleet::ShipNo3Button);
    layout.handler("ShipNo4Button", &Arena_SetFleet::ShipNo4Button);
    layout.handler("ShipNo5Button", &Arena_SetFleet::ShipNo5Button);
    layout.handler("ShipNo6Button", &Arena_SetFleet::ShipNo6Button);
    layout.handler("MaxPowerButton", &Arena_SetFleet::MaxPowerButton);
    layout.handler("ArenaSetButton", &Arena_SetFleet::ArenaSetButton);
    layout.handler("SaveButton", &Arena_SetFleet::SaveButton);
}

void Arena_SetFleet::onNodeLoaded() { SetFleetState(false); }

// While nobody edits, the button to begin stands in the middle.
void Arena_SetFleet::SetFleetState(bool edits) {
    _edits = edits;
    setText(_state, edits ? "fleetCard" : "challenge_scene_current_setting");
    setCaption(_change, gameText(edits ? "challenge_scene_cancel_setting" : "challenge_scene_start_setting"));
    _change->setPosition(edits ? _change->size().width / 2 + 14 : size().width / 2, _change->position().y);
    showWhen(edits, {_strongest, _save});
    if (!edits) return ReadFromDefendFleet();
    fleet().cleanSharedFleetInfo();
    RefreshShipInfoAll();
}

void Arena_SetFleet::ReadFromDefendFleet() {
    _places.show(GamePlayerArena::sharedGamePlayerArena()->defendFleet, false);
}

void Arena_SetFleet::RefreshShipInfoAll() {
    leaveOutLostShips(player(), fleet());
    _places.show(fleet());
}

void Arena_SetFleet::playerChanged(const ServerReply& reply) {
    if (!reply.changed(Part::Ships, Part::Commander, Part::Arena)) return;
    _edits ? RefreshShipInfoAll() : ReadFromDefendFleet();
}

void Arena_SetFleet::replyArrived(const ServerReply& reply) {
    if (reply.id == "G2") SetFleetState(false);
}

// --- Buttons

void Arena_SetFleet::tapPlace(int number) {
    if (!_edits) return;
    tapped(formatText("ShipNo%dButton", number));
    if (fleet().getDiverErurIndex(number) == 0)
        return pickShips(this, number, [this] { RefreshShipInfoAll(); });
    fleet().setDiverErurQuantity(number, 0, 0);
    RefreshShipInfoAll();
    TouchDispatcher::sharedTouchDispatcher()->passOverSecondTap();  // which would choose other ships
}

void Arena_SetFleet::MaxPowerButton(Node*, int) {
    playClick();
    fillWithStrongest(fleet());
    if (fleet().isShipAliveQuantity() == 0) showNotice(parent(), gameText("noShipLeft"), 4, 9999);
    RefreshShipInfoAll();
}

void Arena_SetFleet::ArenaSetButton(Node*, int) {
    playClick();
    SetFleetState(!_edits);
}

// It stays in editing until the server has the formation.
void Arena_SetFleet::SaveButton(Node*, int) {
    playClick();
    if (fleet().isShipAliveQuantity() == 0) {
        showNotice(parent(), gameText("netretcode_G4"), 4, 9999);
        return;
    }
    showResult(parent(), facade().ArenaG2(&fleet()));
}
