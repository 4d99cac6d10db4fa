#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "engine/input/Touch.h"

namespace engine {

class Node;

// Brings touches to the nodes that take them.
//  - Order of asking: lower priority number first; at equal numbers first those that do not swallow, then the
//    node drawn in front. Began answers whether it claims; moved, ended and cancelled go to claimers, in the
//    same order. A swallowing claimer ends the way.
//  - Nodes that hear all fingers come after all others and never see a swallowed touch. Their fingers are
//    gathered once a frame, also when only one moved.
//  - A node that is hidden, or under a hidden ancestor, or cut away at that point by a scroll view or a
//    clipping node around it, gets none.
//  - Turning a handler off in mid-touch, or removing its node, ends the touch for it with cancelled.
//  - A touch beside a small control is meant for it (Node::reaches), unless it hits a neighbour or lies
//    nearer to one.
//  - A tap after which somebody else would take the next one there, at once or when its answer has come, is
//    often a double tap: for a moment the second one only moves lists and maps.
// Handlers come, go and change priority during a dispatch; each is held while it runs.
class TouchDispatcher {
public:
    static TouchDispatcher* sharedTouchDispatcher();
    TouchDispatcher();
    ~TouchDispatcher();

    void add(Node* node);
    void remove(Node* node);  // cancels what it had claimed

    // From the window, in scene points; a finger is known by its id. Handlers run with the next frame's
    // dispatch(), in the order of the events.
    void began(int finger, Point location);
    void moved(int finger, Point location);
    void ended(int finger, Point location);
    void cancelled(int finger);
    // The game goes away: whatever touches it is cancelled, and what was reported and not yet dispatched is
    // forgotten. A phone reports a finger that it takes away as lifted.
    void letGo();
    void dispatch(float elapsed);

    // Who has claimed the finger's touch.
    std::vector<Ref<Node>> holders(int finger) const;

    // Whom a touch that began there would be offered to, in this order, until somebody kept it. Tells nobody.
    std::vector<Ref<Node>> offeredAt(Point location) const;

    // A finger rests on something that takes it alone, such as a button.
    bool isPressing() const;

    // Ends a touch with cancelled for whatever has it inside the node, and offers it to nobody else in there:
    // a list that a finger has begun to move, or has stopped.
    void cancelInside(const Node* node, const Touch* touch);

    // Where a finger has landed or lifted a moment ago: what comes now is likely its doing.
    struct Tap {
        Point place;
        float seconds = 0;         // for which it still counts
        Weak<Node> taker;          // who would have taken it alone
        bool isOneOfMany = false;  // see expectMoreTaps()
    };
    Tap lastTap() const;
    std::optional<Point> tappedJustNow() const;
    // When the answer to that tap has come: if somebody else would take one there now, the next is passed over.
    void passOverIfChanged(const Tap& tap);
    // For a button that one taps several times in a row, such as "Raise": as long as it stays there, the next tap
    // counts as soon as the answer has come. Before it asks for anything.
    void expectMoreTaps();
    // Where a finger has just lifted, for a button that means something else from now on.
    void passOverSecondTap();
    // There, too, for a question that comes up: it hears nothing until the finger rests.
    void passOverHastyTaps();
    // For a button that goes or begins to cost something: more taps may be on their way to it, until the finger
    // rests.
    void passOverTapsOn(const Node& button);

    // While set, it sees every touch that begins, before all others, and says who hears of it: an edit box
    // that is being edited, a scene transition. Nothing: whoever takes touches there.
    enum class Hearing { Asked, PassedOver, EndsTheWay };
    using Choice = std::function<Hearing(const Node&)>;
    void setGuard(std::function<Choice(Touch&)> guard);
    // A choice for touches that nobody hears.
    static Hearing nobody(const Node&) { return Hearing::EndsTheWay; }

private:
    struct State;
    std::unique_ptr<State> state_;
};

}  // namespace engine
