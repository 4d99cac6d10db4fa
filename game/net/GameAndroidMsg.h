#pragma once

#include <string_view>

// Notices that the phone shows while the game is closed. Its Java side keeps them by their id.
class GameAndroidMsg {
public:
    static void createLocalNotifyWithInfo(std::string_view title, std::string_view text, int id,
                                          long long seconds);
    static void removeLocalNotifyWithIdx(std::string_view ids);  // joined by "|"
    static void setPushTagsAndAlias(std::string_view text);
};
