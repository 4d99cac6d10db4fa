/*
 * Shows the world around one point with a fixed set of 77 tiles. look() shifts the layer and, when
 * the first cell in view changes, has fill() hand new cells to the tiles that need them; show()
 * takes a cell's contents from the player's own data, from _players or from the chart, in that
 * order. learn() updates _players and refreshes, visit() paints. onNodeLoaded() has to come first,
 * since without tiles fill() does nothing.
 */
#include "game/UI/World/WorldIslandsLayer.h"

#include <cmath>

#include "engine/draw/Renderer.h"
#include "engine/scene/Director.h"
#include "game/UI/Shared/Screen.h"

namespace {

// As many cells as the highest window shows, and one more beyond each of its edges.
constexpr int kColumns = 7, kRows = 11;
constexpr float kPixels = kWorldCellPixels;
constexpr Rect kDrawnOfTile{{-20, -20}, {kPixels + 40, kPixels + 40}};  // names and domes reach beyond it

// Cells count from 1. The view reaches past the world's edge to negative pixels, and floor keeps
// these apart: half a cell below zero gives cell 0, where a plain cast would give 1.
int cellAt(float pixel) { return static_cast<int>(std::floor(pixel / kPixels)) + 1; }
int placeCode(int x, int y) { return x * 1000 + y; }

bool isHome(int x, int y) { return x == player().m_iWorldPosX && y == player().m_iWorldPosY; }

// The player's own island, of which no server has to tell.
GameWorldListOne homeIsland() {
    GameWorldListOne home;
    home.getGameWorldListOneBySTDLib(player().m_iWorldPosX, player().m_iWorldPosY);
    home.kind = GameWorldListOne::kPlayerIsland;
    home.name = player().m_strNickName;
    home.level = player().playerCommanderInfo.level;
    home.isProtected = player().secondsLeft(player().playerBufferInfo.get_peaceTime()) > 0;
    return home;
}

// show() asks this of a tile that already stands for the cell, so place and pixels need no
// comparing.
bool isSame(const GameWorldListOne& one, const GameWorldListOne& other) {
    return one.kind == other.kind && one.name == other.name && one.level == other.level &&
           one.isProtected == other.isProtected && one.isMarked == other.isMarked;
}

}  // namespace

void WorldIslandsLayer::onNodeLoaded() {
    for (int i = 0; i < kColumns * kRows; ++i) {
        Ref<IslandsNode> tile = loadLayout<IslandsNode>("IslandsNode.ccbi", this);
        // All tiles or none: fill() computes indexes for the full set, and an empty list makes it
        // return at once.
        if (!tile) return _tiles.clear();
        tile->setVisible(false);
        addChild(tile);
        _tiles.push_back(tile);
    }
}

// Each cell has its tile by its place, so that only what comes into the view has to be shown anew.
void WorldIslandsLayer::look(Point centre) {
    const Size window = Director::sharedDirector()->windowSize();
    const Point middle{window.width / 2, window.height / 2};
    _centre = centre;
    setPosition(middle - centre);
    const int firstX = cellAt(centre.x - middle.x) - 1, firstY = cellAt(centre.y - middle.y) - 1;
    if (firstX == _firstX && firstY == _firstY) return;
    _firstX = firstX;
    _firstY = firstY;
    fill(false);
}

void WorldIslandsLayer::refresh() { fill(true); }

void WorldIslandsLayer::fill(bool anew) {
    if (_tiles.empty()) return;
    auto within = [](int cell, int count) { return (cell % count + count) % count; };
    for (int x = _firstX; x < _firstX + kColumns; ++x)
        for (int y = _firstY; y < _firstY + kRows; ++y) {
            // Cell numbers wrap onto tiles: columns 5 to 11 use tile columns 5, 6, 0, 1, 2, 3, 4,
            // and a step to 6 gives just tile column 5 a new cell, 12. Negative cells wrap too, -1
            // to 6.
            IslandsNode& tile = *_tiles[within(x, kColumns) * kRows + within(y, kRows)];
            if (anew || tile.tag() != kFirstTile + placeCode(x, y)) show(tile, x, y);
        }
}

void WorldIslandsLayer::show(IslandsNode& tile, int x, int y) {
    tile.setVisible(isWorldCell(x, y));
    // This tag matches no cell, so the tile is filled in full when it gets a real one.
    if (!tile.isVisible()) return tile.setTag(-1);
    using Owner = IslandsNode::Owner;
    const int code = placeCode(x, y);
    GameWorldListOne place;
    Owner owner = Owner::Nobody;
    if (isHome(x, y)) {
        place = homeIsland();
        owner = Owner::Player;
    } else if (const auto found = _players.find(code); found != _players.end()) {
        place = found->second;
        owner = place.isMarked ? Owner::Ally : Owner::Other;
    } else {
        place.getGameWorldListOneBySTDLib(x, y);
    }
    const bool isHere = tile.tag() == kFirstTile + code;
    if (isHere && isSame(tile.place(), place)) return;
    // A cell that stood in view as sea gets the entrance; a tile that scrolls in with an island
    // shows it at once. Worked out before the refresh, while the tile still holds its old place.
    const bool appears = isHere && owner != Owner::Nobody && tile.place().kind == GameWorldListOne::kSea;
    if (!isHere) {
        tile.setTag(kFirstTile + code);
        tile.setPosition(static_cast<float>(place.pixelX), static_cast<float>(place.pixelY));
        tile.setZOrder(-y);  // nearer islands stand in front
    }
    tile.RefreshIslandsNode(place, owner);
    if (appears) tile.appear();
}

void WorldIslandsLayer::learn(const std::array<GameWorldListOne, 63>& cells) {
    for (const GameWorldListOne& cell : cells) {
        // The player's own island is kept out of the map, or it would stay behind as a stranger's
        // after a move.
        const bool isOwn = isHome(cell.placeCode / 1000, cell.placeCode % 1000);  // it may move
        if (cell.kind == GameWorldListOne::kPlayerIsland && !isOwn)
            _players[cell.placeCode] = cell;
        else
            _players.erase(cell.placeCode);
    }
    refresh();
}

void WorldIslandsLayer::visit(Renderer& renderer) {
    if (!isVisible()) return;
    const Affine outer = renderer.transform;
    renderer.transform = outer * toParent();
    _drawn.clear();
    for (const Ref<Node>& child : children()) {
        auto* tile = dynamic_cast<IslandsNode*>(child.get());
        if (tile && tile->isVisible() && tile->isLand() &&
            renderer.shows(renderer.transform * tile->toParent(), kDrawnOfTile))
            _drawn.push_back(tile);
    }
    for (int turn = 0; turn < IslandsNode::Turns; ++turn)
        for (IslandsNode* tile : _drawn) tile->drawTurn(renderer, static_cast<IslandsNode::Turn>(turn));
    // The mark is no island, so the passes above leave it out; drawn last, it lies over all tiles.
    if (Node* mark = getChildByTag(kTagHighlight)) mark->visit(renderer);
    renderer.transform = outer;
}
