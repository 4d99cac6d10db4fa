#include "game/Gameplayerinfo/GamePlayerBufferInfo.h"

#include "game/Gameplayerinfo/DataVersion.h"
#include "game/core/RecordCutter.h"

namespace {

constexpr std::size_t kWidth = 91;
constexpr std::size_t kOldWidth = 77;  // without the last two buffs

}  // namespace

int GamePlayerBufferInfo::getBufferInfoFromNetString(std::string_view record) {
    return getBufferInfoFromNetStringNew(record, layoutVariant());
}

int GamePlayerBufferInfo::getBufferInfoFromNetStringNew(std::string_view record, int variant) {
    bool isOld = variant == kOldLayout;
    if (record.size() != (isOld ? kOldWidth : kWidth)) {
        if (!isOld) reportRecordLength("Gameplayerinfo/GamePlayerBufferInfo", __func__, __LINE__);
        return -1;
    }
    RecordCutter cut(record);
    for (int& time : seconds)
        if (cut.left() > 0) time = cut.digits(7);
    return 0;
}
