// The world map: whose island stands where, scouts, bookmarks, moving house, friends.

#include "localserver/WorldMap.h"

#include <sodium.h>

#include <cmath>

#include "game/core/GameQenHelper.h"
#include "game/core/RecordCutter.h"
#include "game/tables/Catalogue.h"
#include "game/tables/Levels.h"
#include "localserver/Request.h"
#include "localserver/Tasks.h"

namespace {

constexpr char kPlayerIsland = '6';

struct Cell {
    explicit Cell(std::string_view place) : x(readNumber(place.substr(0, 3))) {
        if (place.size() == 6) y = readNumber(place.substr(3));
    }
    bool isOpenSea() const { return isWorldCell(x, y) && GameQenHelper::getWildlandHave(x - 1, y - 1) == 0; }

    int x;
    int y = 0;
};

// As he was when he was last heard of.
PlayerRecord recordOf(const Island& island) {
    PlayerRecord record;
    record.read(island.record, true);
    return record;
}

std::string allianceSlot(const PlayerRecord& player) {
    const GamePlayerUnionInfo& membership = player.m_C_PlayerUnionInfo;
    return membership.isInUnion() ? membership.get_UnionNickName() : nameSlot("FFFF", 20);
}

char protection(const PlayerRecord& player) { return player.playerBufferInfo.get_peaceIsValid() ? '1' : '0'; }

// --- The map.

// The players' islands among the 7 by 9 cells around this one; everything else never changes.
Answer area(Request& request) {
    const Cell centre(request.text(1));
    std::string cells = "0";
    for (const auto& [id, island] : request.realm.islands) {
        const Cell cell(island.place);
        if (island.name.empty() || std::abs(cell.x - centre.x) > 3 || std::abs(cell.y - centre.y) > 4)
            continue;
        const PlayerRecord player = recordOf(island);
        cells += '|' + island.place + protection(player) + '0' + nameSlot(island.name, 30) +
                 player.playerCommanderInfo.getCommanderLevel();
    }
    return {cells};
}

Answer areaAndBookmarks(Request& request) {
    request.island.bookmarks = request.text(3);
    return area(request);
}

std::string cardOf(const Island& island) {
    const PlayerRecord player = recordOf(island);
    const GamePlayerCommanderInfo& commander = player.playerCommanderInfo;
    return island.place + kPlayerIsland + commander.getCommanderLevel() + nameSlot(island.name, 30) +
           commander.getCommanderRank() + formatText("%07d", commander.maximumBattle) + allianceSlot(player) +
           protection(player) + player.m_strProfession;
}

Answer cardByPlace(Request& request) {
    const Island* found = request.realm.islands.find(&Island::place, request.text(1));
    return found ? Answer{cardOf(*found)} : Answer{"", refusal::kWrongAccount};
}

Answer cardByName(Request& request) {
    const Island* found = request.realm.islands.find(&Island::name, request.text(1));
    return found ? Answer{cardOf(*found)} : Answer{"", refusal::kWrongAccount};
}

// --- Scouts.

std::string scoutedPlayer(const Island& island, long long now) {
    const PlayerRecord player = recordOf(island);
    std::string report = island.place + kPlayerIsland + formatText("%010d", now) + nameSlot(island.name, 30);
    for (int resource = 0; resource < 5; ++resource)
        report += std::to_string(player.playerResourcesInfo.amounts[resource]) + '|';
    return report + player.playerShipInfo.m_C_DefendFleet.getDefendInfo(0) +
           std::to_string(player.playerCommanderInfo.defenceLevel) + '|' + allianceSlot(player) + '|' +
           player.playerCommanderInfo.getCommanderLevel() + '|';
}

// A wild island that nobody holds, or where the player's own fleet collects.
std::string scoutedIsland(const Request& request, std::string_view place) {
    const Cell cell(place);
    std::string fleetSlots(30, '0'), occupant(30, '0'), since(10, '0'), fleetId(10, '0');
    char occupation = '0';
    for (const GamePlayerFleet& fleet : request.player.m_C_PlayerShipInfoPK.fleets()) {
        if (fleet.m_iPKType != 3 || fleet.iEndPOS_X != cell.x || fleet.iEndPOS_Y != cell.y) continue;
        occupation = '1';
        occupant = nameSlot(request.player.m_strNickName, 30);
        since = formatText("%010d", fleet.lStartTime);
        fleetId = zeroPadded(readNumber(fleet.get_FleetID()), 10);
        fleetSlots.clear();
        for (int slot = 1; slot <= fleet.kSlots; ++slot)
            fleetSlots +=
                formatText("%02d%03d", fleet.getDiverErurIndex(slot), fleet.getDiverErurQuantity(slot));
    }
    return '0' + formatText("%010d", request.realm.now) + std::string(place) +
           formatText("%03d", GameQenHelper::getWildlandHave(cell.x - 1, cell.y - 1)) + occupation + since +
           occupant + std::string(20, '0') + fleetSlots + request.island.id + fleetId + std::string(10, '0');
}

Answer scout(Request& request) {
    const std::string_view place = request.text(1);
    const Island* found = request.realm.islands.find(&Island::place, place);
    const bool isPlayer = request.number(2) == 0;
    const Cell cell(place);
    const int wild = GameQenHelper::getWildlandHave(cell.x - 1, cell.y - 1);
    if (isPlayer ? !found : wild == 0) return {"", refusal::kWrongAccount};
    int level = isPlayer ? recordOf(*found).playerCommanderInfo.level : wild % 100;
    if (request.player.playerResourcesInfo.subtractingMoney(ScoutCostTable[level]) != 0)
        return {request.write().resources(), refusal::kResources};
    return {isPlayer ? scoutedPlayer(*found, request.realm.now) : scoutedIsland(request, place)};
}

// --- Moving house.

Answer moveTo(Request& request, const Cell& cell) {
    request.player.setWorldPOS(cell.x, cell.y);
    return {request.write().record()};
}

bool isFree(Islands& islands, const Cell& cell) {
    return cell.isOpenSea() && !islands.find(&Island::place, formatText("%03d%03d", cell.x, cell.y));
}

Answer drift(Request& request) {
    constexpr int kDriftingChart = 1005;
    if (request.player.playerPropInfo.getPropQuantity_By_PropID(kDriftingChart) < 1) return {"", "23"};
    addItem(request.player, kDriftingChart, -1);
    for (;;) {
        Cell cell(formatText("%03d%03d", 1 + randombytes_uniform(600), 1 + randombytes_uniform(600)));
        if (isFree(request.realm.islands, cell)) return moveTo(request, cell);
    }
}

// Paid with the chart (0) or with crystals (1).
Answer move(Request& request) {
    constexpr int kNavigatorsChart = 1006, kPrice = 98;
    const Cell cell(request.text(1));
    if (!isFree(request.realm.islands, cell)) return {"", refusal::kNotReady};
    if (request.number(2) == 0) {
        if (request.player.playerPropInfo.getPropQuantity_By_PropID(kNavigatorsChart) < 1) return {"", "23"};
        addItem(request.player, kNavigatorsChart, -1);
    } else if (request.player.playerResourcesInfo.subtractingDiamond(kPrice) != 0) {
        return {request.write().resources(), refusal::kCrystals};
    }
    return moveTo(request, cell);
}

// --- Lists that the client edits and the server keeps.

template <std::string Island::*list>
Answer read(Request& request) {
    return {request.island.*list};
}

template <std::string Island::*list>
Answer store(Request& request) {
    request.island.*list = request.text(1);
    return {};
}

Answer addBookmark(Request& request) {
    std::string& bookmarks = request.island.bookmarks;
    if (!bookmarks.empty()) bookmarks += '*';
    bookmarks += request.text(1);
    return {};
}

constexpr RequestRow kRequests[] = {
    {"70", area},
    {"71", cardByPlace},
    {"72", scout},
    {"73", read<&Island::bookmarks>},
    {"74", store<&Island::bookmarks>},
    {"75", addBookmark},
    {"76", drift},
    {"77", move},
    {"78", read<&Island::friends>},
    {"79", store<&Island::friends>},
    {"7A", cardByName},
    {"7B", areaAndBookmarks},
};

}  // namespace

std::span<const RequestRow> worldRequests() { return kRequests; }

void settleDown(GamePlayerInfo& player, Islands& islands, int distance) {
    constexpr int kMiddle = 300, kTries = 20;
    for (int tries = 0;; ++tries) {
        const int reach = distance + 2 + tries / kTries;  // further out when all is taken
        auto near = [&] { return kMiddle - reach + static_cast<int>(randombytes_uniform(2 * reach + 1)); };
        const Cell cell(formatText("%03d%03d", near(), near()));
        const double away = std::hypot(cell.x - kMiddle, cell.y - kMiddle);
        if (away < distance || away > reach || !isFree(islands, cell)) continue;
        player.setWorldPOS(cell.x, cell.y);
        return;
    }
}
