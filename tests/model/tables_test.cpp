#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <cctype>
#include <set>

#include "engine/base/Text.h"
#include "engine/service/Files.h"
#include "engine/service/PropertyList.h"
#include "game/tables/Catalogue.h"
#include "game/tables/Levels.h"
#include "game/tables/WordLists.h"
#include "tests/support/Placeholders.h"

TEST(ShipLib, FindsEveryShipByItsId) {
    ASSERT_EQ(ShipLib.rows(), 2075);
    for (int row = 0; row < ShipLib.rows(); ++row)
        EXPECT_EQ(ShipLib.row(ShipLib.number(row, ShipLib.id)), row);

    const std::pair<int, int> cases[] = {{1, 0},     {20, 19},   {21, 1595}, {28, 1602},
                                         {0, 0},     {-7, 0},    {10008, 0}, {10046, 0},
                                         {20000, 0}, {26238, 0}, {29900, 0}, {40000, 0}};
    for (auto [id, row] : cases) EXPECT_EQ(ShipLib.row(id), row) << id;
}

TEST(Catalogue, FindsRowsByIdAndLevel) {
    for (int row = 0; row < PropLib.rows(); ++row)
        ASSERT_EQ(PropLib.row(PropLib.number(row, PropLib.id)), row) << "PropTable::row has other ids";
    for (int id : {0, 20, 421, 1007, 9999}) EXPECT_EQ(PropLib.row(id), 0) << id;

    for (int row = 0; row < BuildingCostTable.rows(); ++row) {
        const int type = BuildingCostTable.number(row, BuildingCostTable.type);
        EXPECT_EQ(BuildingCostTable.row(type, BuildingCostTable.number(row, BuildingCostTable.level)), row);
    }
    for (auto [type, level] : {std::pair(1, 60), {1, -1}, {9, 2}, {11, 0}, {0, 0}, {16, 0}})
        EXPECT_EQ(BuildingCostTable.number(BuildingCostTable.row(type, level), BuildingCostTable.seconds), 0);

    for (int row = 0; row < TechnologyCostTable.rows(); ++row) {
        const int technology = TechnologyCostTable.number(row, TechnologyCostTable.technology);
        const int level = TechnologyCostTable.number(row, TechnologyCostTable.level);
        EXPECT_EQ(TechnologyCostTable.row(technology, level), row);
    }
    EXPECT_EQ(TechnologyCostTable.row(27, 0), -1);
    EXPECT_EQ(WorldIslandLib.number(WorldIslandLib.row(4, 32), WorldIslandLib.id), 11332);
}

TEST(TaskLib, EndsEveryLineWithItsLastTaskAgain) {
    std::set<int> ids;
    int tasks = 0;
    for (int line : {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 22}) {
        int step = 0;
        for (; TaskLib.number(TaskLib.row(line, step), TaskLib.id) != 0; ++step)
            ids.insert(TaskLib.number(TaskLib.row(line, step), TaskLib.id));
        tasks += step;
        EXPECT_EQ(TaskLib.row(line, step + 50), TaskLib.row(line, step)) << line;
        EXPECT_EQ(TaskLib.text(TaskLib.row(line, step), TaskLib.nameKey),
                  TaskLib.text(TaskLib.row(line, step - 1), TaskLib.nameKey));
    }
    EXPECT_EQ(static_cast<int>(ids.size()), tasks) << "two tasks share an id";
    EXPECT_EQ(TaskLib.number(TaskLib.dailyRow(34), TaskLib.id), 1035);
    for (int row : {TaskLib.dailyRow(35), TaskLib.dailyRow(-1), TaskLib.row(17, 0), TaskLib.row(0, 0)})
        EXPECT_EQ(row, -1);
}

TEST(Catalogue, RefersOnlyToWhatExists) {
    for (int row = 0; row < BossLib.rows(); ++row)
        for (int stack = 0; stack < 6; ++stack) {
            const int slot = stack * BossLib.slotColumns;
            const int ship = ShipLib.row(BossLib.number(row, BossLib.ship + slot));
            EXPECT_GT(ship, 0);
            EXPECT_EQ(BossLib.number(row, BossLib.attack + slot), ShipLib.number(ship, ShipLib.attack));
            EXPECT_EQ(BossLib.number(row, BossLib.life + slot), ShipLib.number(ship, ShipLib.life));
        }
    for (int row = 0; row < CheckPointTable.rows(); ++row)
        for (int stack = 0; stack < 6; ++stack) {
            const int id = CheckPointTable.number(row, CheckPointTable.ship + 2 * stack);
            const int count = CheckPointTable.number(row, CheckPointTable.count + 2 * stack);
            EXPECT_EQ(id == 0, count == 0) << row;
            EXPECT_TRUE(count <= 999 && (id == 0 || ShipLib.number(ShipLib.row(id), ShipLib.life) > 0))
                << row;
        }
    for (int index = 2; index <= 28; ++index) {
        const auto source = splitText(ShipLib.text(ShipLib.row(index), ShipLib.refitSource), "|");
        const int ship = readNumber(source.back());
        EXPECT_EQ(ship == 0, index % 5 == 1 && index <= 20) << index;
        EXPECT_TRUE(ship == 0 || ShipLib.number(ShipLib.row(ship), ShipLib.id) == ship) << index;
    }
}

