#pragma once

class GamePlayerShipInfoPK;

// What it costs to repair the damaged ships of one index, or all of them: 0. Ships have prices in tenths of a
// crystal; only the sum is rounded, up.
struct RepairPrice {
    int money = 0, crystals = 0;
};
RepairPrice repairPrice(const GamePlayerShipInfoPK& ships, int index);

// How requests name what is paid with.
enum RepairPayment { kRepairForMoney = 1, kRepairForCrystals };
