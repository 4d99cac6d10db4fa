#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/base/Shared.h"
#include "engine/service/Files.h"
#include "game/GameplayerOne/GameBuildingRefresh.h"
#include "game/GameplayerOne/GameFightOne.h"
#include "game/GameplayerOne/GamePlayerPropOne.h"
#include "game/GameplayerOne/GamePlayerServiceOne.h"
#include "game/GameplayerOne/GamePlayerShipOne.h"
#include "game/GameplayerOne/GamePlayerSkillOne.h"
#include "game/GameplayerOne/GamePlayerTechnologyOne.h"
#include "game/GameplayerOne/GameResGroupOne.h"
#include "game/GameplayerOne/GameUnionTechnologyOne.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/core/RecordCutter.h"
#include "game/rules/Contents.h"
#include "game/tables/Catalogue.h"
#include "game/tables/ItemIds.h"
#include "tests/support/SamplePlayer.h"

using testing::AllOf;
using testing::HasSubstr;

namespace {

constexpr long long kNow = 1'800'000'000;

// Reads the English texts.
class ViewModelsTest : public testing::Test {
protected:
    ViewModelsTest() {
        resetShared();
        setDataVersion("113");
        clock::set(kNow);
        files::setAssetFolder(BUILD_FOLDER "/assets");
        GameBaseTextLoader::sharedGameBaseTextLoaderWithSetList(
            "config_translation_en.plist|translation_en.plist");
        player().m_lParseTime = kNow;
        player().playerResourcesInfo.amounts.fill(0);
    }
    ~ViewModelsTest() override {
        clock::release();
        resetShared();
    }

    static GamePlayerInfo& player() { return *GamePlayerInfo::sharedGamePlayerInfo(); }
    static auto& resources() { return player().playerResourcesInfo.amounts; }
    static void own(int item, int count) { player().playerPropInfo.setPropQuantity_By_PropID(item, count); }
};

const std::string kBattle(223, '0');

}  // namespace

