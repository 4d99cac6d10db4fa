/*
 * Checks how the strongest fleet is put together from the ships of the shared player. Ships and
 * levels are set on that player, a new GameBattleship calculates its fleet from them, and the six
 * slots are read back. The shared objects are reset before and after each test, because levels
 * would otherwise reach into the next one.
 */
#include <gtest/gtest.h>

#include "engine/base/Shared.h"
#include "game/GameplayerOne/GameBattleship.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"

namespace {

class BattlePowerTest : public testing::Test {
protected:
    using Fleet = std::vector<std::pair<int, int>>;  // ship index and ships, slot by slot

    BattlePowerTest() {
        resetShared();
        player().playerShipInfo.cleanSharedShipInfo();
    }
    ~BattlePowerTest() override { resetShared(); }

    static GamePlayerInfo& player() { return *GamePlayerInfo::sharedGamePlayerInfo(); }
    // The ships stay with the player between calls in one test, so strongest({}) means the same
    // ships as before under new levels.
    static Fleet strongest(std::initializer_list<std::pair<int, int>> owned) {
        for (auto [index, ships] : owned) player().playerShipInfo.setShipQuantity(index, ships);
        GameBattleship fleet;
        EXPECT_EQ(fleet.Calculationg_MAX_Battle_Fleet(), 0);
        Fleet slots;
        for (int slot = 1; slot <= 6; ++slot)
            slots.push_back({fleet.get_iShipID(slot), fleet.get_iShipQuantity(slot)});
        return slots;
    }
};

}  // namespace

TEST_F(BattlePowerTest, LevelsAddToTheStrengthOfAShip) {
    auto power = GameBattleship::CalculationgBattleOneship;
    // The sum is cut down to a whole number: 3.6 counts as 3.
    EXPECT_EQ(power(5, 40.0f, 10, 10, 5, 5, 3, 3, 3, 3, 2, 2, 2, 2, 2), 55);
    EXPECT_EQ(power(2, 3.6f, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0), 3);
    EXPECT_EQ(power(1, 100.0f, 0, 0, 0, 0, 0, 0, 0, 1, 0, 0, 0, 1, 3), 100)
        << "parts of a point do not count";
}

TEST_F(BattlePowerTest, EachSlotTakesTheStrongestStackThatIsLeft) {
    player().playerCommanderInfo.level = 1;
    ASSERT_EQ(player().playerCommanderInfo.getleadershipNumber(), 5);
    // Ship 28 with quantity 0 marks an empty slot. A slot holds no more than the leadership of 5,
    // so 12 ships are split into 5, 5 and 2.
    EXPECT_EQ(strongest({}), Fleet(6, {28, 0}));
    EXPECT_EQ(strongest({{3, 12}}), (Fleet{{3, 5}, {3, 5}, {3, 2}, {28, 0}, {28, 0}, {28, 0}}));
    GameBattleship fleet;
    fleet.Calculationg_MAX_Battle_Fleet();
    EXPECT_EQ(fleet.power(), 12 * 12);
    // The 0 takes away the twelve ships of kind 3 from the call before.
    EXPECT_EQ(strongest({{3, 0}, {1, 3}, {2, 1}}),
              (Fleet{{2, 1}, {1, 3}, {28, 0}, {28, 0}, {28, 0}, {28, 0}}))
        << "of equal stacks the later ship goes first";
}

TEST_F(BattlePowerTest, TheLevelsOfItsClassDecideBetweenShips) {
    EXPECT_EQ(strongest({{5, 1}, {10, 1}})[0].first, 10);
    player().playerTechnologyInfo.set_technology(2, 20);
    EXPECT_EQ(strongest({})[0].first, 5);
    player().playerCommanderInfo.set_commanderSkillLevel(10, 60);
    player().playerCommanderInfo.set_commanderSkillLevel(6, 60);
    EXPECT_EQ(strongest({})[0].first, 10);
    // Each step adds to the levels set before. Skills take six characters, so 24 zeros skip four
    // of them and skill 5 gets level 60.
    player().m_C_Union.setUnionSkillLevel(std::string(24, '0') + "000060" + std::string(30, '0'));
    EXPECT_EQ(strongest({})[0].first, 5);
}

TEST_F(BattlePowerTest, OnlySixSlotsAnswer) {
    GameBattleship fleet;
    // The -2 is the sum of -1 from each getter.
    for (int slot : {-1, 0, 7}) EXPECT_EQ(fleet.get_iShipID(slot) + fleet.get_iShipQuantity(slot), -2);
}
