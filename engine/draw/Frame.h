#pragma once

#include <string>
#include <string_view>

#include "engine/base/Geometry.h"
#include "engine/base/Object.h"

namespace engine {

class Texture;

// A picture, or a part of one, that sprites show. Frames share textures, packed on first use, so that a
// screen draws in a few calls. Without a graphics context a frame still tells its sizes.
class Frame : public Object {
public:
    std::string name;
    Size size;       // of the picture as it is drawn
    Size untrimmed;  // before empty edges were cut off
    // Where it stands once something has drawn it.
    Ref<Texture> texture;
    Rect uv;
};

// Found by bare name ("button_blue_normal.png") or by path under the assets ("ccbResources/empty.png"). A
// missing one, or a file that is no picture, is logged once and gives nothing.
Ref<Frame> findFrame(std::string_view name);

}  // namespace engine
