/*
 * Holds the remaining seconds of the buffs in one array, which the readers fill and the named
 * getters look up by enum value. Nothing here counts the time down, so a getter gives the same
 * number until the next record is read or the buffs are cleaned.
 */
#pragma once

#include <array>
#include <string_view>

// The player's timed buffs: the seconds that each one had left when the player record was read. 0: not
// running.
class GamePlayerBufferInfo {
public:
    // The order is that of the record, since the reader fills the array from front to back; moving
    // a value would assign times to the wrong buff. Buffs comes last because it gives the array
    // its size.
    enum Buff {
        MetalProduction,
        OilProduction,
        SiliconProduction,
        UraniumProduction,
        MoneyProduction,
        Attack1,
        Defence1,
        Attack2,
        Defence2,
        Peace,
        Speed,
        CriticalStrike,
        Tenacity,
        Buffs
    };

    void cleanSharedBufferInfo() { *this = {}; }

    int getBufferInfoFromNetString(std::string_view record);
    int getBufferInfoFromNetStringNew(std::string_view record, int variant);

    int get_metalBufferTime() const { return seconds[MetalProduction]; }
    int get_oilBufferTime() const { return seconds[OilProduction]; }
    int get_siliconBufferTime() const { return seconds[SiliconProduction]; }
    int get_uraniumBufferTime() const { return seconds[UraniumProduction]; }
    int get_moneyBufferTime() const { return seconds[MoneyProduction]; }
    int get_atkBuffer1Time() const { return seconds[Attack1]; }
    int get_defBuffer1Time() const { return seconds[Defence1]; }
    int get_atkBuffer2Time() const { return seconds[Attack2]; }
    int get_defBuffer2Time() const { return seconds[Defence2]; }
    int get_peaceTime() const { return seconds[Peace]; }
    int get_speedTime() const { return seconds[Speed]; }
    int get_CrticalStrikeTime() const { return seconds[CriticalStrike]; }
    int get_TenacityTime() const { return seconds[Tenacity]; }
    int get_peaceIsValid() const { return seconds[Peace] > 0; }

    std::array<int, Buffs> seconds{};

    bool operator==(const GamePlayerBufferInfo&) const = default;
};
