#pragma once

#include <string>
#include <string_view>

// The server's data version: the first three characters of its last reply, empty before the first one. It
// chooses the layout of records that have grown: above 112 the new one, which is wider.
const std::string& dataVersion();
void setDataVersion(std::string_view version);
bool hasNewLayouts();

// Parsers of such records are told a variant: 1 is the old layout, everything else the new one. The player
// record carries a variant of its own, so that a new server can still send it in the old layout.
constexpr int kOldLayout = 1;
int layoutVariant();  // that the data version asks for
