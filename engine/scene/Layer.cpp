#include "engine/scene/Layer.h"

#include "engine/draw/Renderer.h"
#include "engine/scene/Director.h"

namespace engine {

bool Layer::init() {
    setSize(Director::sharedDirector()->windowSize());
    return true;
}

void Layer::collectListeners(Node& tree, std::vector<Ref<Layer>>& found) {
    if (tree.listens_) found.push_back(static_cast<Layer*>(&tree));
    for (auto& child : tree.children()) collectListeners(*child, found);
}

bool ColorLayer::init() {
    setOpacity(0);
    return Layer::init();
}

Ref<ColorLayer> ColorLayer::create(Color color, int opacity, Size size) {
    Ref<ColorLayer> layer = create();
    layer->setColor(color);
    layer->setOpacity(opacity);
    layer->setSize(size);
    return layer;
}

Ref<ColorLayer> ColorLayer::createGradient(Color top, int topOpacity, Color bottom, int bottomOpacity,
                                           Size size) {
    Ref<ColorLayer> layer = create(top, 255, size);
    layer->gradient_ = Gradient{topOpacity, bottom, bottomOpacity};
    return layer;
}

void ColorLayer::draw(Renderer& renderer) {
    int opacity = drawnOpacity();
    if (opacity == 0) return;
    auto premultiplied = [opacity](Color color, int share) {
        int alpha = opacity * share / 255;
        auto part = [alpha](int value) { return static_cast<std::uint8_t>(value * alpha / 255); };
        return std::array{part(color.r), part(color.g), part(color.b), part(255)};
    };
    auto top = premultiplied(color(), gradient_ ? gradient_->topOpacity : 255);
    auto bottom = gradient_ ? premultiplied(gradient_->bottom, gradient_->bottomOpacity) : top;
    auto [width, height] = size();
    renderer.quad(renderer.transform,
                  {Vertex{{0, 0}, {}, bottom}, Vertex{{width, 0}, {}, bottom}, Vertex{{0, height}, {}, top},
                   Vertex{{width, height}, {}, top}},
                  nullptr);
}

}  // namespace engine
