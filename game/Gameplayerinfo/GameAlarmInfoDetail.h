#pragma once

#include <cstddef>
#include <string>
#include <string_view>

// One incoming attack, its fields as the server sent them.
class GameAlarmInfoDetail {
public:
    static constexpr std::size_t kWidth = 66;

    int getGameAlarmInfoDetailFromString(std::string_view entry);
    std::string getGameAlarmInfoDetail() const;

    std::string firstId;
    std::string secondId;
    std::string place;    // XXXYYY
    std::string arrival;  // epoch seconds; in the player's alarm list the seconds left at its receive time
    std::string name;     // of the attacker, in its slot: see nameFromSlot
};
