#pragma once

#include "game/GameplayerOne/GameFightOne.h"

class CombatBackground;

// How a fight comes on stage, over whatever is open:
//
//     showFight(*GameFightOne::sharedGameFightOne());             what a reply has just brought
//     GameFightOne replay;
//     if (replay.getPlayerFight(battle, side, attacker, enemy) >= 0) showFight(replay, kTagFightSeen);
//
// The tag tells how it ends.
constexpr int kTagFight = 99999;  // with its result popup; a fight against a player closes when it is won
constexpr int kTagFightReplay =
    99997;  // a report of one's own: closes when it is won, else tells how to do better
constexpr int kTagFightSeen = 99998;   // somebody else's, or the arena's: closes
constexpr int kTagGuideFight = 88885;  // the guide's: stays until the guide takes it away
// Nothing around the login.
CombatBackground* showFight(const GameFightOne& fight, int tag = kTagFight);

// The popup at the end, "WinLayer" or "LoseLayer", hears what was fought before it opens.
class FightResultPopup {
public:
    virtual ~FightResultPopup() = default;
    virtual void showResult(const GameFightOne& fight, bool won) = 0;
};

// Its last step: the show goes, and the popup with it. What lay behind a fight comes back, unless the popup
// has seen to that; behind a replay nothing has changed.
void endFight(Node* popup, bool restoresViews = true);
