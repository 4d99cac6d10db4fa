/*
 * Adds the time since boot to a start computed once, in the first call of now that finds the clock
 * not held. set and advance put a fixed second in its place until release.
 */
#include "engine/base/Clock.h"

#include <atomic>
#include <chrono>

namespace engine::clock {

namespace {

using std::chrono::nanoseconds;

std::atomic<bool> held{false};
std::atomic<long long> heldAt{0};

// Since the device was started, its sleep included.
nanoseconds running() {
    std::timespec time{};
    clock_gettime(CLOCK_BOOTTIME, &time);
    return std::chrono::seconds(time.tv_sec) + nanoseconds(time.tv_nsec);
}

}  // namespace

long long now() {
    if (held) return heldAt;
    static const nanoseconds kDeviceStart = std::chrono::system_clock::now().time_since_epoch() - running();
    return std::chrono::floor<std::chrono::seconds>(kDeviceStart + running()).count();
}

std::tm localTime(long long epochSeconds) {
    auto seconds = static_cast<std::time_t>(epochSeconds);
    std::tm result{};
    localtime_r(&seconds, &result);
    return result;
}

void set(long long epochSeconds) {
    // Stored ahead of the flag, so that a thread that sees the clock held does not read the time
    // from before.
    heldAt = epochSeconds;
    held = true;
}

void advance(long long seconds) { set(now() + seconds); }

void release() { held = false; }

}  // namespace engine::clock
