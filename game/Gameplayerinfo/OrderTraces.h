#pragma once

#include "engine/base/Clock.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"

// What a request leaves in the player's record when the server has carried it out.
enum class Trace {
    Nothing,       // it is a question, or costs nothing when it is repeated
    Unseen,        // no record tells of it
    Crystals,      // fewer
    MoreCrystals,  // of a prize that always brings some
    Money,         // less, and nothing else: enemies take other resources, too
    Energy,
    Item,  // one less
    Job,   // begun or given up, or a building torn down
    Place,
    Fleets,  // one that collects is called home, or ships are repaired
    Rank,    // or fame is bought
    Task,
    Gift,      // counted for the day, or paid in crystals
    Winnings,  // more crystals; ships and items come from yards and voyages, too
    Alliance,
};

// The player as he is when he gives an order. When no answer comes, his next record tells by it whether the
// order was carried out.
class OrderTraces {
public:
    bool found(Trace trace) const;
    bool mayHide(Trace trace) const;         // so that nothing is found although the order was carried out
    static bool alwaysMayHide(Trace trace);  // no later record will tell, either

private:
    int newCrystals() const;  // below 0 when some are gone

    PlayerRecord _player = player();
    GamePlayerShipInfoPK _fleets = player().m_C_PlayerShipInfoPK;
    long long _givenAt = clock::now();
};
