#pragma once

#include <array>
#include <string>

class GamePlayerFleet;
class GamePlayerInfo;

// A fight that the server decides with the engine that also shows it.
struct Battle {
    // A slot of a side. Ships have their index in the players' fleets, 1 to 28, those of wild islands too.
    struct Stack {
        int lost() const { return ships - left; }

        int ship = 0;
        int ships = 0;
        int left = 0;
    };
    using Side = std::array<Stack, 6>;

    int stars() const;  // that the attacker has won with it

    std::string text;  // what the client computes it from
    int winner = 0;    // 1 the attacker, 2 the defender, 0 nobody
    Side attacker;
    Side defender;
};

// A side as the battle engine reads it.
struct Aid {
    bool openingStrike = false;
    bool pulse = false;  // the enemies miss the first round
};
std::string fighterOf(const GamePlayerInfo& player, const GamePlayerFleet& fleet, Aid aid = {});
std::string enemyAt(int checkPoint);
// Of the elite challenge: bare ships, as many of each stack as are left.
std::string enemyAt(int eliteStage, const std::array<int, 6>& ships);
Battle::Side stacksOf(const std::string& fighter);

Battle fight(const std::string& attacker, const std::string& defender);
