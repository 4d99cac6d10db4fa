/*
 * Settles what an attacking fleet meets at its goal: a garrison, another player, or nobody to
 * fight. A garrison is fought at once in conquer. A fight between players takes two orders,
 * because each changes only the record it is handed: attackOn copies the attacker into an Attack,
 * queues the fight for the defender and sends the fleet home; endDefence then queues endAttack,
 * which gives the returning fleet its losses and plunder. So the fleet is under way before its
 * fight is decided. Alarms and permissions come from a search through the fleets of the realm's
 * islands.
 */
#include "localserver/Raids.h"

#include <algorithm>
#include <numeric>

#include "game/core/GameQenHelper.h"
#include "game/core/RecordCutter.h"
#include "game/rules/Defence.h"
#include "game/rules/Rewards.h"
#include "game/tables/Catalogue.h"
#include "game/tables/ItemIds.h"
#include "localserver/Battle.h"
#include "localserver/Mail.h"
#include "localserver/Notices.h"
#include "localserver/Reports.h"
#include "localserver/Request.h"
#include "localserver/Tasks.h"
#include "localserver/Tongue.h"
#include "localserver/Voyage.h"

namespace {

// Six digits, x first: 7 and 42 give "007042". Places are compared as such text, so whatever
// writes one must pad it alike.
std::string placeOf(int x, int y) { return formatText("%03d%03d", x, y); }
std::string targetOf(const GamePlayerFleet& fleet) { return placeOf(fleet.iEndPOS_X, fleet.iEndPOS_Y); }

// The position of the player's fleet that holds this place, 0 none.
int staysAt(const GamePlayerInfo& player, std::string_view place) {
    // Positions count from 1, as FindFleetIndexByFleetID and deleteOneFleet count them; fleets()
    // itself is read at the position less 1.
    const auto fleets = player.m_C_PlayerShipInfoPK.fleets();
    for (std::size_t at = 0; at < fleets.size(); ++at)
        if (fleets[at].m_iPKType == Collects && targetOf(fleets[at]) == place)
            return static_cast<int>(at) + 1;
    return 0;
}

// An attacker as values: he has left when it comes to the fight.
struct Attack {
    std::string player;  // his id
    std::string allianceId;
    Encounter::Party party;
    int level;
    int honours;
    std::string fighter;    // as the battle engine reads him
    GamePlayerFleet fleet;  // as it arrived
    long long time;
};

Encounter::Party partyOf(const GamePlayerInfo& player) {
    const GamePlayerUnionInfo& membership = player.m_C_PlayerUnionInfo;
    return {player.m_strNickName,
            membership.isInUnion() ? nameFromSlot(membership.get_UnionNickName()) : std::string(),
            placeOf(player.m_iWorldPosX, player.m_iWorldPosY)};
}

// To be called before sailHome changes the fleet, since goal, ships and arrival are read from it
// here.
Attack attackOf(const GamePlayerInfo& player, const GamePlayerFleet& fleet) {
    const GamePlayerCommanderInfo& commander = player.playerCommanderInfo;
    return {player.m_strPlayerID,
            player.m_C_PlayerUnionInfo.get_UnionID(),
            partyOf(player),
            commander.level,
            commander.honours,
            fighterOf(player, fleet),
            fleet,
            arrivalOf(fleet)};
}

bool isAlly(const Attack& attack, const GamePlayerInfo& other) {
    const GamePlayerUnionInfo& membership = other.m_C_PlayerUnionInfo;
    // Without the first test two players outside any alliance could match by equal ids.
    return membership.isInUnion() && membership.get_UnionID() == attack.allianceId;
}

// --- What a fight costs and earns.

// The first stage of the campaign with enemies of this level shows what a garrison of it is like, and what
// one learns from it.
int checkPointOf(int level) {
    int checkPoint = 1;
    // Relies on rows in rising order of level. With levels 1, 3 and 6, an enemy of level 4 or of
    // level 9 leads to stage 3: the last row ends the search untested.
    while (checkPoint < CheckPointTable.rows() &&
           CheckPointTable.number(checkPoint - 1, CheckPointTable.level) < level)
        ++checkPoint;
    return checkPoint;
}

// Who has sunk no ship has learnt nothing.
int gainExperience(GamePlayerInfo& player, int enemyLevel, const Battle::Side& enemies) {
    if (std::all_of(enemies.begin(), enemies.end(), [](const auto& stack) { return stack.lost() == 0; }))
        return 0;
    const int experience = checkPointExperience(player, checkPointOf(enemyLevel));
    player.playerCommanderInfo.experience += experience;
    player.playerCommanderInfo.UpgradeCommandLevel();
    return experience;
}

// The winner takes them from the loser, more from whom has more.
int honoursAtStake(int winner, int loser) {
    constexpr int kMost = 999'999;
    // A winner with 200 takes 20 from a loser with 700, since 500 / 50 is added to 10. With 1,000
    // against 400 the sum is -2, raised to 1. Nobody loses more than he has or rises above kMost.
    return std::min({std::clamp(10 + (loser - winner) / 50, 1, 30), loser, kMost - winner});
}

// The formation and the player's ships after a fight at home; what it has cost waits for repair. Ships that
// were away keep their places.
void loseDefenders(GamePlayerInfo& player, const Battle::Side& side) {
    // A copy of the full formation, changed slot by slot and put back at the end. The fight saw
    // only the ships at home, so losses are subtracted from the full slot: of 10 with 6 at home, 2
    // sunk leave 8.
    GamePlayerFleet defence = wholeDefence(player);
    for (int slot = 1; slot <= defence.kSlots; ++slot) {
        const Battle::Stack& stack = side[slot - 1];
        if (stack.lost() == 0) continue;
        player.playerShipInfo.addShipQuantity(stack.ship, -stack.lost());
        player.m_C_PlayerShipInfoPK.addPKShipQuantity(stack.ship, stack.lost());
        defence.setFleetAliveShipQuantity(slot, defence.getDiverErurQuantity(slot) - stack.lost());
    }
    player.playerShipInfo.m_C_DefendFleet = defence;
}

// Of each resource the same part, and all together no more than the attackers can carry.
Cargo partOf(Cargo open, int capacity) {
    const long long all = std::accumulate(open.begin(), open.end(), 0LL);
    // Rounded down, so the sum can't exceed the capacity: of 300 and 100 with room for 200, 150
    // and 50 are taken. The product is a long long because two ints could overflow.
    if (all > capacity)
        for (int& amount : open) amount = static_cast<int>(1LL * amount * capacity / all);
    return open;
}

Cargo plunder(GamePlayerInfo& player, int capacity) {
    const Cargo taken = partOf(openToPlunder(player), capacity);
    for (std::size_t i = 0; i < taken.size(); ++i) player.playerResourcesInfo.amounts[i] -= taken[i];
    return taken;
}

int roomLeft(const GamePlayerFleet& fleet, const Battle::Side& survivors) {
    // Works on a copy, since endAttack still needs the fleet as it arrived.
    GamePlayerFleet left = fleet;
    for (int slot = 1; slot <= left.kSlots; ++slot)
        left.setFleetAliveShipQuantity(slot, survivors[slot - 1].left);
    return roomIn(left);
}

// --- Wild islands that nobody holds.

// A boost for the resource that the island yields, one time in five.
int findItem(const WildLand& island) {
    return GameQenHelper::getRandom(0, 5) < 1 ? itemId::kFirstBoost + island.kind() - 1 : 0;
}

void hold(GamePlayerFleet& fleet, long long since) {
    fleet.m_iPKType = Collects;
    fleet.lStartTime = since;
    fleet.m_iSailingTime = 0;
}

// Whoever has held it.
void countConquest(GamePlayerInfo& player, const WildLand& island, Realm& realm) {
    GamePlayerTaskInfo::Line& conquests = *player.playerTaskInfo.line(3);
    if (island.level() >= TaskLib.number(TaskLib.row(3, conquests.step), TaskLib.goal))
        conquests.complete = true;
    countFight(player, Deed::Gathering, realm);
}

void conquer(GamePlayerInfo& player, GamePlayerFleet& fleet, Realm& realm) {
    constexpr int kMinutes = 5;  // of its yield are there for who does not stay
    const WildLand island(fleet.iEndPOS_X, fleet.iEndPOS_Y);
    const long long arrival = arrivalOf(fleet);
    Encounter encounter{.attacker = partyOf(player), .wildLand = island.value, .time = arrival};
    encounter.defender.place = targetOf(fleet);
    encounter.battle = fight(fighterOf(player, fleet), garrisonOf(island.level()));
    keepSurvivors(player, fleet, encounter.battle.attacker);
    if (encounter.battle.winner == 1) {
        countConquest(player, island, realm);
        encounter.experience = gainExperience(player, island.level(), encounter.battle.defender);
        encounter.item = findItem(island);
        encounter.isDoubled = isOn(realm, kDoubleLoot);
        if (encounter.item != 0) addItem(player, encounter.item, encounter.isDoubled ? 2 : 1);
    }
    // With "1" the victors stay and collect. Otherwise they take five minutes of yield home; after
    // a lost or undecided fight nothing is loaded.
    if (encounter.battle.winner == 1 && fleet.m_strAutoReturn == "1") {
        hold(fleet, arrival);
    } else {
        if (encounter.battle.winner == 1) load(fleet, island, kMinutes * island.yield);
        encounter.plunder = cargoOf(fleet);
        sailHome(player, fleet, HomeFromWildLand, arrival, realm);
    }
    postReport(realm, *realm.islands.byId(player.m_strPlayerID), ReportKind::WildIsland, encounter);
}

// --- Fights between players: an order to the defender, who sends fleet and plunder back.

// The fleet has found nobody to fight and brings nothing home. A letter tells why: there is no report.
constexpr Words kIsGone = {"那座海岛已经迁走了。", "那座海島已經遷走了。", "The island had moved away."},
                kPeace = {"%s受和平护盾保护。", "%s受和平護盾保護。", "%s is under a peace shield."},
                kAlliance = {"%s是我们联盟的成员。", "%s是我們聯盟的成員。", "%s belongs to our alliance."},
                kOurs = {"我们的另一支舰队正在那里采集。", "我們的另一支艦隊正在那裡採集。",
                         "Another fleet of ours is collecting there."};

// Takes the attacker by id, since it is also called from the defender's order, where his record is
// not the one at hand. whom fills the %s of those texts that have one.
void tellWhy(Realm& realm, std::string_view attacker, const GamePlayerFleet& fleet, const Words& why,
             std::string_view whom = "") {
    const std::string title =
        formatText(said({"(%d,%d)没有发生战斗", "(%d,%d)沒有發生戰鬥", "No battle at (%d,%d)"}),
                   fleet.iEndPOS_X, fleet.iEndPOS_Y);
    const std::string_view home =
        said({"我们的舰队正在返航。", "我們的艦隊正在返航。", " Our fleet is on its way home."});
    post(realm, *realm.islands.byId(attacker), Letter::FromNobody, said({"参谋部", "參謀部", "your staff"}),
         title, formatText(said(why), whom) + std::string(home));
}

// The fleet has turned home already; now it learns how it went.
void endAttack(Realm& realm, const Attack& attack, Encounter encounter, int enemyLevel,
               GamePlayerInfo& player) {
    GamePlayerShipInfoPK& fleets = player.m_C_PlayerShipInfoPK;
    // Looked up by id: positions may have shifted while the order waited.
    const int position = fleets.FindFleetIndexByFleetID(attack.fleet.get_FleetID());
    if (position < 1) return;
    GamePlayerFleet& fleet = fleets.fleets()[position - 1];
    const bool hasWon = encounter.battle.winner == 1, isMine = encounter.wildLand != 0;
    // The fleet was sent home by attackOn; here the copy from its arrival replaces it, and it
    // holds the mine from the time of the fight.
    if (hasWon && isMine && attack.fleet.m_strAutoReturn == "1") {
        fleet = attack.fleet;
        hold(fleet, attack.time);
    }
    // After the exchange above, as the copy still has its sunk ships.
    keepSurvivors(player, fleet, encounter.battle.attacker);
    load(fleet, encounter.plunder);
    // Last use of fleet, which is a reference into the list.
    if (fleet.isShipAliveQuantity() == 0) fleets.deleteOneFleet(position);
    // honours is set only when one side won, and endDefence has already booked the counterpart, so
    // the same number goes from one to the other.
    player.playerCommanderInfo.honours += hasWon ? encounter.honours : -encounter.honours;
    if (hasWon) encounter.experience = gainExperience(player, enemyLevel, encounter.battle.defender);
    if (hasWon && isMine)
        countConquest(player, WildLand(attack.fleet.iEndPOS_X, attack.fleet.iEndPOS_Y), realm);
    realm.pushes.push_back({attack.player, "95", ""});
    postReport(realm, *realm.islands.byId(attack.player),
               isMine ? ReportKind::AttackOnMine : ReportKind::AttackOnPlayer, encounter);
}

void endDefence(Realm& realm, const Attack& attack, Encounter encounter, GamePlayerInfo& defender) {
    GamePlayerCommanderInfo& commander = defender.playerCommanderInfo;
    // Read before gainExperience can raise it: the attacker learns from the level he fought.
    const int level = commander.level, winner = encounter.battle.winner;
    // The winner comes first. Both totals are still those from before the fight: the attacker's is
    // from his arrival, the defender's changes only below.
    if (winner == 1) encounter.honours = honoursAtStake(attack.honours, commander.honours);
    if (winner == 2) encounter.honours = honoursAtStake(commander.honours, attack.honours);
    commander.honours += winner == 2 ? encounter.honours : -encounter.honours;
    if (winner == 2) encounter.experience = gainExperience(defender, attack.level, encounter.battle.attacker);
    postReport(realm, *realm.islands.byId(defender.m_strPlayerID),
               encounter.wildLand != 0 ? ReportKind::MineAttacked : ReportKind::AttackedAtHome, encounter);
    realm.pushes.push_back({defender.m_strPlayerID, "95", ""});  // whoever plays sees what he has left
    // Captured by value, as attack and encounter end with this call; only the realm is held by
    // reference and must outlive the order.
    realm.orders.push_back({attack.player, [&realm, attack, encounter, level](GamePlayerInfo& player) {
                                endAttack(realm, attack, encounter, level, player);
                            }});
}

void fightAtHome(Realm& realm, const Attack& attack, GamePlayerInfo& defender) {
    // Asked on arrival, as the shield or alliance may be newer than an answer of refusalOf. The
    // fleet is on its way home already, so a letter is all that is needed.
    if (defender.playerBufferInfo.get_peaceIsValid())
        return tellWhy(realm, attack.player, attack.fleet, kPeace, defender.m_strNickName);
    if (isAlly(attack, defender))
        return tellWhy(realm, attack.player, attack.fleet, kAlliance, defender.m_strNickName);
    Encounter encounter{.attacker = attack.party, .defender = partyOf(defender), .time = attack.time};
    encounter.battle = fight(attack.fighter, fighterOf(defender, presentDefence(defender)));
    loseDefenders(defender, encounter.battle.defender);
    if (encounter.battle.winner == 1) {
        encounter.plunder = plunder(defender, roomLeft(attack.fleet, encounter.battle.attacker));
        GamePlayerCommanderInfo& commander = defender.playerCommanderInfo;
        // A full stock has no running timer. Left at 0, givePoint would give the point back at
        // once; when points are missing already, the timer runs and keeps its time.
        if (commander.defencePoints == commander.defenceLevel)
            commander.defenceTimer = commander.kPointSeconds;
        commander.defencePoints = std::max(commander.defencePoints - 1, 0);
    }
    endDefence(realm, attack, encounter, defender);
}

// What neither the victors of a lost mine nor the ships that still hold it can carry, the crews bring home.
void fightAtMine(Realm& realm, const Attack& attack, GamePlayerInfo& holder) {
    GamePlayerShipInfoPK& fleets = holder.m_C_PlayerShipInfoPK;
    // Looked up anew, since the holder's fleet may have left between the order and its turn.
    const int position = staysAt(holder, targetOf(attack.fleet));
    if (position == 0) return;
    if (isAlly(attack, holder))
        return tellWhy(realm, attack.player, attack.fleet, kAlliance, holder.m_strNickName);
    GamePlayerFleet& fleet = fleets.fleets()[position - 1];
    // Must come before cargoOf below, which reads what has been collected up to the attack.
    gather(fleet, attack.time);
    Encounter encounter{.attacker = attack.party, .defender = partyOf(holder), .time = attack.time};
    encounter.defender.place = targetOf(fleet);
    encounter.wildLand = WildLand(fleet.iEndPOS_X, fleet.iEndPOS_Y).value;
    encounter.battle = fight(attack.fighter, fighterOf(holder, fleet));
    keepSurvivors(holder, fleet, encounter.battle.defender);
    const bool isLost = encounter.battle.winner == 1;
    const Cargo gathered = cargoOf(fleet);
    // Example: 900 and 300 gathered, room for 600 in the victors' ships. They carry 450 and 150,
    // and the same again goes to the holder's stores. When the mine is kept, the limit is what his
    // surviving ships can carry.
    const Cargo carried =
        partOf(gathered, isLost ? roomLeft(attack.fleet, encounter.battle.attacker) : capacityOfShips(fleet));
    for (std::size_t i = 0; i < gathered.size(); ++i)
        holder.playerResourcesInfo.amounts[i] += gathered[i] - carried[i];
    fleet.clearFleetResource();
    if (isLost) {
        encounter.plunder = carried;
        // Ends the reference fleet; place and wildLand were copied into the encounter before.
        fleets.deleteOneFleet(position);
    } else {
        load(fleet, carried);
    }
    endDefence(realm, attack, encounter, holder);
}

// Who lives there, or holds the mine; null when nobody does.
const Island* ownerOf(Realm& realm, std::string_view place) {
    // A collecting fleet counts first; only without one is the place looked up as a home.
    const auto holder = holderOf(realm, place);
    return holder ? holder->island : realm.islands.find(&Island::place, place);
}

// Whoever has moved to that place since has nothing to fear. In older folders some fleets name nobody.
bool isSentTo(const GamePlayerFleet& fleet, const Island& island) {
    const std::string name = fleet.get_strDesc();
    return island.place == targetOf(fleet) && (name.empty() || name == island.name);
}

using Fight = void (*)(Realm& realm, const Attack& attack, GamePlayerInfo& defender);

void attackOn(const Island& island, GamePlayerInfo& player, GamePlayerFleet& fleet, Mission home,
              Realm& realm, Fight meet) {
    // The capture copies player and fleet before sailHome turns the fleet round. meet, one of the
    // two fights, runs later on the defender's record.
    realm.orders.push_back({island.id, [&realm, meet, attack = attackOf(player, fleet)](
                                           GamePlayerInfo& other) { meet(realm, attack, other); }});
    sailHome(player, fleet, home, arrivalOf(fleet), realm);
}

// --- Alarms.

// Time, count, and for each fleet that comes: two ids that nobody reads, from where, when, and whose. An id
// of a player would be all that a client needs to act as him.
Answer alarms(Request& request) {
    constexpr std::size_t kMost = 99;
    std::vector<Sighting> threats = threatsTo(request.player, request.realm);
    // The count has two digits, so further fleets are left out.
    threats.resize(std::min(threats.size(), kMost));
    std::string body = formatText("%010d%02d", request.realm.now, threats.size());
    for (const auto& [island, fleet] : threats)
        body += std::string(20, '0') + island->place + formatText("%010d", arrivalOf(fleet)) +
                nameSlot(island->name, 30);
    return {body};
}

constexpr RequestRow kRequests[] = {{"26", alarms}};

}  // namespace

