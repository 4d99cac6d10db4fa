#pragma once

#include "engine/scene/Node.h"
#include "game/GameFightShow/FightHost.h"

class CombatBackground;

// How a fight comes on stage, over whatever is open:
//
//     showFight(*GameFightOne::sharedGameFightOne());             what a reply has just brought
//     GameFightOne replay;
//     if (replay.getPlayerFight(battle, side, attacker, enemy) >= 0) showFight(replay, kTagFightSeen);
//
// Nothing around the login.
CombatBackground* showFight(const GameFightOne& fight, int tag = kTagFight);
// A fight has opened and gathers its pictures: what it will cover should stay as it is.
bool isFightComing();

// The last step of its result popup: the show goes, and the popup with it. What lay behind a fight comes
// back, unless the popup has seen to that; behind a replay nothing has changed.
void endFight(Node* popup, bool restoresViews = true);
