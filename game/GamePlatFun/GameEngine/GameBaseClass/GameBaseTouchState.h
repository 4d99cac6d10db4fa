#pragma once

#include "engine/base/Shared.h"

// Set by a screen while a touch must not be replayed as a tap; the scroll view reads and clears it.
class GameBaseTouchState {
public:
    static GameBaseTouchState* sharedGameBaseTouchState() { return shared<GameBaseTouchState>(); }
    virtual ~GameBaseTouchState() = default;
    virtual bool init() {
        _hasTouched = false;
        return true;
    }

    void setHasTouched(bool touched) { _hasTouched = touched; }
    bool getHasTouched() const { return _hasTouched; }

private:
    bool _hasTouched = false;
};
