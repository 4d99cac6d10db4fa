#pragma once

#include <memory>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Object.h"
#include "engine/input/Touch.h"
#include "engine/scene/Action.h"
#include "engine/scene/Scheduler.h"

namespace engine {

class Renderer;

// A thing in the scene. A parent keeps its children; nobody else does, save a Ref.
//
// Children draw by z, equal z in the order added; negative z draws behind the parent's own picture. The
// default anchor is (0.5, 0.5) for whatever shows a picture, a text or a control and (0, 0) for plain nodes,
// layers and scroll views. A node's size limits nothing: children outside it are drawn and touched.
//
// Hidden: not drawn and no touch for the whole subtree; timers go on, actions in longer steps. Opacity is a node's
// own and reaches its children only where setPassesOpacity says so.
//
// A node may remove itself, an ancestor or the whole scene inside its own button handler, timer, notification
// handler, action or timeline call-back; the rest of that handler still runs.
class Node : public Object {
public:
    Node();
    ~Node() override;
    static Ref<Node> create() { return engine::create<Node>(); }
    // Answering false makes the factory give nothing.
    virtual bool init() { return true; }

    // --- The tree. A child that has a parent moves to the new one.
    void addChild(Node* child);  // with the z and tag that it has
    void addChild(Node* child, int z);
    void addChild(Node* child, int z, int tag);
    // Removing ends the timers and actions of the whole subtree; after it no call-back of them runs.
    void removeFromParent();
    void removeChild(Node* child);
    void removeChildByTag(int tag);
    void removeAllChildren();
    Node* parent() const { return parent_; }
    const std::vector<Ref<Node>>& children() const { return children_; }  // in drawing order
    // Direct children only: the first match in drawing order, nothing when there is none. Tags may repeat and
    // mean different things, so ask for the class that you need.
    Node* getChildByTag(int tag) const;
    template <class T>
    T* childByTag(int tag) const {
        return dynamic_cast<T*>(getChildByTag(tag));
    }
    // The ancestor so many steps up: 1 is the parent. Nothing beyond the root.
    Node* ancestor(int steps) const;
    template <class T>
    T* ancestorAs(int steps) const {
        return dynamic_cast<T*>(ancestor(steps));
    }

    // --- Attributes.
    Point position() const { return position_; }
    void setPosition(Point position) { position_ = position; }
    void setPosition(float x, float y) { setPosition(Point{x, y}); }
    Point anchor() const { return anchor_; }  // as a share of the size
    void setAnchor(Point anchor) { anchor_ = anchor; }
    void setAnchor(float x, float y) { setAnchor(Point{x, y}); }
    Size size() const { return size_; }
    virtual void setSize(Size size) { size_ = size; }
    void setSize(float width, float height) { setSize(Size{width, height}); }
    float scale() const { return scaleX_; }
    float scaleX() const { return scaleX_; }
    float scaleY() const { return scaleY_; }
    void setScale(float scale) { scaleX_ = scaleY_ = scale; }
    void setScaleX(float scale) { scaleX_ = scale; }
    void setScaleY(float scale) { scaleY_ = scale; }
    float rotation() const { return rotation_; }  // degrees, clockwise
    void setRotation(float degrees) { rotation_ = degrees; }
    bool isVisible() const { return visible_; }  // the node's own flag
    bool isShown() const;                        // it and all its ancestors are visible
    virtual void setVisible(bool visible) { visible_ = visible; }
    int opacity() const { return opacity_; }  // 0 to 255
    virtual void setOpacity(int opacity);
    void setPassesOpacity(bool passes) { passesOpacity_ = passes; }
    int drawnOpacity() const;  // with what its ancestors pass on
    // Its own picture adds light to what lies behind it: fire, lamps, flashes.
    void setGlows(bool glows) { glows_ = glows; }
    Color color() const { return color_; }
    virtual void setColor(Color color) { color_ = color; }
    int tag() const { return tag_; }
    void setTag(int tag) { tag_ = tag; }
    int zOrder() const { return z_; }
    void setZOrder(int z);  // a new z puts the node in front of its siblings of that z

    // --- Spaces. World points are points of the scene.
    Affine toParent() const;
    Affine toWorld() const;
    Point toWorldSpace(Point point) const { return toWorld().apply(point); }
    Point toNodeSpace(Point worldPoint) const { return toWorld().inverted().apply(worldPoint); }
    Rect boundingBox() const;  // in the parent's space
    bool covers(Point worldPoint) const;
    // Whether a touch there may be meant for the node: small controls take it from beside them too.
    virtual bool reaches(Point worldPoint) const { return covers(worldPoint); }

