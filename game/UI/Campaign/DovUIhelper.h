#pragma once

#include "engine/base/Shared.h"

// What the campaign's fighter is to do. It outlives the map.
class DovUIhelper : public Object {
public:
    static DovUIhelper* sharedDovUIhelper() { return shared<DovUIhelper>(); }
    virtual bool init() { return true; }

    int chosenCheckPoint = 0;  // that is attacked when the fighter lands; none for a mere flight
    bool fighterMayMove = true;
};
