// The arena: ids "G1" to "G6".
#include "game/GameplayerOne/GameFightOne.h"
#include "game/Gameplayerinfo/GamePlayerArena.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/RecordCutter.h"
#include "game/net/GameSysLoginInfo.h"
#include "game/protocol/Reply.h"

// --- Requests

namespace {

// As the player's record has it.
std::string battlePower() {
    // A value of 51200 goes out as "0051200".
    return zeroPadded(GamePlayerInfo::sharedGamePlayerInfo()->playerCommanderInfo.maximumBattle, 7);
}

}  // namespace

int GameSysLoginInfo::ArenaG1() { return sendRequest("G1", {playerId(), battlePower()}); }

int GameSysLoginInfo::ArenaG2(const GamePlayerFleet* fleet) {
    return sendRequest("G2", {playerId(), battlePower(), fleet->getArenaFormation()});
}

int GameSysLoginInfo::ArenaG3(int opponentRank, const std::string& opponentName) {
    // The first entry is the player's own. Its rank has to be noted before the fight, because
    // challenged() reads the new record before it compares the two.
    const int ownRank = GamePlayerArena::sharedGamePlayerArena()->entries[0].rank;
    return sendRequest("G3", {playerId(), battlePower(), std::to_string(opponentRank), "1", opponentName},
                       keeping(ownRank));
}

int GameSysLoginInfo::ArenaG4() { return sendRequest("G4", {playerId()}); }

int GameSysLoginInfo::ArenaG5() { return sendRequest("G5", {playerId()}); }

int GameSysLoginInfo::ArenaG6(int page) {
    // The page tells ranking() whether to start the list anew or to add to it.
    return sendRequest("G6", {playerId(), std::to_string(page)}, keeping(page));
}

// --- Replies
//
// The arena's own record is the beginning of a body; further parts follow behind "&".

