#pragma once

#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"

// The plane that flies to the check point which the player has tapped on. Its layout has all there is to it:
// the timelines "moveAni" for the flight and "fighterAni" once it has landed.
class PointsFighter : public GameBaseUINode {};
