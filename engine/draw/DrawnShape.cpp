/*
 * Answers whether a touch meets the drawn part of a picture. The picture is reduced once to a
 * coarse grid of cells that are drawn or not, kept by frame name; each question then looks through
 * the cells around the touched place.
 */
#include "engine/draw/DrawnShape.h"

#include <algorithm>
#include <cmath>
#include <unordered_map>
#include <vector>

namespace engine {

namespace {

constexpr int kCell = 8;    // pixels
constexpr int kFinger = 3;  // cells to each side that a finger covers
constexpr int kSolidAlpha = 128;
constexpr int kDrawnPixels = 8;  // that make a cell part of the shape

// One cell for so many pixels each way, rows from the top.
struct Shape {
    int columns = 0, rows = 0;
    std::vector<bool> drawn;
};

Shape shapeOf(const Picture& picture) {
    // Rounded up, so that a rest at the edge has a cell too: 20 pixels make 3 cells.
    Shape shape{(picture.width + kCell - 1) / kCell, (picture.height + kCell - 1) / kCell, {}};
    std::vector<int> solid(static_cast<std::size_t>(shape.columns) * shape.rows);
    for (int y = 0; y < picture.height; ++y)
        for (int x = 0; x < picture.width; ++x)
            if (picture.pixels[(static_cast<std::size_t>(y) * picture.width + x) * 4 + 3] >= kSolidAlpha)
                ++solid[static_cast<std::size_t>(y / kCell) * shape.columns + x / kCell];
    for (int pixels : solid) shape.drawn.push_back(pixels >= kDrawnPixels);
    return shape;
}

}  // namespace

bool isDrawnAt(const Frame& frame, Point place) {
    static std::unordered_map<std::string, Shape> known;
    auto found = known.find(frame.name);
    if (found == known.end()) found = known.emplace(frame.name, shapeOf(frame.load())).first;
    const Shape& shape = found->second;
    const int column = static_cast<int>(std::floor(place.x / kCell));
    // Places count from the bottom, rows from the top, hence the turn: at height 80, a place at 70
    // lies in row 1.
    const int row = static_cast<int>(std::floor((frame.size.height - place.y) / kCell));
    // Looks at up to 7 by 7 cells, held inside the grid, so a place slightly outside the picture
    // can still meet it.
    for (int y = std::max(row - kFinger, 0); y <= std::min(row + kFinger, shape.rows - 1); ++y)
        for (int x = std::max(column - kFinger, 0); x <= std::min(column + kFinger, shape.columns - 1); ++x)
            if (shape.drawn[static_cast<std::size_t>(y) * shape.columns + x]) return true;
    return false;
}

}  // namespace engine
