#pragma once

#include <string>

#include "engine/base/Shared.h"

class UIhelper {
public:
    static UIhelper* sharedUIhelper() { return shared<UIhelper>(); }
    virtual ~UIhelper() = default;
    virtual bool init() { return true; }

    // A remaining time as building, ship, technology and item screens show it: "05s", "01m01s", "1h00m",
    // "1d1h01m".
    std::string getUitime(long seconds) const;
};
