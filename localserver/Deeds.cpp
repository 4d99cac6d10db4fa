/*
 * Moves the neighbours, the islands without a player behind them, by the clock of the realm.
 * letNeighboursAct() gives one of them a turn every thirty seconds, in which he repairs, serves
 * his alliance and perhaps sails to a mine. expectRaid() and raid() share the text in the player's
 * raid field, which is empty at first, then a time, and "0" once a raid has been dealt with.
 * Ordinary fleets leave through answerPlayer(), like those of a player, while answerLetter() and
 * threaten() only queue work in the realm for later.
 */
#include "localserver/Deeds.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "localserver/Alliance.h"
#include "localserver/Donations.h"
#include "localserver/Elite.h"
#include "localserver/Mail.h"
#include "localserver/Neighbours.h"
#include "localserver/Notices.h"
#include "localserver/Raids.h"
#include "localserver/Remarks.h"
#include "localserver/Request.h"
#include "localserver/Tongue.h"
#include "localserver/Voyage.h"

namespace {

constexpr int kHour = 3600, kDay = 24 * kHour;
// However fast the work goes, nobody is attacked at once.
constexpr int kLeastPeace = 600;

// A neighbour sends what stands in his formation, or a part of it. As many ships again stay at home.
void send(Realm& realm, const Island& neighbour, std::string_view place, std::string_view name, double part) {
    // This is a copy, so the formation at home keeps its numbers. Each slot is rounded up: with a
    // part of 0.5, 3 ships become 2 and a single ship still sails, while an empty slot stays
    // empty.
    GamePlayerFleet fleet = recordOf(neighbour).playerShipInfo.m_C_DefendFleet;
    for (int slot = 1; slot <= fleet.kSlots; ++slot)
        fleet.setFleetAliveShipQuantity(
            slot, static_cast<int>(std::ceil(part * fleet.getDefendShipQuantity(slot))));
    // A place is six digits, as mineNear() writes it: "123456" means x 123 and y 456.
    fleet.set_iEndPOS_X(readNumber(place.substr(0, 3)));
    fleet.set_iEndPOS_Y(readNumber(place.substr(3)));
    fleet.set_strDesc(name);
    fleet.set_AutoReturnFlag(1);
    // answerPlayer() enters and leaves the neighbour's island itself, so the callers have left it
    // before they come here. The answer is dropped: a refused fleet is not tried again here.
    answerPlayer(realm, "81", {neighbour.id, fleet.getQenStringFleetInfo()});
}

bool hasDamage(const GamePlayerShipInfoPK& fleets) {
    for (int index = 1; index <= kShipIndexes; ++index)
        if (fleets.getPKShipQuantity(index) > 0) return true;
    return false;
}

// Moves the ships listed as damaged back among the others. Each count is set to 0 right after it
// was added, or the next repair would add the same ships once more. An island that cannot be
// entered is passed over, and every successful enter() is matched by a leave().
void repair(Realm& realm, Island& neighbour) {
    GamePlayerInfo* player = realm.enter(neighbour);
    if (!player) return;
    for (int index = 1; index <= kShipIndexes; ++index) {
        player->playerShipInfo.addShipQuantity(index, player->m_C_PlayerShipInfoPK.getPKShipQuantity(index));
        player->m_C_PlayerShipInfoPK.setPKShipQuantity(index, 0);
    }
    realm.leave(neighbour);
}

// The highest stage of which he can sink a tenth.
void challenge(Realm& realm, Alliance& alliance, const GamePlayerInfo& neighbour) {
    // fightStage() changes nothing, so he may try stage after stage from the hardest down; only
    // the fight he settles for is stored by keepFight().
    const std::string fighter = fighterOf(neighbour, neighbour.playerShipInfo.m_C_DefendFleet);
    for (int stage = alliance::kStages; stage >= 1; --stage) {
        const EliteFight fight = fightStage(realm, alliance, stage, fighter);
        // Of 50 enemies he must sink at least 5. The second test is needed for a stage without
        // ships: 0 * 10 < 0 is false, and the stage would otherwise count as a success.
        if (fight.sunk * 10 < fight.enemies || fight.sunk == 0) continue;
        return keepFight(realm, alliance, stage, fight, neighbour.m_strNickName);
    }
}

// An alliance of players that has room and has not seen him yet.
std::string allianceFor(Realm& realm, const GamePlayerUnionInfo& neighbour) {
    // The first member decides: if he is a neighbour, the alliance is not taken for one of
    // players. front() needs a list with at least one member.
    for (const auto& [id, members] : membersOfAll(realm))
        if (!isNeighbour(*members.front().island) && hasRoom(*realm.alliances.byId(id), members) &&
            !neighbour.hasAppliedTo(id))
            return id;
    return "";
}

// Once a day he gives to his alliance and fights for it, or looks for one. His fights of the day tell whether he
// has.
void serveAlliance(Realm& realm, Island& neighbour) {
    constexpr int kPoints = 6, kTechnologies = 10;
    GamePlayerInfo* player = realm.enter(neighbour);
    if (!player) return;
    GamePlayerUnionInfo& membership = player->m_C_PlayerUnionInfo;
    // The count of fights doubles as the mark that the day's service is done, so both branches
    // below raise it. If no alliance was found it stays at 0, and he looks again on his next turn.
    const bool hasServed = membership.get_m_iChallengingTimes() > 0;
    if (Alliance* alliance = hasServed ? nullptr : realm.alliances.of(*player)) {
        // The wish moves on by one each day and differs between levels. It runs from 0 to 10: on
        // day 20000 a neighbour of level 7 gets 20007 % 11 = 9. If that technology takes no gifts,
        // the points go to 0, the alliance's own level.
        const int wish =
            static_cast<int>((realm.now / kDay + player->playerCommanderInfo.level) % (kTechnologies + 1));
        addPoints(realm, *alliance, alliance::takesGifts(levelsOf(*alliance), wish) ? wish : 0, kPoints,
                  neighbour.name);
        neighbour.donated = std::to_string(readNumber(neighbour.donated) + kPoints);
        challenge(realm, *alliance, *player);
        membership.add_m_iChallengingTimes();
    } else if (!hasServed && !membership.isInUnion()) {
        if (const std::string id = allianceFor(realm, membership); !id.empty()) {
            membership.Apply_Join_The_Union(id);
            membership.add_m_iChallengingTimes();
        }
    }
    realm.leave(neighbour);
}

// The one whose level is nearest, of those who have a fleet to spare and are no allies.
const Island* enemyFor(Realm& realm, const PlayerRecord& player) {
    // Stays null when nobody qualifies, which the callers have to check. The comparison is strict,
    // so the first of equals wins: for a player of level 10 and neighbours of 8, 13 and 12, met in
    // this order, it is the one of level 8.
    const Island* enemy = nullptr;
    int nearest = 0;
    for (const auto& [id, island] : realm.islands) {
        if (!isNeighbour(island) || listOfFleets(island).m_iFleetCount > 1) continue;
        const PlayerRecord record = recordOf(island);
        if (areAllies(record, player)) continue;
        const int distance = std::abs(record.playerCommanderInfo.level - player.playerCommanderInfo.level);
        if (!enemy || distance < nearest) enemy = &island, nearest = distance;
    }
    return enemy;
}

long long peaceUntil(const Realm& realm, int seconds) {
    // A fast realm shortens the wait, but never below kLeastPeace: 200 seconds would become 600.
    return realm.now + std::max(realm.duration(seconds), kLeastPeace);
}

}  // namespace

