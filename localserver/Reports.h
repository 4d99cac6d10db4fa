#pragma once

#include <array>
#include <string>

#include "game/rules/ReportKind.h"
#include "localserver/Battle.h"

class Realm;
struct Island;

// A fight as reports tell it, to whoever took part.
struct Encounter {
    struct Party {
        std::string name;
        std::string alliance;  // empty without one
        std::string place;     // XXXYYY where he lives; in the arena his rank
    };

    Party attacker = {};
    Party defender = {};  // of a wild island that nobody holds only the place
    int wildLand = 0;     // what is fought for: 100 x kind + level; 0 a home island, or a rank of the arena
    Battle battle = {};
    long long time = 0;               // epoch seconds
    std::array<int, 5> plunder = {};  // that the attacker carries off
    int honours = 0;                  // that the winner takes from the loser
    int experience = 0;               // of the winner
    int item = 0;                     // found on a wild island, 0 none ...
    bool isDoubled = false;           // ... two of them during an activity
    int arenaPrize = 0;               // an item's or a ship's id, 0 for none
};

// Each kind tells the same fight from another place.
using ReportKind = report::Kind;

std::string battleReport(ReportKind kind, const Encounter& encounter);
// Into the mail box of whom the kind speaks to.
void postReport(Realm& realm, Island& island, ReportKind kind, const Encounter& encounter);
