#pragma once

struct Island;
struct Request;

// An account whose name ends with "-veteran" begins far into the game: every screen has something to show.
bool isVeteran(const Island& island);
void beginRich(Request& request);
