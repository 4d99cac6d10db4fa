#pragma once

#include <string_view>

class GamePlayerInfo;

// Tasks that ask for a number of buildings or deeds come in ranks, 1 to 5, by that number; 0 for all others.
int countRankOf(std::string_view progressKind);

// What the player has of what the present task of a line asks for, and how much that is: levels, buildings,
// check points, ships or an hour's production. The server alone knows about lines 1 and 3.
int taskProgress(const GamePlayerInfo& player, int line);
int taskGoal(const GamePlayerInfo& player, int line);

// The player has come far enough for the present task of a line.
bool isTaskOpen(const GamePlayerInfo& player, int line);

// Servers of old layouts end three lines early.
bool isTaskKnownToServer(int line, int step);
