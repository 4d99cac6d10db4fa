#include <gtest/gtest.h>

#include <set>

#include "engine/base/Text.h"
#include "game/tables/Catalogue.h"
#include "game/tables/WordLists.h"

TEST(ShipLib, FindsEveryShipByItsId) {
    ASSERT_EQ(ShipLib.rows(), 2075);
    for (int row = 0; row < ShipLib.rows(); ++row)
        EXPECT_EQ(ShipLib.row(ShipLib.number(row, ShipLib.id)), row);

    const std::pair<int, int> cases[] = {{1, 0},     {20, 19},   {21, 1595}, {28, 1602}, {0, 0},
                                         {-7, 0},    {10008, 0}, {10046, 0}, {20000, 0}, {26238, 0},
                                         {29900, 0}, {40000, 0}};
    for (auto [id, row] : cases) EXPECT_EQ(ShipLib.row(id), row) << id;
}

TEST(WordLists, HoldWhatNamesAndTheWorldNeed) {
    ASSERT_EQ(BannedWordLib.rows(), 238);
    EXPECT_EQ(BannedWordLib.text(0), "|");
    EXPECT_EQ(BannedWordLib.text(1), "FFFF");
    ASSERT_EQ(GivenNameLib.rows(), 988);
    ASSERT_EQ(FamilyNameLib.rows(), 809);

    // "given.family" has to fit the 28 bytes of a name.
    for (int row = 0; row < GivenNameLib.rows(); ++row)
        EXPECT_TRUE(utf8Length(GivenNameLib.text(row)) <= 5 && GivenNameLib.text(row).size() <= 15u) << row;
    for (int row = 0; row < FamilyNameLib.rows(); ++row)
        EXPECT_TRUE(utf8Length(FamilyNameLib.text(row)) <= 4 && FamilyNameLib.text(row).size() <= 12u) << row;
}

TEST(WildlandMapLib, HasOneIslandOfTheCatalogueInACell) {
    ASSERT_EQ(WildlandMapLib.rows(), 3213);
    std::set<int> cells;
    for (int row = 0; row < WildlandMapLib.rows(); ++row) {
        const int entry = WildlandMapLib.number(row);
        EXPECT_TRUE(cells.insert(entry / 1000).second) << WildlandMapLib.text(row);
        EXPECT_GE(WorldIslandLib.row(entry / 100 % 10, entry % 100), 0) << WildlandMapLib.text(row);
    }
}
