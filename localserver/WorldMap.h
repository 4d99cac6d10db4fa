#pragma once

class GamePlayerInfo;
class Islands;

// Moves the player to open sea where nobody else lives, so many cells or a few more from the middle of the
// world: that is where newcomers begin.
void settleDown(GamePlayerInfo& player, Islands& islands, int distance = 0);
