#pragma once

#include <string>
#include <string_view>

// A text as it may stand in a file and in a reply: signs that end a field there, and control characters other
// than line feeds, become blanks.
inline std::string plain(std::string_view text, std::string_view endings) {
    std::string kept(text);
    for (char& character : kept) {
        const bool isControl = static_cast<unsigned char>(character) < ' ' && character != '\n';
        if (isControl || endings.find(character) != std::string_view::npos) character = ' ';
    }
    return kept;
}
