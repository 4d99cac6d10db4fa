/*
 * Sends the requests of the world map and reads their replies. A request checks what it can on the
 * device, then hands the values its reply will need to keeping(), and the reply's function finds
 * them again in reply.asked. kRows ties the code of a request to that function, and answerWorldMap
 * passes the result to the screens as a notification. Requests and replies share
 * m_bCollectListChanged: it is set while bookmarks differ from what the server has, and decides
 * whether World74 sends anything and whether a fetched list may replace the player's own.
 */
#include <algorithm>
#include <utility>

#include "engine/service/Store.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/Gameplayerinfo/GameWorldDetailedOne.h"
#include "game/Gameplayerinfo/GameWorldSimpleOne.h"
#include "game/core/HelperX.h"
#include "game/core/Notifications.h"
#include "game/net/GameSysLoginInfo.h"
#include "game/net/GameSysMsgInfo.h"
#include "game/net/transport/GameSysNotifyPool.h"
#include "game/protocol/Reply.h"
#include "game/protocol/SavedList.h"
#include "game/rules/Prices.h"
#include "game/tables/ItemIds.h"
#include "game/tables/Levels.h"

// The world map: areas, cells, scouts, bookmarks and the move of the player's island.

namespace {

// Cell x, cell y, name and marks, in the order in which World75 builds an entry.
constexpr std::size_t kBookmarkFields = 4;

// The area is a block of cells around its centre, which stays that far from the edges of the world.
constexpr int kAreaReachX = 3;
// With 3 cells to each side across and 4 up and down, an area is 7 by 9, which makes 63 cells.
constexpr int kAreaReachY = 4;

// Cells count from 1, so pixels 0 to kWorldCellPixels - 1 belong to cell 1.
int cellAt(int pixel) { return pixel / kWorldCellPixels + 1; }
bool isPlace(int x, int y) { return std::min(x, y) >= 0 && std::max(x, y) <= kWorldCells; }
// Cell 7, 42 becomes "007042". The fixed width lets readCell compare it as the beginning of a
// record, and readArea take it apart by 1000.
std::string cellKey(int x, int y) { return formatText("%03d%03d", x, y); }

bool hasItem(int id) { return player().playerPropInfo.getPropQuantity_By_PropID(id) > 0; }
// Where the reports of scouts stand on the device.
std::string scoutReportsKey() {
    // Server and nickname are part of the key, so that players who share a device keep separate
    // lists.
    return formatText("scoutReports %s %s", facade().m_strServerID, player().m_strNickName);
}

bool isScoutReport(std::string_view report) {
    if (report.empty()) return false;
    GameWorldDetailedOne found;
    // The first character tells the two kinds apart, '0' for a player's island, and the rest is
    // the report itself. It counts as a report only if it can be parsed.
    return (report.front() == '0' ? found.getGameWorldDetailedOneByAryPlayer(report.substr(1))
                                  : found.getGameWorldDetailedOneByAryOre(report.substr(1))) == 0;
}

std::string bookmarks() { return savedListText(player().m_arrBookmark, kBookmarkFields); }

// The centre of the area around a place. It travels with the request: the player may look elsewhere before
// the reply comes.
std::string areaAround(int x, int y) {
    GamePlayerWorldInfo& world = player().m_C_PlayerWorldInfo;
    // The world keeps the exact place, while the centre sent is moved inwards near an edge: pixel
    // 0, 0 lies in cell 1, 1 but asks for "004005".
    world.pixelX = x;
    world.pixelY = y;
    return cellKey(std::clamp(cellAt(x), 1 + kAreaReachX, kWorldCells - kAreaReachX),
                   std::clamp(cellAt(y), 1 + kAreaReachY, kWorldCells - kAreaReachY));
}

}  // namespace

int GameSysLoginInfo::World70(int x, int y) {
    // This comes before areaAround, so that a refused request leaves the remembered place as it
    // was.
    if (int refused = requestRefusal()) return refused;
    const std::string centre = areaAround(x, y);
    return sendRequest("70", {playerId(), centre, player().m_C_PlayerUnionInfo.get_UnionID()},
                       keeping(centre));
}

