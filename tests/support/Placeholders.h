#pragma once

#include <string>
#include <string_view>

// What a text wants to be filled with, in its order, as "sd".
inline std::string placeholders(const std::string& text) {
    std::string kinds;
    for (std::size_t at = 0; (at = text.find('%', at)) != std::string::npos; ++at) {
        at = text.find_first_not_of("-+#'.0123456789l", at + 1);
        if (at == std::string::npos) break;
        if (std::string_view("diuxXcsfg").find(text[at]) != std::string_view::npos) kinds += text[at];
    }
    return kinds;
}
