#pragma once

#include <atomic>
#include <functional>
#include <mutex>

#include "engine/base/Object.h"

namespace engine {

namespace detail {
std::recursive_mutex& sharedMutex();
void onResetShared(std::function<void()> destroy);
}  // namespace detail

// The one instance of a service or record: made on first use, its init() run once, kept until the process
// ends. Safe to call from any thread; what the instance itself allows is its own matter.
template <class T>
T* shared() {
    static std::atomic<T*> instance{nullptr};
    if (T* existing = instance.load(std::memory_order_acquire)) return existing;
    std::lock_guard lock(detail::sharedMutex());
    if (T* existing = instance.load(std::memory_order_relaxed)) return existing;
    T* created = new T;
    if constexpr (std::is_base_of_v<Object, T>) created->retain();
    // Visible before init() runs: an instance may reach itself through others while it prepares.
    instance.store(created, std::memory_order_release);
    detail::onResetShared([] {
        T* gone = instance.exchange(nullptr);
        if constexpr (std::is_base_of_v<Object, T>)
            gone->release();
        else
            delete gone;
    });
    if constexpr (requires { created->init(); }) created->init();
    return created;
}

// Tests: destroys all shared instances, the youngest first, so that the next use begins afresh.
void resetShared();

}  // namespace engine
