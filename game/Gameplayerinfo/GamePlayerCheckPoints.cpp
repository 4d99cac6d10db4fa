/*
 * Stores the campaign's check point states as the text they arrive in and looks them up by number,
 * counted from 1.
 */
#include "game/Gameplayerinfo/GamePlayerCheckPoints.h"

#include "game/Gameplayerinfo/SectionWidths.h"

namespace {

constexpr int kCheckPoints = 240;

}  // namespace

int GamePlayerCheckPoints::getCheckPointsFromString(std::string_view record) {
    return getCheckPointsFromStringNew(record, layoutVariant());
}

int GamePlayerCheckPoints::getCheckPointsFromStringNew(std::string_view record, int variant) {
    if (record.size() != width::kCheckPoints.in(variant == kOldLayout)) return -1;
    // Overwrites from the front; characters behind a shorter record stay as they were.
    _states.replace(0, record.size(), record);
    return 0;
}

char GamePlayerCheckPoints::getCheckPointStatus(int number) const {
    return number < 1 || number > kCheckPoints ? '\0' : _states[number - 1];
}
