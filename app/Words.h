#pragma once

#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Label.h"
#include "engine/scene/Director.h"
#include "engine/widget/ControlButton.h"

// What a label or a button says.
inline std::string wordsOf(const Node& node) {
    if (auto* label = dynamic_cast<const Label*>(&node)) return label->text();
    if (auto* button = dynamic_cast<const ControlButton*>(&node)) return button->title();
    return {};
}

// The foremost node that shows these words: where a player who looks for them would tap.
inline const Node* nodeWithWords(const Node& tree, std::string_view words) {
    if (!tree.isVisible()) return nullptr;
    const auto& children = tree.children();
    for (auto child = children.rbegin(); child != children.rend(); ++child)
        if (const Node* found = nodeWithWords(**child, words)) return found;
    return wordsOf(tree) == words ? &tree : nullptr;
}

inline Point middleOf(const Node& node) {
    return node.toWorldSpace({node.size().width / 2, node.size().height / 2});
}

// Screens and popups begin with a control like this, which keeps touches from what is behind.
inline bool isCurtain(const Node& node) {
    const Size window = Director::sharedDirector()->windowSize();
    return dynamic_cast<const Control*>(&node) && node.covers({1, 1}) &&
           node.covers({window.width - 1, window.height - 1});
}

inline void collectWords(const Node& tree, std::vector<const Node*>& found) {
    if (!tree.isVisible()) return;
    if (isCurtain(tree)) found.clear();
    const Point middle = middleOf(tree);
    bool isSeen =
        !wordsOf(tree).empty() && Rect{{}, Director::sharedDirector()->windowSize()}.contains(middle);
    for (const Node* around = tree.parent(); isSeen && around; around = around->parent())
        isSeen = !around->clipsAway(middle);
    if (isSeen) found.push_back(&tree);
    for (const Ref<Node>& child : tree.children()) collectWords(*child, found);
}

// Whatever can be read now, from the top down: nothing behind a screen or a popup, or cut away by a list.
inline std::vector<const Node*> readableWords(const Node& scene) {
    std::vector<const Node*> found;
    collectWords(scene, found);
    std::stable_sort(found.begin(), found.end(), [](const Node* one, const Node* other) {
        const Point a = middleOf(*one), b = middleOf(*other);
        return a.y != b.y ? a.y > b.y : a.x < b.x;
    });
    return found;
}
