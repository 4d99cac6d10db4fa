// The arena: stored formations fight for places. Nobody loses ships there.

#include "localserver/Arena.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "game/core/GameQenHelper.h"
#include "game/core/RecordCutter.h"
#include "game/rules/Arena.h"
#include "game/rules/Rewards.h"
#include "game/tables/ItemIds.h"
#include "localserver/Neighbours.h"
#include "localserver/Progress.h"
#include "localserver/Reports.h"
#include "localserver/Request.h"
#include "localserver/Tasks.h"
#include "localserver/Voyage.h"

namespace {

constexpr std::string_view kNotSetUp = "EEEE";
constexpr const char *kNoFormation = "CH", *kRanksChanged = "G1", *kAllFought = "G2", *kNoShip = "G4",
                     *kRewardTaken = "G5", *kNoReward = "G6", *kElsewhere = "G7";

// Somebody in the arena. A day begins for whoever looks or fights, and for both sides before places change:
// his place is still the one with which the last day ended.
struct Contender {
    Contender(Island& island, long long now) : island(island) {
        RecordCutter cut(island.arena);
        for (int* number : {&day, &fights, &lastRank, &isTaken, &isTold, &isChallenged})
            *number = cut.number("|");
        restsUntil = readLong(cut.until("|"));
        formation = cut.rest();
        if (day == dayOf(now)) return;
        day = dayOf(now);
        lastRank = rank();
        fights = isTaken = isTold = isChallenged = 0;
    }
    void keep() const {
        island.arena = formatText("%d|%d|%d|%d|%d|%d|%d|%s", day, fights, lastRank, isTaken, isTold,
                                  isChallenged, restsUntil, formation);
    }
    int rank() const { return readNumber(island.arenaRank); }
    bool isMonday() const { return day % 7 == 4; }  // the first day of all was a Thursday
    bool hasReward() const { return arena::bandOf(arena::kDailyBands, lastRank).first > 0; }

