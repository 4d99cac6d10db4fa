#pragma once

#include <string_view>

// What the server says by itself. No client tells its language, so the machine's own serves all.
struct Words {
    std::string_view simplified;
    std::string_view traditional;
    std::string_view english;
};
std::string_view said(const Words& words);
