#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "engine/service/Files.h"
#include "game/core/GameBaseTextLoader.h"
#include "tests/support/Placeholders.h"

// What the game's own code asks of the text tables.

namespace {

// The arguments of a call, as they are written, from just behind its opening bracket.
std::vector<std::string> argumentsAt(const std::string& code, std::size_t at) {
    std::vector<std::string> arguments(1);
    for (int depth = 1; at < code.size(); ++at) {
        const char c = code[at];
        if (c == '"') {
            const std::size_t start = at++;
            while (at < code.size() && code[at] != '"') at += code[at] == '\\' ? 2 : 1;
            arguments.back() += code.substr(start, at - start + 1);
            continue;
        }
        if (std::string_view("([{").find(c) != std::string_view::npos) ++depth;
        if (std::string_view(")]}").find(c) != std::string_view::npos && --depth == 0) break;
        if (c == ',' && depth == 1)
            arguments.emplace_back();
        else if (!std::isspace(static_cast<unsigned char>(c)))
            arguments.back() += c;
    }
    return arguments;
}

// The text that a literal stands for, nothing for every other expression.
std::string literal(const std::string& argument) {
    const bool isPlain = argument.size() > 2 && argument.front() == '"' && argument.back() == '"' &&
                         std::count(argument.begin(), argument.end(), '"') == 2;
    return isPlain ? argument.substr(1, argument.size() - 2) : "";
}

std::string contentOf(const std::filesystem::path& path) {
    std::ostringstream content;
    content << std::ifstream(path).rdbuf();
    return content.str();
}

}  // namespace

TEST(TextKeys, HaveATextThatAsksForNoMoreThanItGets) {
    engine::files::setAssetFolder(BUILD_FOLDER "/assets");
    GameBaseTextLoader texts;
    texts.initWithSetList("config_translation_en.plist|translation_en.plist|faq_en.plist");
    // Functions that take a key, and which of their arguments it is; the values follow it.
    const std::pair<std::string, std::size_t> kCalls[] = {{" gameText(", 0},    {"(gameText(", 0},
                                                          {" setText(", 1},     {"getTextWithKey(", 0},
                                                          {"sayWhenEmpty(", 0}, {".offer(", 0}};

    int found = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(SOURCE_FOLDER "/game")) {
        if (file.path().extension() != ".cpp") continue;
        const std::string code = contentOf(file.path());
        for (const auto& [call, index] : kCalls) {
            for (std::size_t at = 0; (at = code.find(call, at)) != std::string::npos;) {
                at += call.size();
                const std::vector<std::string> arguments = argumentsAt(code, at);
                const std::string key = index < arguments.size() ? literal(arguments[index]) : "";
                if (key.empty()) continue;
                ++found;
                const std::string& text = texts.getTextWithKey(key);
                EXPECT_FALSE(text.empty()) << key << " of " << file.path().filename() << " has no text";
                EXPECT_LE(placeholders(text).size(), arguments.size() - index - 1)
                    << key << " of " << file.path().filename() << ": " << text;
            }
        }
    }
    EXPECT_GT(found, 50);
}
