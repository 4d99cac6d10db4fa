#include "game/Gameplayerinfo/GameWorldOreInfo.h"

#include "game/core/RecordCutter.h"

int GameWorldOreInfo::getWorldOreInfoFromString(std::string_view record) {
    if (record.size() < kWidth) return -1;
    RecordCutter cut(record);
    cellX = cut.text(3);
    cellY = cut.text(3);
    islandCode = cut.text(3);
    occupation = cut.text(1);
    landingTime = cut.text(10);
    occupant = cut.text(30);
    further = cut.text(20);
    fleet = cut.text(30);
    playerId = cut.text(10);
    fleetId = cut.text(10);
    loaded = cut.text(10);
    getOreType();
    getOreLevel();
    return 0;
}

int GameWorldOreInfo::getOreType() { return oreType = readNumber(islandCode.substr(0, 1)); }

int GameWorldOreInfo::getOreLevel() {
    return oreLevel = islandCode.empty() ? 0 : readNumber(islandCode.substr(1, 2));
}
