/*
 * Keeps a list of timers and walks it once per frame, calling those whose interval has passed.
 * Arming adds a timer or resets the one already there, while cancelling only marks it as over.
 * update erases the marked timers and those of dead targets after its walk, so call-backs can arm
 * and cancel while the walk goes on.
 */
#include "engine/scene/Scheduler.h"

#include <cmath>

#include "engine/base/Shared.h"
#include "engine/scene/Director.h"

namespace engine {

namespace {
constexpr double kTolerance = 1e-4;  // frames are counted in floats: a sum a hair too small is still due
}

struct Scheduler::Timer {
    Weak<Object> target;
    Node* node = nullptr;  // the target, when it is one
    MethodKey method;
    std::function<void(float)> call;
    double interval = 0;
    double waited = 0;     // since it was last due
    double sinceCall = 0;  // what the call-back is told
    bool once = false;
    bool over = false;

    bool is(const Object* object, const MethodKey& key) const {
        return !over && method == key && target.is(object);
    }
    bool isDue(float elapsed) {
        waited += elapsed;
        sinceCall += elapsed;
        if (waited + kTolerance < interval) return false;
        waited -= interval;
        // With an interval of 1 and 3.5 waited, 2.5 is left and then 0.5: one call for the long
        // frame, though sinceCall still reports 3.5. The zero check keeps fmod from giving NaN.
        if (waited >= interval) waited = interval > 0 ? std::fmod(waited, interval) : 0;
        return true;
    }
};

Scheduler* Scheduler::sharedScheduler() { return shared<Scheduler>(); }

void Scheduler::arm(Object* target, MethodKey method, std::function<void(float)> call, float interval,
                    bool once) {
    if (!target) return;
    std::shared_ptr<Timer> timer;
    for (auto& known : timers_)
        if (known->is(target, method)) timer = known;
    if (!timer) {
        auto* node = dynamic_cast<Node*>(target);
        if (node) node->hasTimers_ = true;
        timer = std::make_shared<Timer>(Timer{target, node, method, std::move(call)});
        timers_.push_back(timer);
    }
    timer->interval = interval;
    timer->once = once;
    timer->waited = timer->sinceCall = 0;
}

void Scheduler::unschedule(const Object* target, MethodKey method) {
    for (auto& timer : timers_)
        if (timer->is(target, method)) timer->over = true;
}

void Scheduler::unscheduleAll(const Object* target) {
    for (auto& timer : timers_)
        if (timer->target.is(target)) timer->over = true;
}

bool Scheduler::isScheduled(const Object* target, MethodKey method) const {
    for (auto& timer : timers_)
        if (timer->is(target, method)) return true;
    return false;
}

void Scheduler::update(float elapsed) {
    // Timers armed by a call-back stand behind the others and begin with the next frame.
    for (std::size_t i = 0, count = timers_.size(); i < count; ++i) {
        // Arming in a call-back may move the list's pointers, but not the Timer that this refers
        // to.
        Timer& timer = *timers_[i];
        // The target must be known to be alive before its raw node pointer is used.
        if (timer.over || !timer.target.alive()) continue;
        if (timer.node && !timer.node->isRunning()) continue;
        if (!timer.isDue(timer.node ? elapsed * timer.node->pace() : elapsed)) continue;
        // Marked before the call, so that a call-back arming the same method again gets a new
        // timer.
        if (timer.once) timer.over = true;
        timer.call(static_cast<float>(std::exchange(timer.sinceCall, 0)));
        Director::sharedDirector()->handlerReturned();
    }
    std::erase_if(timers_, [](auto& timer) { return timer->over || !timer->target.alive(); });
}

}  // namespace engine
