#pragma once

#include "localserver/Battle.h"

class GamePlayerInfo;
class Realm;
struct Alliance;

// The elite challenge: twenty stages, whose ships all members of an alliance sink together, until midnight.

// A fight against what is left of a stage. Whoever sinks a part of it has worn it down for all.
struct EliteFight {
    Battle battle;
    int enemies = 0;  // at its beginning ...
    int sunk = 0;     // ... and by it
};
EliteFight fightStage(const Realm& realm, const Alliance& alliance, int stage, const std::string& fighter);
// For good: the alliance has it so.
void keepFight(Realm& realm, Alliance& alliance, int stage, const EliteFight& fight, std::string_view winner);