std::span<const RequestRow> alarmRequests() { return kRequests; }

std::string garrisonOf(int level) { return enemyAt(checkPointOf(level)); }

std::array<int, 5> openToPlunder(const GamePlayerInfo& player) {
    // Each resource has the protected amount to itself: of 5,000 with 3,000 protected 2,000 are
    // open, of 1,000 none.
    Cargo open;
    for (std::size_t i = 0; i < open.size(); ++i)
        open[i] = std::max(player.playerResourcesInfo.amounts[i] - player.m_iProtectedResources, 0);
    return open;
}

std::vector<Sighting> threatsTo(const GamePlayerInfo& player, Realm& realm) {
    std::vector<std::string> mines;
    for (const GamePlayerFleet& fleet : player.m_C_PlayerShipInfoPK.fleets())
        if (fleet.m_iPKType == Collects) mines.push_back(targetOf(fleet));
    const Island& home = *realm.islands.byId(player.m_strPlayerID);
    std::vector<Sighting> threats;
    for (auto& [id, island] : realm.islands) {
        if (id == player.m_strPlayerID || island.arrival.empty()) continue;
        const GamePlayerShipInfoPK list = listOfFleets(island);
        for (const GamePlayerFleet& fleet : list.fleets()) {
            // A fleet on its way to a wild place threatens only who collects there; one sent to a
            // player must also pass isSentTo, which drops fleets aimed at an earlier resident.
            const bool isToMine = fleet.m_iPKType == ToWildLand &&
                                  std::find(mines.begin(), mines.end(), targetOf(fleet)) != mines.end();
            if (isToMine || (fleet.m_iPKType == ToPlayer && isSentTo(fleet, home)))
                threats.push_back({&island, fleet});
        }
    }
    return threats;
}

