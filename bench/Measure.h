/*
 * Times frames of the running scene on the processor's clock and prints medians. printFrames
 * drives the Director and the renderer itself rather than through the window, so that it can read
 * the clock between update, begin, draw and end. A running scene and a current renderer must exist
 * before it is called.
 */
#pragma once

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <ctime>
#include <functional>
#include <vector>

#include "engine/device/Application.h"
#include "engine/draw/GlRenderer.h"
#include "engine/scene/Director.h"

using SteadyClock = std::chrono::steady_clock;

inline double milliseconds(SteadyClock::duration time) {
    return std::chrono::duration<double, std::milli>(time).count();
}

// The processor's time, so that other programs do not count: of all threads, since a software driver draws
// with several, or of the calling one.
inline double clockMilliseconds(clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}
inline double processorMilliseconds() { return clockMilliseconds(CLOCK_PROCESS_CPUTIME_ID); }
inline double threadMilliseconds() { return clockMilliseconds(CLOCK_THREAD_CPUTIME_ID); }

// Works on its own copy, since nth_element reorders it, and needs at least one value. For an even
// count it takes the upper of the two middle ones: index 150 of 300.
inline double median(std::vector<double> values) {
    std::nth_element(values.begin(), values.begin() + values.size() / 2, values.end());
    return values[values.size() / 2];
}

// 300 frames of the running scene; before each of them something may happen to it.
inline void printFrames(Window& window, const char* name, const std::function<void(int frame)>& before = {}) {
    Director* director = Director::sharedDirector();
    GlRenderer* renderer = GlRenderer::current();
    for (int i = 0; i < 10; ++i) window.frame(1.0f / 60);
    std::vector<double> ours, whole;
    for (int i = 0; i < 300; ++i) {
        // Taken ahead of the callback, so that its work counts in both figures.
        const double start = threadMilliseconds();
        if (before) before(i);
        director->frame(1.0f / 60);
        const double updated = threadMilliseconds();
        renderer->begin(director->windowSize(), director->frameSize());
        const double begun = threadMilliseconds();
        director->draw(*renderer);
        const double gathered = threadMilliseconds();
        renderer->end();
        // Update and draw without begin: readings of 0, 2, 3 and 5 give 2 - 0 + 5 - 3 = 4 ms.
        ours.push_back(updated - start + gathered - begun);
        whole.push_back(threadMilliseconds() - start);
    }
    std::printf("%s: %.3f ms outside the driver, %.3f ms with it, %d draw calls\n", name, median(ours),
                median(whole), window.drawCalls());
}
