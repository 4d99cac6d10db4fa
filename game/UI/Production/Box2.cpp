#include "game/UI/Production/Box2.h"

#include "game/GameplayerOne/GamePlayerShipOne.h"
#include "game/UI/Production/ShipmxLayer.h"
#include "game/UI/Shared/Screen.h"

void Box2::bind(LayoutBinder& layout) {
    layout.member("_attack", _attack);
    layout.member("_life", _life);
    layout.member("_attacktype", _attacktype);
    layout.member("_description", _description);
    layout.member("shipLogo", shipLogo);
    layout.member("attacktype", attacktype);
    layout.member("ShipInfo", ShipInfo);
    layout.handler("ShipInfoButton", &Box2::ShipInfoButton);
}

void Box2::RefreshNode() {
    const GamePlayerShipOne& ship = *GamePlayerShipOne::sharedGamePlayerShipOne();
    _attack->setText(std::to_string(ship.attack));
    _life->setText(std::to_string(ship.life));
    _attacktype->setText(attackdz(ship.shipClass));
    _description->setText(ship.description);
    shipLogo->setFrame(ship.icon);
    attacktype->setFrame(attackPNG(ship.shipClass));
}

void Box2::ShipInfoButton(Node*, int) {
    tapped("ShipInfoButton");
    ShipmxLayer::open(screenAround(this), this, shipNumber, 60);
}
