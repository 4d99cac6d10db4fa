#pragma once

#include <string>
#include <string_view>

#include "engine/base/Names.h"

// Settings that outlive the program: text and bool by key, in one file of the writable folder. A flush writes
// beside and renames; a damaged file is kept under another name and a fresh one begun. Main thread only.
namespace engine::store {

std::string getText(std::string_view key, std::string_view fallback = {});
void setText(std::string_view key, std::string_view text);
bool getBool(std::string_view key, bool fallback = false);
void setBool(std::string_view key, bool value);
void flush();
// Tests and a new writable folder: forgets what is in memory and reads the file again.
void reload();

// For secrets at rest: encrypted under a key held by the device, written in letters and digits only. Empty
// stays empty; what cannot be opened gives an empty text.
std::string protect(std::string_view secret);
std::string unprotect(std::string_view hidden);

}  // namespace engine::store
