// The world map: whose island stands where, scouts, bookmarks, moving house, friends.

#include "localserver/WorldMap.h"

#include <sodium.h>

#include <cmath>

#include "game/core/RecordCutter.h"
#include "game/rules/Defence.h"
#include "game/rules/Holds.h"
#include "game/rules/Prices.h"
#include "game/tables/Catalogue.h"
#include "game/tables/ItemIds.h"
#include "game/tables/Levels.h"
#include "localserver/Raids.h"
#include "localserver/Request.h"
#include "localserver/Tasks.h"
#include "localserver/Voyage.h"

namespace {

constexpr char kPlayerIsland = '6';

// Takes a place of six digits apart: "012345" is x 12 and y 345. With any other length y stays 0,
// which also avoids cutting from behind the end of a short text.
struct Cell {
    explicit Cell(std::string_view place) : x(readNumber(place.substr(0, 3))) {
        if (place.size() == 6) y = readNumber(place.substr(3));
    }
    bool isOpenSea() const { return isWorldCell(x, y) && wildLandAt(x, y) == 0; }

    int x;
    int y = 0;
};

std::string allianceSlot(const PlayerRecord& player) {
    // A player without an alliance still fills the slot, with "FFFF", so that what follows in the
    // record keeps its position.
    const GamePlayerUnionInfo& membership = player.m_C_PlayerUnionInfo;
    return membership.isInUnion() ? membership.get_UnionNickName() : nameSlot("FFFF", 20);
}

char protection(const PlayerRecord& player, const Realm& realm) {
    return isProtected(player, realm.now) ? '1' : '0';
}

// --- The map.

// The players' islands among the 7 by 9 cells around this one; everything else never changes.
Answer area(Request& request) {
    const Cell centre(request.text(1));
    std::string cells = "0";
    for (const auto& [id, island] : request.realm.islands) {
        const Cell cell(island.place);
        // The distance is checked before the record is built, which spares that work for islands
        // out of sight. Around 300, 300 the window goes from 297 to 303 across and from 296 to 304
        // down. Islands without a name are left out too.
        if (island.name.empty() || std::abs(cell.x - centre.x) > 3 || std::abs(cell.y - centre.y) > 4)
            continue;
        const PlayerRecord player = recordOf(island);
        cells += '|' + island.place + protection(player, request.realm) +
                 (areAllies(request.player, player) ? '1' : '0') + nameSlot(island.name, 30) +
                 player.playerCommanderInfo.getCommanderLevel();
    }
    return {cells};
}

Answer areaAndBookmarks(Request& request) {
    // The client's list replaces the stored one before the map is answered. The centre is still
    // field 1, so area can read the same request.
    request.island.bookmarks = request.text(3);
    return area(request);
}

std::string cardOf(const Island& island, const Realm& realm) {
    const PlayerRecord player = recordOf(island);
    const GamePlayerCommanderInfo& commander = player.playerCommanderInfo;
    // The parts follow each other without separators, so the client finds them by their width;
    // changing one width shifts all that comes after it. Both card requests share this form.
    return island.place + kPlayerIsland + commander.getCommanderLevel() + nameSlot(island.name, 30) +
           commander.getCommanderRank() + formatText("%07d", commander.maximumBattle) + allianceSlot(player) +
           protection(player, realm) + player.m_strProfession;
}

Answer cardByPlace(Request& request) {
    const Island* found = request.realm.islands.find(&Island::place, request.text(1));
    return found ? Answer{cardOf(*found, request.realm)} : Answer{"", refusal::kMovedAway};
}

Answer cardByName(Request& request) {
    const Island* found = request.realm.islands.named(request.text(1));
    return found ? Answer{cardOf(*found, request.realm)} : Answer{"", refusal::kNobody};
}

// --- Scouts.

// What there is to plunder, and who defends it.
std::string scoutedPlayer(const GamePlayerInfo& player) {
    std::string report = formatText("%03d%03d", player.m_iWorldPosX, player.m_iWorldPosY) + kPlayerIsland +
                         formatText("%010d", player.m_lUpdateTime) + nameSlot(player.m_strNickName, 30);
    // These numbers vary in length, so each ends with a bar, unlike the padded fields before them.
    for (int amount : openToPlunder(player)) report += std::to_string(amount) + '|';
    return report + presentDefence(player).getDefendInfo(0) +
           std::to_string(player.playerCommanderInfo.defenceLevel) + '|' + allianceSlot(player) + '|' +
           player.playerCommanderInfo.getCommanderLevel() + '|';
}

std::string slotsOf(const Battle::Side& side) {
    std::string slots;
    // Two digits of ship and three of quantity for a stack: 25 ships of index 4 become "04025".
    for (const Battle::Stack& stack : side) slots += formatText("%02d%03d", stack.ship, stack.ships);
    return slots;
}

// Who holds it, since when and with what; otherwise the island's own garrison. Two ids, of player and fleet,
// are in the record, but a player's id would be all that a client needs to act as him.
std::string scoutedIsland(const Request& request, std::string_view place) {
    const Cell cell(place);
    const WildLand island(cell.x, cell.y);
    // Free or held, this part has 61 characters: a mark and 60 zeros here, or a mark, ten digits
    // of time, a name of 30 and 20 zeros below. What follows therefore starts at the same
    // position.
    std::string occupation = '0' + std::string(60, '0'),
                ships = slotsOf(stacksOf(garrisonOf(island.level())));
    long long gathered = 0;
    // A fleet that holds the island takes the garrison's place in the report, and the sum of its
    // cargo is told as what has been gathered. Without a holder that sum is 0.
    if (const auto holder = holderOf(request.realm, place)) {
        const GamePlayerFleet& fleet = holder->fleet;
        occupation = '1' + formatText("%010d", fleet.lStartTime) + nameSlot(holder->island->name, 30) +
                     std::string(20, '0');
        ships = slotsOf(stacksOf(fighterOf(request.player, fleet)));
        for (int amount : cargoOf(fleet)) gathered += amount;
    }
    return '0' + formatText("%010d", request.realm.now) + std::string(place) +
           formatText("%03d", island.value) + occupation + ships + std::string(20, '0') +
           formatText("%010d", gathered);
}

// Whether the target exists and whether it is protected is settled before money is taken, so those
// refusals are free. Field 2 tells the kind of target: 0 is a player, anything else a wild island.
Answer scout(Request& request) {
    const std::string_view place = request.text(1);
    const Island* found = request.realm.islands.find(&Island::place, place);
    const bool isPlayer = request.number(2) == 0;
    const Cell cell(place);
    const WildLand wild(cell.x, cell.y);
    if (isPlayer ? !found : wild.value == 0) return {"", refusal::kMovedAway};
    // A player's island has been found by now, so the pointer may be followed; for a wild island
    // an empty record stands in and is not looked at.
    const PlayerRecord owner = isPlayer ? recordOf(*found) : PlayerRecord();
    if (isPlayer && isProtected(owner, request.realm.now)) return {"", refusal::kAtPeace};
    // The price depends on the target's level, not on that of the player who scouts.
    const int level = isPlayer ? owner.playerCommanderInfo.level : wild.level();
    if (request.player.playerResourcesInfo.subtractingMoney(ScoutCostTable[level]) != 0)
        return {request.write().resources(), refusal::kResources};
    if (!isPlayer) return {scoutedIsland(request, place)};
    std::string report;
    // The report is put together inside the callback, so no reference to the visited player is
    // kept after the visit.
    request.realm.visit(*found, [&](const GamePlayerInfo& player) { report = scoutedPlayer(player); });
    return {report};
}

// --- Moving house.

Answer moveTo(Request& request, const Cell& cell) {
    // Checks nothing itself: both callers make sure with isFree that the cell can be had. The
    // reply is the whole record.
    request.player.setWorldPOS(cell.x, cell.y);
    return {request.write().record()};
}

bool isFree(Islands& islands, const Cell& cell) {
    // The cell is turned back into six digits to compare it with the stored places, so 7, 12 is
    // sought as "007012". Wild islands and cells outside the world fail before the search.
    return cell.isOpenSea() && !islands.find(&Island::place, formatText("%03d%03d", cell.x, cell.y));
}

Answer drift(Request& request) {
    if (request.player.playerPropInfo.getPropQuantity_By_PropID(itemId::kDriftingChart) < 1)
        return {"", refusal::kNoItem};
    addItem(request.player, itemId::kDriftingChart, -1);
    // The chart is already spent, so the loop goes on until a free cell turns up. Both coordinates
    // are drawn from 1 to 600, since randombytes_uniform(600) gives 0 to 599.
    for (;;) {
        Cell cell(formatText("%03d%03d", 1 + randombytes_uniform(600), 1 + randombytes_uniform(600)));
        if (isFree(request.realm.islands, cell)) return moveTo(request, cell);
    }
}

// Paid with the chart (0) or with crystals (1).
Answer move(Request& request) {
    const Cell cell(request.text(1));
    // Checked before payment, so a place that somebody else has taken meanwhile costs neither
    // chart nor crystals.
    if (!isFree(request.realm.islands, cell)) return {"", refusal::kPlaceTaken};
    if (request.number(2) == 0) {
        if (request.player.playerPropInfo.getPropQuantity_By_PropID(itemId::kNavigatorsChart) < 1)
            return {"", refusal::kNoItem};
        addItem(request.player, itemId::kNavigatorsChart, -1);
    } else if (request.player.playerResourcesInfo.subtractingDiamond(price::kMoveIsland) != 0) {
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
    // The text replaces the old list as it was sent, without being taken apart.
    request.island.*list = request.text(1);
    return {};
}

// A place that is there already comes again from a player who has had no reply.
Answer addBookmark(Request& request) {
    constexpr std::size_t kPlace = 2;  // its cells come first
    const std::string added(request.text(1));
    auto isSamePlace = [&](const std::string& known) {
        const std::vector<std::string> one = splitText(known, "#"), other = splitText(added, "#");
        // Two entries are the same place when their first two parts agree: "120#85#a" and
        // "120#85#b" match. Each needs at least a third part; a shorter one never matches and is
        // merely added.
        return one.size() > kPlace && other.size() > kPlace &&
               std::equal(one.begin(), one.begin() + kPlace, other.begin());
    };
    std::vector<std::string> entries = splitText(request.island.bookmarks, "*");
    // The older entry goes and the new one is put at the end, so a repeated request leaves one
    // entry, and a changed one takes over. Empty parts are dropped as well, which keeps stray
    // separators out of the joined list.
    std::erase_if(entries, [&](const std::string& known) { return known.empty() || isSamePlace(known); });
    entries.push_back(added);
    request.island.bookmarks = joinText(entries, "*");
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

// Draws cells from a square around the middle and keeps the first free one within the ring between
// distance and reach. There is no last try: the ring widens until a place is found.
void settleDown(GamePlayerInfo& player, Islands& islands, int distance) {
    constexpr int kMiddle = 300, kTries = 20;
    for (int tries = 0;; ++tries) {
        // One cell further after every 20 tries, whatever they failed for. With distance 0 the
        // first 20 tries reach 2 cells and the next 20 reach 3.
        const int reach = distance + 2 + tries / kTries;  // further out when all is taken
        // Both ends are included: a reach of 2 draws one of five values, 298 to 302.
        auto near = [&] { return kMiddle - reach + static_cast<int>(randombytes_uniform(2 * reach + 1)); };
        const Cell cell(formatText("%03d%03d", near(), near()));
        const double away = std::hypot(cell.x - kMiddle, cell.y - kMiddle);
        // The corners of the square lie outside the circle: 302, 302 is about 2.83 away and is
        // refused at a reach of 2. Cells nearer than the distance asked for are refused too.
        if (away < distance || away > reach || !isFree(islands, cell)) continue;
        player.setWorldPOS(cell.x, cell.y);
        return;
    }
}
