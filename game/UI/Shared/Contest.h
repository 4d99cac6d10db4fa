#pragma once

// A screen from which fights are started that are no voyages: the arena, the alliance's elite challenge. It
// waits behind the fight and comes back when the player has seen how that ended.
class Contest {
public:
    virtual ~Contest() = default;
    virtual void fightIsOver() = 0;
};
