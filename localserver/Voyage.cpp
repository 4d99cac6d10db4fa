// Fleets: sent out, on their way, fighting, collecting and home again; the defence and repairs.

#include "localserver/Voyage.h"

#include <algorithm>
#include <numeric>

#include "game/core/RecordCutter.h"
#include "game/rules/Defence.h"
#include "game/rules/Prices.h"
#include "game/rules/Repairs.h"
#include "game/tables/Catalogue.h"
#include "game/tables/Levels.h"
#include "localserver/Raids.h"
#include "localserver/Request.h"
#include "localserver/Tasks.h"

namespace {

constexpr const char* kTimeNow = "%010d";  // ten characters of many replies, which nobody reads

// From where the fleet starts to where it ends.
void setSail(const GamePlayerInfo& player, GamePlayerFleet& fleet, Mission mission, long long now,
             const Realm& realm) {
    // The sailing technology and the speed buffer are read when a leg begins. Both legs come
    // through here, the way out from sendFleet and the way back from sailHome, so a buffer that
    // begins under way counts from the next leg on.
    const GamePlayerTechnologyInfo& technologies = player.playerTechnologyInfo;
    const int speed = technologies.getTechnologyLevelByTechNO(technologies.kSailing);
    fleet.Calculation_sailing_time(speed, player.playerBufferInfo.seconds[GamePlayerBufferInfo::Speed] > 0);
    // The realm shortens or keeps the time just worked out, so this has to follow the calculation.
    // A new leg calculates afresh instead of scaling the old value again.
    fleet.m_iSailingTime = realm.duration(fleet.m_iSailingTime);
    fleet.m_iPKType = mission;
    fleet.lStartTime = now;
}

// True when there is no fleet any more: it is home again, or lost.
bool arrive(GamePlayerInfo& player, GamePlayerFleet& fleet, Realm& realm) {
    // Both outward missions are settled by the raid functions, which get the fleet itself and may
    // change it. Whatever else gets here is on its way home; landFleets has already passed over
    // those that collect.
    if (fleet.m_iPKType == ToWildLand) {
        arriveAtWildLand(player, fleet, realm);
    } else if (fleet.m_iPKType == ToPlayer) {
        arriveAtPlayer(player, fleet, realm);
    } else {
        unload(player, fleet);
        return true;
    }
    // A fleet with ships left stays in the list under the mission it now has. One without any is
    // reported as gone, and landFleets deletes it.
    return fleet.isShipAliveQuantity() == 0;
}

// --- Requests.

Answer fleetList(Request& request) {
    return {formatText(kTimeNow, request.realm.now) +
            request.write().fleets(request.player.m_C_PlayerShipInfoPK) + "**" + request.write().ships()};
}

// Every check comes before the first change, so a refused request costs neither ships nor energy.
// The steps from takeShips on rely on those checks: they take ships and energy without looking
// again.
Answer sendFleet(Request& request) {
    GamePlayerInfo& player = request.player;
    GamePlayerShipInfoPK& fleets = player.m_C_PlayerShipInfoPK;
    GamePlayerFleet fleet;
    if (fleet.getFleetInfoFromQenString(request.text(1)) != 0) return {"1"};
    // The client does not say which mission it wants. The target cell decides: a value other than
    // 0 means a wild island, anything else is treated as a voyage to a player.
    const bool isWild = WildLand(fleet.iEndPOS_X, fleet.iEndPOS_Y).value != 0;
    if (fleets.m_iFleetCount >= fleets.m_iMaxFleets) return {"2"};
    if (player.playerCommanderInfo.energy < 1) return {"3"};
    if (!isWorldCell(fleet.iEndPOS_X, fleet.iEndPOS_Y) || !ownsShips(player, fleet)) return {"5"};
    if (!canLead(player, fleet)) return {"", refusal::kLeadership};
    if (const char* refused = refusalOf(player, fleet, request.realm)) return {"", refused};

    takeShips(player, fleet);
    useEnergy(player.playerCommanderInfo);
    // Ids run from 1 to 999,999,999 and then start again: after 999,999,998 comes 999,999,999, and
    // after that 1. The last one is kept with the island, so the count goes on from there next
    // time.
    int id = readNumber(request.island.lastFleet) % 999'999'999 + 1;
    request.island.lastFleet = std::to_string(id);
    fleet.set_FleetID(std::string_view(request.island.lastFleet));
    // The fleet was read from the client's text, so any cargo named there is dropped and the ships
    // leave empty.
    fleet.clearFleetResource();
    // Islands are found by their place as six digits: cell 7, 12 is looked up as "007012". The
    // fleet gets a name for its target only if somebody lives there.
    const std::string place = formatText("%03d%03d", fleet.iEndPOS_X, fleet.iEndPOS_Y);
    if (const Island* target = request.realm.islands.find(&Island::place, place))
        fleet.set_strDesc(target->name);
    // The start is the player's own position, whatever the text said. It has to be set before
    // setSail, which hands over only speed and buffer and so needs the way to be in the fleet.
    fleet.iStartPOS_X = player.m_iWorldPosX;
    fleet.iStartPOS_Y = player.m_iWorldPosY;
    setSail(player, fleet, isWild ? ToWildLand : ToPlayer, request.realm.now, request.realm);
    fleets.addOneFleet(fleet);
    if (!isWild) player.playerBufferInfo.seconds[GamePlayerBufferInfo::Peace] = 0;  // who attacks has none
    raiseAlarm(player, fleet, request.realm);
    // The energy left follows the 0 of success in two digits: 7 points give "007".
    return {formatText("0%02d", player.playerCommanderInfo.energy) + formatText(kTimeNow, request.realm.now) +
            request.write().fleets(fleets) + '@' + request.write().ships()};
}

GamePlayerFleet* fleetOf(Request& request) {
    GamePlayerShipInfoPK& fleets = request.player.m_C_PlayerShipInfoPK;
    // Positions count from 1, and anything lower means that no such fleet exists. The pointer
    // leads into the player's own list, so changes through it last; do not use it after
    // landFleets, which may delete entries.
    int position = fleets.FindFleetIndexByFleetID(request.text(1));
    return position < 1 ? nullptr : &fleets.fleets()[position - 1];
}

Answer resourcesShipsFleets(Request& request) {
    const PlayerRecordWriter write = request.write();
    return {'0' + formatText(kTimeNow, request.realm.now) + write.resources() + '*' + write.ships() + '*' +
            write.fleets(request.player.m_C_PlayerShipInfoPK)};
}

// A fleet arrives at once, for a crystal a minute.
Answer hurryFleet(Request& request) {
    GamePlayerFleet* fleet = fleetOf(request);
    // The mission must be the one the client saw. If the fleet has turned for home in the
    // meantime, a late request does not pay for hurrying the way back.
    bool isUnderWay = fleet && fleet->m_iPKType == request.number(2) && fleet->m_iPKType != Collects;
    if (!isUnderWay) return resourcesShipsFleets(request);  // it has arrived in the meantime
    // A fleet that is already due has 0 seconds left, not a negative number that would upset the
    // price.
    int left = static_cast<int>(std::max(arrivalOf(*fleet) - request.realm.now, 0LL));
    if (request.player.playerResourcesInfo.subtractingDiamond(price::finishNow(left)) != 0) return {"4"};
    // Moving the start back moves the arrival to now: with a start at 1000, 600 seconds of sailing
    // and the time 1300, 300 are left, the start becomes 700 and the arrival 1300. landFleets then
    // takes it through the ordinary arrival.
    fleet->lStartTime -= left;
    landFleets(request.player, request.realm);
    return resourcesShipsFleets(request);
}

Answer recallFleet(Request& request) {
    GamePlayerFleet* fleet = fleetOf(request);
    if (!fleet || fleet->m_iPKType != Collects) return {"3"};
    const long long now = request.realm.now;
    // Gathering comes first because sailHome overwrites the start time, from which the yield is
    // counted. The other way round, what was collected since the last count would be lost.
    gather(*fleet, now);
    sailHome(request.player, *fleet, Recalled, now, request.realm);
    return {'0' + formatText(kTimeNow, now) + request.write().fleets(request.player.m_C_PlayerShipInfoPK)};
}

Answer setDefence(Request& request) {
    GamePlayerFleet fleet;
    if (fleet.getFleetInfoFromQenString(request.text(1)) != 0) return {"1"};
    if (!canLead(request.player, fleet)) return {"", refusal::kLeadership};
    GamePlayerFleet& defence = request.player.playerShipInfo.m_C_DefendFleet;
    // A copy of what is at home now, taken before the slots change. If 50 ships are assigned and
    // 30 of them are at home, a client that sends back 30 leaves the 50 as they are; sending 20
    // sets 20.
    const GamePlayerFleet present = presentDefence(request.player);
    for (int slot = 1; slot <= fleet.kSlots; ++slot) {
        const int ship = fleet.getDiverErurIndex(slot), ships = fleet.getDiverErurQuantity(slot);
        // A place that is left as it was shown keeps its ships that are away.
        if (ship == present.getDiverErurIndex(slot) && ships == present.getDiverErurQuantity(slot)) continue;
        defence.setDiverErurQuantity(slot, ship, ships);
    }
    return {'0' + defence.getDefendInfo(1)};
}

// Ship index 0 repairs all.
Answer repair(Request& request) {
    GamePlayerInfo& player = request.player;
    const int wanted = request.number(1);
    const bool isMoney = request.number(2) == kRepairForMoney;
    const auto [money, crystals] = repairPrice(player.m_C_PlayerShipInfoPK, wanted);
    GamePlayerResourcesInfo& resources = player.playerResourcesInfo;
    // Only the chosen currency is charged, and before any ship moves: if it does not suffice, the
    // damaged ships stay where they are.
    if ((isMoney ? resources.subtractingMoney(money) : resources.subtractingDiamond(crystals)) != 0)
        return {"2"};
    for (int index = 1; index <= kShipIndexes; ++index) {
        if (wanted != 0 && wanted != index) continue;
        // The whole number of damaged ships of this index goes home and the same number is taken
        // off the waiting list, which leaves 0 there. A repeated request finds none to move.
        const int ships = player.m_C_PlayerShipInfoPK.getPKShipQuantity(index);
        player.playerShipInfo.addShipQuantity(index, ships);
        player.m_C_PlayerShipInfoPK.addPKShipQuantity(index, -ships);
    }
    return resourcesShipsFleets(request);
}

constexpr RequestRow kRequests[] = {
    {"80", fleetList},   {"81", sendFleet},  {"82", hurryFleet},
    {"83", recallFleet}, {"84", setDefence}, {"85", repair},
};

}  // namespace

