/*
 * Reads the arena reply into a fresh object and copies it over the current state only once all of
 * it has parsed, so a reply that fails leaves the old state as it was. The player's own entry is
 * completed from the shared player info, which must therefore be up to date beforehand.
 */
#include "game/Gameplayerinfo/GamePlayerArena.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/HelperX.h"
#include "game/core/RecordCutter.h"

namespace {

// The bounds keep the difference of two such times far from overflow.
long long epochSeconds(const std::string& text) { return std::clamp(readLong(text), 0LL, 9'999'999'999LL); }

}  // namespace

// The player's state and the opponents, joined by "&"; "EEEE" before the first defence fleet is set up.
int GamePlayerArena::getGamePlayerArenaFromString(std::string_view text) {
    GamePlayerArena next;
    if (text == "EEEE") {
        *this = next;
        return 0;
    }
    std::vector<std::string> parts = HelperX::splitString(text, "&");
    if (parts.size() < 2) return -1;
    std::vector<std::string> own = HelperX::splitString(parts[0], "|");
    if (own.size() < 7 || next.defendFleet.getArenaFormationFromString(own[5]) != 0) return -1;

    GamePlayerInfo* player = GamePlayerInfo::sharedGamePlayerInfo();
    next.entries[0] = {player->m_strNickName, readNumber(own[1]), player->playerCommanderInfo.level};
    next.fightCount = readNumber(own[2]);
    next.fightCountMax = fightsADay(player->getPlayerVipLevel());
    next.yesterdayRank = readNumber(own[3]);
    next.hasReward = next.yesterdayRank >= 1 && next.yesterdayRank <= kLastRewardedRank;
    next.rewardWaiting = readNumber(own[4]) == 0;
    // With 1000 in own[6] and 1200 in own[0], 1000 - 1200 + 600 leaves 400 seconds.
    long long cooling = epochSeconds(own[6]) - epochSeconds(own[0]) + kRest;
    next._told = clock::now();
    next.CoolingTime = static_cast<int>(std::clamp(cooling, 0LL, 2'000'000'000LL));

    // The count is the single character before the first opponent.
    next.opponentCount = std::max(0, readNumber(parts[1].substr(0, 1)));
    std::vector<std::string> opponents = HelperX::splitString(
        std::string_view(parts[1]).substr(std::min<std::size_t>(1, parts[1].size())), "|");
    if (static_cast<int>(opponents.size()) < next.opponentCount) return -1;
    // An announced 7 needs seven opponents in the text, yet only the first five are read, as entry
    // 0 is the player.
    int shown = std::min<int>(next.opponentCount, next.entries.size() - 1);
    for (int opponent = 0; opponent < shown; ++opponent) {
        std::vector<std::string> fields = HelperX::splitString(opponents[opponent], "*");
        if (fields.size() < 3) return -1;
        next.entries[opponent + 1] = {fields[1], readNumber(fields[0]), readNumber(fields[2])};
    }
    *this = next;
    return 0;
}

void GamePlayerArena::cleanSharedGamePlayerArena() { *this = {}; }

int GamePlayerArena::coolingSeconds() const {
    // The upper bound holds the rest at its told length if the device's clock is set back.
    return static_cast<int>(std::clamp(CoolingTime - (clock::now() - _told), 0LL, 0LL + CoolingTime));
}
