#pragma once

#include <string_view>

#include "engine/draw/Label.h"
#include "engine/widget/ControlButton.h"

// The foremost node that shows these words: where a player who looks for them would tap.
inline const Node* nodeWithWords(const Node& tree, std::string_view words) {
    if (!tree.isVisible()) return nullptr;
    const auto& children = tree.children();
    for (auto child = children.rbegin(); child != children.rend(); ++child)
        if (const Node* found = nodeWithWords(**child, words)) return found;
    auto* label = dynamic_cast<const Label*>(&tree);
    auto* button = dynamic_cast<const ControlButton*>(&tree);
    return (label && label->text() == words) || (button && button->title() == words) ? &tree : nullptr;
}
