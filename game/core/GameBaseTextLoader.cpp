/*
 * Reads the property lists of a set list into tables, finds texts by key in them, and fits a
 * sentence to its number or closing mark. A reload empties the tables first and fills them in the
 * order of the set list, which lookups then follow. The free functions use no table, only the text
 * handed to them.
 */
#include "game/core/GameBaseTextLoader.h"

#include "engine/base/Shared.h"
#include "game/core/HelperX.h"

GameBaseTextLoader* GameBaseTextLoader::sharedGameBaseTextLoader() { return shared<GameBaseTextLoader>(); }

GameBaseTextLoader* GameBaseTextLoader::sharedGameBaseTextLoaderWithSetList(std::string_view setList) {
    auto* loader = sharedGameBaseTextLoader();
    loader->initWithSetList(setList);
    return loader;
}

bool GameBaseTextLoader::initWithSetList(std::string_view setList) {
    reloadWithSetList(setList);
    return true;
}

void GameBaseTextLoader::reloadWithSetList(std::string_view setList) {
    _texts.clear();
    for (const std::string& file : HelperX::splitString(setList, "|"))
        _texts.push_back(readPropertyList(file));
}

const std::string& GameBaseTextLoader::getTextWithKey(std::string_view key) const {
    // The result is a reference, so the empty answer has to outlive the call.
    static const std::string none;
    for (const TextTable& table : _texts) {
        auto found = table.find(key);
        if (found != table.end() && !found->second.empty()) return found->second;
    }
    return none;
}

std::string exclaimed(std::string sentence, std::string_view mark) {
    const bool isChinese = !sentence.empty() && static_cast<unsigned char>(sentence.back()) > 0x7F;
    return sentence.append(isChinese ? "！" : mark);
}

std::string agreed(std::string text) {
    constexpr std::string_view kEnding = "(s)";
    for (std::size_t at = 0; (at = text.find(kEnding, at)) != std::string::npos;) {
        const std::string_view before = std::string_view(text).substr(0, at);
        const std::size_t last = before.find_last_of("0123456789");
        // In "21 crystal(s)" begin is 0 and last is 1, so "21 " is compared with "1 " and the word
        // becomes plural. Points and commas belong to the number, so "1.5 " is not one either.
        // Without a digit before it the word is plural.
        const std::size_t begin = before.find_last_not_of("0123456789.,", last) + 1;
        const bool isOne = last != before.npos && before.substr(begin, last + 2 - begin) == "1 ";
        text.replace(at, kEnding.size(), isOne ? "" : "s");
    }
    return text;
}
