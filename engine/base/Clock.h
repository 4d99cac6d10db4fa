#pragma once

#include <ctime>

#include "engine/base/Names.h"

// The wall clock of the game: epoch seconds and local calendar time. It stands as the device's when the game is
// started and goes on by itself, through the background and sleep, too: whoever sets the device's clock anew
// moves nothing that is under way. Tests set it by hand; limits of the network run on the real monotonic clock
// instead and never ask here. Any thread.
namespace engine::clock {

long long now();
std::tm localTime(long long epochSeconds);

// From now on the clock stands at this time, until it is moved or released.
void set(long long epochSeconds);
void advance(long long seconds);
void release();

}  // namespace engine::clock