TEST(Balance, AHigherTierIsStrongerInASlot) {
    for (int shipClass = 0; shipClass < 4; ++shipClass) {
        double before = 0;
        for (int tier = 1; tier <= 7; ++tier) {
            const int row = ShipLib.row(10000 + 10 * shipClass + tier);
            const double strength =
                1.0 * ShipLib.number(row, ShipLib.attack) * ShipLib.number(row, ShipLib.life);
            EXPECT_GT(strength, before) << ShipLib.text(row, ShipLib.id);
            before = strength;
        }
    }
}

// An upgrade that no storage can hold would end the game for a player.
TEST(Balance, AnIslandCanStoreWhatItsNextLevelCosts) {
    for (int row = 0; row < BuildingCostTable.rows(); ++row) {
        const int type = BuildingCostTable.number(row, BuildingCostTable.type);
        const bool afterAllOthers = type == 15;
        const int level =
            afterAllOthers ? 60 : std::max(1, BuildingCostTable.number(row, BuildingCostTable.level));
        for (int resource = 0; resource < 3; ++resource) {
            const int shared =
                buildingCapacity(7, level) + (level > 10 ? 2 * buildingCapacity(10, level) : 0);
            const int factories = std::min(8, level) * buildingCapacity(1 + resource, level);
            EXPECT_LE(BuildingCostTable.number(row, BuildingCostTable.metal + resource), shared + factories)
                << "type " << type << " from level " << level;
        }
    }
}

TEST(Levels, BuildingsMakeAndStoreThreeDigitsOfTheirRule) {
    const std::array<int, 4> cases[] = {// type, level, output, capacity
                                        {1, 1, 4, 8400},
                                        {1, 2, 12, 25200},
                                        {1, 60, 7320, 15400000},
                                        {2, 60, 5490, 11500000},
                                        {3, 60, 3660, 7690000},
                                        {4, 60, 1830, 19200000},
                                        {5, 45, 1030, 10900000},
                                        {7, 1, 5, 5000},
                                        {7, 2, 10, 6300},
                                        {7, 60, 300, 3840000},
                                        {10, 1, 0, 2100},
                                        {10, 3, 0, 12600},
                                        {7, 0, 0, 0},
                                        {7, 61, 0, 0},
                                        {6, 5, 0, 0}};
    for (auto [type, level, output, capacity] : cases) {
        EXPECT_EQ(buildingOutput(type, level), output) << type << " at level " << level;
        EXPECT_EQ(buildingCapacity(type, level), capacity) << type << " at level " << level;
    }
}

TEST(Levels, ReadWithTheLevelItself) {
    EXPECT_EQ(CommanderExpTable[1], 100);
    EXPECT_EQ(CommanderExpTable[70], 105842100);
    EXPECT_EQ(CommanderExpTable[0] + CommanderExpTable[71] + CommanderExpTable[-5], 0);
    EXPECT_EQ(TaskCheckPointTable[0], 1);
    EXPECT_EQ(TaskShipCountTable[63], 320);
    EXPECT_EQ(TaskShipCountTable[64], 0) << "the longer table beside it goes on";
    EXPECT_EQ(RankLevelTable[0], 0);
    EXPECT_EQ(RankUpCostTable[14], 35000000);
}

