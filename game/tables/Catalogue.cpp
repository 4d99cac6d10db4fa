#include "game/tables/Catalogue.h"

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
