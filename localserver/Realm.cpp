#include "localserver/Realm.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "localserver/Deeds.h"
#include "localserver/PlayerRecordWriter.h"
#include "localserver/Progress.h"
#include "localserver/Voyage.h"

namespace {

// When the next thing happens there: a fleet arrives, or a neighbour attacks.
long long timeOf(const Island& island) {
    const long long arrival = readLong(island.arrival), raid = readLong(island.raid);
    return std::min(arrival > 0 ? arrival : kNoArrival, raid > 0 ? raid : kNoArrival);
}

}  // namespace

// Nobody's record may lie in the future: the clock may have been set back since the server ran last.
Realm::Realm(std::string folder, int speed, int days)
    : archive(std::move(folder)), islands(archive), alliances(archive), speed(std::max(speed, 1)) {
    constexpr std::size_t kTimeAt = 16, kTimeWidth = 10;
    constexpr long long kDay = 86'400;
    constexpr long long kYear = 365 * kDay;  // further ahead stands no time but a broken record
    for (const auto& [id, island] : islands) {
        if (island.record.size() < kTimeAt + kTimeWidth) continue;
        const long long seen = readLong(std::string_view(island.record).substr(kTimeAt, kTimeWidth));
        if (seen < clock::now() + kYear) _start = std::max(_start, seen);
    }
    now = _start > 0 ? _start : present();  // settle() plays what has happened since
    if (days == 0) return;
    const long long latest = clock::now() + kYear - kDay;
    _start = present() + days * kDay;
    if (_start > latest) {
        log::error("players in %s are almost a year ahead of the clock: fewer days pass", archive.folder());
        _start = std::max(latest, now);  // in an older folder they may be further
    }
}

int Realm::duration(long long seconds) const {
    constexpr long long kLongest = 9'999'999;  // that a record can tell
    return static_cast<int>(std::clamp((seconds + speed - 1) / speed, 1LL, kLongest));
}

GamePlayerInfo* Realm::enter(const Island& island) {
    GamePlayerInfo& player = *GamePlayerInfo::sharedGamePlayerInfo();
    player = GamePlayerInfo();
    return read(island, player) ? &player : nullptr;
}

bool Realm::read(const Island& island, GamePlayerInfo& player) {
    player.m_strPlayerID = island.id;
    if (island.name.empty()) return true;
    if (player.read(island.record, true) != 0) {
        log::error("%s/%s.player is damaged: its player cannot play, and it stays as it is", archive.folder(),
                   island.id);
        return false;
    }
    if (const Alliance* alliance = alliances.of(player))
        player.m_C_Union = levelsOf(*alliance);
    else if (player.m_C_PlayerUnionInfo.isInUnion())
        player.m_C_PlayerUnionInfo.Exit_The_Union();  // from a file that nothing here has written
    player.Calculated_on_basic_data();
    player.m_C_PlayerShipInfoPK.getShipInfoPKFromNetStringNew(island.fleets, player.getMaxActionFleets());
    player.m_iAnnounceState = std::max(1, readNumber(island.loginDay));
    letTimePass(player, *this);
    return true;
}

void Realm::leave(Island& island) {
    const GamePlayerInfo& player = *GamePlayerInfo::sharedGamePlayerInfo();
    const PlayerRecordWriter write(player, true);
    const long long arrival = nextArrival(player);
    island.record = write.record();
    island.place = formatText("%03d%03d", player.m_iWorldPosX, player.m_iWorldPosY);
    island.fleets = write.fleets(player.m_C_PlayerShipInfoPK);
    island.arrival = arrival == kNoArrival ? "" : std::to_string(arrival);
    island.loginDay = std::to_string(player.m_iAnnounceState);
    islands.save(island);
}

void Realm::visit(const Island& other, const std::function<void(const GamePlayerInfo&)>& look) {
    GamePlayerInfo player;
    if (read(other, player)) look(player);
}

void Realm::runOrders() {
    while (!orders.empty()) {
        const Order order = std::move(orders.front());
        orders.pop_front();
        Island* island = islands.byId(order.player);
        GamePlayerInfo* player = island && !island->name.empty() ? enter(*island) : nullptr;
        if (!player) {
            log::error("player %s cannot be reached", order.player);
            continue;
        }
        order.change(*player);
        leave(*island);
    }
}

bool Realm::keep() {
    const bool isKept = archive.keep();
    if (isKept) {
        news.insert(news.end(), pushes.begin(), pushes.end());
    } else {
        log::error("%s cannot be written: what players do there is refused", archive.folder());
        islands.restore();
        alliances.restore();
        orders.clear();
    }
    pushes.clear();
    return isKept;
}

// What cannot be saved is tried again later.
void Realm::settle() {
    const long long until = present();
    if (dayOf(until) != dayOf(now)) pushes.push_back({"", "95", ""});  // everybody's day begins anew
    while (Island* next = nextDue(until)) {
        const long long time = timeOf(*next);
        now = std::max(now, time);
        if (time == readLong(next->raid)) {
            raid(*this, *next);
        } else {
            // Whose record cannot be read, or whose fleet does not move on, stops nobody else.
            next->arrival.clear();
            if (enter(*next)) leave(*next);
            if (readLong(next->arrival) <= now) next->arrival.clear();
        }
        runOrders();
        if (!keep()) break;
    }
    now = until;
    while (!later.empty() && later.begin()->first <= now) {
        const auto deed = later.begin();
        deed->second(*this);
        runOrders();
        if (!keep()) break;
        later.erase(deed);
    }
}

long long Realm::present() {
    const auto passed = std::chrono::duration_cast<std::chrono::seconds>(Clock::now() - _started).count();
    if (const long long shown = clock::now(); shown > _start + passed) {
        _start = shown;
        _started = Clock::now();
        return shown;
    }
    return _start + passed;
}

Island* Realm::nextDue(long long until) {
    Island* next = nullptr;
    for (auto& [id, island] : islands)
        if (const long long time = timeOf(island); time <= until && (!next || time < timeOf(*next)))
            next = &island;
    return next;
}
