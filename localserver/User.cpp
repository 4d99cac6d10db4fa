// Server list, accounts, logins, and what a player asks about himself.

#include <sodium.h>

#include <algorithm>

#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/GameQenHelper.h"
#include "game/rules/Rewards.h"
#include "game/tables/ItemIds.h"
#include "localserver/Arena.h"
#include "localserver/Progress.h"
#include "localserver/Request.h"
#include "localserver/Tasks.h"
#include "localserver/Veteran.h"
#include "localserver/WorldMap.h"

namespace {

using Fields = std::vector<std::string>;

constexpr int kFirstWarehouse = 4, kFirstShip = 1;

// A field that the client left out reads as empty, so short requests need no check of their own.
std::string field(const Fields& fields, std::size_t at) { return at < fields.size() ? fields[at] : ""; }

// libsodium draws a new salt each time and writes it into the result with the cost settings. Two
// hashes of one password therefore differ, and only crypto_pwhash_str_verify can compare them.
std::string hashOf(const std::string& password) {
    char hash[crypto_pwhash_STRBYTES];
    int failed = crypto_pwhash_str(hash, password.data(), password.size(), crypto_pwhash_OPSLIMIT_INTERACTIVE,
                                   crypto_pwhash_MEMLIMIT_INTERACTIVE);
    return failed ? "" : hash;
}

bool hearsPassword(Realm& realm, const Island& island) {
    // The second pace is asked only when the island's own is used up. It has a single key, so all
    // islands share it.
    return realm.passwordPace.allows(island.id, realm.now) || realm.hastyPasswordPace.allows("", realm.now);
}

// "00" when the password is the account's.
const char* checkPassword(Realm& realm, const Island* island, const std::string& password) {
    if (!island) return refusal::kWrongAccount;
    // Asked before the hash is computed, which is slow by design. A refused try does not learn
    // whether the password was right.
    if (!hearsPassword(realm, *island)) return refusal::kTooMany;
    const bool isRight =
        crypto_pwhash_str_verify(island->password.c_str(), password.data(), password.size()) == 0;
    // The same code as for an unknown account, so the reply does not tell which of the two was
    // wrong.
    return isRight ? "00" : refusal::kWrongAccount;
}

// --- Before anybody is signed in.

Answer serverList(Realm& realm, const Fields&) { return {realm.listing}; }

// Mode "0": the products that the channel names, and no notice.
Answer payList(Realm&, const Fields&) { return {"0||"}; }

// An account of the channel is a player from its first login on.
Answer deviceLogin(Realm& realm, const Fields& fields) {
    std::string device = field(fields, 0);
    if (device.empty()) return {"", refusal::kWrongAccount};
    Island* island = realm.islands.find(&Island::device, device);
    if (!island) {
        // The new island has a device but no name yet. Until createRole() gives it one,
        // playerLogin() answers kNoRole.
        island = &realm.islands.add();
        island->device = device;
        realm.islands.save(*island);
    }
    return {island->id};
}

Answer accountLogin(Realm& realm, const Fields& fields) {
    const Island* island = realm.islands.find(&Island::account, field(fields, 0));
    const std::string code = checkPassword(realm, island, field(fields, 1));
    // The id is handed out only together with "00".
    return {code == "00" ? island->id : "", code};
}

Answer bindAccount(Realm& realm, const Fields& fields) {
    Island* island = realm.islands.find(&Island::device, field(fields, 0));
    std::string name = field(fields, 1);
    if (!island || name.empty()) return {"", refusal::kWrongAccount};
    // This finds the player's own account too, so binding the same name a second time is refused
    // as taken.
    if (realm.islands.find(&Island::account, name)) return {"", refusal::kNameTaken};
    GamePlayerInfo* player = realm.enter(*island);
    if (island->name.empty() || !player) return {"", refusal::kNoRole};
    if (!hearsPassword(realm, *island)) return {"", refusal::kTooMany};
    // Only the first account earns diamonds; a later change of name and password does not. It has
    // to stand before the next line, which fills the field it tests.
    if (island->account.empty()) player->playerResourcesInfo.addDiamond(kBindingReward);
    island->account = name;
    island->password = hashOf(field(fields, 2));
    realm.leave(*island);
    return {};
}

Answer changePassword(Realm& realm, const Fields& fields) {
    Island* island = realm.islands.find(&Island::account, field(fields, 0));
    // Field 1 is the old password and field 2 the new one. The check returns the same code for a
    // null island, so the pointer is good below.
    if (const std::string code = checkPassword(realm, island, field(fields, 1)); code != "00")
        return {"", code};
    island->password = hashOf(field(fields, 2));
    realm.islands.save(*island);
    return {};
}

// --- The role.

Answer playerLogin(Request& request) {
    const Island& island = request.island;
    if (island.name.empty()) return {"", refusal::kNoRole};
    std::string body = request.write().record();
    request.player.CleanMsgBuffer();
    const GameUnion& alliance = request.player.m_C_Union;
    // These follow the record in a fixed order, each after an '&'. An inviter flag that was never
    // set is empty and goes out as "0".
    for (const std::string& part :
         {island.guideStep, alliance.getUnionLevel(), alliance.getUnionSkillLevel(),
          std::string(island.hasInviter == "1" ? "1" : "0"), std::to_string(request.player.m_iAnnounceState),
          std::string("1"), arenaLeader(request.realm.islands)})  // the limited-time shop is open every day
        body += '&' + part;
    return {body};
}

// Until the player says otherwise: an island full of ships would fall without a fight.
void defendWithFirstShips(GamePlayerInfo& player) {
    const int inASlot = player.playerCommanderInfo.getleadershipNumber();
    int left = player.playerShipInfo.getShipQuantity(kFirstShip);
    GamePlayerFleet& defence = player.playerShipInfo.m_C_DefendFleet;
    // Ten ships with room for four in a slot stand as 4, 4 and 2. What does not fit into the slots
    // stays out of the defence.
    for (int slot = 1; slot <= defence.kSlots && left > 0; ++slot, left -= inASlot)
        defence.setDiverErurQuantity(slot, kFirstShip, std::min(left, inASlot));
}

// Neighbours, who come from no device, may have blanks in their names.
Answer createRole(Request& request) {
    const bool isFromDevice = !request.island.device.empty();
    std::string name(request.text(1));
    // A role that exists is answered like a login, so a repeated request does not wipe it.
    if (!request.island.name.empty()) return playerLogin(request);
    // The length counts bytes and not characters; a Chinese one takes three in UTF-8.
    if (name.size() < GameQenHelper::kFewestNameBytes || name.size() > GameQenHelper::kMostNameBytes ||
        (isFromDevice && !GameQenHelper::mayBeCalled(name)))
        return {"", refusal::kName};
    if (request.realm.islands.named(name)) return {"", refusal::kNameTaken};

    GamePlayerInfo& player = request.player;
    // Resets only the PlayerRecord part of the object. What GamePlayerInfo adds to it stays, and
    // the settings below start from defaults.
    static_cast<PlayerRecord&>(player) = PlayerRecord();
    player.m_lUpdateTime = request.realm.now;
    player.m_strNickName = name;
    player.m_strProfession = request.text(2).substr(0, 1);
    player.m_strFirstRecharge = "0";
    // Enough for the first hour, and a warehouse that keeps all of it from plunder.
    player.playerBuildingInfo.setLevel(kFirstWarehouse, 2);
    player.playerResourcesInfo.amounts = {5'000, 5'000, 4'000, 1'000, 4'000, 300};
    player.playerShipInfo.setShipQuantity(kFirstShip, 10);
    addItem(player, itemId::kMedal, 10);
    player.playerCheckPoints.getCheckPointsFromStringNew('0' + std::string(255, 'A'), 0);
    const bool isGuided = isFromDevice && !isVeteran(request.island);
    // Without the guide nobody could finish the first task by seeing it through, so it counts as
    // done and its reward can be collected at once.
    player.playerTaskInfo.line(1)->complete = !isGuided;
    player.playerTaskInfo.limit = 200;
    player.m_C_PlayerConfigInfo.set_m_iAutoSupplyShips(1);  // ships that were repaired defend again
    // After the buildings are set, because the offer depends on their levels.
    offerDailyTasks(player);
    settleDown(player, request.realm.islands);
    letTimePass(player, request.realm);
    if (isGuided) defendWithFirstShips(player);
    // From here on the role exists: a name that is not empty is what playerLogin(), bindAccount()
    // and the chat look for. The refusals above leave the island as it was.
    request.island.name = name;
    request.island.guideStep = isGuided ? "0" : "99";
    request.island.loginDay = "1";
    // After the name is set, because the reports written there show it.
    if (isVeteran(request.island)) beginRich(request);
    return playerLogin(request);
}

Answer bindInviter(Request& request) {
    const Island* inviter = request.realm.islands.byId(request.text(2));
    // Works once for each island. A code that names nobody or the player himself is refused before
    // anything is given.
    if (request.island.hasInviter == "1" || !inviter || inviter == &request.island)
        return {"", refusal::kCode};
    request.island.hasInviter = "1";
    request.player.playerResourcesInfo.addDiamond(kBindingReward);
    // The inviter's record is not at hand in this request, so his share is queued as an order
    // under his id.
    request.realm.orders.push_back(
        {inviter->id, [](GamePlayerInfo& host) { host.playerResourcesInfo.addDiamond(kBindingReward); }});
    return {};
}

// --- The player as he is.

Answer playerRecord(Request& request) { return {request.write().record()}; }

// Clients show now and then that they are still there.
Answer stayHere(Request&) { return {}; }

// The first task is to see it through; who skips it has done that too.
Answer guideStep(Request& request) {
    constexpr int kOver = 99;
    request.island.guideStep = request.text(1);
    // The step is stored as the client sent it, and only this test reads it as a number.
    // createRole() gives 99 to those who need no guide.
    if (readNumber(request.text(1)) >= kOver) request.player.playerTaskInfo.line(1)->complete = true;
    return {};
}

// Doors get the realm and bare fields, as there is no player yet. The requests below work on a
// player's island and record.
constexpr DoorRow kDoors[] = {
    {"01", serverList},   {"02", payList},     {"10", deviceLogin},
    {"11", accountLogin}, {"12", bindAccount}, {"13", changePassword},
};

// Three ids lead to the same full record.
constexpr RequestRow kRequests[] = {
    {"14", bindInviter}, {"20", playerLogin}, {"21", createRole},   {"22", playerRecord},
    {"25", guideStep},   {"27", stayHere},    {"34", playerRecord}, {"36", playerRecord},
};

}  // namespace

std::span<const DoorRow> doorRequests() { return kDoors; }
std::span<const RequestRow> userRequests() { return kRequests; }
