/*
 * Fills the row of a ship that is made from another one, and the card that unfolds below it. The
 * row reads a local copy of the ship, while makeCard puts the ship into the shared model for the
 * card.
 */
#include "game/UI/Production/Transformbox1.h"

#include "game/GameplayerOne/GamePlayerBuildingOne.h"
#include "game/UI/Production/Transformbox2_Layer.h"
#include "game/UI/Shared/Screen.h"

namespace {
constexpr int kFirstStrengthened = 21;  // of the production lists
int yardLevel() { return GamePlayerBuildingOne::sharedGamePlayerBuildingOne()->level; }
}  // namespace

void Transformbox1::bind(LayoutBinder& layout) { bindShip(layout, "_boxlist", "_Boxlist"); }

void Transformbox1::RefreshBox1() {
    GamePlayerShipOne ship;
    ship.getOneShipInfobyNumber(shipNumber, yardLevel());
    // Number 20 asks for a level with the refit yard's text, number 21 with the strengthening
    // workshop's.
    showShip(ship, ship.refitSeconds, ship.isRefitYardReady,
             shipNumber >= kFirstStrengthened ? "qianghuachang_level_require" : "chuanwu_level_require");
}

// The chosen ship stands in the shared model.
Ref<Node> Transformbox1::makeCard() {
    GamePlayerShipOne::sharedGamePlayerShipOne()->getOneShipInfobyNumber(shipNumber, yardLevel());
    Ref<Transformbox2> card = loadLayout<Transformbox2>("Transformbox2.ccbi", this);
    if (!card) return {};
    card->shipNumber = shipNumber;
    card->RefreshNode();
    // The dialog starts with ship number 1, so it must be given the row's number before it is
    // refreshed.
    if (auto* dialog = card->childByTag<Transformbox2_Layer>(OrderDialog::kTag)) {
        dialog->shipNumber = shipNumber;
        dialog->refreshParameter();
    }
    return card;
}
