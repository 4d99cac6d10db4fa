#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>
#include <vector>

#include "engine/base/Names.h"

namespace engine {

// One value for a placeholder of formatText: a whole number, a fraction or a text.
using FormatValue = std::variant<long long, double, std::string_view>;

namespace detail {
std::string formatValues(std::string_view format, const FormatValue* values, std::size_t count);

template <class T>
FormatValue formatValue(const T& value) {
    if constexpr (std::is_floating_point_v<T>)
        return static_cast<double>(value);
    else if constexpr (std::is_integral_v<T> || std::is_enum_v<T>)
        return static_cast<long long>(value);
    else
        return std::string_view(value);
}
}  // namespace detail

// printf's placeholders (d i u x X c s f g and %%, with flags, width, precision and length marks), checked:
// formats come from the text tables, so a missing value reads as nothing, a surplus one is left out, a number
// asked as text is written in decimals, a text asked as number is read like readNumber. "%.0d" of 0 is empty,
// "%'d" of 1000 is "1,000".
template <class... Values>
std::string formatText(std::string_view format, const Values&... values) {
    if constexpr (sizeof...(values) == 0) {
        return detail::formatValues(format, nullptr, 0);
    } else {
        const FormatValue list[] = {detail::formatValue(values)...};
        return detail::formatValues(format, list, sizeof...(values));
    }
}

// The whole number that a text begins with: leading blanks and a sign allowed, 0 without digits, held within
// the type's range.
long long readLong(std::string_view text);
int readNumber(std::string_view text);

// Takes the decimal that a text begins with off it: a minus, digits and a point, in every country. Nothing
// without a digit.
std::optional<double> takeDecimal(std::string_view& text);

// The pieces between the separators: always one more than there are separators.
std::vector<std::string> splitText(std::string_view text, std::string_view separator);
std::string joinText(const std::vector<std::string>& pieces, std::string_view separator);

// The longest beginning of at most `bytes` bytes that does not end inside a UTF-8 character.
std::string_view cutUtf8(std::string_view text, std::size_t bytes);
// Characters, not bytes; broken sequences count a character for each stray byte.
std::size_t utf8Length(std::string_view text);
// Takes the next character off the text; a broken sequence gives U+FFFD and takes one byte.
char32_t nextCharacter(std::string_view& text);
void appendUtf8(std::string& text, char32_t character);

}  // namespace engine
