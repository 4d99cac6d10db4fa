#include <gtest/gtest.h>

#include <set>

#include "engine/base/Text.h"
#include "engine/service/Files.h"
#include "engine/service/PropertyList.h"
#include "game/tables/Catalogue.h"
#include "game/tables/WordLists.h"

TEST(ShipLib, FindsEveryShipByItsId) {
    ASSERT_EQ(ShipLib.rows(), 2075);
    for (int row = 0; row < ShipLib.rows(); ++row)
        EXPECT_EQ(ShipLib.row(ShipLib.number(row, ShipLib.id)), row);

    const std::pair<int, int> cases[] = {{1, 0},     {20, 19},   {21, 1595}, {28, 1602},
                                         {0, 0},     {-7, 0},    {10008, 0}, {10046, 0},
                                         {20000, 0}, {26238, 0}, {29900, 0}, {40000, 0}};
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

namespace {

// Its placeholders in their order, as "sd".
std::string placeholders(const std::string& text) {
    std::string kinds;
    for (std::size_t at = 0; (at = text.find('%', at)) != std::string::npos; ++at) {
        at = text.find_first_not_of("-+#.0123456789l", at + 1);
        if (at == std::string::npos) break;
        if (std::string_view("diuxXcsfg").find(text[at]) != std::string_view::npos) kinds += text[at];
    }
    return kinds;
}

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
