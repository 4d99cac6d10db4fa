#pragma once

#include <condition_variable>
#include <mutex>

// A worker thread waits here for its next piece of work. Opening an open gate changes nothing; passing closes
// it behind.
class Gate {
public:
    void open() {
        std::lock_guard lock(_mutex);
        _open = true;
        _changed.notify_one();
    }
    // False once there is no more work to come.
    bool pass() {
        std::unique_lock lock(_mutex);
        _changed.wait(lock, [this] { return _open || _ended; });
        _open = false;
        return !_ended;
    }
    void end() {
        std::lock_guard lock(_mutex);
        _ended = true;
        _changed.notify_all();
    }

private:
    std::mutex _mutex;
    std::condition_variable _changed;
    bool _open = false;
    bool _ended = false;
};
