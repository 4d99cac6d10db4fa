#pragma once

#include <string_view>

// Notifications of the phone, which show while the game is closed, and the tags by which the player is found
// for pushes.
class GameAndroidMsg {
public:
    static void createLocalNotifyWithInfo(std::string_view title, std::string_view text, int id,
                                          long long seconds);
    static void removeLocalNotifyWithIdx(std::string_view ids);  // joined by "|"
    static void setPushTagsAndAlias(std::string_view text);      // "alias,alliance,game|tag"
};
