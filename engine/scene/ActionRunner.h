#pragma once

#include <memory>
#include <vector>

#include "engine/scene/Node.h"

namespace engine {

// The actions of one node. What is stopped while they run is taken out afterwards.
struct Node::Actions {
    struct Entry {
        std::unique_ptr<Action::Run> run;
        double begun;  // on the runner's clock
        bool over = false;
    };
    std::vector<Entry> entries;
    std::vector<std::unique_ptr<Action::Run>> followers;
    bool advancing = false;

    void stop(Node& node);
    void advance(Node& node, double since);
};

// Calls, each frame, the nodes on stage that act or want every frame; all others cost nothing.
// Hidden ones are many: each has its turn in every sixth frame, for all the time since.
class ActionRunner {
public:
    static void wake(Node& node);
    // A run that does nothing to the node and only hears when its actions are stopped: it costs no frame anything.
    static void follow(Node& node, std::unique_ptr<Action::Run> run);
    static void update(float elapsed);
    static double clock() { return clock_; }  // the seconds of all frames

private:
    struct Acting {
        Weak<Node> node;
        double until;  // it has acted, on the clock
    };

    static bool hasWork(const Node& node);
    static std::vector<Acting>& nodes();

    inline static double clock_ = 0;
};

}  // namespace engine
