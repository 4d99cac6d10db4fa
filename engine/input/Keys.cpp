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
        if (scene) Layer::collectListeners(*scene, layers);
        for (auto& layer : layers) {
            if (!layer->isRunning()) continue;
            tell(*layer);
            Director::sharedDirector()->handlerReturned();
        }
    }
}

}  // namespace engine::keys
