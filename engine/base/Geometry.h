#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

#include "engine/base/Names.h"

namespace engine {

// Points of the design resolution; origin lower left, y up, unless a name says view.
struct Point {
    float x = 0, y = 0;
    bool operator==(const Point&) const = default;
    Point operator+(Point o) const { return {x + o.x, y + o.y}; }
    Point operator-(Point o) const { return {x - o.x, y - o.y}; }
    Point operator*(float factor) const { return {x * factor, y * factor}; }
    float length() const { return std::hypot(x, y); }
};
inline float distance(Point a, Point b) { return (a - b).length(); }

struct Size {
    float width = 0, height = 0;
    bool operator==(const Size&) const = default;
};

struct Rect {
    Point origin;
    Size size;
    bool operator==(const Rect&) const = default;
    float left() const { return origin.x; }
    float bottom() const { return origin.y; }
    float right() const { return origin.x + size.width; }
    float top() const { return origin.y + size.height; }
    // Edges count as inside.
    bool contains(Point p) const {
        return p.x >= left() && p.x <= right() && p.y >= bottom() && p.y <= top();
    }
};

struct Color {
    std::uint8_t r = 255, g = 255, b = 255;
    bool operator==(const Color&) const = default;
};

// Maps (x, y) to (a x + c y + tx, b x + d y + ty).
struct Affine {
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;
    Point apply(Point p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    // First `inner`, then this.
    Affine operator*(const Affine& inner) const {
        return {a * inner.a + c * inner.b,        b * inner.a + d * inner.b,
                a * inner.c + c * inner.d,        b * inner.c + d * inner.d,
                a * inner.tx + c * inner.ty + tx, b * inner.tx + d * inner.ty + ty};
    }
    // A flattened transform (scale 0) has no way back and answers the identity.
    Affine inverted() const {
        float det = a * d - b * c;
        if (det == 0) return {};
        return {d / det, -b / det, -c / det, a / det, (c * ty - d * tx) / det, (b * tx - a * ty) / det};
    }
};

}  // namespace engine
