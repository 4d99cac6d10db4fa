/*
 * Lets the player order refits or strengthened ships and shows what they take. order() puts the
 * needs into the sequence that the dialog's lines expect, and refreshParameter relies on that
 * sequence to pick the pictures. The button copies the ship into the shared model and sends the
 * request that fits the shared building.
 */
#include "game/UI/Production/Transformbox2_Layer.h"

#include <utility>

#include "game/GameplayerOne/GamePlayerBuildingOne.h"
#include "game/GameplayerOne/GamePlayerShipOne.h"
#include "game/Gameplayerinfo/GamePlayerBuildingInfo.h"
#include "game/UI/Production/Shipbox2_Layer.h"
#include "game/UI/Shared/Cards.h"
#include "game/UI/Shared/Screen.h"

namespace {

// Returns a ship of its own for the shared building's level, so pricing and drawing do not disturb
// the shared ship.
GamePlayerShipOne shipAt(int number) {
    GamePlayerShipOne ship;
    ship.getOneShipInfobyNumber(number, GamePlayerBuildingOne::sharedGamePlayerBuildingOne()->level);
    return ship;
}

}  // namespace

// Up to four lines of resources or items, and the old ship.
void Transformbox2_Layer::bind(LayoutBinder& layout) {
    bindOrder(layout, {"metal", "oil", "silicon", "uranium", "ship"}, "ShipTime", "_ShipBuildButton");
    for (int i = 0; i < 4; ++i) layout.member(formatText("s_sort_0%d", i + 1), _pictures[i]);
    layout.member("shiplogo", _shipPicture);
    layout.handler("ShipBuildButton", &Transformbox2_Layer::ShipBuildButton);
}

OrderDialog::Order Transformbox2_Layer::order(int count) const {
    const GamePlayerShipOne ship = shipAt(shipNumber);
    // With an item, the last two needs change places: metal, oil, ship, item becomes metal, oil,
    // item, ship. The size check keeps the swap inside the list.
    Needs needs = ship.refitNeeds(count);
    if (ship.refitItem.id && needs.size() > 1)
        std::swap(needs.end()[-1], needs.end()[-2]);  // the ship is last
    return {needs, ship.refitSeconds * count, ship.refittable};
}

void Transformbox2_Layer::refreshParameter() {
    const GamePlayerShipOne ship = shipAt(shipNumber);
    const Needs needs = order(1).needs;
    // The last need is the old ship, which has its own picture, so the loop stops before it. With
    // four needs it fills pictures 0 to 2, and when there is an item, picture 2 shows it. The
    // count of 1 does not matter for pictures.
    for (std::size_t i = 0; i < std::size(_pictures) && i + 1 < needs.size(); ++i)
        _pictures[i]->setFrame(ship.refitItem.id && i + 2 == needs.size()
                                   ? ship.refitItem.icon
                                   : formatText("resourse_normal_%s.png", needs[i].key));
    _shipPicture->setFrame(ship.refitShip.icon);
    OrderDialog::refreshParameter();
}

void Transformbox2_Layer::ShipBuildButton(Node*, int) {
    tapped("Transformbox2_Layer::ShipBuildButton");
    // The requests below carry just the count, so the ship is first copied into the shared model.
    // A building that is neither of the two sends nothing and leaves lastOrderResult as it was.
    const GamePlayerBuildingOne& yard = *GamePlayerBuildingOne::sharedGamePlayerBuildingOne();
    *GamePlayerShipOne::sharedGamePlayerShipOne() = shipAt(shipNumber);
    GameSysLoginInfo& facade = *GameSysLoginInfo::sharedGameSysLoginInfo();
    if (yard.number == GamePlayerBuildingInfo::kRefitYard) {
        HelperX::gameCCLog("改船厂1");
        lastOrderResult = facade.RefitShipBeginWork(orderCount);
    } else if (yard.number == GamePlayerBuildingInfo::kStrengtheningWorkshop) {
        HelperX::gameCCLog("强化厂1");
        lastOrderResult = facade.UpdateShipBeginWork(orderCount);
    } else {
        return;
    }
    showOrderResult(this, lastOrderResult);
}
