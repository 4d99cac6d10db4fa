#pragma once

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <functional>
#include <vector>

#include "engine/device/Application.h"
#include "engine/draw/GlRenderer.h"
#include "engine/scene/Director.h"

using SteadyClock = std::chrono::steady_clock;

inline double milliseconds(SteadyClock::duration time) {
    return std::chrono::duration<double, std::milli>(time).count();
}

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
        auto start = SteadyClock::now();
        if (before) before(i);
        director->frame(1.0f / 60);
        auto updated = SteadyClock::now();
        renderer->begin(director->windowSize(), director->frameSize());
        auto begun = SteadyClock::now();
        director->draw(*renderer);
        auto gathered = SteadyClock::now();
        renderer->end();
        ours.push_back(milliseconds(updated - start + gathered - begun));
        whole.push_back(milliseconds(SteadyClock::now() - start));
    }
    std::printf("%s: %.3f ms outside the driver, %.3f ms with it, %d draw calls\n", name, median(ours),
                median(whole), window.drawCalls());
}