// Does what World70 does and sends the whole list of bookmarks along, which is why its reply may
// clear the mark for unsaved changes.
int GameSysLoginInfo::World7B(int x, int y) {
    if (int refused = requestRefusal()) return refused;
    const std::string centre = areaAround(x, y);
    return sendRequest("7B", {playerId(), centre, player().m_C_PlayerUnionInfo.get_UnionID(), bookmarks()},
                       keeping(centre));
}

// Mode 1 asks the server who is on the cell. Any other mode reads the cell from the device's own
// data and gives -1 if that fails. A place outside the world gives 2.
int GameSysLoginInfo::World71(int x, int y, int mode, int overScreen) {
    int cellX = cellAt(x), cellY = cellAt(y);
    if (!isWorldCell(cellX, cellY)) return 2;
    if (mode == 1)
        return sendRequest("71", {playerId(), cellKey(cellX, cellY), "1"}, keeping(m_iTransArg1, overScreen));

    GameWorldSimpleOne& cell = *GameWorldSimpleOne::sharedGameWorldSimpleOne();
    // The object is shared with the reply of mode 1, so what it held before is cleared first.
    cell.cleanGameWorldSimpleOne();
    if (cell.getGameWorldSimpleOneBySTDLib(cellX, cellY) != 0) return -1;
    // The screens wait for the same notification as after a reply, so they need not know that
    // nothing was sent.
    queueNotification(notification::worldReply, Dict{{"_Net_TransType", "71"}});
    return 0;
}

// Turns the cell back into its first pixel, from which cellAt gets the same cell: cell 5 starts at
// 4 * kWorldCellPixels.
int GameSysLoginInfo::askWhoLivesAt(int cellX, int cellY) {
    return World71((cellX - 1) * kWorldCellPixels, (cellY - 1) * kWorldCellPixels, 1, 1);
}

int GameSysLoginInfo::World72(int x, int y, int level, int kind) {
    int cellX = cellAt(x), cellY = cellAt(y);
    if (!isWorldCell(cellX, cellY)) return 2;
    if (int refused = requestRefusal()) return refused;
    // The level is used as an index directly, so callers must pass one that the table has.
    int cost = ScoutCostTable[level];
    if (player().playerResourcesInfo.getmoneyNumber() < cost) return 3;
    // The money is only checked here. Kind and cost are kept for scoutReport, which picks the
    // reader by the one and takes off the other.
    return sendRequest("72", {playerId(), cellKey(cellX, cellY), std::to_string(kind)}, keeping(kind, cost));
}

void GameSysLoginInfo::readScoutReports() {
    std::vector<std::string> kept = splitText(store::getText(scoutReportsKey()), "\n");
    // A line that can no longer be read is dropped, and so is an empty one.
    std::erase_if(kept, [](const std::string& report) { return !isScoutReport(report); });
    player().m_arrScoutReport = std::move(kept);
}

void GameSysLoginInfo::keepScoutReports() {
    constexpr std::size_t kMost = 100;
    std::vector<std::string>& reports = player().m_arrScoutReport;
    // The oldest stand in front: of 103 reports the first 3 go. Without the check on the size, the
    // end of the range would lie before its beginning.
    if (reports.size() > kMost) reports.erase(reports.begin(), reports.end() - kMost);
    store::setText(scoutReportsKey(), joinText(reports, "\n"));
    store::flush();
}

int GameSysLoginInfo::World73(int opens) {
    return sendRequest("73", {playerId()}, keeping(m_iTransArg1, opens));
}

int GameSysLoginInfo::World74() {
    // The request sends the complete list. Before the server's list was fetched, the one here may
    // lack entries, so nothing is sent and the result is 0.
    if (!m_bCollectListChanged || !player().m_bBookmarksFetched) return 0;
    const std::string list = bookmarks();
    // The text is kept as it was sent, so that bookmarksSaved can tell whether the list has
    // changed since.
    return sendRequest("74", {playerId(), list}, keeping(list));
}

