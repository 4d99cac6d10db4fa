#pragma once

#include <array>
#include <map>
#include <vector>

#include "game/UI/World/IslandsNode.h"

// The islands around a point of the sea. Wild land stands in the game's own chart; players' islands are there
// once the server has told of them, and are kept. A few tiles serve the whole world: those that leave the
// view on one side come in again on the other.
class WorldIslandsLayer : public GameBaseUINode {
public:
    static constexpr int kFirstTile = 5100;  // the tag of a tile is this and its place code

    void onNodeLoaded() override;

    // The point of the world, in its pixels, that stands in the middle of the view.
    void look(Point centre);
    Point centre() const { return _centre; }
    // What the server has told about the cells of an area takes the place of what was known about them.
    void learn(const std::array<GameWorldListOne, 63>& cells);
    void refresh();  // the player has changed: his fleets, his island, his alliance

    // All land first, then all plates, then all words: the pictures of each stand together on their textures,
    // and no island covers its neighbour's name.
    void visit(Renderer& renderer) override;

private:
    void fill(bool anew);
    void show(IslandsNode& tile, int x, int y);

    Point _centre;
    int _firstX = 0, _firstY = 0;
    std::vector<Ref<IslandsNode>> _tiles;
    std::vector<IslandsNode*> _drawn;          // in this frame
    std::map<int, GameWorldListOne> _players;  // by place code
};
