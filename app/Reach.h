#pragma once

#include <cxxabi.h>

#include <algorithm>

#include <cstdlib>
#include <memory>
#include <string>
#include <typeinfo>
#include <vector>

#include "app/Words.h"
#include "engine/base/Text.h"
#include "engine/input/TouchDispatcher.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/Shared/SubMenuTop.h"

// Whether the eye and the finger agree: what takes a touch is what shows there.

inline void collectControls(const Node& tree, std::vector<const Control*>& drawn) {
    if (!tree.isVisible()) return;
    const auto& children = tree.children();
    std::size_t next = 0;
    while (next < children.size() && children[next]->zOrder() < 0) collectControls(*children[next++], drawn);
    if (auto* control = dynamic_cast<const Control*>(&tree); control && control->isTouchEnabled())
        drawn.push_back(control);
    while (next < children.size()) collectControls(*children[next++], drawn);
}

inline bool showsAt(const Control& control, Point place) {
    bool shows = control.isEnabled() && control.covers(place) && control.reaches(place);
    for (const Node* around = control.parent(); shows && around; around = around->parent())
        shows = !around->clipsAway(place);
    return shows;
}

// The bright crystals in the title bar are a button of the screen below it.
inline bool isInTitleBar(const Node* node) {
    while (node && !dynamic_cast<const SubMenuTop*>(node)) node = node->parent();
    return node;
}

// Its handler or its words, and the screen, popup or row that it belongs to.
inline std::string nameOf(const Control& control) {
    const Node* owner = control.parent();
    while (owner && !dynamic_cast<const GameBaseUI*>(owner)) owner = owner->parent();
    const Node& named = owner ? *owner : control;
    const std::unique_ptr<char, decltype(&std::free)> type(
        abi::__cxa_demangle(typeid(named).name(), nullptr, nullptr, nullptr), &std::free);
    const std::string own = control.tapName().empty() ? wordsOf(control) : control.tapName();
    return formatText("%s in %s", own.empty() ? "a ground" : own, type ? type.get() : typeid(named).name());
}

// What takes touches though something else shows there: a control whose ground is asked before it, or one that
// lies behind a screen or a popup. Nobody is touched.
inline std::vector<std::string> misledTouches(const Node& scene) {
    std::vector<const Control*> drawn;  // from the back to the front
    collectControls(scene, drawn);
    std::vector<std::string> found;
    const Rect window{{}, Director::sharedDirector()->windowSize()};
    for (const Control* control : drawn) {
        const Point middle = middleOf(*control);
        if (!window.contains(middle) || !showsAt(*control, middle)) continue;
        const auto front = std::find_if(drawn.rbegin(), drawn.rend(),
                                        [&](const Control* other) { return showsAt(*other, middle); });
        if (isInTitleBar(*front)) continue;
        for (const Ref<Node>& asked : TouchDispatcher::sharedTouchDispatcher()->offeredAt(middle)) {
            if (asked == *front) break;
            auto* taker = dynamic_cast<const Control*>(asked.get());
            if (!taker || !taker->touchRole().swallows || !taker->isEnabled() || !taker->reaches(middle))
                continue;
            if (std::find(front, drawn.rend(), taker) != drawn.rend())
                found.push_back(formatText("%s takes the touches of %s, which lies before it", nameOf(*taker),
                                           nameOf(**front)));
            break;
        }
    }
    return found;
}
