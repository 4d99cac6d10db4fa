#pragma once

#include <deque>
#include <map>
#include <string>

// How often each player may do something: so many times within so many seconds. "" stands for all together.
class Pace {
public:
    Pace(std::size_t times, int seconds) : _times(times), _seconds(seconds) {}

    // Counts it when it is allowed.
    bool allows(const std::string& player, long long now) {
        std::deque<long long>& latest = _latest[player];
        while (!latest.empty() && latest.front() <= now - _seconds) latest.pop_front();
        if (latest.size() >= _times) return false;
        latest.push_back(now);
        return true;
    }

private:
    const std::size_t _times;
    const int _seconds;
    std::map<std::string, std::deque<long long>> _latest;
};
