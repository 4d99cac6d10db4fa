#pragma once

class GamePlayerInfo;

// What the player has of what the present task of a line asks for: a level, a number of buildings or ships,
// an hour's production. 0 for story lines, whose progress the server keeps.
int taskProgress(const GamePlayerInfo& player, int line);

// Servers of old layouts end three story lines early.
bool isTaskKnownToServer(int line, int step);