    // --- Timers and actions, see Scheduler and Action.
    // Time runs so many times as fast for the node and all in it.
    void setPace(float pace) { pace_ = std::max(0.0f, pace); }
    float pace() const;  // with that of its ancestors
    template <class Owner>
    void schedule(void (Owner::*method)(float), float interval) {
        Scheduler::sharedScheduler()->schedule(static_cast<Owner*>(this), method, interval);
    }
    template <class Owner>
    void scheduleOnce(void (Owner::*method)(float), float delay) {
        Scheduler::sharedScheduler()->scheduleOnce(static_cast<Owner*>(this), method, delay);
    }
    void unschedule(MethodKey method) { Scheduler::sharedScheduler()->unschedule(this, method); }
    void unscheduleAll() { Scheduler::sharedScheduler()->unscheduleAll(this); }
    void runAction(const Ref<Action>& action);  // nothing runs nothing
    // The node's own actions and timeline, and what its layout's timeline does to it; its children's own
    // actions go on, and a timeline started right after it runs.
    void stopAllActions();
    // For what moves by itself, such as a list that slides on: a call for every frame on stage, before the
    // actions, that neither unscheduleAll nor stopAllActions ends.
    void setFrameUpdates(bool wanted);
    virtual void onFrame(float /*elapsed*/) {}

    // --- On stage: in the running scene. Overriders of onEnter and onExit call the base's.
    bool isRunning() const { return running_; }
    virtual void onEnter() {}
    virtual void onEnterTransitionDidFinish() {}  // the scene stands, with or without a transition before it
    virtual void onExit() {}

    // --- Touches. See TouchDispatcher for the order of asking.
    bool isTouchEnabled() const { return touchEnabled_; }
    // On already changes nothing; set off stage it counts from entering.
    virtual void setTouchEnabled(bool enabled);
    TouchRole touchRole() const { return touchRole_; }
    void setTouchRole(TouchRole role) { touchRole_ = role; }
    int touchPriority() const { return touchRole_.priority; }
    void setTouchPriority(int priority) { touchRole_.priority = priority; }
    // Runs when the node begins to take touches: on entering, or on being switched on while on stage.
    // Overriders set their role and call the base's.
    virtual void registerWithTouchDispatcher();
    virtual bool onTouchBegan(Touch*) { return false; }  // answers whether it claims the touch
    virtual void onTouchMoved(Touch*) {}
    virtual void onTouchEnded(Touch*) {}
    virtual void onTouchCancelled(Touch*) {}
    // For a role of all fingers. Began and moved bring every finger that is down, in the order they landed;
    // ended brings those that lifted or were cancelled.
    virtual void onTouchesBegan(const Touches&) {}
    virtual void onTouchesMoved(const Touches&) {}
    virtual void onTouchesEnded(const Touches&) {}
    // Whether the children are cut away at this world point, for the eye and for touches: scroll views and
    // clipping nodes.
    virtual bool clipsAway(Point /*worldPoint*/) const { return false; }

    // --- Drawing.
    // The node with its children.
    virtual void visit(Renderer& renderer);
    // The node's own picture, in its own space.
    virtual void draw(Renderer&) {}

private:
    friend class ActionRunner;
    friend class Director;
    friend class Layer;
    friend class Scheduler;
    friend class TouchDispatcher;
    struct Actions;

    void place(const Ref<Node>& child);
    void detach(Node* child);
    void enterStage();
    void finishEntering();
    void leaveStage();
    void endTimersAndActions();

    // First what each frame reads of every node, hidden ones too.
    int z_ = 0;
    bool visible_ = true, passesOpacity_ = false, glows_ = false;
    std::vector<Ref<Node>> children_;
    Point position_, anchor_;
    Size size_;
    float scaleX_ = 1, scaleY_ = 1, rotation_ = 0, pace_ = 1;
    int opacity_ = 255, tag_ = -1;
    Color color_;
    Node* parent_ = nullptr;
    bool running_ = false, standing_ = false;  // on stage; and its scene's transition is over
    bool touchEnabled_ = false, takesTouches_ = false;
    bool hasTimers_ = false, frameUpdates_ = false, isActing_ = false;
    bool listens_ = false;  // a layer that hears keys or the accelerometer
    TouchRole touchRole_;
    std::unique_ptr<Actions> actions_;
};

}  // namespace engine