std::string mineNear(Realm& realm, const PlayerRecord& player) {
    constexpr int kReach = 3;
    // The square around the player grows from 3 by 3 to 7 by 7 fields and the first match ends the
    // search, so a mine one field away beats one at two. Diagonal steps count like straight ones.
    // Inner fields are looked at again, which changes nothing, as they have failed already.
    for (int reach = 1; reach <= kReach; ++reach)
        for (int x = player.m_iWorldPosX - reach; x <= player.m_iWorldPosX + reach; ++x)
            for (int y = player.m_iWorldPosY - reach; y <= player.m_iWorldPosY + reach; ++y) {
                const WildLand island(x, y);
                const std::string place = formatText("%03d%03d", x, y);
                if (island.value != 0 && island.level() <= player.playerCommanderInfo.level &&
                    !holderOf(realm, place))
                    return place;
            }
    return "";
}

void letNeighboursAct(Realm& realm) {
    constexpr int kTurn = 30, kMiners = 3;  // every third one
    // A turn falls only on a second that divides by 30; if that second is missed, the turn is
    // lost.
    if (realm.now % kTurn != 0) return;
    std::vector<Island*> neighbours;
    for (auto& [id, island] : realm.islands)
        if (isNeighbour(island)) neighbours.push_back(&island);
    if (neighbours.empty()) return;
    // The number of the turn picks the neighbour, so no state has to be kept. With 4 neighbours,
    // second 3000 is turn 100 and picks index 0, second 3030 picks index 1, and each comes round
    // every 120 seconds.
    Island& neighbour = *neighbours[realm.now / kTurn % neighbours.size()];
    if (hasDamage(listOfFleets(neighbour))) repair(realm, neighbour);
    serveAlliance(realm, neighbour);
    // Read only now, so that the repair and the service for the alliance are already in it.
    const PlayerRecord record = recordOf(neighbour);
    if (record.playerCommanderInfo.level % kMiners != 0 || listOfFleets(neighbour).m_iFleetCount > 0) return;
    if (const std::string mine = mineNear(realm, record); !mine.empty()) send(realm, neighbour, mine, "", 1);
}

