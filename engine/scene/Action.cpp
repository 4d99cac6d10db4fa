/*
 * Turns descriptions into runs and moves them forward frame by frame. The factories at the end
 * capture their arguments in a Described, whose begin() builds a new run, so progress is kept per
 * run and not in the action. A run answers advance() with a negative number while it goes on, or
 * with the time it did not need. The composed runs pass that remainder on, so a chain of short
 * actions loses no time at frame borders.
 */
#include "engine/scene/Action.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <random>

#include "engine/scene/Node.h"

namespace engine {

namespace {

constexpr float kTolerance = 1e-4f;  // frames are counted in floats: a sum a hair too small is still the end
// Callers test only the sign. No time left over can equal it, which SequenceRun relies on as well.
constexpr float kGoesOn = -1;

// --- Actions that take a time: what they do to the node depends on the share of it that has passed.

using Change = std::function<void(Node&, float share)>;

class TimedRun : public Action::Run {
public:
    TimedRun(float seconds, const std::function<Change(Node&)>& start) : seconds_(seconds), start_(start) {}

    float advance(Node& node, float elapsed) override {
        // The starting values are read at the first advance and not in begin(), so what is set on
        // the node between runAction() and that frame still counts.
        if (!change_) change_ = start_(node);
        elapsed_ += elapsed;
        bool ends = elapsed_ + kTolerance >= seconds_;
        // The last call gets a share of exactly 1, however far the frame overshoots. A time of 0
        // ends here at once and is never divided by.
        change_(node, ends ? 1 : elapsed_ / seconds_);
        // With 0.2 s and two frames of 0.15 s, the second call returns 0.1. The tolerance can end
        // a run slightly early; without the max, that negative rest would read as still going on.
        return ends ? std::max(0.0f, elapsed_ - seconds_) : kGoesOn;
    }

private:
    float seconds_, elapsed_ = 0;
    std::function<Change(Node&)> start_;
    Change change_;
};

// Makes runs from a function.
class Described : public Action {
public:
    explicit Described(std::function<std::unique_ptr<Run>()> begin) : begin_(std::move(begin)) {}
    std::unique_ptr<Run> begin() const override { return begin_(); }

private:
    std::function<std::unique_ptr<Run>()> begin_;
};

template <class Run, class... Args>
Ref<Action> describe(Args... args) {
    // The captures are constant inside the lambda, so each run gets copies and the description
    // stays intact for the next begin().
    return make<Described>([args...] { return std::make_unique<Run>(args...); });
}

// `start` reads what the node is like when the action begins.
Ref<Action> timed(float seconds, std::function<Change(Node&)> start) {
    return describe<TimedRun>(seconds, std::move(start));
}

// At share 1 the target itself is returned, since the sum could miss it by a rounding error.
float between(float from, float to, float share) { return share == 1 ? to : from + (to - from) * share; }

// An offset from where the node stands; what others move it by meanwhile adds up.
class Offset {
public:
    explicit Offset(const Node& node) : base_(node.position()), last_(base_) {}
    void apply(Node& node, Point offset) {
        // Any difference from the last position set here is someone else's move and goes into the
        // base. Started at x 100 and having set 105, it finds 115: the base becomes 110, and an
        // offset of 10 then gives 120.
        if (node.position() != last_) base_ = base_ + (node.position() - last_);
        last_ = base_ + offset;
        node.setPosition(last_);
    }

private:
    Point base_, last_;
};

class ShakeRun : public Action::Run {
public:
    ShakeRun(float seconds, float strength) : seconds_(seconds), strength_(strength) {}

    float advance(Node& node, float elapsed) override {
        if (!offset_) offset_.emplace(node);
        elapsed_ += elapsed;
        if (elapsed_ + kTolerance >= seconds_) {
            // The end takes the same way as being stopped: a zero offset takes the shaking back
            // but keeps what others moved the node by.
            stop(node);
            return std::max(0.0f, elapsed_ - seconds_);
        }
        static std::minstd_rand source;
        // With strength 8 and 0.5 s of 2 s gone, the reach is 2 to either side. The check above
        // has already ended runs of no length, so the division holds.
        float reach = strength_ * elapsed_ / seconds_;
        std::uniform_real_distribution<float> random(-reach, reach);
        offset_->apply(node, {random(source), random(source)});
        return kGoesOn;
    }
    void stop(Node& node) override {
        // A run stopped before its first advance has no offset yet and leaves the node alone.
        if (offset_) offset_->apply(node, {});
    }

private:
    float seconds_, strength_, elapsed_ = 0;
    std::optional<Offset> offset_;
};

class InstantRun : public Action::Run {
public:
    explicit InstantRun(std::function<void(Node*)> function) : function_(std::move(function)) {}
    float advance(Node& node, float elapsed) override {
        function_(&node);
        // A call takes no time, so all of it goes to whatever follows in the same frame.
        return elapsed;
    }

private:
    std::function<void(Node*)> function_;
};

// --- Actions made of others. A call-back inside may stop them; then nothing further of them runs.

using Actions = std::vector<Ref<Action>>;

class SequenceRun : public Action::Run {
public:
    SequenceRun(Actions actions, bool repeats) : actions_(std::move(actions)), repeats_(repeats) {}