    Island& island;
    int day = 0;
    int fights = 0;        // that he has begun today
    int lastRank = 0;      // at the end of the day before; 0 none
    int isTaken = 0;       // its reward
    int isTold = 0;        // that it waits
    int isChallenged = 0;  // by a neighbour
    long long restsUntil = 0;
    std::string formation;  // empty for neighbours, who fight with what defends their island
};

// --- What replies tell.

// Three above, the nearest and two further up, and two below. Where one side has too few, the other has more.
std::vector<int> ranksOnOffer(int own, int last) {
    constexpr int kOffers = 5, kBelow = 2, kStepDown = 3;
    const int stepUp = std::max(1, own / 15);
    std::vector<int> above, below;
    for (int rank = own - 1; rank >= 1 && above.size() < kOffers; rank -= stepUp) above.push_back(rank);
    for (int rank = own + kStepDown; rank <= last && below.size() < kOffers; rank += kStepDown)
        below.push_back(rank);
    below.resize(std::min(below.size(), std::max<std::size_t>(kBelow, kOffers - above.size())));
    above.resize(std::min(above.size(), kOffers - below.size()));
    above.insert(above.end(), below.begin(), below.end());
    std::sort(above.begin(), above.end());
    return above;
}

std::string stateOf(const Contender& own, long long now) {
    const long long lastFight = own.restsUntil > now ? own.restsUntil - GamePlayerArena::kRest : 0;
    return formatText("%d|%d|%d|%d|%d|%s|%d", now, own.rank(), own.fights, own.lastRank, own.isTaken,
                      own.formation, lastFight);
}

std::string opponentsOf(const Contender& own, Realm& realm) {
    const std::vector<Island*> order = arenaOrder(realm.islands);
    std::vector<std::string> opponents;
    for (int rank : ranksOnOffer(own.rank(), static_cast<int>(order.size()))) {
        const Island& island = *order[rank - 1];
        opponents.push_back(
            formatText("%d*%s*%d", rank, island.name, recordOf(island).playerCommanderInfo.level));
    }
    return '&' + std::to_string(opponents.size()) + joinText(opponents, "|");
}

std::string stateAndOpponents(const Contender& own, Realm& realm) {
    return stateOf(own, realm.now) + opponentsOf(own, realm);
}

// --- Fights.

// As the battle engine reads him; nothing when his record cannot be read.
std::string fighterOf(Request& request, const Contender& contender) {
    std::string fighter;
    auto read = [&](const GamePlayerInfo& player) {
        GamePlayerFleet fleet = player.playerShipInfo.m_C_DefendFleet;
        for (int slot = 1; slot <= fleet.kSlots; ++slot)
            fleet.setFleetAliveShipQuantity(slot, fleet.getDefendShipQuantity(slot));
        if (!contender.formation.empty()) fleet.getArenaFormationFromString(contender.formation);
        fighter = ::fighterOf(player, fleet);
    };
    if (&contender.island == &request.island)
        read(request.player);
    else
        request.realm.visit(contender.island, read);
    return fighter;
}

Encounter::Party partyOf(const Contender& contender) {
    const GamePlayerUnionInfo membership = recordOf(contender.island).m_C_PlayerUnionInfo;
    return {contender.island.name, membership.isInUnion() ? nameFromSlot(membership.get_UnionNickName()) : "",
            std::to_string(contender.rank())};
}

// One time in eight something else.
int prizeOfVictory() { return GameQenHelper::getRandom(0, 8) < 1 ? itemId::kArmourBoost : itemId::kMedal; }

// The winner takes the better of both places. Reports name those before the fight; with them both sides are
// saved.
std::optional<Encounter> fight(Request& request, Contender& attacker, Contender& defender) {
    const std::string attacking = fighterOf(request, attacker), defending = fighterOf(request, defender);
    if (attacking.empty() || defending.empty()) return std::nullopt;
    Realm& realm = request.realm;
    Encounter encounter{.attacker = partyOf(attacker), .defender = partyOf(defender), .time = realm.now};
    encounter.battle = ::fight(attacking, defending);
    if (encounter.battle.winner == 1 && attacker.rank() > defender.rank())
        std::swap(attacker.island.arenaRank, defender.island.arenaRank);
    attacker.keep();
    defender.keep();
    postReport(realm, defender.island, ReportKind::Challenged, encounter);
    if (encounter.battle.winner == 1) encounter.arenaPrize = prizeOfVictory();
    postReport(realm, attacker.island, ReportKind::Challenge, encounter);
    return encounter;
}

// Once a day the neighbour next below tries to get past him.
void awaitNeighbour(Request& request, Contender& own) {
    if (std::exchange(own.isChallenged, 1)) return;
    const std::vector<Island*> order = arenaOrder(request.realm.islands);
    const auto neighbour = std::find_if(order.begin() + own.rank(), order.end(),
                                        [](const Island* island) { return isNeighbour(*island); });
    if (neighbour == order.end()) return;
    Contender challenger(**neighbour, request.realm.now);
    fight(request, challenger, own);
}

// --- Requests.

Answer enter(Request& request) {
    Realm& realm = request.realm;
    if (request.island.arena.empty()) return {std::string(kNotSetUp)};
    Contender own(request.island, realm.now);
    awaitNeighbour(request, own);
    const bool isNews = own.hasReward() && !own.isTaken && !std::exchange(own.isTold, 1);
    own.keep();
    return {stateAndOpponents(own, realm) + (isNews ? "&1&" : "&0&") + arenaLeader(realm.islands)};
}

// Who comes for the first time gets the last place.
Answer setFormation(Request& request) {
    Realm& realm = request.realm;
    GamePlayerFleet fleet;
    if (fleet.getArenaFormationFromString(request.text(2)) != 0 || fleet.isShipAliveQuantity() == 0)
        return {"", kNoShip};
    if (!canLead(request.player, fleet)) return {"", refusal::kLeadership};
    if (!ownsShips(request.player, fleet)) return {"", refusal::kShips};
    Contender own(request.island, realm.now);
    own.formation = fleet.getArenaFormation();
    if (own.rank() == 0) {
        request.island.arenaRank = std::to_string(arenaOrder(realm.islands).size() + 1);
        own.isChallenged = 1;  // not on his first day
    }
    own.keep();
    return {stateAndOpponents(own, realm)};
}

// The opponent that the player was shown, if he still has this place and is still on offer.
Island* opponentOf(Request& request, const Contender& own) {
    const int rank = request.number(2);
    const std::vector<Island*> order = arenaOrder(request.realm.islands);
    const std::vector<int> offered = ranksOnOffer(own.rank(), static_cast<int>(order.size()));
    if (std::find(offered.begin(), offered.end(), rank) == offered.end()) return nullptr;
    return order[rank - 1]->name == request.text(4) ? order[rank - 1] : nullptr;
}

Answer challenge(Request& request) {
    constexpr int kClocksDiffer = 2;
    Realm& realm = request.realm;
    if (request.island.arena.empty()) return {"", kNoFormation};
    Contender own(request.island, realm.now);
    own.keep();
    auto refuse = [&](const char* code) { return Answer{stateAndOpponents(own, realm), code}; };
    if (own.fights >= GamePlayerArena::fightsADay(request.player.getPlayerVipLevel()))
        return refuse(kAllFought);
    if (own.restsUntil > realm.now + kClocksDiffer) return {"", refusal::kNotNow};
    Island* other = opponentOf(request, own);
    if (!other) return refuse(kRanksChanged);

    Contender opponent(*other, realm.now);
    const std::optional<Encounter> encounter = fight(request, own, opponent);
    if (!encounter) return refuse(kElsewhere);
    if (encounter->battle.winner == 1) realm.pushes.push_back({other->id, "95", ""});  // he may be looking on
    ++own.fights;
    own.restsUntil = realm.now + realm.duration(GamePlayerArena::kRest);
    own.keep();
    countFight(request.player, Deed::ArenaFight, realm);
    const int prize = encounter->arenaPrize;
    if (prize != 0) addItem(request.player, prize, 1);
    return {stateOf(own, realm.now) + formatText("|%d|%d|%s", prize != 0, prize, other->name) +
            opponentsOf(own, realm) + '&' + encounter->battle.text + '&' + arenaLeader(realm.islands)};
}

// What the place at the end of the day before has earned; on Mondays the week's crystals with it.
Answer takeReward(Request& request) {
    if (request.island.arena.empty()) return {"", kNoReward};
    Contender own(request.island, request.realm.now);
    if (!own.hasReward()) return {"", kNoReward};
    if (std::exchange(own.isTaken, 1)) return {"", kRewardTaken};
    own.keep();
    const arena::Band day = arena::bandOf(arena::kDailyBands, own.lastRank),
                      week = arena::bandOf(arena::kWeeklyBands, own.lastRank);
    const int crystals = day.crystals + (own.isMonday() ? week.crystals : 0);
    give(request.player, {{RewardKind::Item, day.item, 1}, {RewardKind::Crystals, 0, crystals}});
    return {formatText("%d|%d|%d", own.lastRank, day.item, crystals)};
}

Answer endRest(Request& request) {
    const long long now = request.realm.now;
    Contender own(request.island, now);
    const int left = static_cast<int>(std::max(own.restsUntil - now, 0LL));
    if (left > 0 && !request.pay(arena::endRestPrice(left))) return request.tooPoor();
    own.restsUntil = 0;
    if (!request.island.arena.empty()) own.keep();
    return {std::to_string(request.player.playerResourcesInfo.getdiamondNumber())};
}

constexpr RequestRow kRequests[] = {
    {"G1", enter}, {"G2", setFormation}, {"G3", challenge}, {"G4", takeReward}, {"G5", endRest}};

}  // namespace

std::span<const RequestRow> arenaRequests() { return kRequests; }

std::vector<Island*> arenaOrder(Islands& islands) {
    std::vector<std::pair<int, Island*>> ranked;
    for (auto& [id, island] : islands)
        if (const int rank = readNumber(island.arenaRank); rank > 0) ranked.emplace_back(rank, &island);
    std::sort(ranked.begin(), ranked.end());
    std::vector<Island*> order;
    for (const auto& [rank, island] : ranked) order.push_back(island);
    return order;
}

void closeArenaGaps(Islands& islands) {
    int rank = 0;
    for (Island* island : arenaOrder(islands)) {
        if (readNumber(island->arenaRank) == ++rank) continue;
        island->arenaRank = std::to_string(rank);
        islands.save(*island);
    }
}

std::string arenaLeader(Islands& islands) {
    const Island* leader = islands.find(&Island::arenaRank, "1");
    return leader ? leader->name : "";
}
