#include "game/UI/Production/ShipLines.h"

#include "game/Gameplayerinfo/GamePlayerInfo.h"

namespace {

using Buildings = GamePlayerBuildingInfo;
constexpr ShipLine kLines[] = {
    {Buildings::kShipyard, 0, 1, "船厂1", &GameSysLoginInfo::ShipCancelWorking},
    {Buildings::kSecondShipyard, 1, 1, "船厂2", &GameSysLoginInfo::Ship2CancelWorking},
    {Buildings::kRefitYard, 2, 2, "改船厂1", &GameSysLoginInfo::RefitShipCancelWorking},
    {Buildings::kStrengtheningWorkshop, 3, 3, "改船厂1", &GameSysLoginInfo::UpdateShipCancelWorking},
};

}  // namespace

const ShipLine* shipLineOf(int building) {
    for (const ShipLine& line : kLines)
        if (line.building == building) return &line;
    return nullptr;
}

const GamePlayerWorkingInfo::Queue& shipQueue(const ShipLine& line) {
    return GamePlayerInfo::sharedGamePlayerInfo()->playerWorkingInfo.shipLines[line.index];
}
