#pragma once

#include <string>

#include "game/core/GameBaseTextLoader.h"

// How the four classes of ships attack, as cards and details show it: "ERR" for any other class.
struct ShipClass {
    static std::string attackPNG(int shipClass) {
        return isClass(shipClass) ? formatText("pro_ship_attacktype_%d.png", shipClass) : "ERR";
    }
    static std::string attackdz(int shipClass) {
        return isClass(shipClass) ? gameText(formatText("pro_ship_attacktype_%d", shipClass)) : "ERR";
    }

private:
    static bool isClass(int shipClass) { return shipClass >= 1 && shipClass <= 4; }
};
