#include <gtest/gtest.h>

#include <limits>

#include "engine/base/Shared.h"
#include "engine/service/Files.h"
#include "game/GameplayerOne/GamePlayerBuildingOne.h"
#include "game/GameplayerOne/GamePlayerShipOne.h"
#include "game/GameplayerOne/GamePlayerTechnologyOne.h"
#include "game/GameplayerOne/Thing.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/rules/Alliance.h"
#include "game/rules/Needs.h"
#include "game/rules/Repairs.h"
#include "game/rules/Rewards.h"
#include "game/tables/Catalogue.h"
#include "tests/support/SamplePlayer.h"

namespace {

class RulesTest : public testing::Test {
protected:
    RulesTest() {
        resetShared();
        setDataVersion("113");
        files::setAssetFolder(BUILD_FOLDER "/assets");
        GameBaseTextLoader::sharedGameBaseTextLoaderWithSetList(
            "config_translation_en.plist|translation_en.plist");
    }
    ~RulesTest() override { resetShared(); }

    static GamePlayerInfo& player() { return *GamePlayerInfo::sharedGamePlayerInfo(); }
};

}  // namespace

TEST_F(RulesTest, TheFirstShortNeedIsTheReason) {
    player().playerResourcesInfo.amounts = {612'000, 10, 10, 10, 1'030'000, 0};
    struct Case {
        Costs costs;
        int count;
        std::size_t needs;
        const char* missing;
    };
    for (auto [costs, count, needs, reason] :
         {Case{{}, 1, 0, ""}, Case{{612'000, 0, 10}, 1, 2, ""}, Case{{10, 10}, 2, 2, "Oil 10 / 20"},
          Case{{1'310'000, 11}, 1, 2, "Metal 612K / 1.31M"},
          Case{{0, 0, 0, 0, 54'000}, 100, 1, "Gold 1.03M / 5.40M"},
          Case{{2'000'000'000}, 100, 1, "Metal 612K / 2.14B"}}) {
        const Needs found = needsOf(player(), costs, count);
        EXPECT_EQ(found.size(), needs);
        EXPECT_EQ(missing(found), reason);
        EXPECT_EQ(isMet(found), !*reason);
    }
}

TEST_F(RulesTest, BuildingsAndTechnologiesAskForLevelsToo) {
    player().playerResourcesInfo.amounts.fill(1'000'000'000);
    build(player().playerBuildingInfo, {{1, 5}, {2, 4}, {3, 5}, {4, 0}});
    GamePlayerBuildingOne building;
    building.getOneBuildingInfobyNumber(2);
    EXPECT_EQ(missing(building.needs), "");
    build(player().playerBuildingInfo, {{1, 5}, {2, 5}, {4, 0}});
    building.getOneBuildingInfobyNumber(2);
    EXPECT_EQ(missing(building.needs), "Command Centre 5 / 6");
    building.getOneBuildingInfobyNumber(1);
    EXPECT_EQ(missing(building.needs), "") << "the centre itself asks for no level";

    GamePlayerTechnologyOne technology;
    technology.getOneTechnologyInfobyNumber(1, 5, 0);
    EXPECT_EQ(missing(technology.needs), "Reputation 0 / 1");
    technology.getOneTechnologyInfobyNumber(1, 5, 1);
    EXPECT_EQ(missing(technology.needs), "");
}

TEST_F(RulesTest, RefitsAskForTheOldShips) {
    player().playerResourcesInfo.amounts.fill(1'000'000'000);
    player().playerShipInfo.setShipQuantity(1, 3);
    GamePlayerShipOne ship;
    ship.getOneShipInfobyIndex(2, 60);
    EXPECT_EQ(missing(ship.refitNeeds(3)), "");
    EXPECT_NE(missing(ship.refitNeeds(4)).find(" 3 / 4"), std::string::npos);
}

TEST_F(RulesTest, RewardsAreGivenAndShown) {
    player().playerCommanderInfo.rank = 3;
    player().playerCommanderInfo.popularityLevel = 20;
    const int ships = player().playerShipInfo.getShipQuantity(19);
    player().playerResourcesInfo.amounts.fill(2'147'483'640);
    give(player(), loginReward(player(), 7));
    EXPECT_EQ(player().playerCommanderInfo.popularity, 150);
    EXPECT_EQ(player().playerShipInfo.getShipQuantity(19), ships + 2);
    EXPECT_EQ(player().playerResourcesInfo.getdiamondNumber(), 2'147'483'647) << "a sum ends at its limit";
    EXPECT_EQ(loginReward(player(), 8), (Rewards{{RewardKind::Reputation, 0, 150}}));

    for (int draw : {1, 2, 3}) {
        int before = 0;
        for (std::size_t place = 0; place < prizesOf(draw).size(); ++place) {
            EXPECT_GT(prizesOf(draw)[place].upTo, before);
            before = prizesOf(draw)[place].upTo;
            const Thing thing = thingOf(prizeAt(draw, static_cast<int>(place)));
            EXPECT_FALSE(thing.name.empty() || thing.icon.empty() || thing.description.empty()) << place;
        }
        EXPECT_EQ(before, 10'000);
        EXPECT_EQ(prizeAt(draw, 100), Reward{});
    }
    EXPECT_EQ(prizeAt(1, 7), (Reward{RewardKind::Ship, 2, 1}));
    EXPECT_EQ(prizeAt(2, 7), (Reward{RewardKind::Item, 506, 1}));

    for (int kind = 1; kind <= static_cast<int>(RewardKind::Money); ++kind) {
        const Thing thing = thingOf({static_cast<RewardKind>(kind), 1, 1});
        EXPECT_FALSE(thing.name.empty() || thing.icon.empty()) << kind;
    }
    for (int row = 0; row < TaskLib.rows(); ++row)
        for (const Reward& reward : taskReward(row)) EXPECT_NE(reward.kind, RewardKind::None) << row;
}

TEST_F(RulesTest, ListsOfRewardsAreReadAsRepliesBringThem) {
    using enum RewardKind;
    EXPECT_EQ(rewardsOfCode("99990010000100020"), (Rewards{{Crystals, 0, 10}, {Item, 1, 2}}));
    EXPECT_EQ(rewardsOfNotice("999990005010024000010202100003500000000"),
              (Rewards{{Crystals, 0, 50}, {Ship, 24, 1}, {Item, 2021, 3}}));
    EXPECT_EQ(rewardsOfNotice("5000000001"), (Rewards{{}}));
}

TEST(Repairs, OnlyTheSumIsRounded) {
    struct Case {
        std::vector<std::pair<int, int>> damaged;  // index and ships
        int index, money, crystals;
    };
    constexpr int kMost = std::numeric_limits<int>::max();
    const Case cases[] = {
        {{}, 0, 0, 0},
        {{{1, 3}}, 1, 15, 1},
        {{{1, 11}, {2, 4}}, 1, 55, 2},
        {{{5, 10}}, 0, 160'000, 5},
        {{{1, 1}, {6, 1}, {2, 1}, {7, 1}, {3, 1}}, 0, 5 + 5 + 38 + 38 + 283, 1},
        {{{1, 1}, {6, 1}, {2, 1}, {7, 1}, {3, 2}}, 0, 5 + 5 + 38 + 38 + 2 * 283, 2},
        {{{5, kMost}, {10, kMost}, {1, -9}}, 0, kMost, kMost},
    };
    for (const auto& [damaged, index, money, crystals] : cases) {
        GamePlayerShipInfoPK ships;
        for (auto [ship, count] : damaged) ships.setPKShipQuantity(ship, count);
        const RepairPrice price = repairPrice(ships, index);
        EXPECT_EQ(price.money, money);
        EXPECT_EQ(price.crystals, crystals);
    }
}

// A line for each duty of who acts, a column for that of the other one: what he may do with him.
TEST(AllianceRules, TheLeaderRanksAndADeputyRemovesMembers) {
    using namespace alliance;
    const char* const kAllowed[][3] = {{"", "134", "124"}, {"", "", "4"}, {"", "", ""}};
    for (int own : {Leader, Deputy, Member})
        for (int other : {Leader, Deputy, Member}) {
            std::string allowed;
            for (int action = -1; action < 9; ++action)  // whatever a request may say
                if (may(own, other, action)) allowed += std::to_string(action);
            EXPECT_EQ(allowed, kAllowed[own - 1][other - 1]) << own << ' ' << other;
        }
}
