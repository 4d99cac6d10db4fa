#pragma once

#include <string>
#include <string_view>

// Walks through the screens offscreen, all chapters or one, once for each window height and language, and
// saves a picture of each under the folder, in 1136-en/ and so on. Answers 0, or 1 when a step failed, which
// is said on standard error.
int takeShots(const std::string& folder, std::string_view chapter = {});
