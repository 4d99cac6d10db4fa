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
#include "game/UI/Main/MainMapLayer_all.h"
#include "game/UI/Shared/Err1Bar.h"
#include "game/UI/Shared/ShowNotice.h"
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

inline std::string typeNameOf(const Node& node) {
    const std::unique_ptr<char, decltype(&std::free)> name(
        abi::__cxa_demangle(typeid(node).name(), nullptr, nullptr, nullptr), &std::free);
    return name ? name.get() : typeid(node).name();
}

// Its handler or its words, and the screen, popup or row that it belongs to.
inline std::string nameOf(const Control& control) {
    const Node* owner = control.parent();
    while (owner && !dynamic_cast<const GameBaseUI*>(owner)) owner = owner->parent();
    const std::string own = control.tapName().empty() ? wordsOf(control) : control.tapName();
    return formatText("%s in %s", own.empty() ? "a ground" : own, typeNameOf(owner ? *owner : control));
}

// Who keeps a touch that begins there, when it does not come to the wanted one before.
inline const Control* takerAt(Point place, const Control& wanted) {
    for (const Ref<Node>& asked : TouchDispatcher::sharedTouchDispatcher()->offeredAt(place)) {
        auto* control = dynamic_cast<const Control*>(asked.get());
        if (control == &wanted) break;
        if (control && control->touchRole().swallows && control->isEnabled() && control->reaches(place))
            return control;
    }
    return &wanted;
}

// What shows there, of those that are drawn from the back to the front; one of them does.
inline const Control* frontAt(Point place, const std::vector<const Control*>& drawn) {
    return *std::find_if(drawn.rbegin(), drawn.rend(),
                         [&](const Control* control) { return showsAt(*control, place); });
}

// Touches that go to what lies behind: a ground that is asked before what stands on it, a button behind a
// screen or a popup. Nobody is touched.
inline std::vector<std::string> misledTouches(const Node& scene) {
    std::vector<const Control*> drawn;  // from the back to the front
    collectControls(scene, drawn);
    std::vector<std::string> found;
    const Rect window{{}, Director::sharedDirector()->windowSize()};
    for (const Control* control : drawn) {
        const Point middle = middleOf(*control);
        if (!window.contains(middle) || !showsAt(*control, middle)) continue;
        const Control* front = frontAt(middle, drawn);
        const Control* taker = takerAt(middle, *front);
        const auto behind = std::find(drawn.begin(), std::find(drawn.begin(), drawn.end(), front), taker);
        if (isInTitleBar(front) || *behind == front) continue;
        const std::string fault =
            formatText("%s takes the touches of %s, which lies before it", nameOf(*taker), nameOf(*front));
        if (std::find(found.begin(), found.end(), fault) == found.end()) found.push_back(fault);
    }
    return found;
}

// What would hide a notice that came now, or take its tap. The notice is gone again at once.
inline std::vector<std::string> blocksOfNotice(Node& root) {
    constexpr int kNoTag = -1, kLowest = 99;  // of those that come by themselves
    const Ref<Node> notice(showNotice(&root, "?", kNoticePlain, kLowest, kNoTag));
    const Control* button = notice ? Control::byTapName(*notice, "ErrButton1") : nullptr;
    if (!button) return {"no notice can be shown"};
    const Point place = middleOf(*button);
    std::vector<const Control*> drawn;
    collectControls(*Director::sharedDirector()->runningScene(), drawn);
    std::vector<std::string> found;
    const Control* taker = takerAt(place, *button);
    if (taker != button) found.push_back(nameOf(*taker) + " takes the tap on a notice");
    const Control* front = frontAt(place, drawn);
    if (front != button) found.push_back(nameOf(*front) + " lies before a notice");
    notice->removeFromParent();
    return found;
}

// What a player would stumble over on the screen that he sees; a full screen behind another one, too.
inline std::vector<std::string> stumblingBlocks() {
    std::vector<std::string> found = misledTouches(*Director::sharedDirector()->runningScene());
    const auto* game = dynamic_cast<const MainMapLayer_all*>(gameScene());
    const Node* front = game ? game->frontScreen() : nullptr;
    const Node* behind = front ? game->frontScreen(front) : nullptr;
    if (behind) found.push_back(formatText("%s shows behind %s", typeNameOf(*behind), typeNameOf(*front)));
    return found;
}