// Operation 1 adds a bookmark, and the others go to editSavedList with the index. When adding, 3
// means that the list is full and 6 that the cell is in it already.
int GameSysLoginInfo::World75(int cellX, int cellY, const std::string& name, int operation, int marks,
                              int index) {
    if (int refused = requestRefusal()) return refused;
    if (!isPlace(cellX, cellY)) return 2;
    GamePlayerInfo::Rows& list = player().m_arrBookmark;
    std::vector<std::string> entry = {std::to_string(cellX), std::to_string(cellY), name,
                                      std::to_string(marks)};
    if (operation != 1) return editSavedList(list, operation, index, entry);

    if (list.size() >= kSavedListSize) return 3;
    // A bookmark is known by its cell, not by its name. The number of fields is checked first,
    // since a shorter row has no coordinates to read.
    const auto known = std::find_if(list.begin(), list.end(), [&](const auto& each) {
        return each.size() >= kBookmarkFields && readNumber(each[0]) == cellX && readNumber(each[1]) == cellY;
    });
    // An entry for the same cell is overwritten while other changes are still unsaved; otherwise
    // the new one is refused.
    if (known == list.end())
        list.push_back(entry);
    else if (m_bCollectListChanged)
        *known = entry;
    else
        return 6;
    const bool changedBefore = std::exchange(m_bCollectListChanged, true);  // until the server has it
    // Request 75 carries a single entry, and its reply clears the mark. If earlier changes were
    // waiting, the whole list has to go instead, or they would pass for saved.
    if (changedBefore && player().m_bBookmarksFetched) return World74();
    return sendRequest("75", {playerId(), savedEntryText(entry)});
}

int GameSysLoginInfo::World76() {
    if (int refused = requestRefusal()) return refused;
    // The chart is only looked for here; nothing is taken from the player before the reply.
    if (!hasItem(itemId::kDriftingChart)) return 4;
    return sendRequest("76", {playerId()});
}

// Payment 0 needs the chart and 1 needs crystals. What the move has cost arrives with the player
// record that islandMoved applies.
int GameSysLoginInfo::World77(int cellX, int cellY, int payment) {
    if (!isPlace(cellX, cellY)) return 2;
    if (int refused = requestRefusal()) return refused;
    if (payment == 0 && !hasItem(itemId::kNavigatorsChart)) return 4;
    if (payment == 1 && player().playerResourcesInfo.getdiamondNumber() < price::kMoveIsland) return 5;
    return sendRequest("77", {playerId(), cellKey(cellX, cellY), std::to_string(payment)});
}

