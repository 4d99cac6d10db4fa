#pragma once

#include <string>

#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "localserver/Realm.h"

// A player who does what a sensible one would, for weeks, on the server's own rules and without its sockets.
// He shows what the catalogue's balance makes of a player:
//
//     Career career(folder);
//     for (int day = 0; day < 7; ++day) career.play(30, 1410);
//     std::cout << career.row();
class Career {
public:
    explicit Career(const std::string& folder);
    // So many minutes at the game, then away for so many.
    void play(int minutes, int minutesAway);

    int checkPointsWon() const { return nextCheckPoint() - 1; }
    // Of his table: day, level, check points, his best ships, battle power, gold.
    std::string row() const;

private:
    void pass(long long seconds);
    bool ask(std::string_view id, std::vector<std::string> fields = {});

    void act();
    void collectTasks();
    void raise();
    void build();
    bool isFull() const;
    void research();
    void orderShips();
    void repair();
    GamePlayerFleet strongestFleet() const;
    // He keeps what it takes to repair his fleet: who builds with that money loses his ships.
    bool canSpare(const Costs& costs) const;
    int nextCheckPoint() const;
    void fight();
    bool beats(const GamePlayerFleet& fleet, int checkPoint) const;

    Realm _realm;
    const long long _begin;
    Island* _island = nullptr;
    GamePlayerInfo* _player = nullptr;
};
