#include <algorithm>
#include <array>
#include <cstdio>
#include <cstdlib>
#include <iterator>
#include <utility>

#include "game/core/GameQenHelper.h"
#include "game/core/HelperX.h"
#include "game/tables/Catalogue.h"
#include "game/tables/WordLists.h"

// The part of GameQenHelper that reads the compiled-in tables.

namespace {

constexpr int kBlock = 100;  // the islands of a block of this size repeat over the whole world

using Islands = std::array<std::array<int, kBlock>, kBlock>;

const Islands& islands() {
    static const Islands block = [] {
        Islands made{};
        for (int row = 0; row < WildlandMapLib.rows(); ++row) {
            std::string_view entry = WildlandMapLib.text(row);
            int x = readNumber(entry.substr(0, 3)), y = readNumber(entry.substr(3, 3));
            if (x < 1 || x > kBlock || y < 1 || y > kBlock) continue;
            int& island = made[x - 1][y - 1];
            if (island == 0) island = readNumber(entry.substr(6));
        }
        return made;
    }();
    return block;
}

std::string_view randomRow(const Table& list, int column) {
    return list.text(static_cast<int>(GameQenHelper::getRandom(0, list.rows())), column);
}

// A text beside itself in small letters: capitals do not matter in a banned word. They do in the mark of a
// player without alliance, which is all capitals and stands in the list as well.
struct Said {
    explicit Said(std::string_view said) : text(said), small(said) {
        for (char& letter : small)
            if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
    }
    std::size_t find(std::string_view word) const { return std::min(text.find(word), small.find(word)); }
    void cutAt(std::size_t place) {
        if (place == std::string::npos) return;
        text.replace(place, std::string::npos, "...");
        small.replace(place, std::string::npos, "...");
    }

    std::string text, small;
};

// Blanks of all widths, and what takes no room.
bool isInvisible(char32_t character) {
    constexpr std::pair<char32_t, char32_t> kRanges[] = {
        {0x00, 0x20},     {0x7F, 0xA0},     {0xAD, 0xAD},     {0x2000, 0x200F}, {0x2028, 0x202F},
        {0x205F, 0x206F}, {0x2800, 0x2800}, {0x3000, 0x3000}, {0x3164, 0x3164}, {0xFEFF, 0xFEFF}};
    return std::any_of(std::begin(kRanges), std::end(kRanges), [&](const auto& range) {
        return character >= range.first && character <= range.second;
    });
}

}  // namespace

std::string GameQenHelper::fixString(std::string_view text) {
    Said kept(text);
    for (int row = 0; row < BannedWordLib.rows(); ++row) kept.cutAt(kept.find(BannedWordLib.text(row)));
    return kept.text;
}

bool GameQenHelper::checkString(std::string_view text) {
    const Said said(text);
    for (int row = 0; row < BannedWordLib.rows(); ++row)
        if (said.find(BannedWordLib.text(row)) != std::string::npos) return false;
    return text.find_first_of("*#@") == std::string_view::npos;
}

bool GameQenHelper::mayBeCalled(std::string_view name) {
    constexpr std::string_view kSeparators = "*%&$#@|)([]^'";
    constexpr const char* kReserved[] = {"GM", "系统", "系统管理员", "游戏管理员"};
    bool accepted = true;
    const auto refuse = [&](const char* reason) {
        std::puts(reason);
        accepted = false;
    };
    for (char separator : kSeparators)
        if (name.find(separator) != std::string_view::npos) refuse("你输入了系统分隔符！");
    for (std::string_view rest = name; !rest.empty();)
        if (isInvisible(nextCharacter(rest))) refuse("你输入了系统分隔符！");
    for (const char* word : kReserved)
        if (name.find(word) != std::string_view::npos) refuse("你输入了和谐词汇！");
    if (!checkString(name)) refuse("你输入了和谐词汇！");
    return accepted;
}

std::string GameQenHelper::getRandomNickName(int language) {
    const int column = std::clamp(language, 1, 3) - 1;
    std::string name;
    do name = formatText("%s.%s", randomRow(GivenNameLib, column), randomRow(FamilyNameLib, column));
    while (name.size() < kFewestNameBytes || utf8Length(name) > kLongestName);
    HelperX::gameCCLog("Random Nickname1: %s", name);
    HelperX::gameCCLog("Random Nickname2: %s", name);
    return name;
}

double GameQenHelper::getRandom(double low, double high) {
    return low + (high - low) * static_cast<double>(lrand48()) / 2147483648.0;
}

int GameQenHelper::getShipIndexByID(int id) { return ShipLib.row(id); }

int GameQenHelper::getWildlandHave(int x, int y) {
    return x < 0 || y < 0 ? 0 : islands()[x % kBlock][y % kBlock];
}
