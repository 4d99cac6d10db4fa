#pragma once

#include <mutex>
#include <utility>
#include <vector>

// What any thread hands to a pump of the main thread. The pump takes everything at once and posts it with the
// lock free again, so whatever a handler adds goes out with the next run.
template <class Entry>
class PumpQueue {
public:
    void add(Entry entry) {
        std::lock_guard lock(_mutex);
        _entries.push_back(std::move(entry));
    }
    std::vector<Entry> take() {
        std::lock_guard lock(_mutex);
        return std::exchange(_entries, {});
    }

private:
    std::mutex _mutex;
    std::vector<Entry> _entries;
};
