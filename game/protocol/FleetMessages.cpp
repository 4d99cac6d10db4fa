/*
 * Sends the requests "80" to "85" about fleets at sea, the home defence and repairs, and works the
 * answers into the player's data. Requests after "80" pass requestRefusal() and local checks
 * first; a refusal comes back as a small number and nothing is sent. Values that a reply will need
 * travel with the request and return in reply.asked. kRows joins each id to its handler. Handlers
 * that receive a new fleet list call fleetsHaveChanged() after reading it, so that jobs and menu
 * marks follow the list, and a record that cannot be read ends in reply.unreadable().
 */
#include <utility>

#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/RecordCutter.h"
#include "game/net/GameSysLoginInfo.h"
#include "game/net/GameSysMsgInfo.h"
#include "game/protocol/Reply.h"
#include "game/protocol/RequestChecks.h"
#include "game/rules/Refusals.h"
#include "game/rules/Repairs.h"
#include "game/rules/Voyages.h"
#include "game/tables/Catalogue.h"

// Fleets at sea, the defence of the home island and repairs.

namespace {

constexpr int kCountedIndexes = 20;  // the defence is checked for ships of these indexes only

// Positions count from 1 and anything lower means not found, so position 1 is entry 0 of the list.
// The pointer leads into the player's own list: use it at once and do not keep it past a reply
// that reads the fleets anew.
const GamePlayerFleet* fleetAtSea(const std::string& id) {
    const GamePlayerShipInfoPK& list = player().m_C_PlayerShipInfoPK;
    int position = list.FindFleetIndexByFleetID(id);
    return position < 1 ? nullptr : &list.fleets()[position - 1];
}

// Adds up the slots that hold the same ship before comparing. Two slots with 30 and 25 ships of
// one index need 55, so 50 owned are too few although each slot alone would fit. A fleet without
// ships passes.
bool ownsShipsOf(const GamePlayerFleet& fleet) {
    for (int index = 1; index <= kCountedIndexes; ++index) {
        int needed = 0;
        for (int slot = 1; slot <= GamePlayerFleet::kSlots; ++slot)
            if (fleet.getDiverErurIndex(slot) == index) needed += fleet.getDiverErurQuantity(slot);
        if (needed > player().playerShipInfo.getShipQuantity(index)) return false;
    }
    return true;
}

}  // namespace

int GameSysLoginInfo::ShipPK80() { return sendRequest("80", {playerId()}); }

// The first check that fails decides the number, so a player with all fleets out hears 2 even when
// energy is short too. The fleet is used without a null test; the caller must pass a real one.
int GameSysLoginInfo::ShipPK81(const GamePlayerFleet* fleet) {
    if (int refused = requestRefusal()) return refused;
    if (player().m_C_PlayerShipInfoPK.m_iFleetCount >= player().m_C_PlayerShipInfoPK.m_iMaxFleets) return 2;
    if (player().playerCommanderInfo.getCommanderEnergy() <= 0) return 3;
    if (fleet->get_m_iPKType() <= 0) return 4;
    if (fleet->isShipAliveQuantity() <= 0) return 5;
    return sendRequest("81", {playerId(), fleet->getQenStringFleetInfo()});
}

int GameSysLoginInfo::ShipPK82(const std::string& fleetId) {
    if (int refused = requestRefusal()) return refused;
    const GamePlayerFleet* fleet = fleetAtSea(fleetId);
    if (!fleet) return 6;
    int left = secondsLeft(*fleet);
    if (int missing = finishNowRefusal(left)) return missing;
    if (fleet->get_m_iPKType() == Collects) return 7;
    // A fleet with 0 to 5 seconds left is refused, while 6 seconds go through. A negative count is
    // not held back by this test. The price was tested earlier, so a lack of crystals is reported
    // before this.
    if (left >= 0 && left <= 5) return 8;
    return sendRequest("82", {playerId(), fleetId, std::to_string(fleet->get_m_iPKType())});
}

int GameSysLoginInfo::ShipPK82Auto(const std::string& fleetId, int missionType) {
    if (int refused = requestRefusal()) return refused;
    const GamePlayerFleet* fleet = fleetAtSea(fleetId);
    if (!fleet) return 6;
    // The caller names the mission it believes the fleet to be on. When the fleet has another type
    // by now, nothing is sent. Unlike ShipPK82(), this path tests neither price nor time left.
    if (fleet->get_m_iPKType() != missionType) return 7;
    return sendRequest("82", {playerId(), fleetId, std::to_string(missionType)});
}