std::span<const RequestRow> fleetRequests() { return kRequests; }

WildLand::WildLand(int x, int y) : value(wildLandAt(x, y)), yield(yieldAt(x, y)) {}

GamePlayerShipInfoPK listOfFleets(const Island& island) {
    GamePlayerShipInfoPK fleets;
    // An island with nothing stored gives an empty list without the text being read.
    if (!island.fleets.empty()) fleets.getShipInfoPKFromNetStringNew(island.fleets, fleets.kFleets);
    return fleets;
}

// Collecting fleets have no arrival of their own; they stay until something sends them off. With
// no other fleet the result is kNoArrival, which is later than any real time.
long long nextArrival(const GamePlayerInfo& player) {
    long long next = kNoArrival;
    for (const GamePlayerFleet& fleet : player.m_C_PlayerShipInfoPK.fleets())
        if (fleet.m_iPKType != Collects) next = std::min(next, arrivalOf(fleet));
    return next;
}

// Time is measured by the player's m_lUpdateTime, not by the realm's clock. A fleet is handled at
// most once in a call: one that turns round here starts a new leg, which a later call has to land.
void landFleets(GamePlayerInfo& player, Realm& realm) {
    GamePlayerShipInfoPK& fleets = player.m_C_PlayerShipInfoPK;
    // Backwards, so that deleting a fleet does not move those still to be visited. Positions count
    // from 1 for deleteOneFleet, but the list itself from 0.
    for (int position = fleets.m_iFleetCount; position >= 1; --position) {
        GamePlayerFleet& fleet = fleets.fleets()[position - 1];
        if (fleet.m_iPKType == Collects || arrivalOf(fleet) > player.m_lUpdateTime) continue;
        if (arrive(player, fleet, realm)) fleets.deleteOneFleet(position);
    }
}

