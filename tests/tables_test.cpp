#include <gtest/gtest.h>

#include "game/tables/Catalogue.h"

TEST(ShipLib, FindsEveryShipByItsId) {
    ASSERT_EQ(ShipLib.rows(), 2075);
    for (int row = 0; row < ShipLib.rows(); ++row)
        EXPECT_EQ(ShipLib.row(ShipLib.number(row, ShipLib.id)), row);

    const std::pair<int, int> cases[] = {{1, 0},     {20, 19},   {21, 1595}, {28, 1602}, {0, 0},
                                         {-7, 0},    {10008, 0}, {10046, 0}, {20000, 0}, {26238, 0},
                                         {29900, 0}, {40000, 0}};
    for (auto [id, row] : cases) EXPECT_EQ(ShipLib.row(id), row) << id;
}
