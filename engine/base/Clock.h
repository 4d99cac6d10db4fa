#pragma once

#include <ctime>

#include "engine/base/Names.h"

// The wall clock of the game: epoch seconds and local calendar time. Tests set it by hand; limits of the
// network run on the real monotonic clock instead and never ask here. Any thread.
namespace engine::clock {

long long now();
std::tm localTime(long long epochSeconds);

// From now on the clock stands at this time, until it is moved or released.
void set(long long epochSeconds);
void advance(long long seconds);
void release();

}  // namespace engine::clock
