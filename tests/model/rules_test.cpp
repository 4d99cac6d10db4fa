/*
 * Checks that the rules of the game agree with the texts shown to the player and with the amounts
 * that are asked or given. The fixture loads the real assets and the English texts; the tests then
 * set up the shared player, let a rule work on it and compare needs, rewards or wording. Objects
 * that hold needs work them out when they are loaded, so they are loaded again after the player
 * changes. Repairs and alliance rights work on plain values and do without the fixture.
 */
#include <gtest/gtest.h>

#include <limits>
#include <map>
#include <regex>

#include "engine/base/Shared.h"
#include "engine/service/Files.h"
#include "game/GameplayerOne/GamePlayerBuildingOne.h"
#include "game/GameplayerOne/GamePlayerShipOne.h"
#include "game/GameplayerOne/GamePlayerTaskOne.h"
#include "game/GameplayerOne/GamePlayerTechnologyOne.h"
#include "game/GameplayerOne/Thing.h"
#include "game/Gameplayerinfo/GamePlayerArena.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/Gameplayerinfo/TaskProgress.h"
#include "game/UI/Campaign/Islands.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/core/GameQenHelper.h"
#include "game/core/Languages.h"
#include "game/rules/Alliance.h"
#include "game/rules/Needs.h"
#include "game/rules/Prices.h"
#include "game/rules/Repairs.h"
#include "game/rules/Rewards.h"
#include "game/tables/Catalogue.h"
#include "game/tables/Levels.h"
#include "tests/support/SamplePlayer.h"

