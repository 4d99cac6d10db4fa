#pragma once

#include <array>

#include "game/Gameplayerinfo/GamePlayerInfo.h"

// The strongest fleet that a player's ships and leadership allow.
class GameBattleship {
public:
    int init() { return 1; }

    int Calculationg_MAX_Battle_Fleet(const GamePlayerInfo& player = ::player());
    // Of slots 1 to 6, -1 for another one. A slot with 0 ships is empty, whatever its index says.
    int get_iShipID(int slot) const;  // ship index
    int get_iShipQuantity(int slot) const;
    int power() const;  // of the whole fleet

    // Power of one ship, from the strength that it has by itself and the levels that serve it.
    static int CalculationgBattleOneship(int index, float baseAttack, int attackTechnology,
                                         int lifeTechnology, int attackSkill, int lifeSkill, int skill1,
                                         int skill2, int skill3, int skill4, int unionSkill1, int unionSkill2,
                                         int unionSkill3, int unionSkill4, int unionClassSkill);

private:
    struct Slot {
        int shipIndex = 0;
        int ships = 0;
        int power = 0;
    };
    std::array<Slot, 6> _slots;
};

// The strongest ships that the commander can lead, each place with its own.
void fillWithStrongest(GamePlayerFleet& fleet);
