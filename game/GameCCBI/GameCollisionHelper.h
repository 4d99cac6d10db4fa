#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Shared.h"

// How rectangles lie to each other, in whole points. Rectangles that only touch along an edge intersect.
class GameCollisionHelper {
public:
    static GameCollisionHelper* sharedGameCollisionHelper() { return shared<GameCollisionHelper>(); }
    virtual ~GameCollisionHelper() = default;

    bool isRectIntersect(const Rect& one, const Rect& other) {
        return getIntersectsRect(one, other) != Rect();
    }
    Rect getIntersectsRect(const Rect& one, const Rect& other);
    int getMax(int one, int other) { return one > other ? one : other; }
    int getMin(int one, int other) { return one < other ? one : other; }
};
