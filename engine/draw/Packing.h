#pragma once

#include <algorithm>
#include <limits>
#include <optional>
#include <vector>

#include "engine/base/Geometry.h"

namespace engine {

// Finds room for pictures on a texture: each goes below what is there already, where it ends up highest.
class Packing {
public:
    Packing(int width, int height) : filled_(static_cast<std::size_t>(width / kStrip)), height_(height) {}

    // Its upper left corner in pixels; nothing when the texture is full.
    std::optional<Point> place(int width, int height) {
        const auto strips = static_cast<std::size_t>((width + kStrip - 1) / kStrip);
        std::size_t best = 0;
        int top = std::numeric_limits<int>::max();
        for (std::size_t first = 0; first + strips <= filled_.size(); ++first) {
            const int here = *std::max_element(&filled_[first], &filled_[first] + strips);
            if (here < top) best = first, top = here;
        }
        if (top > height_ - height) return {};
        std::fill_n(&filled_[best], strips, top + height);
        return Point{static_cast<float>(best * kStrip), static_cast<float>(top)};
    }

private:
    static constexpr int kStrip = 16;  // pixels

    std::vector<int> filled_;  // how far down each strip is taken
    int height_;
};

}  // namespace engine