void sailHome(const GamePlayerInfo& player, GamePlayerFleet& fleet, Mission mission, long long now,
              const Realm& realm) {
    setSail(player, fleet, mission, now, realm);
}

bool canLead(const GamePlayerInfo& player, const GamePlayerFleet& fleet) {
    // The limit holds for a single slot, not for the fleet: with a leadership of 100, two slots of
    // 100 ships pass and one of 101 does not.
    const int most = player.playerCommanderInfo.getleadershipNumber();
    for (int slot = 1; slot <= fleet.kSlots; ++slot)
        if (fleet.getDiverErurQuantity(slot) > most) return false;
    return true;
}

bool ownsShips(const GamePlayerInfo& player, const GamePlayerFleet& fleet) {
    // Ships of one index are added up over the slots, since the same kind may fill several: with
    // 50 at home, two slots of 30 want 60 and are refused.
    int wanted[kShipIndexes + 1] = {};
    for (int slot = 1; slot <= fleet.kSlots; ++slot) {
        int index = fleet.getDiverErurIndex(slot), ships = fleet.getDiverErurQuantity(slot);
        // A negative number would make takeShips add ships at home. The index is checked next,
        // before it is used to reach into the array.
        if (ships < 0) return false;
        if (ships > 0 && !isShipIndex(index)) return false;
        if (ships > 0 && (wanted[index] += ships) > player.playerShipInfo.getShipQuantity(index))
            return false;
    }
    return fleet.isShipAliveQuantity() > 0;
}

