#pragma once

#include <string_view>

class Realm;

// What the operator announces stands in a table of his, notices.tsv in the players' folder. He may edit it
// while the server runs.

// Whether an event with this effect is on.
bool isOn(const Realm& realm, std::string_view effect);
inline constexpr std::string_view kDoubleLoot = "double loot";  // of wild islands
inline constexpr std::string_view kTruce = "truce";             // neighbours attack nobody
