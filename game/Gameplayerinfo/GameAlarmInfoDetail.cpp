/*
 * Cuts a fixed-width attack entry into its text fields and joins them again in the same order.
 */
#include "game/Gameplayerinfo/GameAlarmInfoDetail.h"

#include "game/core/RecordCutter.h"

int GameAlarmInfoDetail::getGameAlarmInfoDetailFromString(std::string_view entry) {
    if (entry.size() != kWidth) {
        reportRecordLength("Gameplayerinfo/GameAlarmInfo", __func__, __LINE__,
                           "the length of m_strGameAlarmInfoDetail is Error! ");
        return -1;
    }
    // The widths add up to kWidth: 10 + 10 + 6 + 10 + 30 = 66.
    RecordCutter cut(entry);
    firstId = cut.text(10);
    secondId = cut.text(10);
    place = cut.text(6);
    arrival = cut.text(10);
    name = cut.text(30);
    return 0;
}

std::string GameAlarmInfoDetail::getGameAlarmInfoDetail() const {
    // Longer fields are cut to their slot, but shorter ones are not padded.
    return firstId.substr(0, 10) + secondId.substr(0, 10) + place.substr(0, 6) + arrival.substr(0, 10) +
           name.substr(0, 30);
}
