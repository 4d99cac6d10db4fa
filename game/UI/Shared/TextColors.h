#pragma once

#include "engine/base/Geometry.h"

// Colours of texts that mean the same on every screen. Layouts write them out.
namespace textColor {

constexpr Color kText{234, 246, 255};
constexpr Color kQuiet{148, 218, 255};   // stands behind the rest: notes, what is long ago
constexpr Color kGood{0, 230, 118};      // the player's own, and who is there now
constexpr Color kMissing{255, 112, 96};  // what keeps something from being done
constexpr Color kGold{255, 212, 90};     // the first of all, and a victory

}  // namespace textColor
