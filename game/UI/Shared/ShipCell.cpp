/*
 * Fills one cell with a stack's picture, tier and count, or hides all three when the index is no
 * ship. bind comes first, because show writes to the members it fills.
 */
#include "game/UI/Shared/ShipCell.h"

#include "game/GamePlatFun/GameEngine/GameBaseClass/Popup.h"
#include "game/Gameplayerinfo/GamePlayerShipInfo.h"
#include "game/core/GameQenHelper.h"
#include "game/tables/Catalogue.h"

namespace {

constexpr const char* kTiers[] = {"I", "II", "III", "IV", "V", "VI", "VII"};

const char* tierOf(int shipIndex) {
    return kTiers[shipIndex <= kOldShipIndexes ? (shipIndex - 1) % 5 : 5 + (shipIndex - 1) % 2];
}

}  // namespace

void ShipCell::bind(LayoutBinder& layout, std::string_view pictureName, std::string_view tierName,
                    std::string_view countName) {
    layout.member(pictureName, picture);
    layout.member(tierName, tier);
    layout.member(countName, count);
}

void ShipCell::show(int shipIndex, int ships) {
    const bool isFilled = isShipIndex(shipIndex);
    showWhen(isFilled, {picture, tier, count});
    if (!isFilled) return;
    picture->setFrame(ShipLib.text(ShipLib.row(shipIndex), ShipLib.icon));
    tier->setText(tierOf(shipIndex));
    count->setText(std::to_string(ships));
}

std::string ShipCell::nameOf(int shipIndex) {
    return gameText(ShipLib.text(ShipLib.row(shipIndex), ShipLib.nameKey));
}
