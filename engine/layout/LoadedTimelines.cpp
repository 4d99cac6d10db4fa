/*
 * Plays the timelines of a layout element by setting the properties of its nodes as time passes.
 * Each run makes one Playing, which holds the clock and is shared by an action on the root that
 * drives it and by followers on the other moved nodes. Its over flag ends them all: whoever sets
 * it, the rest see it when they are next advanced. Nodes and host are looked up anew at each use,
 * so either may vanish while a timeline runs.
 */
#include "engine/layout/LoadedTimelines.h"

#include <algorithm>
#include <cmath>
#include <random>

#include "engine/scene/ActionRunner.h"

namespace engine {

namespace {

constexpr float kTolerance = 1e-4f;  // frames are counted in floats

// Runs from 0 to 1, both included. The source has its default seed, so the sequence repeats each
// time the program starts.
float randomShare() {
    static std::minstd_rand source;
    return static_cast<float>(source() - source.min()) / static_cast<float>(source.max() - source.min());
}

// Each curve runs from 0 to 1 and differs between: halfway, In gives 0.25, Out 0.75 and Both 0.5.
float eased(float share, LayoutTimeline::Ease ease) {
    switch (ease) {
        case LayoutTimeline::Ease::None:
            return share;
        case LayoutTimeline::Ease::In:
            return share * share;
        case LayoutTimeline::Ease::Out:
            return share * (2 - share);
        case LayoutTimeline::Ease::Both:
            return share * share * (3 - 2 * share);
    }
    return share;
}

// Where the track stands at this time: held before its first key and after its last.
Point valueAt(const LayoutTimeline::Track& track, float time, Size parent) {
    auto value = [&](const LayoutTimeline::Key& key) {
        return Point{key.x.of(parent.width), key.y.of(parent.height)};
    };
    // Finds the first key still ahead. One within the tolerance counts as reached, so at 0.09995 a
    // key at 0.1 already holds. The track must have at least one key, because the next line reads
    // one even when the search fails.
    auto next = std::find_if(track.keys.begin(), track.keys.end(),
                             [&](const auto& key) { return key.at > time + kTolerance; });
    if (next == track.keys.begin()) return value(*next);
    auto last = std::prev(next);
    // Visibility has no values in between, so it keeps the last key until the next is reached.
    if (next == track.keys.end() || track.property == LayoutTimeline::Property::Visible) return value(*last);
    // The next key lies strictly later than the last, so the divisor is above zero even when keys
    // share a time. With 0 at second 0 and 100 at second 2, second 0.5 is a share of 0.25;
    // Ease::In makes that 0.0625, hence 6.25.
    const float share = eased((time - last->at) / (next->at - last->at), track.ease);
    return value(*last) + (value(*next) - value(*last)) * share;
}

// Rotation, opacity and visibility use x alone. Opacity is rounded, not cut off, so 127.5 becomes
// 128.
void change(Node& node, LayoutTimeline::Property property, Point value) {
    switch (property) {
        case LayoutTimeline::Property::Position:
            node.setPosition(value);
            break;
        case LayoutTimeline::Property::Scale:
            node.setScaleX(value.x);
            node.setScaleY(value.y);
            break;
        case LayoutTimeline::Property::Rotation:
            node.setRotation(value.x);
            break;
        case LayoutTimeline::Property::Opacity:
            node.setOpacity(static_cast<int>(std::lround(value.x)));
            break;
        case LayoutTimeline::Property::Visible:
            node.setVisible(value.x != 0);
            break;
    }
}

}  // namespace

// One timeline on its way. It is an action of the root, so that it waits, ends and is stopped like one, and
// stands for what it does to other nodes with an action there.
class LoadedTimelines::Playing : public Object {
public:
    // With anyPhase the clock starts somewhere inside the timeline, and events before that point
    // are skipped, not made up for. In a length of 4, a share of 0.25 starts at second 1 and
    // passes over an event at 0.5.
    Playing(LoadedTimelines* timelines, const LayoutTimeline& line)
        : timelines_(timelines), line_(line), left_(line.tracks.size()) {
        if (line.anyPhase) time_ = randomShare() * line.length;
        while (next_ < line_.events.size() && line_.events[next_].at < time_) ++next_;
    }

    void showBeginning() { show(time_); }

    // Sets every track from the time alone and not from the last frame, so it can be called for
    // any moment. Tracks whose node is gone or was left alone are passed over.
    void show(float time) {
        for (std::size_t i = 0; i < line_.tracks.size(); ++i) {
            const LayoutTimeline::Track& track = line_.tracks[i];
            const Actor& actor = timelines_->actors_[track.actor];
            Ref<Node> node = left_[i] ? Ref<Node>() : actor.node.lock();
            if (node) change(*node, track.property, valueAt(track, time, actor.parent));
        }
    }

    // The node's actions were stopped, and with them what happens to it here.
    void leaveAlone(const Node& node) {
        // The mark is kept per track, so a node with several tracks gets several marks; the other
        // nodes move on.
        for (std::size_t i = 0; i < line_.tracks.size(); ++i)
            if (timelines_->actors_[line_.tracks[i].actor].node.is(&node)) left_[i] = true;
    }

