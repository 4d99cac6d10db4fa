#pragma once

#include <string>
#include <string_view>

#include "engine/base/Geometry.h"
#include "engine/base/Object.h"
#include "engine/draw/Picture.h"

namespace engine {

// A texture in the driver's memory. The renderer owns it and takes the handle back when the graphics context
// has gone, or when nothing has shown it for long and room is short; frames on it are then prepared again.
class Texture : public Object {
public:
    unsigned handle = 0;
    int pixels = 0;
    unsigned usedInFrame = 0;  // the last one that drew with it
    Point white{-1, -1};       // a white spot on shared textures, for plain colours
    bool isOpaque = false;     // one picture without a hole
};

// A picture that sprites show. Frames share textures, packed on first use, so that a screen draws in a few
// calls. Without a graphics context a frame still tells its sizes.
class Frame : public Object {
public:
    std::string name;
    Size size;       // of the picture as it is drawn
    Size untrimmed;  // with its empty edges
    // Where it stands once something has drawn it: from the upper left corner, as shares of the texture.
    Ref<Texture> texture;
    Rect uv;
    bool broken = false;  // its pixels could not be had; said once

    // Its pixels, for the texture; empty, with a log line, when they cannot be had.
    virtual Picture load() const;

private:
    friend Ref<Frame> findFrame(std::string_view name);
    std::string path_;
};

// Found by bare name ("buttonblue_normal.png") or by path under the assets ("ccbResources/empty.png"). A
// missing one, or a file that is no picture, is logged once and gives nothing.
Ref<Frame> findFrame(std::string_view name);

}  // namespace engine
