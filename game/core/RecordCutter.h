#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Text.h"

// Cuts a record of the server by position: fixed-width fields, names in fixed slots and lists with
// separators. A field that does not fit makes the whole record incomplete, and reads as empty from then on:
//
//     RecordCutter cut(record);
//     Rank rank;
//     rank.level = cut.digits(2);
//     rank.name = cut.name(28);
//     if (!cut.complete()) return -1;  // nothing has changed yet
class RecordCutter {
public:
    explicit RecordCutter(std::string_view record) : _rest(record) {}

    // The field as received.
    std::string text(std::size_t width) { return std::string(view(width)); }
    std::string_view view(std::size_t width);
    // The field read as a number: leading zeros and "-" allowed, 0 without digits.
    int digits(std::size_t width) { return readNumber(view(width)); }
    // A two-digit byte length and that many bytes of UTF-8 in a slot of this width; the rest of the slot is
    // padding. A length beyond the slot gives what the slot holds.
    std::string name(std::size_t slot);
    // Up to the separator, which is taken too; refused when there is none.
    std::string until(std::string_view separator);
    // The number up to the separator.
    int number(std::string_view separator) { return readNumber(until(separator)); }
    void skip(std::size_t width) { view(width); }
    // Everything that is left.
    std::string rest() { return text(_rest.size()); }

    std::size_t left() const { return _rest.size(); }
    bool fits() const { return _fits; }
    // Every field was there and nothing is left over.
    [[nodiscard]] bool complete() const { return _fits && _rest.empty(); }

private:
    void refuse();

    std::string_view _rest;
    bool _fits = true;
};

// What a server counts up stays within the type.
int boundedSum(long long first, long long second);

// The body of a request: its fields between "|". What people have typed makes no further fields.
std::string messageBody(std::vector<std::string> fields);
// A number as the server writes it: padded with zeros to the width, a negative one with its "-" first.
std::string zeroPadded(long long number, int width);
// A name as the server writes it: two digits of byte length, the bytes, blanks up to the slot's width.
std::string nameSlot(std::string_view name, std::size_t slot);
// The name in such a slot, for records that keep the slot as received.
std::string nameFromSlot(std::string_view slot);

// The one line on standard output for a record of the wrong length; this source line is part of it.
void reportRecordLength(std::string_view operation, int line);
void reportRecordLength(std::string_view file, std::string_view operation, int line,
                        std::string_view message = "the length of DBString is Error! ");
