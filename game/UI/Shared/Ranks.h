#pragma once

#include <string>

#include "engine/base/Text.h"
#include "game/core/GameBaseTextLoader.h"

// The name of a military rank, from 1; empty for one that has none.
inline std::string rankName(int rank) {
    const std::vector<std::string> names = splitText(gameText("rankName"), ",");
    return rank >= 1 && rank <= static_cast<int>(names.size()) ? names[rank - 1] : std::string();
}
