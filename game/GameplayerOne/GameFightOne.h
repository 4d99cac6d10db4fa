#pragma once

#include <cstddef>
#include <string>
#include <string_view>

#include "engine/base/Shared.h"

enum class FightType { None, CheckPoint = 1, Player = 2, UnionStage = 3, Arena = 5, Guide = 99 };

// The fight that the combat show plays next.
class GameFightOne {
public:
    static constexpr std::size_t kBattleLength = 223;  // of the text that describes one

    static GameFightOne* sharedGameFightOne() { return shared<GameFightOne>(); }
    int init() { return 1; }
    void cleanSharedPlayerServiceOne() { *this = {}; }

    // Each answers -1, and no fight is left, when the battle text is too short for one.
    int getPlayerFight(std::string_view battle, int side, std::string_view attacker, std::string_view enemy);
    int getCheckPointFight(std::string_view battle, int rewardCount, int checkPoint);
    // Reward kind "1" is an item and "2" a ship, by its id; id 0 is no reward.
    int getArenaFight(std::string_view battle, std::string_view enemy, std::string_view rewardKind,
                      int rewardId);
    int getUnionFight(std::string_view battle, int experience, int stage);

    FightType kind = FightType::None;
    int side = 0;  // of the player, 1 or 2
    std::string attacker;
    std::string enemy;
    std::string battle;  // what the battle engine reads
    int experience = 0;
    std::string rewardIcon;
    std::string rewardName;
    int rewardCount = 0;
    int stage = 0;     // of the alliance's elite challenge
    int placeWon = 0;  // in the arena; 0: the player keeps his own
    int sunk = 0;      // of the enemy's ships, once the fight has been computed

private:
    bool begin(FightType kind, std::string_view battle, int side, std::string_view attacker,
               std::string_view enemy);
    void showItem(int id, int count);
};
