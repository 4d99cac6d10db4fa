#pragma once

#include <cstdint>
#include <string_view>

// One table of the catalogue: rows of text cells, compiled in from the .tsv file of its name. Rows and
// columns count from 0; a cell outside the table reads as empty, as 0 for a number.
class Table {
public:
    constexpr Table(const char* texts, const std::uint32_t* cells, int rows, int columns)
        : _texts(texts), _cells(cells), _rows(rows), _columns(columns) {}

    // Ends with a zero byte, so that data() is a C string.
    std::string_view text(int row, int column = 0) const;
    // The whole number that the cell begins with.
    int number(int row, int column = 0) const;
    double decimal(int row, int column = 0) const;
    int rows() const { return _rows; }

private:
    const char* _texts;           // every different cell once
    const std::uint32_t* _cells;  // row after row, where each cell's text begins
    int _rows;
    int _columns;
};

// Whole numbers by level, or by what else the table is counted: the level itself is the index. A level that
// the table lacks reads as 0.
class LevelTable {
public:
    constexpr LevelTable(const int* values, int first, int size)
        : _values(values), _first(first), _size(size) {}

    constexpr int operator[](int level) const {
        return level < _first || level >= _first + _size ? 0 : _values[level - _first];
    }
    constexpr int first() const { return _first; }
    constexpr int last() const { return _first + _size - 1; }

private:
    const int* _values;
    int _first;
    int _size;
};
