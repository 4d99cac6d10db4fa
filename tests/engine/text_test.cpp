/*
 * Tables and single cases for the formatter, the number readers, the string helpers and the cutter
 * of fixed records. Much of it is malformed input, for which each function has a defined result
 * instead of failing.
 */
#include <gtest/gtest.h>

#include "engine/base/Text.h"
#include "game/core/HelperX.h"
#include "game/core/RecordCutter.h"

TEST(FormatText, FillsPlaceholdersAndBearsWrongFormats) {
    EXPECT_EQ(formatText("%02d%03d", 7, 5), "07005");
    EXPECT_EQ(formatText("%s has %d%%", "Ann", 50), "Ann has 50%");
    // 1.005 has no exact binary form and is stored slightly smaller, so two decimals give 1.00.
    EXPECT_EQ(formatText("%10ld|%-4d|%.2f|%.0f", 42L, 7, 1.005, 2.6), "        42|7   |1.00|3");
    EXPECT_EQ(formatText("%.0d", 0), "");
    EXPECT_EQ(formatText("%'d %'d %'d", 999, -1'000, 1'234'567), "999 -1,000 1,234,567");
    EXPECT_EQ(formatText("%d and %s", 1), "1 and ") << "a missing value reads as nothing";
    EXPECT_EQ(formatText("plain", 1, "two"), "plain") << "surplus values are left out";
    EXPECT_EQ(formatText("%d %s", "12ab", 34), "12 34") << "kinds are converted";
    // "% s", "% f", "% d" and "% e" would be valid placeholders with a space flag. Called without
    // values, the sentence has to stay as it is.
    for (const char* sentence : {"100% sure, %n and a last %", "50% faster, 20% dearer, 5% extra"})
        EXPECT_EQ(formatText(sentence), sentence);
    EXPECT_LT(formatText("%999999999d", 1).size(), 1000u);
}

TEST(ReadNumber, ReadsTheDigitsThatATextBeginsWith) {
    const std::pair<const char*, int> cases[] = {
        {"0042", 42}, {"-042", -42}, {"12ab", 12}, {"abcd", 0},
        {"", 0},      {" 7", 7},     {"+5", 5},    {"99999999999", 2147483647}};
    for (auto [text, number] : cases) EXPECT_EQ(readNumber(text), number) << text;
}

// Reads sign, digits and one point, but no exponent, no hexadecimal and no leading space. Where no
// number begins, the view stays untouched, even after a lone "-".
TEST(TakeDecimal, TakesOffWhatItHasRead) {
    const std::tuple<std::string_view, std::optional<double>, std::string_view> cases[] = {
        {"12.75%", 12.75, "%"},
        {"-0.1-4", -0.1, "-4"},
        {".5", .5, ""},
        {"7.", 7, ""},
        {"1.2.3", 1.2, ".3"},
        {"1,5", 1, ",5"},
        {"0x1", 0, "x1"},
        {"1e3", 1, "e3"},
        {"-", {}, "-"},
        {".", {}, "."},
        {" 1", {}, " 1"},
        {"inf", {}, "inf"},
        {"", {}, ""}};
    for (const auto& [text, number, left] : cases) {
        std::string_view rest = text;
        EXPECT_EQ(takeDecimal(rest), number) << text;
        EXPECT_EQ(rest, left) << text;
    }
}

TEST(HelperX, SplitsAndReplaces) {
    using Pieces = std::vector<std::string>;
    EXPECT_EQ(HelperX::splitString("1||3", "|"), (Pieces{"1", "", "3"}));
    EXPECT_EQ(HelperX::splitString("a|", "|"), (Pieces{"a", ""}));
    EXPECT_EQ(HelperX::splitString("", "|"), Pieces{""});
    EXPECT_EQ(getSplitString("a|*Notify1*|b", "|*Notify1*|"), (Pieces{"a", "b"}));
    // Replaced text is not searched again, or this call would never end.
    EXPECT_EQ(HelperX::getReplaceAllStr("aaa", "a", "aa"), "aaaaaa");
    EXPECT_EQ(HelperX::getReplaceStr("walk?reverse", "?reverse", ""), "walk");
    EXPECT_EQ(HelperX::getReplaceStr("walk", "?reverse", ""), "walk");
}

TEST(HelperX, WritesRemainingTimes) {
    // The larger unit starts one second after the full hour or day: 3600 is still "60m00s", 3601
    // is "1h00m". From hours on, seconds are dropped.
    const std::pair<long long, const char*> cases[] = {
        {59, "0m59s"},     {3599, "59m59s"},  {3600, "60m00s"},   {3601, "1h00m"},
        {86399, "23h59m"}, {86400, "24h00m"}, {86401, "1d0h00m"}, {90061, "1d1h01m"}};
    for (auto [seconds, text] : cases) EXPECT_EQ(HelperX::diffOfTimesBylong(0, 1000 + seconds, 1000), text);
}

TEST(HelperX, DrawsNoExcludedNumber) {
    // Only 4 is left of the range; the second 5 and the 99 outside it must not disturb the draw.
    for (int i = 0; i < 50; ++i) EXPECT_EQ(HelperX::getRandomNumber(3, 6, {"3", "5", "6", "5", "99"}), 4);
    EXPECT_EQ(HelperX::getRandomNumber(3, 3, {"3"}), 3) << "every number excluded must not hang";
}

TEST(RecordCutter, CutsByPositionAndRefusesWhatDoesNotFit) {
    // After 07, the slot of ten bytes holds the length 06, six bytes of UTF-8 and two spaces of
    // padding.
    RecordCutter cut("0706港口  12|rest");
    EXPECT_EQ(cut.digits(2), 7);
    EXPECT_EQ(cut.name(10), "港口");
    EXPECT_EQ(cut.until("|"), "12");
    EXPECT_EQ(cut.rest(), "rest");
    EXPECT_TRUE(cut.complete());

    RecordCutter shorter("123");
    shorter.text(2);
    EXPECT_FALSE(shorter.complete()) << "something is left over";
    // One character is left where two are wanted, so the result is empty.
    EXPECT_EQ(shorter.text(2), "");
    EXPECT_FALSE(shorter.complete()) << "a field was missing";
}

TEST(RecordCutter, NamesSurviveTheirSlot) {
    for (std::string name : {"", "Ann", "海上的司令官"}) EXPECT_EQ(nameFromSlot(nameSlot(name, 28)), name);
    EXPECT_EQ(nameFromSlot("99ab"), "ab") << "a length beyond the slot";
    EXPECT_EQ(nameFromSlot("-5ab"), "");
}
