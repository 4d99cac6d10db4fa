#pragma once

#include <string>

class GamePlayerInfo;
class Realm;
struct Island;
struct PlayerRecord;

// What neighbours do. They have no mind: who acts, and against whom, follows from the clock.

// One after the other they repair their ships and go mining. To be called every second.
void letNeighboursAct(Realm& realm);

// A neighbour of his strength attacks the player once in a while: never in his first days, under a peace
// shield or during a truce, and only once while he is away.
void expectRaid(Realm& realm, Island& player);  // when he comes
void raid(Realm& realm, Island& player);        // when it is due

// One is on his way from afar and arrives in half an hour.
void threaten(Realm& realm, const GamePlayerInfo& player);

// The nearest wild island that nobody holds and that this player can take; empty without one.
std::string mineNear(Realm& realm, const PlayerRecord& player);

// A letter to a neighbour is answered after a while.
void answerLetter(Realm& realm, const Island& neighbour, const Island& writer);
