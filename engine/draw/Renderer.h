#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string>

#include "engine/base/Geometry.h"
#include "engine/draw/Frame.h"

namespace engine {

class Node;

struct Vertex {
    Point position;  // in the space of the transform given with it
    Point uv;
    std::array<std::uint8_t, 4> color{255, 255, 255, 255};  // premultiplied by its alpha
};

// Draws what nodes show, in the order given and with few calls of the driver.
class Renderer {
public:
    virtual ~Renderer() = default;

    // Four corners: lower left, lower right, upper left, upper right. Without a texture they are plain
    // colour.
    virtual void quad(const Affine& toWorld, const std::array<Vertex, 4>& corners, Texture* texture) = 0;
    // Sets where the frame's picture stands on its texture; packs it on first use. False when it cannot be
    // drawn.
    virtual bool prepare(Frame& frame) = 0;
    // A picture over the rectangle, tinted.
    void frame(const Affine& toWorld, Rect rect, Frame& frame, Color color, int opacity,
               bool flippedX = false);
    // A part of it, in shares of its size from the lower left corner.
    void framePart(const Affine& toWorld, Rect rect, Frame& frame, Rect part, Color color, int opacity);
    void fill(const Affine& toWorld, Rect rect, Color color, int opacity);

    // Until popped, only what lies inside the convex polygon (and the ones before it) shows.
    virtual void pushClip(const Affine& toWorld, std::span<const Point> corners) = 0;
    virtual void popClip() = 0;
    // Whether any of the rectangle can be seen: what consists of many pictures asks before it sets them.
    virtual bool shows(const Affine& toWorld, Rect rect) const = 0;

    // The transform of the node being visited; nodes draw with it.
    Affine transform;
    bool glows = false;        // of the node that draws: its picture adds light and covers nothing
    bool grey = false;         // pictures lose their colours before they are tinted
    float pixelsPerPoint = 1;  // of the window: texts are drawn as sharp as it can show them
    int drawCalls = 0;         // of the last frame
};

// Draws nothing: the game's drawing code runs the same where there is no graphics context.
class NullRenderer : public Renderer {
public:
    void quad(const Affine&, const std::array<Vertex, 4>&, Texture*) override { ++quads; }
    bool prepare(Frame&) override { return true; }
    void pushClip(const Affine&, std::span<const Point>) override {}
    void popClip() override {}
    bool shows(const Affine&, Rect) const override { return true; }
    int quads = 0;
};

// Draws one node, as it stands, into a PNG of the window's size. False when it could not be written.
[[nodiscard]] bool savePicture(Node& node, const std::string& path);

}  // namespace engine
