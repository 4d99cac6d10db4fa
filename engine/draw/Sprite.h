#pragma once

#include <string_view>

#include "engine/draw/Frame.h"
#include "engine/scene/Node.h"

namespace engine {

// Shows a picture, which fills its content size. A new frame sets the size anew; a missing one changes
// nothing.
class Sprite : public Node {
public:
    Sprite();
    static Ref<Sprite> create() { return engine::create<Sprite>(); }
    // Frame or file name; nothing when there is no such picture.
    static Ref<Sprite> create(std::string_view name);
    static Ref<Sprite> create(Frame* frame);
    using Node::init;
    virtual bool initWithSpriteFrame(Frame* frame);

    void setFrame(std::string_view name);
    void setFrame(Frame* frame);
    Frame* frame() const { return frame_; }
    // Each picture is shown as large as fits into the box, in its own proportions.
    void setFit(Size box);
    void setFlippedX(bool flipped) { flippedX_ = flipped; }
    // Without the picture's colours; the sprite's own tints the grey.
    void setGrey(bool grey) { grey_ = grey; }
    void setLit(bool lit) { lit_ = lit; }  // brighter
    void draw(Renderer& renderer) override;

private:
    Ref<Frame> frame_;
    Size fit_;
    bool flippedX_ = false, grey_ = false, lit_ = false;
};

// A picture whose corners keep their size while its middle stretches. It is cut into thirds both ways.
class NineSlice : public Node {
public:
    NineSlice();
    static Ref<NineSlice> create() { return engine::create<NineSlice>(); }
    static Ref<NineSlice> create(std::string_view name);

    void setFrame(std::string_view name);  // keeps a size that was set
    void setFrame(Frame* frame);
    Frame* frame() const { return frame_; }
    void setSize(Size size) override;
    using Node::setSize;
    void draw(Renderer& renderer) override;

private:
    Ref<Frame> frame_;
    bool sized_ = false;
};

}  // namespace engine
