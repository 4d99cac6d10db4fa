#pragma once

#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Object.h"

namespace engine {

// One finger on the screen. A handler may keep it beyond the call; it goes on telling the finger's latest
// place.
class Touch : public Object {
public:
    static constexpr float kTapRadius = 11;  // points that a finger may stray in a tap

    int id = 0;
    Point location;  // scene points, y up
    Point previous;
    Point start;

    Point delta() const { return location - previous; }
    bool hasStrayed() const { return distance(start, location) > kTapRadius; }  // it drags, and is no tap
    Point viewLocation() const;  // in view points: origin upper left, y down
};

using Touches = std::vector<Ref<Touch>>;

// How a node takes touches.
struct TouchRole {
    int priority = 0;         // lower numbers are asked first
    bool swallows = false;    // a claimed touch goes no further
    bool allFingers = false;  // hears all fingers together, after every single-touch handler
    // A claimed touch stays away from the nodes that hear all fingers, though single-touch handlers still get
    // it: scroll views over a map.
    bool keepsFromAllFingers = false;
    bool drags = false;  // moves with the finger, as a list or a map does
};

}  // namespace engine
