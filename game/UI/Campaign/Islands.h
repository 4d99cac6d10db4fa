#pragma once

// How far the player has come in the campaign: 15 islands with 16 check points each. His record has a sign
// for every check point, counted through from 1.
constexpr int kIslands = 15, kPointsOfIsland = 16, kStarsOfIsland = 3 * kPointsOfIsland;

// The island of the check point before the first locked one: the last when none is locked, the first at
// least.
int islandReached(int islands = kIslands);
int starsOfIsland(int island);

// What a check point shows: 0 open, 1 to 3 won with so many stars.
constexpr int kLocked = 9;
// Signs that mean nothing leave it as it was.
int checkPointStatus(int checkPoint, int before);
