/*
 * Draws a picture cut off at a percentage of its width, keeping the left part.
 */
#include "engine/draw/BarTimer.h"

#include "engine/draw/Renderer.h"

namespace engine {

BarTimer::BarTimer() { setAnchor(0.5f, 0.5f); }

Ref<BarTimer> BarTimer::create(std::string_view frame) {
    auto bar = make<BarTimer>();
    bar->setFrame(frame);
    // An unknown name leaves frame_ empty, so the caller gets an empty Ref.
    return bar->frame_ ? bar : Ref<BarTimer>();
}

void BarTimer::setFrame(std::string_view name) {
    Ref<Frame> frame = findFrame(name);
    if (!frame) return;
    frame_ = frame;
    setSize(frame->size);
}

void BarTimer::setPercentage(float percentage) {
    percentage_ = percentage > 0 ? std::min(percentage, 100.0f) : 0;  // "not a number" is nothing too
}

void BarTimer::draw(Renderer& renderer) {
    if (!frame_ || percentage_ <= 0) return;
    float share = percentage_ / 100;
    // At 25 % a picture 200 wide is drawn 50 wide from its left quarter, so it is cut and not
    // squeezed.
    renderer.framePart(renderer.transform, {{}, {size().width * share, size().height}}, *frame_,
                       {{}, {share, 1}}, color(), drawnOpacity());
}

}  // namespace engine
