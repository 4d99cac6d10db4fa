/*
 * Collects a destroy callback for each instance that shared() makes, and runs them from the newest
 * back on reset.
 */
#include "engine/base/Shared.h"

#include <vector>

namespace engine {

namespace {
std::vector<std::function<void()>>& destroyers() {
    static auto* list = new std::vector<std::function<void()>>;  // outlives every static destructor
    return *list;
}
}  // namespace

std::recursive_mutex& detail::sharedMutex() {
    static auto* mutex = new std::recursive_mutex;
    return *mutex;
}

void detail::onResetShared(std::function<void()> destroy) { destroyers().push_back(std::move(destroy)); }

void resetShared() {
    std::lock_guard lock(detail::sharedMutex());
    while (!destroyers().empty()) {
        // Off the list before it runs: a destructor may call shared() and append an entry, which
        // this loop then takes too.
        auto destroy = std::move(destroyers().back());
        destroyers().pop_back();
        destroy();
    }
}

}  // namespace engine
