#pragma once

#include "game/Gameplayerinfo/GamePlayerFleet.h"

struct PlayerRecord;

// Of each ship only what the player still has at home, which slots of one ship share. Second counts stay.
GamePlayerFleet withoutMissingShips(const PlayerRecord& player, GamePlayerFleet fleet);

// The formation at home as it would fight now. With the option to resupply, slots that lost ships are filled
// up again.
GamePlayerFleet presentDefence(const PlayerRecord& player);
