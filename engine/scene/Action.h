#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Method.h"
#include "engine/base/Object.h"

namespace engine {

class Node;

// What a node does over time, all of it linear:
//
//     node->runAction(sequence({delay(0.2f), fadeOut(0.2f), call(this, &TitleBar::changeOver)}));
//
// Several actions on one node run side by side, and overlapping moves-by add up. A fade starts from the
// opacity that the node has. An action on a node that cannot show it takes its time and ends. Actions of a
// node that is not on stage wait until it enters; hidden nodes go on acting. An Action is a description: one
// may be run on several nodes.
class Action : public Object {
public:
    // One run of an action on one node.
    class Run {
    public:
        virtual ~Run() = default;
        // Takes up to `elapsed` seconds. Returns what is left over once the action has ended, and a negative
        // number while it goes on. The first call starts the action.
        virtual float advance(Node& node, float elapsed) = 0;
        // The node's actions were stopped before this one had ended, perhaps by what advance() called.
        virtual void stop(Node& /*node*/) {}
    };
    virtual std::unique_ptr<Run> begin() const = 0;
};

Ref<Action> moveTo(float seconds, Point position);
Ref<Action> moveBy(float seconds, Point offset);
Ref<Action> scaleTo(float seconds, float scale);
Ref<Action> scaleTo(float seconds, float scaleX, float scaleY);
Ref<Action> rotateBy(float seconds, float degrees);
Ref<Action> fadeIn(float seconds);   // to 255
Ref<Action> fadeOut(float seconds);  // to 0
Ref<Action> fadeTo(float seconds, int opacity);
Ref<Action> delay(float seconds);
Ref<Action> show();
Ref<Action> hide();
// Offsets the node at random by up to the strength, growing over the time, and puts it back at the end.
Ref<Action> shake(float seconds, float strength);

// A missing action in a sequence is left out.
Ref<Action> sequence(std::vector<Ref<Action>> actions);
Ref<Action> together(std::vector<Ref<Action>> actions);
Ref<Action> repeatForever(Ref<Action> action);

Ref<Action> call(std::function<void(Node*)> function);
template <class T, class Owner>
Ref<Action> call(T* target, void (Owner::*method)()) {
    return call([function = weakCall(target, method)](Node*) { function(); });
}
// The method gets the node that runs the action.
template <class T, class Owner>
Ref<Action> call(T* target, void (Owner::*method)(Node*)) {
    return call(std::function<void(Node*)>(weakCall(target, method)));
}

}  // namespace engine
