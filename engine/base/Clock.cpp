#include "engine/base/Clock.h"

#include <atomic>

namespace engine::clock {

namespace {
std::atomic<bool> held{false};
std::atomic<long long> heldAt{0};
}  // namespace

long long now() { return held ? heldAt.load() : static_cast<long long>(std::time(nullptr)); }

std::tm localTime(long long epochSeconds) {
    auto seconds = static_cast<std::time_t>(epochSeconds);
    std::tm result{};
    localtime_r(&seconds, &result);
    return result;
}

void set(long long epochSeconds) {
    heldAt = epochSeconds;
    held = true;
}

void advance(long long seconds) { set(now() + seconds); }

void release() { held = false; }

}  // namespace engine::clock
