#pragma once

#include <cstddef>

#include "game/Gameplayerinfo/DataVersion.h"

// Widths of the sections that make up player records and many replies, in characters, in the old and the new
// layout.
struct SectionWidth {
    constexpr std::size_t in(bool isOldLayout) const { return isOldLayout ? old : now; }
    std::size_t current() const { return in(!hasNewLayouts()); }  // as the server's data version has it

    std::size_t old, now;
};

namespace width {

constexpr SectionWidth kBuildings{130, 130};
constexpr SectionWidth kTechnologies{50, 52};
constexpr SectionWidth kCheckPoints{176, 256};
constexpr SectionWidth kJobs{225, 262};
constexpr SectionWidth kBuffs{77, 91};
constexpr SectionWidth kItems{108, 219};
constexpr SectionWidth kCommander{64, 74};
constexpr SectionWidth kTasks{85, 89};
constexpr SectionWidth kGifts{4, 4};
constexpr SectionWidth kOptions{5, 5};
constexpr SectionWidth kMembership{58, 58};
constexpr SectionWidth kCounters{0, 30};

}  // namespace width
