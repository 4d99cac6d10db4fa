#include "engine/input/TouchDispatcher.h"

#include <algorithm>
#include <iterator>
#include <tuple>
#include <vector>

#include "engine/base/Shared.h"
#include "engine/scene/Director.h"

namespace engine {

namespace {

enum class Phase { Began, Moved, Ended, Cancelled };

constexpr float kDoubleTap = 0.4f;  // seconds between its taps, at most
constexpr float kDoubleTapRadius = 40;
constexpr float kRest = 0.6f;  // seconds without a tap, after which the next one is meant

struct Event {
    Phase phase;
    int finger;
    Point location;
};

// A node that has a touch, until the touch has ended for it. Single-touch handlers have claimed it; nodes
// that hear all fingers have yet to be told of it.
struct Holder {
    Weak<Node> node;
    bool told = false;
};

struct Finger {
    Ref<Touch> touch = make<Touch>();
    std::vector<Holder> claimers, followers;  // in the order of asking; followers hear all fingers
    Weak<const Node> closed;                  // what is inside is offered this touch no more
    bool onlyDrags = false;                   // a second tap that is passed over
};
using Fingers = std::vector<std::shared_ptr<Finger>>;

Holder* holderOf(std::vector<Holder>& holders, const Node* node) {
    for (auto& holder : holders)
        if (holder.node.is(node)) return &holder;
    return nullptr;
}

// Takes the touch from the node; answers whether the node knew of it.
bool release(std::vector<Holder>& holders, const Node* node) {
    Holder* holder = holderOf(holders, node);
    return holder && std::exchange(*holder, {}).told;
}

bool isInside(const Node* node, const Node* outer) {
    while (node && node != outer) node = node->parent();
    return node != nullptr;
}

// Whether a touch beside the node is meant for another one: a neighbour that it hits, or that is nearer. What
// lies around the node is no neighbour, and whatever is asked after that lies behind; so does what has a later
// priority, as the sea behind a menu.
bool isMeantForNeighbour(const Node& node, Point point, const std::vector<Ref<Node>>& asked) {
    if (node.covers(point) || !node.reaches(point)) return false;
    auto centre = [](const Node& of) { return of.toWorldSpace({of.size().width / 2, of.size().height / 2}); };
    for (const Ref<Node>& other : asked) {
        if (other == &node || !other->touchRole().swallows || !other->reaches(point)) continue;
        if (other->touchRole().priority > node.touchRole().priority) return false;
        if (other->covers(centre(node))) return false;
        if (other->covers(point) || distance(centre(*other), point) < distance(centre(node), point))
            return true;
    }
    return false;
}

}  // namespace

struct TouchDispatcher::State {
    std::vector<Event> events;
    Fingers down;  // in the order they landed
    std::function<Choice(Touch&)> guard;
    // What the nodes that hear all fingers have yet to be told: these fingers landed, moved or lifted.
    Phase gathered = Phase::Began;
    Fingers changed;
    Tap last;
    // What stands there has just changed: for so long a tap is meant for what stood there before.
    struct {
        Point place;
        float radius = 0, seconds = 0;
        bool untilRest = false;  // of the finger, too
    } passedOver;

