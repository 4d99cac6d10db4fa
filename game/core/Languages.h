#pragma once

#include <iterator>
#include <string_view>

// The languages of the game. Settings keep their numbers, which count from 1. Each has a column in the text
// files, and the build makes its tables: LANGUAGES in assets/texts/CMakeLists.txt. Players choose theirs in
// SetlanguageLayer, whose layout and handlers have a place for each.
struct Language {
    const char* name;  // in file names
    const char* ownName;
    const char* textSet;  // what the text loader reads; for the help, the channel has its own
    const char* help;
};
inline constexpr Language kLanguages[] = {
    {"hans", "简体中文", "config_translation_hans.plist|translation_hans.plist|faq_hans.plist", "hans_qd"},
    {"hant", "繁体中文", "config_translation_hant.plist|translation_hant.plist|faq_hant.plist", "hant_qd"},
    {"en", "English", "config_translation_en.plist|translation_en.plist|faq_en.plist", "en"},
};

// The number of the one that a machine set to this locale speaks.
constexpr int languageOf(std::string_view locale) {
    constexpr int kSimplified = 1, kTraditional = 2, kEnglish = 3;
    if (!locale.starts_with("zh")) return kEnglish;
    return locale.starts_with("zh_TW") || locale.starts_with("zh_HK") ? kTraditional : kSimplified;
}