TEST(WordLists, HoldWhatNamesAndTheWorldNeed) {
    ASSERT_EQ(BannedWordLib.rows(), 238);
    EXPECT_EQ(BannedWordLib.text(0), "|");
    EXPECT_EQ(BannedWordLib.text(1), "FFFF");
    ASSERT_EQ(GivenNameLib.rows(), 988);
    ASSERT_EQ(FamilyNameLib.rows(), 809);

    for (const Table* names : {&GivenNameLib, &FamilyNameLib})
        for (int row = 0; row < names->rows(); ++row)
            EXPECT_TRUE(std::ranges::all_of(names->text(row, 2), [](char c) { return std::isalpha(c); }))
                << row;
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

namespace {

class Texts : public testing::Test {
protected:
    Texts() { engine::files::setAssetFolder(BUILD_FOLDER "/assets"); }
};

}  // namespace

TEST_F(Texts, SayTheSameInEveryLanguage) {
    const char* const tables[][3] = {
        {"translation_hans.plist", "translation_hant.plist", "translation_en.plist"},
        {"config_translation_hans.plist", "config_translation_hant.plist", "config_translation_en.plist"},
        {"faq_hans_qd.plist", "faq_hant_qd.plist", "faq_en.plist"}};
    for (const auto& [simplified, traditional, english] : tables) {
        const TextTable first = readPropertyList(simplified);
        for (const char* other : {traditional, english}) {
            const TextTable second = readPropertyList(other);
            EXPECT_EQ(second.size(), first.size()) << other;
            for (const auto& [key, text] : first) {
                const auto found = second.find(key);
                if (found == second.end() || found->second.empty() || text.empty())
                    ADD_FAILURE() << key << " lacks a text in " << simplified << " or " << other;
                else
                    EXPECT_EQ(placeholders(found->second), placeholders(text)) << key << " in " << other;
            }
        }
    }
}

TEST_F(Texts, StandInOneAreaOnly) {
    for (const char* table : {"translation_en.plist", "config_translation_en.plist", "faq_en.plist"}) {
        const std::string content = engine::files::read(table).value_or("");
        std::size_t keys = 0;
        for (std::size_t at = 0; (at = content.find("<key>", at)) != std::string::npos; ++at) ++keys;
        EXPECT_EQ(readPropertyList(table).size(), keys) << table << " has two texts under one key";
    }
}

TEST_F(Texts, PassTheWordFilterThemselves) {
    for (const char* table : {"translation_hans.plist", "translation_hant.plist", "translation_en.plist"})
        for (const auto& [key, text] : readPropertyList(table))
            for (int word = 2; word < BannedWordLib.rows(); ++word)
                EXPECT_EQ(text.find(BannedWordLib.text(word)), std::string::npos) << key << ": " << text;
}

TEST_F(Texts, NameEverythingInTheCatalogue) {
    const TextTable texts = readPropertyList("translation_en.plist");
    const auto expectTexts = [&texts](const Table& table, std::initializer_list<int> columns) {
        for (int row = 0; row < table.rows(); ++row)
            for (int column : columns)
                EXPECT_TRUE(texts.contains(table.text(row, column))) << table.text(row, column);
    };
    expectTexts(ShipLib, {ShipLib.nameKey, ShipLib.descriptionKey});
    expectTexts(BuildingLib, {BuildingLib.nameKey, BuildingLib.descriptionKey});
    expectTexts(PropLib, {PropLib.nameKey, PropLib.descriptionKey});
    expectTexts(ServiceLib, {ServiceLib.nameKey, ServiceLib.descriptionKey});
    expectTexts(TechnologyLib, {TechnologyLib.nameKey, TechnologyLib.descriptionKey});
    expectTexts(SkillLib, {SkillLib.nameKey, SkillLib.descriptionKey, SkillLib.effectKey});
    expectTexts(UnionSkillLib,
                {UnionSkillLib.nameKey, UnionSkillLib.descriptionKey, UnionSkillLib.effectKey});
    expectTexts(TaskLib, {TaskLib.nameKey, TaskLib.descriptionKey, TaskLib.progressKind});
    expectTexts(WorldIslandLib, {WorldIslandLib.nameKey});
    expectTexts(BossLib, {BossLib.nameKey});
    expectTexts(StageLib, {StageLib.nameKey});
    for (int row = 0; row < TaskLib.rows(); ++row) {
        const auto rewards = splitText(TaskLib.text(row, TaskLib.rewards), "|");
        ASSERT_TRUE(rewards.size() % 3 == 0 && rewards.size() <= 12) << row;
        for (std::size_t i = 0; i < rewards.size(); i += 3)
            EXPECT_TRUE(texts.contains(rewards[i])) << rewards[i];
    }
}

TEST(Tables, CheckPointsLieApartOnTheirCharts) {
    const PositionTable& places = CheckPointPositionTable;
    ASSERT_EQ(places.rows(), 240);
    for (int row = 0; row < places.rows(); ++row) {
        const int x = places.number(row, places.x), y = places.number(row, places.y);
        EXPECT_TRUE(x >= 141 && x <= 1843 && y >= 83 && y <= 892) << row;
        if (row % 16 == 0) continue;
        const int dx = x - places.number(row - 1, places.x), dy = y - places.number(row - 1, places.y);
        EXPECT_GT(dx * dx + dy * dy, 170 * 170) << row;
    }
}
