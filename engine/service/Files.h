#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Names.h"

// Assets are read only and found by their path under assets/, or by bare name in its folders of layouts,
// texts and sounds; what the game writes lives in a folder of its own.
namespace engine::files {

// Where assets/ and the writable folder stand; set once at launch.
void setAssetFolder(std::string folder);
void setWritableFolder(std::string folder);

// Full path of an asset, empty when there is none of that name.
std::string find(std::string_view name);
std::optional<std::string> read(std::string_view asset);

// Ends with its separator, so that a file name can be appended.
std::string writableFolder();
bool exists(const std::string& path);
std::optional<std::string> readPath(const std::string& path);
// Writes beside and renames: the file is the old one or the new one, never half of it.
[[nodiscard]] bool replace(const std::string& path, std::string_view content);

}  // namespace engine::files
