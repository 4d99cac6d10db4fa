#pragma once

#include "game/GameplayerOne/GameFightOne.h"

// What the animated battle and those around it know of each other. UI/Shared/FightShow.h brings it on stage.

// A show's tag tells how it ends.
constexpr int kTagFight = 99999;  // with its result popup; a fight against a player closes when it is won
constexpr int kTagFightReplay =
    99997;  // a report of one's own: closes when it is won, else tells how to do better
constexpr int kTagFightSeen = 99998;   // somebody else's, or the arena's: closes
constexpr int kTagGuideFight = 88885;  // the guide's: stays until the guide takes it away

// The popup at the end, "WinLayer" or "LoseLayer", hears what was fought before it opens.
class FightResultPopup {
public:
    virtual ~FightResultPopup() = default;
    virtual void showResult(const GameFightOne& fight, bool won) = 0;
};

// The game around a show. Without one the show plays and ends all the same.
class FightHost {
public:
    virtual ~FightHost() = default;
    virtual bool goesOnAfterWin() = 0;  // by itself: no popup tells of the victory
    virtual void victoryShown() = 0;
    virtual void restoreViews() = 0;
    virtual void battleRefused() = 0;  // nobody could read it; the show has gone
};
