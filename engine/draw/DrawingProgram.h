#pragma once

namespace engine {

// What the driver's program reads of each corner.
enum CornerPart : unsigned { kPosition, kColor, kTexturePlace };
// Added to a corner's place across the texture: the picture is drawn in shades of grey.
constexpr float kGrey = 2;

// 0, with a log line, when the driver refuses it.
unsigned buildDrawingProgram();

}  // namespace engine
