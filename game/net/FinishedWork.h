#pragma once

#include <string>

// What the player reads when a piece of work is over: 1 to 3 a ship by its index, 4 a technology, 6 an item
// by its service number; 7 a building that reaches its next level, 5 one that has reached it.
std::string finishedWorkText(char kind, int number);
