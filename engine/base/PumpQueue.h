#pragma once

#include <mutex>
#include <utility>
#include <vector>

#include "engine/base/Names.h"

namespace engine {

// What any thread hands to a pump of the main thread. The pump takes everything at once and posts it with the
// lock free again, so whatever a handler adds goes out with the next run.
template <class Entry>
class PumpQueue {
public:
    void add(Entry entry) {
        std::lock_guard lock(mutex_);
        entries_.push_back(std::move(entry));
    }
    std::vector<Entry> take() {
        std::lock_guard lock(mutex_);
        return std::exchange(entries_, {});
    }

private:
    std::mutex mutex_;
    std::vector<Entry> entries_;
};

}  // namespace engine
