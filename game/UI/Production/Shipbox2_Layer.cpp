/*
 * Lets the player order a number of ships in either shipyard. The base dialog asks order() what a
 * count would take, and the button sends the request for orderCount ships and shows its result.
 */
#include "game/UI/Production/Shipbox2_Layer.h"

#include "game/GameplayerOne/GamePlayerBuildingOne.h"
#include "game/GameplayerOne/GamePlayerShipOne.h"
#include "game/UI/Shared/Cards.h"
#include "game/UI/Shared/Screen.h"

void showOrderResult(Node* inside, int result) {
    showResult(screenAround(inside), result, {{3, "resource limit"}, {6, "DequeFullMaxVip"}});
}

void Shipbox2_Layer::bind(LayoutBinder& layout) {
    bindOrder(layout, {"metal", "oil", "silicon", "uranium"}, "ShipTime", "_ShipBuildButton");
    layout.handler("ShipBuildButton", &Shipbox2_Layer::ShipBuildButton);
}

OrderDialog::Order Shipbox2_Layer::order(int count) const {
    // A local ship is filled in, so working out a price leaves the shared one alone.
    GamePlayerShipOne ship;
    ship.getOneShipInfobyNumber(
        shipNumber, GamePlayerInfo::sharedGamePlayerInfo()->playerBuildingInfo.levelOf(buildingNumber));
    // Costs and time grow with the count: 3 ships of 40 seconds each take 120 seconds.
    return {needsOf(player(), ship.buildCosts, count), ship.buildSeconds * count, ship.buildable};
}

void Shipbox2_Layer::ShipBuildButton(Node*, int) {
    tapped("Shipbox2_Layer::ShipBuildButton");
    const GamePlayerBuildingOne& yard = *GamePlayerBuildingOne::sharedGamePlayerBuildingOne();
    // The facade calls below get just the count, so the ship must stand in the shared model before
    // them.
    GamePlayerShipOne::sharedGamePlayerShipOne()->getOneShipInfobyNumber(shipNumber, yard.level);
    GameSysLoginInfo& facade = *GameSysLoginInfo::sharedGameSysLoginInfo();
    if (yard.number != GamePlayerBuildingInfo::kShipyard &&
        yard.number != GamePlayerBuildingInfo::kSecondShipyard)
        return;
    HelperX::gameCCLog("%d号船坞 要生产 %d船只 %d 艘", yard.number, shipNumber, orderCount);
    lastOrderResult = yard.number == GamePlayerBuildingInfo::kShipyard ? facade.ShipProduce(orderCount)
                                                                       : facade.Ship2Produce(orderCount);
    showOrderResult(this, lastOrderResult);
}
