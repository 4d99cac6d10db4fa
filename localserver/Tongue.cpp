/*
 * Picks a text in the machine's language, taken once from the first of three environment variables
 * that is not empty; later changes have no effect.
 */
#include "localserver/Tongue.h"

#include <cstdlib>

#include "game/core/Languages.h"

std::string_view said(const Words& words) {
    static const int tongue = [] {
        for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"})
            if (const char* value = std::getenv(name); value && *value) return languageOf(value);
        return languageOf("");
    }();
    return tongue == 1 ? words.simplified : tongue == 2 ? words.traditional : words.english;
}
