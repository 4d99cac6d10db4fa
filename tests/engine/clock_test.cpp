#include <gtest/gtest.h>
#include <sys/syscall.h>
#include <unistd.h>

#include <ctime>

#include "engine/base/Clock.h"

namespace {
long long ahead = 0;  // that the device's clock has been set, in seconds
}

// The device's clocks, of which the owner can set one.
extern "C" int clock_gettime(clockid_t id, timespec* time) noexcept {
    const long result = syscall(SYS_clock_gettime, id, time);
    if (id == CLOCK_REALTIME) time->tv_sec += ahead;
    return static_cast<int>(result);
}
extern "C" time_t time(time_t*) noexcept {
    timespec now{};
    clock_gettime(CLOCK_REALTIME, &now);
    return now.tv_sec;
}

namespace {

TEST(Clock, GoesOnWhenTheDevicesIsSetAnew) {
    const long long start = engine::clock::now();
    EXPECT_NEAR(start, std::time(nullptr), 1);
    for (long long set : {-86'400, 86'400}) {
        ahead = set;
        EXPECT_NEAR(std::time(nullptr), start + set, 60) << "the device shows it";
        EXPECT_NEAR(engine::clock::now(), start, 60);
    }
}

}  // namespace
