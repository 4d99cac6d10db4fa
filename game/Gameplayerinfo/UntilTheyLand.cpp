// A weak stand-in for an operation that is being written, so that everything links meanwhile. Delete this
// file when the real one is there.
#include "engine/base/Text.h"
#include "game/core/GameQenHelper.h"
#include "game/tables/WordLists.h"

[[gnu::weak]] int GameQenHelper::getWildlandHave(int x, int y) {
    const std::string cell = formatText("%03d%03d", x % 100 + 1, y % 100 + 1);
    for (int row = 0; row < WildlandMapLib.rows(); ++row)
        if (WildlandMapLib.text(row).starts_with(cell)) return readNumber(WildlandMapLib.text(row).substr(6));
    return 0;
}
