/*
 * Reads the server's records from front to back and writes fields in the same formats. Each cut
 * shortens the remaining view, and the first that does not fit marks the record for good. The
 * cutter owns no text: the record must outlive it and the views it returns.
 */
#include "game/core/RecordCutter.h"

#include <algorithm>
#include <climits>
#include <cstdio>

std::string_view RecordCutter::view(std::size_t width) {
    if (width > _rest.size()) {
        refuse();
        return {};
    }
    std::string_view field = _rest.substr(0, width);
    _rest.remove_prefix(width);
    return field;
}

std::string RecordCutter::name(std::size_t slot) { return nameFromSlot(view(slot)); }

std::string RecordCutter::until(std::string_view separator) {
    std::size_t at = _rest.find(separator);
    if (at == std::string_view::npos) {
        refuse();
        return {};
    }
    std::string field(_rest.substr(0, at));
    // The separator goes too, so the next field starts right behind it.
    _rest.remove_prefix(at + separator.size());
    return field;
}

void RecordCutter::refuse() {
    _fits = false;
    // Emptying the rest makes later fields read as empty; complete() stays false because of the
    // flag.
    _rest = {};
}

int boundedSum(long long first, long long second) {
    return static_cast<int>(std::clamp<long long>(first + second, INT_MIN, INT_MAX));
}

std::string messageBody(std::vector<std::string> fields) {
    // Works on the by-value copy: "a|b" and "7" give "ab|7", still two fields.
    for (std::string& field : fields) std::erase(field, '|');
    return joinText(fields, "|");
}

std::string zeroPadded(long long number, int width) {
    // A minimum width: 7 in width 3 is "007", while 1234 keeps its four digits.
    return formatText("%0" + std::to_string(width) + "d", number);
}

std::string nameSlot(std::string_view name, std::size_t slot) {
    // Two bytes go to the length, whose two digits end at 99; the test for slots below 2 keeps the
    // unsigned subtraction from wrapping. "Ann" in a slot of 8 is "03Ann" and three blanks.
    std::string_view kept = cutUtf8(name, std::min<std::size_t>(slot < 2 ? 0 : slot - 2, 99));
    std::string written = zeroPadded(static_cast<long long>(kept.size()), 2) + std::string(kept);
    written.resize(slot, ' ');
    return written;
}

std::string nameFromSlot(std::string_view slot) {
    if (slot.size() < 2) return {};
    // A negative length would become a huge unsigned one, so it counts as 0.
    auto length = static_cast<std::size_t>(std::max(0, readNumber(slot.substr(0, 2))));
    return std::string(slot.substr(2, length));
}

void reportRecordLength(std::string_view operation, int line) {
    std::printf("%s\n", formatText("the length of DBString is Error! %s:%d", operation, line).c_str());
}

void reportRecordLength(std::string_view file, std::string_view operation, int line,
                        std::string_view message) {
    std::printf("%s\n", formatText("%s.%s:L[%d]%s", file, operation, line, message).c_str());
}
