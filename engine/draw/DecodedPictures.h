#pragma once

#include "engine/draw/Frame.h"

namespace engine {

// The frame's next load() gives this picture, without reading its file.
void keepDecoded(const Frame& frame, Picture picture);

}  // namespace engine
