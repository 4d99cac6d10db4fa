#pragma once

#include <initializer_list>
#include <optional>
#include <string_view>

#include "game/protocol/Reply.h"

// Sections of the player record that replies carry alone, in a fixed width that follows from the data
// version. Resources take whatever is left, so they stand last.
enum class RecordSection { Items, Buffs, Commander, Tasks, Gifts, CheckPoints, Resources };

// Hands the sections at the front of the text to the player's records, one after the other, and answers what
// stands behind them. Nothing when one does not parse: the reply is unreadable then, and the sections before
// it count.
std::optional<std::string_view> readSections(Reply& reply, std::string_view text,
                                             std::initializer_list<RecordSection> sections);

// What most replies to a player's action are: a result digit and, when it is "0", sections. A prompt follows
// once all of them have been read. False when anything went wrong.
bool applySections(Reply& reply, std::initializer_list<DigitCode> codes,
                   std::initializer_list<RecordSection> sections, std::string_view prompt = {});
