#include "engine/input/Keys.h"

#include <functional>
#include <utility>
#include <vector>

#include "engine/scene/Director.h"

namespace engine::keys {

namespace {

using Telling = std::function<void(Layer&)>;

std::vector<Telling>& waiting() {
    static auto* list = new std::vector<Telling>;
    return *list;
}

void collectLayers(Node& node, std::vector<Ref<Layer>>& found) {
    if (auto* layer = dynamic_cast<Layer*>(&node)) found.push_back(layer);
    for (auto& child : node.children()) collectLayers(*child, found);
}

}  // namespace

void pressed(Key key) {
    waiting().push_back([key](Layer& layer) {
        if (!layer.isKeypadEnabled()) return;
        key == Key::Back ? layer.keyBackClicked() : layer.keyMenuClicked();
    });
}

void accelerated(double x, double y) {
    waiting().push_back([x, y](Layer& layer) {
        if (layer.isAccelerometerEnabled()) layer.didAccelerate(x, y);
    });
}

void dispatch() {
    if (waiting().empty()) return;
    for (auto& tell : std::exchange(waiting(), {})) {
        Scene* scene = Director::sharedDirector()->runningScene();
        std::vector<Ref<Layer>> layers;
        if (scene) collectLayers(*scene, layers);
        for (auto& layer : layers)
            if (layer->isRunning()) tell(*layer);
    }
}

}  // namespace engine::keys
