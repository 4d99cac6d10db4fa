#include <algorithm>
#include <array>
#include <cstdio>
#include <cstdlib>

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

}  // namespace

std::string GameQenHelper::fixString(std::string_view text) {
    std::string kept(text);
    for (int row = 0; row < BannedWordLib.rows(); ++row) {
        std::size_t at = kept.find(BannedWordLib.text(row));
        if (at != std::string::npos) kept.replace(at, std::string::npos, "...");
    }
    return kept;
}

bool GameQenHelper::checkString(std::string_view text) {
    for (int row = 0; row < BannedWordLib.rows(); ++row)
        if (text.find(BannedWordLib.text(row)) != std::string_view::npos) return false;
    return text.find_first_of("*#@") == std::string_view::npos;
}

bool GameQenHelper::mayBeCalled(std::string_view name) {
    constexpr std::string_view kSeparators = "*%&$#@| )([]^'";
    constexpr const char* kReserved[] = {"GM", "系统", "系统管理员", "游戏管理员"};
    bool accepted = true;
    const auto refuse = [&](const char* reason) {
        std::puts(reason);
        accepted = false;
    };
    for (char separator : kSeparators)
        if (name.find(separator) != std::string_view::npos) refuse("你输入了系统分隔符！");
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
