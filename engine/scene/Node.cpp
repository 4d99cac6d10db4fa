/*
 * Keeps the scene tree, its life on stage, and the geometry for drawing and hit tests. A parent
 * owns its children, sorted by z, while a child knows its parent by a plain pointer that is
 * cleared on parting. Nodes enter in two steps, running_ and then standing_, parents first; they
 * leave children first. Call-backs may change the tree at each step, so the code holds references
 * and checks again afterwards.
 */
#include "engine/scene/Node.h"

#include <algorithm>
#include <numbers>

#include "engine/draw/Renderer.h"
#include "engine/input/TouchDispatcher.h"
#include "engine/scene/ActionRunner.h"

namespace engine {

namespace {

// The first goes first: left to themselves, some standard libraries' vectors begin with the last.
void letGo(std::vector<Ref<Node>>& nodes) {
    for (auto& node : nodes) node = nullptr;
}

}  // namespace

Node::Node() = default;

Node::~Node() {
    // A child held elsewhere may outlive this node and must not keep a dangling parent.
    for (auto& child : children_) child->parent_ = nullptr;
    letGo(children_);
}

// --- The tree

void Node::addChild(Node* child) {
    if (child) addChild(child, child->z_);
}

void Node::addChild(Node* child, int z, int tag) {
    if (child) child->tag_ = tag;
    addChild(child, z);
}

void Node::addChild(Node* child, int z) {
    if (!child) return;
    // Taking the child out of its old parent could otherwise drop the last reference to it.
    Ref<Node> held(child);
    // Only detached, not removed, so its timers and actions survive the change of parent.
    if (child->parent_) child->parent_->detach(child);
    child->z_ = z;
    child->parent_ = this;
    place(held);
    if (running_) child->enterStage();
    // What enters may have taken itself out, and this node with it.
    if (child->parent_ == this && standing_) child->finishEntering();
}

// In front of all siblings of the same z.
void Node::place(const Ref<Node>& child) {
    auto behind = [](int z, const Ref<Node>& sibling) { return z < sibling->z_; };
    // The binary search needs the list sorted, so z_ must be set before a child is placed and not
    // changed while it is in the list.
    children_.insert(std::upper_bound(children_.begin(), children_.end(), child->z_, behind), child);
}

void Node::detach(Node* child) {
    // Comes while parent_ is still set, so onExit can reach the parent.
    child->leaveStage();
    if (child->parent_ != this) return;  // a call-back has taken it out already
    child->parent_ = nullptr;
    // Searched from the back, as removeAllChildren() takes the last one first.
    auto fromBack = std::find(children_.rbegin(), children_.rend(), child);
    children_.erase(std::next(fromBack).base());
}

void Node::removeFromParent() {
    if (parent_) parent_->removeChild(this);
}

void Node::removeChild(Node* child) {
    if (!child || child->parent_ != this) return;
    Ref<Node> held(child), heldParent(this);
    detach(child);
    // A call-back may have given it a new parent; then its timers and actions go on.
    if (!child->parent_) child->endTimersAndActions();
}

void Node::removeChildByTag(int tag) { removeChild(getChildByTag(tag)); }

void Node::removeAllChildren() {
    // The copy keeps the loop valid while call-backs change the children, and the nodes alive
    // until letGo() releases them in order.
    auto leaving = children_;
    for (auto child = leaving.rbegin(); child != leaving.rend(); ++child) removeChild(*child);
    letGo(leaving);
}

Node* Node::getChildByTag(int tag) const {
    for (auto& child : children_)
        if (child->tag_ == tag) return child;
    return nullptr;
}

// 0 steps give the node itself, 1 its parent; going past the root gives null.
Node* Node::ancestor(int steps) const {
    const Node* node = this;
    while (node && steps-- > 0) node = node->parent_;
    return const_cast<Node*>(node);
}

void Node::setZOrder(int z) {
    if (z == z_) return;
    z_ = z;
    if (!parent_) return;
    Ref<Node> held(this);
    // Moved within the list without leaving the stage. `held` keeps the node alive while it is
    // out.
    std::erase(parent_->children_, held);
    parent_->place(held);
}

void Node::endTimersAndActions() {
    if (hasTimers_) unscheduleAll();
    stopAllActions();
    for (auto& child : children_) child->endTimersAndActions();
}

// --- On stage. The call-backs may change the tree, so the loops go over copies.

void Node::enterStage() {
    if (running_) return;
    // Set before onEnter(), so children added there enter at once; the loop below then reaches
    // them again, and they return at the check above.
    running_ = true;
    ActionRunner::wake(*this);
    if (touchEnabled_) registerWithTouchDispatcher();
    onEnter();
    for (auto& child : std::vector(children_))
        if (running_ && child->parent_ == this) child->enterStage();
}

void Node::finishEntering() {
    if (!running_ || standing_) return;
    standing_ = true;
    onEnterTransitionDidFinish();
    for (auto& child : std::vector(children_))
        if (standing_ && child->parent_ == this) child->finishEntering();
}

void Node::leaveStage() {
    if (!running_) return;
    running_ = standing_ = false;  // first: who hears a touch end may switch touches on again
    if (takesTouches_) TouchDispatcher::sharedTouchDispatcher()->remove(this);
    for (auto& child : std::vector(children_)) child->leaveStage();
    onExit();
}

void Node::setTouchEnabled(bool enabled) {
    if (enabled == touchEnabled_) return;
    touchEnabled_ = enabled;
    // Off stage only the wish is kept; enterStage() registers the node later.
    if (!running_) return;
    if (enabled)
        registerWithTouchDispatcher();
    else
        TouchDispatcher::sharedTouchDispatcher()->remove(this);
}

void Node::registerWithTouchDispatcher() { TouchDispatcher::sharedTouchDispatcher()->add(this); }

// --- Attributes and spaces

bool Node::isShown() const {
    const Node* node = this;
    while (node && node->visible_) node = node->parent_;
    return !node;
}

void Node::setOpacity(int opacity) { opacity_ = std::clamp(opacity, 0, 255); }

int Node::drawnOpacity() const {
    int opacity = opacity_;
    // Stops at the first ancestor that does not pass its opacity on. A node at 128 under a passing
    // parent at 128 is drawn at 64.
    for (const Node* node = parent_; node && node->passesOpacity_; node = node->parent_)
        opacity = opacity * node->opacity_ / 255;
    return opacity;
}

float Node::pace() const {
    float pace = pace_;
    for (const Node* node = parent_; node; node = node->parent_) pace *= node->pace_;
    return pace;
}

Affine Node::toParent() const {
    float cosine = 1, sine = 0;
    if (rotation_ != 0) {
        // Negated, so positive degrees turn clockwise with y pointing up.
        float radians = -rotation_ * std::numbers::pi_v<float> / 180;
        cosine = std::cos(radians);
        sine = std::sin(radians);
    }
    Affine turned{cosine * scaleX_, sine * scaleX_, -sine * scaleY_, cosine * scaleY_, 0, 0};
    Point pivot = turned.apply({anchor_.x * size_.width, anchor_.y * size_.height});
    // Shifts the result so that the anchor lands on the position. For size 100 by 50, anchor 0.5,
    // scale 2 and position (300, 200), the pivot is (100, 50) and the shift (200, 150).
    turned.tx = position_.x - pivot.x;
    turned.ty = position_.y - pivot.y;
    return turned;
}

Affine Node::toWorld() const {
    Affine world = toParent();
    for (const Node* node = parent_; node; node = node->parent_) world = node->toParent() * world;
    return world;
}

Rect Node::boundingBox() const {
    Affine outward = toParent();
    Point low = outward.apply({}), high = low;
    // Turning can make any corner the outermost, so all four are compared: 100 by 50 turned by 90
    // degrees gives a box of 50 by 100.
    for (Point corner : {Point{size_.width, 0}, Point{0, size_.height}, Point{size_.width, size_.height}}) {
        Point there = outward.apply(corner);
        low = {std::min(low.x, there.x), std::min(low.y, there.y)};
        high = {std::max(high.x, there.x), std::max(high.y, there.y)};
    }
    return {low, {high.x - low.x, high.y - low.y}};
}

bool Node::covers(Point worldPoint) const {
    const Affine world = toWorld();
    // Such a transform has no inverse; dividing by its determinant would be a division by zero.
    if (world.a * world.d == world.b * world.c) return false;  // scaled to nothing
    // The point is brought into the node's own space, so a turned node is hit by its true outline
    // and not by its bounding box.
    return Rect{{}, size_}.contains(world.inverted().apply(worldPoint));
}

// --- Drawing

void Node::visit(Renderer& renderer) {
    if (!visible_) return;
    Affine outer = renderer.transform;
    renderer.transform = outer * toParent();
    // The sorting by z lets one index serve both loops: children below 0 are drawn behind the
    // node, the rest in front.
    std::size_t next = 0;
    while (next < children_.size() && children_[next]->z_ < 0) children_[next++]->visit(renderer);
    // Set only now, since the children drawn before have put their own value there.
    renderer.glows = glows_;
    draw(renderer);
    while (next < children_.size()) children_[next++]->visit(renderer);
    // Restored so that the next sibling starts from the parent's space again.
    renderer.transform = outer;
}

}  // namespace engine
