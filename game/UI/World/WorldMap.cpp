#include "game/UI/World/WorldMap.h"

#include <cmath>

namespace {

constexpr Size kPicture{640, 960};
constexpr float kShareOfWay[] = {0.3f, 0.7f}, kPointsOfTilt[] = {10, 20};

// From one and a half pictures out to half a one: the window is covered with room to spare.
float wrapped(float place, float picture) {
    const float from = -1.5f * picture;
    return place - std::floor((place - from) / picture) * picture;
}

}  // namespace

void WorldMap::bind(LayoutBinder& layout) {
    layout.member("lyMap1", _layers[0]);
    layout.member("lyMap2", _layers[1]);
}

bool WorldMap::init() {
    setFrameUpdates(true);
    return GameBaseUILayer::init();
}

void WorldMap::shift(int layer, Point way) {
    const Point place = _layers[layer]->position() + way;
    _layers[layer]->setPosition(wrapped(place.x, kPicture.width), wrapped(place.y, kPicture.height));
}

void WorldMap::move(Point way) {
    for (int i = 0; i < kLayers; ++i) shift(i, way * kShareOfWay[i]);
}

void WorldMap::onFrame(float elapsed) {
    constexpr Point kWind{7, -3};  // points in a second
    if (isShown()) shift(kLayers - 1, kWind * elapsed);
}

void WorldMap::tilt(Point turn) {
    for (int i = 0; i < kLayers; ++i) _layers[i]->runAction(moveBy(0.1f, turn * kPointsOfTilt[i]));
}
