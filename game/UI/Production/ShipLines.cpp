/*
 * Turns a building number into the constant row that tells which of the player's queues it fills
 * and which facade calls finish or cancel a job there, so callers need no branch on the building.
 */
#include "game/UI/Production/ShipLines.h"

#include "game/Gameplayerinfo/GamePlayerInfo.h"

namespace {

using Buildings = GamePlayerBuildingInfo;
using Facade = GameSysLoginInfo;
constexpr ShipLine kLines[] = {
    {Buildings::kShipyard, 0, 1, "船厂1", &Facade::ShipCompleteWorking, "船厂1", &Facade::ShipCancelWorking},
    {Buildings::kSecondShipyard, 1, 1, "船厂2", &Facade::Ship2CompleteWorking, "船厂2",
     &Facade::Ship2CancelWorking},
    {Buildings::kRefitYard, 2, 2, "改船厂1", &Facade::RefitShipCompleteWorking, "改船厂1",
     &Facade::RefitShipCancelWorking},
    {Buildings::kStrengtheningWorkshop, 3, 3, "强化厂1", &Facade::UpdateShipCompleteWorking, "改船厂1",
     &Facade::UpdateShipCancelWorking},
};

}  // namespace

const ShipLine* shipLineOf(int building) {
    for (const ShipLine& line : kLines)
        if (line.building == building) return &line;
    return nullptr;
}

// The reference looks into the shared player data and is no snapshot; the row's index picks the
// queue without a range check.
const GamePlayerWorkingInfo::Queue& shipQueue(const ShipLine& line) {
    return GamePlayerInfo::sharedGamePlayerInfo()->playerWorkingInfo.shipLines[line.index];
}