// Sets a time only if the field is empty or "0"; a time already set stays, so repeated calls do
// not put the raid off. After a raid the wait is half a day plus the seconds gone of the current
// day, thus 43200 to 129599 seconds before the realm's speed is applied.
void expectRaid(Realm& realm, Island& player) {
    constexpr int kFirstDays = 3;
    if (player.raid.empty())
        player.raid = std::to_string(peaceUntil(realm, kFirstDays * kDay));
    else if (player.raid == "0")
        player.raid = std::to_string(peaceUntil(realm, kDay / 2 + static_cast<int>(realm.now % kDay)));
}

void raid(Realm& realm, Island& player) {
    constexpr double kPart = 0.5;  // of his formation: who has a defence can win
    const PlayerRecord record = recordOf(player);
    const bool isSafe = isProtected(record, realm.now) || isOn(realm, kTruce);
    // Under protection or a truce the raid is only put off by an hour. Otherwise "0" is stored
    // before the fleet sails, and it stays until expectRaid() sets a new time, so one absence
    // brings no second raid. This holds even if no enemy is found.
    player.raid = isSafe ? std::to_string(realm.now + kHour) : "0";
    realm.islands.save(player);
    if (isSafe) return;
    if (const Island* enemy = enemyFor(realm, record)) send(realm, *enemy, player.place, player.name, kPart);
}

void answerLetter(Realm& realm, const Island& neighbour, const Island& writer) {
    constexpr int kSeconds = 90;
    // The task runs long after this call has returned, so it keeps the two ids instead of
    // references and looks the islands up again. Both must still exist by then, as the results are
    // used unchecked.
    realm.later.emplace(realm.now + realm.duration(kSeconds),
                        [from = neighbour.id, to = writer.id](Realm& later) {
                            const Island& sender = *later.islands.byId(from);
                            post(later, *later.islands.byId(to), Letter::Received, sender.name,
                                 said({"回信", "回信", "Ahoy!"}), replyOf(sender, later.now));
                        });
}

void threaten(Realm& realm, const GamePlayerInfo& player) {
    constexpr int kSeconds = 1800;
    const Island* enemy = enemyFor(realm, player);
    if (!enemy) return;
    const int x = player.m_iWorldPosX, y = player.m_iWorldPosY;
    // The order is applied to the enemy's own record later, so the player's position and name are
    // copied. The realm may be held by reference because it owns the list of orders.
    realm.orders.push_back({enemy->id, [&realm, x, y, name = player.m_strNickName](GamePlayerInfo& other) {
                                GamePlayerFleet fleet = other.playerShipInfo.m_C_DefendFleet;
                                takeShips(other, fleet);
                                fleet.iStartPOS_X = other.m_iWorldPosX;
                                fleet.iStartPOS_Y = other.m_iWorldPosY;
                                fleet.iEndPOS_X = x;
                                fleet.iEndPOS_Y = y;
                                fleet.set_strDesc(name);
                                fleet.set_FleetID(std::string_view("999999999"));
                                fleet.m_iPKType = ToPlayer;
                                // Unlike send(), this fills in the fleet by hand, so start and
                                // sailing time have to be set here. The clock is read when the
                                // order runs, not when it was queued.
                                fleet.lStartTime = realm.now;
                                fleet.m_iSailingTime = realm.duration(kSeconds);
                                other.m_C_PlayerShipInfoPK.addOneFleet(fleet);
                            }});
}
