#pragma once

#include <memory>
#include <vector>

#include "engine/scene/Node.h"

namespace engine {

// The actions of one node. What is stopped while they run is taken out afterwards.
struct Node::Actions {
    struct Entry {
        std::unique_ptr<Action::Run> run;
        bool over = false;
    };
    std::vector<Entry> entries;
    std::vector<std::unique_ptr<Action::Run>> followers;
    bool advancing = false;

    void stop(Node& node);
    void advance(Node& node, float elapsed);
};

// Calls, each frame, the nodes on stage that act or want every frame; all others cost nothing.
class ActionRunner {
public:
    static void wake(Node& node);
    // A run that does nothing to the node and only hears when its actions are stopped: it costs no frame anything.
    static void follow(Node& node, std::unique_ptr<Action::Run> run);
    static void update(float elapsed);

private:
    static bool hasWork(const Node& node);
    static std::vector<Weak<Node>>& nodes();
};

}  // namespace engine
