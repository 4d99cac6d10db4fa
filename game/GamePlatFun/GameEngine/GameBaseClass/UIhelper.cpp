/*
 * Writes seconds as a short text, dropping the smaller units as the time grows.
 */
#include "game/GamePlatFun/GameEngine/GameBaseClass/UIhelper.h"

#include "engine/base/Text.h"

std::string UIhelper::getUitime(long s) const {
    // The limits themselves belong to the smaller form: 60 gives "60s", 3600 gives "60m00s".
    if (s > 86400) return formatText("%dd%dh%02dm", s / 86400, s % 86400 / 3600, s % 3600 / 60);
    if (s > 3600) return formatText("%dh%02dm", s / 3600, s % 3600 / 60);
    if (s > 60) return formatText("%02dm%02ds", s / 60, s % 60);
    return formatText("%02ds", s);
}
