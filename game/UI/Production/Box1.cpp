#include "game/UI/Production/Box1.h"

#include "game/GameplayerOne/GamePlayerBuildingOne.h"
#include "game/UI/Production/Box2.h"
#include "game/UI/Production/Shipbox2_Layer.h"
#include "game/UI/Shared/Screen.h"

void Box1::bind(LayoutBinder& layout) { bindShip(layout, "_Boxlist", "_Boxlistlogo"); }

void Box1::refreshBox1() {
    const int level = GamePlayerInfo::sharedGamePlayerInfo()->playerBuildingInfo.levelOf(buildingNumber);
    GamePlayerShipOne ship;
    ship.getOneShipInfobyNumber(shipNumber, level);
    showShip(ship, ship.buildSeconds, level >= ship.unlockLevel, "chuanwu_level_require");
}

// The chosen ship stands in the shared model.
Ref<Node> Box1::makeCard() {
    GamePlayerShipOne::sharedGamePlayerShipOne()->getOneShipInfobyNumber(
        shipNumber, GamePlayerBuildingOne::sharedGamePlayerBuildingOne()->level);
    Ref<Box2> card = loadLayout<Box2>("Box2.ccbi", this);
    if (!card) return {};
    card->shipNumber = shipNumber;
    card->RefreshNode();
    if (auto* dialog = card->childByTag<Shipbox2_Layer>(OrderDialog::kTag)) {
        dialog->shipNumber = shipNumber;
        dialog->buildingNumber = buildingNumber;
        dialog->refreshParameter();
    }
    return card;
}
