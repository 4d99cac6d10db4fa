#include "game/Gameplayerinfo/GameWorldDetailedOne.h"

#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/core/HelperX.h"
#include "game/core/RecordCutter.h"

namespace {

// A report in the player's list begins with the kind of its record.
int keepReport(char kind, std::string_view record) {
    GamePlayerInfo::sharedGamePlayerInfo()->m_arrScoutReport.push_back(kind + std::string(record));
    return 0;
}

}  // namespace

int GameWorldDetailedOne::getGameWorldDetailedOneByNetStringPlayer(std::string_view record) {
    return getGameWorldDetailedOneByAryPlayer(record) == 0 ? keepReport('0', record) : -1;
}

int GameWorldDetailedOne::getGameWorldDetailedOneByNetStringOre(std::string_view record) {
    return getGameWorldDetailedOneByAryOre(record) == 0 ? keepReport('1', record) : -1;
}

int GameWorldDetailedOne::getGameWorldDetailedOneByAryPlayer(std::string_view record) {
    constexpr std::size_t kGarrison = 5, kDefence = 11, kAlliance = 12, kLevel = 13;
    RecordCutter cut(record);
    GameWorldDetailedOne found;
    found.ore.cellX = cut.text(3);
    found.ore.cellY = cut.text(3);
    found.kind = cut.digits(1);
    found.reportTime = readLong(cut.view(10));
    found.name = cut.text(30);
    std::vector<std::string> fields = HelperX::splitString(cut.rest(), "|");
    if (fields.size() <= kLevel) return -1;

    for (std::size_t resource = 0; resource < found.resources.size(); ++resource)
        found.resources[resource] = readNumber(fields[resource]);
    found.ore.fleet.clear();
    for (std::size_t slot = kGarrison; slot < kDefence; ++slot) found.ore.fleet += fields[slot];
    // An older report has one field less, and its defence is not known.
    if (fields.size() > kLevel + 1) found.defenceLevel = readNumber(fields[kDefence]);
    found.allianceName = fields[kAlliance];
    found.level = readNumber(fields[kLevel]);
    for (std::string* text : {&found.ore.occupation, &found.ore.occupant, &found.ore.further}) text->clear();
    *this = found;
    return 0;
}

int GameWorldDetailedOne::getGameWorldDetailedOneByAryOre(std::string_view record) {
    RecordCutter cut(record);
    GameWorldDetailedOne found;
    cut.skip(1);
    found.reportTime = readLong(cut.view(10));
    if (found.ore.getWorldOreInfoFromString(cut.rest()) != 0) return -1;
    found.kind = found.ore.oreType;
    found.name = gameText("world_island_" + std::to_string(found.kind));
    found.level = found.ore.oreLevel;
    *this = found;
    return 0;
}