    bool isPassedOver(Point place) const {
        return passedOver.seconds > 0 && distance(passedOver.place, place) < passedOver.radius;
    }
    void passOver(Point place, float radius, float seconds, bool untilRest = false);
    static void collect(Node& node, Point point, std::vector<Ref<Node>>& found);
    static std::vector<Ref<Node>> askedAt(Point point);
    static Ref<Node> takerAt(Point point);
    std::shared_ptr<Finger> find(int id) const;
    void handle(const Event& event);
    void land(const Event& event);
    void ask(Finger& finger, const Choice& choice);
    void tellClaimers(Finger& finger, Phase phase);
    void tellFollowers();
    void endFollowing(Node* node);
};

TouchDispatcher* TouchDispatcher::sharedTouchDispatcher() { return shared<TouchDispatcher>(); }
TouchDispatcher::TouchDispatcher() : state_(std::make_unique<State>()) {}
TouchDispatcher::~TouchDispatcher() = default;

// --- What the window reports

void TouchDispatcher::began(int finger, Point location) {
    state_->events.push_back({Phase::Began, finger, location});
}

// A finger's moves since the last other event are one.
void TouchDispatcher::moved(int finger, Point location) {
    auto& events = state_->events;
    for (auto event = events.rbegin(); event != events.rend() && event->phase == Phase::Moved; ++event) {
        if (event->finger != finger) continue;
        event->location = location;
        return;
    }
    events.push_back({Phase::Moved, finger, location});
}

void TouchDispatcher::ended(int finger, Point location) {
    state_->events.push_back({Phase::Ended, finger, location});
}

void TouchDispatcher::cancelled(int finger) { state_->events.push_back({Phase::Cancelled, finger, {}}); }

void TouchDispatcher::letGo() {
    state_->events.clear();
    for (const auto& finger : state_->down) cancelled(finger->touch->id);
    dispatch(0);
}

std::optional<Point> TouchDispatcher::tappedJustNow() const {
    if (state_->last.seconds <= 0) return {};
    return state_->last.place;
}

TouchDispatcher::Tap TouchDispatcher::lastTap() const { return state_->last; }

void TouchDispatcher::passOverIfChanged(const Tap& tap) {
    if (tap.seconds <= 0) return;
    if (!tap.taker.is(State::takerAt(tap.place)))
        state_->passOver(tap.place, kDoubleTapRadius, kDoubleTap);
    else if (tap.isOneOfMany)
        state_->passedOver = {};
}

void TouchDispatcher::expectMoreTaps() { state_->last.isOneOfMany = true; }

// What is passed over for longer stays so.
void TouchDispatcher::State::passOver(Point place, float radius, float seconds, bool untilRest) {
    if (!isPassedOver(place) || passedOver.seconds < seconds)
        passedOver = {place, radius, seconds, untilRest};
}

void TouchDispatcher::passOverSecondTap() {
    if (const std::optional<Point> place = tappedJustNow())
        state_->passOver(*place, kDoubleTapRadius, kDoubleTap);
}

void TouchDispatcher::passOverHastyTaps() {
    if (const std::optional<Point> place = tappedJustNow())
        state_->passOver(*place, kDoubleTapRadius, kRest, true);
}

void TouchDispatcher::passOverTapsOn(const Node& button) {
    constexpr float kSeconds = 1;
    const Size size = button.size();
    const Point centre = button.toWorldSpace({size.width / 2, size.height / 2});
    state_->passOver(centre, size.width * 0.6f, kSeconds, true);
}

void TouchDispatcher::setGuard(std::function<Choice(Touch&)> guard) { state_->guard = std::move(guard); }

void TouchDispatcher::dispatch(float elapsed) {
    state_->last.seconds -= elapsed;
    state_->passedOver.seconds -= elapsed;
    for (const Event& event : std::exchange(state_->events, {})) {
        state_->handle(event);
        Director::sharedDirector()->handlerReturned();
    }
    state_->tellFollowers();
}

// --- Who takes touches

void TouchDispatcher::add(Node* node) { node->takesTouches_ = true; }

void TouchDispatcher::remove(Node* node) {
    Ref<Node> held(node);
    node->takesTouches_ = false;
    for (auto& finger : Fingers(state_->down))
        if (release(finger->claimers, node)) node->onTouchCancelled(finger->touch);
    state_->endFollowing(node);
}

std::vector<Ref<Node>> TouchDispatcher::holders(int finger) const {
    std::vector<Ref<Node>> found;
    if (auto held = state_->find(finger))
        for (const Holder& holder : held->claimers)
            if (Ref<Node> node = holder.node.lock()) found.push_back(node);
    return found;
}

bool TouchDispatcher::isPressing() const {
    return std::any_of(state_->down.begin(), state_->down.end(), [](const std::shared_ptr<Finger>& finger) {
        return std::any_of(finger->claimers.begin(), finger->claimers.end(), [](const Holder& holder) {
            const Ref<Node> node = holder.node.lock();
            return node && node->touchRole().swallows;
        });
    });
}

void TouchDispatcher::cancelInside(const Node* node, const Touch* touch) {
    auto finger = state_->find(touch->id);
    if (!finger) return;
    finger->closed = node;
    for (std::size_t i = 0; i < finger->claimers.size(); ++i) {
        Ref<Node> claimer = finger->claimers[i].node.lock();
        if (!claimer || claimer == node || !isInside(claimer, node)) continue;
        finger->claimers[i] = {};
        claimer->onTouchCancelled(finger->touch);
    }
}

// In drawing order: the nodes that can be touched at this point.
void TouchDispatcher::State::collect(Node& node, Point point, std::vector<Ref<Node>>& found) {
    if (!node.isVisible()) return;
    auto& children = node.children();
    std::size_t next = 0, end = !children.empty() && node.clipsAway(point) ? 0 : children.size();
    while (next < end && children[next]->zOrder() < 0) collect(*children[next++], point, found);
    if (node.takesTouches_) found.push_back(&node);
    while (next < end) collect(*children[next++], point, found);
}

std::vector<Ref<Node>> TouchDispatcher::State::askedAt(Point point) {
    std::vector<Ref<Node>> found;
    if (Scene* scene = Director::sharedDirector()->runningScene()) collect(*scene, point, found);
    std::reverse(found.begin(), found.end());
    std::stable_sort(found.begin(), found.end(), [](const Ref<Node>& one, const Ref<Node>& other) {
        auto rank = [](const TouchRole& role) {
            return std::tuple(role.allFingers, role.priority, role.swallows);
        };
        return rank(one->touchRole()) < rank(other->touchRole());
    });
    return found;
}

// Who would take a tap there alone; the scene, if nobody.
Ref<Node> TouchDispatcher::State::takerAt(Point point) {
    for (const Ref<Node>& node : askedAt(point))
        if (node->touchRole().swallows && node->reaches(point)) return node;
    return Director::sharedDirector()->runningScene();
}

std::vector<Ref<Node>> TouchDispatcher::offeredAt(Point location) const {
    const std::vector<Ref<Node>> asked = State::askedAt(location);
    std::vector<Ref<Node>> offered;
    std::copy_if(asked.begin(), asked.end(), std::back_inserter(offered),
                 [&](const Ref<Node>& node) { return !isMeantForNeighbour(*node, location, asked); });
    return offered;
}

// --- One event

std::shared_ptr<Finger> TouchDispatcher::State::find(int id) const {
    for (auto& finger : down)
        if (finger->touch->id == id) return finger;
    return nullptr;
}

void TouchDispatcher::State::handle(const Event& event) {
    if (event.phase == Phase::Began && find(event.finger))
        handle({Phase::Cancelled, event.finger, {}});  // its end was lost
    bool lifts = event.phase == Phase::Ended || event.phase == Phase::Cancelled;
    Phase phase = lifts ? Phase::Ended : event.phase;
    if (phase != gathered) tellFollowers();
    gathered = phase;

    if (event.phase == Phase::Began || event.phase == Phase::Ended)
        last = {event.location, kDoubleTap, takerAt(event.location)};
    if (event.phase == Phase::Began) return land(event);
    auto finger = find(event.finger);
    if (!finger) return;
    Touch& touch = *finger->touch;
    touch.previous = touch.location;
    if (event.phase != Phase::Cancelled) touch.location = event.location;
    tellClaimers(*finger, event.phase);
    if (lifts) std::erase(down, finger);
    changed.push_back(finger);
}

void TouchDispatcher::State::land(const Event& event) {
    auto finger = std::make_shared<Finger>();
    Touch& touch = *finger->touch;
    touch.id = event.finger;
    touch.location = touch.previous = touch.start = event.location;
    if (Director::sharedDirector()->isChanging()) return;
    auto guarding = guard;  // it may take itself back
    Choice choice = guarding ? guarding(touch) : nullptr;
    finger->onlyDrags = isPassedOver(touch.location);
    if (finger->onlyDrags) {
        if (passedOver.untilRest) passedOver.seconds = std::max(passedOver.seconds, kRest);
        choice = [&touch, choice](const Node& node) {
            const TouchRole role = node.touchRole();
            if (role.swallows && node.reaches(touch.location)) return Hearing::EndsTheWay;
            if (!role.drags) return Hearing::PassedOver;
            return choice ? choice(node) : Hearing::Asked;
        };
    }
    down.push_back(finger);
    ask(*finger, choice);
    changed.push_back(finger);
}

void TouchDispatcher::State::ask(Finger& finger, const Choice& choice) {
    bool forAllFingers = true;
    const Point point = finger.touch->location;
    const std::vector<Ref<Node>> asked = askedAt(point);
    for (auto& node : asked) {
        Director::sharedDirector()->handlerReturned();           // that of the node before
        if (!node->takesTouches_ || !node->isShown()) continue;  // a handler before it has changed that
        if (finger.closed.alive() && isInside(node->parent(), finger.closed.lock())) continue;
        const Hearing hearing = choice ? choice(*node) : Hearing::Asked;
        if (hearing == Hearing::EndsTheWay) return;
        if (hearing == Hearing::PassedOver || isMeantForNeighbour(*node, point, asked)) continue;
        TouchRole role = node->touchRole();
        if (role.allFingers) {
            if (forAllFingers) finger.followers.push_back({node});
            continue;
        }
        if (!node->onTouchBegan(finger.touch)) continue;
        if (node->takesTouches_)
            finger.claimers.push_back({node, true});
        else
            node->onTouchCancelled(finger.touch);
        if (role.swallows) return;
        if (role.keepsFromAllFingers) forAllFingers = false;
    }
}

void TouchDispatcher::State::tellClaimers(Finger& finger, Phase phase) {
    for (std::size_t i = 0; i < finger.claimers.size(); ++i) {
        Ref<Node> node = finger.claimers[i].node.lock();
        if (!node) continue;
        const bool counts = phase != Phase::Ended || !finger.onlyDrags || finger.touch->hasStrayed();
        Phase told = node->isShown() && counts ? phase : Phase::Cancelled;
        if (told != Phase::Moved) finger.claimers[i] = {};
        if (told == Phase::Moved) node->onTouchMoved(finger.touch);
        if (told == Phase::Ended) node->onTouchEnded(finger.touch);
        if (told == Phase::Cancelled) node->onTouchCancelled(finger.touch);
        Director::sharedDirector()->handlerReturned();
    }
}

// --- Nodes that hear all fingers

void TouchDispatcher::State::tellFollowers() {
    if (changed.empty()) return;
    for (auto& finger : down)
        if (std::count(changed.begin(), changed.end(), finger) == 0)
            finger->touch->previous = finger->touch->location;

    std::vector<Ref<Node>> nodes;
    for (auto& finger : changed)
        for (auto& follower : finger->followers)
            if (auto node = follower.node.lock(); node && std::count(nodes.begin(), nodes.end(), node) == 0)
                nodes.push_back(node);

    for (auto& node : nodes) {
        if (!node->isShown()) {
            endFollowing(node);
            continue;
        }
        Touches touches;
        for (auto& finger : gathered == Phase::Ended ? changed : down) {
            Holder* holder = holderOf(finger->followers, node);
            if (!holder) continue;
            touches.push_back(finger->touch);
            holder->told = true;
            if (gathered == Phase::Ended) *holder = {};
        }
        if (touches.empty()) continue;
        if (gathered == Phase::Began) node->onTouchesBegan(touches);
        if (gathered == Phase::Moved) node->onTouchesMoved(touches);
        if (gathered == Phase::Ended) node->onTouchesEnded(touches);
        Director::sharedDirector()->handlerReturned();
    }
    changed.clear();
    if (gathered == Phase::Ended) sharedTouchDispatcher()->passOverIfChanged(last);
}

// Ends all fingers for a node that no longer hears them.
void TouchDispatcher::State::endFollowing(Node* node) {
    Fingers fingers = down;
    if (gathered == Phase::Ended) fingers.insert(fingers.end(), changed.begin(), changed.end());
    Touches touches;
    for (auto& finger : fingers)
        if (release(finger->followers, node)) touches.push_back(finger->touch);
    if (!touches.empty()) node->onTouchesEnded(touches);
}

}  // namespace engine