std::optional<Sighting> holderOf(Realm& realm, std::string_view place) {
    for (auto& [id, island] : realm.islands) {
        const GamePlayerShipInfoPK list = listOfFleets(island);
        for (const GamePlayerFleet& fleet : list.fleets())
            if (fleet.m_iPKType == Collects && targetOf(fleet) == place) return Sighting{&island, fleet};
    }
    return {};
}

void arriveAtWildLand(GamePlayerInfo& player, GamePlayerFleet& fleet, Realm& realm) {
    // A second fleet of his would fight his own, so it goes home with a letter.
    if (staysAt(player, targetOf(fleet))) {
        tellWhy(realm, player.m_strPlayerID, fleet, kOurs);
        return sailHome(player, fleet, HomeFromWildLand, arrivalOf(fleet), realm);
    }
    const auto holder = holderOf(realm, targetOf(fleet));
    // His own id can come up although staysAt found nothing, when his island's record still shows
    // a fleet that has gone since. The place then counts as free.
    if (!holder || holder->island->id == player.m_strPlayerID) return conquer(player, fleet, realm);
    attackOn(*holder->island, player, fleet, HomeFromWildLand, realm, fightAtMine);
}

void arriveAtPlayer(GamePlayerInfo& player, GamePlayerFleet& fleet, Realm& realm) {
    const Island* target = realm.islands.find(&Island::place, targetOf(fleet));
    if (target && isSentTo(fleet, *target))
        return attackOn(*target, player, fleet, HomeFromPlayer, realm, fightAtHome);
    // Before sailHome, as the letter takes the goal from the fleet.
    tellWhy(realm, player.m_strPlayerID, fleet, kIsGone);
    sailHome(player, fleet, HomeFromPlayer, arrivalOf(fleet), realm);
}

