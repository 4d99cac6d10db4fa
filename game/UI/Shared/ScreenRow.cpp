/*
 * Keeps the tables of screens: registerScreens() gives each layout's maker to the loader and
 * remembers the table, in which placeOf() later looks up how a screen opens.
 */
#include "game/UI/Shared/ScreenRow.h"

#include <string>
#include <vector>

#include "engine/base/Shared.h"

namespace {

struct KnownScreens {
    virtual ~KnownScreens() = default;
    virtual bool init() { return true; }
    std::vector<ScreenRows> tables;
};

}  // namespace

void registerScreens(ScreenRows rows) {
    GameCCBIHelper* registry = GameCCBIHelper::sharedGameCCBIHelper();
    for (const ScreenRow& row : rows) {
        if (row.numbered == 0) registry->addRegLoaderInfo(row.layout, row.make);
        // A row "Page" with numbered = 2 registers "Page1" and "Page2", but not "Page".
        for (int number = 1; number <= row.numbered; ++number)
            registry->addRegLoaderInfo(std::string(row.layout) + std::to_string(number), row.make);
    }
    shared<KnownScreens>()->tables.push_back(rows);
}

const ScreenPlace& placeOf(std::string_view layout) {
    static constexpr ScreenPlace kUsual;
    // Tables are searched in the order of registration, and the first match wins.
    for (ScreenRows rows : shared<KnownScreens>()->tables)
        for (const ScreenRow& row : rows)
            if (row.layout == layout) return row.place;
    return kUsual;
}
