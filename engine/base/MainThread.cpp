/*
 * Passes work from any thread to the frame loop through one queue that is never destroyed, so a
 * late post still finds it.
 */
#include "engine/base/MainThread.h"

#include <utility>

#include "engine/base/PumpQueue.h"

namespace engine::mainThread {

namespace {

using Queue = PumpQueue<std::function<void()>>;

Queue& queue() {
    static auto* instance = new Queue;
    return *instance;
}

}  // namespace

void post(std::function<void()> work) { queue().add(std::move(work)); }

void drain() {
    for (auto& work : queue().take()) work();
}

void clear() { queue().take(); }

}  // namespace engine::mainThread
