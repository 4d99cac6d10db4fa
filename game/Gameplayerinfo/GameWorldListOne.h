#pragma once

#include <string>
#include <string_view>

// The world is a square of 600 by 600 cells of 160 pixels, numbered from 1.
constexpr int kWorldCells = 600;
constexpr int kWorldCellPixels = 160;
constexpr bool isWorldCell(int x, int y) { return x >= 1 && x <= kWorldCells && y >= 1 && y <= kWorldCells; }

constexpr const char* kPlayerIslandPicture = "world_island_6.png";

// One cell of the area that the world map shows.
class GameWorldListOne {
public:
    static constexpr int kSea = 0;
    static constexpr int kPlayerIsland = 1;
    static constexpr int kWildLand = 2;
    static constexpr int kToldPlayerIsland = 6;  // a player's too, in what the server tells of one place

    void cleanGameWorldListOne() { *this = {}; }
    int getGameWorldListOneBySTDLib(int x, int y);  // empty sea or wild land, which never change
    int getGameWorldListOneByNetString(std::string_view record);  // a player's island

    int kind = kSea;
    int pixelX = 0;
    int pixelY = 0;
    bool isProtected = false;
    bool isMarked = false;  // an ally's island, or wild land where one of the player's fleets stays
    std::string name;
    int level = 0;
    int placeCode = 0;  // x * 1000 + y
    std::string picture;

protected:
    void standAt(int x, int y);
};
