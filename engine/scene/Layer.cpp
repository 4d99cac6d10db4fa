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
    const int opacity = drawnOpacity();
    const Gradient gradient = gradient_.value_or(Gradient{255, color(), 255});
    renderer.gradient(renderer.transform, {{}, size()}, color(), opacity * gradient.topOpacity / 255,
                      gradient.bottom, opacity * gradient.bottomOpacity / 255);
}

}  // namespace engine
