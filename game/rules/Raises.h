#pragma once

class GamePlayerCommanderInfo;

// How high a commander can bring what he raises by hand. Servers up to data version 112 end ten levels and two
// ranks earlier.
int highestRaise();  // of skills, leadership and defence
int highestRank();

// Percent; raising leadership or defence from this level may fail, and costs all the same.
int raiseChance(int level);

// An award brings reputation, once a day and up to the highest level.
enum class Award { Open, Taken, Useless };
Award awardOf(const GamePlayerCommanderInfo& commander);
