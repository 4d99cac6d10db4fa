#include "game/Gameplayerinfo/GamePlayerGiftInfo.h"

#include <utility>

#include "game/Gameplayerinfo/SectionWidths.h"
#include "game/core/RecordCutter.h"

int GamePlayerGiftInfo::getGiftInfoFromNetString(std::string_view record) {
    if (record.size() != width::kGifts.now) return -1;
    RecordCutter cut(record);
    for (int* counter : {&loginReward, &freeDraws, &paidDraws, &fourth}) *counter = cut.digits(1);
    return 0;
}

int GamePlayerGiftInfo::add_getPopularityCount() {
    return loginReward > 0 ? loginReward : std::exchange(loginReward, 1);
}
