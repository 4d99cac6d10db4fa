#pragma once

#include <optional>

#include "engine/scene/Layer.h"

namespace engine {

class ScrollView;

class ScrollViewDelegate {
public:
    virtual ~ScrollViewDelegate() = default;
    virtual void scrollViewDidScroll(ScrollView*) {}
    virtual void scrollViewDidZoom(ScrollView*) {}
};

// Moves a container behind a window.
//  - The container is a direct child under the caller's own tag; its position is the offset.
//  - An offset set by code, at once or over a time, is taken as given, positive too: short lists start at the
//    top and come back there after a drag.
//  - View size, container size and content size change at any time, 0 included.
//  - It takes touches like a layer (priority 0 unless set) and does not swallow, but a touch that it claims
//    does not reach handlers of all fingers. Switched off, its children keep their touches.
//  - It clips to its window and bounces. Sliding on and coming back are its own and no timers.
//  - A finger that drags it presses nothing inside: what it had pressed lets go.
//  - A touch that lands while it still slides stops it and does nothing else: nothing inside acts.
class ScrollView : public Layer {
public:
    enum class Direction { Vertical, Horizontal, Both };

    static Ref<ScrollView> create() { return engine::create<ScrollView>(); }
    static Ref<ScrollView> create(Size viewSize, Node* container);
    bool init() override;

    // The window is the node's own size.
    void setViewSize(Size size) { setSize(size); }
    Size viewSize() const { return size(); }
    void setContainer(Node* container);
    Node* container() const { return container_; }
    // Of what is scrolled: the container's size, unless another one was set here.
    void setContentSize(Size size) { contentSize_ = size; }
    Size contentSize() const;
    void setContentOffset(Point offset, float seconds = 0);
    Point contentOffset() const;
    // The content has grown or shrunk before what the player sees: that stays under his finger, and a list
    // that slides slides on.
    void shiftContent(Point way);
    void setDirection(Direction direction) { direction_ = direction; }
    void setBounces(bool bounces) { bounces_ = bounces; }
    void setDelegate(Delegate<ScrollViewDelegate> delegate) { delegate_ = delegate; }
    bool isDragging() const { return finger_.alive() && dragged_; }
    bool isSliding() const { return settles_ && !finger_.alive(); }  // a drag has left it moving
    // A control inside that follows the finger itself stops the scrolling for this touch.
    void giveUpTouch();

    bool clipsAway(Point worldPoint) const override;
    void visit(Renderer& renderer) override;
    void onFrame(float elapsed) override;
    bool onTouchBegan(Touch* touch) override;
    void onTouchMoved(Touch* touch) override;
    void onTouchEnded(Touch* touch) override;
    void onTouchCancelled(Touch* touch) override;

private:
    struct Axis;
    bool scrollsAlong(Direction axis) const { return direction_ == axis || direction_ == Direction::Both; }
    Axis horizontal() const;
    Axis vertical() const;
    void moveContainer(Point offset);

    std::optional<Size> contentSize_;
    Ref<Node> container_;
    Direction direction_ = Direction::Vertical;
    bool bounces_ = true;
    Delegate<ScrollViewDelegate> delegate_;
    Weak<Touch> finger_;
    bool dragged_ = false;
    bool settles_ = false;  // a drag has left it to itself; an offset set by code never does
    Point velocity_;        // points a second
    Point draggedThisFrame_;
    Point target_;  // of an offset that is reached over a time
    float secondsToTarget_ = 0;
};

}  // namespace engine