void useEnergy(GamePlayerCommanderInfo& commander) {
    // The timer starts only when the first point is taken from full energy; below that it is
    // already running and must not begin again. The caller has to see that a point is there.
    if (commander.energy-- == commander.kEnergyMaximum) commander.energyTimer = commander.kPointSeconds;
}

void takeShips(GamePlayerInfo& player, const GamePlayerFleet& fleet) {
    for (int slot = 1; slot <= fleet.kSlots; ++slot)
        player.playerShipInfo.addShipQuantity(fleet.getDiverErurIndex(slot),
                                              -fleet.getDiverErurQuantity(slot));
}

void keepSurvivors(GamePlayerInfo& player, GamePlayerFleet& fleet, const Battle::Side& side) {
    for (int slot = 1; slot <= fleet.kSlots; ++slot) {
        // Stack and slot belong together by position, one counting from 0 and the other from 1, so
        // the side must keep the fleet's order.
        const Battle::Stack& stack = side[slot - 1];
        if (stack.lost() > 0) player.m_C_PlayerShipInfoPK.addPKShipQuantity(stack.ship, stack.lost());
        fleet.setFleetAliveShipQuantity(slot, stack.left);
    }
}

int roomIn(const GamePlayerFleet& fleet) {
    const Cargo cargo = cargoOf(fleet);
    const long long filled = std::accumulate(cargo.begin(), cargo.end(), 0LL);
    // A fleet that lost ships may carry more than the rest can hold. Its room is then 0, not
    // negative.
    return static_cast<int>(std::max(capacityOfShips(fleet) - filled, 0LL));
}

void load(GamePlayerFleet& fleet, const Cargo& cargo) {
    // The order is that of Cargo, and the same as in the player's amounts that unload fills. This
    // overload does not look at the room; the one for a wild island does.
    int* const amounts[] = {&fleet.m_iMetalQuantity, &fleet.m_iOilQuantity, &fleet.m_iSiliconQuantity,
                            &fleet.m_iUraniumQuantity, &fleet.m_iMoneyQuantity};
    for (std::size_t i = 0; i < cargo.size(); ++i) *amounts[i] += cargo[i];
}

void gather(GamePlayerFleet& fleet, long long now) {
    const WildLand island(fleet.iEndPOS_X, fleet.iEndPOS_Y);
    // Multiplied before dividing, so that parts of a minute count: 90 seconds at a yield of 20
    // give 30, while dividing first would give 20. Setting the start to now afterwards keeps the
    // same seconds from being counted twice.
    const long long gathered = (now - fleet.lStartTime) * island.yield / 60;
    load(fleet, island, gathered);
    fleet.lStartTime = now;
}

void load(GamePlayerFleet& fleet, const WildLand& island, long long amount) {
    // Open sea has kind 0, which would reach in front of the array. A value of 305 is kind 3 and
    // goes to index 2, silicon.
    if (island.value == 0) return;
    Cargo cargo{};
    cargo[island.kind() - 1] = static_cast<int>(std::clamp(amount, 0LL, 0LL + roomIn(fleet)));
    load(fleet, cargo);
}

// The fleet itself keeps its cargo and ships, so the caller must drop it afterwards, as landFleets
// does when arrive answers true; otherwise they would be counted again on another call.
void unload(GamePlayerInfo& player, const GamePlayerFleet& fleet) {
    const Cargo cargo = cargoOf(fleet);
    for (std::size_t i = 0; i < cargo.size(); ++i) {
        int& amount = player.playerResourcesInfo.amounts[i];
        amount = boundedSum(amount, cargo[i]);
    }
    for (int slot = 1; slot <= fleet.kSlots; ++slot)
        if (int ships = fleet.getDiverErurQuantity(slot); ships > 0)
            player.playerShipInfo.addShipQuantity(fleet.getDiverErurIndex(slot), ships);
}