int GameSysLoginInfo::ShipPK83(const std::string& fleetId) {
    if (int refused = requestRefusal()) return refused;
    const GamePlayerFleet* fleet = fleetAtSea(fleetId);
    if (!fleet) return 6;
    if (fleet->get_m_iPKType() != Collects) return 4;
    // Both coordinates are padded to three digits and joined without a separator, so x 7 and y 120
    // become "007120".
    return sendRequest(
        "83", {playerId(), fleetId, formatText("%03d%03d", fleet->get_iEndPOS_X(), fleet->get_iEndPOS_Y())});
}

int GameSysLoginInfo::ShipPK84(const GamePlayerFleet* fleet) {
    if (int refused = requestRefusal()) return refused;
    if (!ownsShipsOf(*fleet)) return 7;
    // The text is built once and used for the member, the request and the kept argument, so the
    // three cannot differ.
    m_strDefenceToSave = fleet->getQenStringFleetInfo();
    return sendRequest("84", {playerId(), m_strDefenceToSave}, keeping(m_strDefenceToSave));
}

int GameSysLoginInfo::ShipPK85(int shipIndex, int payment) {
    if (int refused = requestRefusal()) return refused;
    if (shipIndex != 0 && !isShipIndex(shipIndex)) return 9;
    const bool isMoney = payment == kRepairForMoney;
    // Index 0 is accepted beside the real ship indexes, and only for it are the payment and the
    // price tested before sending.
    if (shipIndex == 0) {
        if (!isMoney && payment != kRepairForCrystals) return 9;
        const auto [money, crystals] = repairPrice(player().m_C_PlayerShipInfoPK, shipIndex);
        const GamePlayerResourcesInfo& owned = player().playerResourcesInfo;
        if (isMoney ? owned.getmoneyNumber() < money : owned.getdiamondNumber() < crystals) return 8;
    }
    // The payment is kept as second argument because the refusal digit does not name the missing
    // currency; shipsRepaired() looks it up there.
    return sendRequest("85", {playerId(), std::to_string(shipIndex), std::to_string(payment)},
                       keeping(shipIndex, payment));
}

