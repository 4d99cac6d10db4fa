/*
 * Keeps the level of each building and the type of each island plot, filled from the player record
 * or set to a new player's start. Building numbers count from 1 and the arrays from 0, so the
 * methods check the number and then shift it.
 */
#include "game/Gameplayerinfo/GamePlayerBuildingInfo.h"

#include "game/Gameplayerinfo/SectionWidths.h"
#include "game/core/RecordCutter.h"
#include "game/tables/Levels.h"

namespace {

// What a new player finds: the level of all buildings up to a number.
constexpr struct {
    // Each row runs from the number after the previous row's last one: {7, -1} covers buildings 2
    // to 7. The final row must reach kBuildings, or the levels behind it would stay unset.
    int last;
    int level;
} kFirstLevels[] = {{1, 1}, {7, -1}, {10, -2}, {11, 0}, {12, -1}, {15, -2}, {20, 0}, {50, -1}};

}  // namespace

void GamePlayerBuildingInfo::cleanSharedBuildingInfo() {
    int number = 0;
    for (auto [last, level] : kFirstLevels)
        while (number < last) _levels[number++] = level;
    _plotTypes.fill(0);
}

int GamePlayerBuildingInfo::getBuildingInfoFromNetString(std::string_view record) {
    if (record.size() != width::kBuildings.now) return -1;
    // All 50 levels come first, two characters each, then the 30 plot types with one each.
    RecordCutter cut(record);
    for (int& level : _levels) level = cut.digits(2);
    for (int& type : _plotTypes) type = cut.digits(1);
    return 0;
}

int GamePlayerBuildingInfo::levelOf(int number) const {
    return number < 1 || number > kBuildings ? 0 : _levels[number - 1];
}

void GamePlayerBuildingInfo::setLevel(int number, int level) {
    if (number >= 1 && number <= kBuildings) _levels[number - 1] = level;
}

std::string GamePlayerBuildingInfo::getBuildingLevel(int number) const {
    return number < 1 || number > kBuildings ? std::string() : zeroPadded(levelOf(number), 2);
}

int GamePlayerBuildingInfo::getBuilding_Int_Type_By_BuildingNO(int number) const {
    if (number < 1 || number > kBuildings) return -1;
    // Uranium factories have no stored type, so they are answered before the plots; plot 16 is at
    // index 0.
    if (isMine(number)) return UraniumFactory;
    return isPlot(number) ? _plotTypes[number - kFirstPlot] : PortTypeTable[number];
}

std::string GamePlayerBuildingInfo::getBuildingType(int number) const {
    if (number < kFirstPlot || number > kBuildings) return "ERR";
    return int2str(getBuilding_Int_Type_By_BuildingNO(number));
}

int GamePlayerBuildingInfo::setBuildingType(int number, int type) {
    // Numbers that are no plot are ignored and still give 0; only a wrong type for a plot gives
    // -1.
    if (!isPlot(number)) return 0;
    if (type < 1 || type > 3) return -1;
    _plotTypes[number - kFirstPlot] = type;
    return 0;
}

int GamePlayerBuildingInfo::resetBuildingLevel(int number) {
    setLevel(number, 0);
    if (isPlot(number)) _plotTypes[number - kFirstPlot] = 0;
    return 0;
}

int GamePlayerBuildingInfo::str2int(std::string_view text) { return readNumber(text); }
