// Composes the game's text tables: compile_texts FOLDER FILE.tsv...
//
// A line is a key and its text in simplified Chinese, traditional Chinese and English, parted by tabs; a text
// that is the same in every language stands once. Lines that begin with # are notes.
//
//   \n          begins a new line
//   {key}       the text of another key
//   {=key|a|b}  a sentence that many keys share, with {1} and {2} in it filled; its own key, =key, is no text
//               of the game
//
// faq.tsv makes the help tables, config.tsv the configuration, and all the others the game's texts.

#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "game/core/Languages.h"

namespace {

using Texts = std::map<std::string, std::string, std::less<>>;

struct Tongue {
    Language language;
    Texts texts;
};

// The keys of each table, "faq", "config_translation" or "translation".
using Tables = std::map<std::string, std::vector<std::string>>;

std::vector<std::string> split(std::string_view text, char separator) {
    std::vector<std::string> parts;
    for (std::size_t end; (end = text.find(separator)) != std::string_view::npos; text.remove_prefix(end + 1))
        parts.emplace_back(text.substr(0, end));
    parts.emplace_back(text);
    return parts;
}

void replaceAll(std::string& text, std::string_view from, std::string_view to) {
    for (std::size_t at = 0; (at = text.find(from, at)) != std::string::npos; at += to.size())
        text.replace(at, from.size(), to);
}

void readTexts(const std::filesystem::path& path, std::vector<Tongue>& tongues, Tables& tables) {
    std::ifstream file(path);
    if (!file) throw std::runtime_error(path.string() + ": cannot be read");
    const std::string area = path.stem().string();
    std::vector<std::string>& keys = tables[area == "faq"      ? "faq"
                                            : area == "config" ? "config_translation"
                                                               : "translation"];
    int number = 0;
    for (std::string line; std::getline(file, line);) {
        ++number;
        if (line.empty() || line[0] == '#') continue;
        std::vector<std::string> cells = split(line, '\t');
        if (cells.size() == 2) cells.resize(1 + tongues.size(), cells[1]);
        if (cells.size() != 1 + tongues.size())
            throw std::runtime_error(path.string() + ":" + std::to_string(number) +
                                     ": a key and one text are wanted, or " + std::to_string(tongues.size()));
        if (cells[0][0] != '=') keys.push_back(cells[0]);
        for (std::size_t i = 0; i < tongues.size(); ++i) tongues[i].texts[cells[0]] = cells[i + 1];
    }
}

// Fills the places in braces, innermost first.
std::string composed(std::string text, const Texts& texts, const std::string& key) {
    for (int filled = 0;; ++filled) {
        const std::size_t end = text.find('}');
        const std::size_t begin = text.rfind('{', end);
        if (end == std::string::npos || begin == std::string::npos) break;
        const std::vector<std::string> place = split(text.substr(begin + 1, end - begin - 1), '|');
        const auto found = texts.find(place[0]);
        if (found == texts.end() || filled > 100)
            throw std::runtime_error(key + ": {" + place[0] + "} cannot be filled");
        std::string sentence = found->second;
        for (std::size_t i = 1; i < place.size(); ++i)
            replaceAll(sentence, "{" + std::to_string(i) + "}", place[i]);
        text.replace(begin, end + 1 - begin, sentence);
    }
    replaceAll(text, "\\n", "\n");
    return text;
}

std::string escaped(std::string text) {
    replaceAll(text, "&", "&amp;");
    replaceAll(text, "<", "&lt;");
    return text;
}

void writeTable(const std::filesystem::path& path, const std::vector<std::string>& keys, const Texts& texts) {
    std::ofstream out(path);
    out << "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<plist version=\"1.0\">\n<dict>\n";
    for (const std::string& key : keys)
        out << "<key>" << escaped(key) << "</key><string>" << escaped(composed(texts.at(key), texts, key))
            << "</string>\n";
    out << "</dict>\n</plist>\n";
    out.close();
    if (!out) throw std::runtime_error(path.string() + ": cannot be written");
}

}  // namespace

int main(int count, char** arguments) {
    std::vector<Tongue> tongues;
    for (const Language& language : kLanguages) tongues.push_back({language, {}});
    Tables tables = {{"faq", {}}, {"config_translation", {}}, {"translation", {}}};
    try {
        for (int i = 2; i < count; ++i) readTexts(arguments[i], tongues, tables);
        for (const auto& [language, texts] : tongues)
            for (const auto& [table, keys] : tables)
                writeTable(std::filesystem::path(arguments[1]) /
                               (table + "_" + (table == "faq" ? language.help : language.name) + ".plist"),
                           keys, texts);
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}
