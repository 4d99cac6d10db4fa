#pragma once

#include <algorithm>
#include <vector>

#include "engine/base/Geometry.h"

// Convex polygons, their corners counter-clockwise.
namespace engine::polygon {

inline float side(Point from, Point to, Point point) {  // above 0 on the left of the edge
    return (to.x - from.x) * (point.y - from.y) - (to.y - from.y) * (point.x - from.x);
}

// Corners given either way round.
inline bool contains(const std::vector<Point>& corners, Point point) {
    bool left = false, right = false;
    for (std::size_t i = 0; i < corners.size(); ++i) {
        float where = side(corners[i], corners[(i + 1) % corners.size()], point);
        left = left || where > 0;
        right = right || where < 0;
    }
    return !(left && right);
}

// The upright rectangle around the corners.
template <class Corners, class Position>
Rect boxAround(const Corners& corners, const Position& position) {
    Point low = position(*std::begin(corners)), high = low;
    for (const auto& corner : corners) {
        const Point point = position(corner);
        low = {std::min(low.x, point.x), std::min(low.y, point.y)};
        high = {std::max(high.x, point.x), std::max(high.y, point.y)};
    }
    return {low, {high.x - low.x, high.y - low.y}};
}

inline void makeCounterClockwise(std::vector<Point>& corners) {
    float area = 0;
    for (std::size_t i = 0; i < corners.size(); ++i) {
        Point a = corners[i], b = corners[(i + 1) % corners.size()];
        area += a.x * b.y - b.x * a.y;
    }
    if (area < 0) std::reverse(corners.begin(), corners.end());
}

// What of `corners` lies left of the edge. Works on anything with a position; `between(a, b, t)` makes the
// corner that lies at the share t on the way. `kept` only lends its room.
template <class Corner, class Position, class Between>
void cut(std::vector<Corner>& corners, std::vector<Corner>& kept, Point from, Point to,
         const Position& position, const Between& between) {
    kept.clear();
    for (std::size_t i = 0; i < corners.size(); ++i) {
        const Corner& here = corners[i];
        const Corner& next = corners[(i + 1) % corners.size()];
        float a = side(from, to, position(here)), b = side(from, to, position(next));
        if (a >= 0) kept.push_back(here);
        if ((a > 0 && b < 0) || (a < 0 && b > 0)) kept.push_back(between(here, next, a / (a - b)));
    }
    corners.swap(kept);
}

}  // namespace engine::polygon
