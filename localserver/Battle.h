#pragma once

#include <array>
#include <string>

class GamePlayerFleet;
class GamePlayerInfo;

// A fight that the server decides with the engine that also shows it.
struct Battle {
    std::string text;                // what the client computes it from
    int winner = 0;                  // 1 the attacker, 2 the defender, 0 nobody
    std::array<int, 6> survivors{};  // of the attacker's slots
    int stars() const { return winner == 1 ? 3 - (lost > 0) - (2 * lost > ships) : 0; }

    int ships = 0;  // that attacked
    int lost = 0;   // of them
};

// A side as the battle engine reads it.
std::string fighterOf(const GamePlayerInfo& player, const GamePlayerFleet& fleet);
std::string enemyAt(int checkPoint);

Battle fight(const GamePlayerFleet& fleet, const std::string& attacker, const std::string& defender);
