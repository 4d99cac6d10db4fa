#pragma once

#include <string>
#include <string_view>

// The attacks that sail towards the player's places.
class GameAlarmInfo {
public:
    // Keeps the attacks that arrive after this server time; a list whose length and count differ is empty.
    int getGameAlarmInfoFromNetString(std::string_view record, long long now);
    void cleanSharedGameAlarmInfo();
    std::string countText() const;  // two digits

    int count = 0;
    std::string entries;        // one after the other, see GameAlarmInfoDetail
    long long receiveTime = 0;  // of the device's clock; arrivals count from here

    bool operator==(const GameAlarmInfo&) const = default;
};
