#pragma once

#include <functional>

#include "engine/base/Names.h"

// Work for the main thread, handed over from any thread and done in order at the start of the next frame.
namespace engine::mainThread {

void post(std::function<void()> work);
// The frame loop: runs what had been posted when it began. What that work posts waits for the next frame.
void drain();
// Tests: forgets what waits.
void clear();

}  // namespace engine::mainThread
