#pragma once

#include <string>

// The device's calendar.
class GameTime {
public:
    std::string GetDateTime() const;  // today as YYYYMMDD
};
