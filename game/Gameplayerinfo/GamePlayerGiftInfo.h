#pragma once

#include <string_view>

// What the player has taken today.
class GamePlayerGiftInfo {
public:
    void cleanSharedGiftInfo() { *this = {}; }
    int getGiftInfoFromNetString(std::string_view record);

    // The login reward. Taking it answers 0, or what stood there when it was taken before.
    int get_getPopularityCount() const { return loginReward != 0; }
    int add_getPopularityCount();

    int loginReward = 0;
    int freeDraws = 0;  // of the lottery
    int paidDraws = 0;
    int fourth = 0;

    bool operator==(const GamePlayerGiftInfo&) const = default;
};
