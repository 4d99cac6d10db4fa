#pragma once

#include <vector>

#include "engine/base/Shared.h"

// The places of the island that hold factories of one resource.
class GameResGroupOne {
public:
    static GameResGroupOne* sharedGameResGroupOne() { return shared<GameResGroupOne>(); }
    int init() { return 1; }

    // For types 1 to 4. The answer is the first free place, 0 when there is none.
    int getGameResGroupOnebyTpye(int type);

    int freePlot = 0;
    std::vector<int> plots;  // building numbers
};
