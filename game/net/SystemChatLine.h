#pragma once

#include <string>
#include <string_view>

#include "engine/base/Clock.h"

// A line that the game itself adds to the world chat, in the form in which the server sends lines.
inline std::string systemChatLine(std::string_view text) {
    return "0000000000|FFFF|000|4|1|06系统0000000000000000000000||||||" +
           std::to_string(engine::clock::now()) + '|' + std::string(text);
}
