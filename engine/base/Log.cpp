/*
 * Keeps the latest log lines in memory behind one mutex and, with echo on, also prints errors to
 * standard error. write() escapes the text before it takes the lock, so that the lock covers only
 * the echo and the store. take() hands the stored texts out and empties the store. The tag appears
 * in the echo alone and is not kept.
 */
#include "engine/base/Log.h"

#include <cstdio>
#include <deque>
#include <mutex>
#include <set>

namespace engine::log {

namespace {

constexpr std::size_t kLinesKept = 4096;

struct Line {
    Level level;
    std::string text;
};

struct Sink {
    std::mutex mutex;
    std::deque<Line> lines;
    bool echo = false;
    std::set<std::string> echoed;
};

Sink& sink() {
    static auto* instance = new Sink;  // outlives every static destructor and detached thread
    return *instance;
}

// What others have written makes no lines of its own, and moves nothing on a terminal.
std::string oneLine(std::string_view text) {
    std::string line;
    for (const char character : text) {
        const auto code = static_cast<unsigned char>(character);
        // Bytes from 0x80 up pass unchanged, so UTF-8 text stays readable.
        if (code >= ' ' && code != 0x7F) {
            line += character;
            continue;
        }
        // Room for a backslash, an x, two hex digits and the closing zero: a tab becomes \x09.
        char escape[5];
        std::snprintf(escape, sizeof escape, "\\x%02X", code);
        line += character == '\n' ? "\\n" : escape;
    }
    return line;
}

}  // namespace

void write(Level level, std::string_view tag, std::string_view told) {
    const std::string text = oneLine(told);
    Sink& log = sink();
    std::lock_guard lock(log.mutex);
    // insert() runs only with echo on, so an error first written while echo was off can still be
    // printed later.
    if (log.echo && level == Level::Error && log.echoed.insert(text).second)
        std::fprintf(stderr, "E/%.*s: %s\n", static_cast<int>(tag.size()), tag.data(), text.c_str());
    log.lines.push_back({level, text});
    if (log.lines.size() > kLinesKept) log.lines.pop_front();
}

std::vector<std::string> take(Level lowest) {
    Sink& log = sink();
    std::lock_guard lock(log.mutex);
    std::vector<std::string> texts;
    for (Line& line : log.lines)
        if (line.level >= lowest) texts.push_back(std::move(line.text));
    // Lines below the asked level are dropped here as well, not kept for a later call.
    log.lines.clear();
    return texts;
}

void setEcho(bool on) {
    std::lock_guard lock(sink().mutex);
    sink().echo = on;
}

}  // namespace engine::log
