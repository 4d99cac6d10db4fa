#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "game/rules/ReportKind.h"

// What the letter about a battle tells, as the server writes it: 17 to 19 fields joined by "#".
struct BattleReport {
    using enum report::Kind;
    struct Loss {
        int ship = 0;  // 1 to 28
        int count = 0;
    };
    struct Party {
        std::string fullName() const;  // with the alliance, when there is one

        std::string place;  // XXXYYY, or the rank
        std::string name, alliance;
        std::array<Loss, 6> losses{};  // by slot; none for a list of any other length
        bool hasLosses() const;
    };
    struct Cell {
        int x = 0, y = 0;
    };
    static std::optional<Cell> cellOf(std::string_view place);

    bool isArena() const { return kind == Challenge || kind == Challenged; }
    bool isWon() const;  // by its owner
    int side() const;    // of its owner: 1 the attacker, 2 the defender, 0 for a kind that is not known
    const Party& owner() const { return side() == 2 ? defender : attacker; }
    std::string islandName() const;    // that was fought for
    std::string defenderName() const;  // of a wild island its own

    int kind = 0;
    int islandKind = 0, islandLevel = 0;
    Party attacker, defender;
    long long time = 0;
    bool attackerWon = false;
    int honours = 0;                     // of a challenge: the kind of its prize, 1 an item, 2 a ship ...
    int experience = 0;                  // ... and the prize's id
    int item = 0;                        // found on a wild island
    std::vector<std::string> resources;  // that the attacker carried off, five of them
    std::optional<std::string> battle;   // for the replay
    int activity = 0;
};

// Nothing for a text that is no report.
std::optional<BattleReport> readBattleReport(std::string_view text);