    // Answers -1 while the timeline goes on, and otherwise the time it didn't use.
    float advance(Node& root, float elapsed) {
        if (over) return elapsed;
        // A handler may drop the last outside reference to this object; this one keeps it alive
        // until the return.
        Ref<Playing> held(this);
        time_ += elapsed;
        while (next_ < line_.events.size() && line_.events[next_].at <= time_ + kTolerance) {
            // The index moves on before anything is called, so an event isn't met twice. The nodes
            // are then set to the event's own time, so a handler finds them as they stand at that
            // moment even after a long frame.
            const LayoutTimeline::Event& event = line_.events[next_++];
            show(event.at);
            if (event.shown) showOnce(event.shown, root);
            if (!event.handler.empty()) timelines_->call(event.handler, root);
            // The handler may have stopped this timeline or run another, and then the nodes must
            // not be touched again.
            if (over) return 0;
        }
        if (time_ + kTolerance < line_.length) {
            show(time_);
            return -1;
        }
        show(line_.length);
        float rest = std::max(0.0f, time_ - line_.length);
        // The surplus carries over into the next round: a length of 2 at time 5 leaves 3 and goes
        // on at 1. A length of zero can't loop, since fmod would give NAN, and ends instead.
        if (line_.loops && line_.length > 0) {
            time_ = std::fmod(rest, line_.length);
            next_ = 0;
            return -1;
        }
        over = true;
        return rest;
    }

    bool over = false;

private:
    // Also keeps line_ valid, because the timelines hold the file that the line is part of.
    Ref<LoadedTimelines> timelines_;
    const LayoutTimeline& line_;
    std::vector<bool> left_;
    float time_ = 0;
    std::size_t next_ = 0;
};

// Drives the shared clock from the root. When the root's actions are stopped, the whole timeline
// is over.
class LoadedTimelines::Leading : public Action::Run {
public:
    explicit Leading(Ref<Playing> playing) : playing_(std::move(playing)) {}
    float advance(Node& node, float elapsed) override { return playing_->advance(node, elapsed); }
    void stop(Node&) override { playing_->over = true; }

private:
    Ref<Playing> playing_;
};

// Moves nothing itself. It lasts as long as the timeline, and being stopped takes its node out of
// it.
class LoadedTimelines::Following : public Action::Run {
public:
    explicit Following(Ref<Playing> playing) : playing_(std::move(playing)) {}
    float advance(Node&, float elapsed) override { return playing_->over ? elapsed : -1; }
    void stop(Node& node) override { playing_->leaveAlone(node); }

private:
    Ref<Playing> playing_;
};

// Each begin() leads the same Playing, so a Play serves for one run; run() makes a new one every
// time.
class LoadedTimelines::Play : public Action {
public:
    explicit Play(Ref<Playing> playing) : playing_(std::move(playing)) {}
    std::unique_ptr<Action::Run> begin() const override { return std::make_unique<Leading>(playing_); }

private:
    Ref<Playing> playing_;
};

LoadedTimelines::LoadedTimelines(std::shared_ptr<const LayoutFile> file, const LayoutElement& element,
                                 std::vector<Actor> actors, Node* root, Node* host)
    : file_(std::move(file)), element_(element), actors_(std::move(actors)), root_(root), host_(host) {}

const LayoutTimeline* LoadedTimelines::find(std::string_view name) const {
    for (const LayoutTimeline& timeline : element_.timelines)
        if (timeline.name == name) return &timeline;
    return nullptr;
}

// An unknown name changes nothing, and a timeline already running goes on.
void LoadedTimelines::run(std::string_view name) {
    if (const LayoutTimeline* timeline = find(name)) run(*timeline);
}

void LoadedTimelines::start() {
    for (const LayoutTimeline& timeline : element_.timelines)
        if (timeline.starts) run(timeline);
}

// Stops the one before, so one timeline runs at a time. The beginning is shown at once, without
// waiting for the first advance.
void LoadedTimelines::run(const LayoutTimeline& timeline) {
    stop();
    Ref<Node> root = root_.lock();
    if (!root) return;
    auto playing = make<Playing>(this, timeline);
    playing_ = playing;
    playing->showBeginning();
    root->runAction(make<Play>(playing));
    // The root counts as led from the start, since it has the leading action. Other nodes get one
    // follower each, however many tracks move them.
    std::vector<Node*> led{root};
    for (const LayoutTimeline::Track& track : timeline.tracks) {
        Ref<Node> node = actors_[track.actor].node.lock();
        if (!node || std::find(led.begin(), led.end(), node.get()) != led.end()) continue;
        led.push_back(node);
        ActionRunner::follow(*node, std::make_unique<Following>(playing));
    }
}

// Raises the flag and no more: the nodes stay where they are, and the actions end when next
// advanced.
void LoadedTimelines::stop() {
    if (Ref<Playing> playing = playing_.lock()) playing->over = true;
}

bool LoadedTimelines::isRunning() const {
    Ref<Playing> playing = playing_.lock();
    return playing && !playing->over;
}

void LoadedTimelines::call(const std::string& handler, Node& root) {
    // The host is held through the call, and the callback is asked for by name each time. Without
    // a host or a callback nothing happens.
    Ref<Node> host = host_.lock();
    LayoutBinder binder(host, handler);
    binder.asksCallback_ = true;
    binder.askHost();
    if (binder.callback_) binder.callback_(&root);
}

}  // namespace engine
