#pragma once

#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/base/Names.h"

namespace engine {

// Found by any text, without making a string of it.
struct TextHash {
    using is_transparent = void;
    std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>{}(text); }
};
using TextTable = std::unordered_map<std::string, std::string, TextHash, std::equal_to<>>;

// Reads the dictionary of texts in a property list. Entries of other kinds are taken as their text; a file
// that cannot be read, or is broken, is logged with its place and gives an empty table.
TextTable readPropertyList(std::string_view file);
TextTable parsePropertyList(std::string_view content, std::string_view nameForLog);

}  // namespace engine
