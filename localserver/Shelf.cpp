/*
 * Folds a text of several lines into one and back again: a line break becomes \n, a backslash two.
 */
#include "localserver/Shelf.h"

std::string escaped(std::string_view value) {
    std::string line;
    for (char character : value) {
        if (character == '\n')
            line += "\\n";
        else
            line.append(character == '\\' ? 2 : 1, character);
    }
    return line;
}

std::string unescaped(std::string_view line) {
    std::string value;
    for (std::size_t at = 0; at < line.size(); ++at) {
        // A lone backslash at the end escapes nothing and stays.
        const bool isEscape = line[at] == '\\' && at + 1 < line.size();
        if (isEscape) ++at;
        value += isEscape && line[at] == 'n' ? '\n' : line[at];
    }
    return value;
}
