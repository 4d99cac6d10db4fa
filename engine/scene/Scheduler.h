#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/base/Method.h"
#include "engine/base/Object.h"

namespace engine {

class Node;

// Timers: one per object and function.
//  - Arming a timer again replaces its interval and starts the time anew.
//  - The first call comes after one interval. What a tick overshoots is carried over (less than one
//    interval), so that 3600 one-second ticks take an hour; a very short interval fires at most once a frame.
//  - Timers of a node that is not on stage wait and begin to count when it enters.
//  - Cancelling what is not scheduled does nothing, and a timer may cancel itself, or destroy its object,
//    while it runs. Nobody is kept alive by a timer.
// Objects that are no nodes can be scheduled too.
class Scheduler {
public:
    static Scheduler* sharedScheduler();

    template <class T, class Owner>
    void schedule(T* target, void (Owner::*method)(float), float interval) {
        arm(target, method, weakCall(target, method), interval, false);
    }
    // Once, after the delay.
    template <class T, class Owner>
    void scheduleOnce(T* target, void (Owner::*method)(float), float delay) {
        arm(target, method, weakCall(target, method), delay, true);
    }
    void unschedule(const Object* target, MethodKey method);
    void unscheduleAll(const Object* target);
    bool isScheduled(const Object* target, MethodKey method) const;

    // One frame.
    void update(float elapsed);

private:
    struct Timer;
    void arm(Object* target, MethodKey method, std::function<void(float)> call, float interval, bool once);

    std::vector<std::shared_ptr<Timer>> timers_;
};

}  // namespace engine
