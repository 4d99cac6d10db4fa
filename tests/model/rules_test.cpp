#include <gtest/gtest.h>

#include "engine/base/Shared.h"
#include "engine/service/Files.h"
#include "game/GameplayerOne/GamePlayerBuildingOne.h"
#include "game/GameplayerOne/GamePlayerShipOne.h"
#include "game/GameplayerOne/GamePlayerTechnologyOne.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/rules/Needs.h"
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
        const Needs found = needsOf(costs, count);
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
