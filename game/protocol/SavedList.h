#pragma once

#include <cstddef>
#include <string>
#include <vector>

#include "game/Gameplayerinfo/GamePlayerInfo.h"

// The lists that the player edits here and the server only keeps: bookmarks, and friends with the blacklist.

constexpr int kSavedListSize = 40;

// As the server keeps it. An entry with fewer fields than these leaves its place empty.
std::string savedListText(const GamePlayerInfo::Rows& list, std::size_t fields);
std::string savedEntryText(const std::vector<std::string>& entry);

// Operation 2 replaces the entry at the index, from 0, and 3 removes it. 0, or 4 for an index without an
// entry and 5 for another operation.
int editSavedList(GamePlayerInfo::Rows& list, int operation, int index, std::vector<std::string> entry);