namespace {

// The world map gets its answers under names of its own, an error as the code alone.
void answerWorldMap(Reply& reply, bool isReadable) {
    HelperX::gameCCLog("_NetNotify_WorldMapLayer ret = [%d]", isReadable ? 0 : -1);
    if (isReadable)
        queueNotification(notification::worldReply, reply.screens);
    else
        queueNotification(notification::worldError, reply.code = NetFailure::unreadable);
    // Both branches have already queued what the map is to hear.
    reply.ending = Reply::Ending::Silent;
}

bool readCell(GameWorldListOne& cell, int x, int y, const std::vector<std::string>& records) {
    std::string key = cellKey(x, y);
    // The search begins behind the first record, so there has to be at least one. A cell without a
    // record is filled from the sea chart.
    auto record = std::find_if(records.begin() + 1, records.end(),
                               [&](const std::string& text) { return text.starts_with(key); });
    return (record == records.end() ? cell.getGameWorldListOneBySTDLib(x, y)
                                    : cell.getGameWorldListOneByNetString(*record)) >= 0;
}

// The server tells about players' islands only; everything else stands in the sea chart.
bool readArea(Reply& reply) {
    GamePlayerWorldInfo& world = reply.player.m_C_PlayerWorldInfo;
    // The centre is the one that was asked for: "042107" reads as 42107, which gives x 42 and y
    // 107.
    const int centre = readNumber(reply.asked.m_strTransArg);
    // Clamped once more, so that the loops below stay inside the world whatever number was read.
    world.centreX = std::clamp(centre / 1000, 1 + kAreaReachX, kWorldCells - kAreaReachX);
    world.centreY = std::clamp(centre % 1000, 1 + kAreaReachY, kWorldCells - kAreaReachY);
    world.cells = {};
    std::vector<std::string> records = splitText(reply.body, "|");
    auto cell = world.cells.begin();
    // Cells are stored column by column, with y running fastest, so the centre is at index 3 * 9 +
    // 4 = 31. Whoever reads the cells relies on this order.
    for (int x = world.centreX - kAreaReachX; x <= world.centreX + kAreaReachX; ++x)
        for (int y = world.centreY - kAreaReachY; y <= world.centreY + kAreaReachY; ++y)
            if (!readCell(*cell++, x, y, records)) return false;
    return true;
}

void area(Reply& reply) { answerWorldMap(reply, readArea(reply)); }

void areaAndBookmarks(Reply& reply) {
    // The bookmarks went out with the request, so they count as saved now.
    reply.facade.m_bCollectListChanged = false;
    bool isReadable = readArea(reply);
    reply.facade.addMsgByNo(0, reply.asked.m_iTransArg1 == 1 ? "17500" : "17400");
    reply.facade.m_iTransArg1 = 0;
    answerWorldMap(reply, isReadable);
}

// Fills the same shared cell that World71 fills from the device, so the screens look in one place
// for both.
void cellSummary(Reply& reply) {
    GameWorldSimpleOne& cell = *GameWorldSimpleOne::sharedGameWorldSimpleOne();
    answerWorldMap(reply, cell.getGameWorldSimpleOneByNetString(reply.body) >= 0);
}

void scoutReport(Reply& reply) {
    GameWorldDetailedOne& report = *GameWorldDetailedOne::sharedGameWorldDetailedOne();
    int result = reply.asked.m_iTransArg1 == 0 ? report.getGameWorldDetailedOneByNetStringPlayer(reply.body)
                                               : report.getGameWorldDetailedOneByNetStringOre(reply.body);
    // Only a report that could be read is worth writing to the device.
    if (result >= 0) reply.facade.keepScoutReports();
    // The server has taken its money, whatever the report looks like.
    reply.player.playerResourcesInfo.addMoney(-reply.asked.m_iTransArg2);
    answerWorldMap(reply, result >= 0);
}

// Bookmarks that the player has changed meanwhile stay as he has them, and are still to be saved.
void bookmarkList(Reply& reply) {
    // From here on the list counts as fetched, which World74 waits for. On the first fetch the
    // server's list wins even over changes made before it.
    const bool wasFetched = std::exchange(reply.player.m_bBookmarksFetched, true);
    if (reply.facade.m_bCollectListChanged && wasFetched) return answerWorldMap(reply, true);
    reply.facade.m_bCollectListChanged = false;
    GamePlayerInfo::Rows& list = reply.player.m_arrBookmark;
    list.clear();
    for (const std::string& entry : splitText(reply.body, "*")) {
        // An entry such as "12#40#Home#1" gives the four fields; one with fewer is left out,
        // because later code reads them by position.
        std::vector<std::string> fields = splitText(entry, "#");
        if (fields.size() >= kBookmarkFields) list.push_back(std::move(fields));
    }
    answerWorldMap(reply, true);
}

// All are saved, unless he has changed some while they were on their way.
void bookmarksSaved(Reply& reply) {
    // Comparing the texts catches a change made after sending, and the mark then stays set for the
    // next World74.
    reply.facade.m_bCollectListChanged = bookmarks() != reply.asked.m_strTransArg;
    reply.facade.m_strTransArg.clear();
    reply.facade.addMsgByNo(0, "17400");
    answerWorldMap(reply, true);
}

void bookmarkAdded(Reply& reply) {
    reply.facade.m_bCollectListChanged = false;
    reply.facade.addMsgByNo(0, "17500");
    answerWorldMap(reply, true);
}

// Serves both kinds of move, since each is answered with a player record. Fleets and alarms are
// asked for again only once that record has been applied.
void islandMoved(Reply& reply) {
    if (!reply.facade.applyPlayerRecord(reply.body)) return answerWorldMap(reply, false);
    reply.facade.fetchFleetsAndAlarms();
    answerWorldMap(reply, true);
}

// A request without a row here has no function to read its reply.
const ReplyRow kRows[] = {
    {"70", area, Nothing},         {"71", cellSummary, Nothing},    {"72", scoutReport, Money, kShowsMore},
    {"73", bookmarkList, Nothing}, {"74", bookmarksSaved, Nothing}, {"75", bookmarkAdded, Nothing},
    {"76", islandMoved, Place},    {"77", islandMoved, Place},      {"7B", areaAndBookmarks, Nothing},
};

}  // namespace

// The table is static, so the span stays valid for as long as the program runs.
std::span<const ReplyRow> worldReplies() { return kRows; }
