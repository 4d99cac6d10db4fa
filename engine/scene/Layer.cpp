/*
 * Gives layers the design size, gathers those that listen, and fills colour layers with the
 * opacity that their ancestors leave them.
 */
#include "engine/scene/Layer.h"

#include "engine/draw/Renderer.h"
#include "engine/scene/Director.h"

namespace engine {

bool Layer::init() {
    setSize(Director::sharedDirector()->windowSize());
    return true;
}

void Layer::collectListeners(Node& tree, std::vector<Ref<Layer>>& found) {
    // The cast relies on only layers setting listens_. Parents come before their children.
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
    // Must follow create(), whose init() sets the window's size.
    layer->setSize(size);
    return layer;
}

void ColorLayer::draw(Renderer& renderer) {
    renderer.fill(renderer.transform, {{}, size()}, color(), drawnOpacity());
}

}  // namespace engine
