#pragma once

#include <algorithm>
#include <iterator>

// Crystals for money. A product's id ends with its number here, from 1.
struct Product {
    int crystals;
    int price;  // in yuan
    int bonus;  // percent that the pack is cheaper than the first one
};
constexpr Product kProducts[] = {{50, 6, 0},    {160, 18, 5},    {460, 50, 10},
                                 {960, 98, 15}, {3420, 328, 20}, {8400, 648, 35}};

// Crystals ever bought that lead from VIP level 0 to 1, to 2 and so on up to 9.
constexpr int kVipThresholds[] = {50, 460, 960, 3000, 7200, 20'000, 60'000, 180'000, 500'000};
constexpr int vipLevelOf(int bought) {
    return static_cast<int>(std::upper_bound(std::begin(kVipThresholds), std::end(kVipThresholds), bought) -
                            std::begin(kVipThresholds));
}
