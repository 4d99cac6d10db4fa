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
    bool advancing = false;

    void stop(Node& node);
    void advance(Node& node, float elapsed);
};

// Calls, each frame, the nodes on stage that act or want every frame; all others cost nothing.
class ActionRunner {
public:
    static void wake(Node& node);
    static void update(float elapsed);

private:
    static bool hasWork(const Node& node);
    static std::vector<Weak<Node>>& nodes();
};

}  // namespace engine
