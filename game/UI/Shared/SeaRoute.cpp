/*
 * Draws a dotted, bowed line through a list of stops, with a light running along the legs that lie
 * ahead. Places are read from the stops' nodes at each draw, so the route follows them when they
 * move.
 */
#include "game/UI/Shared/SeaRoute.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/Renderer.h"

namespace {

constexpr float kDotsApart = 24, kLightSpeed = 260;  // points, and points per second
constexpr float kBow = 0.14f;                        // of the way, to one side and the other in turns

struct Look {
    Color color;
    int opacity;
    float size;
};
// In the order of Leg, whose value is the index.
constexpr Look kLooks[] = {{{0, 207, 244}, 210, 20}, {{255, 212, 90}, 220, 22}, {{148, 218, 255}, 70, 15}};

}  // namespace

SeaRoute::SeaRoute() : _dot(findFrame("route_dot.png")) {
    setGlows(true);
    setFrameUpdates(true);
}

void SeaRoute::onFrame(float elapsed) { _time = std::fmod(_time + elapsed, 3600.0f); }

void SeaRoute::draw(Renderer& renderer) {
    if (!_dot) return;
    const Affine here = toWorld().inverted();
    auto placeOf = [&](const Stop& stop) { return here.apply(stop.node->toWorldSpace({})); };
    for (std::size_t i = 1; i < _stops.size(); ++i)
        drawLeg(renderer, placeOf(_stops[i - 1]), placeOf(_stops[i]), i % 2 ? kBow : -kBow, _stops[i].leg);
}

void SeaRoute::drawLeg(Renderer& renderer, Point from, Point to, float bow, Leg leg) const {
    const Point way = to - from;
    const float length = distance(from, to);
    // The control point of a quadratic curve, which passes halfway to it: a leg of 100 bows by 7
    // points, not 14.
    const Point middle = from + way * 0.5f + Point{-way.y, way.x} * bow;
    // A leg of 240 gives 10 steps and 9 dots, as both ends stay free. Below 48 nothing is drawn.
    const int dots = static_cast<int>(length / kDotsApart);
    const Look& look = kLooks[static_cast<int>(leg)];
    // The extra 120 let the tail run out before the light starts again.
    const float light = std::fmod(_time * kLightSpeed, length + 120);
    for (int i = 1; i < dots; ++i) {
        const float share = static_cast<float>(i) / static_cast<float>(dots), rest = 1 - share;
        const Point dot = from * (rest * rest) + middle * (2 * rest * share) + to * (share * share);
        // The light has a tail.
        const float behind = light - share * length;
        // A dot 30 points behind the light glows at 0.75, which makes a size of 20 into 35.
        const float glow = leg == Leg::Ahead && behind > 0 ? std::max(0.0f, 1 - behind / 120) : 0;
        const float size = look.size * (1 + glow);
        renderer.frame(renderer.transform, {{dot.x - size / 2, dot.y - size / 2}, {size, size}}, *_dot,
                       look.color, look.opacity);
    }
}
