#include "game/tables/Table.h"

#include "engine/base/Text.h"

std::string_view Table::text(int row, int column) const {
    if (row < 0 || row >= _rows || column < 0 || column >= _columns) return "";
    return _texts + _cells[row * _columns + column];
}

int Table::number(int row, int column) const { return readNumber(text(row, column)); }

double Table::decimal(int row, int column) const {
    std::string_view cell = text(row, column);
    return takeDecimal(cell).value_or(0);
}
