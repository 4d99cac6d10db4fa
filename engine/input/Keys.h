#pragma once

#include "engine/base/Names.h"

// Keys and the accelerometer, for every layer on stage that wants them. They wait for the next frame like
// touches.
namespace engine::keys {

enum class Key { Back, Menu };

void pressed(Key key);
// A phone's keyboard: while a box is edited it covers the lower part of the scene.
inline bool isOnScreen = false;
// Readings in g; silent on a machine without the sensor.
void accelerated(double x, double y);
void dispatch();

}  // namespace engine::keys