namespace {

void readArena(Reply& reply) {
    if (GamePlayerArena::sharedGamePlayerArena()->getGamePlayerArenaFromString(reply.body) != 0)
        reply.unreadable();
}

void entered(Reply& reply) {
    std::vector<std::string> parts = splitText(reply.body, "&");
    // Fewer than four parts empty the text, whereas challenged() then keeps the old one.
    reply.player.m_strArenaInfo = parts.size() >= 4 ? parts[3] : "";
    if (parts.size() >= 3) reply.screens.set("retData", parts[2]);  // 1: a reward is told for the first time
    readArena(reply);
}

struct Challenge {
    std::string rewardKind;  // "1" an item, "2" a ship
    int rewardId = 0;
    std::string opponent;
};

Challenge readChallenge(const std::string& arenaRecord) {
    std::vector<std::string> fields = splitText(arenaRecord, "|");
    // The empty result has a rewardId of 0, at which takeReward() stops, so a short record brings
    // no reward.
    if (fields.size() < 10) return {};
    return {fields[7], readNumber(fields[8]), fields[9]};
}

void takeReward(GamePlayerInfo& player, const Challenge& challenge) {
    if (challenge.rewardId == 0) return;
    if (challenge.rewardKind == "1") player.playerPropInfo.addPropQuantity_By_PropID(challenge.rewardId, 1);
    if (challenge.rewardKind == "2") player.playerShipInfo.addShipQuantity_By_SID(challenge.rewardId, 1);
}

// The winner changes places with the opponent in the ranking, as far as its rows are held.
void swapRanks(GamePlayerInfo& player, int oldRank, int newRank) {
    GamePlayerInfo::Rows& rows = player.m_arrArenaRank;
    int held = static_cast<int>(rows.size());
    // Nothing changes unless the rank has improved and the row of the new rank is held with at
    // least four fields. Row n of the ranking stands at index n - 1.
    if (newRank < 1 || newRank >= oldRank || newRank > held || rows[newRank - 1].size() < 4) return;
    // Copied before the player's row overwrites it.
    std::vector<std::string> opponent = rows[newRank - 1];
    opponent[0] = std::to_string(oldRank);
    opponent.resize(4);
    rows[newRank - 1] = {std::to_string(newRank), player.m_strNickName,
                         player.playerCommanderInfo.getCommanderLevel(),
                         std::to_string(player.playerCommanderInfo.getMAXBattle())};
    // From rank 8 to 3 with ten rows held, index 2 gets the player and index 7 the former third,
    // now as "8". With only five rows held, index 2 alone changes.
    if (oldRank <= held) rows[oldRank - 1] = std::move(opponent);
}

void challenged(Reply& reply) {
    std::vector<std::string> parts = splitText(reply.body, "&");
    if (parts.size() >= 4 && !parts[3].empty()) reply.player.m_strArenaInfo = parts[3];
    if (parts.size() < 3) return reply.unreadable();
    readArena(reply);  // what the fight itself has brought counts in any case
    const std::string& battle = parts[2];
    if (battle.size() < GameFightOne::kBattleLength) return reply.unreadable();
    // The first part is the arena record, which also names the reward and the opponent.
    Challenge challenge = readChallenge(parts[0]);
    GameFightOne::sharedGameFightOne()->getArenaFight(battle, challenge.opponent, challenge.rewardKind,
                                                      challenge.rewardId);
    takeReward(reply.player, challenge);
    // One comes from the request, the other from the entries that readArena() has just read. With
    // 8 before and 3 now, placeWon becomes 3; an equal or worse rank leaves it alone.
    const int before = reply.asked.m_iTransArg1,
              rank = GamePlayerArena::sharedGamePlayerArena()->entries[0].rank;
    if (rank < before) GameFightOne::sharedGameFightOne()->placeWon = rank;
    swapRanks(reply.player, before, rank);
}

// The rank, an item and crystals.
void rewardTaken(Reply& reply) {
    // Cleared before the body is checked, so the reward no longer counts as waiting even when the
    // reply is unreadable.
    GamePlayerArena::sharedGamePlayerArena()->rewardWaiting = false;
    reply.screens.set("retData", reply.body);
    std::vector<std::string> fields = splitText(reply.body, "|");
    if (fields.size() < 3) return reply.unreadable();
    // "2|1005|50" adds 50 crystals and one item 1005; the rank in front is left to the screen.
    reply.player.playerResourcesInfo.addDiamond(readNumber(fields[2]));
    reply.player.playerPropInfo.addPropQuantity_By_PropID(readNumber(fields[1]), 1);
}

void cooled(Reply& reply) {
    // The waiting time ends only when the crystals in the reply could be read.
    if (readCrystals(reply, reply.body)) GamePlayerArena::sharedGamePlayerArena()->CoolingTime = 0;
}

void ranking(Reply& reply) {
    GamePlayerInfo::Rows& held = reply.player.m_arrArenaRank;
    const bool isFirstPage = reply.asked.m_iTransArg1 == 1;
    // Later pages are added behind the first. swapRanks() finds a rank by its index, which fits as
    // long as the pages arrive in order and without gaps.
    if (isFirstPage) held.clear();
    // "own*a*b*" gives four pieces, of which the loop takes a and b. Its row + 1 < size() also
    // holds for an empty list, where size() - 1 would wrap round to a huge number.
    std::vector<std::string> rows = splitText(reply.body, "*");
    // The first row is the player's own; behind the last "*" stands none.
    for (std::size_t row = 1; row + 1 < rows.size(); ++row) held.push_back(splitText(rows[row], "|"));
    // Only the first page can name the leader, as its first held row is the top of the ranking.
    if (isFirstPage && !held.empty() && held[0].size() > 1)
        reply.player.m_strArenaInfo = held[0][1];  // who leads
    reply.screens.set("retData", reply.body);
    reply.screens.set("retDataType", "4");
}

constexpr ReplyRow kRows[] = {
    {"G1", entered, Nothing},   {"G2", readArena, Unseen},
    {"G3", challenged, Unseen}, {"G4", rewardTaken, MoreCrystals, kShowsMore},
    {"G5", cooled, Crystals},   {"G6", ranking, Nothing},
};

}  // namespace

std::span<const ReplyRow> arenaReplies() { return kRows; }
