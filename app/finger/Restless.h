#pragma once

#include "app/shots/Walker.h"

// Taps, drags and types at random on whatever can be touched, for so many seconds, and looks now and then
// whether it finds back to the port by taps alone. Tells what a player must never meet, a lock that stays, a
// screen that cannot be left, a row or a tab that no longer works or a touch that goes to what lies behind,
// and answers whether there was nothing.
// What it did stands in the log that it names at its beginning.
bool playRestlessly(Walker& walker, double seconds, unsigned seed);
