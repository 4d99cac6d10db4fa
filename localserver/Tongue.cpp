#include "localserver/Tongue.h"

#include <cstdlib>
#include <string>

std::string_view said(const Words& words) {
    static const std::string tongue = [] {
        for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"})
            if (const char* value = std::getenv(name); value && *value) return std::string(value);
        return std::string();
    }();
    if (!tongue.starts_with("zh")) return words.english;
    const bool isTraditional = tongue.starts_with("zh_TW") || tongue.starts_with("zh_HK");
    return isTraditional ? words.traditional : words.simplified;
}
