/*
 * Splits the server's texts for announcements, activities and the podium into lists of fields, all
 * through one helper that differs only in the target list, the fewest fields and the log line. The
 * version, the new-notice flag and the reward count are not touched by these readers.
 */
#include "game/Gameplayerinfo/GameNoticeInfo.h"

#include "game/core/HelperX.h"

namespace {

// Entries stand between "&", their fields between "#"; one with too few fields is left out.
int readEntries(GameNoticeInfo::Entries& entries, std::string_view text, std::size_t fewestFields,
                std::string_view logFormat) {
    entries.clear();
    for (const std::string& entry : HelperX::splitString(text, "&")) {
        std::vector<std::string> fields = HelperX::splitString(entry, "#");
        // Surplus fields are kept, so an announcement of five passes the minimum of three.
        if (fields.size() >= fewestFields) entries.push_back(std::move(fields));
    }
    HelperX::gameCCLog(logFormat, entries.size());
    return 0;
}

}  // namespace

int GameNoticeInfo::getNoticeFromNetString(std::string_view text) {
    return readEntries(m_arrNotice, text, 3, "NoticeAry[%d]");
}

int GameNoticeInfo::getActivityFromNetString(std::string_view text) {
    return readEntries(m_arrActivity, text, 4, "ActivityAry[%d]");
}

int GameNoticeInfo::getPodiumFromNetString(std::string_view text) {
    return readEntries(m_arrPodium, text, 6, "PodiumAry[%d]");
}

void GameNoticeInfo::cleanSharedGameNoticeInfo() { *this = {}; }
