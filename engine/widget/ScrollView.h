#pragma once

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
//  top
//    and come back there after a drag.
//  - View size, container size and content size change at any time, 0 included.
//  - It takes touches like a layer (priority 0 unless set) and does not swallow, but a touch that it claims
//  does
//    not reach handlers of all fingers. Switched off, its children keep their touches.
//  - It clips to its window and bounces. Sliding on and coming back are its own and no timers.
class ScrollView : public Layer {
public:
    enum class Direction { Vertical, Horizontal, Both };

    static Ref<ScrollView> create() { return engine::create<ScrollView>(); }
    static Ref<ScrollView> create(Size viewSize, Node* container);
    bool init() override;

    void setViewSize(Size size);
    Size viewSize() const { return viewSize_; }
    void setContainer(Node* container);
    Node* container() const { return container_; }
    void setContentSize(Size size);  // of what is scrolled; the container's own size is apart
    Size contentSize() const { return contentSize_; }
    void setContentOffset(Point offset, float seconds = 0);
    Point contentOffset() const;
    void setDirection(Direction direction) { direction_ = direction; }
    void setBounces(bool bounces) { bounces_ = bounces; }
    void setClips(bool clips) { clips_ = clips; }
    // The delegate must outlive the view or be taken back.
    void setDelegate(ScrollViewDelegate* delegate) { delegate_ = delegate; }
    bool isDragging() const;
    // A control inside that follows the finger itself stops the scrolling for this touch.
    void giveUpTouch();

    bool clipsAway(Point worldPoint) const override;
    void visit(Renderer& renderer) override;
    void onEnter() override;
    void onExit() override;
    bool onTouchBegan(Touch* touch) override;
    void onTouchMoved(Touch* touch) override;
    void onTouchEnded(Touch* touch) override;
    void onTouchCancelled(Touch* touch) override;

private:
    void advance(float elapsed);  // each frame: sliding on, coming back, moving to an offset

    Size viewSize_, contentSize_;
    Ref<Node> container_;
    Direction direction_ = Direction::Vertical;
    bool bounces_ = true, clips_ = true;
    ScrollViewDelegate* delegate_ = nullptr;
    Weak<Touch> finger_;
    Point velocity_, target_;
    float toTarget_ = 0;
};

}  // namespace engine
