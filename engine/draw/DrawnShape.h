#pragma once

#include "engine/draw/Frame.h"

namespace engine {

// Whether the frame's picture is drawn around this place, in points from its lower left corner: for touches
// on what has no straight edges. Shadows and shine do not count. The picture is looked at on the first
// question.
bool isDrawnAt(const Frame& frame, Point place);

}  // namespace engine
