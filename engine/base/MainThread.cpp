#include "engine/base/MainThread.h"

#include <mutex>
#include <utility>
#include <vector>

namespace engine::mainThread {

namespace {

struct Queue {
    std::mutex mutex;
    std::vector<std::function<void()>> waiting;

    std::vector<std::function<void()>> take() {
        std::lock_guard lock(mutex);
        return std::exchange(waiting, {});
    }
};

Queue& queue() {
    static auto* instance = new Queue;
    return *instance;
}

}  // namespace

void post(std::function<void()> work) {
    std::lock_guard lock(queue().mutex);
    queue().waiting.push_back(std::move(work));
}

void drain() {
    for (auto& work : queue().take()) work();
}

void clear() { queue().take(); }

}  // namespace engine::mainThread
