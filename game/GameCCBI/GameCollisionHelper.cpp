/*
 * Finds the common part of two rectangles from the inner ones of their edges.
 */
#include "game/GameCCBI/GameCollisionHelper.h"

Rect GameCollisionHelper::getIntersectsRect(const Rect& one, const Rect& other) {
    // Cuts towards zero: 3.9 becomes 3 and -3.9 becomes -3, so overlaps smaller than a point can
    // vanish.
    auto whole = [](float points) { return static_cast<int>(points); };
    const int left = getMax(whole(one.left()), whole(other.left()));
    const int bottom = getMax(whole(one.bottom()), whole(other.bottom()));
    const int right = getMin(whole(one.right()), whole(other.right()));
    const int top = getMin(whole(one.top()), whole(other.top()));
    if (bottom > top || left > right) return {};
    return {{static_cast<float>(left), static_cast<float>(bottom)},
            {static_cast<float>(right - left), static_cast<float>(top - bottom)}};
}
