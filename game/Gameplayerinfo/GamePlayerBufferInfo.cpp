/*
 * Reads the buff section of the player record, seven digits to a buff, in either of two layouts
 * chosen by the variant.
 */
#include "game/Gameplayerinfo/GamePlayerBufferInfo.h"

#include "game/Gameplayerinfo/SectionWidths.h"
#include "game/core/RecordCutter.h"

int GamePlayerBufferInfo::getBufferInfoFromNetString(std::string_view record) {
    return getBufferInfoFromNetStringNew(record, layoutVariant());
}

int GamePlayerBufferInfo::getBufferInfoFromNetStringNew(std::string_view record, int variant) {
    bool isOld = variant == kOldLayout;
    if (record.size() != width::kBuffs.in(isOld)) {
        if (!isOld) reportRecordLength("Gameplayerinfo/GamePlayerBufferInfo", __func__, __LINE__);
        return -1;
    }
    RecordCutter cut(record);
    // Buffs beyond the end of the record keep the seconds they had.
    for (int& time : seconds)
        if (cut.left() > 0) time = cut.digits(7);
    return 0;
}
