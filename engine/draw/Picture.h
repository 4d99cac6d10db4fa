#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Geometry.h"

namespace engine {

// Pixels in memory: red, green, blue and alpha, the colours premultiplied, rows from the top.
struct Picture {
    int width = 0, height = 0;
    std::vector<std::uint8_t> pixels;

    Picture() = default;
    Picture(int w, int h) : width(w), height(h), pixels(static_cast<std::size_t>(w) * h * 4) {}
    bool empty() const { return pixels.empty(); }
};

// The size alone, from the file's first bytes; nothing is unpacked. 0 by 0 when it is no PNG.
Size pngSize(const std::string& path);
// Empty, with a log line, when the file is broken.
Picture readPng(const std::string& path);
[[nodiscard]] bool writePng(const std::string& path, const Picture& picture);

}  // namespace engine
