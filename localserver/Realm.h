#pragma once

#include <string>
#include <vector>

#include "localserver/Island.h"

class GamePlayerInfo;

// What every request may need besides its sender: the other players, how fast the work goes, and what is to
// be told on the long connections.
struct Realm {
    struct Push {
        std::string player;  // an id; empty: everybody
        std::string id;      // of the message
        std::string body;
    };

    Islands islands;
    int speed = 1;             // jobs and voyages take this part of their time
    std::string listing = {};  // of this server, as the list service names it
    std::vector<Push> pushes = {};

    int duration(long long seconds) const;

    // Between the two, the shared player model is this player, as he is now: whatever ended in the meantime
    // has ended. Nothing when his record cannot be read; it stays as it is then.
    GamePlayerInfo* enter(const Island& island);
    void leave(Island& island);
};
