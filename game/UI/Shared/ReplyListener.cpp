#include "game/UI/Shared/ReplyListener.h"

#include <algorithm>
#include <vector>

namespace {

// All there are, in the order in which they were made.
std::vector<ReplyListener*>& listeners() {
    static std::vector<ReplyListener*> all;
    return all;
}

bool isIn(const Node& scene, const Node* node) {
    while (node && node != &scene) node = node->parent();
    return node;
}

}  // namespace

ReplyListener::ReplyListener() { listeners().push_back(this); }
ReplyListener::~ReplyListener() { std::erase(listeners(), this); }

void ReplyListener::tell(const Node& scene, void (ReplyListener::*what)(const ServerReply&),
                         const ServerReply& reply) {
    std::vector<Ref<Node>> present;
    for (ReplyListener* listener : listeners())
        if (auto* node = dynamic_cast<Node*>(listener); isIn(scene, node)) present.push_back(node);
    for (const Ref<Node>& node : present)
        if (isIn(scene, node)) (dynamic_cast<ReplyListener&>(*node).*what)(reply);
}