namespace {

class RulesTest : public testing::Test {
protected:
    // The order matters: the shared objects go first, and the asset folder must be known before
    // the loader opens its lists. English is loaded because several tests compare whole phrases.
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

// Whether a text has a number, in figures or in words.
bool tells(const std::string& text, int number) {
    // Small numbers are often spelled out. The English words need \b so that "one" is not found in
    // "none"; Chinese has no spaces between words, so its characters are searched without it.
    static const std::map<int, std::string> kWords = {
        {1, "\\bone\\b|一"}, {2, "\\btwo\\b|两|兩"}, {3, "\\bthree\\b|三"},      {5, "\\bfive\\b|五"},
        {6, "\\bsix\\b|六"}, {10, "\\bten\\b|十"},   {15, "\\bfifteen\\b|十五"}, {500'000, "50万|50萬"}};
    const auto words = kWords.find(number);
    if (words != kWords.end() && std::regex_search(text, std::regex(words->second))) return true;
    // "500,000" becomes "500000" before the search. The pattern after it asks for a non-digit or
    // an end on both sides, so 5 is not found in 15.
    const std::string figures = std::regex_replace(text, std::regex("([0-9]),([0-9])"), "$1$2");
    return std::regex_search(figures, std::regex(formatText("(^|[^0-9])%d([^0-9]|$)", number)));
}

}  // namespace

// Those that are not filled in where they are shown.
TEST_F(RulesTest, TextsTellTheirNumbers) {
    constexpr int kBytes = 3;  // of a Chinese character
    const int fewest = GameQenHelper::kFewestNameBytes, most = GameQenHelper::kMostNameBytes;
    // The first list must be told in each language, the second in the Chinese texts alone. Limits
    // are kept in bytes, so they are divided by kBytes to get the characters a Chinese reader is
    // told about. The numbers come from the rules' own constants: changing one of those makes a
    // stale text fail here.
    const struct {
        const char* key;
        std::vector<int> numbers, inChinese;
    } cases[] = {
        {"alliance_list_scene_input_name", {alliance::kMostLetters}, {alliance::kLongestName / kBytes}},
        {"alliance_name_too_long", {alliance::kMostLetters, alliance::kLongestName / kBytes}, {}},
        {"allianceGrowDes", {alliance::kGiftsADay}, {}},
        {"donateRequestTip1", {alliance::kGiftsADay}, {}},
        {"donateRequestTip2", {alliance::pointsOfGift(0), alliance::pointsOfGift(1)}, {}},
        {"netretcode_E2", {price::kFoundAlliance}, {}},
        {"netretcode_E5", {GamePlayerUnionInfo::kApplications}, {}},
        {"role_name_length", {fewest, GameQenHelper::kLongestName}, {fewest / kBytes, most / kBytes}},
        {"netretcode_B5", {fewest, GameQenHelper::kLongestName, fewest / kBytes, most / kBytes}, {}},
        {"login_account_length_invalid", {}, {fewest / kBytes}},
        {"arena_notice_title1", {GamePlayerArena::kRest / 60, GamePlayerArena::fightsADay(0)}, {}},
        {"command_scene_info_9", {price::finishNow(60) - price::finishNow(0)}, {}},
        {"guide_tip_10", {kIslands}, {}},
        {"sample_prop_des_501", {kProductionBoost}, {}},
        {"sample_prop_des_506", {kBattleBoost}, {}},
        {"sample_prop_des_507", {kBattleBoost}, {}},
        {"sample_prop_des_508", {kSailingBoost}, {}},
        {"sample_prop_des_510", {kBattleBoost}, {}},
        {"sample_prop_des_511", {kBattleBoost}, {}},
        {"sample_prop_des_512", {kBattleBoost}, {}},
        {"sample_prop_des_513", {kBattleBoost}, {}},
    };
    for (const Language& language : kLanguages) {
        // Replaces the texts behind gameText for the whole process, so the key has to be looked up
        // after it.
        GameBaseTextLoader::sharedGameBaseTextLoaderWithSetList(language.textSet);
        const bool isChinese = std::string_view(language.name) != "en";
        for (const auto& [key, numbers, inChinese] : cases) {
            const std::string text = gameText(key);
            for (int number : numbers) EXPECT_TRUE(tells(text, number)) << number << ": " << text;
            if (!isChinese) continue;
            for (int number : inChinese) EXPECT_TRUE(tells(text, number)) << number << ": " << text;
        }
    }
    for (int place = PortUnlockLevelTable.first(); place <= PortUnlockLevelTable.last(); ++place) {
        const int level = PortUnlockLevelTable[place];
        // Level 1 is open from the start and needs no message. For the others the key is put
        // together from the level, so a changed table can ask for a text that does not exist.
        EXPECT_TRUE(level == 1 || !gameText(formatText("command_finish_tip_%d", level)).empty()) << level;
    }
}

TEST_F(RulesTest, TasksTellTheirGoals) {
    constexpr int kRanks = 5, kDailyTasks = 35;
    const std::vector<std::string> ranks = splitText(gameText("rankName"), ",");
    int told = 0;
    for (int line : GamePlayerTaskInfo::kLines) {
        if (line == 1 || line == 3) continue;  // the server alone has their goals
        GamePlayerTaskOne task;
        // A reference into the shared player, because both the task and taskGoal read the step
        // from there. The loop moves the player along the line and ends at the step where the task
        // has no id.
        int& step = player().playerTaskInfo.line(line)->step;
        for (step = 0; task.getOneTaskInfobyTaskType(line), task.id != 0; ++step, ++told) {
            const int goal = taskGoal(player(), line);
            if (goal == 1) continue;  // goes without saying
            // Ranks are told by name: goals count from 1 and the split list from 0. For the other
            // lines the number may stand in the name or in the description.
            EXPECT_TRUE(line == kRanks ? task.description.find(ranks[goal - 1]) != std::string::npos
                                       : tells(task.name + ' ' + task.description, goal))
                << goal << ": " << task.description;
        }
    }
    // If the tables failed to load, the loops would end at once and check nothing.
    EXPECT_GT(told, 500);
    for (int number = 0; number < kDailyTasks; ++number) {
        const int row = TaskLib.dailyRow(number), goal = TaskLib.number(row, TaskLib.goal);
        const std::string text = gameText(TaskLib.text(row, TaskLib.descriptionKey));
        EXPECT_TRUE(tells(text, goal)) << goal << ": " << text;
    }
}

TEST_F(RulesTest, TheFirstShortNeedIsTheReason) {
    // In the order metal, oil, two more and gold, with nothing of the last. The amounts equal some
    // of the costs below, to show that having exactly enough is enough.
    player().playerResourcesInfo.amounts = {612'000, 10, 10, 10, 1'030'000, 0};
    struct Case {
        Costs costs;
        int count;
        std::size_t needs;
        const char* missing;
    };
    // Costs of zero make no need: {612'000, 0, 10} gives two. With a count of 2, 10 oil become 20.
    // If metal and oil are both short, metal is named because it comes first. 2'000'000'000 * 100
    // does not fit an int and stops at 2'147'483'647, shown as 2.14B because the digits are cut,
    // not rounded.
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
    // More than any cost asked here, so a missing need can come from a level alone.
    player().playerResourcesInfo.amounts.fill(1'000'000'000);
    build(player().playerBuildingInfo, {{1, 5}, {2, 4}, {3, 5}, {4, 0}});
    GamePlayerBuildingOne building;
    building.getOneBuildingInfobyNumber(2);
    EXPECT_EQ(missing(building.needs), "");
    build(player().playerBuildingInfo, {{1, 5}, {2, 5}, {4, 0}});
    // The needs were worked out for the state before, so the building is loaded again. Going from
    // 5 to 6 now asks for a centre of level 6.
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
    // Three ships of the kind that index 2 is made from: a refit of three is met, one of four is
    // not, even with resources to spare.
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
    // Seven below the limit, so the crystals of the reward would overflow a plain addition.
    player().playerResourcesInfo.amounts.fill(2'147'483'640);
    give(player(), loginReward(player(), 7));
    // At level 20 the 150 stay as progress; at level 1 they would be spent on rising.
    EXPECT_EQ(player().playerCommanderInfo.popularity, 150);
    EXPECT_EQ(player().playerShipInfo.getShipQuantity(19), ships + 2);
    EXPECT_EQ(player().playerResourcesInfo.getdiamondNumber(), 2'147'483'647) << "a sum ends at its limit";
    EXPECT_EQ(loginReward(player(), 8), (Rewards{{RewardKind::Reputation, 0, 150}}));

    for (int draw : {1, 2, 3}) {
        int before = 0;
        for (std::size_t place = 0; place < prizesOf(draw).size(); ++place) {
            // The bounds are running totals. They must grow, or a prize could not be drawn, and
            // the last must be 10'000, or some draws would have no prize. A place past the end
            // gives an empty reward.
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
    // Four digits of id and four of count: 9999 stands for crystals, 0001 for item 1. The single
    // digit left at the end is not a reward.
    EXPECT_EQ(rewardsOfCode("99990010000100020"), (Rewards{{Crystals, 0, 10}, {Item, 1, 2}}));
    // Ten digits each here: one for the kind, four for the id, five for the count. "1002400001" is
    // one ship of index 24. The tail of nine digits is dropped as incomplete, while a whole group
    // of kind 5 gives one empty reward.
    EXPECT_EQ(rewardsOfNotice("999990005010024000010202100003500000000"),
              (Rewards{{Crystals, 0, 50}, {Ship, 24, 1}, {Item, 2021, 3}}));
    EXPECT_EQ(rewardsOfNotice("5000000001"), (Rewards{{}}));
}

TEST(Repairs, OnlyTheSumIsRounded) {
    // With index 0 the price covers all damaged ships, otherwise the one kind: eleven ships at 5
    // make 55, and the four of index 2 are left out.
    struct Case {
        std::vector<std::pair<int, int>> damaged;  // index and ships
        int index, money, crystals;
    };
    constexpr int kMost = std::numeric_limits<int>::max();
    // Five kinds with one ship each cost 1 crystal together; rounding up kind by kind would make
    // at least 5. One more ship of index 3 takes the sum over the next whole crystal. Huge counts
    // stop at the largest int, also beside a negative one.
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
    // Each text holds the action numbers that are allowed. Nobody may act on the leader or on an
    // equal, and a deputy has action 4 with members and nothing else. The duties count from 1,
    // hence the - 1 in the lookup.
    const char* const kAllowed[][3] = {{"", "134", "124"}, {"", "", "4"}, {"", "", ""}};
    for (int own : {Leader, Deputy, Member})
        for (int other : {Leader, Deputy, Member}) {
            std::string allowed;
            for (int action = -1; action < 9; ++action)  // whatever a request may say
                if (may(own, other, action)) allowed += std::to_string(action);
            EXPECT_EQ(allowed, kAllowed[own - 1][other - 1]) << own << ' ' << other;
        }
}
