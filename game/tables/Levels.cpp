#include "game/tables/Levels.h"

namespace {

// The number's first three digits, the others 0; a half more or more rounds up when asked for.
constexpr int threeDigits(int number, bool rounded) {
    int unit = 1;
    while (number / unit >= 1000) unit *= 10;
    return (number + (rounded ? unit / 2 : 0)) / unit * unit;
}

}  // namespace

int buildingOutput(int type, int level) {
    if (level < 1 || level > kHighestLevel) return 0;
    const int square = level * (level + 1);
    switch (type) {
        case 1:
            return threeDigits(2 * square, false);
        case 2:
            return threeDigits(3 * square / 2, false);
        case 3:
            return threeDigits(square, false);
        case 4:
        case 5:
            return threeDigits(square / 2, false);
        case 7:
            return 5 * level;
        default:
            return 0;
    }
}

int buildingCapacity(int type, int level) {
    if (level < 1 || level > kHighestLevel) return 0;
    const int square = level * (level + 1);
    switch (type) {
        case 1:
            return threeDigits(4200 * square, true);
        case 2:
            return threeDigits(3150 * square, true);
        case 3:
            return threeDigits(2100 * square, true);
        case 4:
        case 5:
            return threeDigits(5250 * square, true);
        case 7:
            return level == 1 ? 5000 : threeDigits(1050 * square, true);
        case 10:
            return threeDigits(1050 * square, true);
        default:
            return 0;
    }
}
