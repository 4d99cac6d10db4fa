// Turns one table of game/tables/ into a C++ source of constant arrays: compile_table FORM INPUT.tsv
// OUTPUT.cpp
//
//   catalogue  rows of texts below a line of column names; the table bears the file's name
//   list       one text a line, without column names
//   levels     a column of levels without a gap, and beside it a column of whole numbers for each table that
//              the first line names; a table ends where its cells are empty

#include <algorithm>
#include <cctype>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>
#include <stdexcept>
#include <string>
#include <vector>

namespace {

using Row = std::vector<std::string>;

std::vector<Row> readRows(const std::string& path) {
    std::ifstream file(path);
    if (!file) throw std::runtime_error("cannot be read");
    std::vector<Row> rows;
    for (std::string line; std::getline(file, line);) {
        Row& row = rows.emplace_back();
        std::size_t begin = 0;
        for (std::size_t tab; (tab = line.find('\t', begin)) != std::string::npos; begin = tab + 1)
            row.push_back(line.substr(begin, tab - begin));
        row.push_back(line.substr(begin));
    }
    if (rows.empty()) throw std::runtime_error("holds nothing");
    return rows;
}

void requireWidth(const std::vector<Row>& rows) {
    for (std::size_t i = 0; i < rows.size(); ++i)
        if (rows[i].size() != rows[0].size())
            throw std::runtime_error("line " + std::to_string(i + 1) + " has " +
                                     std::to_string(rows[i].size()) + " cells, not " +
                                     std::to_string(rows[0].size()));
}

std::string literal(const std::string& text) {
    std::string quoted = "\"";
    for (char c : text) {
        if (c == '"' || c == '\\' || c == '?') quoted += '\\';
        quoted += c;
    }
    return quoted + "\\0\"";
}

void writeTexts(std::ostream& out, const std::string& name, const std::vector<Row>& rows) {
    std::map<std::string, std::size_t> begins;
    std::size_t size = 0;
    out << "constexpr char texts[] =\n";
    for (const Row& row : rows)
        for (const std::string& cell : row)
            if (begins.emplace(cell, size).second) {
                out << literal(cell) << "\n";
                size += cell.size() + 1;
            }
    out << ";\nconstexpr std::uint32_t cells[] = {\n";
    for (const Row& row : rows) {
        for (const std::string& cell : row) out << begins[cell] << ",";
        out << "\n";
    }
    out << "};\n}\nconstinit const std::remove_const_t<decltype(" << name << ")> " << name
        << "{Table{texts, cells, " << rows.size() << ", " << rows[0].size() << "}};\n";
}

// Names with a blank or a digit stand for further cells of a group and have no enumerator.
void writeColumnChecks(std::ostream& out, const std::string& name, const Row& columns) {
    for (std::size_t i = 0; i < columns.size(); ++i)
        if (std::all_of(columns[i].begin(), columns[i].end(),
                        [](unsigned char c) { return std::isalpha(c); }))
            out << "static_assert(" << name << "." << columns[i] << " == " << i << ");\n";
    out << "static_assert(" << name << ".columns == " << columns.size() << ");\n";
}

void writeLevels(std::ostream& out, std::vector<Row> rows) {
    const Row names = rows[0];
    rows.erase(rows.begin());
    const int first = std::stoi(rows.at(0)[0]);
    for (std::size_t i = 0; i < rows.size(); ++i)
        if (std::stoi(rows[i][0]) != first + static_cast<int>(i))
            throw std::runtime_error("level " + rows[i][0] + " stands in the wrong place");
    for (std::size_t column = 1; column < names.size(); ++column) {
        out << "constexpr int values" << column << "[] = {";
        std::size_t size = 0;
        for (; size < rows.size() && !rows[size][column].empty(); ++size)
            out << std::stoi(rows[size][column]) << ",";
        for (std::size_t i = size; i < rows.size(); ++i)
            if (!rows[i][column].empty()) throw std::runtime_error(names[column] + " has a gap");
        out << "};\n";
        names[column].empty() ? throw std::runtime_error("a table has no name") : void();
        out << "}\nconstinit const LevelTable " << names[column] << "{values" << column << ", " << first
            << ", " << size << "};\nnamespace {\n";
    }
    out << "}\n";
}

void compile(const std::string& form, const std::string& input, std::ostream& out) {
    std::string name = std::filesystem::path(input).stem().string();
    std::vector<Row> rows = readRows(input);
    requireWidth(rows);
    out << "#include <type_traits>\n#include \"game/tables/Catalogue.h\"\n#include \"game/tables/Levels.h\"\n"
           "#include \"game/tables/WordLists.h\"\nnamespace {\n";
    if (form == "levels") return writeLevels(out, std::move(rows));
    if (form == "catalogue") {
        writeColumnChecks(out, name, rows[0]);
        rows.erase(rows.begin());
    }
    writeTexts(out, name, rows);
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 4) {
        std::cerr << "compile_table catalogue|list|levels INPUT.tsv OUTPUT.cpp\n";
        return 2;
    }
    try {
        std::ofstream out(arguments[3]);
        compile(arguments[1], arguments[2], out);
        out.close();
        if (out) return 0;
        std::cerr << arguments[3] << ": cannot be written\n";
    } catch (const std::exception& error) {
        std::cerr << arguments[2] << ": " << error.what() << "\n";
    }
    std::filesystem::remove(arguments[3]);
    return 1;
}
