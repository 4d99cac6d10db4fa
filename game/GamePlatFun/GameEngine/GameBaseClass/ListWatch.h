#pragma once

#include "engine/input/Touch.h"

constexpr float kDragDistance = 11;  // points from where it began: further, and a touch is no tap

// A screen's watch over its list: a finger that has moved that far, or that began outside the
// list, is no tap, and the buttons of the rows ask before they act. The screen takes every touch at priority
// 0, or earlier, without swallowing, and hands it on.
class ListWatch {
public:
    void began(const Touch& touch, Rect list) { _moved = !list.contains(touch.location); }
    void moved(const Touch& touch) {
        if (distance(touch.start, touch.location) > kDragDistance) _moved = true;
    }
    bool isDrag() const { return _moved; }
    void reset() { _moved = false; }

private:
    bool _moved = false;
};
