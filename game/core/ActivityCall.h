#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/device/JavaBridge.h"

// Calls a static method of the app's Java activity, see java/. The log tells under the caller's name whether
// the activity has it.
std::optional<java::Answer> callActivity(std::string_view caller, std::string_view method,
                                         std::string_view signature,
                                         const std::vector<std::string>& arguments = {});
