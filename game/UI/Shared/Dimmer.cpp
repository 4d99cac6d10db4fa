#include "game/UI/Shared/Dimmer.h"

#include <algorithm>
#include <cmath>
#include <vector>

namespace {

std::vector<const Node*>& dimmers() {
    static std::vector<const Node*> onStage;
    return onStage;
}

// Whether it belongs to one of the bar's siblings, and that one is drawn first.
bool isBehind(const Node* node, const Node& bar) {
    while (node && node->parent() != bar.parent()) node = node->parent();
    if (!node) return false;
    for (const Ref<Node>& sibling : bar.parent()->children())
        if (sibling.get() == node || sibling.get() == &bar) return sibling.get() == node;
    return false;
}

}  // namespace

void Dimmer::onEnter() {
    GameBaseUINode::onEnter();
    dimmers().push_back(this);
}

void Dimmer::onExit() {
    std::erase(dimmers(), this);
    GameBaseUINode::onExit();
}

void BarShade::visit(Renderer& renderer) {
    float light = 1;
    for (const Node* dimmer : dimmers())
        if (dimmer->isShown() && parent() && parent()->parent() && isBehind(dimmer, *parent()))
            light *= 1 - static_cast<float>(dimmer->parent()->opacity()) / 255;
    if (light == 1) return;
    setOpacity(static_cast<int>(std::lround(255 * (1 - light))));
    GameBaseUINode::visit(renderer);
}
