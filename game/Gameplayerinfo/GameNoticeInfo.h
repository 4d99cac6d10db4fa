#pragma once

#include <string>
#include <string_view>
#include <vector>

// Announcements, activities and the podium, each entry as its fields.
class GameNoticeInfo {
public:
    using Entries = std::vector<std::vector<std::string>>;

    int getNoticeFromNetString(std::string_view text);
    int getActivityFromNetString(std::string_view text);
    int getPodiumFromNetString(std::string_view text);
    void cleanSharedGameNoticeInfo();

    std::string m_strVersion = "0";  // of the newest announcement
    bool m_bNewNotice = false;       // it is newer than the one the player has read
    int m_iRewardCount = 0;          // rewards of the podium that wait
    Entries m_arrNotice;
    Entries m_arrActivity;
    Entries m_arrPodium;

    bool operator==(const GameNoticeInfo&) const = default;
};
