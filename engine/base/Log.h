#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Text.h"

// The device log. Callable from every thread and before everything else has started; it depends on nothing.
namespace engine::log {

enum class Level { Debug, Error };

void write(Level level, std::string_view tag, std::string_view text);

template <class... Values>
void error(std::string_view format, const Values&... values) {
    write(Level::Error, "engine", formatText(format, values...));
}

// Tests read what was written since the last call, or the errors in it. Errors reach standard error
// only when echoed, and each but once: a full disk is met every second.
std::vector<std::string> take(Level lowest = Level::Debug);
void setEcho(bool on);

}  // namespace engine::log
