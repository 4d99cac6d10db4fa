#pragma once

#include <array>
#include <string>
#include <string_view>

#include "engine/base/Shared.h"
#include "game/Gameplayerinfo/GamePlayerFleet.h"

// The player's state in the arena. Every arena reply replaces all of it.
class GamePlayerArena {
public:
    struct ArenaEntry {
        std::string name;
        int rank = 0;
        int level = 0;
        bool operator==(const ArenaEntry&) const = default;
    };

    static constexpr int kRest = 600;  // seconds between two challenges
    static constexpr int kLastRewardedRank = 100;
    static constexpr int fightsADay(int vipLevel) { return 5 + vipLevel; }

    static GamePlayerArena* sharedGamePlayerArena() { return shared<GamePlayerArena>(); }
    bool init() { return true; }

    int getGamePlayerArenaFromString(std::string_view text);
    void cleanSharedGamePlayerArena();
    int coolingSeconds() const;  // until the next challenge, now

    std::array<ArenaEntry, 6> entries;  // the player, then the opponents on offer
    int opponentCount = 0;              // as announced; at most 5 are held
    int fightCount = 0;                 // challenges made today
    int fightCountMax = 0;
    int CoolingTime = 0;  // seconds until the next challenge, when the reply came
    int yesterdayRank = 0;
    bool hasReward = false;      // yesterday's rank earns one
    bool rewardWaiting = false;  // it has not been collected
    GamePlayerFleet defendFleet;

    bool operator==(const GamePlayerArena&) const = default;

private:
    long long _told = 0;  // the device's clock when the reply came
};
