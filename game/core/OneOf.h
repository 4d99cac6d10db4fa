/*
 * Tests a text against a short list, by exact, case-sensitive comparison.
 */
#pragma once

#include <algorithm>
#include <initializer_list>
#include <string_view>

inline bool isOneOf(std::string_view text, std::initializer_list<std::string_view> texts) {
    return std::find(texts.begin(), texts.end(), text) != texts.end();
}