    // Spends the elapsed time on one run after another until one needs more. Given 0.3 s, a delay
    // of 0.2 s followed by a call leaves 0.1 s for the caller.
    float advance(Node& node, float elapsed) override {
        float atRoundStart = kGoesOn;
        while (!stopped_) {
            if (next_ == actions_.size()) {
                // A round that takes no time goes round once a frame.
                if (!repeats_) return elapsed;
                // Equal times at the start and end of a round mean that it used nothing, and going
                // on would loop without end. next_ stays at the end, so the next frame with time
                // in it starts the new round.
                if (elapsed == 0 || elapsed == atRoundStart) return kGoesOn;
                next_ = 0;
            }
            // Noted only where a round begins in this call. For one carried over from an earlier
            // frame it stays negative and cannot match.
            if (next_ == 0 && !current_) atRoundStart = elapsed;
            // Begun only when its turn comes, and anew in each round.
            if (!current_) current_ = actions_[next_]->begin();
            elapsed = current_->advance(node, elapsed);
            if (elapsed < 0) return kGoesOn;
            current_.reset();
            ++next_;
        }
        return 0;
    }
    void stop(Node& node) override {
        stopped_ = true;
        // The run is not released here, because its own advance() may be the caller; the loop in
        // advance() does that once it returns.
        if (current_) current_->stop(node);
    }

private:
    Actions actions_;
    bool repeats_, stopped_ = false;
    std::size_t next_ = 0;
    std::unique_ptr<Run> current_;
};

class TogetherRun : public Action::Run {
public:
    explicit TogetherRun(const Actions& actions) {
        for (auto& action : actions) runs_.push_back(action->begin());
    }

    float advance(Node& node, float elapsed) override {
        bool allOver = true;
        float left = elapsed;
        // Each run gets the full time, and the one that ends last decides the rest: with 0.35 s,
        // runs of 0.1 s and 0.3 s leave 0.05 s. An empty list takes no time.
        for (auto& run : runs_) {
            if (stopped_) return 0;
            if (!run) continue;
            float rest = run->advance(node, elapsed);
            if (rest < 0) {
                allOver = false;
            } else {
                left = std::min(left, rest);
                run.reset();
            }
        }
        return allOver ? left : kGoesOn;
    }
    void stop(Node& node) override {
        stopped_ = true;
        for (auto& run : runs_)
            if (run) run->stop(node);
    }

private:
    std::vector<std::unique_ptr<Run>> runs_;
    bool stopped_ = false;
};

Actions withoutMissing(Actions actions) {
    // The composed runs call begin() on each entry unchecked, so null ones must go first.
    std::erase(actions, nullptr);
    return actions;
}

}  // namespace

Ref<Action> moveTo(float seconds, Point position) {
    return timed(seconds, [position](Node& node) {
        return [from = node.position(), position](Node& node, float share) {
            // Positions count from the start read above, so what others move the node by meanwhile
            // is overwritten at the next step.
            node.setPosition(between(from.x, position.x, share), between(from.y, position.y, share));
        };
    });
}

Ref<Action> moveBy(float seconds, Point offset) {
    return timed(seconds, [offset](Node& node) {
        // The Offset changes with each step, hence mutable. It lives in the change function of one
        // run, so runs do not share it.
        return [moved = Offset(node), offset](Node& node, float share) mutable {
            moved.apply(node, offset * share);
        };
    });
}

Ref<Action> scaleTo(float seconds, float scale) { return scaleTo(seconds, scale, scale); }

Ref<Action> scaleTo(float seconds, float scaleX, float scaleY) {
    return timed(seconds, [scaleX, scaleY](Node& node) {
        return [fromX = node.scaleX(), fromY = node.scaleY(), scaleX, scaleY](Node& node, float share) {
            node.setScaleX(between(fromX, scaleX, share));
            node.setScaleY(between(fromY, scaleY, share));
        };
    });
}

Ref<Action> rotateBy(float seconds, float degrees) {
    return timed(seconds, [degrees](Node& node) {
        return [from = node.rotation(), degrees](Node& node, float share) {
            node.setRotation(from + degrees * share);
        };
    });
}

Ref<Action> fadeTo(float seconds, int opacity) {
    return timed(seconds, [opacity](Node& node) {
        return [from = node.opacity(), opacity](Node& node, float share) {
            // Rounded, not cut off: halfway from 255 to 0 is 127.5 and gives 128.
            node.setOpacity(static_cast<int>(std::lround(between(from, opacity, share))));
        };
    });
}

Ref<Action> fadeIn(float seconds) { return fadeTo(seconds, 255); }
Ref<Action> fadeOut(float seconds) { return fadeTo(seconds, 0); }

Ref<Action> delay(float seconds) {
    return timed(seconds, [](Node&) { return [](Node&, float) {}; });
}

Ref<Action> show() {
    return call([](Node* node) { node->setVisible(true); });
}

Ref<Action> hide() {
    return call([](Node* node) { node->setVisible(false); });
}

Ref<Action> shake(float seconds, float strength) { return describe<ShakeRun>(seconds, strength); }

Ref<Action> call(std::function<void(Node*)> function) { return describe<InstantRun>(std::move(function)); }

Ref<Action> sequence(Actions actions) {
    return describe<SequenceRun>(withoutMissing(std::move(actions)), false);
}

Ref<Action> together(Actions actions) { return describe<TogetherRun>(withoutMissing(std::move(actions))); }

Ref<Action> repeatForever(Ref<Action> action) {
    // A sequence of one that starts over. A missing action gives null, which runAction() ignores.
    return action ? describe<SequenceRun>(Actions{action}, true) : nullptr;
}

}  // namespace engine
