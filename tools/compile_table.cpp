// Turns a table of game/tables/ into constant arrays of C++: compile_table FORM INPUT.tsv OUTPUT.cpp
//
//   catalogue  rows of texts below a line of column names; the table bears the file's name
//   list       rows of texts without column names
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
    out << "static constexpr char texts[] =\n";
    for (const Row& row : rows)
        for (const std::string& cell : row)
            if (begins.emplace(cell, size).second) {
                out << literal(cell) << "\n";
                size += cell.size() + 1;
            }
    out << ";\nstatic constexpr std::uint32_t cells[] = {\n";
    for (const Row& row : rows) {
        for (const std::string& cell : row) out << begins[cell] << ",";
        out << "\n";
    }
    out << "};\nconstinit const std::remove_const_t<decltype(" << name << ")> " << name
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

// The numbers of a column, which may end before the last row but have no gap.
std::vector<int> readColumn(const std::vector<Row>& rows, std::size_t column) {
    std::vector<int> numbers;
    for (std::size_t row = 1; row < rows.size(); ++row) {
        if (rows[row][column].empty()) continue;
        if (numbers.size() + 1 != row) throw std::runtime_error(rows[0][column] + " has a gap");
        numbers.push_back(std::stoi(rows[row][column]));
    }
    return numbers;
}

void writeLevels(std::ostream& out, const std::vector<Row>& rows) {
    const std::vector<int> levels = readColumn(rows, 0);
    for (std::size_t i = 0; i < levels.size(); ++i)
        if (levels[i] != levels[0] + static_cast<int>(i))
            throw std::runtime_error("level " + std::to_string(levels[i]) + " stands in the wrong place");
    for (std::size_t column = 1; column < rows[0].size(); ++column) {
        const std::vector<int> numbers = readColumn(rows, column);
        const std::string& name = rows[0][column];
        out << "static constexpr int " << name << "Values[] = {";
        for (int number : numbers) out << number << ",";
        out << "};\nconstinit const LevelTable " << name << "{" << name << "Values, " << levels.at(0) << ", "
            << numbers.size() << "};\n";
    }
}

void compile(const std::string& form, const std::string& input, std::ostream& out) {
    std::string name = std::filesystem::path(input).stem().string();
    std::vector<Row> rows = readRows(input);
    requireWidth(rows);
    out << "#include <type_traits>\n#include \"game/tables/Catalogue.h\"\n#include \"game/tables/Levels.h\"\n"
           "#include \"game/tables/WordLists.h\"\n";
    if (form == "levels") return writeLevels(out, rows);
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
