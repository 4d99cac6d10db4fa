#include "engine/draw/Renderer.h"

namespace engine {

namespace {

// Without alpha nothing of what lies behind is taken away: the colour only adds to it.
std::array<std::uint8_t, 4> premultiplied(Color color, int opacity, bool glows) {
    auto share = [&](int value) { return static_cast<std::uint8_t>((value * opacity + 127) / 255); };
    return {share(color.r), share(color.g), share(color.b), static_cast<std::uint8_t>(glows ? 0 : opacity)};
}

// The corners of a rectangle with the texture's places left to right and top to bottom.
std::array<Vertex, 4> corners(Rect rect, Point upperLeft, Point lowerRight,
                              std::array<std::uint8_t, 4> color) {
    return {{{{rect.left(), rect.bottom()}, {upperLeft.x, lowerRight.y}, color},
             {{rect.right(), rect.bottom()}, lowerRight, color},
             {{rect.left(), rect.top()}, upperLeft, color},
             {{rect.right(), rect.top()}, {lowerRight.x, upperLeft.y}, color}}};
}

}  // namespace

void Renderer::frame(const Affine& toWorld, Rect rect, Frame& frame, Color color, int opacity,
                     bool flippedX) {
    Rect whole{{0, 0}, {1, 1}};
    if (flippedX) whole = {{1, 0}, {-1, 1}};
    framePart(toWorld, rect, frame, whole, color, opacity);
}

void Renderer::framePart(const Affine& toWorld, Rect rect, Frame& frame, Rect part, Color color,
                         int opacity) {
    if (opacity <= 0 || !prepare(frame)) return;
    const Rect& uv = frame.uv;
    Point upperLeft{uv.left() + part.left() * uv.size.width, uv.bottom() + (1 - part.top()) * uv.size.height};
    Point lowerRight{uv.left() + part.right() * uv.size.width,
                     uv.bottom() + (1 - part.bottom()) * uv.size.height};
    quad(toWorld, corners(rect, upperLeft, lowerRight, premultiplied(color, opacity, glows)), frame.texture);
}

void Renderer::fill(const Affine& toWorld, Rect rect, Color color, int opacity) {
    if (opacity <= 0) return;
    quad(toWorld, corners(rect, {}, {}, premultiplied(color, opacity, glows)), nullptr);
}

}  // namespace engine
