/*
 * Gives controls their touch area, their list of targets and the lookup by tap name; subclasses
 * decide from touches when to call send(), which passes an event to the targets that asked for it.
 */
#include "engine/widget/Control.h"

#include <algorithm>
#include <cmath>

namespace engine {

Control::Control() {
    setAnchor(0.5f, 0.5f);
    setTouchRole({.priority = 1, .swallows = true});
    Node::setTouchEnabled(true);
}

bool Control::reaches(Point worldPoint) const {
    const auto [width, height] = size();
    if (width <= 0 || height <= 0) return false;
    const Affine world = toWorld();
    // The fingertip is converted to the control's own units: 40 wide at scale 0.5 needs 64 / 0.5 =
    // 128, so 44 more on either side.
    const float beside = (kFingertip / std::hypot(world.a, world.b) - width) / 2;
    const float above = (kFingertip / std::hypot(world.c, world.d) - height) / 2;
    const Point at = world.inverted().apply(worldPoint),
                margin{std::max(0.0f, beside), std::max(0.0f, above)};
    const float below = std::max(margin.y, captionBelow_);
    return Rect{{-margin.x, -below}, {width + 2 * margin.x, height + margin.y + below}}.contains(at);
}

Control* Control::byTapName(Node& tree, std::string_view name) {
    if (!tree.isVisible()) return nullptr;
    const auto& children = tree.children();
    // Last child first, and children before their parent; a hidden node rules out its whole
    // branch.
    for (auto child = children.rbegin(); child != children.rend(); ++child)
        if (Control* found = byTapName(**child, name)) return found;
    auto* control = dynamic_cast<Control*>(&tree);
    return control && control->tapName_ == name ? control : nullptr;
}

void Control::addTarget(Object* target, MethodKey method, std::function<void(Node*, int)> call, int events) {
    for (Target& known : targets_)
        if (known.object.is(target) && known.method == method) {
            known.events |= events;
            return;
        }
    targets_.push_back({target, method, std::move(call), events});
}

void Control::send(int event) {
    Ref<Node> held(this);
    // A copy, since a handler may add targets and so move the list; those added do not hear this
    // event.
    for (const Target& target : std::vector(targets_))
        if (target.events & event) target.call(this, event);
}

}  // namespace engine