namespace {

constexpr std::size_t kClock = 10;  // the server's time, which nobody reads

// The record readers return 0 on success; this and readShips() turn that into true.
bool readFleets(Reply& reply, std::string_view record) {
    return reply.player.m_C_PlayerShipInfoPK.getShipInfoPKFromNetString(
               record, reply.player.getMaxActionFleets()) == 0;
}

bool readShips(Reply& reply, std::string_view record) {
    return reply.player.playerShipInfo.getShipInfoFromNetString(record) == 0;
}

// What follows from a new list of fleets: the jobs that await them and the marks of the menu.
void fleetsHaveChanged(Reply& reply) {
    // Clearing has to come before making, or the jobs just made for the new list would be lost.
    reply.facade.UsercleanShipAllMassage();
    reply.facade.UsermakeShipMassage();
    reply.player.m_bFleetOut = reply.player.m_C_PlayerShipInfoPK.m_iFleetCount > 0;
    // Uses the mark set one line above, so the order matters. With no fleet out, the notice stays
    // on while a repair is needed.
    reply.player.m_bFleetNotice = reply.player.m_bFleetOut || reply.player.m_bRepairNeeded;
}

// The body is ten characters of clock, the fleets, "**" and the ships. Fleets take effect before
// the ships are read, so a bad ship record gives false but leaves the new fleets in place.
bool readFleetList(Reply& reply) {
    if (reply.body.size() < kClock) return false;
    std::vector<std::string> records = splitText(std::string_view(reply.body).substr(kClock), "**");
    if (records.size() < 2 || !readFleets(reply, records[0])) return false;
    fleetsHaveChanged(reply);
    return readShips(reply, records[1]);
}

void fleetList(Reply& reply) {
    if (!readFleetList(reply)) reply.unreadable();
    // The flag is cleared whatever it held, so one setting of it leads to at most one job, and
    // this happens even when the list could not be read.
    if (std::exchange(reply.facade.m_iFleetHomeFlag, 0) == 1)
        GameSysMsgInfo::sharedGameSysMsgInfo()->ask(jobId::settleShips);
}

// The same digit can stand for different codes in different replies: '3' is "31" after sending a
// fleet but "35" after finishing or recalling one. That is why each message has its own table.
constexpr DigitCode kSentCodes[] = {{'1', "A0"}, {'2', "30"}, {'3', "31"}, {'5', "38"}};
constexpr DigitCode kFinishedCodes[] = {{'1', "A0"}, {'3', "35"}, {'4', "12"}};
constexpr DigitCode kRecalledCodes[] = {{'1', "A0"}, {'3', "35"}, {'5', "40"}};
constexpr DigitCode kRepairedCodes[] = {{'1', "A0"}, {'2', refusal::kCrystals}};

void fleetSent(Reply& reply) {
    if (!acceptResultDigit(reply, kSentCodes)) return;
    std::vector<std::string> records = splitText(reply.body, "@");
    if (records.size() < 2) return reply.unreadable();
    // The result digit, two digits of energy, the clock.
    std::string_view fleets = records[0];
    GamePlayerCommanderInfo& commander = reply.player.playerCommanderInfo;
    // Must be taken before the new energy is stored, since the next statement overwrites the old
    // value.
    const bool wasFull = commander.energy >= commander.kEnergyMaximum;
    commander.setCommanderEnergy(readNumber(fleets.substr(1, 2)));
    // Only the step down from full starts the countdown. When energy was already below the
    // maximum, a restart here would throw away the time already waited.
    if (wasFull && commander.energy < commander.kEnergyMaximum) {  // from now on it returns
        commander.setCommanderEnergyTime(commander.kPointSeconds);
        GameSysMsgInfo::sharedGameSysMsgInfo()->addSysMsg(jobId::returnEnergy, "power", "",
                                                          commander.kPointSeconds);
    }
    // One digit, two of energy and ten of clock put the fleets at position 13. The length is
    // tested first because substr() throws when it starts past the end.
    if (fleets.size() < 3 + kClock || !readFleets(reply, fleets.substr(3 + kClock)))
        return reply.unreadable();
    // Who attacks a player gives up his own peace.
    if (GamePlayerFleet::sharedGamePlayerFleet()->get_m_iPKType() == ToPlayer)
        reply.player.playerBufferInfo.seconds[GamePlayerBufferInfo::Peace] = 0;
    fleetsHaveChanged(reply);
    if (!readShips(reply, records[1])) reply.unreadable();
}

// Resources, ships and fleets. What can be read of them counts.
void settle(Reply& reply) {
    if (reply.body.size() < 1 + kClock) return reply.unreadable();
    std::vector<std::string> records = splitText(std::string_view(reply.body).substr(1 + kClock), "*");
    if (records.size() != 3) return reply.unreadable();
    // Each result goes into its own variable so that all three records are read. Joined directly
    // with ||, the first failure would skip the others.
    bool hasResources = reply.player.playerResourcesInfo.getResourcesInfoFromNetString(records[0]) == 0;
    bool hasShips = readShips(reply, records[1]);
    bool hasFleets = readFleets(reply, records[2]);
    if (!hasResources || !hasShips || !hasFleets) return reply.unreadable();
    fleetsHaveChanged(reply);
}

void wayFinished(Reply& reply) {
    if (acceptResultDigit(reply, kFinishedCodes)) settle(reply);
}

// The '3' is tested by hand because kRepairedCodes has no entry for it. settle() skips the digit,
// so both kinds of success are read alike.
void shipsRepaired(Reply& reply) {
    // The server says "3" for a success too.
    if (reply.body.starts_with('3') || acceptResultDigit(reply, kRepairedCodes)) return settle(reply);
    // The digit does not tell what is short.
    const bool isMoney = reply.asked.m_iTransArg2 == kRepairForMoney;
    // Digit '2' comes out of the table as a lack of crystals. If the player had chosen to pay with
    // money, the code is changed to the one for resources.
    if (reply.code == refusal::kCrystals && isMoney) reply.code = refusal::kResources;
}

void fleetRecalled(Reply& reply) {
    if (!acceptResultDigit(reply, kRecalledCodes)) return;
    if (reply.body.size() < 1 + kClock || !readFleets(reply, std::string_view(reply.body).substr(1 + kClock)))
        return reply.unreadable();
    fleetsHaveChanged(reply);
    GameSysMsgInfo::sharedGameSysMsgInfo()->ask(jobId::fetchAlarms, "2");
}

void defenceSet(Reply& reply) {
    // The table is empty: no digit has a code of its own for this message.
    if (!acceptResultDigit(reply, {})) return;
    GamePlayerFleet& defence = reply.player.playerShipInfo.m_C_DefendFleet;
    // The defence record follows the digit directly, with no clock between them, so only one
    // character is skipped.
    if (defence.getDefendShipFromNetString(std::string_view(reply.body).substr(1)) != 0) reply.unreadable();
}

const ReplyRow kRows[] = {
    {"80", fleetList, Nothing},    {"81", fleetSent, Energy},   {"82", wayFinished, Crystals},
    {"83", fleetRecalled, Fleets}, {"84", defenceSet, Nothing}, {"85", shipsRepaired, Fleets},
};

}  // namespace

std::span<const ReplyRow> fleetReplies() { return kRows; }
