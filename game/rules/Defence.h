#pragma once

#include "game/Gameplayerinfo/GamePlayerFleet.h"

struct PlayerRecord;

// The formation at home with all its ships, those that are away, too. With the option to resupply, slots that
// lost ships are filled up again. Second counts stay.
GamePlayerFleet wholeDefence(const PlayerRecord& player);

// The same as it would fight now: of each ship only what is at home, which slots of one ship share.
GamePlayerFleet presentDefence(const PlayerRecord& player);

// The same for a fleet that is being set up: ships that were lost meanwhile leave it.
void leaveOutLostShips(const PlayerRecord& player, GamePlayerFleet& fleet);