TEST_F(ViewModelsTest, BuildingsTellTheirNextLevel) {
    build(player().playerBuildingInfo, {{1, 1}, {4, 2}, {5, -1}, {16, 29}, {17, 60}, {46, 1}}, "1301");
    GamePlayerBuildingOne view;
    ASSERT_EQ(view.getOneBuildingInfobyNumber(16), 0);
    EXPECT_EQ(view.name, "Metal Factory");
    EXPECT_EQ(view.costs, (Costs{694'000, 2'770'000, 1'390'000}));
    EXPECT_EQ(view.upgradeSeconds, 16'400);
    EXPECT_TRUE(view.isDemolishable);
    player().playerTechnologyInfo.set_technology(23, 10);
    view.getOneBuildingInfobyNumber(16);
    EXPECT_EQ(view.upgradeSeconds, 16'400 * 100 / 150 + 1);

    ASSERT_EQ(view.getOneBuildingInfobyNumber(17), 0);
    EXPECT_EQ(view.level, view.maximumLevel);
    EXPECT_EQ(view.costs, Costs{});
    EXPECT_EQ(view.upgradeSeconds, 0);

    // What each building makes in an hour, and stores.
    struct Case {
        int number, type, unlockLevel;
        const char* makes;
        const char* stores;
    };
    for (auto [number, type, unlockLevel, makes, stores] : {Case{1, 7, 1, " 300 ", " 5.00K"},
                                                            {4, 10, 6, "", " 6.30K"},
                                                            {5, 10, 11, "", " 2.10K"},
                                                            {46, 4, 0, " 60 ", " 10.5K"},
                                                            {47, 4, 0, " 60 ", " 10.5K"},
                                                            {19, 1, 0, " 240 ", " 8.40K"},
                                                            {11, 6, 1, "warships", ""}}) {
        SCOPED_TRACE(number);
        ASSERT_EQ(view.getOneBuildingInfobyNumber(number), 0);
        EXPECT_EQ(view.type, type);
        EXPECT_EQ(view.unlockLevel, unlockLevel);
        EXPECT_THAT(view.description, AllOf(HasSubstr(makes), HasSubstr(stores)));
        EXPECT_FALSE(view.icon.empty() || view.picture.empty());
    }
    for (int number : {14, 15, 18, 0, 51, -3}) {
        EXPECT_EQ(view.getOneBuildingInfobyNumber(number), -1) << number;
        EXPECT_EQ(view.number, number) << "a screen can ask again";
        EXPECT_TRUE(view.name.empty() && view.type == 0);
    }
}

TEST_F(ViewModelsTest, BuildingsKnowTheirJob) {
    build(player().playerBuildingInfo, {{2, 3}, {3, 1}});
    player().playerWorkingInfo.buildings = {{{2, 0, 100}, {3, 0, 30}}};
    clock::advance(30);
    GamePlayerBuildingOne view;
    view.getOneBuildingInfobyNumber(2);
    EXPECT_TRUE(view.isBusy && !view.isIdle);
    EXPECT_EQ(view.secondsLeft, 70);
    view.getOneBuildingInfobyNumber(3);
    EXPECT_FALSE(view.isBusy) << "over, though the server has not said so yet";
    EXPECT_FALSE(view.isIdle) << "until then it takes no other";
    view.getOneBuildingInfobyNumber(1);
    EXPECT_TRUE(view.isIdle);
}

TEST_F(ViewModelsTest, EmptyPlotsOfferFactories) {
    build(player().playerBuildingInfo, {});
    player().playerWorkingInfo.buildings[0] = {20, 0, 100};
    for (int type : {1, 2, 3}) {
        GamePlayerBuildingOne view;
        ASSERT_EQ(view.getOneBuildingInfobyType(20, type), 0);
        EXPECT_EQ(view.number, 20);
        EXPECT_EQ(view.type, type);
        EXPECT_TRUE(view.isBusy && view.isDemolishable && view.upgradeSeconds > 0 && !view.icon.empty());
    }
    GameBuildingRefresh& refresh = *GameBuildingRefresh::sharedGameBuildingRefresh();
    EXPECT_EQ(refresh.getOneBuildingInfobyType(20, 1), 0);
    EXPECT_EQ(refresh.costs, (Costs{1, 6, 3}));
    EXPECT_EQ(GamePlayerBuildingOne::sharedGamePlayerBuildingOne()->number, 0);
    for (int type : {0, 4}) EXPECT_EQ(refresh.getOneBuildingInfobyType(20, type), -1);
}

TEST_F(ViewModelsTest, ShipsAreKnownByIndexIdAndPlaceInTheLists) {
    GamePlayerShipOne view;
    for (int order = 1; order <= 28; ++order) {
        ASSERT_EQ(view.getOneShipInfobyNumber(order, 60), 0);
        EXPECT_EQ(view.getShipIndexByShipType(std::to_string(view.id)), view.index);
        EXPECT_TRUE(view.isUnlocked);
        EXPECT_FALSE(view.name.empty() || view.description.empty() || view.icon.empty());
    }
    for (const char* id : {"", "10008", "20101", "10001 ", "1"})
        EXPECT_EQ(view.getShipIndexByShipType(id), 0);
    EXPECT_EQ(view.getOneShipInfobyNumber(0, 60), 0);
    EXPECT_EQ(view.index, 1);
    for (int index : {0, 29}) {
        EXPECT_EQ(view.getOneShipInfobyIndex(index, 60), -1);
        EXPECT_TRUE(view.name.empty());
    }
}

TEST_F(ViewModelsTest, ShipsTellWhatTheyTakeAndGain) {
    GamePlayerShipOne view;
    view.getOneShipInfobyIndex(2, 0);
    EXPECT_EQ(view.buildSeconds, 241);
    EXPECT_EQ(view.attackBonus + view.lifeBonus, "0.000.00");
    view.getOneShipInfobyNumber(5, 0);
    EXPECT_EQ(view.buildSeconds, 240) << "the lists round to the second";
    player().playerTechnologyInfo.set_technology(26, 7);
    view.getOneShipInfobyNumber(5, 13);
    EXPECT_EQ(view.buildSeconds, 120);
    EXPECT_TRUE(view.isUnlocked);
    view.getOneShipInfobyNumber(5, 12);
    EXPECT_FALSE(view.isUnlocked);

    player().playerTechnologyInfo.set_technology(1, 10);
    player().playerTechnologyInfo.set_technology(2, 20);
    for (auto [skill, level] : {std::pair(5, 3), {9, 4}, {1, 5}, {4, 6}})
        player().playerCommanderInfo.set_commanderSkillLevel(skill, level);
    player().m_C_Union.setUnionSkillLevel(std::string(18, '0') + "000001000002" + std::string(30, '0'));
    view.getOneShipInfobyIndex(2, 0);
    EXPECT_EQ(view.attackBonus, "3.85");  // 7 x 55 %
    EXPECT_EQ(view.lifeBonus, "91.52");   // 88 x 104 %
    EXPECT_EQ(view.hitBonus, 5);
    EXPECT_EQ(view.tenacityBonus, 7);
}

TEST_F(ViewModelsTest, ShipsAreBuiltAndRefittedAsFarAsThePlayerCanPay) {
    GamePlayerShipOne view;
    resources() = {1'000'000, 1'000'000, 2799, 1'000'000};
    view.getOneShipInfobyIndex(2, 60);
    EXPECT_EQ(view.buildable, 1);
    resources().fill(1'000'000'000);
    view.getOneShipInfobyIndex(2, 60);
    EXPECT_EQ(view.buildable, 100);

    player().playerShipInfo.setShipQuantity(1, 7);
    build(player().playerBuildingInfo, {{12, 12}});
    view.getOneShipInfobyIndex(2, 60);
    EXPECT_FALSE(view.isRefitYardReady);
    build(player().playerBuildingInfo, {{12, 13}});
    view.getOneShipInfobyIndex(2, 60);
    EXPECT_TRUE(view.isRefitYardReady);
    EXPECT_EQ(view.refitShip.id, 10001);
    EXPECT_EQ(view.refitShip.owned, 7);
    EXPECT_EQ(view.refittable, 7);

    player().playerShipInfo.setShipQuantity(5, 50);
    own(itemId::kMedal, 10);
    build(player().playerBuildingInfo, {{13, 29}});
    view.getOneShipInfobyIndex(22, 60);
    EXPECT_TRUE(view.isRefitYardReady);
    EXPECT_EQ(view.refitShip.id, 10005);
    EXPECT_EQ(view.refitItem.name, "Medal");
    EXPECT_EQ(view.refitItem.count, 3);
    EXPECT_EQ(view.refittable, 3);

    view.getOneShipInfobyIndex(1, 60);
    EXPECT_EQ(view.refitShip.id + view.refitShip.count + view.refittable, 0);
}

TEST_F(ViewModelsTest, ItemsAreKnownByTheirPlaceInTheBag) {
    GamePlayerPropOne view;
    own(2001, 4);
    struct Case {
        const char* version;
        int position, result, id;
        bool isHighlighted;
    };
    for (const Case& each : {Case{"112", 30, 0, 10, false},
                             {"112", 32, -1, 2001, false},
                             {"113", 32, 0, 2009, false},
                             {"113", 34, 0, 510, true},
                             {"113", 85, 0, 2030, false},
                             {"113", 86, -1, 2001, false},
                             {"113", 0, -1, 2001, false},
                             {"113", 1, 0, 2001, true}}) {
        SCOPED_TRACE(each.version + std::string(" ") + std::to_string(each.position));
        setDataVersion(each.version);
        EXPECT_EQ(view.getOnepropInfobyIndex(each.position), each.result);
        EXPECT_EQ(view.id, each.id);
        EXPECT_EQ(view.isHighlighted, each.isHighlighted);
        EXPECT_EQ(view.owned, each.position == 1 ? 4 : 0);
    }
    view.getOnepropInfobyPropID(2);
    EXPECT_TRUE(view.isUsable);
    EXPECT_EQ(view.price, 6);
    EXPECT_FALSE(view.name.empty() || view.description.empty() || view.icon.empty());
}

TEST_F(ViewModelsTest, WhatOpensNamesWhatItHolds) {
    GamePlayerPropOne view;
    const std::pair<int, const char*> cases[] = {
        {1, "Open it for Metal ×10.0K."},
        {12, "Metal ×20.0K, Oil ×20.0K, Silicon ×20.0K, Gold ×20.0K, Medal ×5 and Command Order."},
        {15, "Holds one of these, by chance: Command Order ×3, Medal ×15 or Gold ×500K."},
        {2010, "Only one pack of this kind for each commander: Medal ×20, Gold ×100K and Command Order ×2."},
    };
    for (auto [item, text] : cases) {
        view.getOnepropInfobyPropID(item);
        EXPECT_THAT(view.description, HasSubstr(text));
    }
    constexpr int kBoosts = 1;
    for (int row = 0; row < PropLib.rows(); ++row) {
        view.getOnepropInfobyPropID(PropLib.number(row));
        EXPECT_EQ(!contentsOf(view.id).rewards.empty(), view.isUsable && view.kind != kBoosts) << view.id;
        EXPECT_EQ(view.description.find("%s"), std::string::npos) << view.description;
    }
}

TEST_F(ViewModelsTest, BoostsAreMadeForMoneyAndMedals) {
    GamePlayerServiceOne view;
    struct Case {
        int money, medals, producible;
    };
    for (auto [money, medals, producible] :
         {Case{0, 50, 0}, {35'000, 50, 3}, {35'000, 2, 2}, {1'000'000, 50, 10}}) {
        resources()[GamePlayerResourcesInfo::Money] = money;
        own(itemId::kMedal, medals);
        ASSERT_EQ(view.getOnepropInfobyNumber(1), 0);
        EXPECT_EQ(view.producible, producible);
    }
    EXPECT_EQ(view.id, 501);
    EXPECT_EQ(view.seconds, 28'800);
    EXPECT_EQ(view.medalName, "Medal");
    view.getOnepropInfobyNumber(9);
    EXPECT_FALSE(view.isProducible);
    EXPECT_EQ(view.producible, 0);
    for (int number : {0, 14}) EXPECT_EQ(view.getOnepropInfobyNumber(number), -1);
}

TEST_F(ViewModelsTest, SkillsAskForLevelsAndMedals) {
    GamePlayerCommanderInfo& commander = player().playerCommanderInfo;
    GamePlayerSkillOne& view = *GamePlayerSkillOne::sharedGamePlayerSkillOne();
    commander.level = 13;
    commander.set_commanderSkillLevel(5, 12);
    own(itemId::kMedal, 12);
    ASSERT_EQ(view.getOneskillInfobyNumber(5), 0);
    EXPECT_EQ(view.effectLine, "Battleship attack +12%");
    EXPECT_EQ(view.levelNeeded, 13);
    EXPECT_EQ(view.medalsNeeded, 13);
    EXPECT_FALSE(view.isUpgradable);
    own(itemId::kMedal, 13);
    EXPECT_EQ(GamePlayerSkillOne::sharedGamePlayerSkillOne()->medals, 13);
    view.getOneskillInfobyNumber(5);
    EXPECT_TRUE(view.isUpgradable);

    commander.set_commanderSkillLevel(5, 70);
    view.getOneskillInfobyNumber(5);
    EXPECT_EQ(view.levelNeeded + view.medalsNeeded, 140);
    EXPECT_FALSE(view.isUpgradable);
    for (int index : {0, 13}) EXPECT_EQ(view.getOneskillInfobyNumber(index), -1);
}

TEST_F(ViewModelsTest, TechnologiesAreResearchedBelowTheCentreAndThePopularity) {
    GamePlayerTechnologyOne view;
    ASSERT_EQ(view.getOneTechnologyInfobyNumber(1, 5, 60), 0);
    EXPECT_EQ(view.costs, (Costs{0, 0, 500, 1000, 600}));
    EXPECT_EQ(view.seconds, 360 * 100 / 125 + 1);
    EXPECT_FALSE(view.isUpgradable) << "no money";
    resources().fill(1'000'000);
    player().playerTechnologyInfo.set_technology(1, 3);
    struct Case {
        int centre, cap;
        bool isUpgradable;
    };
    for (auto [centre, cap, isUpgradable] : {Case{4, 4, true}, {3, 60, false}, {60, 3, false}}) {
        view.getOneTechnologyInfobyNumber(1, centre, cap);
        EXPECT_EQ(view.isUpgradable, isUpgradable) << centre << " " << cap;
    }
    view.getOneTechnologyInfobyNumber(7, 11, 60);
    EXPECT_FALSE(view.isUpgradable) << "opens at level 12";

    player().playerWorkingInfo.research = {{{1, 0, 50}, {2, 0, 0}}};
    resources().fill(0);
    clock::advance(20);
    view.getOneTechnologyInfobyNumber(1, 60, 60);
    EXPECT_TRUE(view.isResearching && view.isUpgradable);
    EXPECT_EQ(view.secondsLeft, 30);
    view.getOneTechnologyInfobyNumber(2, 60, 60);
    EXPECT_TRUE(view.isResearching);
    clock::advance(30);
    view.getOneTechnologyInfobyNumber(1, 60, 60);
    EXPECT_FALSE(view.isResearching);

    EXPECT_EQ(view.getOneTechnologyInfobyNumber(9, 60, 60), 0);
    EXPECT_TRUE(!view.isAvailable && view.name.empty());
    for (int number : {0, 27}) EXPECT_EQ(view.getOneTechnologyInfobyNumber(number, 60, 60), -1);
}

TEST_F(ViewModelsTest, AllianceSkillsFollowTheAlliance) {
    GameUnionTechnologyOne view;
    struct Case {
        int number, allianceLevel, level, pointsNeeded;
        bool isUpgradable, isAllianceReady;
    };
    for (const Case& each : {Case{0, 7, 7, 560, true, true},
                             {0, 60, 60, 4800, false, true},
                             {1, 4, 3, 160, true, true},
                             {1, 3, 3, 160, false, false},
                             {5, 60, 60, 0, false, true},
                             {10, 2, 0, 40, true, true}}) {
        SCOPED_TRACE(each.number);
        ASSERT_EQ(view.getUnionTechnologyInfobyNumber(each.number, each.allianceLevel, each.level, 12), 0);
        EXPECT_EQ(view.pointsNeeded, each.pointsNeeded);
        EXPECT_EQ(view.isUpgradable, each.isUpgradable);
        EXPECT_EQ(view.isAllianceReady, each.isAllianceReady);
        EXPECT_EQ(view.points, 12);
        EXPECT_FALSE(view.icon.empty());
    }
    for (int number : {-1, 11}) EXPECT_EQ(view.getUnionTechnologyInfobyNumber(number, 60, 0, 0), -1);
}

TEST_F(ViewModelsTest, FactoriesOfAResourceAreGrouped) {
    build(player().playerBuildingInfo, {{16, 3}, {17, 1}, {19, 2}, {46, 4}}, "12110");
    player().playerWorkingInfo.buildings[0] = {18, 0, 100};
    GameResGroupOne view;
    EXPECT_EQ(view.getGameResGroupOnebyTpye(1), 20);
    EXPECT_EQ(view.plots, (std::vector{16, 18, 19}));
    EXPECT_EQ(view.getGameResGroupOnebyTpye(4), 47);
    EXPECT_EQ(view.plots, std::vector{46});
    EXPECT_EQ(view.getGameResGroupOnebyTpye(5), 0);
    EXPECT_TRUE(view.plots.empty());
}

TEST_F(ViewModelsTest, FightsTellTheirSidesAndRewards) {
    GameFightOne fight;
    player().m_strNickName = "Wolf";
    ASSERT_EQ(fight.getCheckPointFight(kBattle, 2, 1), 0);
    EXPECT_EQ(fight.kind, FightType::CheckPoint);
    EXPECT_EQ(fight.attacker + " " + fight.enemy, "Wolf Enemy Fleet");
    EXPECT_EQ(fight.experience, 5);
    EXPECT_EQ(fight.rewardName, "Medal");
    player().playerTechnologyInfo.set_technology(20, 10);
    for (auto [checkPoint, item] : {std::pair(176, 2021), {177, 2007}, {178, 2008}}) {
        GamePlayerPropOne reward;
        reward.getOnepropInfobyPropID(item);
        ASSERT_EQ(fight.getCheckPointFight(kBattle, 1, checkPoint), 0);
        EXPECT_EQ(fight.rewardName, reward.name);
    }
    fight.getCheckPointFight(kBattle, 0, 256);
    EXPECT_EQ(fight.experience, 209'010 * 3 / 2);
    EXPECT_TRUE(fight.rewardIcon.empty() && fight.rewardCount == 0);

    struct Case {
        const char* kind;
        int id;
        const char* name;
    };
    for (auto [kind, id, name] : {Case{"1", 2021, "Medal"}, {"2", 20101, ""}, {"2", 0, ""}, {"3", 1, ""}}) {
        ASSERT_EQ(fight.getArenaFight(kBattle, "Shark", kind, id), 0);
        EXPECT_EQ(fight.rewardName, name);
        EXPECT_EQ(fight.rewardCount, *name ? 1 : 0);
    }
    fight.getArenaFight(kBattle, "Shark", "2", 10011);
    EXPECT_EQ(fight.rewardIcon, "ship_icon_qian_ting_1.png");

    ASSERT_EQ(fight.getUnionFight(kBattle, 77, 2), 0);
    EXPECT_EQ(fight.enemy, "Undertow Hunter");
    EXPECT_EQ(fight.stage, 2);
    ASSERT_EQ(fight.getPlayerFight(kBattle, 2, "Shark", "Wolf"), 0);
    EXPECT_EQ(fight.side, 2);
    EXPECT_EQ(fight.battle, kBattle);

    const std::string tooShort(222, '0');
    EXPECT_EQ(fight.getPlayerFight(tooShort, 1, "", ""), -1);
    EXPECT_EQ(fight.kind, FightType::None);
    EXPECT_EQ(fight.getCheckPointFight(tooShort, 1, 1), -1);
    EXPECT_EQ(fight.getArenaFight(tooShort, "", "1", 1), -1);
    EXPECT_EQ(fight.getUnionFight(tooShort, 1, 1), -1);
    for (int checkPoint : {0, 257}) EXPECT_EQ(fight.getCheckPointFight(kBattle, 1, checkPoint), -1);
}
