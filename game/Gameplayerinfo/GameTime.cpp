/*
 * Formats the local date, with tm's years counted from 1900 and months from 0.
 */
#include "game/Gameplayerinfo/GameTime.h"

#include "engine/base/Clock.h"
#include "engine/base/Text.h"

std::string GameTime::GetDateTime() const {
    std::tm today = clock::localTime(clock::now());
    return formatText("%04d%02d%02d", today.tm_year + 1900, today.tm_mon + 1, today.tm_mday);
}
