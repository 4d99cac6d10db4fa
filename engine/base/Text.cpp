/*
 * Fills printf-like placeholders, reads numbers out of text, splits and joins, and walks UTF-8.
 * formatValues() copies plain text and gives each "%" to readPlaceholder(), converts the next
 * value to the type that the kind needs, and prints numbers through a pattern rebuilt from the
 * parsed parts. The caller's format therefore never reaches snprintf itself. nextCharacter() and
 * takeDecimal() move the start of the caller's view past what they used, so they can be called in
 * a row.
 */
#include "engine/base/Text.h"

#include <algorithm>
#include <charconv>
#include <climits>
#include <cstdio>

namespace engine {

namespace {

// A single value never writes more than this, whatever width a text table asks for.
constexpr int kWidestField = 512;

// For width and precision -1 means that none was written, which differs from 0: "%.0d" has
// precision 0.
struct Placeholder {
    std::string flags;
    bool isGrouped = false;
    int width = -1;
    int precision = -1;
    char kind = 0;
};

// Reads what stands behind a "%"; an unfinished one has kind 0. printf's blank flag is none here: "50%
// faster" is a sentence.
Placeholder readPlaceholder(std::string_view format, std::size_t& at) {
    Placeholder place;
    auto more = [&] { return at < format.size(); };
    // The limit is applied after each digit, so a long run cannot overflow: "9999" goes 9, 99,
    // 512, 512.
    auto digits = [&] {
        int value = 0;
        while (more() && format[at] >= '0' && format[at] <= '9')
            value = std::min(value * 10 + (format[at++] - '0'), kWidestField);
        return value;
    };
    for (; more() && std::string_view("-+#0'").find(format[at]) != std::string_view::npos; ++at) {
        if (format[at] == '\'')
            place.isGrouped = true;
        else
            place.flags += format[at];
    }
    if (more() && format[at] >= '1' && format[at] <= '9') place.width = digits();
    if (more() && format[at] == '.') {
        ++at;
        // A point without digits gives precision 0, as in printf.
        place.precision = digits();
    }
    while (more() && std::string_view("hlqjzt").find(format[at]) != std::string_view::npos) ++at;
    if (more()) place.kind = format[at++];
    return place;
}

// The length mark must fit T, "ll" for long long and none for double. Marks written in the format
// were skipped and have no say here.
template <class T>
std::string print(const Placeholder& place, const char* length, char kind, T value) {
    std::string pattern = "%" + place.flags;
    if (place.width >= 0) pattern += std::to_string(place.width);
    if (place.precision >= 0) pattern += "." + std::to_string(place.precision);
    pattern += length;
    pattern += kind;
    // The longest output is a double of 309 digits with a sign, a point and 512 decimals, 823
    // characters, which fits into 1024.
    char buffer[2 * kWidestField];
    int written = std::snprintf(buffer, sizeof buffer, pattern.c_str(), value);
    // snprintf answers the length it wanted, or a negative number on failure; the clamp turns that
    // into a count that the buffer really holds.
    return std::string(buffer, std::clamp<int>(written, 0, sizeof buffer - 1));
}

// 1234567 is "1,234,567".
std::string grouped(std::string number) {
    // Steps back by three from the end while a digit stands before the group. For "1234567" commas
    // go in at 4 and then at 1; for "-123" the minus stops it at once.
    for (std::size_t at = number.size(); at > 3 && number[at - 4] >= '0' && number[at - 4] <= '9';)
        number.insert(at -= 3, 1, ',');
    return number;
}

long long asLong(const FormatValue& value) {
    if (auto* number = std::get_if<long long>(&value)) return *number;
    if (auto* fraction = std::get_if<double>(&value)) {
        // Written as a negation so that NaN, which fails both comparisons, also gives 0. Casting a
        // double outside the range of long long is undefined.
        if (!(*fraction > -9e18 && *fraction < 9e18)) return 0;
        return static_cast<long long>(*fraction);
    }
    return readLong(std::get<std::string_view>(value));
}

double asDouble(const FormatValue& value) {
    if (auto* fraction = std::get_if<double>(&value)) return *fraction;
    return static_cast<double>(asLong(value));
}

std::string asText(const FormatValue& value) {
    if (auto* text = std::get_if<std::string_view>(&value)) return std::string(*text);
    if (auto* number = std::get_if<long long>(&value)) return std::to_string(*number);
    // An empty placeholder makes this a plain "%g": 0.5 reads "0.5" and 2.0 reads "2".
    return print({}, "", 'g', std::get<double>(value));
}

std::string padded(std::string text, const Placeholder& place) {
    // Precision and width count bytes, not characters. "%.4s" of two three-byte characters keeps
    // just the first, since the cut may not split the second.
    if (place.precision >= 0) text = cutUtf8(text, place.precision);
    if (place.width <= static_cast<int>(text.size())) return text;
    std::string blanks(place.width - text.size(), ' ');
    return place.flags.find('-') != std::string::npos ? text + blanks : blanks + text;
}

}  // namespace

std::string detail::formatValues(std::string_view format, const FormatValue* values, std::size_t count) {
    std::string result;
    std::size_t used = 0;
    for (std::size_t at = 0; at < format.size();) {
        if (format[at] != '%') {
            result += format[at++];
            continue;
        }
        std::size_t start = at++;
        Placeholder place = readPlaceholder(format, at);
        if (place.kind == '%') {
            result += '%';
            continue;
        }
        static constexpr std::string_view known = "diuxXcsfFgGeE";
        if (place.kind == 0 || known.find(place.kind) == std::string_view::npos) {
            // It uses up no value, so "%y %d" with 5 gives "%y 5".
            result += format.substr(start, at - start);  // no placeholder of ours: left as written
            continue;
        }
        // The placeholder vanishes whole; not even the blanks of its width are written.
        if (used >= count) continue;
        const FormatValue& value = values[used++];
        switch (place.kind) {
            case 's':
                result += padded(asText(value), place);
                break;
            case 'c':
                result += static_cast<char>(asLong(value));
                break;
            case 'd':
            case 'i':
            case 'u': {
                const std::string number = print(place, "ll", place.kind == 'u' ? 'u' : 'd', asLong(value));
                result += place.isGrouped ? grouped(number) : number;
                break;
            }
            case 'x':
            case 'X':
                result += print(place, "ll", place.kind, asLong(value));
                break;
            default:
                result += print(place, "", place.kind, asDouble(value));
                break;
        }
    }
    return result;
}

long long readLong(std::string_view text) {
    while (!text.empty() && (text.front() == ' ' || (text.front() >= '\t' && text.front() <= '\r')))
        text.remove_prefix(1);
    // from_chars accepts a minus but no plus, so the plus is taken off first. Without the check
    // below, "+-5" would then read as -5.
    if (!text.empty() && text.front() == '+') {
        text.remove_prefix(1);
        if (!text.empty() && text.front() == '-') return 0;
    }
    long long value = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    // from_chars leaves value alone when the number is out of range, so the sign picks the limit.
    // Text without digits also leaves it alone, which gives the 0.
    if (error == std::errc::result_out_of_range) return text.front() == '-' ? LLONG_MIN : LLONG_MAX;
    return value;
}

int readNumber(std::string_view text) {
    // Clamped before the cast, so "3000000000" gives 2147483647 and does not wrap.
    return static_cast<int>(std::clamp<long long>(readLong(text), INT_MIN, INT_MAX));
}

// Exact for up to 15 digits, which a double holds.
std::optional<double> takeDecimal(std::string_view& text) {
    const bool isNegative = text.starts_with('-');
    double digits = 0, parts = 0;  // 1.25 is 125 of 100 parts
    bool hasDigit = false;
    // The flag counts as 1, which starts the loop behind the minus.
    std::size_t at = isNegative;
    for (; at < text.size(); ++at) {
        if (text[at] == '.' && parts == 0) {
            parts = 1;
            continue;
        }
        if (text[at] < '0' || text[at] > '9') break;
        digits = digits * 10 + (text[at] - '0');
        // parts is 0 until the point is met, so this counts decimals only. "-7.5x" ends with
        // digits 75 and parts 10, gives -7.5 and leaves "x". A second point ends the number.
        parts *= 10;
        hasDigit = true;
    }
    // The caller's text is still untouched here, even if it began with a minus or a point.
    if (!hasDigit) return {};
    text.remove_prefix(at);
    return (isNegative ? -digits : digits) / std::max(parts, 1.0);
}

std::vector<std::string> splitText(std::string_view text, std::string_view separator) {
    std::vector<std::string> pieces;
    // An empty separator would be found at 0 again and again without shortening the text, so the
    // whole text is then one piece.
    if (!separator.empty()) {
        for (std::size_t at; (at = text.find(separator)) != std::string_view::npos;) {
            pieces.emplace_back(text.substr(0, at));
            text.remove_prefix(at + separator.size());
        }
    }
    // What follows the last separator, even if empty: "a," gives "a" and "".
    pieces.emplace_back(text);
    return pieces;
}

std::string joinText(const std::vector<std::string>& pieces, std::string_view separator) {
    std::string joined;
    for (std::size_t i = 0; i < pieces.size(); ++i) {
        if (i) joined += separator;
        joined += pieces[i];
    }
    return joined;
}

std::string_view cutUtf8(std::string_view text, std::size_t bytes) {
    // Past this check text[bytes] exists and is the first byte to be cut off. While it is a
    // continuation byte (10xxxxxx) the cut moves back, so a three-byte character cut at 2 leaves
    // nothing.
    if (text.size() <= bytes) return text;
    while (bytes > 0 && (static_cast<unsigned char>(text[bytes]) & 0xC0) == 0x80) --bytes;
    return text.substr(0, bytes);
}

// The text must not be empty, as its first byte is read unchecked. At least one byte is taken each
// time, which is what lets loops such as utf8Length() end.
char32_t nextCharacter(std::string_view& text) {
    constexpr char32_t broken = 0xFFFD;
    auto first = static_cast<unsigned char>(text.front());
    // 0xC0 and 0xC1 could only start overlong forms, and 0xF5 and up would pass U+10FFFF. These
    // and stray continuation bytes get length 0.
    int length = first < 0x80                    ? 1
                 : first >= 0xC2 && first < 0xE0 ? 2
                 : first >= 0xE0 && first < 0xF0 ? 3
                 : first >= 0xF0 && first < 0xF5 ? 4
                                                 : 0;
    if (length == 0 || text.size() < static_cast<std::size_t>(length)) {
        text.remove_prefix(1);
        return broken;
    }
    // The mask strips the length bits of the first byte: 0x1F for two bytes, 0x0F for three, 0x07
    // for four.
    char32_t character = length == 1 ? first : first & (0x7F >> length);
    for (int i = 1; i < length; ++i) {
        auto byte = static_cast<unsigned char>(text[i]);
        if ((byte & 0xC0) != 0x80) {
            text.remove_prefix(1);
            return broken;
        }
        character = character << 6 | (byte & 0x3F);
    }
    // Indexed by length: the lowest character that needs so many bytes. E0 80 80 decodes to 0,
    // below 0x800, and is refused as overlong; surrogates are refused as well.
    static constexpr char32_t smallest[] = {0, 0, 0x80, 0x800, 0x10000};
    bool valid = character >= smallest[length] && character <= 0x10FFFF &&
                 !(character >= 0xD800 && character <= 0xDFFF);
    text.remove_prefix(valid ? length : 1);
    return valid ? character : broken;
}

std::size_t utf8Length(std::string_view text) {
    std::size_t length = 0;
    for (; !text.empty(); ++length) nextCharacter(text);
    return length;
}

void appendUtf8(std::string& text, char32_t character) {
    // Writes one continuation byte with the six bits that start at shift. U+20AC becomes E2, then
    // 82 from shift 6 and AC from shift 0.
    auto tail = [&](int shift) { text += static_cast<char>(0x80 | (character >> shift & 0x3F)); };
    if (character < 0x80) {
        text += static_cast<char>(character);
    } else if (character < 0x800) {
        text += static_cast<char>(0xC0 | character >> 6);
        tail(0);
    } else if (character < 0x10000) {
        text += static_cast<char>(0xE0 | character >> 12);
        tail(6);
        tail(0);
    } else {
        text += static_cast<char>(0xF0 | character >> 18);
        tail(12);
        tail(6);
        tail(0);
    }
}

}  // namespace engine
