#include "engine/base/Log.h"

#include <cstdio>
#include <deque>
#include <mutex>

namespace engine::log {

namespace {

constexpr std::size_t kLinesKept = 4096;

struct Sink {
    std::mutex mutex;
    std::deque<std::string> lines;
    bool echo = false;
};

Sink& sink() {
    static auto* instance = new Sink;  // outlives every static destructor and detached thread
    return *instance;
}

}  // namespace

void write(Level level, std::string_view tag, std::string_view text) {
    Sink& log = sink();
    std::lock_guard lock(log.mutex);
    if (log.echo) {
        std::fprintf(stderr, "%s/%.*s: %.*s\n", level == Level::Error ? "E" : "D",
                     static_cast<int>(tag.size()), tag.data(), static_cast<int>(text.size()), text.data());
    }
    log.lines.emplace_back(text);
    if (log.lines.size() > kLinesKept) log.lines.pop_front();
}

std::vector<std::string> take() {
    Sink& log = sink();
    std::lock_guard lock(log.mutex);
    std::vector<std::string> lines(log.lines.begin(), log.lines.end());
    log.lines.clear();
    return lines;
}

void setEcho(bool on) {
    std::lock_guard lock(sink().mutex);
    sink().echo = on;
}

}  // namespace engine::log
