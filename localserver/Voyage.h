#pragma once

#include <limits>

#include "game/Gameplayerinfo/GamePlayerShipInfoPK.h"
#include "game/rules/Holds.h"
#include "game/rules/Voyages.h"
#include "localserver/Battle.h"

class GamePlayerInfo;
class Realm;
struct Island;

// Fleets at sea.

// The wild island on a cell; its value is 0 on open sea.
struct WildLand {
    WildLand(int x, int y);
    int kind() const { return value / 100; }  // of the resource, 1 to 5
    int level() const { return value % 100; }

    int value;
    int yield;  // in a minute
};

// Fleets and damaged ships of somebody who is not entered, as his file has them.
GamePlayerShipInfoPK listOfFleets(const Island& island);

// Epoch seconds.
constexpr long long kNoArrival = std::numeric_limits<long long>::max();  // nobody is under way
long long nextArrival(const GamePlayerInfo& player);
// Those that have arrived fight, collect or unload.
void landFleets(GamePlayerInfo& player, Realm& realm);

// Back from where the fleet was sent: it goes on naming that place, and the way is as long.
void sailHome(const GamePlayerInfo& player, GamePlayerFleet& fleet, Mission mission, long long now,
              const Realm& realm);
// Before it leaves: no place holds more ships than the player can lead, and all of them are at home.
bool canLead(const GamePlayerInfo& player, const GamePlayerFleet& fleet);
bool ownsShips(const GamePlayerInfo& player, const GamePlayerFleet& fleet);
void useEnergy(GamePlayerCommanderInfo& commander);
void takeShips(GamePlayerInfo& player, const GamePlayerFleet& fleet);  // from home
// Ships that a fight has cost wait for repair.
void keepSurvivors(GamePlayerInfo& player, GamePlayerFleet& fleet, const Battle::Side& side);

int roomIn(const GamePlayerFleet& fleet);  // for more cargo
void load(GamePlayerFleet& fleet, const Cargo& cargo);
// What the island yields; no more than there is room for.
void load(GamePlayerFleet& fleet, const WildLand& island, long long amount);
// What a fleet that stays has collected since it came, or since it was asked last.
void gather(GamePlayerFleet& fleet, long long now);
// Cargo and ships are the player's again.
void unload(GamePlayerInfo& player, const GamePlayerFleet& fleet);
