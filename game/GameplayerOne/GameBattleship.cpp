/*
 * Picks the strongest fleet greedily. It first works out the power of one ship for each ship
 * index, then lets each of the six slots in turn take the stack with the most power from the ships
 * that remain. The results stay in the slots, where the getters and the power sum read them, so
 * the calculation has to run before those are asked.
 */
#include "game/GameplayerOne/GameBattleship.h"

#include <algorithm>

#include "game/GameplayerOne/ShipClassLevels.h"
#include "game/core/HelperX.h"
#include "game/tables/Catalogue.h"
#include "game/tables/Levels.h"

int GameBattleship::CalculationgBattleOneship(int, float baseAttack, int attackTechnology, int lifeTechnology,
                                              int attackSkill, int lifeSkill, int skill1, int skill2,
                                              int skill3, int skill4, int unionSkill1, int unionSkill2,
                                              int unionSkill3, int unionSkill4, int unionClassSkill) {
    int technologies = kTechnologyEffect * (attackTechnology + lifeTechnology);
    // The bonuses are summed and a quarter of them, in whole points, is added to 100. A sum of 50
    // gives 112.
    int strength = 100 + (technologies + attackSkill + lifeSkill + unionClassSkill) / 4;
    int rates = skill1 + skill2 + skill3 + skill4 + unionSkill1 + unionSkill2 + unionSkill3 + unionSkill4;
    float attack = baseAttack * static_cast<float>(strength) / 100;
    // Each rate point adds 0.45 percent. A base attack of 100 with strength 112 and 20 rate points
    // gives 112 * 1.09, cut to 122.
    return static_cast<int>(attack * (0.45 * rates + 100) / 100);
}

int GameBattleship::Calculationg_MAX_Battle_Fleet(const GamePlayerInfo& player) {
    std::array<int, kShipIndexes> power;
    std::array<int, kShipIndexes> ships;
    for (int i = 0; i < kShipIndexes; ++i) {
        const ShipClassLevels levels(player, ShipLib.number(ShipLib.row(i + 1), ShipLib.shipClass));
        const auto& rates = levels.rateSkills;
        const auto& allianceRates = levels.allianceRateSkills;
        power[i] = CalculationgBattleOneship(
            i + 1, shipBaseATKValue[i], levels.attackTechnology, levels.lifeTechnology, levels.attackSkill,
            levels.lifeSkill, rates[0], rates[1], rates[2], rates[3], allianceRates[0], allianceRates[1],
            allianceRates[2], allianceRates[3], levels.allianceSkill);
        // A working copy that the slots draw down; the player's own count is untouched. Arrays
        // count from 0, ship indexes from 1.
        ships[i] = player.playerShipInfo.getShipQuantity(i + 1);
    }

    const int most = player.playerCommanderInfo.getleadershipNumber();
    for (std::size_t slot = 0; slot < _slots.size(); ++slot) {
        // Reads the ships by reference, so each slot sees what the earlier ones left. With a limit
        // of 100, 250 ships of power 2 and 80 of power 3 fill the slots with 80 of the second,
        // then 100, 100 and 50 of the first.
        auto stackPower = [&](int i) { return std::min(ships[i], most) * power[i]; };
        int best = 0;
        // A tie goes to the higher index. When no ships remain, all stacks are 0 and the last
        // index wins with 0 ships.
        for (int i = 1; i < kShipIndexes; ++i)
            if (stackPower(i) >= stackPower(best)) best = i;
        _slots[slot] = {best + 1, std::min(ships[best], most), stackPower(best)};
        ships[best] -= _slots[slot].ships;
        HelperX::gameCCLog("第%d站位船只[%d]数量[%d]", slot + 1, _slots[slot].shipIndex, _slots[slot].ships);
    }
    return 0;
}

int GameBattleship::get_iShipID(int slot) const {
    return slot < 1 || slot > 6 ? -1 : _slots[slot - 1].shipIndex;
}

int GameBattleship::get_iShipQuantity(int slot) const {
    return slot < 1 || slot > 6 ? -1 : _slots[slot - 1].ships;
}

int GameBattleship::power() const {
    int sum = 0;
    for (const Slot& slot : _slots) sum += slot.power;
    return sum;
}

void fillWithStrongest(GamePlayerFleet& fleet) {
    GameBattleship strongest;
    strongest.Calculationg_MAX_Battle_Fleet();
    for (int slot = 1; slot <= GamePlayerFleet::kSlots; ++slot) {
        const int ships = strongest.get_iShipQuantity(slot);
        // An empty slot still carries an index from the calculation, so it is written as 0 here.
        fleet.setDiverErurQuantity(slot, ships > 0 ? strongest.get_iShipID(slot) : 0, ships);
    }
}
