#include "game/Gameplayerinfo/GamePlayerCheckPoints.h"

#include "game/Gameplayerinfo/DataVersion.h"

namespace {

constexpr std::size_t kWidth = 256;
constexpr std::size_t kOldWidth = 176;
constexpr int kCheckPoints = 240;

}  // namespace

int GamePlayerCheckPoints::getCheckPointsFromString(std::string_view record) {
    return getCheckPointsFromStringNew(record, layoutVariant());
}

int GamePlayerCheckPoints::getCheckPointsFromStringNew(std::string_view record, int variant) {
    if (record.size() != (variant == kOldLayout ? kOldWidth : kWidth)) return -1;
    _states.replace(0, record.size(), record);
    return 0;
}

char GamePlayerCheckPoints::getCheckPointStatus(int number) const {
    return number < 1 || number > kCheckPoints ? '\0' : _states[number - 1];
}
