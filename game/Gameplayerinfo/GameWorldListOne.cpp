#include "game/Gameplayerinfo/GameWorldListOne.h"

#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/core/GameQenHelper.h"
#include "game/core/RecordCutter.h"
#include "game/tables/Catalogue.h"

namespace {

bool isHeldByPlayer(int x, int y) {
    for (const GamePlayerFleet& fleet : GamePlayerInfo::sharedGamePlayerInfo()->m_C_PlayerShipInfoPK.fleets())
        if (fleet.get_iEndPOS_X() == x && fleet.get_iEndPOS_Y() == y && fleet.get_m_iPKType() == Collects)
            return true;
    return false;
}

}  // namespace

void GameWorldListOne::standAt(int x, int y) {
    pixelX = (x - 1) * kWorldCellPixels;
    pixelY = (y - 1) * kWorldCellPixels;
    placeCode = x * 1000 + y;
}

int GameWorldListOne::getGameWorldListOneBySTDLib(int x, int y) {
    cleanGameWorldListOne();
    if (!isWorldCell(x, y)) return -1;
    standAt(x, y);
    int island = GameQenHelper::getWildlandHave(x - 1, y - 1);
    if (island == 0) {
        name = gameText("world_island_6");
        return 0;
    }
    int islandKind = island / 100;
    kind = kWildLand;
    isMarked = isHeldByPlayer(x, y);
    name = gameText("world_island_" + std::to_string(islandKind));
    level = island % 100;
    picture = WorldIslandLib.text(WorldIslandLib.row(islandKind, level), WorldIslandLib.picture);
    return 0;
}

int GameWorldListOne::getGameWorldListOneByNetString(std::string_view record) {
    if (record.size() <= 38) return -1;
    cleanGameWorldListOne();
    RecordCutter cut(record);
    int x = cut.digits(3);
    standAt(x, cut.digits(3));
    kind = kPlayerIsland;
    isProtected = cut.digits(1) == 1;
    isMarked = cut.digits(1) == 1;
    name = cut.name(30);
    level = readNumber(cut.rest());
    picture = kPlayerIslandPicture;
    return 0;
}
