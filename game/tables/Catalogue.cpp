#include "game/tables/Catalogue.h"

#include <algorithm>
#include <array>

#include "game/tables/Levels.h"

int ShipTable::row(int idOrIndex) const {
    if (idOrIndex >= 1 && idOrIndex <= 20) return idOrIndex - 1;
    if (idOrIndex >= 21 && idOrIndex <= 28) return idOrIndex + 1574;
    if (idOrIndex < 10000) return 0;

    // Each run of ids has as many rows for a hundred and for a ten of its ids.
    struct Run {
        int last, base, rowsPerHundred, rowsPerTen, firstRow;
    };
    static constexpr Run kRuns[] = {{19999, 10000, 50, 5, -1},   {26035, 20000, 20, 5, 14},
                                    {27037, 26000, 28, 7, 1574}, {27416, 27100, 60, 6, 1882},
                                    {30406, 30000, 60, 6, 1228}, {31196, 31000, 60, 6, 1474}};
    static constexpr Run kUpperTiers = {19999, 10000, 20, 2, 1589};  // 6 and 7 of the players' ships
    for (Run run : kRuns) {
        if (idOrIndex > run.last) continue;
        if (idOrIndex < 20000 && idOrIndex % 10 > 5) run = kUpperTiers;
        const int beyond = idOrIndex - run.base;
        const int row = beyond / 100 * run.rowsPerHundred + beyond % 100 / 10 * run.rowsPerTen + beyond % 10 +
                        run.firstRow;
        return number(row, id) == idOrIndex ? row : 0;
    }
    return 0;
}

int BuildingCosts::row(int type, int level) const {
    // The types whose levels follow each other; the workshop's two stand behind them.
    static constexpr std::array kTypes = {1, 2, 3, 4, 5, 6, 7, 8, 10, 14, 15};
    if (type == 9)
        return level == 0 || level == 1 ? static_cast<int>(kTypes.size()) * kHighestLevel + level : -1;
    const auto found = std::find(kTypes.begin(), kTypes.end(), type);
    if (found == kTypes.end() || level < 0 || level >= kHighestLevel) return -1;
    return static_cast<int>(found - kTypes.begin()) * kHighestLevel + level;
}

int TechnologyCosts::row(int technology, int level) const {
    if (technology < 1 || technology > TechnologyLib.rows() || level < 0 || level >= kHighestLevel) return -1;
    return (technology - 1) * kHighestLevel + level;
}

int PropTable::row(int id) const {
    struct Run {
        int first, last, row;
    };
    static constexpr Run kRuns[] = {{1, 19, 0},       {400, 420, 19},   {501, 513, 40},  {1001, 1006, 53},
                                    {2001, 2030, 59}, {3001, 3008, 89}, {4001, 4016, 97}};
    for (const Run& run : kRuns)
        if (id >= run.first && id <= run.last) return id - run.first + run.row;
    return 0;
}

int TaskTable::row(int line, int step) const {
    struct Run {
        int line, first, last;
    };
    static constexpr Run kLines[] = {
        {1, 0, 1},      {2, 8, 107},    {3, 108, 133},  {4, 134, 203},  {5, 204, 218},  {6, 219, 278},
        {7, 279, 313},  {8, 314, 349},  {9, 350, 385},  {10, 386, 420}, {11, 421, 454}, {12, 455, 489},
        {13, 490, 522}, {14, 523, 539}, {15, 540, 604}, {16, 605, 665}, {22, 666, 674}};
    for (const Run& run : kLines)
        if (run.line == line) return std::clamp(step, 0, run.last - run.first) + run.first;
    return -1;
}

int TaskTable::dailyRow(int number) const { return number >= 0 && number < 35 ? 675 + number : -1; }

int WorldIslandTable::row(int kind, int level) const {
    if (kind < 1 || kind > 5 || level < 2 || level > 50) return -1;
    return 25 * (kind - 1) + level / 2 - 1;
}
