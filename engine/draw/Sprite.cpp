#include "engine/draw/Sprite.h"

#include "engine/draw/Renderer.h"

namespace engine {

Sprite::Sprite() { setAnchor(0.5f, 0.5f); }

Ref<Sprite> Sprite::create(std::string_view name) { return create(findFrame(name)); }

Ref<Sprite> Sprite::create(Frame* frame) {
    auto sprite = make<Sprite>();
    return sprite->initWithSpriteFrame(frame) ? sprite : Ref<Sprite>();
}

bool Sprite::initWithSpriteFrame(Frame* frame) {
    if (!frame) return false;
    setFrame(frame);
    return true;
}

void Sprite::setFrame(std::string_view name) { setFrame(findFrame(name)); }

void Sprite::setFrame(Frame* frame) {
    if (!frame) return;
    frame_ = frame;
    const Size picture = frame->size;
    const float share =
        fit_ == Size{} ? 1 : std::min(fit_.width / picture.width, fit_.height / picture.height);
    setSize(picture.width * share, picture.height * share);
}

void Sprite::setFit(Size box) {
    fit_ = box;
    setFrame(frame());
}

void Sprite::draw(Renderer& renderer) {
    if (!frame_) return;
    constexpr float kLight = 0.35f;  // of its own, once more
    renderer.grey = grey_;
    renderer.frame(renderer.transform, {{}, size()}, *frame_, color(), drawnOpacity(), flippedX_);
    if (lit_) {
        renderer.glows = true;
        const int light = static_cast<int>(static_cast<float>(drawnOpacity()) * kLight);
        renderer.frame(renderer.transform, {{}, size()}, *frame_, color(), light, flippedX_);
    }
    renderer.grey = false;
}

NineSlice::NineSlice() { setAnchor(0.5f, 0.5f); }

Ref<NineSlice> NineSlice::create(std::string_view name) {
    Ref<Frame> frame = findFrame(name);
    if (!frame) return {};
    auto slice = make<NineSlice>();
    slice->setFrame(frame);
    return slice;
}

void NineSlice::setFrame(std::string_view name) { setFrame(findFrame(name)); }

void NineSlice::setFrame(Frame* frame) {
    if (!frame) return;
    frame_ = frame;
    if (!sized_) Node::setSize(frame->size);
}

void NineSlice::setSize(Size size) {
    sized_ = true;
    Node::setSize(size);
}

namespace {

// Where a side of the picture is cut, and where the cuts come to lie on a side of this length: the corners
// keep their size and shrink only when they would meet. A side that is not stretched stays whole.
struct Cuts {
    int parts = 1;
    float picture[4] = {0, 1}, drawn[4] = {};
    Cuts(float pictureLength, float length) {
        drawn[1] = length;
        if (length == pictureLength) return;
        parts = 3;
        const float corner = std::min(pictureLength / 3, length / 2);
        const float values[4] = {0, corner, length - corner, length};
        for (int i = 0; i < 4; ++i) {
            picture[i] = static_cast<float>(i) / 3;
            drawn[i] = values[i];
        }
    }
};

}  // namespace

void NineSlice::draw(Renderer& renderer) {
    if (!frame_ || !renderer.shows(renderer.transform, {{}, size()})) return;
    const Cuts x(frame_->size.width, size().width), y(frame_->size.height, size().height);
    for (int row = 0; row < y.parts; ++row) {
        for (int column = 0; column < x.parts; ++column) {
            Rect drawn{{x.drawn[column], y.drawn[row]},
                       {x.drawn[column + 1] - x.drawn[column], y.drawn[row + 1] - y.drawn[row]}};
            if (drawn.size.width <= 0 || drawn.size.height <= 0) continue;
            Rect part{{x.picture[column], y.picture[row]},
                      {x.picture[column + 1] - x.picture[column], y.picture[row + 1] - y.picture[row]}};
            renderer.framePart(renderer.transform, drawn, *frame_, part, color(), drawnOpacity());
        }
    }
}

}  // namespace engine