const char* refusalOf(const GamePlayerInfo& player, const GamePlayerFleet& fleet, Realm& realm) {
    // Null allows the trip. His own mine passes too, and arriveAtWildLand sends the fleet back if
    // it is still held then; his own home counts as moved away.
    const bool isWild = WildLand(fleet.iEndPOS_X, fleet.iEndPOS_Y).value != 0;
    const Island* owner = ownerOf(realm, targetOf(fleet));
    const bool isOthers = owner && owner->id != player.m_strPlayerID;
    if (!isOthers) return isWild ? nullptr : refusal::kMovedAway;
    const PlayerRecord other = recordOf(*owner);
    if (areAllies(player, other)) return refusal::kAlly;
    // The shield covers a home, not a mine.
    return !isWild && isProtected(other, realm.now) ? refusal::kAtPeace : nullptr;
}

void raiseAlarm(const GamePlayerInfo& player, const GamePlayerFleet& fleet, Realm& realm) {
    const Island* target = ownerOf(realm, targetOf(fleet));
    // No alarm for free places or his own.
    if (!target || target->id == player.m_strPlayerID) return;
    const std::string_view text =
        said({"%s的舰队正向您驶来！", "%s的艦隊正向您駛來！", "%s is sailing towards you!"});
    realm.pushes.push_back({target->id, "95", std::string(10, '0') + formatText(text, player.m_strNickName)});
}
