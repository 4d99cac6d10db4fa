#pragma once

namespace engine {

// One call of the driver draws pictures from so many textures.
constexpr int kTexturesAtOnce = 4;

// What the driver's program reads of each corner.
enum CornerPart : unsigned { kPosition, kColor, kTexturePlace };
// Added to a texture's number: the picture is drawn in shades of grey.
constexpr float kGrey = kTexturesAtOnce;

// The program for calls with so many textures, 1, 2 or kTexturesAtOnce: a driver may read each of them for
// every pixel. 0, with a log line, when the driver refuses it.
unsigned buildDrawingProgram(int textures);

}  // namespace engine
